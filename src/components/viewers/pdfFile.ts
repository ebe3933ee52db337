import { getDocument, PDFWorker, type PDFPageProxy } from 'pdfjs-dist/legacy/build/pdf.mjs'
import ReaderThread from 'pdfjs-dist/legacy/build/pdf.worker.mjs?worker'

/**
 * What a PDF file may leave to its reader: how Chinese codes map to characters, decoders for scanned pages,
 * the symbol fonts. All other missing fonts are the phone's own. Each is fetched when a file needs it.
 */
const supplies: Record<string, string> = import.meta.glob(
  [
    '/node_modules/pdfjs-dist/cmaps/*{GB,CNS,B5}*.bcmap',
    '/node_modules/pdfjs-dist/wasm/{jbig2,openjpeg}.wasm',
    '/node_modules/pdfjs-dist/standard_fonts/Foxit{Symbol,Dingbats}.pfb',
  ],
  { query: '?url&no-inline', import: 'default', eager: true },
)

class Supplies {
  async fetch({ filename }: { filename: string }): Promise<Uint8Array> {
    const path = Object.keys(supplies).find((each) => each.endsWith(`/${filename}`))
    if (!path) throw new Error(`${filename} is not at hand`)
    const answer = await fetch(supplies[path]!)
    if (!answer.ok) throw new Error(`${filename} did not come`)
    return new Uint8Array(await answer.arrayBuffer())
  }
}

export interface PdfFile {
  total: number
  /** Height by width of the first page, which the others mostly share. */
  shape: number
  /** Draws a page so many px wide, unless the signal ends it before. */
  draw: (page: number, canvas: HTMLCanvasElement, width: number, signal: AbortSignal) => Promise<void>
  /** Gives back the memory, and the thread that reads the file. */
  close: () => void
}

export async function openPdf(data: ArrayBuffer): Promise<PdfFile> {
  const thread = new ReaderThread()
  const task = getDocument({
    data,
    worker: PDFWorker.create({ port: thread }),
    BinaryDataFactory: Supplies,
    useWorkerFetch: false,
    // A file is there to be seen, and runs no code.
    isEvalSupported: false,
  })
  const close = () => void task.destroy().finally(() => thread.terminate())
  try {
    const pages = await task.promise
    const { width, height } = (await pages.getPage(1)).getViewport({ scale: 1 })
    // One page after the other: drawn together, the first would be there no sooner than the last.
    let turn = Promise.resolve()
    const draw: PdfFile['draw'] = (number, canvas, ...size) => {
      const work = turn.then(async () => drawPage(await pages.getPage(number), canvas, ...size))
      turn = work.catch(() => {})
      return work
    }
    return { total: pages.numPages, shape: height / width, draw, close }
  } catch (error) {
    close()
    throw error
  }
}

/** Larger drawings gain nothing that the eye sees, and some phones refuse them. */
const mostDots = 6_000_000

async function drawPage(page: PDFPageProxy, canvas: HTMLCanvasElement, width: number, signal: AbortSignal) {
  if (signal.aborted) return
  const whole = page.getViewport({ scale: 1 })
  const dots = Math.min(width * devicePixelRatio, Math.sqrt((mostDots * whole.width) / whole.height))
  const viewport = page.getViewport({ scale: dots / whole.width })
  canvas.width = Math.round(viewport.width)
  canvas.height = Math.round(viewport.height)
  const drawing = page.render({ canvas, viewport })
  signal.addEventListener('abort', () => drawing.cancel())
  try {
    await drawing.promise
  } finally {
    // Its pictures would stay in the memory.
    page.cleanup()
  }
}
