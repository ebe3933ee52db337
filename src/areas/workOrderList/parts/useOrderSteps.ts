import { isBlank } from '@/components/form/formRows'
import type { PickedPhoto } from '@/components/photos/pickedPhotos'
import { storePhotoGroups } from '@/components/photos/storePhotoGroups'
import { askFor, refuse, useActions } from '@/components/workflow/useActions'
import { withReason } from '@/net/requestLayer'
import type { Id } from '@/net/serviceTable'
import { createSaver } from '@/net/createSaver'
import { createSteps } from '@/net/useSend'
import { useScreen } from '@/shell/navigation'

/** `why`: with the server's reason. */
export const failedReview = (why = true) => ({ failed: why ? withReason('审核失败') : () => refuse('审核失败') })

/** The opinion as it stands in an order's trail. */
export const opinionText = (opinion: string) => `审核意见: ${opinion}`

/** Whether there is an opinion. Without one the user is told to write it. */
export function hasOpinion(opinion: string) {
  if (isBlank(opinion)) askFor('请填写审批意见')
  return !isBlank(opinion)
}

/** How the buttons of both generations of orders go about their work, and what they say of it. Each runs in `act`. */
export function useOrderSteps() {
  const { act, send, leave } = useActions()
  /** What was decided while the order is on the screen. */
  const decisions = createSteps()
  useScreen({ entered: decisions.reset })

  /**
   * Answers whether the review stands. With a name it is not sent again then: when its opinion could not be stored,
   * the next tap only repeats that.
   */
  async function decide(request: () => Promise<unknown>, decision = ''): Promise<boolean> {
    return Boolean(await send(() => (decision ? decisions.once(decision, request) : request()), failedReview()))
  }

  /** Stores the opinion, where there is one, and leaves. `why`: should that fail, the user is told the reason. */
  async function conclude(say?: () => Promise<unknown>, why = true) {
    if (!say || (await send(say, failedReview(why)))) await leave('审核成功')
  }

  return {
    act,

    async start(request: () => Promise<unknown>) {
      if (await send(request, { failed: () => refuse('提交失败') })) await leave('提交成功')
    },

    /**
     * Answers the number under which the photos belong. Without one the server has kept nothing, and the user knows.
     * `find` looks for it after a lost answer.
     */
    async handle(
      request: () => Promise<Id | undefined>,
      photos = 0,
      find?: () => Promise<Id | undefined>,
    ): Promise<Id | undefined> {
      const { save, unsure } = createSaver({ save: request, find })
      const sent = await send(() => save(undefined), { failed: () => refuse('处理失败'), unsure: unsure(photos) })
      if (sent && !sent.result) refuse('处理失败，请重试')
      return sent?.result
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
    async review(request: () => Promise<unknown>, say?: () => Promise<unknown>, { why = true, decision = '' } = {}) {
      if (await decide(request, decision)) await conclude(say, why)
    },
  }
}

export type OrderSteps = ReturnType<typeof useOrderSteps>
