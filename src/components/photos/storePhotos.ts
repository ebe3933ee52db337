import dayjs from 'dayjs'
import { getPath, uploadImg } from '@/net/requestLayer'
import type { PhotoEntry } from './photoGroups'

/** A large photo over a poor line takes a while. */
const timeout = 120_000

interface PhotoOwner {
  /** The server that keeps the photos. */
  key: 'batchUploadFile' | 'batchUploadFile_vrek'
  /** The record that they belong to. */
  bizId: string | number
  bizType: string
  /** Begins the files' names. */
  name?: string | number
}

/** Stores collected photos side by side, and answers those that could not be. */
export async function storePhotos(photos: PhotoEntry[], owner: PhotoOwner): Promise<PhotoEntry[]> {
  const { key, bizId, bizType, name = bizId } = owner
  const isStored = await Promise.all(
    photos.map(async ({ facilityImageUri }) => {
      const filename = `${name}${dayjs().format('YYYY年MM月DD日HH时mm分sss')}.jpg`
      try {
        const { data } = await uploadImg(getPath(key), String(bizId), bizType, facilityImageUri!, filename, { timeout })
        // A reply may call it a success though nothing was stored.
        return Boolean((data as { id?: string } | undefined)?.id)
      } catch (error) {
        console.error('[失败]上传照片', error)
        return false
      }
    }),
  )
  return photos.filter((_, index) => !isStored[index])
}
