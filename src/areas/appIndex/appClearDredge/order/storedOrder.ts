import type { Id } from '@/net/serviceTable'
import { isSame } from '@/net/ownChanges'
import { clearDredgeService, photosOf } from '../clearDredgeService'
import { queryOf } from '../list/listRules'
import type { ClearDredgeOrder } from '../records'
import { infoOf, type ClearDredgeOrderInfo } from './orderInfo'
import { pictureOf, type Picture } from './requests'
import { viewer } from './viewer'

export const feedbackKinds = [
  { label: '清疏前', part: 'beforeFeekback', ids: 'beforeDesilt', bizType: 'clearDredgeOrderBefore' },
  { label: '清疏后', part: 'afterFeekback', ids: 'afterDesilt', bizType: 'clearDredgeOrderAfter' },
] as const

export type Slice = Awaited<ReturnType<typeof readSlice>>
export const readSlice = (reportId: Id) => clearDredgeService.getQsPartionRlt({ reportId })

export type Files = Awaited<ReturnType<typeof readFiles>>
export const readFiles = (bizId: Id): Promise<{ id: Id }[][]> =>
  Promise.all(feedbackKinds.map(({ bizType }) => clearDredgeService.getFileList({ bizId, bizType })))

/** An order with what other services know of it, as far as that has come. */
export interface StoredOrder {
  order: ClearDredgeOrder
  slice?: Slice
  files?: Files
}

const crewOf = ({ team, teamLeaderId, actualHandleUser }: ClearDredgeOrder) => [team, teamLeaderId, actualHandleUser]

/**
 * A listed order as it is now. Only lists tell whether the user is one of its crew. They are asked again where that may
 * have changed, and without his place, for which nobody has to wait.
 */
export async function readOrder(row: ClearDredgeOrder): Promise<ClearDredgeOrder | undefined> {
  const { id, qsEdit } = row
  const order = await clearDredgeService.getOrderDetailAction({ id })
  if (!order || ![2, 3].includes(Number(order.statue)) || isSame(crewOf(order), crewOf(row)))
    return order && { ...order, qsEdit }
  return { ...order, qsEdit: (await listOrders()).find((one) => isSame(one.id, id))?.qsEdit }
}

/** The user's orders that are under way. */
export async function listOrders(): Promise<ClearDredgeOrder[]> {
  const all = { pageNumber: 1, pageSize: 99999, userId: viewer().id, x: '', y: '' } as const
  return (await clearDredgeService.getOrderViewPageAction({ ...all, ...queryOf('待处理') }))?.records ?? []
}

export function takeSlice({ basic }: ClearDredgeOrderInfo, slice: Slice) {
  if (!slice) return
  basic.partionWkt = slice.wkt
  basic.roadStartName ||= slice.startName ?? ''
  basic.roadEndName ||= slice.endName ?? ''
}

/** Stored photos go with the save that leaves them out: until then the order shows them. */
export const takeFiles = (info: ClearDredgeOrderInfo, files: Files) =>
  feedbackKinds.forEach(
    ({ part }, at) => (info[part].imgs = photosOf(files[at]).map((photo) => ({ ...photo, isNotDelete: true }))),
  )

export function infoWith({ order, slice, files }: StoredOrder) {
  const info = infoOf(order)
  takeSlice(info, slice)
  if (files) takeFiles(info, files)
  return info
}
export const pictureOfStored = (stored: StoredOrder) => pictureOf(infoWith(stored))

const idsOf = (ids?: string) => ids?.split(',').filter(Boolean) ?? []

/** A stored order with what was changed of it. */
export const withPicture = ({ order, slice, files }: StoredOrder, picture: Picture): StoredOrder => ({
  order: { ...order, ...picture },
  slice: slice && { wkt: picture.partionWkt, startName: picture.roadStartName, endName: picture.roadEndName },
  files: files && feedbackKinds.map(({ ids }) => idsOf(picture[ids]).map((id) => ({ id }))),
})

/** The photos that one picture has and another lacks. */
export const removedFiles = (from: Picture, to: Picture) =>
  feedbackKinds.flatMap(({ ids }) =>
    to[ids] === undefined ? [] : idsOf(from[ids]).filter((id) => !idsOf(to[ids]).includes(id)),
  )
