/*
 * Pins down how monitored stations become check-in points: which are merged, which are dropped and
 * which name they get. Plants, pumps and gauges are tested on plain lists, and the pump kind also
 * through its requests, with the service mocked.
 */
import { expect, test, vi } from 'vitest'
import { monitorStatService } from '@/net/monitorStatService'
import { RequestFailure } from '@/net/requestFailure'
import { gaugesAmong, plantsAmong, pointKinds, pumpsAmong } from './checkPoints'

// Stations are keyed by `district2`, so the two of 石井污 fall into one entry and three stations give
// two points.
test('a plant with several measuring stations is one point, named after its system', () => {
  const stations = ['石井污', '石井污', '猎德'].map((district2) => ({ district2, UnitsName: `${district2}的厂` }))
  expect(plantsAmong(stations).map(({ checkPoint, title }) => [checkPoint, title])).toEqual([
    ['石井污', '石井污的厂'],
    ['猎德', '猎德的厂'],
  ])
})

test('a pump station bears its name in the plans, where it has one', () => {
  // The second pump takes its planned name, the third has no plan and keeps its own, and the
  // sluice is no pump station. The planned first pump has no station, so it gives no point.
  const stations = ['临江猎德2号泵站', '猎德3号泵站', '猎德涌水闸'].map((name) => ({ name, district2: '猎德' }))
  const planned = [{ name: '猎德1号泵站' }, { name: '猎德2号泵站' }]
  expect(pumpsAmong(stations, planned).map(({ checkPoint }) => checkPoint)).toEqual(['猎德2号泵站', '猎德3号泵站'])
})

test('a system whose plan is refused keeps the monitored names, and the others their planned ones', async () => {
  const stations = ['石井污', '猎德'].map((district2) => ({ name: `临江${district2}2号泵站`, district2 }))
  vi.spyOn(monitorStatService, 'getCurrentUserFacilityMonitorByType').mockResolvedValue(stations as never)
  vi.spyOn(monitorStatService, 'getInfoBySewageName').mockImplementation(async ({ sewageName }) => {
    // Thrown on the repeated request too, so this system ends up with an empty plan while the
    // other is unaffected.
    if (sewageName === '石井污') throw new RequestFailure('没有该系统的规划')
    return { pumps: [{ name: '猎德2号泵站' }] }
  })
  const points = await pointKinds.pump.ask()
  expect(points.map(({ checkPoint }) => checkPoint)).toEqual(['临江石井污2号泵站', '猎德2号泵站'])
})

test('gauges are due where somebody assesses them and the user may check in', () => {
  // The index serves as `checkPoint`. Gauge 0 drops out for every role, because zero counts as not
  // assessed.
  const gauges = [0, 1, 2, 3].map((checkPoint) => ({
    name: `${checkPoint}号井`,
    facilityTypeName: 'WD',
    checkPoint,
    district2: '猎德集水区',
  })) as Parameters<typeof gaugesAmong>[0]
  const dueFor = (role: string) => gaugesAmong(gauges, (code) => code === role).map(({ checkPoint }) => checkPoint)
  expect(dueFor('checkpoint-leader')).toEqual(['1号井', '2号井'])
  expect(dueFor('checkpoint-worker')).toEqual(['1号井', '2号井', '3号井'])
  expect(dueFor('')).toEqual([])
})
