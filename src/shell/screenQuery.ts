import type { LocationQuery } from 'vue-router'

/** Texts, numbers, true and false, and whole records. */
export type ScreenQuery = Record<string, unknown>

function parse(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return text
  }
}

/** In the address everything is text: JSON, but for texts that nobody can take for JSON. */
const write = (value: unknown) => (typeof value === 'string' && parse(value) === value ? value : JSON.stringify(value))

export const writeQuery = (query: ScreenQuery): Record<string, string> =>
  Object.fromEntries(
    Object.entries(query)
      .filter(([, value]) => value !== undefined)
      .map(([name, value]) => [name, write(value)]),
  )

/** Every value comes back as it was sent, also when the page was loaded anew. */
export const readQuery = (query: LocationQuery): ScreenQuery =>
  Object.fromEntries(Object.entries(query).map(([name, value]) => [name, parse(String(value ?? ''))]))
