import { twoDigits } from '@/components/form/dates'
import type { Reading } from '@/net/deviceIotService'
import { groupBy } from '@/shell/groupBy'

/** Labels of a day's five-minute slots, "00:00" to "23:55". */
export const slots = Array.from({ length: 288 }, (_, slot) =>
  [Math.floor(slot / 12), (slot % 12) * 5].map(twoDigits).join(':'),
)

/** "HH:mm" of a reading. */
export const timeOf = ({ deviceUpdateTime }: Reading) => deviceUpdateTime.split(' ')[1]?.slice(0, 5)

/** The first three days that have readings, each with its values in the slots of a day. */
export function valuesByDay(all: Reading[]) {
  const days = groupBy(all, ({ deviceUpdateTime }) => deviceUpdateTime.split(' ')[0]!)
  return [...days].slice(0, 3).map(([name, readings]) => {
    const bySlot = new Map(readings.map((reading) => [timeOf(reading), reading.value]))
    return { name, readings, values: slots.map((slot) => bySlot.get(slot) ?? '-') }
  })
}
