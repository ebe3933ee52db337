import { database } from './database'
import type { BrowserPlugin } from './plugin'

/**
 * A browser has no secure store that scripts cannot open. The next best: the texts lie encrypted, under
 * a key that the browser lets nobody read out. Without a secure context it has no cipher either, and
 * then nothing is kept at all.
 */
export const credentialsDatabase = 'phoneCredentials'
const withStore = database(credentialsDatabase)
const keyEntry = 'key'

const read = <T>(name: string) => withStore<T | undefined>('readonly', (entries) => entries.get(name))
const write = (name: string, value: unknown) => withStore('readwrite', (entries) => entries.put(value, name))

async function findKey(): Promise<CryptoKey> {
  const kept = await read<CryptoKey>(keyEntry)
  if (kept) return kept
  const key = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, ['encrypt', 'decrypt'])
  await write(keyEntry, key)
  return key
}

let key: Promise<CryptoKey> | undefined
// Two texts saved at the same time must not each make a key.
const ownKey = () => (key ??= findKey())

interface Sealed {
  iv: Uint8Array<ArrayBuffer>
  data: ArrayBuffer
}

async function seal(key: CryptoKey, text: string): Promise<Sealed> {
  const iv = crypto.getRandomValues(new Uint8Array(12))
  return { iv, data: await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, key, new TextEncoder().encode(text)) }
}

async function unseal(key: CryptoKey, { iv, data }: Sealed): Promise<string> {
  return new TextDecoder().decode(await crypto.subtle.decrypt({ name: 'AES-GCM', iv }, key, data))
}

const entry = (name: string) => `text:${name}`

export const credentials: BrowserPlugin = {
  actions: {
    async set(name: string, text: string) {
      if (!globalThis.isSecureContext) return
      await write(entry(name), await seal(await ownKey(), text))
    },
    async get(name: string) {
      if (!globalThis.isSecureContext) return ''
      const sealed = await read<Sealed>(entry(name))
      return sealed ? unseal(await ownKey(), sealed) : ''
    },
  },
}
