const store = 'entries'

const done = <T>(request: IDBRequest<T>) =>
  new Promise<T>((success, failure) => {
    request.onsuccess = () => success(request.result)
    request.onerror = () => failure(request.error)
  })

/** What the stand-in phone keeps in the browser beyond a few words: entries by name, in a database of their own. */
export const database =
  (name: string) =>
  async <T>(mode: IDBTransactionMode, use: (entries: IDBObjectStore) => IDBRequest<T>): Promise<T> => {
    const opening = indexedDB.open(name)
    opening.onupgradeneeded = () => opening.result.createObjectStore(store)
    const opened = await done(opening)
    try {
      return await done(use(opened.transaction(store, mode).objectStore(store)))
    } finally {
      // An open connection would keep the desk from wiping the phone.
      opened.close()
    }
  }
