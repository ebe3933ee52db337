import dayjs from 'dayjs'
import { remember, resetSandbox } from './state'

/** Spans of time in ms, for seeds that count back from `now()`. */
export const minute = 60_000
export const hour = 60 * minute
export const day = 24 * hour

/** Set for the length of one reset. */
let firstMorning: string | undefined

function clockAt(time?: string) {
  const began = dayjs(time).valueOf()
  return { began, ahead: time ? began - Date.now() : 0 }
}

const clock = remember(() => clockAt(firstMorning))

/** The city's time in ms: that of this machine, unless `setClock` was called. */
export const now = () => Date.now() + clock.value.ahead

/** When the first morning began. */
export const beginning = () => clock.value.began

/** Moves the first morning to another time, such as "2024-05-01 10:00". The records stay as they are. */
export function setClock(time: string) {
  clock.value = clockAt(time)
}

/** Resets the sandbox with its clock at that time, so that every seed counts back from there. */
export function resetAt(time: string) {
  firstMorning = time
  resetSandbox()
  firstMorning = undefined
}

export const timeText = (time = now()) => dayjs(time).format('YYYY-MM-DD HH:mm:ss')
export const dayText = (time = now()) => dayjs(time).format('YYYY-MM-DD')
