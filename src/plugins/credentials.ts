import { callPlugin } from './bridge'

/** The phone's secure store. Nothing that lies here lies anywhere else on the phone. */
export const saveCredential = (name: string, text: string) => callPlugin('credentials', 'set', name, text)

/** Empty when nothing is stored, or when the phone has no secure store. */
export const readCredential = (name: string) => callPlugin<string>('credentials', 'get', name).catch(() => '')
