/*
 * Follows the way from a user's rights to his gauges, from settings to a period, and from readings
 * to rates. The session store, the facility model and the device service are mocked, so
 * `loadGauges` runs on small lists whose `imei` tells which call they came from. The other
 * functions get plain data, built by `set` and `row` from defaults and a few changes.
 */
import dayjs from 'dayjs'
import { beforeEach, expect, test, vi } from 'vitest'
import { evaluate, wholePercent } from './evaluation'
import { loadGauges, queryGauges, type Gauge } from './gauges'
import { periodOf } from './period'
import { defaultSettings, pipeLengthQuery, type Settings } from './settings'
import type { WaterLineStatRow } from './waterLineStatsService'

/**
 * Hoisted because `vi.mock` factories are moved above the imports and could not reach an ordinary
 * constant. The tests change this one object to become another user.
 */
const user = vi.hoisted(() => ({ rights: [] as unknown[], company: '', department: '' }))
vi.mock('@/session/userStore', () => ({
  userStore: {
    hasPermission: (right: unknown) => user.rights.includes(right),
    getTopOrg: () => ({ label: user.company }),
    getOrg: () => ({ label: user.department }),
    getDataRoles: () => [{ id: 21, name: '在线监测-中区-旧版' }],
  },
}))
vi.mock('@/areas/onlineMonitor', () => ({ facilityModel: { getFacility: (row: unknown) => row } }))
vi.mock('@/net/deviceIotFacade', () => {
  // Each list holds a plain gauge, a self-maintained one, and two that `loadGauges` must drop: one
  // for its "K" number, one for standing at a river.
  const list = async (name: unknown) =>
    [
      { imei: `${name}` },
      { imei: `${name} self`, information: { devOps: '自运维' } },
      { imei: 'K1' },
      { imei: 'river', information: { setupMethod: '河涌边' } },
    ].map((row) => ({ ...row, facilityTypeName: 'WD' }))
  return {
    deviceIotFacade: {
      getFacilityByDataRoleId: ({ dataRoleId }: { dataRoleId: number }) => list(dataRoleId),
      getCurrentUserFacilitysMonitor: () => list('own'),
    },
  }
})
beforeEach(() => void (user.rights = []))

const set = (changes: Partial<Settings> = {}) => ({ ...defaultSettings(), ...changes })
const imeis = (gauges?: Gauge[]) => gauges?.map(({ imei }) => imei)
const full = 'app-level-monitor-full'

// Headquarters and branch leaders get role 15 with the self-maintained gauges, and other staff the
// role named after their branch without them. The user of 东区 finds no such role, hence undefined.
// Without the full right the user's own list serves, and its historic half keeps the
// self-maintained gauge.
test.each([
  [[full, 'officer-special'], '公司本部', '营运部', ['15', '15 self'], ['3', '3 self']],
  [[full], '东区分公司', '分公司领导', ['15', '15 self'], []],
  [[full], '中区分公司', '巡查班', ['21'], []],
  [[full], '东区分公司', '巡查班', undefined, undefined],
  [[], '中区分公司', '巡查班', ['own'], ['own', 'own self']],
])('the gauges of somebody with %j in %s %s', async (rights, company, department, current, historic) => {
  Object.assign(user, { rights, company, department })
  // The mocked call for the historic list starts before the one for the current list, so its
  // result is in place on return although nobody awaits it.
  const lists = await loadGauges(vi.fn())
  expect([imeis(lists?.current), imeis(lists?.historic)]).toEqual([current, historic])
})

test('owner, area and period choose the gauges that are asked for', () => {
  const current = [
    { imei: 'a', subsidiary: '中区' },
    { imei: 'b', subsidiary: '东区', ownership: 'Lumeno' },
  ]
  const asked = (changes: Partial<Settings>, historic: Gauge[] = []) =>
    imeis(queryGauges({ current, historic }, set(changes), true))
  // The period lies before the cut-over, but with an empty historic list the current one steps in.
  expect(asked({})).toEqual(['a'])
  expect(asked({ vrekOps: false })).toEqual([])
  expect(asked({ swjOps: true, querySystem: ['分公司', '东区'] })).toEqual(['b'])
  expect(asked({}, [{ imei: 'old' }])).toEqual(['old'])
  expect(pipeLengthQuery(['污水系统', '石井污水集水区'])).toEqual({ filterType: 1, filterValue: '石井污' })
})

// The cases turn on borders: one end before September 2021 is enough for the cut-over, and a year
// counts from January even if November was chosen. April ends on day 31 as well. July 2026 is not
// over on the 15th, so that range is no history, and the yearly range stops at June.
test.each<[Partial<Settings>, object]>([
  [{ timeRangeItem: ['2021-08-31', '2021-09-01'] }, { isBeforeCutOver: true, text: '2021年08月31日至2021年09月01日' }],
  [{ timeRangeItem: ['2021-09-01', '2021-09-02'] }, { isBeforeCutOver: false, isHistory: false }],
  [
    { queryType: '2', timeRange1: '2021-04', timeRange2: '2021-04' },
    { end: '2021-04-31', isHistory: true },
  ],
  [
    { queryType: '2', timeRange1: '2021-09', timeRange2: '2026-07' },
    { isBeforeCutOver: false, isHistory: false },
  ],
  [
    { queryType: '3', timeRange1: '2021-11', timeRange2: '2021-11' },
    { isBeforeCutOver: true, text: '2021年至2021年(1~12月)' },
  ],
  [
    { queryType: '3', timeRange1: '2022-03', timeRange2: '2026-01' },
    { end: '2026-06-31', text: '2022年至2026年(1~06月)' },
  ],
])('the period of %j', (changes, period) => {
  expect(periodOf(set(changes), dayjs('2026-07-15'))).toMatchObject(period)
})

const row = (level: number | string, more: Partial<WaterLineStatRow> = {}): WaterLineStatRow => ({
  ...{ imei: 'a', ultrasoundWaterLine: level, diameter: '0.8', pipeLevel: '主干管', district2: '石井污水集水区' },
  ...more,
})

test.each([
  ['1', 1.19, 1.2],
  ['2', 0.81, 0.8],
  ['3', 0.59, 0.6],
] as const)('criterion %s is met by %f and not by %f', (queryMethod, meets, equal) => {
  const gauge: Gauge = { imei: 'a', waterLine: { itemTypeName: 'ultrasoundWaterLine', alarmHeight: 1.2 } }
  // The last row has neither a gauge nor a diameter, so it fails each criterion for lack of a
  // limit to compare with.
  const { valid } = evaluate(
    [row(meets), row(equal), row(meets, { imei: 'b', diameter: null })],
    [gauge],
    [],
    set({ queryMethod }),
  )
  expect(valid.map(({ matches }) => matches)).toEqual([true, false, false])
})

test('a silent gauge counts in no rate; a label is cut where the headline is rounded', () => {
  const result = evaluate([row(1), row('1.0'), row(0.5), row(0)], [], [], set())
  // Two of the three gauges with a level are full: 66.67% is rounded to 67 in the headline and cut
  // to 66 in the label.
  expect([wholePercent(result.totalPipeRate2), result.columns[0]!.label]).toEqual(['67%', '66%'])
  expect(result.summaryDetail[0]).toMatchObject({ onlineNum: 3, pipeNum: 4, onlineRate: '75.00%' })
  expect(evaluate([row(0)], [], [], set())).toMatchObject({ totalPipeRate2: NaN, totalPipeRate: 0 })
})

test('grades are weighted by their kilometres, each group by its own', () => {
  const inArea = (manageArea: string) => ({ subsidiary: '中区', manageArea })
  const rows = [
    row(1, inArea('片区十一')),
    row(1, inArea('片区二')),
    row(0.5, { ...inArea('片区二'), pipeLevel: undefined }),
    row(0.5, inArea('片区十')),
  ]
  const lengths = [{ district: '中区片区2', mainPipeLength: '10', secondPipeLength: 500, branchPipeLength: 30 }]
  const result = evaluate(rows, [], lengths, set({ fullPipeType: '2', querySystem: ['行政区', '天河区'] }))
  // Main pipes have two full gauges of three on 10 km, branch pipes none of one on 30 km. The 500
  // km of the middle grade stay out because no gauge stands there.
  expect(result.totalPipeRate).toBeCloseTo(((2 / 3) * 10) / 40)
  // 片区二 has one full gauge on 10 km and one that is not on 30 km, hence 10 / 40. The others have
  // no length row.
  expect(result.columns.map(({ name, label }) => `${name} ${label}`)).toEqual([
    '中区片区二 25%',
    '中区片区十 -',
    '中区片区十一 -',
  ])
})
