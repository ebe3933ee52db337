/*
 * The rules of the two ledgers are checked here: who may add, link and edit, what becomes of a
 * patrol photo on saving, how a newer answer merges into a shown entry, and how taps turn into
 * links, sums and a new entry. Small builders supply users, map answers and lines, and only the
 * ledger request is mocked.
 */
import { expect, it, vi } from 'vitest'
import { fixLedgerService, keepProgress, presentEntry, type ProjectFixOrder } from './fixLedgerService'
import { newEntry, rightsOf, saveOf, withPhoto, type OrderType } from './ledgers'
import { afterTap, linksOf, pipeDataOf, type Selected } from './links'

const rights = (orderType: OrderType, roles: string[], position = '') =>
  rightsOf(orderType, { hasRole: (code) => roles.includes(code), position })

it.each<[OrderType, string[], string, boolean[]]>([
  [1, [], '', [false, false, false, false]],
  [1, ['gcwx-ddb'], '', [false, false, false, true]],
  [1, ['xc-user'], '', [false, true, true, true]],
  [2, ['xc-user'], '', [false, false, false, false]],
  [2, [], '分公司/巡查员', [true, true, false, true]],
])('ledger %i for %j %s: add, link, edit unlinked, edit linked', (orderType, roles, position, expected) => {
  const { mayAdd, mayLink, mayEdit } = rights(orderType, roles, position)
  // `mayEdit` is asked with 0 and then 1 linked features, which gives the last two flags.
  // 'gcwx-ddb' needs a link to edit, while 'xc-user' in ledger 1 does not.
  expect([mayAdd, mayLink, ...[0, 1].map((rltPipeNum) => mayEdit({ orderType, rltPipeNum }))]).toEqual(expected)
})

it('narrows each ledger to its own repairs for the engineering department', () => {
  expect(rights(1, ['gcwx-ddb', 'gcwx-gcb']).defaultHandleMode).toBe('需要维修,大中修,小修,抢修抢险,无修复条件')
  expect(rights(2, ['gcwx-gcb']).defaultHandleMode).toBe('需要修复,外因无法修复')
})

// Only states 1 and -2 move on to 2, and only when the new id differs from the stored 'old'.
// Taking the photo away leaves -2 as it is.
it.each([
  [-2, 'new', 2],
  [1, 'new', 2],
  [-2, 'old', -2],
  [0, 'new', 0],
  [-2, undefined, -2],
])('a patrol photo in state %i with the photo %s is saved in state %i', (auditStatus, id, after) => {
  const photo = withPhoto({ imgId: 'old', imgFileId: 'old', auditStatus }, id ? { id, fileId: id } : undefined)
  const { patrolImgJson, ...rest } = saveOf({ orderType: 1, patrolImgList: [photo] })
  expect(JSON.parse(patrolImgJson!)).toEqual([{ imgId: id ?? '', imgFileId: id ?? '', auditStatus: after }])
  expect(rest).toEqual({ orderType: 1 })
})

// A null state overwrites the shown one in the merge, and the kept progress then fills it again.
// Project 'b' has no kept progress, so the state of 'a' must not be carried over to it.
it.each<[string, answered: object, now: Partial<ProjectFixOrder>]>([
  ['no project', {}, { projectId: 'a', projectName: 'A', projectFixState: '施工中' }],
  ['the same project', { projectId: 'a' }, { projectId: 'a', projectName: 'A', projectFixState: '施工中' }],
  ['no state', { projectFixState: null }, { projectId: 'a', projectName: 'A', projectFixState: '施工中' }],
  ['another project', { projectId: 'b', projectName: 'B' }, { projectId: 'b', projectName: 'B' }],
])('an entry of whose project the answer tells %s', async (_, answered, now) => {
  const shown: ProjectFixOrder = { id: 1, orderType: 1, projectId: 'a', projectName: 'A', projectFixState: '施工中' }
  keepProgress({ projectId: 'a', projectName: 'A', fixState: '施工中' })
  const records = [{ id: 1, orderType: 1 as const, ...answered }]
  vi.spyOn(fixLedgerService, 'getProjectFixOrder').mockResolvedValue({ records, totalPage: 1, totalRecord: 1 })
  expect(await presentEntry(shown)).toEqual({ id: 1, orderType: 1, ...now })
})

const answer = (tableName: string, ...cuuids: string[]) => ({
  tableName,
  aliasName: '',
  features: cuuids.map((value) => ({
    ...{ wkt: '', schame: 'default' as const, primaryField: value },
    fieldDetails: Object.entries({ cuuid: value, d_s: '600', spot: '1' }).map(([fieldName, value]) => ({
      key: '',
      fieldName,
      value,
    })),
  })),
})
const cuuids = (selection: Selected[]) => linksOf(selection).map(({ cuuid }) => cuuid)

it('lets the first answered feature decide, and selects nothing twice', () => {
  // The spout is dropped because its table cannot be linked, and the pipes come before the well
  // although the well was answered first.
  const first = afterTap([], [answer('PS_WELL_ZY', 'W'), answer('PS_SPOUT_ZY', 'O'), answer('PS_PIPE_ZY', 'a', 'b')])
  expect(cuuids(first)).toEqual(['a', 'b', 'W'])
  // 'b' is answered first and already selected, so it alone is taken back; 'a' stays although it
  // was answered too.
  expect(cuuids(afterTap(first, [answer('PS_PIPE_ZY', 'b', 'a')]))).toEqual(['a', 'W'])
  // 'c' comes first and is new, so the answer adds; 'a' is held already and is not doubled.
  expect(cuuids(afterTap(first, [answer('PS_PIPE_ZY', 'c', 'a')]))).toEqual(['a', 'b', 'c', 'W'])
})

it('sums lengths by kind and size, whole sizes first', () => {
  const line = (sort: string, width: number, length: number, height?: number) => ({
    layer: height ? 'PS_CANAL_ZY' : 'PS_PIPE_ZY',
    cuuid: '',
    wkt: '',
    sort,
    width,
    height,
    length,
  })
  const lines = [
    line('污水', 400, 1),
    line('雨水', 1.2, 5, 0.8),
    line('雨水', 800, 10.5),
    line('雨水', 300, 2),
    line('雨水', 800, 20),
    line('给水', 1, 1),
  ]
  // The two lines of 800 add up to 10.5 + 20 = 30.5. The canal's key '1.2,0.8' is no whole number
  // and so ranks last within its kind, and '给水' is not among the kinds that are summed.
  expect(pipeDataOf(lines).map(Object.values)).toEqual([
    ['雨水', '300', 2],
    ['雨水', '800', 30.5],
    ['雨水', '1.2,0.8', 5],
    ['污水', '400', 1],
  ])
})

it('begins a new entry from a tapped pipe and its area', () => {
  // The builder's `d_s` of '600' becomes the pipe size, its `spot` of '1' the reception, and the
  // first two characters of the area the company.
  const [pipe] = afterTap([], [answer('PS_PIPE_ZY', 'a')])
  const entry = newEntry(pipe!, { area: '中区片区2' }, { address: '泰城路', userName: '曹亮', time: 'T' })
  expect(entry).toMatchObject({ pipeSize: '600', company: '中区', roadName: '泰城路', facilityReceive: '管网已接收' })
})
