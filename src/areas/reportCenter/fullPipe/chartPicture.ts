/*
 * Repaints an SVG element on a white canvas and encodes that as a PNG, adding the title and the
 * key that the drawing itself lacks.
 */
import type { KeyEntry } from '@/components/charts/chartOption'

const margin = 16
const line = 24

/** A drawn chart as a PNG file, under its title and above its key. */
export async function chartPicture(drawing: SVGSVGElement, title: string, key: KeyEntry[] = []): Promise<Blob> {
  const image = new Image()
  image.src = `data:image/svg+xml,${encodeURIComponent(new XMLSerializer().serializeToString(drawing))}`
  // The width and height read below are known only once the image has loaded.
  await image.decode()

  const [width, height] = [image.width + 2 * margin, image.height + 2 * (margin + line)]
  const canvas = Object.assign(document.createElement('canvas'), { width: 2 * width, height: 2 * height })
  const pen = canvas.getContext('2d')!
  // The canvas has twice the pixels for a sharper picture; this scale lets the positions below
  // stay in undoubled units.
  pen.scale(2, 2)
  pen.fillStyle = '#fff'
  pen.fillRect(0, 0, width, height)
  pen.drawImage(image, margin, margin + line)
  pen.font = `14px ${getComputedStyle(drawing).fontFamily}`
  pen.fillStyle = '#14293a'
  pen.fillText(title, margin, margin + 14, image.width)
  key.forEach(({ name, color }, at) => {
    pen.fillStyle = color
    pen.fillText(`■ ${name}`, margin + at * 80, height - margin)
  })
  return new Promise((resolve, reject) =>
    canvas.toBlob((picture) => (picture ? resolve(picture) : reject(new Error('保存失败')))),
  )
}
