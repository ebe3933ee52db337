import { isBlank } from '@/components/orders/formRows'
import type { PickedPhoto } from '@/components/orders/pickedPhotos'
import { storePhotoGroups } from '@/components/orders/storePhotoGroups'
import { behindMask, refuse, useDeeds } from '@/components/orders/useDeeds'
import { isSessionEnd, RequestFailure } from '@/net/requestLayer'
import type { Id } from '@/net/serviceTable'

/** What came back, for whoever has to find out why. It never tells what was asked: that holds the token. */
const asJson = (error: unknown) => {
  const { reply, status, msg } = error as RequestFailure
  return JSON.stringify(reply ?? { status, msg })
}

/** Of a session that ended the user hears elsewhere. */
function tellFailure(error: unknown, words: string) {
  if (!isSessionEnd(error)) refuse(words)
}

export const tellFailedReview = (error: unknown, why = true) => tellFailure(error, `审核失败${why ? asJson(error) : ''}`)

/** The opinion as it stands in an order's trail. */
export const opinionText = (opinion: string) => `审核意见: ${opinion}`

/** Whether there is an opinion. Without one the user is told to write it. */
export function hasOpinion(opinion: string) {
  if (isBlank(opinion)) refuse('请填写审批意见')
  return !isBlank(opinion)
}

/** How the buttons of both generations of orders go about their work, and what they say of it. Each runs in `act`. */
export function useOrderDeeds() {
  const { act, leave } = useDeeds()

  /** Stores the review and then, where there is one, the opinion. */
  async function review(decide: () => Promise<unknown>, say?: () => Promise<unknown>, { why = true } = {}) {
    try {
      await behindMask(decide)
    } catch (error) {
      return tellFailedReview(error)
    }
    await conclude(say, why)
  }

  /** `why`: what the user is told when the opinion cannot be stored holds the reason. */
  async function conclude(say?: () => Promise<unknown>, why = false) {
    try {
      if (say) await behindMask(say)
    } catch (error) {
      return tellFailedReview(error, why)
    }
    await leave('审核成功')
  }

  return {
    act,
    review,
    conclude,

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

    async storePhotos(bizId: Id, groups: Record<string, PickedPhoto[]>) {
      await storePhotoGroups(Object.entries(groups).map(([bizType, photos]) => ({ bizId, bizType, photos })))
      await leave('处理成功')
    },
  }
}
