import deployment from '@settings'

/**
 * The phone, as the page sees it. On a phone the native shell puts `nativeShell` on the window, and every
 * call waits for it. Where the deployment allows it, a stand-in takes its place, whose answers can be set.
 */
export interface NativeShell {
  /** Whether the shell carries the plug-in. Older shells lack some. */
  has(plugin: string): boolean
  exec(
    plugin: string,
    action: string,
    args: unknown[],
    success: (answer: unknown) => void,
    failure: (error: unknown) => void,
  ): void
  /** Things that the phone does by itself. Returns a function that ends the listening. */
  on(event: PhoneEvent, handler: (detail?: unknown) => void): () => void
}

export type PhoneEvent = 'backbutton' | 'resume' | 'notificationOpened' | 'notificationReceived'

declare global {
  interface Window {
    nativeShell?: NativeShell
  }
}

/** What users call the plug-ins that they may hear of. */
const pluginNames: Record<string, string> = {
  AndroidLocate: '定位',
  camera: '相机',
  contentUpdate: '更新',
  files: '文件',
  imagePicker: '相册',
  inAppBrowser: '浏览器',
  permissions: '权限',
  scanner: '扫码',
  vpnPlugin: 'VPN',
}

export class PluginMissing extends Error {
  override name = 'PluginMissing'
  constructor(readonly plugin: string) {
    super(`手机缺少${pluginNames[plugin] ?? ''}插件`)
  }
}

let shell: Promise<NativeShell> | undefined

async function findShell(): Promise<NativeShell> {
  if (!window.nativeShell && deployment.standInPhone) return (await import('./browser/browserPhone')).browserPhone
  while (!window.nativeShell) await new Promise((later) => setTimeout(later, 100))
  return window.nativeShell
}

const nativeShell = () => (shell ??= findShell())

/** Calls one plug-in. Rejects with `PluginMissing`, or with what the plug-in gave as its error. */
export async function callPlugin<T = unknown>(plugin: string, action: string, ...args: unknown[]): Promise<T> {
  const native = await nativeShell()
  if (!native.has(plugin)) throw new PluginMissing(plugin)
  return new Promise<T>((success, failure) => {
    native.exec(plugin, action, args, (answer) => success(answer as T), failure)
  })
}

export const hasPlugin = async (plugin: string) => (await nativeShell()).has(plugin)

/** Listens to the phone until the returned function is called. */
export function onPhone(event: PhoneEvent, handler: (detail?: unknown) => void): () => void {
  let ended = false
  let end = () => {}
  void nativeShell().then((native) => {
    if (!ended) end = native.on(event, handler)
  })
  return () => {
    ended = true
    end()
  }
}
