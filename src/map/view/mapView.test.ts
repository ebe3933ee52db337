/*
 * Drives a view of 400 by 800 pixels and checks where places end up on the screen, which level
 * holds and who is told of it. A view is opened before each test and destroyed after it; it starts
 * at level 11 with 42795, 30184 in the middle, on which many of the numbers rest. `cover` lays
 * panels over the map to shrink the free room, and `touch` sends OpenLayers the pointer events of
 * a finger.
 */
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import type { CityMap } from './cityMap'
import { Polygon } from '../geometry'
import { Graphic } from '../painting/graphic'
import { GraphicsLayer } from '../graphicsLayer'
import type { MapView } from './mapView'
import { drawn, openView } from './viewForTests'

let map: CityMap
let view: MapView

beforeEach(() => void ({ map, view } = openView()))
afterEach(() => view.destroy())

test('levels are those of the tile caches, and whole', () => {
  view.zoom = 12
  expect([view.zoom, view.scale]).toEqual([12, 1128.5])
  view.zoom = 9.4
  expect([view.zoom, view.scale]).toEqual([9, 9028])
  // Numbers outside the grid are clamped, so 1 becomes 2, the first level. The width is then 400
  // pixels times its resolution.
  view.zoom = 1
  expect([view.zoom, view.scale]).toEqual([2, 1155583.42])
  expect(view.extent.width).toBeCloseTo(400 * 305.74872470578276)
})

test('tells that everything has come, also when nothing was on its way', async () => {
  const told = vi.fn()
  view.watch('updating', told)
  await vi.waitFor(() => expect(told).toHaveBeenLastCalledWith(false))
})

/** Lays an element over the 400 × 800 pixels of the map. */
function cover(side: string, ...[x, y, width, height]: number[]) {
  view.container.getBoundingClientRect = () => new DOMRect(0, 0, 400, 800)
  const element = document.body.appendChild(document.createElement('div'))
  element.dataset.coversMap = side
  element.getBoundingClientRect = () => new DOMRect(x, y, width, height)
  onTestFinished(() => element.remove())
}

test('a point is centred above a drawer, also one that opens in the same step', async () => {
  const well = { x: 42000, y: 30000 }
  const centred = view.centerOn(well)
  // By now the view has measured the room and moved. It measures again after `nextTick`, finds the
  // drawer and moves once more.
  cover('bottom', 0, 408, 400, 392)
  await centred
  expect(view.toScreen(well).y).toBeCloseTo(200)
})

test('a shape is framed beside the tools', async () => {
  cover('right', 208, 300, 192, 500)
  // They lie 380 pixels apart, too wide for the 200 beside the tools. One level further out they
  // are 190 apart and fit.
  const [west, east] = [view.toMap({ x: 10, y: 400 }), view.toMap({ x: 390, y: 400 })]
  await view.goTo([west, east])
  expect(view.toScreen(west).x).toBeGreaterThanOrEqual(0)
  expect(view.toScreen(east).x).toBeLessThanOrEqual(200)
})

test('a wide shape is framed below the tools, where it shows larger', async () => {
  cover('left', 0, 0, 90, 300)
  cover('right', 310, 0, 90, 200)
  const [west, east] = [view.toMap({ x: 10, y: 400 }), view.toMap({ x: 390, y: 400 })]
  await view.goTo([west, east])
  // Between the tools at most 220 pixels are free, which would push the shape out a level, to 190.
  // Below them the whole width of 400 takes it at 380, so the level stays.
  expect(view.toScreen(east).x - view.toScreen(west).x).toBeCloseTo(380)
  expect(view.toScreen(west).y).toBeGreaterThan(300)
})

test('what is shown around a shape may lie below the tools, the shape itself does not', async () => {
  cover('right', 208, 0, 192, 800)
  const [west, east] = [view.toMap({ x: 160, y: 400 }), view.toMap({ x: 240, y: 400 })]
  const { zoom } = view
  // The shape is 80 pixels wide: 5 times that is 400, just the whole map, while 6 times is 480 and
  // needs the next level out. The shape itself is centred in the free 200, so its west end lies at
  // 100 - 40 = 60.
  await view.goTo({ target: [west, east], around: 5 })
  expect(view.zoom).toBe(zoom)
  expect(view.toScreen(west).x).toBeCloseTo(60)
  await view.goTo({ target: [west, east], around: 6 })
  expect(view.zoom).toBe(zoom - 1)
})

test.each([
  { y: 300, ends: 300 },
  { y: 700, ends: 200 },
])('a point at $y is moved only if it is covered', async ({ y, ends }) => {
  const tapped = view.toMap({ x: 100, y })
  cover('bottom', 0, 408, 400, 392)
  // At 300 the drawer is about 100 pixels away, more than `markerRoom` asks for, so nothing moves.
  // At 700 the point lies under it and is centred in the free part.
  await view.keepInSight(tapped)
  expect(view.toScreen(tapped).y).toBeCloseTo(ends)
})

test('a point of the map and its place on the screen lead to each other', () => {
  expect(view.toScreen({ x: 42795, y: 30184 })).toEqual({ x: 200, y: 400 })
  const { x, y } = view.toMap({ x: 0, y: 0 })
  expect([x, y]).toEqual([view.extent.xmin, view.extent.ymax])
})

test('a nudge of the centre fetches pictures anew and moves nothing', async () => {
  await drawn()
  const layer = new GraphicsLayer()
  const refresh = vi.spyOn(layer, 'refresh')
  const hidden = new GraphicsLayer({ visible: false })
  const refreshHidden = vi.spyOn(hidden, 'refresh')
  map.addMany([layer, hidden])
  const [moved, extent] = [vi.fn(), vi.fn()]
  view.watch('center', moved)
  view.watch('extent', extent)

  const { x, y } = view.center
  // Both steps of 0.1 make a shift of about 0.141, within the `nudge` of 0.15. The 0.2 further
  // down exceeds it and is a real move, which refreshes no layer.
  view.center = { x: x - 0.1, y: y - 0.1 }
  await drawn()
  expect(view.center).toMatchObject({ x, y })
  expect([refresh, refreshHidden, extent, moved].map(({ mock }) => mock.calls.length)).toEqual([1, 0, 1, 0])

  view.center = { x: x - 0.2, y }
  await drawn()
  expect(view.center).toMatchObject({ x: x - 0.2, y })
  expect([refresh, extent, moved].map(({ mock }) => mock.calls.length)).toEqual([1, 2, 1])
})

test('who sets what already holds is not told of it again', async () => {
  const zooms: unknown[] = []
  view.watch('zoom', (zoom) => {
    zooms.push(zoom)
    view.zoom = Math.round(view.zoom)
  })
  // Both listeners write back what they were just told. `moveTo` then finds the same level and a
  // shift of 0 and returns, so no new movement follows.
  view.watch('extent.center', () => (view.center = view.extent.center))
  view.zoom = 13
  view.center = { x: 42000, y: 30000 }
  await drawn()
  await drawn()
  expect(zooms).toEqual([13])
})

test('goes to points at the same level, and to shapes as near as shows them whole', async () => {
  await view.goTo([42700, 30100])
  expect([view.center.x, view.center.y, view.zoom]).toEqual([42700, 30100, 11])

  const pipe = new Graphic({
    geometry: {
      paths: [
        [42000, 30000],
        [42300, 30400],
      ],
    },
    symbol: {},
  })
  // At level 11 the 400 pixels span about 239 units, less than the pipe's 300; at level 10 they
  // span about 478, so 10 is the closest that fits.
  const flight = view.goTo(pipe)
  // Where the map is asked about on its way, it answers for the end.
  expect([view.center.x, view.center.y, view.zoom]).toEqual([42150, 30200, 10])
  await flight
  expect(view.toScreen({ x: 42150, y: 30200 }).x).toBeCloseTo(200)

  const manhole = new Polygon({
    rings: [
      [0, 0],
      [1, 0],
      [1, 1],
    ],
  })
  // So small a shape would fit closer still, but the search ends at `closest`, 14. A zoom that is
  // given skips the search.
  await view.goTo(manhole)
  expect(view.zoom).toBe(14)
  await view.goTo({ target: manhole, zoom: 12 })
  expect(view.zoom).toBe(12)
})

/** A finger on the screen. */
function touch(x: number, y: number) {
  const screen = view.container.querySelector('.ol-viewport')!
  // OpenLayers reckons the pixel of an event from this box; with it, client coordinates equal map
  // pixels.
  screen.getBoundingClientRect = () => new DOMRect(0, 0, 400, 800)
  const at = { clientX: x, clientY: y, pointerId: 1, pointerType: 'touch', bubbles: true, cancelable: true }
  screen.dispatchEvent(new PointerEvent('pointerdown', at))
  screen.dispatchEvent(new PointerEvent('pointerup', at))
}

test('who changes the way of a flying map is not led back to where it was going', async () => {
  await drawn()
  void view.goTo([42700, 30100])
  // This drops `goal` along with the flight. If the goal stayed, setting the zoom next, which
  // passes on `this.center`, would lead back to 42700.
  view.center = { x: 42900, y: 30300 }
  view.zoom = 10
  expect([view.center.x, view.center.y, view.zoom]).toEqual([42900, 30300, 10])
})

test('a tap goes round by turns until somebody claims it', async () => {
  await drawn()
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const heard: string[] = []
  // Registered first yet heard last: the turn decides, `layer` before those without one and `page`
  // at the end.
  view.on('click', () => heard.push('page'), 'page')
  view.on('click', () => {
    heard.push('panel')
    throw new Error('its own fault')
  })
  const claiming = view.on('click', (tap) => {
    heard.push('claimed')
    tap.stopPropagation()
  })
  view.on('click', ({ x, y, mapPoint }) => heard.push(`layer ${x} ${y} ${Math.round(mapPoint.x)}`), 'layer')

  touch(200, 400)
  await vi.waitFor(() => expect(heard).toEqual(['layer 200 400 42795', 'panel', 'claimed']))
  claiming.remove()
  heard.length = 0
  touch(200, 400)
  await vi.waitFor(() => expect(heard).toEqual(['layer 200 400 42795', 'panel', 'page']))
})

test('a double tap zooms in, unless it is claimed', async () => {
  await drawn()
  const tapped = vi.fn()
  view.on('click', tapped)
  const claiming = view.on('double-click', (tap) => tap.stopPropagation())
  touch(100, 400)
  touch(104, 400)
  await drawn()
  expect(view.zoom).toBe(11)
  claiming.remove()
  const tappedPlace = view.toMap({ x: 104, y: 400 })
  touch(100, 400)
  touch(104, 400)
  await vi.waitFor(() => expect(view.zoom).toBe(12))
  // `zoom` reads 12 as soon as the picture is nearer to that level than to 11, so the map may
  // still be moving here.
  expect(view.toScreen(tappedPlace).x).toBeCloseTo(104)
  expect(tapped).not.toHaveBeenCalled()
})

test('a tap while the map zooms in keeps its place, and the map gets to the next level', async () => {
  await drawn()
  touch(100, 400)
  touch(100, 400)
  await drawn()
  const tapped = vi.fn()
  view.on('click', tapped)
  touch(300, 400)
  await vi.waitFor(() => {
    // `toMap` uses the resolution of the moment, `extent` that of a whole level. They agree only
    // once the map has come to rest on one.
    expect(view.toMap({ x: 400, y: 0 }).x - view.toMap({ x: 0, y: 0 }).x).toBeCloseTo(view.extent.width)
    expect(view.toScreen(tapped.mock.lastCall![0].mapPoint).x).toBeCloseTo(300)
  }, 5000)
  expect(view.zoom).toBe(12)
})

test('two quick taps apart are no double tap; a pen gets every tap at once and alone', async () => {
  await drawn()
  const [tapped, inked] = [vi.fn(), vi.fn()]
  view.on('click', tapped)
  touch(100, 400)
  touch(200, 400)
  await vi.waitFor(() => expect(tapped).toHaveBeenCalledTimes(2))

  const pen = view.giveTapsTo({ tapped: inked, moved: () => {} })
  touch(100, 400)
  touch(100, 400)
  // Nothing is awaited before this, so the pen must have both taps already, without a pause to see
  // whether a second one follows.
  expect(inked).toHaveBeenCalledTimes(2)
  pen.remove()
  await drawn()
  expect([tapped.mock.calls.length, view.zoom]).toEqual([2, 11])
})
