import { Refusal } from '../handler'

/** Numbers separated by commas, exactly so many. */
export function readNumbers(text: unknown, count: number, name: string): number[] {
  const list = String(text ?? '')
    .split(',')
    .map(Number)
  if (list.length !== count || !list.every(Number.isFinite)) throw new Refusal(`参数 ${name} 应为 ${count} 个数字`, 400)
  return list
}

export function readRecord<T extends object>(text: string, name: string): T {
  try {
    const record: unknown = JSON.parse(text)
    if (record && typeof record === 'object') return record as T
  } catch {
    // The same as any other text that is no record.
  }
  throw new Refusal(`参数 ${name} 不是有效的 JSON`, 400)
}
