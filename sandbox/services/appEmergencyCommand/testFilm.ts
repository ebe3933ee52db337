/**
 * A few seconds of a car that drives through the rain, as H.264 in FLV. Every frame is a key frame whose blocks hold
 * their samples uncompressed, which needs no encoder.
 */

/** In blocks of 16 points. */
const [columns, rows] = [12, 7]
const framesPerSecond = 8
const seconds = 10

type Colour = [luma: number, blue: number, red: number]

function colourAt(x: number, y: number, frame: number, camera: number): Colour {
  const alongCar = (x - frame * 3 + 640) % 240
  const onWheel = [12, 42].some((hub) => Math.hypot(alongCar - hub, y - 84) < 6)
  if (onWheel) return [24, 128, 128]
  // Each camera sees a car of another colour.
  const paint: Colour = [170, 128 + 70 * Math.cos(camera), 128 + 70 * Math.sin(camera)]
  if ((alongCar < 56 && y > 68 && y < 84) || (alongCar > 28 && alongCar < 48 && y > 56 && y <= 68)) return paint
  if (x % 14 === 0 && (y + x * 7 - frame * 9 + 1200) % 40 < 8) return [200, 132, 124]
  if (y > 76) return y > 98 && y < 101 && x % 32 < 18 ? [210, 128, 128] : [64, 132, 124]
  const roof = 20 + ((Math.floor(x / 24) * 17) % 30)
  return y > roof && x % 24 < 21 ? [88, 136, 120] : [140, 142, 116]
}

/** A whole number in the code of H.264 headers, as a text of bits. */
const golomb = (value: number) => (value + 1).toString(2).padStart(2 * (value + 1).toString(2).length - 1, '0')
/** Fills up with zeros to a whole byte. */
const bytesOf = (bits: string) => bits.match(/.{1,8}/g)!.map((byte) => parseInt(byte.padEnd(8, '0'), 2))
const bigEndian = (value: number, length: number) =>
  Array.from({ length }, (_, at) => (value >>> (8 * (length - 1 - at))) & 255)

// Baseline profile, level 3; shown in the order of decoding; one reference frame; whole frames, uncropped.
const sequenceHeader = [0x67, 66, 0xc0, 30].concat(
  bytesOf(`${[0, 0, 2, 1].map(golomb).join('')}0${golomb(columns - 1)}${golomb(rows - 1)}11001`),
)
// Every choice at its default.
const pictureHeader = [0x68, ...bytesOf('1100111000111000' + '1')]

/** No sample is 0, so no run of bytes looks like the start of a unit. */
function keyFrame(frame: number, camera: number): number[] {
  const uncompressed = golomb(25)
  const sliceHeader = `${[0, 7, 0].map(golomb).join('')}0000${golomb(frame % 2)}00${golomb(0)}`
  const unit = [0x65]
  for (let block = 0; block < columns * rows; block++) {
    unit.push(...bytesOf(block ? uncompressed : sliceHeader + uncompressed))
    const [left, top] = [(block % columns) * 16, Math.floor(block / columns) * 16]
    for (const plane of [0, 1, 2]) {
      const step = plane ? 2 : 1
      for (let y = top; y < top + 16; y += step) {
        for (let x = left; x < left + 16; x += step) unit.push(Math.round(colourAt(x, y, frame, camera)[plane]!))
      }
    }
  }
  unit.push(0x80)
  return unit
}

function videoTag(time: number, isFrame: boolean, content: number[]): Buffer {
  const size = content.length + 5
  const head = [9, ...bigEndian(size, 3), ...bigEndian(time, 3), 0, 0, 0, 0, 0x17, Number(isFrame), 0, 0, 0]
  return Buffer.from(head.concat(content, bigEndian(size + 11, 4)))
}

const sized = (unit: number[], length: number) => bigEndian(unit.length, length).concat(unit)
const films = new Map<number, Buffer>()

export function testFilm(camera: number): Buffer {
  const film =
    films.get(camera) ??
    Buffer.concat([
      Buffer.from([0x46, 0x4c, 0x56, 1, 1, 0, 0, 0, 9, 0, 0, 0, 0]),
      videoTag(0, false, [1, 66, 0xc0, 30, 0xff, 0xe1, ...sized(sequenceHeader, 2), 1, ...sized(pictureHeader, 2)]),
      ...Array.from({ length: seconds * framesPerSecond }, (_, frame) =>
        videoTag((frame * 1000) / framesPerSecond, true, sized(keyFrame(frame, camera), 4)),
      ),
    ])
  films.set(camera, film)
  return film
}
