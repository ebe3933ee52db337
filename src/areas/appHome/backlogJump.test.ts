/*
 * Drives jump with fake timers and a stubbed openEntry, and watches the toasts and the call that
 * reaches the map page. No hook takes the map out of mapStore again, so the test without a map has
 * to run before the one that sets it up.
 */
import type { HomeMenuEntry } from '@/session/menu'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { mapStore, type MapObjects } from '@/map/mapStore'
import { shown } from '@/shell/dialogs'
import { endJump, jump } from './backlogJump'
import { vmRegistry } from '@/session/vmRegistry'

vi.mock('@/session/openEntry', () => ({ openEntry: () => Promise.resolve(true) }))

const entry: HomeMenuEntry = { id: 'unitJudge', text: '排水管理', link: 'appIndex' }
const toLedger = () => jump(entry, { module: 'unitJudge', view: 'showRegulatoryLedger' })
const showRegulatoryLedger = vi.fn()

beforeEach(() => {
  vi.useFakeTimers()
  shown.toasts = []
  showRegulatoryLedger.mockReset()
  vmRegistry.vm.appIndex = { showRegulatoryLedger, showSewerage: () => {} }
})
afterEach(() => vi.useRealTimers())

test('a map that does not come ends the jump in words', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  void toLedger()
  // Exactly the patience of showOnMap: the wait then wins the race without a map, and jump shows
  // the error it throws.
  await vi.advanceTimersByTimeAsync(30_000)
  expect(shown.toasts).toMatchObject([{ text: '地图没有打开，请返回后重试' }])
})

test('the map page shows the work a second after its map is there', async () => {
  void toLedger()
  await vi.advanceTimersByTimeAsync(5000)
  expect(shown.toasts).toMatchObject([{ text: '页面跳转中，请稍候' }])
  mapStore.setUpArcgis({} as MapObjects)
  // One millisecond short of the pause after the map's arrival, so the next step proves its
  // length.
  await vi.advanceTimersByTimeAsync(999)
  expect(showRegulatoryLedger).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(1)
  expect(showRegulatoryLedger).toHaveBeenCalledOnce()
  expect(shown.toasts).toEqual([])
})

test('who has gone back meanwhile is not called to the map again', async () => {
  void toLedger()
  await vi.advanceTimersByTimeAsync(500)
  endJump()
  expect(shown.toasts).toEqual([])
  await vi.advanceTimersByTimeAsync(5000)
  expect(showRegulatoryLedger).not.toHaveBeenCalled()
})
