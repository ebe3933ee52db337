import { overlaidBars } from '@/components/charts/overlaidBars'
import { numberOf, orDash, sumOf } from '@/components/figures'
import type { Column } from '@/components/lists/tableColumns'
import type { FlatRecord, NhFlowStat, UnitRegulatoryStat } from '@/net/monitorStat/units'
import { rounded } from './statFilter'

/** A line of a table: its head, then its cells. */
export type Line = unknown[]

export const columnsOf = (heads: string[]) =>
  ['区域', ...heads].map((label, at): Column<Line> => ({
    label,
    text: (line) => line[at],
    tone: () => (label === '监管率' ? 'warningStatus' : ''),
  }))

export const concentration = '已监管污水接驳井氨氮加权浓度(mg/L)'
const flow = '流量总和(吨/日)'
const units = '单元个数'

const rateText = ({ 监管率: rate }: FlatRecord) => (numberOf(rate) === undefined ? '-' : `${rounded(rate, 100)}%`)

export const regionLines = (regions: FlatRecord[]): Line[] =>
  regions.map((one) => [
    one.区域,
    rounded(one.已监管次数),
    rounded(one.单元数),
    rateText(one),
    rounded(one[concentration]),
  ])

export const outcomeLines = ({ statRegulatory, statVerifyUnit }: UnitRegulatoryStat): Line[] =>
  (statRegulatory ?? []).map((record, at) => [statVerifyUnit?.[at]?.区域, ...Object.values(record)])

/** A line for each region, and "合计". Rain has no flow of its own, which reads "/". */
export function flowLines(kinds: NonNullable<UnitRegulatoryStat['statRegulatoryWellFlow']>): Line[] {
  const regions = Object.keys(kinds[0] ?? {}).filter((field) => field !== '分类')
  if (!regions.length) return []
  const cells = regions.map((region) => {
    const figures = kinds.map((kind) => (kind[region] ?? {}) as FlatRecord)
    const ofKinds = figures.flatMap((record, at) => {
      const [count, sum] = Object.entries(record).flatMap(([field, value]) => (field === units ? [] : [value]))
      return [count, kinds[at]!.分类 === '已监管接驳井-雨水' ? undefined : sum]
    })
    return [...ofKinds, figures.at(-1)![units]].map(numberOf)
  })
  const totals = cells[0]!.map((_, at) => {
    const column = cells.map((line) => line[at])
    return column.includes(undefined) ? undefined : sumOf(column)
  })
  const heads = [...regions, '合计']
  return [...cells, totals].map((line, at) => [heads[at], ...line.map((value) => rounded(value) ?? '/')])
}

export function rangeLine({ 雨水: rain, 污水: sewage, 雨污合流: combined, 单元个数: count }: NhFlowStat = {}): Line {
  const others = [sewage?.个数, sewage?.[flow], combined?.个数, combined?.[flow], count]
  return ['自定义', rounded(rain?.个数), '/', ...others.map((value) => rounded(value))]
}

export const isRange = (start: string, end: string) => (numberOf(start) ?? NaN) <= (numberOf(end) ?? NaN)

export function progressChart(regions: FlatRecord[]) {
  const series = (name: string, color: string) => ({ name, color, values: regions.map((one) => rounded(one[name])) })
  return overlaidBars(
    regions.map(({ 区域: name }) => orDash(name)),
    [series('单元数', '#c3ced6'), series('已监管次数', '#2fb383')],
    { notes: regions.map(rateText), noteColor: '#b25c00', switchable: true },
  )
}
