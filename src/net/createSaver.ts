import { isUnanswered } from './requestFailure'

interface SaverOptions<R, S> {
  /** Answers what its photos need to know of the stored record: nothing when the server has kept nothing. */
  save: (record: R) => Promise<S | undefined>
  /** Looks for the record on the server. Left out where the server cannot be asked. */
  find?: (record: R) => Promise<S | undefined>
  /** Brings the stored record up to date. Without it, one that the user has changed is stored as another. */
  update?: (record: R, stored: S) => Promise<unknown>
  /** What is there already. */
  stored?: S
}

/**
 * For a step that the server takes only once: after a lost answer `find` looks whether it was taken, and answers what
 * the step would have answered.
 */
export async function sureOf<T>(step: () => Promise<T>, find: () => Promise<T | undefined>): Promise<T> {
  try {
    return await step()
  } catch (error) {
    const found = isUnanswered(error) ? await find().catch(() => undefined) : undefined
    if (found === undefined) throw error
    return found
  }
}

/** What `useSend` says when nobody knows what became of a record (`unsure`), with so many photos that were to follow. */
export function unsureMessage(photos: number, isLookedFor = false): string {
  if (isLookedFor) {
    const state = photos ? '照片还没有上传' : '这次提交可能已经保存'
    return `没有收到服务器的答复，${state}。请再提交一次：已经保存的内容不会重复。`
  }
  return `没有收到服务器的答复，这次提交可能已经保存${photos ? '，但照片还没有上传' : ''}。请先查看确认，再决定是否重新提交。`
}

/**
 * For a record whose photos follow it. `save` stores it once, however often it is called: also when its answer was
 * lost, after which the record would otherwise stay without photos, or be there twice. Keep it with the draft.
 */
export function createSaver<R, S>({ save, find, update, stored }: SaverOptions<R, S>) {
  /** What the user had entered when it was stored. */
  let known = ''
  /** Sent without an answer, and not found yet. */
  let lost: { record: R; text: string } | undefined

  async function store(record: R, text: string) {
    if (!find) return save(record)
    try {
      return await sureOf(
        () => save(record),
        () => find(record),
      )
    } catch (error) {
      if (isUnanswered(error)) lost = { record, text }
      throw error
    }
  }

  return {
    /** `entered` is what the user has filled in, where the record tells more than that, such as the time. */
    async save(record: R, entered: unknown = record): Promise<S | undefined> {
      const text = JSON.stringify(entered)
      if (lost) {
        const found = await find!(lost.record)
        if (found !== undefined) [stored, known] = [found, lost.text]
        lost = undefined
      }
      if (stored !== undefined && text === known) return stored
      if (stored !== undefined && update) await update(record, stored)
      else stored = await store(record, text)
      known = text
      return stored
    },

    unsure: (photos: number) => unsureMessage(photos, Boolean(find)),
  }
}
