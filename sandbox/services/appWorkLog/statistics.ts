/*
 * Works out how much pipe is planned and received in each part of the city, and daily figures for
 * the chart of pipes and wells. No daily figures are stored: `dayFigures` starts from the present
 * network and takes back later edits to get the chart as it stood. `pipeRow` and `wellRow` share
 * it and differ in which features count and how they are measured, by metres or by one each. The
 * reception figures go through `lengthsIn` for the whole city, a district or a single zone.
 */
import dayjs from 'dayjs'
import type { ReceptionStatistic } from '../../../src/areas/appWorkLog/receptionStatisticService'
import type { PipeLenStatRow, WellPointStatRow } from '../../../src/net/monitorStat/verification'
import { edits, main, operateOf } from '../../city/editLog'
import type { Feature } from '../../city/features'
import { featuresOf } from '../../city/network'
import { subZoneAt, subZones } from '../../city/places'
import { isDrain, metresOf, receivedLengths, receptions } from '../../city/receptions'
import { dayText, now } from '../../clock'
import { takes, type Call, type Handlers } from '../../handler'
import { pageOf } from '../../paging'

const rounded = (value: number, decimals = 2) => Number(value.toFixed(decimals))
const sum = (features: Feature[], measure: (feature: Feature) => number) =>
  rounded(features.reduce((total, feature) => total + measure(feature), 0))

/** What is planned and received in some 片区, in units of so many metres. */
function lengthsIn(parts: typeof subZones, unit: number) {
  // A pipe belongs wholly to the zone of its first point, even if it runs on into another. An
  // empty path is looked up at 0, 0.
  const liesThere = ({ path: [[x = 0, y = 0] = []] }: Feature) => parts.includes(subZoneAt({ x, y })!)
  const { city, district, extra } = receivedLengths(receptions.value.filter(({ line }) => liesThere(line)))
  // Metres are divided by `unit` and then rounded to two decimals: 1234.56 metres with a unit of
  // 1000 give 1.23. The extra length is reported by itself and isn't part of the actual one.
  return {
    plannedReceivedLength: rounded(sum(featuresOf().filter(isDrain).filter(liesThere), metresOf) / unit),
    actualReceivedLength: rounded((city + district) / unit),
    actualReceivedLength_district: rounded(district / unit),
    extraReceivedLength: rounded(extra / unit),
  }
}

function zoneFigures(part: (typeof subZones)[number]) {
  // A unit of 1 keeps metres here, while the districts above these zones are given in thousands of
  // metres.
  const { plannedReceivedLength: planned, actualReceivedLength: actual } = lengthsIn([part], 1)
  // A zone with nothing planned gets 0 instead of a division by zero. With 333.33 of 1000 metres
  // received the rate is 33.3.
  const receivedRate = planned ? rounded((actual / planned) * 100, 1) : 0
  return { zone: part.name, receivedRate, plannedReceivedLength: planned, actualReceivedLength: actual }
}

/** The days of a range for which there is a record, the latest first. Records are kept for a year. */
const daysOf = ({ startTime, endTime }: Call['params']) =>
  Array.from({ length: 365 }, (_, back) => dayText(dayjs(now()).subtract(back, 'day').valueOf())).filter(
    (day) => day >= startTime && day <= endTime,
  )

function bySort(features: Feature[], measure: (feature: Feature) => number) {
  const of = (sort: string) =>
    sum(
      features.filter(({ fields }) => fields.sort === sort),
      measure,
    )
  // `all` is summed over all the features, so it also takes in any whose sort is none of the
  // three.
  return { sewage: of('污水'), rain: of('雨水'), mixed: of('雨污合流'), all: sum(features, measure) }
}

/** The chart at the end of a day, and what was done to it on that day. */
function dayFigures(day: string, counts: (feature: Feature) => boolean, measure: (feature: Feature) => number) {
  const chart = new Set(featuresOf().filter(counts))
  // Later edits are undone from the last to the first. If a pipe went from A to B and then to C, C
  // gives way to B and B to A; in the other order both A and B would remain. The filter makes a
  // new array, so `reverse` leaves the stored edits alone.
  for (const { changes } of edits.value.filter(({ time }) => time.slice(0, 10) > day).reverse()) {
    for (const { before, after } of changes) {
      // The set compares by identity, so `after` must be the very object in the network. Deleting
      // one that isn't counted does nothing, so only `before` needs the test.
      if (after) chart.delete(after)
      if (before && counts(before)) chart.add(before)
    }
  }
  // An edit is measured by its main feature alone, however many changes it made.
  const done = (operate: string) =>
    sum(
      edits.value
        .filter((edit) => edit.time.startsWith(day) && operateOf(edit) === operate)
        .map((edit) => main(edit).feature)
        .filter(counts),
      measure,
    )
  // The office goes over a thousandth of the chart a day.
  const rechecked = rounded(0.62 - dayjs(now()).diff(day, 'day') / 1000, 3)
  // The rechecked share falls with age: 100 days back it is 0.62 - 0.1 = 0.52.
  return {
    ...bySort([...chart], measure),
    added: done('新增'),
    verified: done('修改'),
    deleted: done('删除'),
    rechecked,
  }
}

function pipeRow(day: string): PipeLenStatRow {
  const chart = dayFigures(day, isDrain, metresOf)
  // Everything received up to and including the day, a running total, whereas the added, verified
  // and deleted lengths are those of the day alone.
  const receivedLines = receptions.value.filter(({ time }) => time.slice(0, 10) <= day).map(({ line }) => line)
  const received = bySort(receivedLines, metresOf)
  return {
    UPDATETIME: `${day}T00:00:00`,
    WSPIPECHARTLEN: chart.sewage,
    YSPIPECHARTLEN: chart.rain,
    HSPIPECHARTLEN: chart.mixed,
    SUMPIPECHARTLEN: chart.all,
    WSPIPERECEIVELEN: received.sewage,
    YSPIPERECEIVELEN: received.rain,
    HSPIPERECEIVELEN: received.mixed,
    SUMPIPERECEIVELEN: received.all,
    APPADDLEN: chart.added,
    APPRECEIVELEN: chart.verified,
    APPDELETELEN: chart.deleted,
    DRAWINGINSERTLEN: 0,
    SUMRECHECKLEN: rounded(chart.all * chart.rechecked),
    RECHECKRATE: chart.rechecked,
    CHECKRATE: rounded(received.all / chart.all, 3),
  }
}

function wellRow(day: string): WellPointStatRow {
  // With a measure of 1 for each well the sums become counts. The rechecked number is rounded to
  // whole wells: 101 at 0.52 give 53.
  const chart = dayFigures(
    day,
    ({ table }) => table === 'PS_WELL_ZY',
    () => 1,
  )
  return {
    UPDATETIME: `${day}T00:00:00`,
    WSWELLCHARTNUM: chart.sewage,
    YSWELLCHARTNUM: chart.rain,
    HSWELLCHARTNUM: chart.mixed,
    SUMWELLCHARTNUM: chart.all,
    APPADDNUM: chart.added,
    APPRECEIVENUM: chart.verified,
    APPDELETENUM: chart.deleted,
    DRAWINGINSERTNUM: 0,
    SUMRECHECKNUM: Math.round(chart.all * chart.rechecked),
    RECHECKRATE: chart.rechecked,
  }
}

export const statisticServices: Handlers = {
  '/vrek/pipeReception/getReceptionStatistic': takes.get((): ReceptionStatistic => ({
    ...lengthsIn(subZones, 1000),
    details: ['中', '东', '南', '西', '北'].map((zone) => {
      const parts = subZones.filter((part) => part.zone === zone)
      return { district: `${zone}区分公司`, ...lengthsIn(parts, 1000), details: parts.map(zoneFigures) }
    }),
  })),
  '/vrek/updateReCheckStat/getPipeLenStatList': takes.get(({ params }) => pageOf(daysOf(params).map(pipeRow), params)),
  '/vrek/updateReCheckStat/getWellPointStatList': takes.get(({ params }) =>
    pageOf(daysOf(params).map(wellRow), params),
  ),
}
