import { crc32, deflateSync } from 'node:zlib'

type Point = [number, number]

/** The pen's way through each digit, on a field 4 wide and 6 high. */
const ways = [
  '1,0 3,0 4,1.5 4,4.5 3,6 1,6 0,4.5 0,1.5 1,0',
  '0.8,1.3 2.4,0 2.4,6',
  '0,1.5 0.8,0.3 2,0 3.3,0.4 3.9,1.6 3.4,2.9 0,6 4,6',
  '0.1,0.9 1,0.1 2.8,0 3.8,1 3.6,2.2 2.6,2.8 1.5,2.8 2.6,2.8 3.8,3.5 4,4.6 3.2,5.7 1.8,6 0.6,5.7 0,4.9',
  '3.1,6 3.1,0 0,4.2 4,4.2',
  '3.7,0 0.6,0 0.3,2.7 2,2.2 3.5,2.8 4,4 3.4,5.4 2,6 0.7,5.7 0,4.9',
  '3.5,0.6 2.2,0 0.9,0.8 0.1,2.6 0,4.4 0.8,5.7 2,6 3.3,5.6 4,4.3 3.4,2.9 2,2.5 0.7,3 0,4.3',
  '0,0 4,0 1.6,6',
  '2,2.8 0.8,2.2 0.4,1.2 1,0.2 2,0 3,0.2 3.6,1.2 3.2,2.2 2,2.8 0.6,3.5 0,4.6 0.7,5.7 2,6 3.3,5.7 4,4.6 3.4,3.5 2,2.8',
  '0.5,5.4 1.8,6 3.1,5.2 3.9,3.4 4,1.6 3.2,0.3 2,0 0.7,0.4 0,1.7 0.6,3.1 2,3.5 3.3,3 4,1.7',
].map((way) => way.split(' ').map((point) => point.split(',').map(Number) as Point))

/** Cuts every corner a little, so that the pen goes round it. */
const smooth = (way: Point[]): Point[] => [
  way[0]!,
  ...way.slice(1).flatMap(([x2, y2], at): Point[] => {
    const [x1, y1] = way[at]!
    return [0.2, 0.8].map((share) => [x1 + (x2 - x1) * share, y1 + (y2 - y1) * share])
  }),
  way.at(-1)!,
]

function distance([x, y]: Point, [x1, y1]: Point, [x2, y2]: Point): number {
  const [dx, dy] = [x2 - x1, y2 - y1]
  const along = Math.max(0, Math.min(1, ((x - x1) * dx + (y - y1) * dy) / (dx * dx + dy * dy)))
  return Math.hypot(x - x1 - along * dx, y - y1 - along * dy)
}

const [width, height] = [260, 88]
const field = 60
const scale = 9
const pen = 3.6

/** A picture of some digits, each a little out of line, as a sign-in screen shows them. */
export function drawDigits(text: string): Buffer {
  // Each row begins with a zero: its points are not coded relative to others.
  const rows = Buffer.alloc((width + 1) * height)
  const draw = (from: Point, to: Point) => {
    const [left, right] = [Math.min(from[0], to[0]) - pen, Math.max(from[0], to[0]) + pen].map(Math.round)
    const [top, bottom] = [Math.min(from[1], to[1]) - pen, Math.max(from[1], to[1]) + pen].map(Math.round)
    for (let y = top!; y <= bottom!; y++) {
      for (let x = left!; x <= right!; x++) {
        const ink = Math.max(0, Math.min(1, pen + 0.5 - distance([x, y], from, to)))
        const at = y * (width + 1) + x + 1
        rows[at] = Math.max(rows[at]!, ink * 255)
      }
    }
  }
  ;[...text].forEach((digit, place) => {
    const turn = (Math.random() - 0.5) * 0.5
    const [sin, cos] = [Math.sin(turn), Math.cos(turn)]
    const middle = [(width - field * text.length) / 2 + field * (place + 0.5), height / 2 + (Math.random() - 0.5) * 12]
    const way = smooth(smooth(ways[Number(digit)]!)).map(([column, row]): Point => {
      const [x, y] = [(column - 2) * scale, (row - 3) * scale]
      return [middle[0]! + x * cos - y * sin, middle[1]! + x * sin + y * cos]
    })
    way.slice(1).forEach((point, at) => draw(way[at]!, point))
  })
  return png(rows)
}

const [paper, ink] = [
  [238, 244, 250],
  [10, 61, 107],
]

function png(rows: Buffer): Buffer {
  const header = Buffer.alloc(13)
  header.writeUInt32BE(width, 0)
  header.writeUInt32BE(height, 4)
  // Eight bits a point, each the number of a colour between paper and ink.
  header.set([8, 3, 0, 0, 0], 8)
  const colours = Array.from({ length: 256 }, (_, share) => paper!.map((tone, at) => tone + ((ink![at]! - tone) * share) / 255))
  const signature = Buffer.from([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a])
  const palette = Buffer.from(colours.flat())
  return Buffer.concat([
    signature,
    chunk('IHDR', header),
    chunk('PLTE', palette),
    chunk('IDAT', deflateSync(rows)),
    chunk('IEND'),
  ])
}

function chunk(type: string, content: Uint8Array = Buffer.alloc(0)): Buffer {
  const body = Buffer.concat([Buffer.from(type), content])
  const [length, check] = [Buffer.alloc(4), Buffer.alloc(4)]
  length.writeUInt32BE(content.length)
  check.writeUInt32BE(crc32(body))
  return Buffer.concat([length, body, check])
}
