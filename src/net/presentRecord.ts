import { wait } from '@/shell/wait'
import { withOwnChanges, isSame, type FieldRules } from './ownChanges'
import { isUnanswered, RequestFailure } from './requestFailure'

/* For records on which several people work: what is asked right before something is sent about one of them. */

/** In milliseconds. Nobody has to wait longer for what is only read, unless its answer takes the server that long. */
const usualPatience = 15_000
/** For an answer that carries a trace of the network, or features of it. */
export const tracePatience = 120_000
export const unread = '未能读取最新内容，请重试'

/** Rejects since the record is another than the user has seen. `send` tells him, and has it read anew. */
export const outdated = (what = '记录') => new RequestFailure(`${what}已更新，请重新确认`, { outdated: true })

/**
 * The record as the server has it, in front of a step. Nothing has been sent yet, so a lost answer is a failure like
 * any other. Without a record there is nothing left to change.
 */
export async function readNow<T>(
  read: () => Promise<T>,
  what?: string,
  patience = usualPatience,
): Promise<NonNullable<T>> {
  const silence = wait(patience).then(() => Promise.reject(new RequestFailure(unread)))
  const found = await Promise.race([read(), silence]).catch((error: unknown) => {
    throw isUnanswered(error) ? new RequestFailure(unread) : error
  })
  if (found === undefined || found === null) throw outdated(what)
  return found
}

/**
 * For a decision, right before it is sent: answers the record as it is now, or rejects when what is `judged` of it is
 * another than on the screen. That is its state, and whatever the user looks at to decide.
 */
export async function asShown<T extends object>(
  shown: T,
  read: () => Promise<T | null | undefined>,
  judged: (record: T) => unknown,
  what?: string,
  patience?: number,
): Promise<T> {
  const now = await readNow(read, what, patience)
  if (!isSame(judged(shown), judged(now))) throw outdated(what)
  return now
}

/**
 * For a form that changes a stored record. Keep it with the form; `begin` it with what the form begins with. A form
 * that never was begun is that of a new record, and is saved as it was entered.
 */
export function createEdit<T extends object>(rules?: FieldRules<T>) {
  /** As it began, and as it was at each try. The server may hold any of them after a lost answer. */
  let before: T[] = []
  const copy = (picture: T): T => JSON.parse(JSON.stringify(picture))

  return {
    /** Without a picture the form is empty again. */
    begin: (picture?: T) => void (before = picture ? [copy(picture)] : []),
    /** What to save: the user's own changes over what `read` answers, in the same fields. */
    async over(entered: T, read: () => Promise<T | null | undefined>, what?: string, patience?: number): Promise<T> {
      if (!before.length) return entered
      const now = await readNow(read, what, patience)
      const merged = withOwnChanges({ before, entered, now }, rules)
      before.push(copy(entered))
      return merged
    },
  }
}
