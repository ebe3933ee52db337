/*
 * Turns what the services tell of a device into one shape, RealTimeValues, whatever its type.
 * askValues chooses the way: level gauges and pressure gauges cost a further request, while rain
 * and water-logging are read from the facility record that the caller has already loaded. The
 * readers themselves ask nothing, so they can be tested with plain data. Failures of a request are
 * not caught here and reach the caller.
 */
import dayjs from 'dayjs'
import { nowAs } from '@/components/form/dates'
import {
  deviceIotService,
  type AlarmState,
  type FacilityType,
  type Measured,
  type Reading,
  type RealTimeItem,
} from '@/net/deviceIotService'
import { monitorStatService } from '@/net/monitorStatService'
import { isOnline, levelState, measured, type FlatFacility } from '../facilityModel'

/** A value with its name. */
export interface ValueRow {
  nameCN: string
  dValue?: Measured
  /**
   * The state worked out from thresholds for a judged level, otherwise whatever the service sent
   * with the item.
   */
  status?: AlarmState
}

/** What a device measures just now. */
export interface RealTimeValues {
  online: boolean
  /** When it did, as it is shown. */
  updateDate: string
  /**
   * '-' stands for no known time; water-logging leaves it empty because its date field holds the
   * whole text.
   */
  updateTime: string
  rows: ValueRow[]
  /** Water samples that people took there, and the day they did. */
  samples: ValueRow[]
  checkDate: string
}

type Times = Pick<RealTimeValues, 'updateDate' | 'updateTime'>
const noTime: Times = { updateDate: '', updateTime: '-' }
const timesOf = (text?: string): Times => {
  // dayjs(undefined) would mean the present moment, so a missing time is turned into NaN, which is
  // invalid and ends in noTime.
  const time = dayjs(text || NaN)
  return time.isValid() ? { updateDate: time.format('YYYY-MM-DD'), updateTime: time.format('HH:mm') } : noTime
}

/**
 * Spread into several results, which then share this one array; adding to the samples of one would
 * change the others.
 */
const noSamples = { samples: [], checkDate: '' }

const units: Partial<Record<FacilityType, string>> = { WD: '(m)', RF: '(mm)', Pressure: '(Pa)' }
export const unitOf = (type?: FacilityType) => (type && units[type]) ?? ''

/**
 * One missing part makes the total NaN and so the answer undefined: 1 and 6 give '7.00', 1 and
 * nothing give no value.
 */
const sum = (...parts: unknown[]) => {
  const total = parts.reduce<number>((all, part) => all + measured(part), 0)
  return Number.isNaN(total) ? undefined : total.toFixed(2)
}

/** Levels that the water authority has set hold at its own points alone. */
export const hasControlLevel = ({ information }: FlatFacility) => [2, 3].includes(Number(information?.checkPoint))

/** How the place of a device is built. */
export function monitorSetting(type: FacilityType | undefined, facility: FlatFacility): ValueRow[] {
  const { information, diameter, wellHeight, elevation, urbanWaterLine, rfPipePoint, district2 } = facility
  if (type === 'RF') {
    return [
      { nameCN: '关联设施', dValue: rfPipePoint },
      { nameCN: '监测区域', dValue: district2?.replace('集水区', '系统') },
    ]
  }
  // Types other than RF and WD have no rows about their place.
  if (type !== 'WD') return []
  const wells: ValueRow[] = [
    { nameCN: '井深', dValue: information?.wellDepth },
    { nameCN: '管顶高程', dValue: sum(diameter, wellHeight) },
    { nameCN: '地面高程', dValue: elevation },
  ]
  return hasControlLevel(facility) ? [...wells, { nameCN: '控制液位', dValue: urbanWaterLine?.controlHeight }] : wells
}

const hidden = ['电压', '电量']
const sampled: Record<string, string> = { 化学需氧量: 'COD', 氨氮浓度: '氨氮浓度', 生物需氧量: 'BOD' }

/** A level gauge's values. Without thresholds in the city's own levels there are neither states nor a time. */
export function readLevels(
  facility: FlatFacility,
  { monitor = [], onlineState }: { monitor?: RealTimeItem[]; onlineState?: number },
): RealTimeValues {
  const { waterLine, urbanWaterLine } = facility
  // Both heights must be numbers. null, '' and undefined become NaN in measured, so one gap is
  // enough to switch judging off for both kinds of level.
  const isJudged = [urbanWaterLine?.warningHeight, urbanWaterLine?.alarmHeight].map(measured).every(Number.isFinite)
  // The keys have to equal the items' nameCN, by which thresholds are looked up below.
  const thresholds: Record<string, object | undefined> = { 测量水深: waterLine, 城建液位: urbanWaterLine }

  const shown = monitor.filter(({ nameCN }) => !hidden.includes(nameCN))
  const samples = shown.filter(({ nameCN }) => nameCN in sampled)
  // The sort works on the new array from filter and map, so the caller's list keeps its order.
  // Names of equal length stay in the order they came.
  const rows = shown
    .filter(({ nameCN }) => !(nameCN in sampled))
    .map(({ nameCN, dValue, status }) => {
      const isLevel = isJudged && nameCN in thresholds
      // dValue comes after the spread because the threshold item can carry a dValue of its own,
      // which must not replace the one being judged. If that item is missing, the level counts as
      // 0.
      return { nameCN, dValue, status: isLevel ? levelState({ ...thresholds[nameCN], dValue }) : status }
    })
    .sort((one, other) => one.nameCN.length - other.nameCN.length)

  // Both of its times are needed, and the earlier is shown: 08:00:00 and 08:07:00 give 08:00.
  // Sorting them as text works because year, month and day lead, with fixed widths.
  const depth = isJudged ? monitor.find(({ nameCN }) => nameCN === '测量水深') : undefined
  // A device whose clock is fast has not measured in the future.
  const measuredAt = depth?.time && depth.deviceUpdateTime && [depth.time, depth.deviceUpdateTime].sort()[0]
  return {
    online: isOnline({ onlineState }),
    ...timesOf(measuredAt || undefined),
    rows,
    samples: samples.map(({ nameCN, dValue }) => ({ nameCN: sampled[nameCN]!, dValue })),
    checkDate: samples.at(-1)?.time?.slice(0, 10) ?? '',
  }
}

function readRain(facility: FlatFacility): RealTimeValues {
  const { dValue, dValue3, dValue6, dValue12, deviceUpdateTime } = facility.rainFall ?? {}
  return {
    online: isOnline(facility),
    ...timesOf(deviceUpdateTime),
    rows: [
      { nameCN: '实时降雨', dValue },
      { nameCN: '3小时累计', dValue: dValue3 },
      { nameCN: '6小时累计', dValue: dValue6 },
      { nameCN: '12小时累计', dValue: dValue12 },
    ],
    ...noSamples,
  }
}

/**
 * The time is passed on unparsed, so updateDate may hold both day and hour.
 */
const readWaterLogging = (facility: FlatFacility): RealTimeValues => ({
  online: isOnline(facility),
  updateDate: facility.waterLine?.deviceUpdateTime ?? '',
  updateTime: '',
  rows: [{ nameCN: '积水速度', dValue: facility.waterLine?.dValue }],
  ...noSamples,
})

/** A pressure gauge tells its latest value only among those of the day. */
export function readPressure(readings: Reading[]): RealTimeValues {
  // The last reading counts as the latest, so the list has to run forward in time.
  const latest = readings.at(-1)
  const [updateDate = '', updateTime = '-'] = latest?.deviceUpdateTime.split(' ') ?? []
  const rows = latest ? [{ nameCN: '瞬时压力', dValue: latest.value }] : []
  return { online: true, updateDate, updateTime, rows, ...noSamples }
}

/**
 * Both ends lie within the same day, down to its last second.
 */
export const dayOf = (date: string) => ({ dateStart: `${date} 00:00:00`, dateEnd: `${date} 23:59:59` })

export const askPressure = async (imei: string, date: string) =>
  (await monitorStatService.getHistoricalDataByItemId({ itemId: `${imei}_pressure`, ...dayOf(date) })) || []

/**
 * The part of a PresentDevice that is needed here, so the page can hand over its record as it is.
 */
interface Asked {
  imei: string
  type?: FacilityType
  facility?: FlatFacility
  facilityId?: number
}

/** The values of a device whose record has come. */
export async function askValues({ imei, type, facility = { imei }, facilityId }: Asked): Promise<RealTimeValues> {
  // A level gauge without an id in the register cannot be asked for and falls through to the empty
  // answer at the end.
  if (type === 'WD' && facilityId) {
    return readLevels(facility, await deviceIotService.getRealTimeData({ id: facilityId }))
  }
  if (type === 'RF') return readRain(facility)
  if (type === 'WG') return readWaterLogging(facility)
  if (type === 'Pressure') return readPressure(await askPressure(imei, nowAs('date')))
  return { online: isOnline(facility), ...noTime, rows: [], ...noSamples }
}
