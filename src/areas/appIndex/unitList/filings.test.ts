/*
 * Fixes the rules for filings in tables of cases: order and counts of the list, buttons by role
 * and state, the decisions and opinions sent, and the edits that mark a connection. `filing`
 * builds the records, so each case names only the fields on which its result depends.
 */
import { describe, expect, it } from 'vitest'
import type { UnitFilingRecord } from '@/net/pipeService'
import { assigneeQuery, confirmation, prepareOpinion } from './decisions'
import { assignable, barOf, filterTable, Role, roleOf } from './filings'
import { attributeEdit, isConnected, type ConnectPointCandidate } from './marking'

const filing = (auditStatus: number, more: Partial<UnitFilingRecord> = {}) => ({
  id: 1,
  applyNo: 'A',
  auditStatus,
  ...more,
})
const withPdf = { uploadUnitPdfList: [{ id: 'f' }] }

describe('the list', () => {
  // Entry 3 is a day older than entry 1, so it leads. The others keep their loaded order, which
  // gives 3, 1, 0, 2, 4. Only the filing in state 3 counts as a proposal.
  const loaded = [
    filing(6),
    filing(2, { createDate: '2024-05-02' }),
    filing(4),
    filing(2, { createDate: '2024-05-01' }),
    filing(3),
  ]

  it('puts the oldest waiting filing first, and counts', () => {
    expect(filterTable(loaded, 'all')).toEqual({
      shown: [3, 1, 0, 2, 4].map((at) => loaded[at]),
      status2: 2,
      statusApprove: 1,
    })
  })

  it('leaves accepted filings out of the recognised ones', () => {
    // The tab asks the server for states 4 and 6 but shows only 6.
    expect(filterTable(loaded, '6').shown).toEqual([loaded[0]])
  })

  // The middle case tells the three rules apart: a GDB drawing without a PDF has a circle and is
  // taken by "全选", but not by a tap.
  it.each([
    [{ drawType: 'CAD', ...withPdf }, [true, true, true]],
    [{ drawType: 'GDB' }, [true, false, true]],
    [{ drawType: 'CAD' }, [false, false, false]],
  ])('offers %o for assignment by circle, tap and "全选": %o', (fields, expected) => {
    expect([assignable.shown, assignable.byTap, assignable.byAll].map((may) => may(filing(2, fields)))).toEqual(
      expected,
    )
  })
})

describe('decisions', () => {
  it('takes the first right that the user holds', () => {
    // Without the first right the search stops at index 1, and adding one gives 2, the transfer
    // role. With no right it gives -1, hence 0, the reviewer.
    expect(roleOf((right) => right !== 'unit-manager')).toBe(Role.transfer)
    expect(roleOf(() => false)).toBe(Role.reviewer)
  })

  const review = '运行图不通过,暂存,待备案,同意认定'
  // The columns follow `Role`: reviewer, manager, transfer, admin. `String` joins the buttons with
  // commas, so an empty text stands for an empty bar.
  it.each([
    [2, [review, review, '隐藏,运行图不通过', '隐藏']],
    [3, ['', '不同意,同意', '', '隐藏']],
    [4, ['隐藏,达标认定', '转派,达标认定', 'receipt', 'receipt']],
    [5, ['', '不同意,同意', 'receipt', 'receipt']],
    [6, ['receipt', 'receipt', 'receipt', 'receipt']],
    [-1, ['', '不同意,同意', '', '隐藏']],
    [-2, ['', '', '', '隐藏']],
  ])('offers each role its own bar in state %i', (state, bars) => {
    expect(Object.values(Role).map((role) => String(barOf(filing(state, withPdf), role)))).toEqual(bars)
  })

  // Only the refusal repeats the opinion given on site; both approvals use their own fixed
  // message.
  it.each([
    [3, { state: 4, message: '同意备案' }],
    [5, { state: 6, message: '同意认定' }],
    [-1, { state: -2, message: '缺图' }],
  ])('confirms the proposal %i', (state, decision) => {
    expect(confirmation(filing(state, { auditOpinion: '缺图' }))).toEqual(decision)
  })

  // Ticks keep their order within a group, while the groups follow `templates`. The last group's
  // entry brings its own semicolon.
  it.each([
    [['化粪池'], '运行图缺少重要排水设施(化粪池)'],
    [
      ['内部未完成雨污分流改造', '立管', '管网接驳位置有误', '化粪池', '污水管网流向有误'],
      '管网接驳位置有误;污水管网流向有误;运行图缺少重要排水设施(立管,化粪池);内部未完成雨污分流改造;',
    ],
  ])('composes a refusal from %o', (ticked, opinion) => expect(prepareOpinion(ticked)).toBe(opinion))

  it('asks for the assignees of the zone, but for who only forwards', () => {
    // Cutting two characters from 中区片区2 leaves 片区2.
    const record = filing(2, { companyName: '中区分公司', districtName: '中区片区2' })
    expect([Role.manager, Role.transfer].map((role) => assigneeQuery(record, role).pqName)).toEqual(['片区2', ''])
  })
})

describe('marking', () => {
  const well = {
    tableName: 'PS_WELL_ZY',
    schame: 'default',
    objectId: '5',
    usid: 'S1',
    kind: '检查井',
  } as ConnectPointCandidate
  // Differs from `well` in table and scheme: the table calls for change 1 and a new layer, the
  // scheme for `isTempChart`.
  const inlet = { ...well, tableName: 'PS_COMB_ZY', schame: 'gzgxchartTemp' } as const

  it.each([
    [well, '污水', { sort: '污水', change: 2, subtype: '接驳井' }],
    [inlet, '雨水', { sort: '雨水', change: 1, subtype: '接驳井', newLayer: 'PS_WELL_ZY', isTempChart: 1 }],
    [well, '排放口', { sort: '雨水', change: 1, subtype: '排放口', newLayer: 'PS_SPOUT_ZY' }],
  ])('changes a facility: %#', (candidate, choice, edit) => {
    const { tableName } = candidate
    expect(attributeEdit(candidate, choice)).toEqual({ objectId: '5', usid: 'S1', tableName, isCross: true, ...edit })
  })

  it('takes only a recorded connection well or outfall for connected', () => {
    // The usid is recorded for all three, so only the kind decides. The last check turns this
    // round: right kind, no record.
    const connected = ['检查井', '接驳井', '排放口'].map((kind) => isConnected({ ...well, kind }, [{ usid: 'S1' }]))
    expect(connected).toEqual([false, true, true])
    expect(isConnected({ ...well, kind: '接驳井' }, [])).toBe(false)
  })
})
