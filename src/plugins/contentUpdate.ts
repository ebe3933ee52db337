import { callPlugin } from './bridge'

/** The phone's store of the app's own content: fetches releases from the content server and installs them. */

export interface ContentUpdateError {
  code: number
  /** The phone has no room left for the release. */
  storage?: boolean
}

/** Whether a new release was loaded. Rejects with a `ContentUpdateError`. Cannot be broken off. */
export const fetchRelease = () => callPlugin<'nothing' | 'loaded'>('contentUpdate', 'fetch')

/** Whether a loaded release is ready for installation. */
export const isReleaseReady = () => callPlugin<boolean>('contentUpdate', 'ready')

export const installRelease = () => callPlugin('contentUpdate', 'install')
