import { beforeEach, expect, test, vi } from 'vitest'
import { CityMap } from './view/cityMap'
import type { LayerNode, MapEntity, MapEntityEvents, Sublayer } from './contract'
import { GraphicsLayer } from './graphicsLayer'
import { layerControlInit } from './layerControlHooks'
import { layerTree } from './project/layerTree'
import { MapImageLayer } from './layers/mapImageLayer'

/** A service with its layers as `title: [inside]`. */
type Service = { [title: string]: Service }
const whole: Service = {
  标注: {},
  管点: { 窨井: {}, 标注: {} },
  管网: { 排水管道: { 旧: {} }, 标注: {} },
  2024: { 概化管道: {}, 图框: {} },
}
const service: Service = { 雨水管: whole, 污水管: whole }

/**
 * Lists the tree flat, as the server does: a layer's id is its position in the shared list, and a
 * parent is pushed before its children. The key 2024 looks like an integer, so it is enumerated
 * first. 雨水管 gets 0, its 2024 gets 1, and 污水管 gets 12 after the eleven layers below 雨水管.
 */
const described = (part: Service, parentLayerId = -1, all: object[] = []) => {
  for (const [name, inside] of Object.entries(part)) {
    const id = all.length
    all.push({ id, name, parentLayerId, minScale: 5000 })
    described(inside, id, all)
  }
  return all
}

const node = (name: string): LayerNode => ({
  id: name,
  type: 'Layer',
  name,
  layer: { type: '', funId: name, display: 1 },
})
const names = ['运行库-雨水管', '运行库-污水管']

function build() {
  const map = new CityMap()
  for (const id of names) map.add(new MapImageLayer({ id, url: '/run' }))
  const listeners: { event: string; hear: (payload: never) => void }[] = []
  const tree = layerTree([{ id: 0, type: 'Group', name: '管网运行图', children: names.map(node) }], ({ name }, on) => {
    const event: keyof MapEntityEvents = on ? 'map:show-layer-detail' : 'map:hide-layer-detail'
    // Visibility is set before the listeners hear of it, so what the hooks decide afterwards has
    // the last word.
    Object.assign(map.findLayerById(name) ?? {}, { visible: on })
    for (const listener of listeners) if (listener.event === event) listener.hear({ name, funId: name } as never)
  })
  const entity = {
    getLayerById: (id: string) => map.findLayerById(id),
    getSubComponent: () => ({ layerTree: tree }),
    on: (event: string, hear: () => void) => listeners.push({ event, hear }),
  } as unknown as MapEntity
  return { map, tree, entity }
}

beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('fetch', async () => ({ json: async () => ({ layers: described(service) }) }))
})

const pictures = ({ allLayers }: CityMap) => allLayers.items as unknown as MapImageLayer[]
/** What the map shows, as path of titles. */
const drawn = (map: CityMap) =>
  pictures(map)
    .filter(({ visible }) => visible)
    .map(({ sublayers }) => {
      // Only leaves give a path, and a hidden folder cuts off everything below it, even sublayers
      // that are themselves visible.
      const walk = (items: readonly Sublayer[], path = ''): string[] =>
        items
          .filter(({ visible }) => visible)
          .flatMap(({ title, sublayers: inside }) => (inside ? walk(inside, `${path}${title}/`) : path + title))
      return walk(sublayers.items)
    })

test('the pipe network is one picture with the types that are ticked, without labels and at every zoom', async () => {
  const { map, tree, entity } = build()
  const type = (name: string) =>
    ['管点/窨井', '管点/标注', '管网/排水管道/旧', '2024/概化管道'].map((path) => `${name}/${path}`)
  // Sorted on both sides, since the enumeration order of the titles is not what is tested. The
  // outer list keeps its length, which is the number of visible pictures.
  const inOrder = (paths: string[][]) => paths.map((path) => path.toSorted())
  const all = [...type('雨水管'), ...type('污水管')]

  expect(layerControlInit(map, entity)).toBe(true)
  expect(layerControlInit(map, entity)).toBe(false)
  await vi.runAllTimersAsync()
  expect(inOrder(drawn(map))).toEqual(inOrder([all]))
  // The server names 5000 for each sublayer, so 0 shows that the limit was lifted.
  expect(pictures(map)[0]!.allSublayers.items.every(({ minScale }) => minScale === 0)).toBe(true)

  // The first ticked layer carries the picture. With 雨水管 unticked that is the second layer, and
  // its own 雨水管 branch has to be hidden.
  tree.setChecked(names[0]!, false)
  await vi.runAllTimersAsync()
  expect(inOrder(drawn(map))).toEqual(inOrder([type('污水管')]))

  // All within a moment, as a tick on the folder does it.
  tree.setChecked('管网运行图', false)
  // No timer runs between the two ticks, so the work for both falls together.
  tree.setChecked('管网运行图', true)
  await vi.runAllTimersAsync()
  expect(inOrder(drawn(map))).toEqual(inOrder([all]))
})

test('without an answer about its layers the whole picture shows', async () => {
  vi.stubGlobal('fetch', () => Promise.reject(new Error('offline')))
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const { map, entity } = build()
  map.add(new GraphicsLayer())
  layerControlInit(map, entity)
  await vi.runAllTimersAsync()
  // The first layer shows although its query failed, the second stays hidden because the first
  // stands for both, and the graphics layer is left alone as it is no picture.
  expect(pictures(map).map(({ visible }) => visible)).toEqual([true, false, true])
})
