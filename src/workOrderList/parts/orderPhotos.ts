import { shallowRef } from 'vue'
import { deviceIotService } from '@/net/deviceIotService'
import { getIotPicUrl } from '@/net/requestLayer'
import type { Id } from '@/net/serviceTable'
import { useLatest } from '@/shell/latest'
import type { PhotoKind } from '../vocabulary'

export type OrderPhoto = Pick<PhotoKind, 'imgType' | 'imgUpType'> & { url: string }

async function askPhotos(kinds: PhotoKind[], bizId: Id): Promise<OrderPhoto[]> {
  const stored = await Promise.all(kinds.map(({ bizType }) => deviceIotService.getUploadImages({ bizId, bizType })))
  return kinds.flatMap(({ imgType, imgUpType }, at) =>
    (stored[at] ?? []).map(({ id }) => ({ imgType, imgUpType, url: getIotPicUrl(id) })),
  )
}

/** The stored photos of the order on the screen: all of them, or none when a part can't be had. */
export function useOrderPhotos() {
  const photos = shallowRef<OrderPhoto[]>([])
  const begin = useLatest()

  return {
    /** Under which number the order's photos are kept, and as what. */
    async load(kinds: PhotoKind[], bizId: Id) {
      const isWanted = begin()
      photos.value = []
      try {
        const found = await askPhotos(kinds, bizId)
        if (isWanted()) photos.value = found
      } catch (error) {
        console.error('[失败]查询工单照片', error)
      }
    },
    /** The order is left. What is still on its way is not wanted any more. */
    clear() {
      begin()
      photos.value = []
    },
    /** Those of one moment, at their place on the screen. */
    taken: (moment: PhotoKind['imgType'], place: PhotoKind['imgUpType'] = 1) =>
      photos.value.filter(({ imgType, imgUpType }) => imgType === moment && imgUpType === place),
    hasAny: (place: PhotoKind['imgUpType']) => photos.value.some(({ imgUpType }) => imgUpType === place),
  }
}
export type OrderPhotos = ReturnType<typeof useOrderPhotos>
