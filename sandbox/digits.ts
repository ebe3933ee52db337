/*
 * Turns a string of digits into a small PNG. Each digit's strokes are rounded, tilted, shifted and
 * drawn piece by piece into one byte per pixel, and `writePng` gets those bytes together with the
 * two colours. `Math.random` sets the height and tilt of each digit, so the same text seldom looks
 * the same twice.
 */
import { writePng, type Colour } from './png'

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
    // `slice(1)` shifts the index by one, so this is the point before `[x2, y2]`.
    const [x1, y1] = way[at]!
    return [0.2, 0.8].map((share) => [x1 + (x2 - x1) * share, y1 + (y2 - y1) * share])
  }),
  way.at(-1)!,
]

function distance([x, y]: Point, [x1, y1]: Point, [x2, y2]: Point): number {
  const [dx, dy] = [x2 - x1, y2 - y1]
  // The nearest point of the segment, as a share of its length. Clamping it to 0 and 1 gives the
  // line round ends: from [0, 0] to [10, 0], the point [13, 4] gets 1 instead of 1.3 and so a
  // distance of 5. The two ends must differ, or this divides by zero.
  const along = Math.max(0, Math.min(1, ((x - x1) * dx + (y - y1) * dy) / (dx * dx + dy * dy)))
  return Math.hypot(x - x1 - along * dx, y - y1 - along * dy)
}

const width = 260
const height = 88
const paper: Colour = [238, 244, 250]
const ink: Colour = [10, 61, 107]
/** Half the width of the pen's line. */
const pen = 3.6

function drawLine(points: Uint8Array, from: Point, to: Point) {
  const near = (side: 0 | 1) => ({
    first: Math.floor(Math.min(from[side], to[side]) - pen),
    last: Math.ceil(Math.max(from[side], to[side]) + pen),
  })
  const [columns, rows] = [near(0), near(1)]
  for (let y = rows.first; y <= rows.last; y++) {
    for (let x = columns.first; x <= columns.last; x++) {
      // Full up to 3.1 pixels from the line, nothing from 4.1 on, and an even slope between them
      // for soft edges.
      const share = Math.max(0, Math.min(1, pen + 0.5 - distance([x, y], from, to)))
      const at = y * width + x
      // The stronger value wins, so the pieces of a stroke don't add up past 255 where they
      // overlap.
      points[at] = Math.max(points[at]!, share * 255)
    }
  }
}

const about = (middle: number, reach: number) => middle + (Math.random() - 0.5) * reach

/** A picture of some digits, each a little out of line, as a sign-in screen shows them. */
export function drawDigits(text: string): Buffer {
  const points = new Uint8Array(width * height)
  const [field, size] = [60, 9]
  ;[...text].forEach((digit, place) => {
    // Centres the whole row: four digits stand at 40, 100, 160 and 220.
    const [column, row] = [(width + field * (2 * place + 1 - text.length)) / 2, about(height / 2, 12)]
    const turn = about(0, 0.5)
    const [sin, cos] = [Math.sin(turn) * size, Math.cos(turn) * size]
    // `sin` and `cos` already hold the size, so this turns and enlarges at once, around the
    // field's middle at 2, 3. A letter has no way in `ways` and would make `smooth` throw.
    const way = smooth(smooth(ways[Number(digit)]!)).map(([x, y]): Point => [
      column + (x - 2) * cos - (y - 3) * sin,
      row + (x - 2) * sin + (y - 3) * cos,
    ])
    way.slice(1).forEach((point, at) => drawLine(points, way[at]!, point))
  })
  return writePng(width, points, paper, ink)
}
