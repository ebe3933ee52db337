import dayjs from 'dayjs'
import { remember } from '../state'
import type { Quantity, Station } from './stations'

const minute = 60_000
const hour = 60 * minute
const day = 24 * hour
/** Devices measure every five minutes. */
export const step = 5 * minute

/** When this city began to be watched: around that time every device shows its usual value. */
const beginning = remember(() => Date.now())

export const timeText = (time: number) => dayjs(time).format('YYYY-MM-DD HH:mm:ss')

/** A number from 0 to 1 that is always the same for a text. */
export function chance(text: string): number {
  let hash = 2166136261
  for (const character of text) hash = Math.imul(hash ^ character.codePointAt(0)!, 16777619)
  hash = Math.imul(hash ^ (hash >>> 15), 2246822507)
  hash = Math.imul(hash ^ (hash >>> 13), 3266489909)
  return ((hash ^ (hash >>> 16)) >>> 0) / 2 ** 32
}

/** Rain of five minutes, in mm: a shower before dawn, others when the day brings them. */
function rain(imei: string, time: number): number {
  const wet = dayjs(time).hour() === 5 || chance(`shower${Math.floor(time / hour)}`) > 0.88
  return wet ? Math.round(chance(`${imei}${time}`) * 20) / 10 : 0
}

/** What a device measured at a time that is a multiple of five minutes. */
export function reading({ imei }: Pick<Station, 'imei'>, { itemTypeName, usual }: Quantity, time: number): number {
  if (itemTypeName === 'rainfall') return rain(imei, time)
  const turn = chance(imei + itemTypeName) * day
  const wave = Math.sin(((time + turn) / day) * 2 * Math.PI) * 0.7 + Math.sin((time / hour) * 2) * 0.3
  const share = Math.min(1, Math.max(0, Math.abs(time - beginning.value) / hour - 1) / 3)
  return Number((usual * (1 + wave * share * 0.12)).toFixed(2))
}

/** When a device last measured. */
export const lastTime = ({ silent = 0 }: Station) => Math.floor((Date.now() - silent * hour) / step) * step

export interface Measurement {
  time: number
  value: number
}

/** All readings of a time, both ends included, as far as there are any. */
export function readings(station: Station, quantity: Quantity, from: number, to: number, every = step): Measurement[] {
  const end = Math.min(to, lastTime(station))
  const found: Measurement[] = []
  for (let time = Math.ceil(from / every) * every; time <= end; time += every) {
    found.push({ time, value: reading(station, quantity, time) })
  }
  return found
}

/** Rain of the last hours. */
export const rainOf = (station: Station, quantity: Quantity, hours: number) => {
  const end = lastTime(station)
  const sum = readings(station, quantity, end - hours * hour + step, end).reduce((total, { value }) => total + value, 0)
  return Number(sum.toFixed(1))
}
