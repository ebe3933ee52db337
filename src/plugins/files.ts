import { callPlugin } from './bridge'

/**
 * Keeps a file in a folder at the root of the phone's storage. The phone makes the folder when it is
 * missing, and puts the new file in the place of an older one of that name.
 */
export const saveFile = (folder: string, name: string, content: Blob) =>
  callPlugin('files', 'save', folder, name, content)
