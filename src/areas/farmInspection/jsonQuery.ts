/** A record that stands in the address as JSON text. Nothing where the address was cut or mistyped. */
export function readJson<T extends object>(text: unknown): T | undefined {
  try {
    const value: unknown = typeof text === 'string' ? JSON.parse(text) : text
    return value && typeof value === 'object' ? (value as T) : undefined
  } catch {
    return undefined
  }
}
