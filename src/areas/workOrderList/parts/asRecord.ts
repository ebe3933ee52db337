/** A record that may have come as JSON text. Nothing when it is neither. */
export function asRecord<T extends object>(value: T | string | null | undefined): T | undefined {
  let found: unknown = value
  if (typeof value === 'string') {
    try {
      found = JSON.parse(value)
    } catch {
      return undefined
    }
  }
  return found && typeof found === 'object' ? (found as T) : undefined
}
