import { draw, type Drawing } from './drawing'

/** Away from the page, so that taps are answered meanwhile. What the photo took up goes with the worker. */
function drawInWorker(drawing: Drawing): Promise<Blob | undefined> {
  const worker = new Worker(new URL('./drawingWorker.ts', import.meta.url), { type: 'module' })
  return new Promise<Blob | undefined>((done) => {
    worker.onmessage = ({ data }: MessageEvent<Blob | undefined>) => done(data)
    worker.onerror = () => done(draw(drawing))
    worker.postMessage(drawing)
  }).finally(() => worker.terminate())
}

let last: Promise<unknown> = Promise.resolve()

/**
 * Scales a picture down, stamps it and writes it anew. One after the other, however many are asked for: a
 * photo takes up fifty times the room of its file while it is drawn.
 */
export function drawPicture(drawing: Drawing): Promise<Blob> {
  const work = typeof OffscreenCanvas === 'undefined' ? draw : drawInWorker
  const drawn = last.then(async () => {
    const file = await work(drawing).catch(() => undefined)
    if (!file) throw new Error('图片无法读取，请换一张')
    return file
  })
  last = drawn.catch(() => {})
  return drawn
}

/** A picture as text: it can be shown, copied and kept with its record, and goes when that goes. */
export function toDataUrl(picture: Blob): Promise<string> {
  const reader = new FileReader()
  return new Promise((done, failed) => {
    reader.onload = () => done(reader.result as string)
    reader.onerror = () => failed(reader.error)
    reader.readAsDataURL(picture)
  })
}
