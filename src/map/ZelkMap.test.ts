/*
 * Mounts the map component in a bare Vue app and calls its exposed `init`, once with the page
 * closed halfway and once to the end.
 */
import { createApp, type ComponentPublicInstance } from 'vue'
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { startBackEnd } from '@/net/backEndForTests'
import type ZelkMap from './ZelkMap.vue'

let backEnd: Awaited<ReturnType<typeof startBackEnd>>
let component: typeof ZelkMap
beforeAll(async () => {
  backEnd = await startBackEnd()
  component = (await import('./ZelkMap.vue')).default
  // Both openings ask for project 15, so the project list has to contain it; other requests get an
  // empty list.
  backEnd.answers((url) => ({
    body: { success: true, data: url.includes('Projects') ? [{ id: 15, centerX: 1, centerY: 1 }] : [] },
  }))
})
afterAll(() => backEnd.stop())

function mount() {
  const app = createApp(component)
  const map = app.mount(document.body.appendChild(document.createElement('div')))
  return { app, map: map as ComponentPublicInstance & InstanceType<typeof ZelkMap> }
}

test('a page that ends while its map is loading gets none', async () => {
  const ready = vi.fn()
  const { app, map } = mount()
  // Left pending on purpose, so that the unmounting below falls into the loading.
  const opening = map.init('mapDiv', { projectId: 15 }, ready)
  app.unmount()
  await expect(opening).rejects.toThrow()
  expect(ready).not.toHaveBeenCalled()

  const next = mount()
  // The abandoned opening must not hinder the next one; `ready` counts over both.
  await next.map.init('mapDiv', { projectId: 15 }, ready)
  expect(ready).toHaveBeenCalledOnce()
  // With the map come the members that panels use.
  expect(next.map.getAllLayers()).toEqual([])
})
