/*
 * Pins down the rules of declarations from the form to the lists: what a draft must hold, how it
 * is sent, how an edit is described, and how audits, filters and groups are read. The cases run
 * the real functions on small made-up data, and only `saveProject` is replaced by a mock. Two
 * fixtures are shared: `users`, whose order matters, and `filled`, which gives a draft that passes
 * the checks until a case changes it.
 */
import { expect, test, vi } from 'vitest'
import { firstFault } from '@/components/form/formRows'
import { failureText } from '@/net/requestFailure'
import {
  safeProdService,
  type DeclarationInfo,
  type DeclarationRow,
  type DeclareChildType,
  type InfoType,
} from '@/net/safeProdService'
import { newestOnTop } from '../listing'
import { isOver, stepsOf } from './detail/timeline'
import { draftOf, newDraft, noArea, storedPersons, type Draft } from './form/draft'
import { checks, records, updateContent } from './form/rules'
import { createDeclarationSaver } from './form/saving'
import { isFresh, isUntouched } from './lists/editWindow'
import { classRows, labelRow, noFilters, queryOf } from './lists/filters'
import { byCompany, chooseKind } from './lists/ledger'
import { numberText } from './objectClasses'

/**
 * Deliberately not in ascending order, so that a result in list order differs from one in numeric
 * order.
 */
const users = ['7', '3', '5'].map((code) => ({ code, label: `用户${code}` }))

/**
 * Every field first gets '3', which is also the code of an offered user; then the fields that need
 * a date, a list or a gate type are set properly. `change` comes last so that a case can override
 * any of them.
 */
const filled = (change: Partial<Draft> = {}): Draft => ({
  ...(Object.fromEntries(Object.keys(newDraft()).map((field) => [field, '3'])) as unknown as Draft),
  projectStartTime: '2026-05-02',
  projectEndTime: '2026-05-02',
  gateStationType: 1,
  dutyPerson: ['5', '7'],
  pipeMaintUser: ['5'],
  dutyPersonList: [{ dutyPersonContact: '139', dutyPerson: '5' }],
  ...change,
})

// The last column is the first fault, or undefined for a draft that passes. The limits count:
// equal dates and 24 shifts pass, 25 does not, and '2.0' is refused although its value is whole. A
// status of '0' is filled in, but spaces alone are blank. Where two fields are empty, the one
// checked earlier is named.
test.each<[InfoType, Partial<Draft>, string | undefined]>([
  [1, {}, undefined],
  [1, { currentStatus: '0' }, undefined],
  [1, { projectEndTime: '2026-05-01' }, '结束时间不能早于开始时间'],
  [1, { ownerUnitHeadContact: '  ', currentStatus: '' }, '请填写业主方负责人联系方式'],
  [2, { checkTimes: '24', pumpType: 0 }, undefined],
  [2, { checkTimes: '25' }, '值班班次不能大于24'],
  [2, { checkTimes: '2.0' }, '值班班次为整数'],
  [2, { checkTimes: '', pumpAddress: '' }, '请填写值班班次'],
  [3, { gateStationOutUnit: '' }, undefined],
  [3, { gateStationOutUnit: '', gateStationType: 2 }, '请填写闸站外委运营单位'],
  [4, { areaId: noArea, areaPerson: '', areaContact: '' }, undefined],
  [4, { areaPerson: '' }, '请选择片长'],
  [4, { pipeMaintUser: [] }, '请选择值班人员'],
])('class %i with %j: %s', (infoType, change, fault) => {
  expect(firstFault(checks[infoType], filled(change))).toBe(fault)
})

// The first status belongs to 信息申报, so only the later ones count for the audit. With [1, 1, 0] the
// second audit of the same name is still open, which makes the whole not over.
test.each([
  ['is open', [1, 0], false],
  ['is done', [1, 1], true],
  ['is open again after a correction', [1, 1, 0], false],
  ['is not known', [], false],
])('an audit that %s', (_, statuses, isDone) => {
  const names = ['信息申报', '分公司审核', '分公司审核']
  const process = statuses.map((auditStatus, id) => ({ id, auditStatus, processName: names[id]! }))
  expect(isOver(process, '分公司审核')).toBe(isDone)
})

test('persons go out in the order of the list, a gate’s as JSON, and "无" without a value', () => {
  // The draft holds 5 before 7, but the list of users has 7 first, so '7,5' goes out.
  expect(records[2](filled(), users).dutyPerson).toBe('7,5')
  // The texts are compared literally, so the order of the keys matters too: the fixture names the
  // contact first, the record must name the person first.
  expect(records[3](filled()).dutyPersonList).toBe('[{"dutyPerson":"5","dutyPersonContact":"139"}]')
  expect(records[4](filled({ areaId: noArea }), users)).toMatchObject({ areaId: undefined, areaPerson: '3' })
})

// Each case gives a stored declaration, the change to its draft and the expected names. Stored ids
// may be numbers or text, single, joined or in a list; none of that may count as a change.
test.each<[InfoType, DeclarationInfo, Partial<Draft>, string]>([
  [
    1,
    { ownerUnitHead: 3, projectStartTime: '2026-05-02', projectEndTime: '2026-05-02' },
    { ownerUnitHeadContact: '139' },
    '业主方负责人联系方式',
  ],
  [
    2,
    { pumpName: '甲', dutyPerson: '5,7' },
    { pumpName: '乙', checkTimes: '9', dutyPerson: ['5'] },
    '泵站名称,值班人员',
  ],
  [
    3,
    { gateStationType: 2, companyHead: '3', dutyPersonList: [{ dutyPersonCustom: '罗', dutyPersonContact: '1' }] },
    { ownerUnitHead: '5', companyId: 300 },
    '所属分公司,分公司负责人',
  ],
  [
    3,
    { dutyPersonList: [{ dutyPerson: 5, dutyPersonContact: '1' }] },
    { gateStationName: '甲', dutyPersonList: [{ dutyPerson: '5', dutyPersonContact: '1' }] },
    '闸站名称',
  ],
  [4, { teamLeaderId: '3', teamMember: ['5', '7'] }, { pipeMaintUser: ['7'] }, '值班人员'],
])('an edit of class %i names what changed, and only that', (infoType, stored, change, names) => {
  // `storedPersons` must be spread last, because `draftOf` leaves the choices of persons empty.
  const draft = { ...draftOf(stored), ...storedPersons(stored, users) }
  // Guards against false reports: a draft that nobody has touched must yield no names at all.
  expect(updateContent(infoType, records[infoType](draft, users), stored)).toBeUndefined()
  expect(updateContent(infoType, records[infoType]({ ...draft, ...change }, users), stored)).toBe(names)
})

// A reply counts as filed only if it brings an id. A message inside `data` is a refusal even
// beside `success: true`, and it wins over the outer `msg`; with no message, the fallback text is
// told.
test.each([
  [{ data: { id: 8 } }, 8],
  [{ success: true, data: { msg: '工程名称重复' } }, '工程名称重复'],
  [{ success: false, msg: '申报失败', data: { msg: '工程名称重复' } }, '工程名称重复'],
  [{ success: false, msg: '您没有申报权限' }, '您没有申报权限'],
  [{ success: true }, '请重试'],
])('the reply %j to a new declaration tells %s', async (reply, told) => {
  vi.spyOn(safeProdService, 'saveProject').mockResolvedValueOnce(reply)
  // The catch turns a rejection into its text, so that an id and a refusal can be compared in the
  // same way.
  const answer = createDeclarationSaver()(1, filled(), users).catch((error: unknown) => failureText(error, '请重试'))
  expect(await answer).toBe(told)
})

test('stored persons who are not offered have to be chosen anew', () => {
  const persons = storedPersons({ pumpHeadPerson: 99, dutyPerson: [3, 99] }, users)
  // 99 is not among the users: a single choice becomes empty, while a list loses just that id. The
  // number 3 comes back as '3', the code in the list.
  expect(persons).toMatchObject({ pumpHeadPerson: '', dutyPerson: ['3'] })
})

test('the edit window is open for less than ten minutes, until the audit moves on', () => {
  const row = { id: 1, createTime: '', createTimeStamp: 1000 } as DeclarationRow
  // Created at 1000 ms, the row is 599,999 ms old in the first case and exactly 600,000 in the
  // second, which is already too late. With 5 as second argument it is refused after 1 ms.
  expect([isFresh(row, 1, 600_999), isFresh(row, 1, 601_000), isFresh(row, 5, 1001)]).toEqual([true, false, false])
  const process = (...states: number[]) => states.map((auditStatus, id) => ({ id, processName: '', auditStatus }))
  const processes = [process(1, 0), process(1, 1), process(1, 1, 0), process()]
  expect(processes.map(isUntouched)).toEqual([true, false, false, false])
})

test('the kinds are never empty and keep the order of choosing', () => {
  const after = (...taps: DeclareChildType[]) => taps.reduce(chooseKind, chooseKind([]))
  // Tapping a chosen kind again removes it, unless it is the only one left: 2, 3, 2 leaves [3],
  // but 2, 2 keeps [2].
  expect([after(2), after(2, 2), after(2, 3, 1), after(2, 3, 2)]).toEqual([[2], [2], [2, 3, 1], [3]])
})

// The sheet's own empty field is sent as '', and the pump name stays although class 4 has no row
// for it here. The labels [2, 0] leave in ascending order as '0,2'.
test('a request holds the fields of its sheet, and what another kind has left in force', () => {
  const filters = { ...noFilters(), pumpName: '猎德', labelSelect: [2, 0] }
  const sent = queryOf(filters, [...classRows[4], labelRow])
  expect(sent).toEqual({ workTeamName: '', pumpName: '猎德', labelSelect: '0,2' })
})

test('rings are grouped by short name, without the head office', () => {
  const names = ['公司本部', '中区分公司', '大型排水设施管理中心', '中区分公司']
  // `indexOf` finds the first match, so both rows of 中区分公司 get id 1 and fall into one group.
  const rows = names.map((companyName) => ({ companyName, companyId: names.indexOf(companyName) }))
  expect(byCompany(rows).map(([name, own]) => `${name}${own.length}`)).toEqual(['中区2', '大排1'])
  // The company id is given as text while the rows hold numbers, and the two must still match.
  expect(byCompany(rows, '2').map(([name]) => name)).toEqual(['大排'])
})

test('the time line names the creator once, and shows only decided results', () => {
  const steps = stepsOf([undefined, 2, 0, 1].map((auditResult, id) => ({ id, processName: '', auditResult })))
  // Joins the label of the first line with the result in the second. Undecided steps, with
  // undefined or 0, therefore show the label alone.
  expect(steps.map(({ lines }) => lines![0]![0] + lines![1]![1])).toEqual([
    '创建人',
    '处理人不通过',
    '处理人',
    '处理人通过',
  ])
})

test('numbers have six digits, and a page has its newest row on top', () => {
  // Short numbers are padded with zeros; of a longer one, only the last six digits remain.
  expect([numberText(42), numberText(1234567)]).toEqual(['编号:000042', '编号:234567'])
  // The row without a time must end up below the dated ones.
  const records = [{ at: '2026-01-02 09:00:00' }, { at: '' }, { at: '2026-01-02 10:00:00' }]
  expect(newestOnTop({ records }, 'at').records).toEqual([records[2], records[0], records[1]])
})
