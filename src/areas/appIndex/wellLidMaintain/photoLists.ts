import type { FileRecord } from '@/components/photos/storedFiles'
import { coverRepairService } from '@/net/coverRepairService'
import type { Id } from '@/net/serviceTable'

export const storedPhoto = (id: Id): FileRecord => ({ id: String(id), url: coverRepairService.getImgUrl(id) })

/** What is wrong with a list that has to hold a photo. One that could not be stored yet is sent with the record. */
export function missingPhoto(label: string, photos: FileRecord[]) {
  if (!photos.length) return `${label}不能为空`
  return photos.every(({ id, status }) => !id && status === 'uploading') ? `${label}有图片正在上传，请稍候` : undefined
}
