/** Calls that a desktop browser has no use for. They are kept, newest first, for whoever wants to look. */
export interface RecordedCall {
  time: number
  plugin: string
  action: string
  args: unknown[]
}

export const recordedKey = 'browserPhoneCalls'
const longest = 50

export function readRecorded(): RecordedCall[] {
  try {
    const calls: unknown = JSON.parse(localStorage.getItem(recordedKey) ?? '[]')
    return Array.isArray(calls) ? calls : []
  } catch {
    return []
  }
}

export function record(plugin: string, action: string, args: unknown[]) {
  const calls = [{ time: Date.now(), plugin, action, args }, ...readRecorded()].slice(0, longest)
  localStorage.setItem(recordedKey, JSON.stringify(calls))
}
