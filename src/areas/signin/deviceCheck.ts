import dayjs from 'dayjs'
import { nowAs } from '@/components/form/dates'
import { showFailure } from '@/net/requestLayer'
import { getVirtualId } from '@/plugins/fingerprint'
import { aesHelper } from './aesHelper'
import { userApi } from '@/session/userApi'

/** What the server keeps of the last sign-in of a user on a device. */
interface StoredRecord {
  loginDateStr?: string
  virtualId?: string
}

const platform = 'app'

/** Nine in the evening: from then on a sign-in counts for the next day. */
const dayEnds = 21

/**
 * Whether a sign-in of this time spares the user the SMS code. Days run from nine to nine by the calendar:
 * what was signed in after nine counts on the whole next day, but no longer on its own evening.
 */
export function isSignInRecent(signedIn: string | undefined, now: Date): boolean {
  if (!signedIn) return false
  const time = dayjs(signedIn)
  const end = dayjs(now).startOf('day').hour(dayEnds)
  return time.isValid() && !time.isBefore(end.subtract(1, 'day')) && time.isBefore(end)
}

function readRecord(cipher: string): StoredRecord | undefined {
  try {
    return JSON.parse(aesHelper.decrypt(cipher)) as StoredRecord
  } catch {
    throw new Error('此设备的登录记录无法读取，请使用短信验证码登录')
  }
}

/** Whether the user has lately signed in on this very device. What cannot be found out counts as no. */
export async function checkUserLoginRecord(userName: string): Promise<boolean> {
  try {
    const virtualId = await getVirtualId()
    const cipher = await userApi.getLoginLog({ userName, platform, virtualId })
    const record = cipher ? readRecord(cipher) : undefined
    return record?.virtualId === virtualId && isSignInRecent(record.loginDateStr, new Date())
  } catch (error) {
    showFailure(error)
    return false
  }
}

/** Tells the server that the user was let in on this device. Without it the next sign-in needs a code again. */
export async function setUserLoginRecord(userName: string): Promise<void> {
  try {
    const virtualId = await getVirtualId()
    const record = { platform, virtualId, userName, loginTime: nowAs('datetime') }
    await userApi.saveLoginLog(aesHelper.encrypt(JSON.stringify(record)))
  } catch (error) {
    console.log('[失败]保存登录记录', error)
  }
}
