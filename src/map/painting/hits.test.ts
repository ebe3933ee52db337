/*
 * Checks which graphics a tap finds, and in which order. Named records become drawn graphics, a
 * tap at a fixed scale goes through `hitsAmong`, and the names it returns are compared. Nothing is
 * painted.
 */
import { expect, test } from 'vitest'
import { drawnOf } from './drawn'
import { Graphic, type GraphicRecord } from './graphic'
import { hitsAmong } from './hits'

/**
 * Key order becomes drawing order, so the last name lies on top.
 */
const layer = (graphics: Record<string, GraphicRecord>) =>
  Object.entries(graphics).map(([name, record]) => drawnOf(new Graphic({ ...record, attributes: { name } })))

// A pixel is half a metre.
const namesAt = (graphics: ReturnType<typeof layer>, x: number, y: number) =>
  hitsAmong(graphics, { x, y }, 0.5).map(({ graphic }) => graphic.attributes.name)

/**
 * Raised by half its height, it stands on its point and reaches 15 metres up.
 */
const pin = { type: 'picture-marker', url: './pin.png', width: 20, height: '30px', yoffset: 15 } as const
const dot = { type: 'simple-marker', size: 8, outline: { width: 0 } } as const

/**
 * `hidden` is drawn last at the well's place, so it would come first if visibility were ignored.
 */
const scene = layer({
  unit: {
    geometry: {
      rings: [
        [
          [0, 0],
          [100, 0],
          [100, 100],
          [0, 100],
        ],
        [
          [40, 40],
          [60, 40],
          [60, 60],
          [40, 60],
        ],
      ],
    },
    symbol: { type: 'simple-fill', outline: { width: 2 } },
  },
  pipe: {
    geometry: {
      paths: [
        [0, 20],
        [100, 20],
      ],
    },
    symbol: { type: 'simple-line', width: 4 },
  },
  station: { geometry: { x: 80, y: 80 }, symbol: pin },
  well: { geometry: { x: 50, y: 20 }, symbol: dot },
  hidden: { geometry: { x: 50, y: 20 }, symbol: dot, visible: false },
})

// A finger's 10 pixels are 5 metres: x = 104 lies 8 pixels outside the edge, 107 lies 14.
test.each([
  ['the topmost first', 50, 20, 'well pipe unit'],
  ['what lies a finger beside it', 50, 25, 'well pipe unit'],
  ['a line, not the box around it', 20, 27, 'unit'],
  ['a picture where it stands, above its point', 80, 94, 'station unit'],
  ['not below its foot', 80, 74, 'unit'],
  ['no hole', 50, 50, ''],
  ['the edge of an area from outside', 104, 50, 'unit'],
  ['nothing farther away', 107, 50, ''],
])('a tap hits %s', (_, x, y, names) => expect(namesAt(scene, x, y).join(' ')).toBe(names))

test('what is hit squarely comes without its neighbours', () => {
  const wells = layer({
    one: { geometry: { x: 0, y: 0 }, symbol: dot },
    other: { geometry: { x: 5, y: 0 }, symbol: dot },
  })
  expect(namesAt(wells, 0, 0)).toEqual(['one'])
  // Five pixels from both centres, neither is hit squarely, so both stay.
  expect(namesAt(wells, 2.5, 0)).toEqual(['other', 'one'])
})
