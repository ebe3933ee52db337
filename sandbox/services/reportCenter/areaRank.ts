/*
 * Ranks the city's areas by mean COD over the months of a year up to the one asked for, highest
 * first. Nothing is stored: meansOf works the figures out from the area's name and the months. The
 * order, the changes and the yearly lists therefore agree only while chance gives the same number
 * for the same text.
 */
import dayjs from 'dayjs'
import { sumOf } from '../../../src/components/figures'
import type { WQRankRow } from '../../../src/net/monitorStatService'
import { subZones } from '../../city/places'
import { chance } from '../../city/readings'
import { now } from '../../clock'
import { takes, type Handlers } from '../../handler'

const areas = subZones.map(({ zone, name }) => `${zone}区${name}`)

const monthsTo = (year: number, last: number) =>
  Array.from({ length: last }, (_, at) => `${year}-${String(at + 1).padStart(2, '0')}`)

function meansOf(area: string, months: string[]) {
  const strength = 0.7 + 0.4 * chance(area) + sumOf(months.map((month) => 0.6 * chance(area + month))) / months.length
  return { avgCOD: 190 * strength, avgNH: 19 * strength + 3 * chance(`NH ${area}`), avgBOD: 82 * strength }
}

const ranking = (months: string[]) => areas.toSorted((a, b) => meansOf(b, months).avgCOD - meansOf(a, months).avgCOD)

export const areaRankServices: Handlers = {
  '/vrek/checkPointRank/getRankInfoByYearMonth': takes.get(({ params: { yearMonth } }): WQRankRow[] => {
    // The laboratory needs a month for its figures.
    const latest = dayjs(now()).subtract(2, 'month').format('YYYY-MM')
    // Comparing as text follows the calendar because both sides are zero-padded YYYY-MM.
    if (!(yearMonth >= '2020-03' && yearMonth <= latest)) return []
    const [year, month] = yearMonth.split('-').map(Number)
    const months = monthsTo(year, month)
    // January is compared with itself, so its changes are 0. For March, months holds 01 to 03 and
    // before holds 01 to 02.
    const before = month > 1 ? months.slice(0, -1) : months
    // An area at index 4 before and 2 now gets a rankChange of 1: only the direction is sent.
    const earlier = ranking(before)
    return ranking(months).map((district, at) => ({
      district,
      rank: at + 1,
      rankChange: String(Math.sign(earlier.indexOf(district) - at)),
      scoreChange: String(Math.sign(meansOf(district, months).avgCOD - meansOf(district, before).avgCOD)),
      thisYear: { year, ...meansOf(district, months) },
      lastYear: { year: year - 1, ...meansOf(district, monthsTo(year - 1, 12)) },
      yearRankList: months.toReversed().map((one) => ({ yearMonth: one, ...meansOf(district, [one]) })),
    }))
  }),
}
