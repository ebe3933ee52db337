/*
 * Joins water level readings with their gauges, judges each against the chosen criterion and sums
 * up the results. `evaluate` is the way in: it finds the gauge by `imei` and lets only rows with a
 * level above zero into the groups and rates. The other rows still count among the gauges of their
 * owner. `columnsOf` labels each group from its counts or, when groups are weighted, from its pipe
 * lengths.
 */
import { numberOf, sumOf } from '@/components/figures'
import { ownerOf, type Gauge } from './gauges'
import { systemName, weighsGroups, wholeCity, type Settings } from './settings'
import type { PipeLengthRow, WaterLineStatRow } from './waterLineStatsService'

/** A row with a level, and whether that meets the criterion. */
type Judged = WaterLineStatRow & { matches: boolean }

export interface Tally {
  total: number
  /**
   * The gauges that meet the chosen criterion, whichever of the three that is.
   */
  fullPipe: number
}
export const tally = (rows: Judged[]): Tally => ({
  total: rows.length,
  fullPipe: rows.filter(({ matches }) => matches).length,
})

export const grades = ['主干管', '干管', '支管'] as const
/**
 * Must stay in the order of `grades`, since `weightedRate` pairs the two by index.
 */
const lengthFields = ['mainPipeLength', 'secondPipeLength', 'branchPipeLength'] as const

/** In the order of `grades`. What has no known grade counts as a branch pipe. */
export const byGrade = (rows: Judged[]) =>
  grades.map((grade) =>
    tally(rows.filter(({ pipeLevel }) => (grades.find((one) => one === pipeLevel) ?? '支管') === grade)),
  )

/** Each grade's share, weighted by its kilometres. A grade without gauges takes no part. */
function weightedRate(rows: Judged[], lengths: PipeLengthRow[]) {
  // Two of three gauges full on 10 km and none of one on 30 km give (2/3 * 10 + 0) / 40, about
  // 17%.
  const parts = byGrade(rows).map(({ total, fullPipe }, at) => ({
    share: total && fullPipe / total,
    length: total && sumOf(lengths.map((row) => row[lengthFields[at]!])),
  }))
  // Without any length the divisor is 1, so the rate is 0 and not NaN.
  return sumOf(parts.map(({ share, length }) => share * length)) / (sumOf(parts.map(({ length }) => length)) || 1)
}

export const percentText = (part: number, whole: number) => (whole ? `${((part / whole) * 100).toFixed(2)}%` : 0)
export const wholePercent = (rate: number) => (Number.isNaN(rate) ? '-' : `${Math.round(rate * 100)}%`)

/**
 * NaN makes every comparison in `meets` false, so a row without a usable diameter or alarm height
 * does not match where that is needed.
 */
const decimal = (value: unknown) => numberOf(value) ?? NaN

function meets(criterion: Settings['queryMethod'], row: WaterLineStatRow, gauge: Gauge) {
  const [level, diameter] = [decimal(row.ultrasoundWaterLine), decimal(row.diameter)]
  if (criterion === '1') return decimal(gauge.waterLine?.alarmHeight) > level
  // Three quarters of 0.8 are a little more than 0.6 to a computer.
  return criterion === '2' ? level > diameter : level < Number((diameter * 0.75).toFixed(8))
}

/**
 * The whole city is split by the grouping itself. A single branch is split by catchment, any other
 * single area by branch and managed area, as in "中区片区二".
 */
function groupName([grouping, area]: Settings['querySystem'], row: WaterLineStatRow) {
  const catchment = row.district2 ?? ''
  if (area === wholeCity)
    return { 污水系统: systemName(catchment), 行政区: row.district1, 分公司: row.subsidiary }[grouping]
  if (grouping === '分公司') return catchment.replace('集水区', '系统').trim()
  return (row.subsidiary ?? '') + (row.manageArea ?? '').trim()
}

const numerals = [...'一二三四五六七八九十']
/**
 * The numerals from 一 to 十九, so that the index plus one is the number: 十一 stands at 10 and gives
 * 11.
 */
const areaSuffixes = [...numerals, ...numerals.map((numeral) => `十${numeral}`).slice(0, 9)]

/** How the pipe lengths name a group. */
function lengthName([grouping, area]: Settings['querySystem'], name: string) {
  if (grouping === '分公司') return area === wholeCity ? `${name}分公司` : name.replace('系统', '')
  if (area === wholeCity) return name
  // "中区片区二" is looked up as "中区片区2"; a suffix that is no known numeral is dropped.
  return name.replace(/片区(.*)/, (_, suffix) => `片区${areaSuffixes.indexOf(suffix) + 1 || ''}`)
}

/** Puts 片区二 before 片区三, and 片区十 before 片区十一. */
const chartCodeNum = (name: string) => [...name].map((char) => '1'.repeat(numerals.indexOf(char) + 1) || char).join('')

function columnsOf(valid: Judged[], lengths: PipeLengthRow[], settings: Settings) {
  const groups = new Map<string, Judged[]>()
  for (const row of valid) {
    const name = groupName(settings.querySystem, row) || '未知'
    if (!groups.has(name)) groups.set(name, [])
    groups.get(name)!.push(row)
  }
  const columns = [...groups].map(([name, rows]) => {
    const { total, fullPipe } = tally(rows)
    // A group without a length row of its own gets "-" when groups are weighted.
    const own = lengths.find(({ district }) => district === lengthName(settings.querySystem, name))
    const label = weighsGroups(settings)
      ? wholePercent(own ? weightedRate(rows, [own]) : NaN)
      : `${Math.floor((100 * fullPipe) / total)}%`
    return { name, rows, total, fullPipe, label, code: chartCodeNum(name) }
  })
  return settings.sortType === 'query' && settings.pipeClassify === 'facilityTypeName'
    ? columns.sort((one, other) => one.fullPipe / one.total - other.fullPipe / other.total)
    : columns.sort((one, other) => (one.code < other.code ? -1 : 1))
}

const owners = [
  { ownership: 'Dravik', setting: 'vrekOps' },
  { ownership: 'Tavrel', setting: 'swjOps' },
] as const

export function evaluate(readings: WaterLineStatRow[], gauges: Gauge[], lengths: PipeLengthRow[], settings: Settings) {
  const gaugeByImei = new Map(gauges.map((gauge) => [gauge.imei, gauge]))
  const rows = readings.map((row) => {
    // A reading without a known gauge is kept with its `imei` alone. `ownerOf` then counts it
    // under `vrekOps`, and it cannot meet criterion 1 for want of an alarm height.
    const gauge = gaugeByImei.get(row.imei) ?? { imei: row.imei }
    const isValid = decimal(row.ultrasoundWaterLine) > 0
    return { ...row, owner: ownerOf(gauge), isValid, matches: meets(settings.queryMethod, row, gauge) }
  })
  const valid = rows.filter(({ isValid }) => isValid)

  const summaryDetail = owners.map(({ ownership, setting }) => {
    if (!settings[setting]) return { ownership, setting }
    const [pipeNum = 0, onlineNum = 0] = [rows, valid].map(
      (some) => some.filter(({ owner }) => owner === setting).length,
    )
    return { ownership, setting, onlineNum, pipeNum, onlineRate: percentText(onlineNum, pipeNum) }
  })
  // With no valid row `totalPipeRate2` is NaN, which `wholePercent` shows as "-", while
  // `totalPipeRate` is 0.
  return {
    settings,
    valid,
    summaryDetail,
    columns: columnsOf(valid, lengths, settings),
    totalPipeRate2: tally(valid).fullPipe / valid.length,
    totalPipeRate: weightedRate(valid, lengths),
  }
}
export type Evaluation = ReturnType<typeof evaluate>
