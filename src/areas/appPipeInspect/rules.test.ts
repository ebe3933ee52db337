/*
 * Calls the patrol, cleaning and relocation rules directly, without mounting a page. One small
 * pipe network, turned into flat records when the module loads, serves both the well lookup and
 * the work range cases. The other cases build their own input, so none waits for a result of
 * another.
 */
import { describe, expect, test } from 'vitest'
import type { PatrolAreaTask } from '@/net/patrolService'
import type { PipeFeatureGroup } from '@/net/pipeTypes'
import { hasEnded } from './clean/cleanSubjectDict'
import { dotNumFixed, fieldAt } from './inspectionUtils'
import { handleQueryFacility } from './map/patrolFacilityQuery'
import { applyZoomRule, layersNamedIn } from './map/pipeLayers'
import { along, corridor, createWorkRange, waterOf } from './map/workRange'
import { createDialogStack } from './page/dialogStack'
import { carsCalled, getTaskDetail, reachOf, startFault, startFields } from './patrol/patrolRules'
import { reportRows } from './records/reportRows'
import { hasProblem, progressText } from './relocation/patrolRecord'
import { pipeAtWell } from './report/connectPipe'

/**
 * Builds a server answer from pairs of shape and fields. Every `key` is blank, so a value can be
 * found only through its `fieldName`.
 */
const group = (tableName: string, ...features: [wkt: string, fields: Record<string, string>][]): PipeFeatureGroup => ({
  tableName,
  aliasName: '',
  features: features.map(([wkt, fields]) => ({
    wkt,
    schame: 'default',
    primaryField: '',
    fieldDetails: Object.entries(fields).map(([fieldName, value]) => ({ key: '', fieldName, value })),
  })),
})

/**
 * A chain from A at (0,0) over B at (30,0) to C at (30,40): `main` starts at the well, `branch`
 * touches only the far end of `main`. The cast vouches for the first record alone, hence the `!`
 * on the other two.
 */
const [well, main, branch] = handleQueryFacility([
  group('PS_WELL_ZY', ['POINT (0 0)', { usid: 'A', sort: '雨水' }]),
  group(
    'PS_PIPE_ZY',
    ['LINESTRING (0 0,30 0)', { usid: 'a', start_usid: 'A', end_usid: 'B' }],
    ['LINESTRING (30 0,30 40)', { usid: 'b', start_usid: 'B', end_usid: 'C' }],
  ),
]) as [ReturnType<typeof handleQueryFacility>[0], ...ReturnType<typeof handleQueryFacility>]

describe('facilities', () => {
  test('an answer becomes flat records, and a broken shape costs only its own place', () => {
    const records = handleQueryFacility([
      group('PS_SPOUT_ZY', ['POINT (1 1)', {}]),
      group('PS_WELL_ZY', ['POINT (3 4)', { sort: '雨水', usid: 'R1' }], ['nonsense', { sort: '合流', x: '9' }]),
      group('PS_PIPE_ZY', ['LINESTRING (0 0,10 10,20 0)', { sort: '雨污合流', start_usid: 'M1' }]),
    ])
    // Four features give three records, as the spout without fields is left out. The unreadable
    // shape has no x although a field says 9, so a place comes from the shape alone. The pipe lies
    // at (5,5), the middle of its first stretch, not of the whole line.
    expect(records).toMatchObject([
      { x: 3, y: 4, type: 'rain', facilityType: '雨水井', wellName: '窨井', facilityUsid: 'R1' },
      { x: undefined, type: 'normal', facilityType: undefined },
      { x: 5, y: 5, facilityType: '合流管', startUsid: 'M1' },
    ])
    expect(handleQueryFacility(null)).toEqual([])
  })

  // The well itself is skipped. With `branch` in front the answer is 'apart', even though `main`
  // behind it does join the well; undefined means that there was no pipe at all.
  test('only the first pipe under the finger is judged', () => {
    expect(pipeAtWell([well, main!, branch!], well)).toBe(main)
    expect(pipeAtWell([branch!, main!], well)).toBe('apart')
    expect(pipeAtWell([well], well)).toBeUndefined()
  })

  // `branch` begins on the end of the drawn line but runs 40 away from it, so touching the
  // corridor is not enough. Removal passes over `branch`, which is not in the range, takes `main`,
  // and stops before the well.
  test('a drawn line takes what lies along it, once, and no side branch', () => {
    const range = createWorkRange()
    const found = along(corridor({ x: 0, y: 0 }, { x: 30, y: 0 }, 3), [well, main!, branch!])
    range.add(found)
    range.add(found)
    expect(range.usids()).toEqual(['A', 'a'])
    range.removeFirstOf([branch!, main!, well])
    expect(range.usids()).toEqual(['A'])
    expect(['雨水篦子', '污水管', '合流井', '沟渠/箱涵'].map(waterOf)).toEqual(['rain', 'dirty', 'mix', undefined])
  })
})

describe('layers', () => {
  // A key need not equal the layer's id: 'standardPipeLayer' finds 'pipeLayer'.
  test('are asked for by their keys', () => {
    expect(layersNamedIn('editPipeLayer,markerLayer').map(({ id }) => id)).toEqual(['editPipeLayer', 'markerLayer'])
    expect(layersNamedIn('standardPipeLayer')).toMatchObject([{ id: 'pipeLayer', index: 12 }])
    expect(layersNamedIn('')).toEqual([])
  })

  // Columns are zoom level, permission, whether the layer shows, and which sublayers are on. At
  // level 7 sublayer 1 is switched on although the layer stays hidden, so permission governs the
  // layer and not its sublayers. Levels 6 and 15 hide it even when permitted.
  test.each([
    [6, true, false, []],
    [7, false, false, [1]],
    [9, true, true, [2]],
    [10, true, true, [4]],
    [14, true, true, [5]],
    [15, true, false, []],
  ])('the edit layer at level %i', (level, mayShow, visible, positions) => {
    // All six start hidden, so a position in the result was switched on by the rule.
    const items = Array.from({ length: 6 }, () => ({ visible: false }))
    const layer = { visible: false, allSublayers: { items } }
    applyZoomRule(layer as never, level, mayShow)
    expect([layer.visible, items.flatMap((one, at) => (one.visible ? at : []))]).toEqual([visible, positions])
  })
})

describe('a patrol', () => {
  test("a task's view has the id of its area", () => {
    const patrolArea = {
      id: 7,
      tags: [{ tag: '学校' }, { tag: '低洼' }],
      patrolAreaKeyNodeNumber: 4,
      auth: { company: '中' },
    }
    // The area's company wins over the task's own, and the task's id survives only as `taskId`.
    const view = getTaskDetail({ id: 1, taskId: 1, company: '东', patrolArea } as unknown as PatrolAreaTask)
    expect(view).toMatchObject({ id: 7, taskId: 1, company: '中', tags: '学校,低洼', patrolAreaKeyNodeNumber: 4 })
  })

  // With y equal, the distance is the difference in x: 100.9 is near, 101 is far. A coordinate of
  // 0 or empty text counts as not located, rather than as very far away.
  test.each([
    [1100.9, 'near'],
    [1101, 'far'],
    [0, 'unknown'],
    ['', 'unknown'],
  ] as const)('a phone at x = %s is %s', (x, reach) => {
    expect(reachOf({ x: 1000, y: 500 }, { x, y: 500 })).toBe(reach)
  })

  // Faults come one at a time, the mode before the head count. Cars still ticked in the form are
  // not sent for a patrol on foot, and a plate is found by any part of it in either case.
  test('starts with a mode and people, and with cars only by car', () => {
    const form = { runType: '', dispatchedUserNumber: '', lstCarId: [1, 2] }
    expect(startFault(form)).toBe('请选择巡视方式')
    expect(startFault({ ...form, runType: '人巡' })).toBe('请输入出勤人数')
    expect(['人巡', '车巡'].map((runType) => startFields({ ...form, runType }).lstCarId)).toEqual(['', '1,2'])
    expect(carsCalled([{ id: 1, carNumber: '粤A1B23' }], '1b')).toHaveLength(1)
  })
})

test("a tool's panel takes the place of all others, and a detail gives way to its list", () => {
  const stack = createDialogStack()
  const heard: string[] = []
  for (const name of ['tasks', 'detail', 'ledger']) {
    stack.register(name, { opened: () => heard.push(`+${name}`), closed: () => heard.push(`-${name}`) })
  }
  // Opening a detail leaves its list open beneath, so closing the detail fires no second '+tasks'.
  stack.toggle('tasks')
  stack.open('detail')
  stack.close()
  expect(stack.top()).toBe('tasks')
  stack.toggle('ledger')
  stack.toggle('ledger')
  // '-tasks' comes before '+ledger': the old panel is closed before the new one opens. The second
  // toggle of the ledger closes it.
  expect(heard).toEqual(['+tasks', '+detail', '-detail', '-tasks', '+ledger', '-ledger'])
})

test('records read as they should', () => {
  // Cuts off the first eight rows and the last two, leaving what the type adds between them.
  const extra = (type: string) =>
    reportRows(type)
      .slice(8, -2)
      .map(({ label }) => label)
  expect(['错混接', '外水', '占压'].map(extra)).toEqual([['错混接类型', '责任单位'], ['外水类型', '水量(万吨/日)'], []])
  // Underscores separate the steps of the path, and a null on the way yields undefined instead of
  // throwing.
  expect([fieldAt({ a: { b: 1 } }, 'a_b'), fieldAt({ a: null }, 'a_b')]).toEqual([1, undefined])
  // Only a number with more than two decimals becomes text; 0 is a value, not a gap.
  expect([0, null, 2.5, 3.14159, 'x.yzw'].map((value) => dotNumFixed(value))).toEqual([0, '-', 2.5, '3.14', 'x.yzw'])
  expect(['', '无', '渗水'].map((problemSituation) => hasProblem({ problemSituation }))).toEqual([false, false, true])
  expect(progressText({ migrationProgress: 0 })).toBe('已完成 -%')
})

// A missing or empty status counts as still running, and so does a rejected task.
test('a cleaning task runs until it goes to its review, whatever the server calls it meanwhile', () => {
  for (const status of ['待清疏', '不通过', '不达标', '清疏中', '', undefined]) expect(hasEnded(status)).toBe(false)
  for (const status of ['待审核', '已通过', '已达标']) expect(hasEnded(status)).toBe(true)
})
