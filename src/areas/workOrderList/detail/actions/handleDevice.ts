import { nowAs } from '@/components/form/dates'
import { isBlank } from '@/components/form/formRows'
import { askFor } from '@/components/workflow/useActions'
import { askOrder } from '../../parts/askOrder'
import { remark } from '../../parts/remark'
import type { OrderSteps } from '../../parts/useOrderSteps'
import type { OrderPage } from '../orderPage'
import { moveOrder, related, sayOpinion } from './moveOrder'
import { deviceJobs } from './nextSteps'

/** The answers of whoever has to confirm that a device was moved or removed. */
export type Confirmation = '确认迁移' | '没有迁移' | '确认拆除' | '没有拆除'

/** A device was moved or removed, or was not. With an answer it is not those who do it that say so. */
export async function handleDevice(
  { handle, storePhotos, conclude }: OrderSteps,
  page: OrderPage,
  type: 1 | 2,
  done: boolean,
  answer?: Confirmation,
) {
  const { orderData, answers } = page
  const { orderSeq, content } = orderData
  const { handlings, form, photosMissing, ...job } = deviceJobs[type]
  const outcome = answer ? (done ? 'confirmed' : 'denied') : done ? 'done' : 'calledOff'
  const { step, needs, word } = handlings[outcome]

  const { handleDescription } = answers[form]
  const photos = Object.fromEntries(job.photos.map(([kind, group]) => [kind, answers.uploadPicData[group]]))
  if (needs === 'reason' && isBlank(handleDescription)) return askFor('请填写取消原因')
  if (needs === 'photos' && !Object.values(photos).flat().length) return askFor(photosMissing)

  const finishiTime = nowAs('second')
  const changes = needs === 'reason' ? { handleDescription } : outcome === 'confirmed' ? { finishiTime } : {}
  const photoCount = answer ? 0 : Object.values(photos).flat().length
  page.owesPhotos = photoCount > 0
  const handling = {
    name: outcome,
    request: async () => (await moveOrder(orderSeq, step, changes))?.orderSeq,
    find: async () => ((await askOrder(orderData))?.content._subState === step.subState ? orderSeq : undefined),
  }
  const moved = await handle(handling, photoCount)
  if (!moved) return
  if (word) remark({ orderSeq, description: word })
  if (content._relate && outcome === 'confirmed') related.end(content._relate, finishiTime)
  if (content._relate && outcome === 'calledOff') related.reopen(content._relate)
  if (!answer) return storePhotos(moved, photos)
  await conclude(done ? undefined : () => sayOpinion({ orderSeq }, answer), false)
}
