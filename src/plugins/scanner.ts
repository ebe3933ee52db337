import { callPlugin } from './bridge'

export interface ScannerStatus {
  /** The user lets the app use the camera. */
  granted: boolean
  /** The phone will not ask him again. */
  refusedForGood: boolean
}

/**
 * The phone's reader of QR codes. It draws the camera's picture behind the page, which has to be
 * transparent where that shall be seen.
 */
export const scanner = {
  /** Sets the reader up, and asks the user for the camera where that is needed. */
  prepare: () => callPlugin<ScannerStatus>('scanner', 'prepare'),
  show: () => callPlugin('scanner', 'show'),
  hide: () => callPlugin('scanner', 'hide'),
  /** The text of the first code that the camera sees. */
  scan: () => callPlugin<string>('scanner', 'scan'),
  setTorch: (on: boolean) => callPlugin('scanner', 'setTorch', on),
  /** Lets the camera go. */
  destroy: () => callPlugin('scanner', 'destroy'),
}
