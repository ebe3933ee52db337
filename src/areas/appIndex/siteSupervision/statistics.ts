/*
 * A way of counting, the chosen areas and a year become the texts of a query here, and the tables
 * for its answer are described alongside. Areas are joined by commas, and each table names the
 * list of the answer that it reads.
 */
import type { Column } from '@/components/lists/tableColumns'
import { districtsOf, zonesOf } from '@/session/companies'
import type { AreaCounts, SiteStatistics } from './siteService'

const cityWide = ['按行政区', '按分公司', '按污水系统']
export const statWays = [...cityWide, '中区分公司', '南区分公司', '东区分公司', '北区分公司', '西区分公司']

const largeWorks = '大型排水设施管理中心'
const branches = ['中区分公司', '东区分公司', '南区分公司', '西区分公司', '北区分公司', largeWorks]
const systems = [
  '猎德',
  '龙归',
  '沥滘',
  '大坦沙',
  '大沙地',
  '石井净',
  '石井污',
  '西朗',
  '京溪',
  '竹料',
  '健康城',
  '江高',
  '大观',
]

/** The areas that somebody of this organisation can choose from. */
export function areasOf(way: string, organisation: string): string[] {
  if (way === '按污水系统') return systems
  // Headquarters can choose among all of `branches`; any other organisation gets itself alone.
  if (way === '按分公司') return organisation === '公司本部' ? branches : [organisation]
  return (way === '按行政区' ? districtsOf(organisation) : zonesOf(way)).map(({ value }) => value)
}

/**
 * A branch as the way, such as '中区分公司', is sent as '按分区', so only the areas narrow it down.
 * Choosing nothing sends every area on offer.
 */
export const scopeOf = (way: string, chosen: string[], organisation: string) => ({
  statWay: cityWide.includes(way) ? way : '按分区',
  statAreas: (chosen.length ? chosen : areasOf(way, organisation)).join(),
})

/**
 * With today '2024-05-03', the year '2024' ends on that day and '2023' on 2023-12-31.
 */
export const periodOf = (year: string, today: string) => ({
  startTime: `${year}-01-01`,
  endTime: today.startsWith(year) ? today : `${year}-12-31`,
})

export const regionOf = ({ region }: AreaCounts) => (region === largeWorks ? '大排' : region)

/**
 * A count without a field is read under its label, so ['其他'] serves as both.
 */
const table = (title: string, list: keyof SiteStatistics, counts: [label: string, field?: string][]) => ({
  title,
  list,
  columns: [
    { label: '统计', text: regionOf },
    ...counts.map(([label, field = label]) => ({ label, text: field, sum: true })),
  ] as Column<AreaCounts>[],
})

export const tables = [
  table('工地违法排水统计情况', 'illegalAndReformStatList', [
    ['正常排水', 'normalNum'],
    ['违法排水', 'illegalNum'],
    ['已整改', 'reformNum'],
    ['未整改、未报区', 'wzgAndNotSwjMacc'],
    ['已报区、未整改', 'wzgAndSwjMacc'],
    ['已报市局执法', 'pushCitySwjMacc'],
  ]),
  table('违法排水类型数量统计', 'illegalTypeStatList', [
    ['覆盖井盖'],
    ['堵塞管道'],
    ['施工破坏管道'],
    ['未设置隔油池'],
    ['偷排泥浆'],
    ['其他'],
  ]),
  table('逾期未监管工地数量统计', 'overdueStatList', [
    ['当前按期监管', 'onTimeSiteNum'],
    ['当前逾期未监管', 'overdueSiteNum'],
    ['累计逾期未监管次数', 'overdueNum'],
  ]),
]
