/*
 * Settles what becomes of a device that was to be moved or removed. The flag done and the presence
 * of an answer pick one of four outcomes, and the entry for it in deviceJobs gives the next step,
 * the word for the trail and what has to be filled in. Once that is there, the work goes to
 * complete: photos or the related fault first, then the move of the order, then its trail.
 */
import { nowAs } from '@/components/form/dates'
import { isBlank } from '@/components/form/formRows'
import { storePhotoGroups } from '@/components/photos/storePhotoGroups'
import { askFor } from '@/components/workflow/useActions'
import { hasBecome } from '../../parts/askOrder'
import { remark } from '../../parts/remark'
import { confirming, handling, kept, type OrderSteps } from '../../parts/useOrderSteps'
import type { OrderPage } from '../orderPage'
import { isAt, moveOrder, related } from './moveOrder'
import { deviceJobs } from './nextSteps'
import { sayOpinion } from './sayOpinion'

/** The answers of whoever has to confirm that a device was moved or removed. */
export type Confirmation = '确认迁移' | '没有迁移' | '确认拆除' | '没有拆除'

/** A device was moved or removed, or was not. With an answer it is not those who do it that say so. */
export async function handleDevice(
  { complete, steps }: OrderSteps,
  { orderData, answers }: OrderPage,
  type: 1 | 2,
  done: boolean,
  answer?: Confirmation,
) {
  const { orderSeq, content } = orderData
  const { handlings, form, photosMissing, ...job } = deviceJobs[type]
  const outcome = answer ? (done ? 'confirmed' : 'denied') : done ? 'done' : 'calledOff'
  const { step, needs, word } = handlings[outcome]

  const { handleDescription } = answers[form]
  const groups = job.photos.map(([bizType, group]) => ({
    bizId: orderSeq,
    bizType,
    photos: answers.uploadPicData[group],
  }))
  if (needs === 'reason' && isBlank(handleDescription)) return askFor('请填写取消原因')
  if (needs === 'photos' && groups.every(({ photos }) => !photos.length)) return askFor(photosMissing)

  // Read once, so that a confirmed take-down and the fault it came from end with the same time.
  const finishiTime = nowAs('second')
  const changes = needs === 'reason' ? { handleDescription } : outcome === 'confirmed' ? { finishiTime } : {}
  const work = {
    name: outcome,
    async first() {
      if (!answer) await storePhotoGroups('iot', groups)
      // The fault is told only when the take-down itself closes. After done or denied the order is
      // still in work, so the fault goes on waiting.
      if (content._relate && outcome === 'confirmed') await related.end(orderData, finishiTime)
      if (content._relate && outcome === 'calledOff') await related.reopen(orderData)
    },
    step: {
      async run() {
        const moved = await moveOrder(orderSeq, step, changes)
        kept(moved?.orderSeq)
        return moved
      },
      find: hasBecome(orderData, isAt(step)),
    },
    async then() {
      if (word) await steps.take('word', async () => remark({ orderSeq, description: word }))
      if (answer && !done) await steps.take('opinion', sayOpinion(orderData, answer))
    },
  }
  await complete(work, answer ? confirming : handling())
}
