import { isBlank } from '@/components/form/formRows'
import type { PickedPhoto } from '@/components/photos/pickedPhotos'
import { storePhotoGroups } from '@/components/photos/storePhotoGroups'
import { askFor, refuse, useActions } from '@/components/workflow/useActions'
import { withReason } from '@/net/requestLayer'
import type { Id } from '@/net/serviceTable'
import { createSaver, unsureMessage } from '@/net/createSaver'
import { createSteps } from '@/net/steps'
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

/** What was done about an order, where the server can be asked whether it is stored. */
interface Handling {
  /** Tells it from whatever else can be done about the same order. */
  name: string
  request: () => Promise<Id | undefined>
  find: () => Promise<Id | undefined>
}

const createHandlingSaver = () =>
  createSaver<Handling, Id>({ save: ({ request }) => request(), find: ({ find }) => find() })

/** How the buttons of both generations of orders go about their work, and what they say of it. Each runs in `act`. */
export function useOrderSteps() {
  const { act, send, leave } = useActions()
  /** What was decided while the order is on the screen. */
  const decisions = createSteps()
  let handlings = createHandlingSaver()
  let present: string | undefined
  useScreen({
    entered({ opening }) {
      if (opening === present) return
      present = opening
      decisions.reset()
      handlings = createHandlingSaver()
    },
  })

  /**
   * Answers whether the review stands. With a name it is not sent again then: when its opinion could not be stored,
   * the next tap only repeats that.
   */
  async function decide(request: () => Promise<unknown>, decision = ''): Promise<boolean> {
    return Boolean(await send(() => (decision ? decisions.take(decision, request) : request()), failedReview()))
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
     * Of a `Handling` whose answer was lost, the next try sends only what is missing.
     */
    async handle(handling: Handling | Handling['request'], photos = 0): Promise<Id | undefined> {
      const [save, unsure] =
        typeof handling === 'function' ? [handling, unsureMessage] : [() => handlings.save(handling), handlings.unsure]
      const sent = await send(save, { failed: () => refuse('处理失败'), unsure: unsure(photos) })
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
