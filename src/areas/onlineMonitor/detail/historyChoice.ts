import dayjs from 'dayjs'
import { reactive } from 'vue'
import type { LevelKind } from './history'

const dayText = (day?: dayjs.ConfigType) => dayjs(day).format('YYYY-MM-DD')

/** Which day and level the user looks at. It stays from device to device. */
export function historyChoice() {
  const choice = reactive({ date: dayText(), today: dayText(), kind: '城建液位' as LevelKind })
  // An app that stays open comes into the next day.
  const renewToday = () => (choice.today = dayText())
  const choose = (date: string) => {
    renewToday()
    if (date) choice.date = date < choice.today ? date : choice.today
  }
  return {
    choice,
    renewToday,
    /** Never beyond today. */
    choose,
    look: (kind: LevelKind) => void (choice.kind = kind),
    step: (days: number) => choose(dayText(dayjs(choice.date).add(days, 'day'))),
    /** Whoever looked at the present day does so again when a device is opened. */
    begin() {
      const wasToday = choice.date === choice.today
      renewToday()
      if (wasToday) choice.date = choice.today
    },
  }
}
export type HistoryChoice = ReturnType<typeof historyChoice>
