import { callPlugin, onPhone } from './bridge'

export const closeApp = () => callPlugin('app', 'close')

/** While somebody listens, the back key does nothing of its own. */
export const onBackKey = (handler: () => void) => onPhone('backbutton', handler)

/** The app has come back from the background. */
export const onResume = (handler: () => void) => onPhone('resume', handler)

/** "wifi", "4g", "none" …, as the phone calls it. */
export const getConnectionType = () => callPlugin<string>('network', 'type')
