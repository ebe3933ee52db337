import { callPlugin, hasPlugin, PluginMissing } from './bridge'
import { chooseFiles } from './fileChooser'

export type PictureSource = 'camera' | 'album'

export interface PictureOptions {
  /** Larger pictures are scaled down to fit. */
  targetWidth: number
  targetHeight: number
  /** Up to 100. */
  quality: number
}

/** The phone keeps what it hands over as a file. Scripts can read it at the address that it tells. */
async function read(address: string): Promise<Blob> {
  const picture = await (await fetch(address)).blob()
  URL.revokeObjectURL(address)
  return picture
}

/**
 * Lets the user take a picture with the back camera, which the album keeps as well, or pick up to `most`
 * from the album. The phone hands over JPEG files, turned upright. Answers none when the user thought better
 * of it, and rejects when the phone cannot do it.
 */
export async function takePictures(source: PictureSource, options: PictureOptions, max = 1): Promise<Blob[]> {
  try {
    const several = source === 'album' && max > 1 && (await hasPlugin('imagePicker'))
    const addresses = several
      ? await callPlugin<string[]>('imagePicker', 'pick', { ...options, max })
      : [await callPlugin<string>('camera', 'take', { ...options, source })]
    return await Promise.all(addresses.filter(Boolean).map(read))
  } catch (error) {
    if (!(error instanceof PluginMissing)) throw error
    return (await chooseFiles({ accept: 'image/*' })).slice(0, 1)
  }
}
