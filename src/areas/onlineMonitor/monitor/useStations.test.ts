/*
 * Drives useStations with a mocked facade whose answers the tests hold in hand, and reads what it
 * tells its surroundings through `filtered`. The first test follows badges and criteria through
 * the debounce, the second two loads that overlap.
 */
import { effectScope } from 'vue'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { FacilityRow } from '@/net/deviceIotService'
import { useStations } from './useStations'

/**
 * Hoisted, because vi.mock is moved above the imports and its factory needs `ask`.
 */
const ask = vi.hoisted(() => vi.fn<(force: boolean) => Promise<FacilityRow[]>>())
vi.mock('@/net/deviceIotFacade', () => ({ deviceIotFacade: { getCurrentUserFacilitysMonitorMin: ask } }))
vi.mock('@/net/deviceIotService', () => ({ deviceIotService: { getCollectionFacilityList: async () => [2] } }))

const row = (imei: string, facilityTypeName: 'WD' | 'RF') =>
  ({ imei, facilityId: Number(imei), facilityTypeName, itemTypeName: 'information', onlineState: 1 }) as FacilityRow
const rows = [row('1', 'WD'), row('2', 'RF')]

let shown: string[]
/**
 * Gives the watcher on the criteria an owner, as no component is mounted.
 */
const scope = effectScope()
const begin = () =>
  scope.run(() =>
    useStations({
      position: () => undefined,
      // Called after a badge or a criterion changes, not after a load, so the test reads queryList
      // after loading again.
      filtered: (stations) => void (shown = stations.map(({ imei }) => imei)),
      loaded: () => {},
    }),
  )!

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

test('a badge leaves out its stations and keeps its number; emptied criteria bring them back', async () => {
  ask.mockResolvedValue(rows)
  const { criteria, list, filterFacility, loadData, collectionsList } = begin()
  await loadData(true)
  expect(collectionsList.value.map(({ imei }) => imei)).toEqual(['2'])

  filterFacility('RFVisible')
  expect([shown, list.counts.RFVisible]).toEqual([['1'], 1])
  await loadData()
  expect(list.queryList).toHaveLength(1)

  // Matches the facilityTypeName of station 2, but its badge is still off, so nothing passes and
  // the counts, now taken from the result, fall to 0.
  criteria.name = 'rf'
  await vi.advanceTimersByTimeAsync(100)
  expect([shown, list.counts.RFVisible]).toEqual([[], 0])
  criteria.name = ''
  await vi.advanceTimersByTimeAsync(100)
  expect([shown, list.counts.RFVisible]).toEqual([['1', '2'], 1])
})

test('the later question counts, whatever answer comes last, and the badges are counted all the same', async () => {
  const answers: ((rows: FacilityRow[]) => void)[] = []
  ask.mockImplementation(() => new Promise((answer) => answers.push(answer)))
  const { list, loadData } = begin()
  // The second load does not ask for a count, yet the wish of the first is kept until an answer is
  // accepted. The empty answer to the first comes last and must change nothing.
  const [first, second] = [loadData(true), loadData(false, true)]
  answers[1]!(rows)
  answers[0]!([])
  await Promise.all([first, second])
  expect([list.deviceList.length, list.counts.WDVisible, list.loading]).toEqual([2, 1, false])
})
