import { nowAs } from '@/components/form/dates'
import { withSeconds, type Check, type FormRow } from '@/components/form/formRows'
import type { PickedPhoto } from '@/components/photos/pickedPhotos'
import { deviceIotFacade } from '@/net/deviceIotFacade'
import { RequestFailure } from '@/net/requestLayer'
import type { Id } from '@/net/serviceTable'
import { userId } from '../parts/requestsByWorkNo'
import { remarkOverdue, type OrderAtWork, type PhotosOwner } from './orderAtWork'

export interface DelayedOrder extends OrderAtWork {
  /** The photos of an earlier application, separated by commas. */
  delayImgIds?: Id
}

/** Why an order needs more time, and how much. Neither the date nor the remark has to be there. */
export const emptyDelay = () => ({
  delayDate: '',
  delayReason: '',
  delayDescription: '',
  uploadPicData: { imgList: [] as PickedPhoto[] },
})
export type DelayForm = ReturnType<typeof emptyDelay>

export const delayRows = (): FormRow<DelayForm>[] => [
  { label: '拟延期时间', as: 'time', field: 'delayDate', earliest: nowAs('datetime') },
  {
    label: '延期原因',
    as: 'sheet',
    field: 'delayReason',
    options: ['恶劣天气', '现场原因', '设备采购', '其他'],
    required: true,
    placeholder: '请选择延期原因',
  },
  { label: '备注', as: 'area', field: 'delayDescription', max: 100 },
]

export const delayChecks: Check<DelayForm>[] = [
  [({ delayReason }) => !delayReason, '请选择延期原因'],
  [({ uploadPicData }) => !uploadPicData.imgList.length, '请选择图片'],
]

const services = {
  4: { apply: 'applyDataErrorDelay', bizType: 'dataError_delayApply' },
  5: { apply: 'applyDeviceErrorDelay', bizType: 'deviceError_delayApply' },
} as const

/** Files the application. Answers where its photos belong. */
export async function applyForDelay(order: DelayedOrder, form: DelayForm): Promise<PhotosOwner> {
  const { workNo, reportType, delayImgIds } = order
  const { delayDate, delayReason, delayDescription } = form
  const { apply, bizType } = services[reportType]
  const filed = await deviceIotFacade[apply]({
    delayDate: withSeconds(delayDate),
    delayReason,
    delayDescription,
    workNo,
    delayApplyPersonId: userId(),
  })
  if (!filed?.id) throw new RequestFailure('延期申请失败，请重试')
  remarkOverdue(order)
  await deletePhotos(delayImgIds)
  return { bizId: filed.id, bizType }
}

/** What cannot be deleted stays beside the new photos: the application stands. */
async function deletePhotos(ids: Id = '') {
  const deletePhoto = (id: Id) =>
    deviceIotFacade.deleteImageById({ id }).catch((error) => console.error('[失败]删除延期照片', error))
  await Promise.all(String(ids).split(',').filter(Boolean).map(deletePhoto))
}
