import { getDocument, PDFWorker, type PDFDocumentProxy } from 'pdfjs-dist/legacy/build/pdf.mjs'
import ReaderThread from './pdfWorker?worker'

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
  pages: PDFDocumentProxy
  /** Height by width of the first page, which the others mostly share. */
  shape: number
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
    return { pages, shape: height / width, close }
  } catch (error) {
    close()
    throw error
  }
}
