import dayjs from 'dayjs'
import { photoFileService, type FileOwner } from '@/net/photoFileService'
import { isSessionEnd } from '@/net/requestLayer'

/** A photo that waits on the phone: as a file, or as the data URL that `AppPictureUpload` collects. */
export interface WaitingPhoto {
  file?: Blob
  facilityImageUri?: string
}

function decode(dataUrl: string): Blob {
  const bytes = Uint8Array.from(atob(dataUrl.slice(dataUrl.indexOf(',') + 1)), (char) => char.charCodeAt(0))
  return new Blob([bytes], { type: /^data:([^;,]+)/.exec(dataUrl)?.[1] })
}

/** The upload routine knows a photo by its `Blob`, so each keeps its own. */
const decoded = new WeakMap<WaitingPhoto, Blob>()

/** For an owner whose photos are listed by name: what they show, and when they were sent. */
export const namedAfter = (subject: string | number): Pick<FileOwner, 'name' | 'fileExt'> => ({
  name: (time) => `${subject}${dayjs(time).format('YYYY年MM月DD日HH时mm分ssSSS')}.jpg`,
  fileExt: 'jpg',
})

/** Stores one photo under its record and answers its id. A photo that is stored already is not sent again. */
export async function storePhoto(photo: WaitingPhoto, owner: FileOwner): Promise<string> {
  if (!photo.file && !decoded.has(photo)) decoded.set(photo, decode(photo.facilityImageUri!))
  return photoFileService.uploadFile(photo.file ?? decoded.get(photo)!, { name: (time) => `${time}.jpg`, ...owner })
}

/** Tries each photo once, side by side, and answers those that could not be stored. Rejects when the session ends. */
export async function storePhotos<P extends WaitingPhoto>(photos: P[], owner: FileOwner): Promise<P[]> {
  const sent = [...photos]
  const outcomes = await Promise.allSettled(sent.map((photo) => storePhoto(photo, owner)))
  for (const outcome of outcomes)
    if (outcome.status === 'rejected' && isSessionEnd(outcome.reason)) throw outcome.reason
  return sent.filter((_, index) => outcomes[index]!.status === 'rejected')
}
