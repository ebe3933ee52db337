import { callPlugin, hasPlugin } from './bridge'

/** Leads out of the app's own page. */
export const inAppBrowser = {
  isAvailable: () => hasPlugin('inAppBrowser'),
  /** "_system" leaves it to the phone which app opens the address; "_blank" is a window over this app. */
  open: (address: string, target: '_system' | '_blank') => callPlugin('inAppBrowser', 'open', address, target),
}

/** Whether an app is on the phone. Android knows it by its package, an iPhone by the beginning of its addresses. */
export const isInstalled = (app: string) => callPlugin<boolean>('installedApps', 'check', app)

/** Shows a web page in a window of its own, where it cannot reach the app. */
export async function openWindow(address: string) {
  if (await inAppBrowser.isAvailable()) await inAppBrowser.open(address, '_blank')
  else window.open(address, '_blank', 'noopener')
}

/** Hands a number to the phone's dialler. */
export const dial = (number: string) => void (location.href = `tel:${number.replace(/[^\d+]/g, '')}`)
