import dayjs from 'dayjs'
import type { PlantDay } from '../../src/net/monitorStat/sewage'
import { dayText, now } from '../clock'
import { chance } from './readings'
import { systems, type System } from './stations'

/** What a plant reported of a day. Now and then nobody measured the BOD, and 竹料 never measures nitrogen. */
function report({ name, plant, plantId, capacity }: System, date: string): PlantDay {
  const about = (what: string, usual: number, digits: number) =>
    Number((usual * (0.85 + 0.3 * chance(`${plantId} ${what} ${date}`))).toFixed(digits))
  return {
    date,
    wasteWater: plant,
    wasteWaterId: plantId,
    treatmentCapacity: about('volume', capacity * 0.95, 2),
    cod: about('cod', 200, 0),
    ammonia: about('ammonia', 21, 1),
    tn: name === '竹料' ? null : about('nitrogen', 29, 1),
    bod: chance(`${plantId} ${date}`) > 0.9 ? null : about('bod', 92, 1),
  }
}

/**
 * The plants' reports from one day to another, the newest first, up to yesterday. They begin four years before this
 * one. Whoever asks for "04-31" means the end of the month.
 */
export function plantDays(from = '', to = '9999-12-31', plantIds?: number[]): PlantDay[] {
  const today = dayjs(now())
  const first = [from, `${today.year() - 4}-01-01`].sort()[1]!
  const yesterday = today.subtract(1, 'day')
  const days: string[] = []
  let day = dayjs(to).isBefore(yesterday) ? dayjs(to) : yesterday
  for (; dayText(day.valueOf()) >= first; day = day.subtract(1, 'day')) days.push(dayText(day.valueOf()))
  // The last three reports of 竹料 have not come yet.
  const late = dayText(today.subtract(3, 'day').valueOf())
  return days
    .filter((date) => date <= to)
    .flatMap((date) =>
      systems
        .filter(({ name, plantId }) => (plantIds?.includes(plantId) ?? true) && (name !== '竹料' || date < late))
        .map((system) => report(system, date)),
    )
}
