import { crc32, deflateSync } from 'node:zlib'

export type Colour = [red: number, green: number, blue: number]

const signature = Buffer.from([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a])

/** A picture whose points each hold, from 0 to 255, how much ink lies on the paper. */
export function writePng(width: number, points: Uint8Array, paper: Colour, ink: Colour): Buffer {
  const height = points.length / width
  const header = Buffer.alloc(13)
  header.writeUInt32BE(width, 0)
  header.writeUInt32BE(height, 4)
  // Eight bits a point, each the number of a colour in the palette.
  header.set([8, 3, 0, 0, 0], 8)
  const shades = Array.from({ length: 256 }, (_, share) =>
    paper.map((tone, part) => tone + ((ink[part]! - tone) * share) / 255),
  )
  // Each row begins with a zero: its points are not coded relative to others.
  const rows = Buffer.alloc((width + 1) * height)
  for (let y = 0; y < height; y++) rows.set(points.subarray(y * width, (y + 1) * width), y * (width + 1) + 1)
  return Buffer.concat([
    signature,
    chunk('IHDR', header),
    chunk('PLTE', Buffer.from(shades.flat())),
    chunk('IDAT', deflateSync(rows)),
    chunk('IEND', Buffer.alloc(0)),
  ])
}

function chunk(type: string, content: Buffer): Buffer {
  const body = Buffer.concat([Buffer.from(type), content])
  const framed = Buffer.alloc(body.length + 8)
  framed.writeUInt32BE(content.length, 0)
  framed.set(body, 4)
  framed.writeUInt32BE(crc32(body), body.length + 4)
  return framed
}
