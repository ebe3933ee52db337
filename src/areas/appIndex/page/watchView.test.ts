/*
 * Drives watchView with a fake view and fake timers, so that its delayed work runs when a test
 * advances the clock. movingView supplies the view; watchView registers its listeners there, and
 * move or zoomTo then sets the new value and calls the matching listener, as a real map would. The
 * address service is mocked as a module, and the first test holds back its answers to hand them
 * out in an order of its own.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { Point } from '@/map/geometry'
import { locationService } from '@/location/locationService'
import { pageWithMap } from './pageForTests'
import { watchView } from './watchView'

vi.mock('@/location/locationService')
beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

/** A view that the test moves. */
function movingView() {
  // Holds one listener for a property: a second watch on the same name would replace the first.
  const watchers: Record<string, (value: unknown) => void> = {}
  const view = {
    center: new Point(1, 1),
    zoom: 11,
    container: document.createElement('div'),
    watch: (property: string, listener: () => void) => void (watchers[property] = listener),
  }
  const move = (x: number, y: number) => {
    view.center = new Point(x, y)
    watchers['extent.center']!(view.center)
  }
  const zoomTo = (zoom: number) => {
    view.zoom = zoom
    watchers.zoom!(zoom)
  }
  return { view: view as never, move, zoomTo }
}

const street = (name: string) => ({ addressComponent: { city: '广州市', street: name } }) as never

it('tells the address of the place under the crosshair, and none while the map moves or when it is not known', async () => {
  const { view, move } = movingView()
  const marker = { geometry: new Point(1, 1) }
  const mapEntity = { getSubComponent: () => undefined, on() {} }
  const page = pageWithMap({
    mode: 10,
    facilityCtrlVisible: true,
    currentClickPoint: marker as never,
    baseView: view,
    mapEntity: mapEntity as never,
    initedLayer: { baseMaps: {} },
  })
  // Each request leaves its resolve function here, so the test decides when an answer comes and
  // which one comes first.
  const answers: ((address: never) => void)[] = []
  vi.mocked(locationService.getLocationAddressByGzPoint).mockImplementation(
    () => new Promise((done) => void answers.push(done)),
  )
  watchView(page)
  move(10, 20)
  // The move is followed only after a rest of 100 ms; before that no new request goes out.
  await vi.advanceTimersByTimeAsync(100)
  expect(page).toMatchObject({ centerX: '10.00', centerY: '20.00', targetAddress: '', targetAddressVisible: true })
  expect(marker.geometry).toMatchObject({ x: 10, y: 20 })

  move(30, 40)
  expect(page.targetAddressVisible).toBe(false)
  await vi.advanceTimersByTimeAsync(100)
  // The answers come in another order than they were asked for.
  answers.at(-1)!(street('泰城路'))
  // Counted from the end, this is the request for (10, 20); the one that watchView makes at once
  // for (1, 1) lies before it. Its answer is dropped because page.centerX is '30.00' by now.
  answers.at(-2)!(street('瑞祥道'))
  await vi.advanceTimersByTimeAsync(0)
  expect(page.targetAddress).toBe('广州市泰城路')

  vi.mocked(locationService.getLocationAddressByGzPoint).mockRejectedValue(new Error('没有网络'))
  // addressAt logs the failure and returns an empty text; the spy keeps the expected error out of
  // the test's output.
  vi.spyOn(console, 'error').mockReturnValue()
  move(50, 60)
  await vi.advanceTimersByTimeAsync(100)
  expect(page).toMatchObject({ targetAddress: '', targetAddressVisible: true })
})

it('shows no tiles of the base map where it has none, whichever it is', async () => {
  const { view, zoomTo } = movingView()
  const [paper, aerial] = [{ visible: true }, { visible: true }]
  // Replaced by the listener that watchView registers on the map entity, so calling it plays a
  // change of the base map.
  let changeTo = (_: number) => {}
  const mapEntity = {
    getSubComponent: () => ({ mapTypeList: [{ id: 1 }] }),
    on: (_: string, listener: typeof changeTo) => void (changeTo = listener),
  }
  const initedLayer = { baseMaps: { 1: [paper], 2: [aerial] } } as never
  watchView(pageWithMap({ baseView: view, mapEntity: mapEntity as never, initedLayer }))
  // 14 is the last zoom with tiles. Going back to 15 at the end also leaves the view there for the
  // check of the second map.
  for (const [zoom, visible] of [
    [15, false],
    [14, true],
    [15, false],
  ] as const) {
    zoomTo(zoom)
    await vi.advanceTimersByTimeAsync(200)
    expect(paper.visible).toBe(visible)
  }
  changeTo(2)
  // No timer is advanced here: a change of the base map is handled at once, without the delay that
  // zooming has.
  expect(aerial.visible).toBe(false)
})
