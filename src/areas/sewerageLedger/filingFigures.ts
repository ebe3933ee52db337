/*
 * Covers the filing page from the choice of an area to its charts. filterOf offers the choices an
 * organisation may make, and questionOf splits the chosen code into the fields of the request. The
 * records that come back are summed into cards by summaryOf and into areas by areasOf, which
 * applicationChart draws; failure records pass through reasonsOf to rejectReasonChart. Both charts
 * are undefined when barChart returns nothing.
 */
import { barChart } from '@/components/charts/axisCharts'
import type { ChartOption } from '@/components/charts/chartOption'
import { numberOf, orDash, sumOf } from '@/components/figures'
import type { Option } from '@/components/form/options'
import type { ApplyCount, ApplyUnitStat, AuFailedStat, FailureReason } from '@/net/monitorStat/units'
import { districtsOf } from '@/session/companies'
import { branches, headOffice } from './statFilter'

/** A choice is coded as its mode, a colon, and the area that is sent with it. */
export function filterOf(organisation: string, seesAll: boolean): { options: Option[]; first: string } {
  const isCityWide = seesAll || organisation === headOffice
  // An organisation that is neither city-wide nor a listed branch gets no areas, which disables
  // both lists and leaves first empty.
  const isBranch = !isCityWide && branches.includes(organisation)
  const companies = isCityWide
    ? ['广州市', '南区分公司', '西区分公司', '中区分公司', '东区分公司', '北区分公司']
    : isBranch
      ? [organisation]
      : []
  const districts = isCityWide
    ? ['广州市', '白云区', '天河区', '越秀区', '黄埔区', '海珠区', '番禺区', '荔湾区']
    : isBranch
      ? districtsOf(organisation).map(({ value }) => value)
      : []
  // The whole city is sent as an empty area: "广州市" under mode 3 is coded "3:", while "白云区" is
  // coded "3:白云区".
  const level = (mode: string, label: string, areas: string[]): Option => ({
    code: mode,
    label,
    disabled: !areas.length,
    children: areas.map((area) => ({ code: `${mode}:${area === '广州市' ? '' : area}`, label: area })),
  })
  const byDistrict = `1:${isBranch ? organisation : ''}`
  return {
    options: [
      { code: byDistrict, label: '按行政区' },
      level('2', '按分公司', companies),
      level('3', '按行政区-道路', districts),
    ],
    first: isCityWide || isBranch ? byDistrict : '',
  }
}

export function questionOf(choice: string): { statType?: string; region?: string } {
  // "1:" gives an empty region, but an empty choice gives undefined for both fields.
  const [statType, region] = choice ? choice.split(':') : []
  return { statType, region }
}

export const areaTitle = ({ statType, region = '' }: ReturnType<typeof questionOf>) =>
  `${statType === '1' ? '各行政区' : statType === '2' ? '各分公司' : `${region}各街道`}已申请/已备案`

const total = (records: ApplyUnitStat[], count: ApplyCount) => sumOf(records.map((record) => record[count]))

/**
 * The order of these keys is the order of the cards, and the Record type demands a name for every
 * count.
 */
const cardNames: Record<ApplyCount, string> = {
  applyNum: '已申请宗数',
  backupNum: '已备案宗数',
  scheduleNum: '待办宗数',
  isReadNum: '已签字认定总数',
  failedNum: '备案退回宗数',
}

/**
 * CAD is whatever is left after GDB, so a record with any other drawType, or none, is counted
 * there too.
 */
export function summaryOf(records: ApplyUnitStat[]) {
  const gis = records.filter(({ drawType }) => drawType === 'gdb')
  return (Object.keys(cardNames) as ApplyCount[]).map((count) => ({
    name: cardNames[count],
    gisCount: total(gis, count),
    cadCount: total(records, count) - total(gis, count),
  }))
}

/** Zones by their number, after whatever is no zone; other areas by their characters. */
export function areasOf(records: ApplyUnitStat[], statType?: string) {
  const names = [...new Set(records.map(({ statArea }) => statArea ?? ''))]
  // "片区10" gives 10, "片区" without digits gives 0, and a name without "片区" gives -1 and so comes
  // first.
  const zoneNumber = (name: string) => Number(/片区(\d*)/.exec(name)?.[1] ?? -1)
  names.sort(statType === '2' ? (one, other) => zoneNumber(one) - zoneNumber(other) : undefined)
  return names.map((name) => {
    // A missing area has to be read as an empty text here as well, or the records behind the empty
    // name would not be found.
    const own = records.filter(({ statArea }) => (statArea ?? '') === name)
    return { name, applied: total(own, 'applyNum'), filed: total(own, 'backupNum'), waiting: total(own, 'scheduleNum') }
  })
}
export type AreaFigures = ReturnType<typeof areasOf>[number]

/** As many as the chart has room for side by side, each with its name written downwards. */
export const areasInView = () => Math.min(25, Math.floor(innerWidth / 15))

export function applicationChart(areas: AreaFigures[]): ChartOption | undefined {
  const names = areas.map(({ name }) => orDash(name))
  const chart = barChart(
    names,
    [
      { name: '已申请', values: areas.map(({ applied }) => applied), color: '#1479bd' },
      { name: '已备案', values: areas.map(({ filed }) => filed), color: '#2fb383' },
    ],
    { direction: 'up', labels: false },
  )
  if (!chart) return undefined
  // Each character takes a line of its own, but digits stay together: "片区10" becomes 片, 区 and 10.
  const downwards = (name: string) => (name.match(/\d+|./gu) ?? []).join('\n')
  const axisLabel = { interval: 0, fontSize: names.length > 18 ? 10 : 12, lineHeight: 13, formatter: downwards }
  // endValue is included in the view, hence the minus one. zoomLock keeps the number of areas
  // fixed, so the window can be moved but not widened.
  const window = {
    ...{ type: 'inside', startValue: 0, endValue: areasInView() - 1, zoomLock: true },
    // One finger moves it; up and down the page scrolls as ever.
    moveOnMouseMove: true,
  } as const
  // The height allows 13 pixels, the line height of the labels, for each character of the longest
  // name: five characters give 190 + 65 = 255.
  return {
    ...chart,
    xAxis: { type: 'category', data: names, axisTick: { show: false }, axisLabel },
    dataZoom: names.length > areasInView() ? [window] : [],
    frame: { key: chart.frame?.key, height: 190 + 13 * Math.max(...names.map(({ length }) => length)) },
  }
}

/** From the top down. */
const reasonNames: Record<FailureReason, string> = {
  dataDisables: '运行图信息不符合要求',
  dataMixed: '内部未完成雨污分流改造',
  dataLack: '运行图缺少重要排水设施',
  dataDiscord: '运行图与现场情况不一致',
  dataNoPass: '其他人工审核意见',
}

export function reasonsOf(records: AuFailedStat[]) {
  const reasons = (Object.keys(reasonNames) as FailureReason[]).map((reason) => {
    // This reads the first record of a kind while count sums them all, so the two agree as long as
    // each kind has one record.
    const of = (kind: string) => numberOf(records.find(({ drawType }) => drawType === kind)?.[reason]) ?? 0
    const count = sumOf(records.map((record) => record[reason]))
    return { name: reasonNames[reason], count, gdb: of('gdb'), cad: of('cad') }
  })
  const all = sumOf(reasons.map(({ count }) => count))
  // The test for a count also avoids 0 / 0 when there are no failures. Shares are rounded one by
  // one and need not add up to 100: three equal reasons give 33% each.
  return reasons.map((one) => ({ ...one, share: one.count ? `${Math.round((one.count * 100) / all)}%` : '0' }))
}

export function rejectReasonChart(records: AuFailedStat[]): ChartOption | undefined {
  const reasons = reasonsOf(records)
  // reasonsOf returns every reason even for an empty list, with counts of 0, so emptiness has to
  // be read from records.
  const chart = barChart(
    records.length ? reasons.map(({ name }) => name) : [],
    [{ name: '失败原因', values: reasons.map(({ count }) => count), color: '#e0574f' }],
    { direction: 'right' },
  )
  if (!chart) return undefined
  type Bar = { dataIndex: number }
  // Labels and tooltips look reasons up by the index of the bar, so the bars must stay in the
  // order of reasons.
  const label = { show: true, position: 'right', formatter: ({ dataIndex }: Bar) => reasons[dataIndex]!.share }
  // Nothing but numbers goes into this markup.
  const tell = ({ dataIndex }: Bar) => `GDB:${reasons[dataIndex]!.gdb}<br>CAD:${reasons[dataIndex]!.cad}`
  // The tooltip may receive one bar or a list of them, and series may be single too; wrapping and
  // flattening handles both. The right margin makes room for the share beside the longest bar.
  return {
    ...chart,
    grid: { ...chart.grid, right: 40 },
    tooltip: { ...chart.tooltip, formatter: (bars) => tell([bars].flat()[0]!) },
    series: [chart.series].flat().map((series) => ({ ...series, label })) as ChartOption['series'],
  }
}
