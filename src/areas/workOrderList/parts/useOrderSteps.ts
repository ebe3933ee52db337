import { isBlank } from '@/components/form/formRows'
import type { PickedPhoto } from '@/components/photos/pickedPhotos'
import { storePhotoGroups } from '@/components/photos/storePhotoGroups'
import { askFor, refuse, useActions } from '@/components/workflow/useActions'
import { isSessionEnd, RequestFailure } from '@/net/requestLayer'
import type { Id } from '@/net/serviceTable'
import { behindMask } from '@/shell/loadingMask'
import { useScreen } from '@/shell/navigation'

/** What came back, for whoever has to find out why. It never tells what was asked: that holds the token. */
const asJson = (error: unknown) => {
  const { reply, status, msg } = error as RequestFailure
  return JSON.stringify(reply ?? { status, msg })
}

/** Of a session that ended the user hears elsewhere. */
function tellFailure(error: unknown, words: string, duration?: number) {
  if (!isSessionEnd(error)) refuse(words, duration)
}

/** `why`: with the reason, which takes longer to read. */
export const tellFailedReview = (error: unknown, why = true) =>
  why ? tellFailure(error, `审核失败${asJson(error)}`, 3000) : tellFailure(error, '审核失败')

/** The opinion as it stands in an order's trail. */
export const opinionText = (opinion: string) => `审核意见: ${opinion}`

/** Whether there is an opinion. Without one the user is told to write it. */
export function hasOpinion(opinion: string) {
  if (isBlank(opinion)) askFor('请填写审批意见')
  return !isBlank(opinion)
}

/** How the buttons of both generations of orders go about their work, and what they say of it. Each runs in `act`. */
export function useOrderSteps() {
  const { act, leave } = useActions()
  /** What was decided while the order is on the screen. */
  const decisions = new Set<string>()
  useScreen({ entered: () => decisions.clear() })

  /**
   * Answers whether the review stands. With a name it is not sent again then: when its opinion could not be stored,
   * the next tap only repeats that.
   */
  async function decide(send: () => Promise<unknown>, decision = ''): Promise<boolean> {
    try {
      if (!decisions.has(decision)) await behindMask(send)
      if (decision) decisions.add(decision)
      return true
    } catch (error) {
      tellFailedReview(error)
      return false
    }
  }

  /** Stores the opinion, where there is one, and leaves. `why`: should that fail, the user is told the reason. */
  async function conclude(say?: () => Promise<unknown>, why = true) {
    try {
      if (say) await behindMask(say)
    } catch (error) {
      return tellFailedReview(error, why)
    }
    await leave('审核成功')
  }

  return {
    act,

    async start(send: () => Promise<unknown>) {
      try {
        await behindMask(send)
      } catch (error) {
        return tellFailure(error, '提交失败')
      }
      await leave('提交成功')
    },

    /** Answers the number under which the photos belong. Without one the server has kept nothing, and the user knows. */
    async handle(send: () => Promise<Id | undefined>): Promise<Id | undefined> {
      try {
        const id = await behindMask(send)
        if (!id) refuse('处理失败，请重试')
        return id
      } catch (error) {
        tellFailure(error, '处理失败')
      }
    },

    /** The photos of what was handled, by the names of their kinds. */
    async storePhotos(bizId: Id, photos: Record<string, PickedPhoto[]>) {
      await storePhotoGroups(
        'iot',
        Object.entries(photos).map(([bizType, group]) => ({ bizId, bizType, photos: group })),
      )
      await leave('处理成功')
    },

    decide,
    conclude,

    /** Both of them: a review, and what the reviewer has to say about it. */
    async review(send: () => Promise<unknown>, say?: () => Promise<unknown>, { why = true, decision = '' } = {}) {
      if (await decide(send, decision)) await conclude(say, why)
    },
  }
}

export type OrderSteps = ReturnType<typeof useOrderSteps>
