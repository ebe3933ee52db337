import { sameCode } from '@/components/form/options'
import { coverRepairService, type CoverRepairOrder } from '@/net/coverRepairService'
import { userStore } from '@/session/userStore'
import { hasStatus, isOutsourced, latestStep, splitCodes, type Order } from '../order'
import { photoIds, type WorkingOrder } from './tab'

const opinionFields = [
  'facilityType',
  'roadType',
  'coverType',
  'repairContent',
  'coverBatchNo',
  'describe',
  'describeCode',
  'wellSort',
  'needPhotograph',
  'sendOrderImg',
  'checkImg',
] as const
const changeFields = [...opinionFields, 'addFileIds', 'delFileIds'] as const
/** What a dispatcher fills in, but for the section: only an outside crew has one. */
export const draftFields = [
  'belongProject',
  'id',
  'zone',
  'company',
  'sewageSystem',
  'district',
  'wellUsid',
  'wellCuuid',
  'wellLayer',
  'wellX',
  'wellY',
  'address',
  'problemDescribe',
  'orderType',
  'timeLimit',
  'dispatchWay',
  'taskSource',
  ...opinionFields,
] as const

/** A null would go out as the text "null". */
export const pick = <K extends keyof WorkingOrder>(order: WorkingOrder, fields: readonly K[]) =>
  Object.fromEntries(
    fields.flatMap((field) => ((order[field] ?? null) === null ? [] : [[field, order[field]]])),
  ) as Pick<WorkingOrder, K>

export const draftOf = (order: WorkingOrder, isSubmit: boolean) => ({
  ...pick(order, draftFields),
  section: isOutsourced(order) ? (order.section ?? '') : '',
  status: isSubmit ? (4 as const) : (2 as const),
  lstFileUpload: photoIds(order.sendOrderImgPhotos, order.constructionPhotos, order.jgjgImgPhotos),
})

export type Draft = ReturnType<typeof draftOf>

const hasPhotos = ({ uploadFileList }: Order, ids?: string) =>
  splitCodes(ids).every((code) => uploadFileList?.some(({ id }) => sameCode(id, code)))

/** Whether an order holds all that a draft has sent. A submitted one waits for its approval, or for its crew. */
const holds = (order: CoverRepairOrder, draft: Draft) =>
  hasStatus(order, ...(draft.status === 2 ? (['2'] as const) : (['3', '4'] as const))) &&
  [...draftFields, 'section' as const].every((field) => field === 'id' || sameCode(order[field], draft[field])) &&
  hasPhotos(order, draft.lstFileUpload)

/** What the user adds to a step: his photos, or the reason for a refusal. */
export interface Evidence {
  lstUploadId?: string
  auditRemark?: string
}

/** Tells the user's own step from the same one of a colleague, whose photos or reason are others. */
export const bears = (order: Order, { lstUploadId, auditRemark }: Evidence) =>
  hasPhotos(order, lstUploadId) &&
  (!auditRemark || latestStep(order, { nextStatus: order.status })?.auditRemark === auditRemark)

/** Looks for what became of a draft that was sent at that moment or later. A new order has no number yet. */
export async function findSaved(draft: Draft, since: string) {
  const orders = await coverRepairService.getCoverRepairByWell({ wellCuuid: draft.wellCuuid ?? '' })
  const isOwn = ({ id, reportTime = '', reportPersion }: CoverRepairOrder) =>
    draft.id === undefined
      ? reportTime >= since && reportPersion === userStore.getUserInfo()?.name
      : sameCode(id, draft.id)
  return orders?.find((order) => isOwn(order) && holds(order, draft))
}

export const changeOf = (order: WorkingOrder) => pick(order, changeFields)

export const isChanged = (order: WorkingOrder, origin: WorkingOrder) =>
  changeFields.some((field) => !sameCode(order[field], origin[field]))

/** The call that starts a repair or asks for another opinion: contractors have one of their own. */
export const disposeOrder = (order: Order) =>
  isOutsourced(order) ? coverRepairService.wwzzDisposeOrder : coverRepairService.zyDisposeOrder
