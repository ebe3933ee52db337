import dayjs from 'dayjs'
import { monitorStatService, type MonitoredFacility, type MonitorItem } from '@/net/monitorStatService'
import { groupBy } from '@/shell/groupBy'

/** Where a flattened record keeps what is measured. Other items are left out. */
const fields = {
  ultrasoundWaterLine: 'waterLine',
  urbanWaterLine: 'urbanWaterLine',
  rainfall: 'rainFall',
  voltage: 'voltage',
  signalStrength: 'signalStrength',
  information: 'information',
  current: 'usage',
  burglarAlarm: 'burglarAlarm',
} as const
type FieldOf = typeof fields

/** The latest values of a station, each under a name of its own. */
export type MeasuredFields = { [K in FieldOf[keyof FieldOf]]?: MonitorItem }
export type FlatFacility<T = MonitoredFacility> = Omit<T, 'items'> & MeasuredFields

/** The plants and pump stations of the city. A list that does not come counts as empty: the map is there without it. */
async function stationsOf(facilityTypeName: 'CSPS-Sewage' | 'Pure-Pump'): Promise<MonitoredFacility[]> {
  try {
    return (await monitorStatService.getCurrentUserFacilityMonitorByType({ facilityTypeName })) || []
  } catch (error) {
    console.error('[失败]查询厂站', error)
    return []
  }
}

/** Stations under the plant or system that they belong to. */
export const byUnit = <T extends MonitoredFacility>(stations: T[]) =>
  groupBy(stations, ({ UnitsName }) => UnitsName ?? '')

export const facilityModel = {
  /** The record with its items as fields, the last of a kind counting. */
  getFacility<T extends { items?: MonitorItem[] }>({ items, ...facility }: T): FlatFacility<T> {
    const measured: MeasuredFields = {}
    for (const item of items ?? []) {
      const field = fields[item.itemTypeName as keyof FieldOf]
      if (field) measured[field] = item
    }
    return { ...facility, ...measured }
  },

  /** The measuring stations of each plant under `obj`, and the first of each as `data`. */
  async getSewageData() {
    const plants = byUnit(await stationsOf('CSPS-Sewage'))
    return { obj: Object.fromEntries(plants), data: [...plants.values()].map(([first]) => first!) }
  },

  async getPumpData() {
    return (await stationsOf('Pure-Pump')).filter(isPumpStation)
  },
}

/** The list of pump stations also holds parts of plants, whose names begin otherwise. */
export const isPumpStation = ({ name = '' }: Pick<MonitoredFacility, 'name'>) => name.indexOf('泵站') > 0

/** Gauges of the city's water-purification company. */
export const isUnknownPoint = ({ imei }: { imei?: string }) => imei?.startsWith('K') ?? false

type Readiness = Pick<MonitoredFacility, 'onlineState' | 'isEnable'>
export const isOnline = ({ onlineState }: Readiness) => Boolean(Number(onlineState))
/** Online and in use: only then an alarm means something. Short rows do not tell whether it is in use. */
export const isLive = (facility: Readiness) => isOnline(facility) && facility.isEnable !== false

/** The class of colour that a state or a station has; nothing special is ''. */
export type Signal = '' | 'success' | 'warning' | 'danger' | 'offline'
const signals: Record<string, Signal> = { 1: 'warning', 2: 'danger' }

export const signalOfState = (state: unknown): Signal => signals[String(state)] ?? ''
export function signalOf(facility: MonitoredFacility): Signal {
  if (isUnknownPoint(facility)) return 'success'
  return isLive(facility) ? signalOfState(facility.state) : 'offline'
}

/** A measured value or height, whichever way the services write it; NaN, which exceeds nothing, for none. */
export const measured = (value: unknown) => (value === null || value === '' ? NaN : Number(value))

type Level = Pick<MonitorItem, 'dValue' | 'warningHeight' | 'alarmHeight'>

/** 0 low water, 1 full pipe, 2 above the control level. */
export function levelState({ dValue, warningHeight, alarmHeight }: Level): 0 | 1 | 2 {
  const level = measured(dValue)
  if (level > measured(alarmHeight)) return 2
  return level > measured(warningHeight) ? 1 : 0
}

const twoHours = 7_200_000

/** Whether a level was measured too long ago to tell anything about now. */
export const isStale = (deviceUpdateTime: string | undefined, now = Date.now()) =>
  !(now - dayjs(deviceUpdateTime || NaN).valueOf() <= twoHours)
