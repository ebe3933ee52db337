/*
 * Pins down the arithmetic of the ledger: shares and rounding, the sums of well flows, and the way
 * filings are filtered, grouped and charted. Each case feeds plain records to the functions and
 * compares the finished rows, labels or options.
 */
import { describe, expect, it } from 'vitest'
import { cellOf, columnSum } from '@/components/lists/tableColumns'
import { shareOf, transposed } from './auditFigures'
import { applicationChart, areasOf, areaTitle, filterOf, questionOf, reasonsOf, summaryOf } from './filingFigures'
import { rounded } from './statFilter'
import { flowLines, isRange, rangeLine } from './wellFigures'

describe('audits', () => {
  it.each([
    [7, 9, 77.8],
    [1, 16, 6.3],
    [1, 2, 50],
    [3, 0, 0],
  ])('%i of %i are %f percent', (part, whole, share) => expect(shareOf(part, whole)).toBe(share))

  it('makes a column of each record, and sums what reads as a number', () => {
    // The name and the empty text add nothing, so the sum is 3 + 4 = 7. "乙" has no record and
    // therefore no sum.
    const { rows, columns } = transposed(['甲', '乙'], [{ 名称: '一区', a: 3, b: '4', c: '' }])
    expect(rows.map((row) => cellOf(columns[1]!, row))).toEqual(['一区', 3, '4', ''])
    expect(columns.slice(1).map((column) => columnSum(column, rows))).toEqual([7, undefined])
  })
})

describe('wells', () => {
  it('rounds a half upwards', () => {
    // 1.15 is stored as slightly less than that, so a plain toFixed(1) would give 1.1.
    expect([rounded(1.15), rounded('2.04'), rounded(0.3255, 100), rounded(null)]).toEqual([1.2, 2, 32.6, undefined])
  })

  it('adds the flows before it rounds them, and has none for rain', () => {
    const figures = (个数: number, flow: number | null) => ({ 个数, 单元个数: 个数 + 1, '流量总和(吨/日)': flow })
    const lines = flowLines([
      { 分类: '已监管接驳井-雨水', 东: figures(1, 5), 西: figures(2, 5) },
      { 分类: '已监管接驳井-污水', 东: figures(3, 10.64), 西: figures(4, 2.94) },
      { 分类: '已监管接驳井-雨污合流', 东: figures(5, 1), 西: figures(6, null) },
    ])
    // 10.64 + 2.94 = 13.58 gives 13.6, while the rounded flows would add up to 13.5. Rain shows
    // "/" even though a flow of 5 was given.
    expect(lines).toEqual([
      ['东', 1, '/', 3, 10.6, 5, 1, 6],
      ['西', 2, '/', 4, 2.9, 6, '/', 7],
      ['合计', 3, '/', 7, 13.6, 11, '/', 13],
    ])
  })

  it('asks only for a range of two numbers in order', () => {
    // Equal ends make a range; an empty end is not read as 0.
    const ranges = [
      ['5', '10'],
      ['0', '0'],
      ['10', '5'],
      ['', '5'],
      ['a', '5'],
    ] as const
    expect(ranges.map(([start, end]) => isRange(start, end))).toEqual([true, true, false, false, false])
    expect(rangeLine({ 污水: { 个数: 2, '流量总和(吨/日)': 6.25 } }).slice(2, 5)).toEqual(['/', 2, 6.3])
  })
})

describe('filings', () => {
  it.each([
    ['公司本部', false, { statType: '1', region: '' }, 8],
    ['西区分公司', false, { statType: '1', region: '西区分公司' }, 3],
    ['西区分公司', true, { statType: '1', region: '' }, 8],
    ['Quenlith检测分公司', false, {}, 0],
  ])('begins for %s with its own question', (organisation, seesAll, question, districts) => {
    // Seeing everything outranks belonging to a branch. An organisation that is neither head
    // office nor a branch has an empty first choice, hence a question without fields.
    const { first, options } = filterOf(organisation, seesAll)
    expect(questionOf(first)).toEqual(question)
    expect(options[2]!.children).toHaveLength(districts)
  })

  it('joins the drawings of an area, and sorts zones by their number', () => {
    const records = ['片区10', '片区2', '本部', '片区2'].map((statArea, at) => ({
      statArea,
      drawType: at === 3 ? 'gdb' : 'cad',
      applyNum: at + 1,
    }))
    // The two drawings of 片区2 join to 2 + 4 = 6. As text 片区10 would come before 片区2.
    expect(areasOf(records, '2').map(({ name, applied }) => name + ' ' + applied)).toEqual([
      '本部 3',
      '片区2 6',
      '片区10 1',
    ])
    // Only the last record is GDB, with 4; the other three add up to 1 + 2 + 3 = 6.
    expect(summaryOf(records)[0]).toEqual({ name: '已申请宗数', gisCount: 4, cadCount: 6 })
    expect(areaTitle(questionOf('3:白云区'))).toBe('白云区各街道已申请/已备案')
  })

  it('shows 25 of 30 areas at once', () => {
    const areas = Array.from({ length: 30 }, (_, at) => ({ name: `街${at}`, applied: 1, filed: 1, waiting: 0 }))
    // The end index is included, so 0 to 24 are 25 areas. This needs a window at least 375 pixels
    // wide.
    expect(applicationChart(areas)?.dataZoom).toMatchObject([{ startValue: 0, endValue: 24 }])
  })

  it('labels each reason with its share', () => {
    const reasons = reasonsOf([
      { drawType: 'cad', dataNoPass: 1, dataLack: 4 },
      { drawType: 'gdb', dataLack: 3 },
    ])
    // 7 of 8 is 87.5 and 1 of 8 is 12.5; both round up, so the shares add up to 101.
    expect(reasons.map(({ share }) => share)).toEqual(['0', '0', '88%', '0', '13%'])
  })
})
