import { showFromMemory } from './photos'
import { takePictures, type PictureSource } from '@/plugins/camera'

/** A photo that waits on the phone until its order is saved. */
export interface PickedPhoto {
  url: string
  file: Blob
}

const size = { quality: 80, targetWidth: 1024, targetHeight: 768 }

/** One photo. Nothing when the user thought better of it, or the phone could not. */
export async function pickPhoto(source: PictureSource): Promise<PickedPhoto | undefined> {
  try {
    const [file] = await takePictures(source, size)
    return file && showFromMemory({ url: '', file }, file)
  } catch (error) {
    console.error('[失败]获取照片', error)
    return undefined
  }
}

/** A full group lets go of its oldest photos. */
export function addPicked(group: PickedPhoto[], photo: PickedPhoto, max: number) {
  group.splice(0, group.length - max + 1)
  group.push(photo)
}
