/*
 * Checks when a map image layer asks for a new picture and what it asks for. `loadPicture` is
 * mocked, so the tests count its calls and read the query of the last address. Each test opens a
 * view of its own, changes the map or the layer, and waits for `drawn` before it looks.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { CityMap } from '../view/cityMap'
import { loadPicture } from './loadPicture'
import { MapImageLayer } from './mapImageLayer'
import type { MapView } from '../view/mapView'
import { drawn, openView } from '../view/viewForTests'

vi.mock('./loadPicture', () => ({ loadPicture: vi.fn(async () => document.createElement('img')) }))
const asked = vi.mocked(loadPicture)

const service = 'http://host/rest/services/run/MapServer'
const layers = [
  { id: 0, name: '管网', parentLayerId: -1 },
  { id: 1, name: '窨井', parentLayerId: 0 },
  { id: 2, name: '排水管道', parentLayerId: 0 },
]
let view: MapView
let map: CityMap
const lastQuery = () => Object.fromEntries(new URL(asked.mock.lastCall![0]).searchParams)

beforeEach(() => {
  asked.mockClear()
  vi.stubGlobal('fetch', async () => Response.json({ layers }))
  ;({ map, view } = openView())
})
afterEach(() => view.destroy())

test('one picture holds more than is seen, and serves until the map leaves it', async () => {
  const layer = new MapImageLayer({ url: `${service}?token=a=b`, imageFormat: 'png8' })
  map.add(layer)
  await drawn()
  expect(asked).toHaveBeenCalledTimes(1)
  // The token is split from the service address and handed over separately, whole even though it
  // contains an equals sign itself.
  expect(asked.mock.lastCall).toMatchObject([expect.stringContaining(`${service}/export?`), { token: 'a=b' }])
  const { bbox, size, format, layers: shown } = lastQuery()
  expect([size, format, shown]).toEqual(['560,1120', 'png8', undefined])
  const [xmin = 0, , xmax = 0] = bbox!.split(',').map(Number)
  // The box is centred on the view, and 560 pixels at about 0.597 metres each make it some 334
  // metres wide.
  expect([(xmin + xmax) / 2, xmax - xmin]).toEqual([42795, expect.closeTo(560 * 0.5971657776648887)])

  // Five metres are about 8 pixels, which the margin of the picture covers. The next move ends 105
  // metres from the first centre, about 176 pixels, and needs a new picture.
  view.center = { x: 42800, y: 30184 }
  await drawn()
  expect(asked).toHaveBeenCalledTimes(1)
  view.center = { x: 42900, y: 30184 }
  await drawn()
  expect(asked).toHaveBeenCalledTimes(2)
})

test('whatever is set on sublayers at once shows in one new picture; without any there is none', async () => {
  const layer = new MapImageLayer({ url: service })
  map.add(layer)
  await view.whenLayerView(layer)
  await drawn()
  // Forgets the first picture, so that the counts below cover only what the sublayers cause.
  asked.mockClear()
  const [, wells, pipes] = layer.allSublayers.items
  wells!.visible = false
  pipes!.definitionExpression = "grade = '主干管'"
  await drawn()
  expect(asked).toHaveBeenCalledTimes(1)
  // Only the visible leaf is named, not its folder 0, and the filter is keyed by the sublayer's
  // id.
  expect(lastQuery()).toMatchObject({ layers: 'show:2', layerDefs: '{"2":"grade = \'主干管\'"}' })

  pipes!.visible = false
  await drawn()
  // With both leaves hidden nothing is asked for, so the count stays at 1 although the folder
  // itself is still visible.
  expect(asked).toHaveBeenCalledTimes(1)
})

test('a layer that comes back into sight shows what has changed meanwhile', async () => {
  const layer = new MapImageLayer({ url: service })
  map.add(layer)
  await drawn()
  layer.visible = false
  await drawn()
  expect(asked).toHaveBeenCalledTimes(1)
  layer.visible = true
  await drawn()
  // Hiding asked for nothing, but showing the layer again does, even though the map has not moved.
  expect(asked).toHaveBeenCalledTimes(2)
})
