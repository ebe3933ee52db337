import type { Check } from '@/components/form/formRows'
import type { OrderType } from '@/net/deviceIotService'
import { photoKinds } from '../vocabulary'
import type { Opening } from './opening'

/** Upkeep, anomalies and faults are reported by whoever stands at the device. */
export const isOnSite = (type: OrderType) => type === 0 || type === 4 || type === 5

const atDevice = [
  { title: '周边环境', missing: '请选择周边环境图片' },
  { title: '实测图片', missing: '请选择实测图片' },
  { title: '井内图片', missing: '请选择井内图片' },
]
const single = [{ title: '现场照片', missing: '请选择现场图片' }]

const keys = ['imgList', 'imgList2', 'imgList3'] as const

/** The photos that go with an order of this type, each group under the name of its kind. */
export const photoGroups = (type: OrderType) => {
  const kinds = photoKinds[type].filter(({ imgType }) => imgType === 'report')
  return (isOnSite(type) ? atDevice : single).map((group, at) => ({
    ...group,
    key: keys[at]!,
    bizType: kinds[at]!.bizType,
  }))
}

/** Every group needs a photo. */
export const photoChecks = (type: OrderType, { uploadPicData }: Pick<Opening, 'uploadPicData'>): Check<unknown>[] =>
  photoGroups(type).map(({ key, missing }) => [() => !uploadPicData[key].length, missing])
