import { nowAs } from '@/components/form/dates'
import { removePhoto, type PhotoGroup } from '@/components/photos/photoGroups'
import { discard } from '@/components/photos/photos'
import { photoFileService, pictureUrl } from '@/net/photoFileService'
import type { Id } from '@/net/serviceTable'
import { toast } from '@/shell/dialogs'
import { behindMask } from '@/shell/loadingMask'

export interface FarmPhotoGroup extends PhotoGroup {
  title: string
  imgIds: string[]
}

const titles = { nwOnSitePic: '现场照片', nwHandlePic: '处理图片' }
type BizType = keyof typeof titles

export const getPic = ({ id }: { id: Id }) => pictureUrl.gwxj(id)

export const inputGroup = (bizType: BizType): FarmPhotoGroup => ({
  title: titles[bizType],
  bizType,
  limit: 9,
  date: nowAs('date'),
  uploadImgs: [],
  imgIds: [],
})

export const viewGroup = (bizType: BizType, files?: { id: Id }[] | null): FarmPhotoGroup => ({
  ...inputGroup(bizType),
  limit: 0,
  uploadImgs: (files ?? []).map((file) => ({ facilityImageUri: getPic(file), showDelOperation: false })),
  imgIds: (files ?? []).map(({ id }) => String(id)),
})

export const idsOf = (groups: FarmPhotoGroup[]) => groups.flatMap(({ imgIds }) => imgIds).join(',')

/** Proves that the groups' record was stored: each photo goes to the server before its record, and with that alone. */
export const holdsPhotoOf = (groups: FarmPhotoGroup[], files: { id: Id }[] | null = []) =>
  Boolean(files?.some(({ id }) => groups.some(({ imgIds }) => imgIds.includes(String(id)))))

/** What keeps these photos from being reported, in words for the user. */
export function photoFault(groups: FarmPhotoGroup[]) {
  const unsent = groups.find((group) => group.unsent?.length)
  if (unsent) return `${unsent.title}尚未上传完成`
  const empty = groups.find(({ imgIds }) => !imgIds.length)
  return empty && `请上传${empty.title}`
}

/** Stores a photo that is given as a data URL, and answers its id. */
export const uploadFile = (bizType: string, photo: string) =>
  behindMask(async () => photoFileService.uploadFile(await (await fetch(photo)).blob(), { server: 'gwxj', bizType }))

export async function deleteImgFun(groupIndex: number, index: number, groups: PhotoGroup[]) {
  const group = groups[groupIndex]!
  if (!group.limit) return void toast('没有删除图片权限', { icon: 'error', duration: 1500 })
  const [entry, id] = [group.uploadImgs[index]!, group.imgIds?.[index]]
  if (await discard({ id: () => id, server: 'gwxj' })) removePhoto(group, entry, id)
}
