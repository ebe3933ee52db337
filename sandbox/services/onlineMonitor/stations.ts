/*
 * Answers the station calls of the sandbox: lists by type, latest values, favourites, shared
 * aliases and register entries. A list call first narrows the devices to those the account's data
 * roles allow, then to the types asked for, and builds a row for each from known and itemOf.
 * Favourites and aliases live in remembered maps, and an alias is read when a row is built, so a
 * new one shows in the next answer. Lookups by a single device or register id throw a Refusal when
 * nothing matches.
 */
import type { MapFacility } from '../../../src/map/contract'
import type {
  FacilityRow,
  MonitoredFacility,
  MonitorItem,
  RegisterRecord,
} from '../../../src/net/deviceIot/facilityRecords'
import type { Account } from '../../accounts'
import { branchAt, districtAt } from '../../city/places'
import { well, type Quantity } from '../../city/quantities'
import { lastTime, reading, recentRain } from '../../city/readings'
import { devices, stationTypes, systemOf, type Station } from '../../city/stations'
import { timeText } from '../../clock'
import { Refusal, takes, type Call, type Handlers } from '../../handler'
import { remember } from '../../state'
import { gzToBd09 } from '../common/coordinates'

/** Register ids of everybody's favourites, by user. */
const favourites = remember(() => new Map<string, number[]>())

/** Names that people gave to stations, by device. Everybody sees them. */
const aliases = remember(() => new Map<string, string>())

/**
 * A device without a data role is visible to everybody; one with a role needs the same id among
 * the account's roles.
 */
const seenBy = ({ dataRoles }: Account) =>
  devices.filter(({ dataRole }) => !dataRole || dataRoles.some(({ id }) => id === dataRole))

/** Ids, types and numbers of devices come with commas between them. */
const each = (text: unknown) => String(text).split(',')

/** What somebody may see of the types asked for, such as "WD,RF,WG". */
export const stationsFor = (user: Account, types: unknown) =>
  seenBy(user).filter(({ type }) => each(types).includes(type))

function found(station: Station | undefined): Station {
  if (!station) throw new Refusal('设备不存在')
  return station
}
/**
 * Compared as text, so the id may come as a number or a string.
 */
export const deviceOf = (imei: unknown) => found(devices.find((device) => device.imei === String(imei)))
/**
 * Compared as numbers, so "12" finds 12; text that is no number becomes NaN, equals nothing and
 * ends in the Refusal.
 */
export const registered = (id: unknown) => found(devices.find(({ facilityId }) => facilityId === Number(id)))

/**
 * Both limits are exclusive: with a warning height of 1 and an alarm height of 2, a value of 2
 * gives 1 and 2.1 gives 2. A missing limit counts as Infinity, so a quantity without limits stays
 * at 0.
 */
const alarmState = ({ warningHeight = Infinity, alarmHeight = Infinity }: Quantity, value: number) =>
  value > alarmHeight ? 2 : value > warningHeight ? 1 : 0

/** A quantity as it was measured last. */
export function itemOf(station: Station, quantity: Quantity): MonitorItem {
  const { itemTypeName, itemName, name, measureUnit, warningHeight, alarmHeight, controlHeight, monitorPosition } =
    quantity
  const time = lastTime(station, quantity)
  // Read at the very time that is reported below, so that value and time stamp belong together.
  const dValue = reading(station, quantity, time)
  // For anything but rainfall the empty list leaves all four sums undefined.
  const [dValue3, dValue6, dValue12, dValue24] =
    itemTypeName === 'rainfall' ? [3, 6, 12, 24].map((hours) => recentRain(station, quantity, hours)) : []
  return {
    itemTypeName,
    itemName,
    name,
    measureUnit,
    warningHeight,
    alarmHeight,
    controlHeight,
    monitorPosition,
    dValue,
    dValue3,
    dValue6,
    dValue12,
    dValue24,
    state: alarmState(quantity, dValue),
    deviceUpdateTime: timeText(time),
    sysUpdateTime: timeText(time),
  }
}

/** What every list tells of a station. */
function known(station: Station): MonitoredFacility {
  const { imei, facilityId, name, type, system, x, y, checkPoint, ownership, offline, unit } = station
  // Facility 7 of type WD gets the old name "WD-007". Stations with a unit carry their system as
  // second district and their position as x_urban and y_urban; the others get the catchment of
  // their system and plain x and y.
  return {
    imei,
    facilityId,
    name,
    facilityTypeName: type,
    facilityTypeNameCn: stationTypes[type],
    checkPoint,
    ownership,
    aliasName: aliases.value.get(imei) ?? '',
    oldName: `${type}-${String(facilityId).padStart(3, '0')}`,
    district1: districtAt(station)?.name,
    subsidiary: branchAt(station),
    onlineState: offline ? 0 : 1,
    isEnable: true,
    manager: '梁浩',
    ...(unit
      ? { district2: system, UnitsName: unit, x_urban: x, y_urban: y }
      : { district2: systemOf(station).catchment, x, y }),
    ...(type === 'WD' && well),
    ...(type === 'RF' && { rfPipePoint: `${system}1号泵站`, bdx: gzToBd09(station).x, bdy: gzToBd09(station).y }),
  }
}

/** With all its values; those of gauges hold an entry of the register as well. */
export function fullRow(station: Station): MonitoredFacility {
  const row = known(station)
  const items = station.quantities.map((quantity) => itemOf(station, quantity))
  // The first quantity is the main one: its state becomes that of the station, even if a later
  // quantity is in a higher state. A station without quantities would throw here.
  const { state } = items[0]!
  if (station.unit) return { ...row, state, items }
  // The entry repeats these fields of the row, so both show the same alias. For devOps, facility 5
  // leaves 1 when divided by 4 and gets the first label, facility 6 the second.
  const { checkPoint, oldName, aliasName, ownership } = row
  const information: MonitorItem = {
    itemTypeName: 'information',
    checkPoint,
    oldName,
    aliasName,
    ownership,
    wellDepth: well.wellDepth,
    setupMethod: station.type === 'WD' ? '窨井' : '立杆',
    project: '排水监测一期',
    devOps: station.facilityId % 4 === 1 ? '自运维' : '厂家运维',
    downStartPipeHeight: well.wellHeight,
  }
  // The entry goes last, so the first item is still the main quantity.
  return { ...row, state, monitorState: state, items: [...items, information] }
}

/** With the main value alone. */
const shortRow = (station: Station): FacilityRow & MapFacility => ({
  ...itemOf(station, station.quantities[0]!),
  ...known(station),
})

/**
 * Takes the row builder first and gives back a handler, so that short and full lists share one
 * filter for roles and types.
 */
const listOf =
  (row: (station: Station) => MonitoredFacility) =>
  ({ user, params }: Call) =>
    stationsFor(user, params.facilityTypeName).map(row)

export const stationServices: Handlers = {
  '/basic/facility/getFacilityByType': takes.get(listOf(shortRow)),
  '/iot/facility/getFacilityRealTimeStateByType': takes.get(listOf(shortRow)),
  '/iot/facility/getFacilityRealTimeDataByToken': takes.get(listOf(fullRow)),
  /** Unknown devices are left out. */
  '/iot/facility/getFacilityRealTimeDataByImei': takes.get(({ user, params }) =>
    seenBy(user)
      .filter(({ imei }) => each(params.imeis).includes(imei))
      .map(fullRow),
  ),

  '/iot/facility/getCollectionFacilityList': takes.get(({ user }) => favourites.value.get(user.id) ?? []),
  '/iot/userFacilityCollection/collect': takes.get(({ user, params }) => {
    // An unknown id throws before anything is stored, so one wrong id leaves the favourites as
    // they were.
    const added = each(params.facilityIds).map((id) => registered(id).facilityId)
    // The set drops repeated ids and keeps the order of first adding: 3, 5 and then 5, 8 give 3,
    // 5, 8.
    favourites.value.set(user.id, [...new Set([...(favourites.value.get(user.id) ?? []), ...added])])
  }),
  '/iot/userFacilityCollection/cancel': takes.get(({ user, params }) => {
    // These ids are not looked up, so one that is no favourite has no effect.
    const gone = each(params.facilityIds).map(Number)
    favourites.value.set(
      user.id,
      (favourites.value.get(user.id) ?? []).filter((id) => !gone.includes(id)),
    )
  }),
  '/iot/facility/saveInformation': takes.get(({ params }) => {
    if (params.infoName !== 'aliasName') throw new Refusal('此信息不可修改')
    // All devices are looked up before the first alias is set, so an unknown one changes nothing.
    // A missing value is stored as an empty alias.
    for (const { imei } of each(params.imeis).map(deviceOf)) aliases.value.set(imei, String(params.infoValue ?? ''))
  }),

  '/iot/facilityApp/getRegisterInfo': takes.get(({ params }): RegisterRecord => {
    const { facilityId, checkPoint, unregistered } = deviceOf(params.imei)
    // Unknown devices were refused above, so id 0 means a device that exists but is not
    // registered.
    return { id: unregistered ? 0 : facilityId, info: { checkPoint }, param: [] }
  }),
}
