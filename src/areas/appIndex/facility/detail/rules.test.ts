/*
 * Checks what one-tap corrections, the return to a standard record and the drawing of a new line
 * produce. Entries come from the shared test features, so values that no case sets are their
 * defaults: number U1, object id 7 and, for points, the position (10, 20). Restorations are first
 * reduced to what travels, so an undefined field counts as absent there.
 */
import { describe, expect, test } from 'vitest'
import { tables, type FacilityEntry } from '../entries'
import { entry, onWire } from '../featuresForTests'
import { isInTempChart, lineProblem, lineRequest, newLineForm, tempLineRequest, type LineEnds } from './newLine'
import { quickEditsOf } from './quickEdits'
import { restorationOf, standardRecords } from './restore'

describe('quick edits', () => {
  const button = (of: FacilityEntry, name: string) =>
    quickEditsOf(of)
      .flat()
      .find(({ label }) => label === name)

  test.each([
    ['', '倒虹管', '倒虹管'],
    ['倒虹管', '倒虹管', ''],
    ['倒虹管', '涌边管', '涌边倒虹管'],
    ['涌边倒虹管', '涌边管', '倒虹管'],
  ])('the kind "%s" with a tap on %s becomes "%s"', (kind, tapped, pipeLineType) => {
    // Mode 5 is the size group, whose request also carries `pipeLineType`. Removing the only kind
    // must give an empty string: an undefined field would be left out of the request, and the
    // server would keep the old kind.
    expect(button(entry('pipe', { 截污管类型: kind }), tapped)?.edit).toEqual({ mode: 5, change: { pipeLineType } })
  })

  // Mode 4 changes type and table, mode 3 the category. Tapping 接驳井 on a connection clears it,
  // whereas the button of the current sort or well category exists but has no edit.
  test.each([
    [
      entry('well', { 窨井类别: '闸阀井' }),
      '暗接点',
      { mode: 4, change: { pipeType: '窨井', tableName: tables.well } },
    ],
    [entry('well'), '三通', { mode: 4, change: { pipeType: '三通', tableName: tables.tee } }],
    [entry('tee'), '检查井', { mode: 4, change: { pipeType: '检查井', tableName: tables.well } }],
    [entry('inlet', { 混接类型: '接驳井' }), '接驳井', { mode: 4, change: { pipeType: '' } }],
    [entry('pipePoint'), '管点接驳', { mode: 3, change: { pipeType: '接驳井' } }],
    [entry('well', { 管类: '雨水' }), '雨水', undefined],
    [entry('well', { 窨井类别: '泵井' }), '泵井', undefined],
  ])('tap %#', (of, name, edit) => expect(button(of, name)!.edit).toEqual(edit))
})

describe('back to the standard version', () => {
  const sent = (...given: Parameters<typeof restorationOf>) =>
    restorationOf(...given).map(({ request }) => onWire(request))

  test('only tables with records count, and later records overwrite earlier ones', () => {
    const answer = {
      chartLayer: ['x'],
      chartObjId: 7,
      PS_COMB_ZY: [],
      PS_WELL_ZY: [{ sort: 'a', x: '1' }, { sort: 'b' }],
    }
    // `sort` comes from the second record while `x` survives from the first, so records are merged
    // field by field.
    expect(standardRecords(answer)).toEqual([{ table: tables.well, record: { sort: 'b', x: '1' } }])
  })

  test('a pipe becomes the canal that it was, running the other way', () => {
    const pipe = entry('pipe', { 起点usid: 'A' })
    // The pipe starts at A and the standard at B, hence flow 1 in the same request that changes
    // the table.
    expect(sent(pipe, tables.canal, { width: '2', height: '1', start_usid: 'B' })).toMatchObject([
      { tableName: tables.pipe, change: 1, newLayer: tables.canal, width: '2', height: '1', flow: 1 },
    ])
    expect(sent(pipe, tables.pipe, { d_s: '500', start_usid: 'A' })).toMatchObject([
      { change: 2, height: '500', flow: 0 },
    ])
    // Nobody knows where it began.
    expect(sent(pipe, tables.pipe, { start_usid: '' })).toMatchObject([{ flow: 0 }])
    expect(sent(entry('pipe'), tables.pipe, { start_usid: 'A' })).toMatchObject([{ flow: 0 }])
  })

  test('a point is moved before it leaves its table, and only when it lies elsewhere', () => {
    // Both requests name the well table, so the move has to go out while the point is still stored
    // there.
    expect(sent(entry('well'), tables.inlet, { x: '11', y: '20' })).toMatchObject([
      { objectid: '7', tableName: tables.well, x: 11, y: 20 },
      { objectId: '7', tableName: tables.well, change: 1, newLayer: tables.inlet },
    ])
    // Positions are compared as numbers: "10.0" equals the 10 of the default well, so no move is
    // sent.
    expect(sent(entry('well'), tables.well, { x: '10.0', y: '20' })).toHaveLength(1)
    expect(sent(entry('well'), tables.well, {})).toHaveLength(1)
  })
})

describe('a new line', () => {
  const drawn: FacilityEntry = { ...entry('well', { 标识码: 'B' }, 'POINT (30 40)'), schame: 'gzgxchartTemp' }
  const ends: LineEnds = [drawn, entry('well')]
  const form = newLineForm()

  test('a pipe carries its diameter twice, a canal its two sizes', () => {
    // The line runs from the drawn well B at (30, 40) to the default well U1 at (10, 20).
    const along = { startUsid: 'B', sx: 30, sy: 40, endUsid: 'U1', ex: 10, ey: 20 }
    expect(lineRequest(ends, { ...form, width: '600' })).toMatchObject({
      ...along,
      tableName: tables.pipe,
      height: '600',
    })
    expect(lineRequest(ends, { ...form, kind: '沟渠', height: '0.8' })).toMatchObject({
      tableName: tables.canal,
      height: '0.8',
    })
  })

  test('only outside a unit’s own drawing does it need an owner', () => {
    expect([isInTempChart(ends, 'unitJudge'), isInTempChart(ends, 'gwyxt')]).toEqual([true, false])
    expect(lineProblem({ ...form, width: '' }, true)).toBe('请补充设施详情')
    expect(lineProblem(form, true)).toBeUndefined()
    expect(lineProblem(form, false)).toBe('请补充管理单位')
    expect(lineProblem({ ...form, manage: '其他权属单位' }, false)).toBe('请补充其他权属单位')
    expect(tempLineRequest(ends, form)).toMatchObject({ chartUsid: 'U1', chartLayer: tables.pipe })
    // `chartUsid` names the end outside the drawing, U1 above; with both ends drawn there is none.
    expect(tempLineRequest([drawn, drawn], form).chartUsid).toBeUndefined()
  })
})
