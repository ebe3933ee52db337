/*
 * Turns assessment points into points of the history view, each with its chartable items. Nothing
 * is requested while the list is built: an item holds a `load` that closes over its point and asks
 * for data when it gets a window. Levels and samples go through `drawReadings`, which yields
 * nothing without readings; the comparison of days has its own request and chart but keeps to the
 * same result.
 */
import dayjs from 'dayjs'
import type { MonitorItem } from '@/net/deviceIot/facilityRecords'
import type { AssessmentPoint } from '@/net/monitorStat/sewage'
import { monitorStatService } from '@/net/monitorStatService'
import { slots, valuesByDay, facilityModel, measured, levelMark, markLevels } from '@/areas/onlineMonitor'
import { drawReadings, type HistoryItem, type HistoryPoint, type HistoryWindow } from './history'
import { load3DaysChart } from '../sewageChartOptions'

interface Level {
  name: string
  itemTypeName: 'ultrasoundWaterLine' | 'urbanWaterLine'
  heights: Partial<MonitorItem>
  min?: number
}

/** A level with the heights that it must not reach. */
function drawLevel({ imei, checkPoint }: AssessmentPoint, level: Level, window: HistoryWindow) {
  const { name, itemTypeName, heights, min } = level
  const { warningHeight, alarmHeight } = heights
  // The control height counts at points whose `checkPoint` is 2, as number or as text; elsewhere
  // its mark gets undefined.
  const controlHeight = Number(checkPoint) === 2 ? heights.controlHeight : undefined
  // The axis ends at the next whole metre above the alarm height, so that its mark stays inside
  // the chart: 3.2 gives 3.7 and rounds to 4, and an even 3 also ends at 4.
  return drawReadings(`${imei}_${itemTypeName}`, window, {
    name,
    axisName: `${name}(m)`,
    min,
    max: Math.round(measured(alarmHeight) + 0.5) || undefined,
    marks: markLevels(
      levelMark(warningHeight, `${warningHeight}\n管顶`, 'start', '#fea40d'),
      levelMark(alarmHeight, `地面${alarmHeight}`, 'middle', '#fe291a'),
      levelMark(controlHeight, `控制${name}${controlHeight}`, 'middle', '#fe7026'),
    ),
  })
}

/**
 * Two days are subtracted because the chosen day counts as the third: 2026-05-10 asks for 05-08 to
 * 05-10. One device is asked for, so the first entry of the answer is enough.
 */
async function compareDays({ imei }: AssessmentPoint, heights: Partial<MonitorItem>, { searchDate }: HistoryWindow) {
  const [answer] =
    (await monitorStatService.getHourlyDataStatsByItemId({
      imeis: imei,
      stepMinute: 5,
      itemCustom: 'ultrasoundWaterLine',
      facilityTypeName: 'WD',
      dateStart: dayjs(searchDate).subtract(2, 'day').format('YYYY-MM-DD'),
      dateEnd: searchDate,
    })) ?? []
  const days = valuesByDay(answer?.data ?? [])
  if (!days.length) return undefined
  const { warningHeight, alarmHeight } = heights
  // A value's position in its day is its time: the value at index `at` belongs to `slots[at]`.
  // Dropping gaps from `values` would shift every later row.
  return {
    option: load3DaysChart({ xData: slots, days, warningHeight, alarmHeight, searchType: '水深' }),
    rows: days.flatMap(({ name, values }) => values.map((value, at) => ({ time: `${name} ${slots[at]}`, value }))),
  }
}

function itemsOf(point: AssessmentPoint): HistoryItem[] {
  const { waterLine = {}, urbanWaterLine = {} } = facilityModel.getFacility(point)
  const depth: Level = { name: '水深', itemTypeName: 'ultrasoundWaterLine', heights: waterLine }
  // This axis starts at the pipe's height instead of the chart's default, or at 0 where that
  // height is missing.
  const urban: Level = {
    name: '液位',
    itemTypeName: 'urbanWaterLine',
    heights: urbanWaterLine,
    min: measured(point.downStartPipeHeight) || 0,
  }
  const samples = [
    { name: 'COD', itemTypeName: 'cod' },
    { name: '氨氮', itemTypeName: 'ammonia' },
  ].map(({ name, itemTypeName }): HistoryItem => ({
    name,
    lookBack: 'threeMonths',
    load: (window) =>
      // Samples are taken by day.
      drawReadings(`${point.imei}_${itemTypeName}`, window, { name, axisName: `${name}(mg/L)` }, (time) =>
        time.slice(0, 10),
      ),
  }))
  // `waterLine` serves both the depth and the comparison, so their marks agree. Samples are
  // offered where `checkPoint` is 1.
  return [
    { name: '测量水深', lookBack: 'day', load: (window) => drawLevel(point, depth, window) },
    { name: '城建液位', lookBack: 'day', load: (window) => drawLevel(point, urban, window) },
    { name: '水深三天对比', lookBack: 'day', byDay: true, load: (window) => compareDays(point, waterLine, window) },
    ...(Number(point.checkPoint) === 1 ? samples : []),
  ]
}

export const pipeNetworkChart = (points: AssessmentPoint[]): HistoryPoint[] =>
  points.map((point) => ({ name: point.name ?? '', items: itemsOf(point) }))
