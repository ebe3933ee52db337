import { callPlugin } from './bridge'

const needed = [
  { permission: 'WRITE_EXTERNAL_STORAGE', label: '获取手机存储权限' },
  { permission: 'ACCESS_COARSE_LOCATION', label: '获取定位权限' },
  { permission: 'ACCESS_FINE_LOCATION', label: '获取精确定位权限' },
]

/** The user said no. Nothing is broken, so nobody needs to be told: the next start of the app asks again. */
export class PermissionRefused extends Error {
  override name = 'PermissionRefused'
}

async function isGranted(permission: string): Promise<boolean> {
  try {
    return await callPlugin<boolean>('permissions', 'check', permission)
  } catch (error) {
    throw new Error(`权限检查失败,${error instanceof Error ? error.message : String(error)}`)
  }
}

/**
 * Makes sure that the app holds the rights it needs, and asks the user for those that are missing, one
 * after the other. Fulfilled when all are granted. Rejects with a `PermissionRefused` when the user
 * withholds one, and otherwise with an error; the `message` of both is fit to show.
 */
export async function permissionCheck(): Promise<void> {
  for (const { permission } of needed) {
    if (await isGranted(permission)) continue
    // What became of the question shows below: a question that failed has granted nothing.
    await callPlugin('permissions', 'request', permission).catch(() => {})
  }
  const refused: string[] = []
  for (const { permission, label } of needed) if (!(await isGranted(permission))) refused.push(label)
  if (refused.length) throw new PermissionRefused(`${refused.join('、')}未开启`)
}
