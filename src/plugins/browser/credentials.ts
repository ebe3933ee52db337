import type { BrowserPlugin } from './plugin'

/**
 * A browser has no secure store that scripts cannot open. The next best: the texts lie encrypted, under
 * a key that the browser lets nobody read out. Without a secure context it has no cipher either, and
 * then nothing is kept at all.
 */
export const credentialsDatabase = 'phoneCredentials'
const store = 'entries'
const keyEntry = 'key'

const done = <T>(request: IDBRequest<T>) =>
  new Promise<T>((success, failure) => {
    request.onsuccess = () => success(request.result)
    request.onerror = () => failure(request.error)
  })

async function withStore<T>(mode: IDBTransactionMode, use: (entries: IDBObjectStore) => IDBRequest<T>): Promise<T> {
  const opening = indexedDB.open(credentialsDatabase)
  opening.onupgradeneeded = () => opening.result.createObjectStore(store)
  const database = await done(opening)
  try {
    return await done(use(database.transaction(store, mode).objectStore(store)))
  } finally {
    // An open connection would keep the desk from wiping the phone.
    database.close()
  }
}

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
