import type { PictureOptions } from '../camera'
import { chooseFiles } from '../fileChooser'
import { readAnswers } from './answers'
import type { BrowserPlugin } from './plugin'

/** A manhole in the street, for who has set no picture. */
function streetView(): Promise<Blob> {
  const surface = new OffscreenCanvas(1600, 1200)
  const pen = surface.getContext('2d')!
  const fill = (colour: string, shape: () => void) => {
    pen.fillStyle = colour
    pen.beginPath()
    shape()
    pen.fill()
  }
  fill('#6f7880', () => pen.rect(0, 0, 1600, 1200))
  fill('#b9bfc2', () => pen.rect(0, 0, 1600, 190))
  fill('#d9b23c', () => pen.rect(0, 960, 1600, 34))
  // An end angle of 7 is more than a full turn of about 6.28, so the ellipse closes.
  const cover = (colour: string, size: number) => fill(colour, () => pen.ellipse(800, 600, size, size * 0.7, 0, 0, 7))
  // Drawn from large to small, with radii 380, 350, 320 and 290; in reverse order the largest
  // would hide the rest.
  for (const [index, colour] of ['#3d444a', '#596269', '#454d54', '#596269'].entries()) cover(colour, 380 - index * 30)
  for (let x = 600; x <= 1000; x += 80) {
    for (let y = 460; y <= 740; y += 70) fill('#3d444a', () => pen.rect(x - 22, y - 12, 44, 24))
  }
  return surface.convertToBlob({ type: 'image/jpeg' })
}

async function picturesInSight(multiple: boolean): Promise<Blob[]> {
  const { answer, picture } = readAnswers().camera
  // An empty list means cancelled: `take` then answers '' and `pick` an empty array.
  if (answer === 'cancelled') return []
  if (answer === 'error') throw 'Camera is not available'
  if (answer === 'file') return chooseFiles({ accept: 'image/*', multiple })
  return [picture ? await (await fetch(picture)).blob() : await streetView()]
}

/** A phone scales a picture down by itself, and hands it over as a file. */
async function handOver(picture: Blob, { targetWidth, targetHeight, quality }: PictureOptions) {
  const { drawPicture } = await import('../pictures/drawPicture')
  const fit = { width: targetWidth, height: targetHeight }
  // Callers give quality in percent, so 80 becomes 0.8.
  const { file } = await drawPicture({ picture, fit, quality: quality / 100 })
  return URL.createObjectURL(file)
}

const missing = () => readAnswers().camera.missing

export const camera: BrowserPlugin = {
  missing,
  actions: {
    async take(options: PictureOptions) {
      const [picture] = await picturesInSight(false)
      return picture ? handOver(picture, options) : ''
    },
  },
}

export const imagePicker: BrowserPlugin = {
  missing,
  actions: {
    async pick({ max, ...options }: PictureOptions & { max: number }) {
      const pictures = await picturesInSight(true)
      // The file chooser is not told of `max`, so the surplus is cut here. One failed picture
      // rejects the whole pick.
      return Promise.all(pictures.slice(0, max).map((picture) => handOver(picture, options)))
    },
  },
}
