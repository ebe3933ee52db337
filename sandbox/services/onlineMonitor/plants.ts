/*
 * Answers what the treatment plants did over days, months, quarters and years, together with the
 * limits, pumps and plants of each sewage system. The figures start from the rows of plantDays,
 * which are filtered by plant and period and then averaged by mean and quality. One function,
 * compare, serves all three lengths of period and adds rain from the gauges if asked. Nothing is
 * stored here; each answer is worked out anew.
 */
import dayjs from 'dayjs'
import type {
  AssessmentPoint,
  ComparedPeriod,
  PlantAverage,
  PlantDay,
  PlantLimit,
  SewageSystem,
  SystemPump,
} from '../../../src/net/monitorStat/sewage'
import { plantDays } from '../../city/plantDays'
import { chance, rainBetween } from '../../city/readings'
import { devices, systems, type System } from '../../city/stations'
import { takes, type Call, type Handlers } from '../../handler'
import { pageOf } from '../../paging'
import { fullRow, stationsFor } from './stations'

/**
 * Turns '6,7' into [6, 7] and a missing value into an empty list. The empty parts have to go
 * first, as Number('') is 0 and would look like an id or a month.
 */
const numbers = (text: unknown) =>
  String(text ?? '')
    .split(',')
    .filter(Boolean)
    .map(Number)

/** Days without a value don't count. */
function mean(rows: PlantDay[], field: 'cod' | 'ammonia' | 'tn' | 'bod' | 'treatmentCapacity'): number | null {
  // A measured 0 counts, since only the type is tested. If no day has a value the mean is null,
  // which keeps it apart from a mean of 0.
  const values = rows.map((row) => row[field]).filter((value) => typeof value === 'number')
  return values.length ? Number((values.reduce((sum, value) => sum + value, 0) / values.length).toFixed(2)) : null
}

const quality = (rows: PlantDay[]) => ({
  cod: mean(rows, 'cod'),
  ammonia: mean(rows, 'ammonia'),
  tn: mean(rows, 'tn'),
  bod: mean(rows, 'bod'),
})

/** Rain of some months: of one gauge, of the wettest, or of all of them on average. */
function rainIn(year: number, firstMonth: number, months: number, which: string): number {
  // Months are counted from 1 here but from 0 in Date, hence the subtraction.
  const from = dayjs(new Date(year, firstMonth - 1))
  // A text of digits alone picks the gauge with that imei. Any other text, such as 'maxRainfall',
  // takes all the gauges.
  const gauges = devices.filter(({ type, imei }) => type === 'RF' && (imei === which || !/^\d+$/.test(which)))
  const amounts = gauges.map((gauge) => rainBetween(gauge, from.valueOf(), from.add(months, 'month').valueOf()))
  if (which === 'maxRainfall') return Math.max(...amounts)
  // Without gauges the sum is divided by 1 instead of 0, which gives 0 and not NaN.
  return Number((amounts.reduce((sum, amount) => sum + amount, 0) / (amounts.length || 1)).toFixed(1))
}

/** Plants over the years asked for, in periods of some months. */
const compare =
  (months: 1 | 3 | 12) =>
  ({ params }: Call): ComparedPeriod[] => {
    // These are numbers of periods, not always of months: for quarters '3' means the third
    // quarter. If none are given, all periods of the year are taken.
    const asked = numbers(params.months)
    const periods = Array.from({ length: 12 / months }, (_, at) => at + 1).filter(
      (period) => !asked.length || asked.includes(period),
    )
    return numbers(params.years).flatMap((year) => {
      const days = plantDays(`${year}-01-01`, `${year}-12-31`, numbers(params.wasteWaterIds))
      return periods.flatMap((period) => {
        // August with quarters: 8 / 3 rounded up is 3, so the day belongs to the third period.
        // With 12 months every day falls into period 1.
        const own = days.filter(({ date }) => Math.ceil(Number(date.slice(5, 7)) / months) === period)
        // A period without any days is left out, not answered with empty averages.
        if (!own.length) return []
        const which = params.rainfall
        // The third quarter starts at month (3 - 1) * 3 + 1 = 7. The rain is worked out once per
        // period and is the same for all plants in it.
        const rain = which ? { rainfall: rainIn(year, (period - 1) * months + 1, months, which) } : {}
        return [...new Set(own.map(({ wasteWaterId }) => wasteWaterId))].map((wasteWaterId) => {
          const rows = own.filter((row) => row.wasteWaterId === wasteWaterId)
          const treatmentCapacity = mean(rows, 'treatmentCapacity')
          // For whole years the period is omitted, as it would be 1 in every row.
          return { wasteWaterId, year, ...(months < 12 && { period }), treatmentCapacity, ...quality(rows), ...rain }
        })
      })
    })
  }

/** Lower and upper limit of what flows into a plant. Those for nitrogen go by the name of phosphorus. */
const limits = [
  ['COD', 180, 220],
  ['BOD', 85, 100],
  ['氨氮', 19, 23],
  ['总磷', 27, 32],
] as const

/** As planned, whether it is connected or not. */
function pumpsOf({ name }: System): SystemPump[] {
  // The numbers become part of the pump names. A system that isn't listed gets two pumps.
  const planned = { 猎德: [1, 2, 3], 大坦沙: [1, 2, 5] }[name] ?? [1, 2]
  return planned.map((number) => {
    const pump = `${name}${number}号泵站`
    // Rounded before dividing, so that one decimal is left: a chance of 0.5 gives 120 / 10 = 12.
    const capacity = Math.round(20 + 200 * chance(pump)) / 10
    return {
      // Somebody typed a tab before this one.
      name: pump === '大坦沙5号泵站' ? `\t${pump}` : pump,
      capacity,
      desginSize: capacity,
      desginWaterLine: 5.2,
      collectTankHigh: 1.4,
    }
  })
}

/**
 * For the assessment points, bdx numbers the stations that are left after filtering, from 1 and
 * without gaps. It is a position in this one answer and may differ between users or systems.
 */
export const plantServices: Handlers = {
  '/iot/wasteWaterData/list': takes.get(({ params }) => pageOf(plantDays(params.dateStart, params.dateEnd), params)),
  '/iot/wasteWaterData/statisticAvg': takes.get(({ params }): PlantAverage[] => {
    const days = plantDays(params.dateStart, params.dateEnd, numbers(params.wasteWaterIds))
    return systems.flatMap(({ plantId: wasteWaterId }) => {
      const rows = days.filter((row) => row.wasteWaterId === wasteWaterId)
      // flatMap drops the empty array, so a plant without days in the window is missing from the
      // answer. The others keep the order of systems.
      return rows.length ? { wasteWaterId, treatmentAvg: mean(rows, 'treatmentCapacity'), ...quality(rows) } : []
    })
  }),
  '/iot/wasteWaterData/compareByYear': takes.get(compare(12)),
  '/iot/wasteWaterData/compareByQuarter': takes.get(compare(3)),
  '/iot/wasteWaterData/compareByMonth': takes.get(compare(1)),
  '/iot/sewageIndicator/getSewageIndicator': takes.get((): PlantLimit[] =>
    systems.flatMap(({ shortPlant: sewageSystem }) =>
      limits.map(([iid, grade3, grade5]) => ({ sewageSystem, iid, grade3, grade5 })),
    ),
  ),

  '/vrek/bigScreen/getInfoBySewageName': takes.get(({ params }): SewageSystem => {
    const system = systems.find(({ name }) => name === params.sewageName)
    // An unknown name is answered with empty lists and isn't refused.
    if (!system) return { pumps: [], sewagefarm: [] }
    const { name, capacity } = system
    return {
      pumps: pumpsOf(system),
      sewagefarm:
        name === '大坦沙'
          ? [
              { name: '大坦沙一二期污水处理厂', capacity: 33 },
              { name: '大坦沙三期污水处理厂', capacity: 22 },
            ]
          : [{ name: `${name}污水处理厂`, capacity }],
    }
  }),
  '/iot/facilityStat/getStatCheckPointByDistrict': takes.get(({ user, params }) => ({
    checkPointFacilityBeanList: stationsFor(user, 'WD')
      .filter(({ system, checkPoint }) => system === params.district2 && checkPoint)
      .map((gauge, at): AssessmentPoint => ({ ...fullRow(gauge), bdx: at + 1, currentDevice: gauge.imei })),
  })),
}
