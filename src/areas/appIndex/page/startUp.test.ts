/*
 * Runs `startMap` against a fake map and a bare page. The panel loader, the `get-map` event and
 * the final callback each push a name into `steps`, so the tests can compare the order of the
 * start as one list.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { eventBus } from '@/shell/eventBus'
import type { MapPage } from './mapPage'
import { mapStore } from '@/map/mapStore'
import { newPage } from './pageForTests'
import { startMap } from './startUp'

vi.mock('@/map/openMap', () => ({ zelkMapInitOptions: {} }))
vi.mock('@/map/layerControlHooks')
vi.mock('./watchView')

let page: MapPage
let steps: string[]
let stop: () => void

beforeEach(() => {
  // The store is shared by all tests of the file; a map left in it would answer `getUpArcgis` too
  // early.
  mapStore.clear()
  steps = []
  const loadPanel = async (name: string) => void steps.push(name)
  page = Object.assign(newPage(), { initMapMaskLayer() {}, initMarkerLayer() {}, loadPanel })
  stop = eventBus.on('get-map', () => steps.push('get-map'))
})
afterEach(() => stop())

/** Starts with a map that is there as soon as somebody asks for it. */
async function start({ customerLayers = {} } = {}) {
  const entity = {
    addGraphicLayer: (id: string) => ({ id }),
    init: async (_: string, _options: object, ready: (...map: object[]) => void) =>
      ready({}, { add: vi.fn() }, { on: vi.fn() }, { baseMaps: {}, customerLayers }),
  }
  startMap(page, entity as never, () => void steps.push('module'))
  // A start that is broken off never pushes "module". The timeout is swallowed, so such a test
  // goes on after 200 ms and checks what did happen.
  await vi.waitFor(() => expect(steps).toContain('module'), { timeout: 200 }).catch(() => {})
}

it('loads only what every module needs, gives the map to whoever waits, and shows the module last', async () => {
  // Asked before the start, so this promise waits for the map. Its callback comes last because the
  // event and the module follow in the same synchronous run that fills the store.
  const waiting = mapStore.getUpArcgis().then(() => steps.push('somebody else'))
  await Promise.all([start(), waiting])
  expect(steps).toEqual(['mapLegend', 'notePlace', 'get-map', 'module', 'somebody else'])
  expect(page.isReady).toBe(true)
})

it('goes on when a layer fails', async () => {
  const log = vi.spyOn(console, 'error').mockReturnValue()
  // The throw is caught around this one layer: the steps stay complete and exactly one error is
  // logged.
  page.initMapMaskLayer = () => {
    throw new Error('broken')
  }
  await start()
  expect(steps).toEqual(['mapLegend', 'notePlace', 'get-map', 'module'])
  expect(log).toHaveBeenCalledOnce()
})

it.each([true, false])('knows by the layers whether the working chart is for the user: %s', async (isInternal) => {
  await start({ customerLayers: isInternal ? { 'execution-pipe-line-sort-rain': {} } : {} })
  expect(page.isInternalUser).toBe(isInternal)
})

it('leaves the map to the next page when another user has signed in meanwhile', async () => {
  // Set before the map answers, so the start returns at its first check, before any panel is
  // loaded or the store is filled.
  page.isOver = true
  await start()
  expect(steps).toEqual([])
  expect(mapStore.map).toBeUndefined()
})
