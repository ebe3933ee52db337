const missing = new Set<string>()
let tries = 0

/**
 * Loads code that comes when it is needed. Some web views remember that a file did not come and never ask for it again,
 * so that from the second failure on it is asked for under another address.
 */
export async function loadCode<T>(load: () => Promise<T>): Promise<T> {
  try {
    return await load()
  } catch (error) {
    const [address] = /https?:\S+\.js/.exec(String(error)) ?? []
    if (!address) throw error
    if (missing.has(address)) return import(/* @vite-ignore */ `${address}?${++tries}`)
    missing.add(address)
    throw error
  }
}
