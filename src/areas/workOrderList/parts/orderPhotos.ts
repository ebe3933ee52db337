import { deviceIotService } from '@/net/deviceIotService'
import { getIotPicUrl } from '@/net/requestLayer'
import type { Id } from '@/net/serviceTable'
import { useRequest } from '@/net/useRequest'
import type { PhotoKind } from '../vocabulary'

export type OrderPhoto = Pick<PhotoKind, 'imgType' | 'imgUpType'> & { url: string }

async function askPhotos(kinds: PhotoKind[], bizId: Id): Promise<OrderPhoto[]> {
  const stored = await Promise.all(kinds.map(({ bizType }) => deviceIotService.getUploadImages({ bizId, bizType })))
  return kinds.flatMap(({ imgType, imgUpType }, at) =>
    (stored[at] ?? []).map(({ id }) => ({ imgType, imgUpType, url: getIotPicUrl(id) })),
  )
}

/**
 * The stored photos of an order, from the number under which they are kept: all of them, or none when a part can't be
 * had. Call it in a component that shows this one order.
 */
export function useOrderPhotos(kinds: PhotoKind[], bizId: Id) {
  const photos = useRequest(() => askPhotos(kinds, bizId))

  return {
    /** Those of one moment, at their place on the screen. Nothing as long as they are not known. */
    taken: (moment: PhotoKind['imgType'], place: PhotoKind['imgUpType'] = 1) =>
      photos.data?.filter(({ imgType, imgUpType }) => imgType === moment && imgUpType === place),
    hasAny: (place: PhotoKind['imgUpType']) => photos.data?.some(({ imgUpType }) => imgUpType === place),
  }
}
export type OrderPhotos = ReturnType<typeof useOrderPhotos>
