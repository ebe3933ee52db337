/*
 * Follows a panel from its first call to its use: the loader fetches the code, a mounted
 * `PanelPlace` puts it on the page, and the waiting calls run. The test settles the fetch by hand,
 * so it can act while the panel is still loading.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { createApp, defineComponent, h, type App } from 'vue'
import { toast } from '@/shell/dialogs'
import { provideMapPage, type MapPage } from './mapPage'
import { pageWithMap } from './pageForTests'
import { panelLoader } from './panelLoader'
import PanelPlace from './PanelPlace.vue'
import { panelTable } from './panelTable'

vi.mock('@/shell/dialogs')

let page: MapPage
let app: App
let calls: string[]
/**
 * Replaced at each fetch, so it settles the latest one, and is unset before the first.
 */
let code: { arrive: () => void; fail: (error: Error) => void }

const Panel = defineComponent((_, { expose }) => {
  expose({ setUpArcgis: () => calls.push('map'), open: () => calls.push('open'), reset: () => calls.push('reset') })
  return () => null
})
const load = vi.fn(
  () => new Promise<never>((done, fail) => (code = { arrive: () => done({ default: Panel } as never), fail })),
)

beforeEach(() => {
  calls = []
  // The rest of the row is kept. `mockClear` forgets earlier calls but returns the same mock.
  panelTable.pipeTrace = { ...panelTable.pipeTrace, load: load.mockClear() }
  page = pageWithMap()
  // Overwrites the stub `loadPanel` that `pageWithMap` put there.
  Object.assign(page, panelLoader(page))
  app = createApp({
    setup() {
      provideMapPage(page)
      return () => h(PanelPlace, { name: 'pipeTrace' })
    },
  })
  app.mount(document.createElement('div'))
})
afterEach(() => app.unmount())

const open = () => page.withPanel('pipeTrace', (panel) => panel.open())

it('loads a panel when it is first called, hands it the map, and then makes the calls in order', async () => {
  expect(load).not.toHaveBeenCalled()
  const waiting = [open(), page.withPanel('pipeTrace', (panel) => panel.reset())]
  code.arrive()
  await Promise.all(waiting)
  expect(calls).toEqual(['map', 'open', 'reset'])

  // Not awaited: with the panel there and nothing loading, `withPanel` makes the call
  // synchronously.
  void open()
  expect(calls.slice(3)).toEqual(['open'])
  expect(load).toHaveBeenCalledOnce()
})

it('does not open a panel whose tool was ended while it loaded', async () => {
  const opening = open()
  // Raises `endedTools` while `open` waits, so the call is dropped, though the panel is still
  // mounted and gets its map.
  await page.reset()
  code.arrive()
  await opening
  expect(calls).toEqual(['map'])
})

it('says when the code does not come, and asks for it again at the next call', async () => {
  vi.spyOn(console, 'error').mockReturnValueOnce()
  const first = open()
  code.fail(new Error('offline'))
  // Fulfilled despite the failure, which the loader catches. It also forgets the failed attempt,
  // so the second call fetches anew.
  await first
  expect(toast).toHaveBeenCalledOnce()

  const second = open()
  code.arrive()
  await second
  expect(calls).toEqual(['map', 'open'])
})
