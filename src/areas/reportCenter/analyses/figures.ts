/*
 * Turns statistics on hazards, duties and exams into tiles and charts. `hazardFigures`,
 * `dutyFigures` and `studyFigures` take an answer that may be partial, replace missing lists with
 * empty ones and return the same shape, so one page can show any of them. Their bar charts, like
 * the single `activityChart`, are built by `barsOf`, which reads each row by field name or
 * function. `enlarged` works afterwards on a finished option and returns a resized copy, leaving
 * the original as it was.
 */
import { barChart, lineChart, type Series } from '@/components/charts/axisCharts'
import type { ChartOption } from '@/components/charts/chartOption'
import { colorAt } from '@/components/charts/palette'
import { radarChart, ringChart } from '@/components/charts/roundCharts'
import { numberOf, orDash, sumOf, type Figure } from '@/components/figures'
import type { DutyStatistics, ExamStatistics, HazardStatistics, UserActivityRow } from '@/net/safeProdService'
import { shortName } from './companies'

export interface AnalysisChart {
  id: string
  /** Its entry in the chooser, and its title unless it has one of its own. */
  text: string
  title?: string
  /**
   * Undefined where there is nothing to draw; the entry itself stays in the list.
   */
  option?: ChartOption
}

export interface Figures {
  tiles: { label: string; value: Figure; note?: string; color?: string }[]
  charts: AnalysisChart[]
}

/** Per cent with two decimals; of nothing it is 0.00. */
export const rateOf = (part: number, whole: number) => (numberOf((part / whole) * 100) ?? 0).toFixed(2)

/**
 * Compares with undefined instead of testing for truth, so that a share of 0 still gets its note.
 */
const shareNote = (share: Figure) => (numberOf(share) === undefined ? undefined : `占比${share}%`)
const tile = (label: string, value: Figure, share: Figure, index: number) => ({
  label,
  value,
  note: shareNote(share),
  color: colorAt(index),
})

/**
 * A key reads the value as the answer has it; a function works it out from the row, as for rates
 * made from two counts.
 */
type Field<Row> = keyof Row | ((row: Row) => Figure)

/** Bars for each row, by their names in the legend, and a line for a rate. */
function barsOf<Row>(
  rows: Row[],
  nameOf: (row: Row) => string,
  bars: Record<string, Field<Row>>,
  { rate = {}, ...options }: { rate?: Record<string, Field<Row>>; labels?: boolean; unit?: string } = {},
) {
  // The fields are drawn in the order in which they are written. Bars leave `axis` undefined,
  // while rates name the axis 'rate', so that percentages are not measured on the scale of the
  // counts.
  const seriesOf = (fields: typeof bars, axis?: 'rate') =>
    Object.entries(fields).map(([name, field]): Series => ({
      name,
      axis,
      values: rows.map((row) => (typeof field === 'function' ? field(row) : (row[field] as Figure))),
    }))
  return barChart(rows.map(nameOf), [...seriesOf(bars), ...seriesOf(rate, 'rate')], options)
}
const company = ({ companyName }: { companyName: string }) => shortName(companyName)

/**
 * Matched by exact name: a state that is not listed here keeps a slice of its own.
 */
const unfinished = ['待整改', '整改未完成', '整改未完成但超期']

/** All that is not finished is one slice, the last. */
export function statusSlices(states: HazardStatistics['riskEliminateStatusStatistic']) {
  const slices = states.map(({ statusName, statusValue }) => ({ name: statusName, value: statusValue }))
  // Holds the very objects of `slices`, which is why `includes` can tell below which ones to leave
  // out.
  const open = slices.filter(({ name }) => unfinished.includes(name))
  // With 待整改 2, 整改未完成 3 and 整改未完成但超期 1 the sum is 6. Where nothing is open there is no slice at
  // all, rather than one of 0.
  const summed = open.length ? [{ name: '整改未完成', value: sumOf(open.map(({ value }) => value)) }] : []
  return [...slices.filter((slice) => !open.includes(slice)), ...summed]
}

/** Months after the current one (1 to 12) are last year's, and come first. */
export function lastYear(counts: Record<string, number>, currentMonth: number) {
  // With 5 as the current month, 6 is placed at -6, 12 at 0 and 5 at 5, which sorts June of last
  // year first and May last.
  const place = (month: number) => (month > currentMonth ? month - 12 : month)
  return Object.entries(counts)
    .map(([key, count]) => ({ month: Number(key), count }))
    .sort((one, other) => place(one.month) - place(other.month))
}

/**
 * The month is a parameter so that a test can fix it. `getMonth` counts from 0, hence the 1 added
 * to the default.
 */
export function hazardFigures(
  found: Partial<HazardStatistics> = {},
  currentMonth = new Date().getMonth() + 1,
): Figures {
  const units = found.riskEliminateUnitStatistic ?? []
  const types = found.riskEliminateRiskTypeStatistic ?? []
  const kinds = found.riskEliminateReportTypeStatistic ?? []
  // Copied before it is reversed, because `reverse` works in place and would turn round the list
  // in the answer itself.
  const grades = [...(found.riskEliminateGradeStatistic ?? [])].reverse()
  const months = lastYear(found.riskEliminateReportMonthStatistic ?? {}, currentMonth)
  // A grade's name loses a final "隐患" before "隐患数" is added, so "重大隐患" gives "重大隐患数"; without a
  // name just "隐患数" is left. The first three grades take colours 3, 2 and 0, where `??` lets the 0
  // stand, and a fourth, at index 3, takes 4.
  return {
    tiles: [
      { label: '隐患总数', value: found.allReportNum },
      // The gravest comes first, and is red.
      ...grades.map((one, at) =>
        tile(
          `${one.riskGradeName?.replace(/隐患$/, '') ?? ''}隐患数`,
          one.gradeNum,
          one.gradeAccounted,
          [3, 2, 0][at] ?? at + 1,
        ),
      ),
    ],
    charts: [
      {
        id: 'reportStatusChart',
        text: '隐患状态统计',
        option: ringChart(statusSlices(found.riskEliminateStatusStatistic ?? [])),
      },
      {
        id: 'allUnitInTimeChart',
        text: '各单位隐患整改及时情况统计',
        option: barsOf(units, company, { 隐患总数: 'reportFullNum', 及时整改数: 'reportOnTimeDoneNum' }),
      },
      {
        id: 'allUnitRiskChart',
        text: '各单位隐患数统计',
        option: barsOf(units, company, { 隐患总数: 'reportFullNum', 整改数: 'reportDoneNum' }),
      },
      {
        id: 'allUnitReportRiskChart',
        text: '各单位上报隐患数统计',
        option: barsOf(
          units,
          company,
          { 非自查隐患数: 'unSelfEliminate', 自查隐患数: 'selfEliminate', 整改完成数: 'reportDoneNum' },
          { rate: { 整改完成率: (one) => rateOf(one.reportDoneNum, sumOf([one.unSelfEliminate, one.selfEliminate])) } },
        ),
      },
      {
        id: 'riskTypeChart',
        text: '隐患类型统计',
        option: radarChart(
          types.map(({ riskTypeName }) => orDash(riskTypeName)),
          [{ name: '隐患类型', values: types.map(({ typeNum }) => typeNum) }],
        ),
      },
      {
        id: 'reportTypeChart',
        text: '项目统计',
        option: ringChart(
          kinds.map(({ reportTypeName, reportTypeNum }) => ({ name: reportTypeName, value: reportTypeNum })),
        ),
      },
      {
        id: 'lastOneYearChart',
        text: '近一年隐患上报数',
        option: lineChart(
          months.map(({ month }) => `${month}月`),
          [{ name: '隐患上报数', values: months.map(({ count }) => count) }],
          { area: true, smooth: true },
        ),
      },
    ],
  }
}

export function dutyFigures(found: Partial<DutyStatistics> = {}): Figures {
  const units = found.companyDailyStatistics ?? []
  // The id serves twice: as the chart's own and as the key of its list in the answer. Renaming one
  // therefore means renaming the other.
  const performed = (id: 'projectPerformList' | 'operationPerformList', text: string) => ({
    id,
    text,
    option: barsOf(found[id] ?? [], (one) => one.declareChildTypeName, { 应履职数: 'allNum', 已履职数: 'checkNum' }),
  })
  // The rates in the charts are worked out here from the two counts beside them, while the share
  // on a tile is taken from the answer.
  return {
    tiles: [
      { label: '履职总数', value: found.todyAllCheckNum },
      ...units.map((one, at) => tile(`${company(one)}履职数`, one.todayCheckNum, one.todyCheckRate, at)),
    ],
    charts: [
      {
        id: 'companyDailyStatistics',
        text: '各单位人员履职情况统计',
        option: barsOf(
          units,
          company,
          { 应履职数: 'checkUserNeedNum', 已履职数: 'checkUserFullNum' },
          { rate: { 履职完成率: (one) => rateOf(one.checkUserFullNum, one.checkUserNeedNum) } },
        ),
      },
      {
        id: 'userDailyReportStatistics',
        text: '各单位每日报告情况统计',
        option: barsOf(
          units,
          company,
          { 应报告数: 'reportUserNeedNum', 已报告数: 'reportUserFullNum' },
          { rate: { 报告完成率: (one) => rateOf(one.reportUserFullNum, one.reportUserNeedNum) } },
        ),
      },
      performed('projectPerformList', '项目履职情况统计'),
      performed('operationPerformList', '运营履职情况统计'),
    ],
  }
}

export function studyFigures(found: Partial<ExamStatistics> = {}): Figures {
  const units = found.companParticipation ?? []
  // Lifts the score bands up beside the company's name, since `barsOf` reads only direct fields of
  // a row. Spreading a missing `branchAvgScope` adds nothing, so that company keeps its place on
  // the axis without values.
  const scores = units.map(({ companyName, branchAvgScope }) => ({ companyName, ...branchAvgScope }))
  // Unlike the rates of hazards and duties, `participateRate` comes ready from the answer and is
  // used both as the share on a tile and as the line in the chart.
  return {
    tiles: [
      { label: '达标总数', value: found.allReachStandardNum, note: shareNote(found.allReachStandardScale) },
      ...units.map((one, at) => tile(`${company(one)}达标数`, one.reachStandardNum, one.participateRate, at)),
    ],
    charts: [
      {
        id: 'participationStatistics',
        text: '各单位参与情况统计',
        option: barsOf(
          units,
          company,
          { 应参与考试人数: 'needExamUser', 实际参与考试人数: 'isExamUser', 未参与考试人数: 'noExamUser' },
          { rate: { 参与率: 'participateRate' }, labels: false },
        ),
      },
      {
        id: 'scoreStatistics',
        text: '各单位得分情况统计',
        option: barsOf(
          scores,
          company,
          {
            '60分以下': 'scopeUnder60',
            '60-70分': 'scope60To70',
            '70-80分': 'scope70To80',
            '80-90分': 'scope80To90',
            '90-100分': 'scope90To100',
            '100分': 'scope100',
          },
          { labels: false },
        ),
      },
      {
        id: 'examLabelStatistics',
        text: '各类型题库答对率情况统计',
        title: '各类型题目正确率情况统计',
        option: barsOf(
          found.examLabelStatistics ?? [],
          (one) => one.labelName,
          { 正确率: 'correctRate' },
          { unit: '%', labels: false },
        ),
      },
    ],
  }
}

/**
 * Uses the 'plain' names, so a company with a nickname appears here under its longer name:
 * "大型排水设施管理" and not "大排".
 */
export const activityChart = (rows: UserActivityRow[]) =>
  barsOf(
    rows,
    ({ companyName }) => shortName(companyName, 'plain'),
    { 注册数量: 'registerUserCount', 日活跃用户数: 'dailyActiveUserCount' },
    { rate: { 日活跃率: 'dailyActiveRate' } },
  )

/** The chart as large as this room allows, in pixels. A round one is bound by the width too. */
export function enlarged(option: ChartOption | undefined, width: number, height: number): ChartOption | undefined {
  // Without a frame there is no height to start from, so the option, or undefined, goes back
  // unchanged.
  if (!option?.frame) return option
  // `series` may be missing, a single one or a list; this makes a list of all three.
  const series = [option.series ?? []].flat()
  const isRound = series.some(({ type }) => type === 'pie' || type === 'radar')
  // Never lower than the frame already is. In a room of 360 by 600 with a frame of 240, bars
  // become 600 high and a ring 360; in one of 360 by 200 both stay at 240.
  const size = Math.max(option.frame.height, isRound ? Math.min(width, height) : height)
  // A web in a room of 360 by 600 gets a radius of 360 / 2 - 58 = 122. Whatever changes is spread
  // into new objects, so the chart on the page, which may share this option, keeps its size.
  return {
    ...option,
    // Beside a web stand its names.
    ...(option.radar && { radar: { ...option.radar, radius: Math.min(width, size) / 2 - 58 } }),
    series: series.map((one) => (one.type === 'pie' ? { ...one, radius: ['60%', '92%'] } : one)),
    frame: { ...option.frame, height: size },
  }
}
