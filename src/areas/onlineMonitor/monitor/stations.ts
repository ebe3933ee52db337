import type { FacilityRow, Measured } from '@/net/deviceIotService'
import { isLive, isOnline, isUnknownPoint } from '../facilityModel'

/** A monitoring point as the list shows it. */
export interface Station extends FacilityRow {
  /** Run by the city's water-purification company. */
  unknownPoint: boolean
  /** Metres from where the user is. */
  nearByDistance?: number
  /** Measured depth, and level in the datum of urban construction: each on rows that bring it. */
  waterValue?: Measured
  urbanWaterValue?: Measured
  /** What its users call it. */
  displayName?: string
}

export const unknownValue = '-'

const isLevel = ({ itemTypeName }: FacilityRow) =>
  itemTypeName === 'ultrasoundWaterLine' || itemTypeName === 'urbanWaterLine'
/** Items that tell when they were measured. */
const isTimed = (row: FacilityRow) => isLevel(row) || ['rainfall', 'state', 'COD'].includes(row.itemTypeName!)

function written(value: Measured | undefined) {
  const number = Number(value)
  return value === '' || Number.isNaN(number) || Number.isInteger(number) ? value : number.toFixed(2)
}

/** The fields of the measured item, made ready to be read. */
function measured(row: FacilityRow): Partial<Station> {
  const { itemTypeName, state, deviceUpdateTime, sysUpdateTime } = row
  const dValue = written(row.dValue)
  if (!itemTypeName) return { dValue }

  const times = isTimed(row) && {
    deviceUpdateTime: deviceUpdateTime || unknownValue,
    sysUpdateTime: sysUpdateTime || unknownValue,
  }
  // A gauge that reads 0 hangs in the air or is silent.
  const needsWater = isLevel(row) || itemTypeName === 'signalStrength'
  const value = (needsWater && !Number(dValue) ? undefined : dValue) ?? unknownValue
  const common = { ...times, dValue: value }
  switch (itemTypeName) {
    case 'rainfall': {
      const { dValue3 = unknownValue, dValue6 = unknownValue, dValue12 = unknownValue } = row
      return { ...common, dValue3, dValue6, dValue12 }
    }
    case 'ultrasoundWaterLine':
      return { ...common, waterValue: value, monitorState: state }
    case 'urbanWaterLine':
      return { ...common, urbanWaterValue: value }
    case 'information':
      return { ...common, displayName: row.aliasName || row.oldName }
  }
  return common
}

/** Without a place of the user's, nothing is near or far. */
export function stationOf(row: FacilityRow, user?: { x: number; y: number }): Station {
  const [x, y] = [Number(row.x), Number(row.y)]
  return {
    ...row,
    // A name that somebody gave is looked for as soon as it is given.
    displayName: row.aliasName,
    ...measured(row),
    unknownPoint: isUnknownPoint(row),
    ...(user && x && y && { nearByDistance: Math.hypot(user.x - x, user.y - y) }),
  }
}

export const isOffline = (station: FacilityRow) => !isOnline(station)

/** 0, 1 or 2 of a station that can be believed. */
export const alarmOf = (station: Station) => (isLive(station) ? Number(station.monitorState) || 0 : 0)

/** The nearest first. Where nobody knows what is near, what is in alarm comes first. */
export function inOrder(stations: Station[]) {
  const away = ({ nearByDistance = Infinity }: Station) => nearByDistance
  return [...stations].sort(
    (one, other) =>
      // Two that are nowhere are equally far.
      away(one) - away(other) || alarmOf(other) - alarmOf(one) || Number(isOffline(one)) - Number(isOffline(other)),
  )
}
