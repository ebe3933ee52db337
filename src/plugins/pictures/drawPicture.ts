import { draw, type Drawing, type Drawn } from './drawing'

/** Away from the page, so that taps are answered meanwhile. What the photo took up goes with the worker. */
function drawInWorker(drawing: Drawing): Promise<Drawn | undefined> {
  const worker = new Worker(new URL('./drawingWorker.ts', import.meta.url), { type: 'module' })
  return new Promise<Drawn | undefined>((done) => {
    worker.onmessage = ({ data }: MessageEvent<Drawn | undefined>) => done(data)
    worker.onerror = () => done(draw(drawing))
    worker.postMessage(drawing)
  }).finally(() => worker.terminate())
}

let last: Promise<unknown> = Promise.resolve()

/**
 * Scales a picture down, stamps it and writes it anew. One after the other, however many are asked for: a
 * photo takes up fifty times the room of its file while it is drawn.
 */
export function drawPicture(drawing: Drawing): Promise<Drawn> {
  const work = typeof OffscreenCanvas === 'undefined' ? draw : drawInWorker
  const drawn = last.then(async () => {
    const outcome = await work(drawing).catch(() => undefined)
    if (!outcome) throw new Error('图片无法读取，请换一张')
    return outcome
  })
  last = drawn.catch(() => {})
  return drawn
}
