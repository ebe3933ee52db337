/*
 * Turns the figures on problem points into what the page shows: the scope of a request, the
 * titles, two tables and a chart. The list `types` decides which counts are shown and in what
 * order, so the rows of both tables and the bars of the chart follow it. Both tables are built by
 * `tableOf`, and `rateOf` words the review rate for the area table and the notes of the chart
 * alike.
 */
import { overlaidBars } from '@/components/charts/overlaidBars'
import { sumOf } from '@/components/figures'
import type { Column } from '@/components/lists/tableColumns'
import type { AreaFigures, CauseFigures, Reviewed, TypeCounts, TypeField } from '@/net/monitorStat/problems'

const types: [field: TypeField, name: string][] = [
  ['bigPipeToSmallPipe', '大管接小管'],
  ['uphill', '逆坡'],
  ['mixed', '混接点'],
  ['brokenTube', '断头'],
  ['isolatedPoint', '孤立点'],
  ['misalignment', '管线错位'],
]

export type Way = '' | '按分公司' | '按行政区'
export interface Filter {
  way: Way
  /** A branch's code: the first character of its name. */
  company: string
  regions: string[]
}

/** The server names a condition after what the answer is divided into, not after what was chosen. */
export const conditionOf = (way: Way) => ({ '': 'company', 按分公司: 'district', 按行政区: 'region' })[way]

/**
 * Unless the way is by branch, all companies are sent, joined by commas. The key `region` is
 * missing altogether for the other ways, because spreading `false` adds nothing.
 */
export const scopeOf = ({ way, company, regions }: Filter, districts: string[], companies: string[]) => ({
  district: districts.join(),
  company: way === '按分公司' ? company : companies.join(),
  ...(way === '按行政区' && { region: regions.join() }),
})

export function titlesOf({ way, company, regions }: Filter, ofCompany: boolean) {
  const [place, part] = {
    '': ['中心城区', '分公司'],
    按分公司: [`${company}区分公司`, '片区'],
    按行政区: [regions.join(), '行政区'],
  }[way]
  return {
    chart: `${place}各类问题点复核情况（${ofCompany ? 'Orvane管理权属' : '含红线内设施'}）`,
    table: `各${part}问题点统计（${ofCompany ? '管理权属设施' : '含红线内设施'}）`,
  }
}

/**
 * A total of 0 or none gives "0.00%" instead of a division by zero; 1 reviewed of 3 gives
 * "33.33%".
 */
export const rateOf = ({ totalHasReview = 0, total }: Reviewed) =>
  `${(total ? (totalHasReview / total) * 100 : 0).toFixed(2)}%`

type Line = { leftName: string; cells: (number | string)[] }

/**
 * `heads` and `counts` must have the same order and length, since a column finds its cell by
 * position. The last cell belongs to "合计", so each line in `more` has to bring its own.
 */
function tableOf(heads: string[], counts: TypeCounts[], more: Line[] = []) {
  const lines = types.map(([field, leftName]): Line => {
    // Cut to whole numbers before adding up, so the sum agrees with the cells in sight: "3.7"
    // counts as 3, and a missing or unreadable count as 0.
    const cells = counts.map((one) => Math.trunc(Number(one[field]) || 0))
    return { leftName, cells: [...cells, sumOf(cells)] }
  })
  const columns: Column<Line>[] = [
    { label: '', text: 'leftName' },
    ...[...heads, '合计'].map((label, at) => ({ label, text: ({ cells }: Line) => cells[at] })),
  ]
  return { columns, rows: [...lines, ...more] }
}

export function areaTable({ areaStat }: AreaFigures) {
  const areas = areaStat ?? []
  const sums = {
    total: sumOf(areas.map(({ total }) => total)),
    totalHasReview: sumOf(areas.map(({ totalHasReview }) => totalHasReview)),
  }
  // The last rate comes from the summed counts, not from the mean of the rates: 1 of 2 and 0 of 8
  // make "10.00% (1/10)".
  const cells = [...areas, sums].map(
    (one) => `${rateOf(one)} (${one.total ? (one.totalHasReview ?? 0) : 0}/${one.total ?? 0})`,
  )
  const heads = areas.map(({ area }) => (area.length === 1 ? `${area}区分公司` : area))
  return tableOf(heads, areas, [{ leftName: '复核率', cells }])
}

export const causeTable = (causes: CauseFigures[]) =>
  tableOf(
    causes.map(({ reason }) => reason),
    causes,
  )

export function typeChart({ typeStat, typeStatHasReview }: AreaFigures) {
  // The copy keeps `types` itself in order, which `reverse` would otherwise turn round for the
  // tables too.
  const fromTop = [...types].reverse()
  // Missing counts become zeros, so both series have one value for each name and can be paired by
  // position.
  const [found, reviewed] = [typeStat, typeStatHasReview].map((counts) =>
    fromTop.map(([field]) => counts?.[field] ?? 0),
  )
  return overlaidBars(
    fromTop.map(([, name]) => name),
    [
      { name: '问题点数量', color: '#F6C165', values: found! },
      { name: '已复核数量', color: '#6CCB3E', values: reviewed! },
    ],
    {
      notes: found!.map((total, at) => rateOf({ total, totalHasReview: reviewed![at] })),
      unit: '个',
      switchable: true,
    },
  )
}
