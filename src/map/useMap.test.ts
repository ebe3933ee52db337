/*
 * Runs the map composables inside a small Vue app, to see that layers, taps and blinking follow
 * the life of a kept screen. Each test builds a page with mapPage, opens the map afterwards, and
 * then hides and shows the screen. Layers go onto a real CityMap, while the view is reduced to the
 * one method that takes listeners. Vue applies changes later, so openMap and show have to be
 * awaited before anything is checked.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { createApp, defineComponent, h, KeepAlive, nextTick, onActivated, ref, type VNode } from 'vue'
import type { TapEvent } from './contract'
import type { MapObjects } from './mapStore'
import { Graphic } from './painting/graphic'
import { useBlink } from './useBlink'
import { useGraphicsLayer } from './useLayer'
import { provideMap, type MapHost } from './useMap'
import { useTap } from './useTap'
import { CityMap } from './view/cityMap'

// Runs after a failed test too, so fake timers cannot leak into the next one.
afterEach(() => vi.useRealTimers())

/** A map page with one kept screen in it, which runs `setup`. The map opens later. */
function mapPage<T>(setup: () => T, content: () => unknown = () => undefined) {
  let host!: MapHost
  let own!: T
  let tapped!: (tap: Partial<TapEvent>) => void
  const map = new CityMap()
  const isShown = ref(true)
  const Screen = defineComponent(() => {
    own = setup()
    return () => h('p', [content() as VNode])
  })
  const app = createApp(
    defineComponent(() => {
      host = provideMap()
      // KeepAlive only deactivates the screen when null takes its place. Its setup therefore runs
      // once, and what it returned stays valid across visits.
      return () => h(KeepAlive, () => (isShown.value ? h(Screen) : null))
    }),
  )
  app.mount(document.createElement('div'))
  return {
    own,
    end: () => app.unmount(),
    layers: () => map.allLayers.items.map(({ id }) => id),
    openMap() {
      // Keeps just the last listener it is given, and tap calls that one directly, even while the
      // screen is hidden.
      const baseView = { on: (_: string, listener: typeof tapped) => (tapped = listener) }
      host.map = { currentMap: map, baseView } as unknown as MapObjects
      return nextTick()
    },
    show(shown: boolean) {
      isShown.value = shown
      return nextTick()
    },
    /** Answers whether the tap was claimed. */
    tap(x: number) {
      const stopPropagation = vi.fn()
      tapped({ x, stopPropagation })
      return stopPropagation.mock.calls.length > 0
    },
  }
}

test('a layer waits for the map, and is on it only while its screen shows', async () => {
  const page = mapPage(() => useGraphicsLayer('wells'))
  await page.openMap()
  expect(page.layers()).toEqual(['wells'])
  await page.show(false)
  expect(page.layers()).toEqual([])
  await page.show(true)
  expect(page.layers()).toEqual(['wells'])
  page.end()
  expect(page.layers()).toEqual([])
})

test('layers lie on each other as before when the user comes back', async () => {
  const isOpen = ref(false)
  const page = mapPage(() => {
    useGraphicsLayer('marks', { when: () => isOpen.value })
    useGraphicsLayer('lines')
    useGraphicsLayer('arrows')
  })
  await page.openMap()
  isOpen.value = true
  await nextTick()
  // The marks are declared first but opened last, so they lie on top. Adding the layers again in
  // order of declaration would put them at the bottom.
  const layers = ['lines', 'arrows', 'marks']
  expect(page.layers()).toEqual(layers)
  await page.show(false)
  await page.show(true)
  expect(page.layers()).toEqual(layers)
})

test('what opens as the user comes back lies on top of what was there', async () => {
  const Pin = defineComponent(() => {
    useGraphicsLayer('pin')
    return () => null
  })
  const visits = ref(0)
  const page = mapPage(
    () => {
      useGraphicsLayer('dots')
      // The first mount counts as an activation too, so the count passes 1 only when the user
      // comes back, and the pin is first created then.
      onActivated(() => visits.value++)
    },
    () => visits.value > 1 && h(Pin),
  )
  await page.openMap()
  await page.show(false)
  await page.show(true)
  expect(page.layers()).toEqual(['dots', 'pin'])
})

test('a tap goes to the taker that became active last, unless that passes it on', async () => {
  const isPicking = ref(false)
  const taken: string[] = []
  const page = mapPage(() => {
    useTap(
      ({ x }) => x > 0 && taken.push('picker'),
      () => isPicking.value,
    )
    useTap(() => taken.push('list'))
  })
  await page.openMap()
  page.tap(1)
  isPicking.value = true
  await nextTick()
  expect([page.tap(1), page.tap(0)]).toEqual([true, true])
  await page.show(false)
  expect(page.tap(1)).toBe(false)
  await page.show(true)
  expect(page.tap(1)).toBe(true)
  // The second list entry is the tap at 0 that the picker passed on. The tap on the hidden screen
  // left no entry, and the last one shows that the picker is still ahead after the return.
  expect(taken).toEqual(['list', 'picker', 'list', 'picker'])
})

test('blinking leaves nothing hidden and no timer behind', async () => {
  vi.useFakeTimers()
  const page = mapPage(() => ({ layer: useGraphicsLayer('wells'), ...useBlink() }))
  const { layer, blink } = page.own
  const mark = () => new Graphic({ geometry: { x: 1, y: 1 }, symbol: { type: 'simple-marker' } })
  const [first, second] = [mark(), mark()]
  layer.addMany([first, second])

  blink(first)
  vi.advanceTimersByTime(1000)
  expect(first.visible).toBe(false)
  // The first mark is visible again without waiting for a tick, because the watcher in useBlink
  // runs synchronously and its cleanup shows what was hidden.
  blink(second)
  expect(first.visible).toBe(true)

  await page.show(false)
  expect(vi.getTimerCount()).toBe(0)
  // The targets outlast the pause, so one timer starts again without another call of blink.
  await page.show(true)
  expect(vi.getTimerCount()).toBe(1)
  layer.removeAll()
  // Removal alone does not end the timer. Its next beat finds that the graphics have left their
  // layer, and stops.
  vi.advanceTimersByTime(1000)
  expect(vi.getTimerCount()).toBe(0)
})
