/*
 * Shows that only the first map settles the shared promise, and that `clear()` starts a fresh
 * round.
 */
import { expect, test } from 'vitest'
import { mapStore, type MapObjects } from './mapStore'

test('whoever waits gets the first map of the page, and that of the next page after its end', async () => {
  const [first, second] = [{}, {}] as MapObjects[]
  const waiting = mapStore.getUpArcgis()
  mapStore.setUpArcgis(first!)
  mapStore.setUpArcgis(second!)
  expect(await waiting).toBe(first)
  expect(mapStore.map).toBe(first)

  mapStore.clear()
  expect(mapStore.map).toBeUndefined()
  // Asked for after `clear()`, since the earlier promise is already fulfilled with the first map.
  const next = mapStore.getUpArcgis()
  mapStore.setUpArcgis(second!)
  expect(await next).toBe(second)
})
