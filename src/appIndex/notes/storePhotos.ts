import dayjs from 'dayjs'
import type { PhotoEntry, PhotoGroup } from '@/components/photos/photoGroups'
import { getPath, uploadImg } from '@/net/requestLayer'

/** A large photo over a poor line takes a while. */
const timeout = 120_000

/** Stores photos under the number of their note, and answers those that could not be. */
export async function storePhotos({ uploadImgs, bizType = '' }: PhotoGroup, spotNo: string): Promise<PhotoEntry[]> {
  const isStored = await Promise.all(
    uploadImgs.map(async ({ facilityImageUri }) => {
      const name = `${spotNo}${dayjs().format('YYYY年MM月DD日HH时mm分sss')}.jpg`
      try {
        const url = getPath('batchUploadFile_vrek')
        const { data } = await uploadImg(url, spotNo, bizType, facilityImageUri!, name, { timeout })
        // A reply may call it a success though nothing was stored.
        return Boolean((data as { id?: string } | undefined)?.id)
      } catch (error) {
        console.error('[失败]上传照片', error)
        return false
      }
    }),
  )
  return uploadImgs.filter((_, index) => !isStored[index])
}
