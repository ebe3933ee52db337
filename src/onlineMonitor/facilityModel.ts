import dayjs from 'dayjs'
import { monitorStatService, type MonitoredFacility, type MonitorItem } from '@/net/monitorStatService'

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
    const obj: Record<string, MonitoredFacility[]> = {}
    for (const station of await stationsOf('CSPS-Sewage')) (obj[station.UnitsName ?? ''] ??= []).push(station)
    return { obj, data: Object.values(obj).map(([first]) => first!) }
  },

  /** The list also holds parts of plants, whose names begin otherwise. */
  async getPumpData() {
    return (await stationsOf('Pure-Pump')).filter(({ name = '' }) => name.indexOf('泵站') > 0)
  },
}

/** Gauges of the city's water-purification company. */
export const isUnknownPoint = ({ imei = '' }: { imei?: string }) => imei.startsWith('K')

export const isOnline = ({ onlineState }: Pick<MonitoredFacility, 'onlineState'>) => Boolean(Number(onlineState ?? 0))
/** Whether its values count: a device can answer and yet be out of use. */
export const isLive = (facility: Pick<MonitoredFacility, 'onlineState' | 'isEnable'>) =>
  isOnline(facility) && Boolean(facility.isEnable)

/** What a station's state means, for colours; nothing special is ''. */
export type Signal = '' | 'success' | 'warning' | 'danger' | 'offline'
const signals: Record<string, Signal> = { 1: 'warning', 2: 'danger' }

export const signalOfState = (state: unknown): Signal => signals[String(state)] ?? ''
/** The colour of a station on the map and in its window there. */
export const signalOf = (facility: MonitoredFacility): Signal => {
  if (isUnknownPoint(facility)) return 'success'
  return isLive(facility) ? signalOfState(facility.state) : 'offline'
}

/** By whom a station is assessed, as the filter names it. */
export const checkPointNames = { 1: '本公司', 2: '水务局-排水', 3: '水务局-净水' } as const
export const signalOfCheckPoint = (checkPoint: unknown): Signal =>
  ({ 1: 'warning', 2: 'danger', 3: 'danger' } as Record<string, Signal>)[String(checkPoint)] ?? ''

/** A measured value or height, whichever way the services write it; NaN, which exceeds nothing, for none. */
export const measured = (value: unknown) => (value === null || value === '' ? NaN : Number(value))

type Level = Pick<MonitorItem, 'dValue' | 'warningHeight' | 'alarmHeight' | 'controlHeight'>

/** 0 low water, 1 full pipe, 2 above the control level. */
export function levelState({ dValue, warningHeight, alarmHeight }: Level): 0 | 1 | 2 {
  const level = measured(dValue)
  if (level > measured(alarmHeight)) return 2
  return level > measured(warningHeight) ? 1 : 0
}

/** The same for the list of stations, where thresholds lie a centimetre lower. Exactly on one there is no state. */
export function listedLevelState({ dValue, warningHeight, alarmHeight }: Level): 0 | 1 | 2 | undefined {
  const [level, warning, alarm] = [measured(dValue), measured(warningHeight) - 0.01, measured(alarmHeight) - 0.01]
  if (level < warning) return 0
  if (level > alarm) return 2
  return level > warning && level < alarm ? 1 : undefined
}

/** For stations that the water authority assesses for drainage. */
export const controlState = ({ dValue, controlHeight }: Level): 0 | 1 =>
  measured(dValue) > measured(controlHeight) ? 1 : 0

const twoHours = 7_200_000

/** Whether a level was measured too long ago to tell anything about now. */
export const isStale = (deviceUpdateTime: string | undefined, now = Date.now()) =>
  !(now - dayjs(deviceUpdateTime || NaN).valueOf() <= twoHours)
