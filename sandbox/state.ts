/**
 * What the sandbox remembers lies in memory. Each part of it says how it looks on the first morning,
 * so that one call brings all of them back there.
 */
const resets: (() => void)[] = []

export interface Remembered<T> {
  value: T
}

/** `seed` runs at the start and at every reset; dates in it are relative to the day it runs. */
export function remember<T>(seed: () => T): Remembered<T> {
  const state = { value: seed() }
  resets.push(() => (state.value = seed()))
  return state
}

export function resetSandbox() {
  for (const reset of resets) reset()
}

export const newId = () => crypto.randomUUID().replaceAll('-', '')
