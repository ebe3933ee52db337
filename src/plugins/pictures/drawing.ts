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
  /** Wants the outcome as a data URL too. */
  asText?: boolean
}

export interface Drawn {
  file: Blob
  text?: string
}

export function fitInto({ width, height }: Size, box: Size): Size {
  const scale = Math.min(1, box.width / width, box.height / height)
  return { width: Math.round(width * scale), height: Math.round(height * scale) }
}

type Surface = OffscreenCanvas | HTMLCanvasElement

const newSurface = (size: Size): Surface =>
  typeof OffscreenCanvas === 'undefined'
    ? Object.assign(document.createElement('canvas'), size)
    : new OffscreenCanvas(size.width, size.height)

const encode = (surface: Surface, type: string, quality?: number) =>
  'convertToBlob' in surface
    ? surface.convertToBlob({ type, quality })
    : new Promise<Blob>((done) => surface.toBlob((file) => done(file!), type, quality))

function toDataUrl(file: Blob): Promise<string> {
  const reader = new FileReader()
  return new Promise((done, failed) => {
    reader.onload = () => done(reader.result as string)
    reader.onerror = () => failed(reader.error)
    reader.readAsDataURL(file)
  })
}

/** Draws a picture anew. Runs in a worker, and in the page where a worker has nothing to draw on. */
export async function draw(drawing: Drawing): Promise<Drawn> {
  const { picture, fit, paper, stamp, type = 'image/jpeg', quality, asText } = drawing
  const photo = await createImageBitmap(picture)
  const { width, height } = fitInto(photo, fit)
  const size = paper ?? { width, height }
  const surface = newSurface(size)
  // A surface that is read once needs no graphics processor, which would have to take in the whole photo.
  const pen = surface.getContext('2d', { willReadFrequently: true }) as CanvasRenderingContext2D
  pen.imageSmoothingQuality = 'high'
  pen.drawImage(photo, 0, 0, width, height)
  photo.close()
  if (stamp) writeStamp(pen, stamp, size)
  const file = await encode(surface, type, quality)
  return { file, text: asText ? await toDataUrl(file) : undefined }
}
