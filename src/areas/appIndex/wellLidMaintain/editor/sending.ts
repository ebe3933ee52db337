import { sameCode } from '@/components/form/options'
import { coverRepairService } from '@/net/coverRepairService'
import { isOutsourced, type Order } from '../order'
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
const draftFields = [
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
const pick = <K extends keyof WorkingOrder>(order: WorkingOrder, fields: readonly K[]) =>
  Object.fromEntries(
    fields.flatMap((field) => ((order[field] ?? null) === null ? [] : [[field, order[field]]])),
  ) as Pick<WorkingOrder, K>

export const draftOf = (order: WorkingOrder, isSubmit: boolean) => ({
  ...pick(order, draftFields),
  section: isOutsourced(order) ? (order.section ?? '') : '',
  status: isSubmit ? (4 as const) : (2 as const),
  lstFileUpload: photoIds(order.sendOrderImgPhotos, order.constructionPhotos, order.jgjgImgPhotos),
})

export const changeOf = (order: WorkingOrder) => pick(order, changeFields)

export const isChanged = (order: WorkingOrder, origin: WorkingOrder) =>
  changeFields.some((field) => !sameCode(order[field], origin[field]))

/** The call that starts a repair or asks for another opinion: contractors have one of their own. */
export const disposeOrder = (order: Order) =>
  isOutsourced(order) ? coverRepairService.wwzzDisposeOrder : coverRepairService.zyDisposeOrder
