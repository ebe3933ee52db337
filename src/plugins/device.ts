import { callPlugin } from './bridge'

let platform = ''

/** The phone answers; from here on `getDevicePlatform` knows what it is. */
export const deviceReady: Promise<string> = callPlugin<{ platform: string }>('device', 'info')
  .then((info) => info.platform || 'Android')
  // Shells without device information are Android shells.
  .catch(() => 'Android')
  .then((name) => (platform = name))

/** "Android", "iOS", or empty as long as the phone has not answered. */
export const getDevicePlatform = () => platform

/** Phone or tablet, as records of the system log tell it. */
export const getPad = () => (window.innerWidth > 420 ? '平板' : '手机')

/** The web view's name and version, as records of the system log tell it. */
export const getClientBrowser = () => navigator.appCodeName + navigator.appVersion
