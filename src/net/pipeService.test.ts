/*
 * Runs the assembled `pipeService` against a local back end and checks both directions: what a
 * call puts into the request, and what a reply turns into. A test sets the reply, calls a member,
 * then reads the recorded request through `sent` or checks the result. The reply, the token and
 * the list of dialogs are shared and set anew before each test. The current module is shared too
 * but is not reset, so tests that depend on it choose it themselves.
 */
import { afterAll, afterEach, beforeEach, describe, expect, test } from 'vitest'
import type { ModuleId } from '@/session/menu'
import { moduleRegistry } from '@/session/moduleRegistry'
import { shown } from '@/shell/dialogs'
import { startBackEnd } from './backEndForTests'

const backEnd = await startBackEnd()
afterAll(backEnd.stop)
/**
 * Imported with `await` so that these are asked for only once the back end runs; static imports
 * would be evaluated before it starts.
 */
const { default: deployment } = await import('@settings')
const { pipeService } = await import('./pipeService')
const { setToken } = await import('./requestLayer')

const inModule = (id: string) => moduleRegistry.setCurrentModule({ id: id as ModuleId, text: '' })
/**
 * The reply stands until the next one is set, so several requests in a row can get the same.
 */
const answers = (data: unknown) => backEnd.answers({ body: { success: true, data } })

/** What was sent last, in address and form. */
function sent() {
  const { url, body } = backEnd.last()
  // Values come back as text, and a parameter that was not sent reads as undefined. Where a name
  // stands twice, the form wins over the address, and the last over the earlier ones.
  return Object.fromEntries([...new URL(url, 'http://a').searchParams, ...new URLSearchParams(body)])
}

beforeEach(() => {
  setToken('T')
  answers([])
  shown.dialogs.length = 0
})

const near = { x: 1, y: 2, bufferDistance: 3 }
const group = (tableName: string) => ({ tableName, aliasName: '', features: [] })

describe('which charts are searched', () => {
  const members = {
    // The cast smuggles in a `connip` of the caller's, which must not reach the server: the module
    // alone decides.
    queryPipeByPoint: () => pipeService.queryPipeByPoint({ ...near, connip: 'mine' } as typeof near),
    queryFacilityByWKT: () => pipeService.queryFacilityByWKT('POLYGON ((0 0,1 1,0 1))'),
    queryPipeLineNearby: () => pipeService.queryPipeLineNearby(near),
    queryPipeLineByPoint: () => pipeService.queryPipeLineByPoint(near),
  }
  const withUnits = 'chart,gzgxchartTemp'
  // After the module, the columns follow the order of `members`; undefined means that no `connip`
  // is sent. In "gwdt" no member has a chart listed, and only `queryPipeByPoint` falls back to
  // "chart".
  test.each<[string, ...(string | undefined)[]]>([
    ['gwyxt', 'chart', 'chart', 'chart', 'chart'],
    ['problemPointCheck', 'chart', 'chart', undefined, undefined],
    ['unitJudge', withUnits, withUnits, withUnits, undefined],
    ['gwdt', 'chart', undefined, undefined, undefined],
  ])('%s', async (module, ...charts) => {
    inModule(module)
    const asked = []
    // One at a time, because `sent` knows only the latest request.
    for (const ask of Object.values(members)) {
      await ask()
      asked.push(sent().connip)
    }
    expect(asked).toEqual(charts)
  })
})

test('water mains are left out, and finding nothing is an answer', async () => {
  answers([group('GS_FNORTNLN_ZY')])
  expect(await pipeService.queryPipeByPoint(near)).toEqual([])
  // The same reply keeps its one group here, since the search for lines does not filter out mains.
  expect(await pipeService.queryPipeLineNearby(near)).toHaveLength(1)
  answers([group('PS_WELL_ZY'), group('GS_FNORTNLN_ZY'), group('PS_PIPE_ZY')])
  expect(await pipeService.queryFacilityByWKT('')).toEqual([group('PS_WELL_ZY'), group('PS_PIPE_ZY')])
  answers(null)
  expect(await pipeService.queryFacilityByWKT('')).toEqual([])
})

/**
 * `as const` keeps `change` the literal 3; a plain number would not fit the type of the request.
 */
const well = { objectId: 7, tableName: 'PS_WELL_ZY', change: 3 } as const
test.each([
  ['without data', { success: true, msg: '操作成功' }, () => pipeService.queryPipeByPoint(near), ''],
  ['without data', { success: true, msg: '操作成功' }, () => pipeService.saveIsRead({ id: 1, isRead: 1 }), ''],
  ['that does not call itself a success', { code: 200, data: {} }, () => pipeService.editPointAttribute(well), ''],
  [
    'that refuses',
    { success: false, msg: '井已锁定' },
    () => pipeService.queryPipeUsage({ wellId: 1, layer: '' }),
    '井已锁定',
  ],
])('a reply %s is a failure', async (_, body, ask, msg) => {
  backEnd.answers({ body })
  await expect(ask()).rejects.toMatchObject({ msg })
})

describe('what is sent', () => {
  afterEach(() => void (deployment.filingChecksToken = ''))

  test('the checks of a filing are read under a token of their own, where there is one', async () => {
    const query = { applyId: 1, pageNumber: 1, pageSize: 10 }
    await pipeService.getErrorLogs(query)
    expect(sent()).toEqual({ applyId: '1', pageNumber: '1', pageSize: '10', token: 'T' })
    deployment.filingChecksToken = 'service'
    await pipeService.getErrorLogs(query)
    // Looks at the raw address, because `sent` would hide a second `token`.
    expect(backEnd.last().url).not.toContain('token=T')
    expect(sent().token).toBe('service')
    expect(query).toEqual({ applyId: 1, pageNumber: 1, pageSize: 10 })
  })

  test('lists travel as JSON text', async () => {
    await pipeService.submitPipes({ confimLines: ['s1', 's2'], manageType: '市出资' })
    expect(sent()).toMatchObject({ usid: '["s1","s2"]', manageType: '市出资' })
    const line = {
      length: 5,
      usid: '',
      ds: 300,
      startUsid: '',
      endUsid: '',
      rings: [
        [1, 2],
        [3, 4],
      ],
    }
    // The type may be text or a number: "1" and 2 are both compared as numbers.
    await pipeService.submitExtraPipeLine({ type: '1', ...line })
    expect(sent()).toMatchObject({ facilityType: '管线', wkt: '[[1,2],[3,4]]' })
    await pipeService.submitExtraPipeLine({ type: 2, ...line })
    expect(sent().facilityType).toBe('沟渠')
  })

  // The caller passes `isTempChart` 1 both times, but it is sent on only in "unitJudge".
  test.each([
    ['unitJudge', '1'],
    ['gwyxt', undefined],
  ])('lines are deleted from the chart of %s', async (module, chart) => {
    inModule(module)
    const lines = { pipeIds: [7], canalIds: [], isTempChart: 1 }
    await pipeService.deletePipeList(lines)
    expect(sent()).toMatchObject({ pipeIds: '[7]', canalIds: '[]' })
    expect(sent().isTempChart).toBe(chart)
    backEnd.answers({ body: { success: false, msg: '管线已锁定' } })
    await expect(pipeService.deletePipeList(lines)).rejects.toMatchObject({ msg: '管线已锁定', shown: true })
    // Without an answer the lines may be gone all the same, so no dialog claims a failure, and the
    // list below still holds just the one from the refusal.
    backEnd.answers({ status: 504, body: '' })
    await expect(pipeService.deletePipeList(lines)).rejects.toMatchObject({ unanswered: true, shown: false })
    expect(shown.dialogs.map(({ message }) => message)).toEqual(['批量删除失败，请联系系统管理员'])
  })
})

test('a new report knows its number, wherever the server writes it', async () => {
  const area = { problemType: '', wkt: '', description: '' }
  // First the id stands beside the data, then inside it.
  backEnd.answers({ body: { success: true, id: 5 } })
  expect(await pipeService.createQuestionArea(area)).toEqual({ id: 5 })
  answers({ id: 6 })
  expect(await pipeService.createQuestionArea(area)).toEqual({ id: 6 })
})
