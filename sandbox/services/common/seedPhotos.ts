import type { Id } from '../../../src/net/serviceTable'
import { writePng, type Colour } from '../../png'
import { newId } from '../../state'
import { storedFiles } from './files'

const [width, height] = [320, 240]

/** Draws a picture by how much ink, from 0 to 1, each of its points holds. Both run from -1 to 1 at its shorter side. */
function draw(paper: Colour, ink: Colour, inkAt: (x: number, y: number) => number) {
  const points = Uint8Array.from({ length: width * height }, (_, at) => {
    const [x, y] = [at % width, Math.floor(at / width)]
    return 255 * Math.min(1, Math.max(0, inkAt((2 * x - width) / height, (2 * y - height) / height)))
  })
  return writePng(width, points, paper, ink)
}

/** The surroundings with the cover of a well, a staff in the water, and the rungs down a well. */
const pictures = [
  draw([196, 199, 200], [52, 58, 64], (x, y) => {
    const away = Math.hypot(x, y)
    if (away > 0.8)
      return Math.abs(x % 0.66) < 0.012 || Math.abs(y % 0.5) < 0.012 ? 0.45 : 0.1 + 0.05 * Math.sin(x * 90 + y * 70)
    return away > 0.72 ? 0.9 : Math.sin(x * 28) * Math.sin(y * 28) > 0.1 ? 0.5 : 0.75
  }),
  draw([240, 244, 238], [22, 74, 106], (x, y) => {
    if (y > 0.45) return 0.75 + 0.12 * Math.sin(x * 9 + y * 40)
    if (Math.abs(x) > 0.2) return 0.3 + 0.2 * y
    const marked = Math.floor((y + 2) * 20) % 2 && x < (Math.floor((y + 2) * 4) % 2 ? 0 : -0.1)
    return marked ? 0.95 : 0
  }),
  draw([168, 158, 140], [18, 22, 26], (x, y) => {
    const away = Math.hypot(x, y * 1.1)
    const rung = Math.abs(x) < 0.22 && away > 0.3 && Math.abs((y + 2) % 0.22) < 0.035 && y < 0
    return rung ? 0.2 : 1.15 - away * 0.7 + 0.05 * Math.sin(away * 60)
  }),
]

interface SeededPhotos {
  /** The server's folder below `/srv`, such as "vrek". */
  server: string
  bizId: Id
  bizType: string
  count?: number
  /** Which of the pictures comes first. */
  first?: number
}

/** Puts photos beside a record and answers their file records. They share the bytes of a few pictures. */
export function seedPhotos({ server, bizId, bizType, count = 1, first = 0 }: SeededPhotos) {
  return Array.from({ length: count }, (_, at) => {
    const record = { id: newId(), bizId: String(bizId), bizType, sourceFileName: `现场照片${at + 1}`, fileExt: 'png' }
    const bytes = pictures[(first + at) % pictures.length]!
    storedFiles.value.push({ ...record, server, type: 'image/png', bytes, seeded: true })
    return record
  })
}
