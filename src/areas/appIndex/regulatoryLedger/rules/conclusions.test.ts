/*
 * Checks that the conclusion, the issues for the server and the photo marks follow from the
 * answers of a check list. Each test opens a record with the helpers from recordForTests, puts
 * answers on its items or wells, and compares the exact Chinese text. The record is changed in
 * place, so answers build up within a test, and concluded has to run again before the texts are
 * read. One test walks the drawn rows too, to tie the layout to the conclusion.
 */
import { expect, test } from 'vitest'
import { panelsOf } from '../layout'
import { valueIn, type FieldRow, type Sheet } from '../layout/rows'
import { wellRows } from '../layout/wellRows'
import type { WellGroup } from '../records'
import { regulationAdviceChange, waterMarkOf } from './conclusions'
import { generateIssuesData } from './issues'
import { answer, item, nearAndFar, open, unit, well } from './recordForTests'
import type { Version } from './versions'
import { activeWells } from './wells'
import type { WorkingRecord } from './workingRecord'

function concluded(log: WorkingRecord) {
  regulationAdviceChange(log)
  return [log.profile.problemsItem!, log.profile.adviceItem!].map((id) => item(log, id).value)
}

test.each([3, 4, 5] as const)('version %i without findings concludes with nothing, whatever was typed', (version) => {
  // One well has no reading. The other reads 1, which would count as too low, but isCancel 0 takes
  // it out of the active wells, so neither gives a line.
  const log = open(version, { wsWellRlt: [well('unmeasured'), well('gone', { isCancel: 0, nh: '1' })] })
  answer(log, log.profile.problemsItem!, '手写')
  expect(concluded(log)).toEqual(['无', '无'])
  expect(generateIssuesData(log)).toEqual([])
})

// Blocks without lines take no number: in the version 4 case nothing is wrong on site, so 违规排水行为
// is number 3. A count of '02' is written as 2处 and one left open as 0处. Item 2710 is on but gets
// no line of its own.
test.each<[Version, Record<number, string | boolean>, string]>([
  [
    5,
    { 2483: false, 2484: '已换人', 2660: true, 2710: true, 2712: true, 2713: '02' },
    '1.达标创建情况\n权属人信息未与备案一致-已换人；\n\n2.地面检查\n存在地面积水0处；\n\n3.雨水调蓄设施检查\n存在调蓄池淤积2处；\n',
  ],
  [
    4,
    { 1500: false, 1600: true, 1601: '1', 1720: true, 1721: '3', 1581: true },
    '1.基本信息问题\n排水运行图未与现场一致；\n\n2.单元内部存在的问题\n地面存在积水1处；\n\n3.违规排水行为\n向雨水口倾倒污水3处；\n\n4.接驳井存在的问题\n接驳井被覆盖；\n',
  ],
  [
    3,
    { 118: false, 119: '2', 97: false, 98: '已换人' },
    '1.单元内部存在的问题\n化粪池无清疏记录2处；\n\n2.监管现场存在的问题\n已换人；\n',
  ],
])('version %i concludes from %j', (version, answers, text) => {
  const log = open(version)
  for (const [id, value] of Object.entries(answers)) answer(log, Number(id), value)
  expect(concluded(log)).toEqual([text, '建议根据上述存在问题进行整改'])
})

test.each<[Version, WellGroup, object, string, string[]]>([
  [5, 'wsWellRlt', { nh: '3' }, '污水检测井氨氮浓度小于5mg/L', ['PWS004']],
  [
    5,
    'wsWellRlt',
    { nh: '50', mixedErrorInfo: '2' },
    '污水检测井氨氮浓度大于45mg/L，排水单元内部可能存在超标排放行为',
    [],
  ],
  [
    5,
    'hsWellRlt',
    { nh: '3', isSunnyWater: true, mixedErrorInfo: '1' },
    '合流检测井晴天氨氮浓度小于5mg/L，排水单元内部可能存在错混接情况',
    ['PHS004'],
  ],
  [5, 'hsWellRlt', { nh: '3', isPrivateOrMixed: true }, '合流检测井存在私接', ['PHS002']],
  [5, 'ysWellRlt', { nh: '6', isSunnyWater: true }, '晴天雨水井内有水流出且氨氮浓度大于5mg/L', ['PYS006', 'PYS005']],
  [4, 'wsWellRlt', { nh: '3' }, '污水接驳井氨氮浓度小于5mg/L', []],
  [4, 'ysWellRlt', { isWellDepositJam: true }, '雨水接驳井内部存在堵塞、淤积', ['PYS002']],
  [
    3,
    'wsWellRlt',
    { nh: '9', regWellRltNHMixedErrorImgs: [{ id: 'p' }] },
    '污水接驳井氨氮浓度小于10mg/L，排水单元内部可能存在错混接情况',
    [],
  ],
  [3, 'ysWellRlt', { isPrivateOrMixed: true }, '雨水接驳井存在私接混接1处', []],
])('version %i, %s with %j: %s', (version, group, entered, line, marks) => {
  const log = open(version, { [group]: [well('w')] })
  Object.assign(log[group][0]!, entered)
  // The text is one heading, one line and a closing line break. Cutting off the heading leaves the
  // line and an empty string, so a second finding would fail the test too.
  expect(String(concluded(log)[0]).split('\n').slice(1)).toEqual([`${line}；`, ''])
  // The marks listed with the version 3 cases are not compared.
  if (version > 3) expect(generateIssuesData(log).map(({ problemMark }) => problemMark)).toEqual(marks)
})

test.each([3, 4, 5] as const)('version %i concludes anew with every answer that counts', (version) => {
  const readings = { nh: '50', waterContent: '1' }
  const log = open(version, {
    ysWellRlt: [well('rain', readings)],
    wsWellRlt: [well('sewage', readings)],
    hsWellRlt: [well('combined', readings)],
  })
  const sheet: Sheet = { log, unit, view: false }
  // Collected anew on each call, because the rows drawn can depend on the answers given so far.
  const fields = () =>
    [
      ...panelsOf(sheet).flatMap(({ rows }) => rows()),
      ...activeWells(log).flatMap((placed) => wellRows(sheet, placed)),
    ].filter((row): row is FieldRow => 'holder' in row)
  const set = ({ holder, field }: FieldRow, value: unknown) => void Object.assign(holder, { [field]: value })
  function counts(row: FieldRow) {
    // The conclusion is written before the value is read. A row that shows the conclusion itself
    // therefore gets back the derived text, and the 7 put into it is overwritten, so it does not
    // count.
    const [before, value] = [concluded(log), valueIn(row)]
    set(row, row.as === 'switch' ? !value : '7')
    const after = concluded(log)
    set(row, value)
    return String(after) !== String(before)
  }
  const forgotten = () => fields().flatMap((row) => (counts(row) && !row.concludes ? row.label : []))
  expect(forgotten()).toEqual([])
  // Some answers count only while a switch above them is on, or off. The second pass reaches those
  // that the first state kept silent.
  for (const row of fields()) if (row.as === 'switch') set(row, !valueIn(row))
  expect(forgotten()).toEqual([])
})

test('each counted place is an issue of its own, unless its section has been pushed on', () => {
  const log = open(5)
  for (const id of [2480, 2482]) answer(log, id, false)
  answer(log, 2660, true)
  // The count comes before the answers of place 1, since a counter shows only as many groups as it
  // counts. Places start at 0, so 北门 belongs to the second.
  answer(log, 2661, '2')
  answer(log, 2662, '北门', 1)
  answer(log, 2663, nearAndFar('b'), 1)
  // Drops problemType, the first field, and joins the rest. Two spaces in a row mean that the
  // issue has no photos.
  const told = () => generateIssuesData(log).map((issue) => Object.values(issue).slice(1).join(' '))
  expect(told()).toEqual([
    '运行图情况|排水运行图是否与现场一致  排水运行图是否与现场一致：否 PYX001',
    '运行图情况|运行图是否上墙  运行图是否上墙：否 PYX002',
    '地面检查|是否存在地面积水  位置： PDM001',
    '地面检查|是否存在地面积水 bn,bf 位置：北门 PDM001',
  ])
  log.onlyViewModule = ['groundCheck']
  expect(told()).toHaveLength(2)
})

test('before version 5 only an item that reports a problem is written on its photos', () => {
  const [newest, older] = [open(5), open(4)]
  expect(waterMarkOf(newest, 'groundCheck', item(newest, 2660))).toEqual(['地面检查：', '存在地面积水'])
  expect(waterMarkOf(older, 'groundCheck', item(older, 1600))).toEqual([])
  answer(older, 1600, true)
  expect(waterMarkOf(older, 'groundCheck', item(older, 1600))).toEqual(['单元内部存在的问题:', '地面存在积水'])
})
