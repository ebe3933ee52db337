/*
 * Checks the plain functions behind the station list, without a component or a network: reading
 * rows, ordering, searching, swiping, map signs and lists of one state. Rows come from `gauge` and
 * mostly pass through stationOf before inOrder or passes sees them. facilitiesIn takes the rows as
 * they are, since it judges their `items`.
 */
import { describe, expect, test } from 'vitest'
import type { FacilityRow } from '@/net/deviceIotService'
import { anything, passes, type Criteria, type Kinds } from './criteria'
import { facilitiesIn, facilityStates } from './facilityStates'
import { alarmOf, inOrder, stationOf } from './stations'
import { signFor } from '@/areas/appIndex/monitoring/stationSigns'
import { isUncovered, stepAfter, type Step } from './swipes'

/**
 * An online, enabled gauge with a depth of 1, so that a test names only what differs. It has no
 * `items`, and for facilitiesIn that means no level at all.
 */
const gauge = (row: Partial<FacilityRow> = {}): FacilityRow => ({
  imei: '1',
  facilityTypeName: 'WD',
  onlineState: 1,
  isEnable: true,
  itemTypeName: 'ultrasoundWaterLine',
  dValue: 1,
  ...row,
})

// A level or signal of 0, or one that is no number, becomes '-', but a rainfall of 0 is a true
// reading and stays 0. Fractions get two digits: 7.304 is read as '7.30'.
test.each([
  [{ dValue: 1.5 }, { waterValue: '1.50', dValue: '1.50' }],
  [{ dValue: 0 }, { waterValue: '-' }],
  [{ dValue: '无' }, { waterValue: '-', deviceUpdateTime: '-' }],
  [{ itemTypeName: 'urbanWaterLine', dValue: 7.304 }, { urbanWaterValue: '7.30' }],
  [
    { itemTypeName: 'rainfall', dValue: 0, dValue3: 0 },
    { dValue: 0, dValue3: 0, dValue6: '-' },
  ],
  [{ itemTypeName: 'signalStrength', dValue: 0 }, { dValue: '-' }],
  [{ itemTypeName: 'information', oldName: '旧' }, { displayName: '旧' }],
  [{ imei: 'K0001' }, { unknownPoint: true }],
])('a row with %o is read as %o', (row, expected) => {
  expect(stationOf(gauge(row as Partial<FacilityRow>))).toMatchObject(expected)
})

test('the nearest come first, and without a place those in alarm', () => {
  // From 0,0 'far' is 500 away, since hypot(400, 300) = 500, 'alarm' about 800 and 'silent alarm'
  // about 900. A coordinate of 0 would count as no place, so x is 1 there.
  const rows = [
    gauge({ imei: 'nowhere' }),
    gauge({ imei: 'far', x: '400', y: '300' }),
    gauge({ imei: 'silent alarm', x: 1, y: 900, state: 2, onlineState: 0 }),
    gauge({ imei: 'alarm', x: 1, y: 800, state: 2 }),
  ]
  const order = (user?: { x: number; y: number }) =>
    inOrder(rows.map((row) => stationOf(row, user))).map(({ imei }) => imei)
  expect(order({ x: 0, y: 0 })).toEqual(['far', 'alarm', 'silent alarm', 'nowhere'])
  // All distances are now Infinity, and their difference is NaN, which hands over to the alarm and
  // then to being online. 'nowhere' and 'far' tie in everything and keep the order of the rows.
  expect(order()).toEqual(['alarm', 'nowhere', 'far', 'silent alarm'])
  expect(stationOf(rows[1]!, { x: 0, y: 0 }).nearByDistance).toBe(500)
  expect(alarmOf(stationOf(rows[2]!))).toBe(0)
})

describe('what the user looks for', () => {
  // 'low' has class 4 and is therefore found under '1' and '2'. 'full' is switched by WDVisible2
  // because of its ownership. 'silent' is offline, so no state finds it although its own is 0.
  // 'pressure' belongs to no kind and never passes.
  const stations = [
    gauge({ imei: 'low', name: 'a&B', district2: '石井污水集水区', checkPoint: 4, state: 0 }),
    gauge({ imei: 'full', state: 1, checkPoint: 3, ownership: 'Lumeno' }),
    gauge({ imei: 'silent', state: 0, onlineState: 0, checkPoint: 2 }),
    gauge({ imei: 'rain', facilityTypeName: 'RF', itemTypeName: 'rainfall' }),
    gauge({ imei: 'pressure', facilityTypeName: 'Pressure' }),
  ].map((row) => stationOf(row))

  test.each<[Partial<Criteria>, Partial<Kinds>, string[]]>([
    [{}, {}, ['low', 'full', 'silent', 'rain']],
    [{ name: 'A&b' }, {}, ['low']],
    [{ district: '石井污水' }, {}, ['low']],
    [{ state: '0' }, {}, ['low']],
    [{ are: '1' }, {}, ['low']],
    [{ are: '2' }, {}, ['low', 'silent']],
    [{ are: '3' }, {}, ['full']],
    [{}, { WDVisible: false }, ['full', 'rain']],
    [{}, { WDVisible2: false, RFVisible: false }, ['low', 'silent']],
  ])('%o without %o', (criteria, off, expected) => {
    const kinds = { WDVisible: true, WDVisible2: true, RFVisible: true, WGVisible: true, ...off }
    const found = stations.filter((each) => passes(each, { ...anything, ...criteria }, kinds))
    expect(found.map(({ imei }) => imei)).toEqual(expected)
  })
})

// The swipe must go beyond 30 pixels: -30 is still a tap, -31 uncovers. An uncovered row stays so
// until it is slid to the right.
test.each([
  { was: false, slid: -30, shows: false },
  { was: false, slid: -31, shows: true },
  { was: true, slid: -5, shows: true },
  { was: true, slid: 5, shows: false },
])('a row that was uncovered: $was, slid by $slid, shows its button: $shows', ({ was, slid, shows }) => {
  expect(isUncovered(was, slid)).toBe(shows)
})

// With heights 44, 200 and 480, a pull of 420 from step 0 ends at 464, nearest to 480, hence step
// 2. A pull of 20 ends at 64, nearest to step 0, yet still leads one step on. 5 pixels are within
// the wobble of 8.
test.each<[Step, number, Step]>([
  [0, 5, 0],
  [0, 20, 1],
  [0, 420, 2],
  [1, 20, 2],
  [2, 20, 2],
  [2, -20, 1],
  [2, -430, 0],
  [0, -20, 0],
])('a drawer at step %i, pulled by %i pixels, rests at %i', (step, pulled, next) => {
  expect(stepAfter(step, [44, 200, 480], pulled)).toBe(next)
})

test('a sign keeps type and state when it becomes a point, and comes back', () => {
  const point = signFor('img/mapLegend/facility/WD-02.svg', '1', false)
  expect(point).toMatchObject({ url: 'img/mapLegend/facility/point/WD-02.svg', width: '10px' })
  // This call and the next start from the address of the point, so the file name has to survive
  // the first change.
  expect(signFor(point.url, 'K0012', false).url).toBe('img/mapLegend/facility/point/vip/WD-02.svg')
  expect(signFor(point.url, '1', true)).toMatchObject({ url: 'img/mapLegend/facility/WD-02.svg', yoffset: 16 })
})

test('a list of one state holds each device once', () => {
  // With the margin of 0.01, warning begins above 1.49 and alarm above 1.99. A level of exactly
  // 1.49 is therefore in no list.
  const thresholds = { warningHeight: 1.5, alarmHeight: 2 }
  const level = (dValue: number) => ({ itemTypeName: 'ultrasoundWaterLine', dValue, ...thresholds })
  const dead = { itemTypeName: 'current', dValue: 0 }
  const devices = [
    gauge({ imei: 'normal', items: [level(1.2)] }),
    gauge({ imei: 'warning', items: [level(1.7)] }),
    gauge({ imei: 'alarm', items: [level(2.3), dead] }),
    gauge({ imei: 'on the threshold', items: [level(1.49)] }),
    gauge({ imei: 'short', onlineState: 0 }),
    gauge({ imei: 'cover', facilityTypeName: 'MHC', items: [{ itemTypeName: 'state', state: 1 }] }),
  ]
  const found = (type: string) =>
    facilityStates.map((state) => facilitiesIn(devices, type, state).map(({ imei }) => imei))
  // The lists stand in the order of facilityStates: warning, offline, alarm, normal. 'short' has
  // no thresholds, so only its onlineState can place it.
  expect(found('WD')).toEqual([['warning'], ['short'], ['alarm'], ['normal']])
  expect(found('MHC')).toEqual([[], [], ['cover'], []])
  expect(facilitiesIn(devices, 'WD', '')).toEqual([])
})
