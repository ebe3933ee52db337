import { beginning, day, hour, minute, now } from '../clock'
import type { Quantity } from './quantities'
import type { Station } from './stations'

/** A number from 0 to 1 that is always the same for a text. */
export function chance(text: string): number {
  let hash = 2166136261
  for (let at = 0; at < text.length; at++) hash = Math.imul(hash ^ text.charCodeAt(at), 16777619)
  hash = Math.imul(hash ^ (hash >>> 15), 2246822507)
  hash = Math.imul(hash ^ (hash >>> 13), 3266489909)
  return ((hash ^ (hash >>> 16)) >>> 0) / 2 ** 32
}

/** In some hours it rains for half of them: always when people go to work, otherwise once in four days. */
const isWet = (time: number) => new Date(time).getHours() === 7 || chance(`rain ${Math.floor(time / hour)}`) > 0.99
const rain = (imei: string, time: number) =>
  isWet(time) && time % hour < hour / 2 ? Math.round(chance(`${imei} ${time}`) * 20) / 10 : 0

/** Devices measure every five minutes; people take a sample a day. */
const stepOf = ({ sampled }: Quantity) => (sampled ? day : 5 * minute)

/**
 * What a device measured at one of its steps; the same whenever somebody asks. On the first morning it is what is
 * usual there, so that it can be told beforehand; before and after that it rises and falls.
 */
export function reading({ imei }: Station, quantity: Quantity, time: number): number {
  const { itemTypeName, usual, datum = 0 } = quantity
  if (itemTypeName === 'rainfall') return rain(imei, time)
  const hours = time / hour + chance(imei) * 24
  const wave = 0.7 * Math.sin((hours / 12) * Math.PI) + 0.3 * Math.sin(hours * 2)
  const share = Math.min(1, Math.max(0, Math.abs(time - beginning()) / hour - 2))
  return Number((datum + usual * (1 + 0.12 * wave * share)).toFixed(2))
}

/** When a quantity was last measured. */
export function lastTime({ silent }: Station, quantity: Quantity): number {
  const end = silent ? beginning() - silent * hour : now()
  return Math.floor(end / stepOf(quantity)) * stepOf(quantity)
}

export interface Reading {
  time: number
  value: number
}

/** All readings from one time to another, as far as there are any. */
export function readings(station: Station, quantity: Quantity, from: number, to: number, every = 0): Reading[] {
  const step = Math.max(every, stepOf(quantity))
  const end = Math.min(to, lastTime(station, quantity))
  const found: Reading[] = []
  for (let time = Math.ceil(from / step) * step; time <= end; time += step) {
    found.push({ time, value: reading(station, quantity, time) })
  }
  return found
}

const sum = (values: Reading[]) => Number(values.reduce((total, { value }) => total + value, 0).toFixed(1))

/** Rain of the last hours, in mm. */
export function recentRain(gauge: Station, quantity: Quantity, hours: number): number {
  const end = lastTime(gauge, quantity)
  return sum(readings(gauge, quantity, end - hours * hour + 1, end))
}

/** Rain between two times, which may lie years apart: only wet hours are looked at. */
export function rainBetween(gauge: Station, from: number, to: number): number {
  const [quantity] = gauge.quantities
  let total = 0
  for (let time = from; time < to; time += hour) {
    if (isWet(time)) total += sum(readings(gauge, quantity!, time, Math.min(to, time + hour) - 1))
  }
  return Number(total.toFixed(1))
}
