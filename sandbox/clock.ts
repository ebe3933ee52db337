import dayjs from 'dayjs'
import { remember } from './state'

const clock = remember(() => ({ began: Date.now(), ahead: 0 }))

/** The city's time in ms: that of this machine, unless `setClock` was called. */
export const now = () => Date.now() + clock.value.ahead

/** When the first morning began. */
export const beginning = () => clock.value.began

/** Starts the first morning at another time, such as "2024-05-01 10:00". */
export function setClock(time: string) {
  const began = dayjs(time).valueOf()
  clock.value = { began, ahead: began - Date.now() }
}

export const timeText = (time = now()) => dayjs(time).format('YYYY-MM-DD HH:mm:ss')
export const dayText = (time = now()) => dayjs(time).format('YYYY-MM-DD')
