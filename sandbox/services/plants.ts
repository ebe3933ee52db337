/*
 * Makes up daily sewage figures for the treatment plants and answers queries on them, along with
 * limits, pumps and assessment points. The daily rows are built in one place, newest first within
 * a plant; the list, average and comparison routes filter those rows and reduce them with the same
 * averaging helpers. The other routes read the plant table or the city's stations directly.
 */
import dayjs from 'dayjs'
import type {
  AssessmentPoint, ComparedPeriod, PlantAverage, PlantDay, PlantLimit, SewageSystem,
} from '../../src/net/monitorStat/sewage'
import { chance } from '../city/readings'
import { stations, stationsFor, systems } from '../city/stations'
import type { Handlers } from '../handler'
import { remember } from '../state'
import { fullRow } from './stations'

/** What each plant can treat, in 10,000 tonnes a day, and its number. */
const plants = (
  [
    ['猎德', 1, 120], ['大坦沙', 2, 55], ['沥滘', 3, 75], ['西朗', 4, 50], ['大沙地', 5, 45], ['石井污', 6, 30],
    ['龙归', 8, 29], ['竹料', 9, 6], ['京溪', 10, 10], ['石井净', 11, 30], ['健康城', 15, 10], ['江高', 16, 16],
    ['大观', 17, 20],
  ] as const
).map(([system, id, capacity]) => ({ system, id, capacity, name: systems.find(({ name }) => name === system)!.plant }))

const days = 400

/** The plants' daily reports up to yesterday. 竹料 is three days behind. */
const reports = remember(() =>
  plants.flatMap(({ system, id, capacity, name }) =>
    Array.from({ length: days }, (_, at): PlantDay => {
      // `at` counts back from 0, so a plant's first row is its newest: yesterday for most, four
      // days ago for 竹料. `compare` depends on this order.
      const date = dayjs().subtract(at + (system === '竹料' ? 4 : 1), 'day').format('YYYY-MM-DD')
      // Scales the usual value by 0.85 plus 0.3 times the chance, so a chance of 0.5 gives exactly
      // the usual value. The key holds plant, quantity and day, which keeps the figures of
      // different rows apart.
      const about = (what: string, usual: number, digits: number) =>
        Number((usual * (0.85 + 0.3 * chance(`${id}${what}${date}`))).toFixed(digits))
      return {
        ...{ date, wasteWater: name, wasteWaterId: id, treatmentCapacity: about('volume', capacity * 0.95, 2) },
        ...{ cod: about('cod', 190, 0), ammonia: about('ammonia', 20, 1), tn: about('tn', 28, 1) },
        bod: chance(`${id}bod${date}`) < 0.1 ? null : about('bod', 85, 1),
      }
    }),
  ),
)

/**
 * Dates are compared as text, which works because YYYY-MM-DD sorts by time. Both ends count. A
 * missing start becomes '', which sorts before any date, and a missing end becomes '9', which
 * sorts after years that begin with 2.
 */
const inside = ({ dateStart = '', dateEnd = '9' }: Record<string, unknown>) =>
  reports.value.filter(({ date }) => date >= String(dateStart) && date <= String(dateEnd))

/**
 * Turns '3,1,' into [3, 1]. Empty pieces are dropped before `Number` could make them 0, and a
 * missing parameter gives an empty list.
 */
const list = (text: unknown) => String(text ?? '').split(',').filter(Boolean).map(Number)

/**
 * Leaves missing values out of both the sum and the count: 10, null and 20 give 15, not 10. With
 * no number at all the result is null rather than a division by zero.
 */
const mean = (values: (number | null | undefined)[]) => {
  const given = values.filter((value) => typeof value === 'number')
  return given.length ? Number((given.reduce((sum, value) => sum + value, 0) / given.length).toFixed(2)) : null
}

const means = (rows: PlantDay[]) => ({
  cod: mean(rows.map(({ cod }) => cod)),
  ammonia: mean(rows.map(({ ammonia }) => ammonia)),
  tn: mean(rows.map(({ tn }) => tn)),
  bod: mean(rows.map(({ bod }) => bod)),
})

/**
 * Without `periodOf` the period of each row is undefined, so a year forms one single group. With
 * it, the month decides: May gives 5, and as a quarter ceil(5 / 3) = 2.
 */
const compare =
  (periodOf?: (month: number) => number): Handlers[string] =>
  ({ params }) =>
    list(params.wasteWaterIds).flatMap((wasteWaterId) =>
      list(params.years).flatMap((year) => {
        const rows = reports.value.filter((row) => row.wasteWaterId === wasteWaterId && row.date.startsWith(`${year}-`))
        const periodOfRow = ({ date }: PlantDay) => periodOf?.(Number(date.slice(5, 7)))
        // The set keeps periods in the order met, and the rows run from newest to oldest, so a
        // full year yields quarters 4, 3, 2, 1. Reversing puts the earliest first. A plant and
        // year without rows adds nothing.
        return [...new Set(rows.map(periodOfRow))].reverse().map((period): ComparedPeriod => {
          const own = rows.filter((row) => periodOfRow(row) === period)
          const treatmentCapacity = mean(own.map((row) => row.treatmentCapacity))
          return { wasteWaterId, year, period, treatmentCapacity, ...means(own) }
        })
      }),
    )

export const plantServices: Handlers = {
  '/iot/wasteWaterData/list': ({ params }) => {
    const records = inside(params)
    return { records, totalRecord: records.length }
  },
  '/iot/wasteWaterData/statisticAvg': ({ params }): PlantAverage[] =>
    list(params.wasteWaterIds).flatMap((wasteWaterId) => {
      const rows = inside(params).filter((row) => row.wasteWaterId === wasteWaterId)
      // An empty array disappears in `flatMap`, so a plant without reports in the range is left
      // out instead of listed with nulls.
      if (!rows.length) return []
      const treatmentAvg = mean(rows.map(({ treatmentCapacity }) => treatmentCapacity))
      return { wasteWaterId, treatmentAvg, ...means(rows) }
    }),
  '/iot/wasteWaterData/compareByYear': compare(),
  '/iot/wasteWaterData/compareByQuarter': compare((month) => Math.ceil(month / 3)),
  '/iot/wasteWaterData/compareByMonth': compare((month) => month),

  '/iot/sewageIndicator/getSewageIndicator': (): PlantLimit[] =>
    plants.flatMap(({ system }) =>
      ([['COD', 180, 240], ['BOD', 80, 110], ['氨氮', 18, 25], ['总磷', 25, 35]] as const).map(([iid, grade3, grade5]) => ({
        ...{ sewageSystem: system === '石井污' ? '均禾' : system, iid, grade3, grade5 },
      })),
    ),

  '/vrek/bigScreen/getInfoBySewageName': ({ params }): SewageSystem => ({
    sewagefarm: plants
      .filter(({ system }) => system === params.sewageName)
      .map(({ system, capacity }) => ({ name: `${system}污水处理厂`, capacity })),
    pumps: stations
      .filter(({ type, system, name }) => type === 'Pure-Pump' && system === params.sewageName && name.endsWith('泵站'))
      .map(({ name }) => ({ name, capacity: 12.5, desginWaterLine: 5.2, collectTankHigh: 1.4, desginSize: 12 })),
  }),
  '/iot/facilityStat/getStatCheckPointByDistrict': ({ user, params }) => ({
    checkPointFacilityBeanList: stationsFor(user, 'WD')
      .filter(({ system, checkPoint }) => system === params.district2 && checkPoint)
      .map((station, at): AssessmentPoint => ({
        ...{ ...fullRow(station), bdx: at + 1, currentDevice: station.imei, downStartPipeHeight: 6 },
      })),
  }),
}
