/*
 * Draws with the polygon and line pens as a user would, on real graphics layers but without a map.
 * The fake view keeps the pen it is given, and the helpers send taps and moves straight to it;
 * once a drawing has ended, that variable is undefined again and further taps go nowhere. The
 * tests share both layers, which are emptied before each. A pen still in hand outlives its test,
 * and the next one taken ends it.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import type { MapView, Pen, TapEvent } from '../contract'
import { Point, type Coordinates } from '../geometry'
import { GraphicsLayer } from '../graphicsLayer'
import { enableCreateLine, initDrawLinePen } from './linePens'
import { drawConfig, initDrawPen } from './polygonPen'

/** As much of a view as a pen needs, with a metre to a pixel. */
let pen: Pen | undefined
const view = {
  popup: { close() {} },
  giveTapsTo(taker: Pen) {
    pen = taker
    // Clears the variable without asking who holds it, which works because takePen ends the old
    // pen before it asks for the taps.
    return { remove: () => void (pen = undefined) }
  },
} as unknown as MapView

const at = ([x = 0, y = 0]: Coordinates): TapEvent => ({ x, y, mapPoint: new Point(x, y), stopPropagation() {} })
const tap = (...places: Coordinates[]) => places.forEach((place) => pen?.tapped(at(place)))
/** A thumb seldom meets the same pixel twice. */
const doubleTap = ([x = 0, y = 0]: Coordinates) => tap([x, y], [x + 8, y - 5])

const layer = new GraphicsLayer()
const labels = new GraphicsLayer()
beforeEach(() => {
  layer.removeAll()
  labels.removeAll()
})
const kinds = ({ graphics }: GraphicsLayer) => graphics.items.map(({ symbol }) => symbol.type)

test('an area grows by quick taps, is seen from the first on, and closes by a double tap', () => {
  const done = vi.fn()
  const { startDraw, endDraw } = initDrawPen(view, layer, done)
  startDraw()
  tap([0, 0])
  expect(kinds(layer)).toContain('simple-marker')
  // The first of these taps is the second corner, and the other finds only two corners to close,
  // so the drawing goes on.
  doubleTap([100, 0])
  expect(done).not.toHaveBeenCalled()
  expect(drawConfig.isDrawActive).toBe(true)
  doubleTap([100, 100])
  const [polygon] = done.mock.calls[0]!
  expect(polygon.rings).toEqual([
    [
      [0, 0],
      [100, 0],
      [100, 100],
      [0, 0],
    ],
  ])
  expect(kinds(layer)).toEqual(['simple-fill'])
  expect([drawConfig.isDrawActive, pen]).toEqual([false, undefined])
  expect(endDraw()).toBe(polygon)
  expect(layer.graphics.length).toBe(0)
})

test('an outline that crosses itself surrounds the same area without a crossing', () => {
  const done = vi.fn()
  initDrawPen(view, layer, done).startDraw()
  tap([0, 0], [100, 100], [100, 0])
  doubleTap([0, 100])
  const [polygon] = done.mock.calls[0]!
  // The outline meets itself at [50, 50]. The part between the two passes is walked backwards, so
  // the ring touches itself there instead of crossing.
  expect(polygon.rings).toEqual([
    [
      [0, 0],
      [50, 50],
      [100, 0],
      [100, 100],
      [50, 50],
      [0, 100],
      [0, 0],
    ],
  ])
  expect(
    [
      { x: 90, y: 50 },
      { x: 50, y: 90 },
    ].map((point) => polygon.contains(point)),
  ).toEqual([true, false])
})

test('who takes up a pen ends what another one was drawing', () => {
  const [done, drawn] = [vi.fn(), vi.fn()]
  initDrawPen(view, layer, done).startDraw()
  tap([0, 0], [100, 0])
  // Here `labels` is the layer the line is drawn on, so that `layer` shows only what the ended
  // area left behind.
  const line = enableCreateLine(view, labels, null, 'add', drawn)
  expect([layer.graphics.length, drawConfig.isDrawActive]).toEqual([0, false])
  tap([5, 5])
  expect(drawn).toHaveBeenCalledOnce()
  line.destroy()
  expect([labels.graphics.length, pen]).toEqual([0, undefined])
})

test('a measured line keeps its lengths, and ends in a button', () => {
  const drawn = vi.fn()
  enableCreateLine(view, layer, labels, 'add.svg', drawn)
  tap([0, 0], [600, 0])
  // The length stays 0.1 short of 1000, so it is still told in metres.
  pen!.moved(at([600, 399.9]))
  expect(kinds(layer)).toEqual(['simple-line', 'picture-marker', 'text'])
  doubleTap([600, 400])
  expect(drawn.mock.calls.map(([{ type }, length]) => [type, length])).toEqual([
    ['vertex-add', '起点'],
    ['vertex-add', '600.00米'],
    ['cursor-update', '999.90米'],
    ['vertex-add', '1.00千米'],
    ['draw-complete', '1.00千米'],
  ])
  // Neither the pointer's place nor the second tap of the double tap, [608, 395], becomes a
  // vertex.
  expect(drawn.mock.lastCall![0].vertices).toEqual([
    [0, 0],
    [600, 0],
    [600, 400],
  ])
  expect(kinds(layer)).toEqual(['simple-line'])
  const button = labels.graphics.items.at(-1)!
  expect(button).toMatchObject({ attributes: { facilityType: 'receive-line' }, symbol: { url: 'add.svg', width: 30 } })
})

test('without a layer for labels, the complete line brings its label along', () => {
  const drawn = vi.fn()
  enableCreateLine(view, layer, null, '', drawn)
  tap([0, 0])
  doubleTap([300, 400])
  const [, length, graphics] = drawn.mock.lastCall!
  // The three are the line, the ground of its label and the text.
  expect([length, graphics.length, layer.graphics.length]).toEqual(['500.00米', 3, 3])
})

test('a line that must not cross itself refuses the tap that would make it', () => {
  initDrawLinePen(view, layer, { color: 'blue', width: 2 })
  // From [100, 100] to [50, -50] the line would cross its first stretch near [66.7, 0].
  tap([0, 0], [100, 0], [100, 100], [50, -50])
  expect(layer.graphics.items.map(({ symbol }) => symbol)).toMatchObject([{ color: 'blue' }, { style: 'short-dot' }])
  tap([50, 50])
  // The refused place is not in the path, and drawing the accepted tap has wiped the dotted
  // stretch.
  expect(layer.graphics.items).toMatchObject([
    {
      geometry: {
        paths: [
          [
            [0, 0],
            [100, 0],
            [100, 100],
            [50, 50],
          ],
        ],
      },
    },
  ])
})
