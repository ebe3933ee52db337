import { isBlank } from '@/components/form/formRows'
import { askFor, refuse, useActions } from '@/components/workflow/useActions'
import { outdated } from '@/net/presentRecord'
import { isUnanswered, RequestFailure, withReason } from '@/net/requestLayer'
import type { createSteps, KeptStep } from '@/net/steps'
import { unsureMessage, type SendOptions } from '@/net/useSend'

/** What was done about an order on its page. Nothing of it is done twice, unless the order has come back. */
export type Steps = ReturnType<typeof createSteps>

/** What a button does about an order. */
export interface Work<T> {
  /** Tells its step from whatever else can be done about the same order. */
  name: string
  /** What nobody could do any more once the step is taken, such as storing its photos. */
  first?: () => Promise<unknown>
  /** What the order itself goes through. */
  step: KeptStep<T>
  /** What belongs to it, also when only the step's answer was lost. The next tap repeats what has failed of it. */
  then?: (result: T) => Promise<unknown>
}

/** What the user reads of it. */
interface Words {
  /** All went well, and the screen is left. */
  done?: string
  failed: (error: unknown) => void
  /** The step is taken, and what belongs to it has failed. */
  unfinished?: (error: unknown) => void
  unsure?: string
}

const notKept = '处理失败，请重试'
const handlingFailed = (error: unknown) => refuse((error as Error).message === notKept ? notKept : '处理失败')
const plainly = (words: string) => () => refuse(words)

export const starting: Words = { done: '提交成功', failed: plainly('提交失败') }
/** `photos`: how many are to follow the step. */
export const handling = (photos = 0): Words => ({
  done: '处理成功',
  failed: handlingFailed,
  unsure: unsureMessage(photos),
})
/** Somebody else says whether it was done. */
export const confirming: Words = { done: '审核成功', failed: handlingFailed, unfinished: plainly('审核失败') }
/** `why`: should only the opinion fail, the server's reason is told too. */
export const reviewing = (why = true): Words => ({
  done: '审核成功',
  failed: withReason('审核失败'),
  unfinished: why ? undefined : plainly('审核失败'),
})

/** The number of what was handled. Without one the server has kept nothing. */
export function kept<T>(number: T | undefined): T {
  if (!number) throw new RequestFailure(notKept)
  return number
}

/** The opinion as it stands in an order's trail. */
export const opinionText = (opinion: string) => `审核意见: ${opinion}`

/** Whether there is an opinion. Without one the user is told to write it. */
export function hasOpinion(opinion: string) {
  if (isBlank(opinion)) askFor('请填写审批意见')
  return !isBlank(opinion)
}

/** How the buttons of both generations of orders go about their work. Each runs in `act`. */
export function useOrderSteps(steps: Steps) {
  const { act, send, leave } = useActions()
  let mayBegin = async () => true
  let isUnfinished: boolean | undefined

  return {
    act,
    steps,

    /** Answers whether all of it is done. */
    async complete<T>({ name, first, step, then }: Work<T>, words: Words): Promise<boolean> {
      const { done, failed, unfinished = failed, unsure } = words
      let isInDoubt = false
      async function work() {
        try {
          const isAllowed = await mayBegin()
          if (isAllowed) {
            // The order waits for this step, so whatever was done about it before belongs to an earlier round.
            steps.reset()
            await first?.()
          }
          const result = await steps.take(
            name,
            isAllowed ? step : { ...step, run: () => Promise.reject(outdated('工单')) },
          )
          await then?.(result)
        } catch (error) {
          isInDoubt = isUnanswered(error) && Boolean(step.find)
          throw error
        }
      }
      const isTaken = () => steps.isTaken(name)
      const options: SendOptions = {
        failed: (error) => (isTaken() ? unfinished : failed)(error),
        get unsure() {
          return isTaken() ? '这一步已经保存，但审核意见等后续内容可能没有保存完整。请再点一次原来的按钮补齐。' : unsure
        },
      }
      const isDone = Boolean(await send(work, options))
      isUnfinished = !isDone && (isInDoubt || isTaken())
      if (isDone && done) await leave(done)
      return isDone
    },

    /** Asked before anything is sent: may the next button still take its step? Or else it completes what was begun. */
    allow(ask: () => Promise<boolean>) {
      mayBegin = ask
      isUnfinished = undefined
    },
    /** Whether something that belongs to that button is missing, or may be. Nothing when it has sent nothing. */
    isUnfinished: () => isUnfinished,
  }
}

export type OrderSteps = ReturnType<typeof useOrderSteps>
