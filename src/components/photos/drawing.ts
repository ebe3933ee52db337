import { writeStamp, type Stamp } from './stamp'

export interface Size {
  width: number
  height: number
}

/** What becomes of a picture. */
export interface Drawing {
  picture: Blob
  /** A larger picture is scaled down until it fits; a smaller one keeps its size. */
  fit: Size
  /** The paper to draw on, from its top left corner. Without it, it is as large as the picture. */
  paper?: Size
  stamp?: Stamp
  type?: 'image/jpeg' | 'image/png'
  /** Of a JPEG, from 0 to 1. */
  quality?: number
}

export function fitInto({ width, height }: Size, box: Size): Size {
  const scale = Math.min(1, box.width / width, box.height / height)
  return { width: Math.round(width * scale), height: Math.round(height * scale) }
}

/** Draws a picture anew. Runs in a worker, and in the page where a worker has nothing to draw on. */
export async function draw({ picture, fit, paper, stamp, type = 'image/jpeg', quality }: Drawing): Promise<Blob> {
  const photo = await createImageBitmap(picture)
  const size = fitInto(photo, fit)
  const { width, height } = paper ?? size
  const surface =
    typeof OffscreenCanvas === 'undefined'
      ? Object.assign(document.createElement('canvas'), { width, height })
      : new OffscreenCanvas(width, height)
  // A surface that is read once needs no graphics processor, which would have to take in the whole photo.
  const pen = surface.getContext('2d', { willReadFrequently: true }) as CanvasRenderingContext2D
  pen.imageSmoothingQuality = 'high'
  pen.drawImage(photo, 0, 0, size.width, size.height)
  photo.close()
  if (stamp) writeStamp(pen, stamp, { width, height })
  if ('convertToBlob' in surface) return surface.convertToBlob({ type, quality })
  return new Promise((done) => surface.toBlob((file) => done(file!), type, quality))
}
