import { withReason } from '@/net/requestFailure'
import { alert, toast } from '@/shell/dialogs'

export const warn = (text: string) => void toast(text, { icon: 'warning' })

/** For `failed` and `onFailure`: says these words, and after them the server's. */
export const tellError = (text: string) => withReason(text, ': ')

/** Rounds what has more decimals than wanted. What is no number stays as it is, and nothing reads "-". */
export function dotNumFixed(value: number | string | null | undefined, decimals = 2) {
  if (!value && value !== 0) return '-'
  const [, fraction = ''] = String(value).split('.')
  return Number.isFinite(Number(value)) && fraction.length > decimals ? Number(value).toFixed(decimals) : value
}

/** A field of a record, where underscores lead into nested ones: `taskInfo_runType`. */
export const fieldAt = (record: unknown, path: string): unknown =>
  path.split('_').reduce((level, name) => (level as Record<string, unknown> | null | undefined)?.[name], record)

/** Whether a stored record is the one that was sent: it says the same, and is no older than the first try. */
export const isSent = (sent: object, stored: { createDate?: string }, since: string) =>
  (stored.createDate ?? '') >= since &&
  Object.entries(sent).every(([field, value]) => String(stored[field as keyof typeof stored]) === String(value))

/**
 * `update` for a report that nobody can change once it is stored: it stays as it was sent first, and all that belongs to
 * it follows.
 */
export const keepAsSent = async () =>
  void alert({ title: '提示', message: '上一次提交已经成功，此后的修改没有保存。', icon: 'warning' })

export const distinct = <T>(values: T[]) => [...new Set(values)]
