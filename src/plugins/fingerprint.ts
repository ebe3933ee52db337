import { callPlugin } from './bridge'

/** One text for one device, whatever its screen's size and direction, and the same at every start. */
export const getVirtualId = () => callPlugin<string>('fingerprint', 'get')
