import { isUploading, type FileRecord } from '@/components/photos/storedFiles'
import { coverRepairService } from '@/net/coverRepairService'
import type { Id } from '@/net/serviceTable'

export const storedPhoto = (id: Id): FileRecord => ({ id: String(id), url: coverRepairService.getImgUrl(id) })

/** What is wrong with a list that has to hold a stored photo. */
export function missingPhoto(label: string, photos: FileRecord[]) {
  if (photos.some(({ id }) => id)) return undefined
  return label + (isUploading(photos) ? '有图片正在上传，请稍候' : '不能为空')
}
