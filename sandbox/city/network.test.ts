/*
 * Checks what can be read from the network as the sandbox first sets it up: queries by point, area
 * and condition, traces with and against the flow, the standard library, and who owns the ground.
 * Features come from the queries or by number and are mostly compared through their joined
 * numbers, so a changed order fails as well as a missing feature. The expected values rest on the
 * seeded network and its seeded corrections.
 */
import { beforeEach, expect, test } from 'vitest'
import type { PipeFeatureGroup } from '../../src/net/pipeTypes'
import { resetSandbox } from '../state'
import type { Feature } from './features'
import { groupsOf, recordOf } from './fields'
import { featuresOf } from './network'
import { inside, near, where } from './queries'
import { downstream, drainsFrom, drainsNear, stretch, upstream } from './trace'
import { sliceAt } from './units'

beforeEach(resetSandbox)

const numbers = (features: Feature[] = []) => features.map(({ fields }) => fields.usid).join(' ')
/**
 * Looks a value up by its caption, not its column, and only in the first feature of the group.
 */
const valueOf = (group: PipeFeatureGroup | undefined, key: string) =>
  group?.features[0]?.fieldDetails.find((field) => field.key === key)?.value
const called = (usid: string) => featuresOf().find(({ fields }) => fields.usid === usid)!

test('a point query answers tables with wells first and lines last, and reads the captions that each table has', () => {
  const groups = groupsOf(near({ x: 42805, y: 30199 }, 3.5))
  expect(groups.map(({ aliasName }) => aliasName)).toEqual(['窨井', '雨水口', '排水管道'])
  const [well, inlet, pipe] = groups
  expect([valueOf(well, '管类'), valueOf(well, '窨井类别'), valueOf(well, 'x坐标')]).toEqual([
    '雨水',
    '检查井',
    '42805',
  ])
  // An empty text means that the inlet has the column without a value. `undefined` means that no
  // field carries that caption, because `sort` is called 类别 for an inlet and 管类 for a well.
  expect([valueOf(inlet, '类别'), valueOf(inlet, '混接类型'), valueOf(inlet, '管类')]).toEqual(['雨水', '', undefined])
  expect([valueOf(pipe, '标识码'), valueOf(pipe, '管径（毫米）'), valueOf(pipe, '管网长度')]).toEqual([
    'c4',
    '300',
    '6.00',
  ])
})

test('charts and farm facilities answer only those who ask for them', () => {
  const unit = 'POLYGON ((42770 30225, 42790 30225, 42790 30245, 42770 30245))'
  expect(numbers(inside(unit))).toBe('')
  expect(numbers(inside(unit, { connip: 'chart,gzgxchartTemp' }))).toBe('TW1 TW2 tw1')
  expect(numbers(near({ x: 42795, y: 30450 }, 5))).toBe('')
  expect(numbers(near({ x: 42795, y: 30450 }, 5, { nature: '农污' }))).toBe('V1')
  expect(inside('POLYGON EMPTY')).toEqual([])
})

test('an area holds lines that only pass through it, and a condition picks by columns', () => {
  // This ring repeats its first vertex at the end, while the one in the test above doesn't; both
  // forms must be read. No point is in the answer, so s1 and w1 are found by their course alone.
  expect(numbers(inside('POLYGON((42705 30180,42715 30180,42715 30190,42705 30190,42705 30180))'))).toBe('s1 w1')
  // Diameters are stored as texts, yet the condition gives 500 as a bare number and must still
  // match.
  expect(numbers(where("d_s = 500 and usid like 'm%'"))).toBe('m1 m2 m3 m4 m5 m6 m7')
})

test('water from the north reaches the pump well, and a dead end', () => {
  const trace = downstream(drainsNear({ x: 42820, y: 30380 }, 1))!
  expect(trace.pipeLineResult.map((way) => way.reduce((sum, { length }) => sum + length, 0))).toEqual([450, 390])
  // The point asked about, at y 30380, lies within this pipe, but the way counts the whole pipe
  // from 30394 to 30364.
  expect(trace.pipeLineResult[0]![0]).toEqual({ length: 30, startX: 42820, startY: 30394, endX: 42820, endY: 30364 })
  expect(trace.endPoint).toMatchObject([
    { layerId: '窨井', subtype: '泵井', usid: 'S13', errorEndPoint: '0' },
    { layerId: '窨井', usid: 'D2', x: 42940, y: 30124, errorEndPoint: '1' },
  ])
  expect(trace.showRecords).toHaveLength(17)
  expect(downstream(drainsFrom(called('JR1')))?.endPoint).toMatchObject([
    { layerId: '排放口（畅通）', errorEndPoint: '0' },
  ])
  // The pipe x1, which led from I1 to D1, is only in the log as a deletion. With nothing to
  // follow, the answer is `undefined` and not an empty trace.
  expect(downstream(drainsFrom(called('I1')))).toBeUndefined()
})

test('the area from which water comes reaches the units at its wells', () => {
  const { allBFExtent, pipeLineResult } = upstream(drainsNear({ x: 42805, y: 30184 }, 1))!
  expect(numbers(inside(allBFExtent))).toContain('JS1')
  // Ways lead with the flow, too: each ends in the pipe that was asked about.
  for (const way of pipeLineResult) expect(way.at(-1)).toMatchObject({ startX: 42790, endX: 42820 })
})

test('a stretch runs along the flow, never against it', () => {
  const [first, last] = [
    { x: 42700, y: 30184 },
    { x: 42820, y: 30185 },
  ]
  expect(numbers(stretch(first, last, 2)?.lines)).toBe('s1 s2 s3 s4')
  expect(numbers(stretch(first, last, 2)?.points)).toBe('S1 S2 S3 S4 S5')
  // The same two places in the other order find nothing, as s1 to s4 all run from the first to the
  // last.
  expect(stretch(last, first, 2)).toBeUndefined()
})

test('the standard library differs from the working chart where people have corrected it', () => {
  const standard = (usid: string) =>
    featuresOf('standard')
      .filter(({ fields }) => fields.usid === usid)
      .map(recordOf)
  expect(standard('M3')).toEqual([])
  expect(standard('C4')).toHaveLength(2)
  // The seeded correction of s4 turned it round and widened it from 500 to 600, so the library
  // still shows the old direction and size.
  expect(standard('s4')).toMatchObject([{ d_s: '500', start_usid: 'S5', end_usid: 'S4' }])
  // Coordinates are compared as texts because `recordOf` turns them into strings.
  expect(standard('S6')).toMatchObject([{ x: '42850', y: '30182.5' }])
})

test('ground belongs to a unit, a street or nobody', () => {
  expect(sliceAt({ x: 42790, y: 30220 })).toMatchObject({ name: '甲单元', zone: '片区2' })
  expect(sliceAt({ x: 42790, y: 30190 })?.road).toBe('市政道路')
  // Ground that is neither a unit's nor a street's gives `undefined`, so callers must expect no
  // slice at all.
  expect(sliceAt({ x: 42820, y: 30220 })).toBeUndefined()
})
