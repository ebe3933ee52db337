import { expect, test, vi } from 'vitest'
import { apiInstance as api } from './api'
import { CityMap } from './view/cityMap'
import type { MapView } from './contract'
import { arrowhead } from './painting/flowArrow'
import { GraphicsLayer } from './graphicsLayer'

const line = 'LINESTRING (0 0,30 40)'
const area = 'POLYGON ((0 0,9 0,9 9,0 0))'
const layer = new GraphicsLayer()

test('panels draw from texts and numbers, with symbols that need not name their kind', () => {
  const attributes = { usid: 'S1' }
  const drawn = [
    api.wktToPolyline(line, layer, { color: 'red', width: 4 }, attributes),
    api.createPolyline(
      layer,
      [
        [0, 0],
        [1, 1],
      ],
      { color: [1, 2, 3] },
      attributes,
    ),
    api.wktToPolygonLayer(area, layer, null, attributes),
    api.createPolygon(
      layer,
      [
        [
          [0, 0],
          [1, 0],
          [1, 1],
        ],
      ],
      { color: 'blue' },
      attributes,
    ),
    api.createCircle(layer, { center: { x: 0, y: 0 }, radius: 5 }, { color: 'blue' }, attributes),
    api.createPictureMarkSymbol(layer, '1', '2', { url: 'a.svg', xoffset: 3 }, attributes),
    api.createPictureMarkSymbol(layer, 1, 2, null, attributes),
    api.createTextSymbol(layer, 1, 2, { text: '泵站' }, attributes),
    api.createSymbol(layer, 1, 2, { color: 'blue' }, attributes),
  ]
  // Each call must both add its graphic to the layer and return it, in the order of the calls.
  expect(layer.graphics.items).toEqual(drawn)
  expect(drawn.map((graphic) => [graphic!.geometry.type, graphic!.symbol.type])).toEqual([
    ['polyline', 'simple-line'],
    ['polyline', 'simple-line'],
    ['polygon', 'simple-fill'],
    ['polygon', 'simple-fill'],
    ['polygon', 'simple-fill'],
    ['point', 'picture-marker'],
    ['point', 'picture-marker'],
    ['point', 'text'],
    ['point', 'simple-marker'],
  ])
  // Compared by identity: a graphic keeps the very object it was given, so a later change to that
  // object shows in it too.
  expect(drawn.every((graphic) => graphic!.attributes === attributes)).toBe(true)
  // This one was placed with the texts '1' and '2', which have to become numbers.
  expect(drawn[5]!.geometry).toMatchObject({ x: 1, y: 2 })

  // Who wants the graphic alone hands in something that ignores it.
  expect(
    api.createPolyline(
      { add() {} },
      [
        [0, 0],
        [1, 1],
      ],
      {},
    ).layer,
  ).toBeUndefined()
  // Empty text and the wrong kind of geometry both yield undefined, and the count below shows that
  // neither leaves anything on the layer.
  for (const text of ['', 'POINT (1 2)']) {
    expect(api.wktToPolyline(text, layer, {})).toBeUndefined()
    expect(api.wktToPolygonLayer(text, layer)).toBeUndefined()
  }
  expect(api.wktToPoint(line)).toBeUndefined()
  expect(api.wktToPolygon(line)).toBeUndefined()
  expect(layer.graphics.length).toBe(drawn.length)
  api.removeGraphics(layer, drawn.slice(1) as never)
  expect(layer.graphics.items).toEqual([drawn[0]])
})

test('a graphic gets another look', () => {
  const graphic = api.createGeometry(layer, new api.Point(1, 2), { url: 'a.svg' })
  // The graphic is a point throughout, yet takes line and fill symbols: a change of look does not
  // ask whether the symbol suits the geometry.
  const looks: [() => void, string][] = [
    [() => api.changeLineSymbolStyle(graphic, {}), 'simple-line'],
    [() => api.changePolygonSymbolStyle(graphic, new api.SimpleFillSymbol({ color: 'red' })), 'simple-fill'],
    [() => api.changeMarkSymbolStyle(graphic, {}), 'simple-marker'],
    [() => api.changePictureMarkSymbolStyle(graphic, { url: 'b.svg' }), 'picture-marker'],
  ]
  for (const [change, type] of looks) {
    change()
    expect(graphic.symbol.type).toBe(type)
  }
})

test('a circle has its metres, also by way of degrees', () => {
  const centre = new api.Point(42795, 30184)
  const direct = new api.Circle({ center: centre, radius: '100' })
  // Taken out of their object, so both functions have to work without `this`.
  const { webMercatorToGeographic, geographicToWebMercator } = api.webMercatorUtils
  const inDegrees = new api.Circle({ center: webMercatorToGeographic(centre), radius: 100, geodesic: true })
  // Shows that the ring is in degrees: 42795 m divided by 111319.49 m per degree is about 0.384.
  expect(inDegrees.rings[0]![0]![0]).toBeCloseTo(0.384, 2)
  for (const { rings } of [direct, geographicToWebMercator(inDegrees)]) {
    expect(rings[0]).toHaveLength(61)
    // Five digits tell Mercator metres from metres on the ground. At this latitude, about 0.27
    // degrees, the projection stretches 100 m by roughly 1 mm, which would already fail.
    for (const [x = 0, y = 0] of rings[0]!) expect(Math.hypot(x - centre.x, y - centre.y)).toBeCloseTo(100, 5)
  }
})

test('an arrow has its tip in the middle of the way and points along', () => {
  const round = (corners: { x: number; y: number }[]) =>
    corners.map(({ x, y }) => [Math.round(x * 10) / 10, Math.round(y * 10) / 10])
  // Each way has its end point and the expected corners: barb, tip, barb, notch. For the way to
  // (100, 0) the tip is at 50, the barbs 15 behind it at 35, and the notch at 37. The upward way
  // covers a direction without any x.
  const ways: [number, number, number[][]][] = [
    [
      100,
      0,
      [
        [35, 4.1],
        [50, 0],
        [35, -4.1],
        [37, 0],
      ],
    ],
    [
      -100,
      0,
      [
        [-35, -4.1],
        [-50, 0],
        [-35, 4.1],
        [-37, 0],
      ],
    ],
    [
      0,
      100,
      [
        [-4.1, 35],
        [0, 50],
        [4.1, 35],
        [0, 37],
      ],
    ],
  ]
  for (const [x, y, arrow] of ways) expect(round(arrowhead({ x: 0, y: 0 }, { x, y }, 15, 50))).toEqual(arrow)

  // Screen y grows downwards and map y upwards, so both conversions flip the sign, and one pixel
  // equals one map unit.
  const view = {
    toScreen: ({ x, y }: { x: number; y: number }) => ({ x, y: -y }),
    toMap: ({ x, y }: { x: number; y: number }) => new api.Point(x, -y),
  }
  const short = [
    [0, 0],
    [20, 0],
  ]
  // The path of 20 alone gets no arrow.
  expect(api.drawArrowPolyline(view, { paths: [short] }, layer, 15, 50)).toBeUndefined()
  const arrow = api.drawArrowPolyline(
    view,
    {
      paths: [
        short,
        [
          [0, 50],
          [40, 50],
        ],
      ],
    },
    layer,
    15,
    50,
  )
  // The arrow sits on the second path, from (0, 50) to (40, 50). Corner 1 is the tip, in the
  // middle at (20, 50).
  expect(arrow).toMatchObject({
    geometry: { paths: [{ 1: [20, 50] }] },
    symbol: { width: 4, color: [51, 51, 204, 0.9] },
  })
})

test('layers are found by their id, and added once', () => {
  const map = new CityMap()
  const first = api.getGraphicsLayer('a', 0, map)
  api.getGraphicsLayer('b', 0, map)
  expect(api.getGraphicsLayer('a', 0, map)).toBe(first)
  api.hideLayer(map, 'a')
  expect(api.getLayerById(map, 'a')!.visible).toBe(false)
  api.showLayer(map, 'a')
  // An unknown id must pass without an error.
  api.showLayer(map, 'missing')
  expect(first.visible).toBe(true)
  api.clearAnalysisInfo(map)
  api.removeLayers(map, [first])
  api.addLayers(map, [first])
  // Nobody added `traceAbilityAnalysis` here: clearing the analysis leaves that layer on the map.
  // Layer `a` comes last because it was removed and added again.
  expect(map.allLayers.items.map(({ id }) => id)).toEqual(['b', 'traceAbilityAnalysis', 'a'])
})

test('layers of every kind are made and put on the map', () => {
  const map = new CityMap()
  const listen = vi.fn()
  const tapped = vi.fn()
  // `on` only records its arguments, so the test can take out the listener and play the taps
  // itself. `hits` finds nothing, and the tap is still passed on.
  const view = { map, on: listen, hits: () => ({ results: [] }) } as unknown as MapView
  const graphics = api.createGraphicsLayer(map, view, 'graphics', tapped)
  const [event, hear, turn] = listen.mock.calls[0]!
  expect([event, turn]).toEqual(['click', 'layer'])
  hear({ x: 1, y: 2 })
  map.remove(graphics)
  // The layer has left the map, so this second tap must not reach `tapped`.
  hear({ x: 1, y: 2 })
  expect(tapped).toHaveBeenCalledOnce()

  // Levels, resolutions and scales are lists in text form that belong together by position: level
  // 2 has resolution 2, level 3 has 1.
  const cache = {
    type: 'ArcgisTile',
    funId: 'c',
    tileLevel: '2,3',
    tileResolution: '2,1',
    tileScale: '2,1',
    tileSizeRows: 256,
  }
  api.createWebTileLayer(map, { ...cache, tileZeroX: 0, tileZeroY: 0 }, 'cache')
  api.createMapImageLayer(map, { id: 'picture', url: '/run/MapServer' })
  // `flat` evens out makers that answer with one layer and those that answer with several.
  api.addLayers(map, [api.initGDLayer('st'), api.initBDLayer('bd_img'), api.initTDLayer('img')].flat())
  // Trailing digits are cut off, so the comparison does not depend on numbers in the ids.
  const ids = map.allLayers.items.map(({ id }) => id.replace(/\d+$/, ''))
  expect(ids).toEqual(['cache', 'picture', 'gd', 'bd', '', 'tdt'])
})

test('the view is measured, moved and furnished', () => {
  const extent = new api.Extent({ xmin: 0, ymin: 0, xmax: 300, ymax: 600 })
  const view = { extent, width: 375, container: document.createElement('div'), goTo: vi.fn() } as unknown as MapView
  // The extent is 300 wide on 375 pixels, 0.8 per pixel, so 25 pixels make 20.
  expect(api.screenLengthToMapLength(view, '25')).toBe(20)
  expect(api.calcTwoPointDistance(0, 0, 3, 4)).toBe(5)
  api.setCenter(view, '1', '2', '12')
  // A centre of 0, 0 is ignored: the view keeps 1, 2 from the call before.
  api.setCenter(view, 0, 0)
  expect(view).toMatchObject({ center: { x: 1, y: 2 }, zoom: 12 })
  // The four numbers are xmin, ymin, xmax and ymax, hence the width of 10 and height of 20.
  void api.locateToExtent(view, [0, 0, 10, 20])
  expect(view.goTo).toHaveBeenCalledWith(expect.objectContaining({ width: 10, height: 20 }))

  document.body.innerHTML = '<button id="tool">测距</button>'
  const tapped = vi.fn()
  api.registerMapTool(view, 'tool', 'bottom-right', tapped)
  // The container is not part of the document, so finding the button in it shows that registering
  // put it there.
  const tool = view.container.querySelector('button')!
  tool.click()
  expect(tapped).toHaveBeenCalledOnce()
  expect(tool.style.bottom).toBe('var(--gap)')
})
