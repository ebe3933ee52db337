import dayjs from 'dayjs'
import { wait } from '@/shell/wait'
import { isSessionEnd, isUnanswered, RequestFailure } from './requestFailure'

/** Something that the server is to do, and on which something else depends: photos, an opinion, another record. */
export interface Step<T> {
  run: () => Promise<T>
  /**
   * Looks for what became of the step after a lost answer, and answers what `run` would have answered; nothing while
   * there is no proof. A new record is the user's own when it bears the form's time or is no older than `since`, the
   * moment before the first try, and is not over yet. For a record that the step changes there is `changed`. Left out
   * where the server cannot be asked.
   */
  find?: (since: string) => Promise<T | undefined>
}

/** A step that is not run again once it is taken. */
export interface KeptStep<T> extends Step<T> {
  /** What the user has filled in. When that has changed since, the record is brought up to date. */
  entered?: unknown
  /** Brings the stored record up to date. Without it, another one is stored. */
  update?: (stored: T) => Promise<unknown>
}

/** In milliseconds. A gateway gives up long before a busy server does, so one look is not enough. */
const patience = 15_000
/** On a dead connection a question is never answered; the next one may be. */
const patienceWithOne = 5000
/** The clocks of phone and server differ a little, in seconds. */
const clockDifference = 60

const momentNow = () => dayjs().subtract(clockDifference, 'second').format('YYYY-MM-DD HH:mm:ss')

async function lookOnce<T>(find: () => Promise<T | undefined>): Promise<T | undefined> {
  return Promise.race([find(), wait(patienceWithOne).then(() => undefined)])
}

/** Asks at once and then, ever more slowly, until there is an answer or nobody should have to wait any longer. */
async function whatBecame<T>(find: () => Promise<T | undefined>): Promise<T | undefined> {
  let isOver = false
  async function look() {
    for (let pause = 1000; !isOver; pause += 1000) {
      try {
        const found = await lookOnce(find)
        if (found !== undefined) return found
      } catch (error) {
        if (isSessionEnd(error)) return undefined
        if (!isUnanswered(error)) console.error('[失败]查询提交结果', error)
      }
      await wait(pause)
    }
    return undefined
  }
  const found = await Promise.race([look(), wait(patience).then(() => undefined)])
  isOver = true
  return found
}

/**
 * Has the server do something on which something else depends. After a lost answer it asks what became of it: was the
 * step taken, the work goes on as after an answer. Otherwise it rejects, and `send` tells the user that the result is
 * unknown. What follows the step stands behind it, in the same work.
 */
export const takeStep = <T>(step: Step<T>): Promise<T> => taken(step, momentNow())

async function taken<T>({ run, find }: Step<T>, since: string): Promise<T> {
  try {
    return await run()
  } catch (error) {
    const found = find && isUnanswered(error) ? await whatBecame(() => find(since)) : undefined
    if (found === undefined) throw error
    return found
  }
}

/** A step that does no harm when it is taken twice, so that another try is the best proof. */
export const repeatable = (run: () => Promise<unknown>): Step<unknown> => ({ run, find: () => run().then(() => true) })

/**
 * `find` for a step that changes a record, which answers the record. It proves the step when the record now is what
 * the step makes of it, and was not so `before`.
 */
export const changed =
  <R extends object>(before: R | undefined, read: () => Promise<R | undefined>, isSo: (record: R) => boolean) =>
  async (): Promise<R | undefined> => {
    if (!before || isSo(before)) return undefined
    const now = await read()
    return now && isSo(now) ? now : undefined
  }

/**
 * `update` for a step after which the record is somebody else's. It was taken though its answer got lost, and what the
 * user has decided or entered since comes too late.
 */
export const tooLate = () => Promise.reject(new RequestFailure('上次提交已经成功，之后的修改没有保存，请返回查看'))

interface Memory {
  since: string
  /** Once the step is taken. */
  result?: unknown
  isTaken?: boolean
  /** What had been entered when it was taken, or when its answer was lost. */
  entered?: string
  /** Its answer was lost, and there was no proof yet. */
  doubt?: { error: unknown; find: () => Promise<unknown> }
}

/**
 * For work in several steps, such as a record with its photos: what has been taken is not sent again at the next try,
 * and answers what it answered then. What was in doubt is looked for first. Keep the steps with the draft that they
 * save, and `reset` them when that begins another record, or when all is done and may be done once more.
 */
export function createSteps() {
  const memories = new Map<string, Memory>()

  /** Nothing is sent while nobody can tell what the last try has done. */
  async function clear(memory: Memory, { error, find }: NonNullable<Memory['doubt']>) {
    const silence = wait(patienceWithOne).then(() => Promise.reject(error))
    const found = await Promise.race([find(), silence]).catch((failure) => {
      throw isSessionEnd(failure) ? failure : error
    })
    memory.doubt = undefined
    if (found !== undefined) Object.assign(memory, { result: found, isTaken: true })
  }

  return {
    /**
     * The name tells the step from the others of the same work. `run` has to reject when the server has kept nothing.
     */
    async take<T>(name: string, given: KeptStep<T> | KeptStep<T>['run']): Promise<T> {
      const { run, find, update, ...step }: KeptStep<T> = typeof given === 'function' ? { run: given } : given
      const entered = JSON.stringify(step.entered)
      const memory = memories.get(name) ?? { since: momentNow() }
      memories.set(name, memory)

      if (memory.doubt) await clear(memory, memory.doubt)
      if (memory.isTaken && memory.entered === entered) return memory.result as T
      if (memory.isTaken && update) {
        await update(memory.result as T).catch((error: unknown) => {
          // The record may hold either by now, so that what was entered first has to be sent again as well.
          if (isUnanswered(error)) memory.entered = undefined
          throw error
        })
      } else {
        // Another record than the one before is looked for among later ones.
        if (memory.isTaken) Object.assign(memory, { since: momentNow(), isTaken: false })
        const { since } = memory
        try {
          memory.result = await taken({ run, find }, since)
        } catch (error) {
          if (find && isUnanswered(error)) Object.assign(memory, { entered, doubt: { error, find: () => find(since) } })
          throw error
        }
      }
      return Object.assign(memory, { entered, isTaken: true }).result as T
    },
    isTaken: (name: string) => memories.get(name)?.isTaken === true,
    reset: () => memories.clear(),
  }
}
