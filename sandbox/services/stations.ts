/*
 * Turns the city's stations into the rows that lists, map layers and detail pages show. `known`
 * gives the fixed facts and `itemOf` the latest values; `fullRow` and `shortRow` combine them in
 * two sizes. Favourites and aliases are the state users can change, and an alias shows in the next
 * row built. `stationOf` and `registered` are the two ways to a station, by imei and by register
 * id, and both refuse what they can't find.
 */
import type { MapFacility } from '../../src/map/contract'
import type { FacilityRow, MonitoredFacility, MonitorItem, RegisterRecord } from '../../src/net/deviceIot/facilityRecords'
import { districtAt, branchAt } from '../city/places'
import { lastTime, rainOf, reading, timeText } from '../city/readings'
import { stations, stationsFor, stationTypes, systemOf, type Quantity, type Station } from '../city/stations'
import { Refusal, type Handlers } from '../handler'
import { remember } from '../state'

/** Ids of the users' favourites, by user. */
const favourites = remember(() => new Map<string, Set<number>>())
/** What people call stations: imei and name. */
const aliases = remember(() => new Map<string, string>())

/**
 * The empty set given to a new user is not stored, so adding to it directly would be lost;
 * `changeFavourites` writes its set back.
 */
const favouritesOf = (user: string) => favourites.value.get(user) ?? new Set()

export function stationOf(imei: unknown): Station {
  const station = stations.find((other) => other.imei === String(imei))
  if (!station) throw new Refusal('设备不存在')
  return station
}

/**
 * Stations without a register id are skipped first. Otherwise an id of 0 could be matched by an
 * empty or null parameter, which `Number` turns into 0.
 */
export function registered(id: unknown): Station {
  const station = stations.find(({ facilityId }) => facilityId && facilityId === Number(id))
  if (!station) throw new Refusal('设施不存在')
  return station
}

/**
 * The alarm is tested first as it outranks the warning. A missing limit becomes Infinity and is
 * never exceeded. A limit must be passed, not just reached: with warning 2 and alarm 3, the value
 * 2 gives 0, 3 gives 1 and 3.1 gives 2.
 */
const stateOf = ({ warningHeight, alarmHeight }: Quantity, value: number) =>
  value > (alarmHeight ?? Infinity) ? 2 : value > (warningHeight ?? Infinity) ? 1 : 0

/**
 * Drops `usual`, so that it does not go out with the answers.
 */
const described = ({ usual: _usual, ...item }: Quantity) => item

/** The latest value of a quantity, with what is known about it. */
export function itemOf(station: Station, quantity: Quantity): MonitorItem {
  // One time serves both the reading and its stamps, so the value and the time shown belong
  // together.
  const time = lastTime(station)
  const value = reading(station, quantity, time)
  const sums =
    quantity.itemTypeName === 'rainfall'
      ? {
          dValue3: rainOf(station, quantity, 3),
          dValue6: rainOf(station, quantity, 6),
          dValue12: rainOf(station, quantity, 12),
        }
      : {}
  return {
    ...{ ...described(quantity), dValue: value, ...sums, state: stateOf(quantity, value) },
    ...{ deviceUpdateTime: timeText(time), sysUpdateTime: timeText(time + 20_000) },
  }
}

const isGauge = ({ type }: Station) => !['Pure-Pump', 'CSPS-Sewage'].includes(type)

/** The shape of the well in which a level gauge hangs, in metres. */
const well = { diameter: 1, wellHeight: 6, elevation: 9.5, wellDepth: 3.5 }

/**
 * Pads to three digits: 7 becomes 旧007, while 1234 stays whole.
 */
const oldName = ({ facilityId }: Station) => `旧${String(facilityId).padStart(3, '0')}`

/** What all lists tell of a station. */
function known(station: Station): MonitoredFacility {
  // `shortRow` spreads these fields after those of the main quantity, so `name` there is the
  // station's and not the quantity's.
  const { imei, facilityId, name, type, system, x, y, checkPoint, ownership, offline } = station
  // The two pump types carry their position as `x_urban` and `y_urban`, and their name a second
  // time as `UnitsName`; all other types use plain `x` and `y`.
  const place = isGauge(station) ? { x, y } : { x_urban: x, y_urban: y, UnitsName: name }
  return {
    ...{ imei, facilityId, name, facilityTypeName: type, facilityTypeNameCn: stationTypes[type], ...place },
    ...{ aliasName: aliases.value.get(imei) ?? '', oldName: oldName(station), ownership, checkPoint },
    ...{ district1: districtAt(station)?.name, subsidiary: branchAt(station) },
    district2: isGauge(station) ? systemOf(station).catchment : system,
    ...{ onlineState: offline ? 0 : 1, isEnable: true },
    ...(type === 'WD' ? well : {}),
    ...(type === 'RF' ? { rfPipePoint: `${system}泵站` } : {}),
  }
}

/** With all its values and its entry in the register. */
export function fullRow(station: Station): MonitoredFacility {
  const row = known(station)
  const items = station.quantities.map((quantity) => itemOf(station, quantity))
  const { aliasName, ownership, checkPoint } = row
  const information: MonitorItem = {
    ...{ itemTypeName: 'information', checkPoint, oldName: row.oldName, aliasName, ownership },
    ...{ setupMethod: '窨井内', project: '排水管网监测一期', devOps: '自运维', wellDepth: well.wellDepth },
    downStartPipeHeight: 6,
  }
  // The row takes the state of the first quantity. The register entry has no state and therefore
  // goes last.
  return { ...row, state: items[0]?.state, items: isGauge(station) ? [...items, information] : items }
}

/** With its main value alone; the map's layers take the same. */
const shortRow = (station: Station): FacilityRow & MapFacility => ({
  ...itemOf(station, station.quantities[0]!),
  ...known(station),
})

/**
 * Makes the handler for adding or for removing. It changes a copy and stores it only after all ids
 * are resolved, so one unknown id refuses the request and leaves the favourites as they were.
 * Repeated ids do no harm in a set.
 */
const changeFavourites = (add: boolean): Handlers[string] => ({ user, params }) => {
  const own = new Set(favouritesOf(user.id))
  for (const id of String(params.facilityIds).split(',')) {
    const { facilityId } = registered(id)
    if (add) own.add(facilityId)
    else own.delete(facilityId)
  }
  favourites.value.set(user.id, own)
}

export const stationServices: Handlers = {
  '/basic/facility/getFacilityByType': ({ user, params }) =>
    stationsFor(user, String(params.facilityTypeName)).map(shortRow),
  '/iot/facility/getFacilityRealTimeStateByType': ({ user, params }) =>
    stationsFor(user, String(params.facilityTypeName)).map(shortRow),
  '/iot/facility/getFacilityRealTimeDataByToken': ({ user, params }) =>
    stationsFor(user, String(params.facilityTypeName)).map(fullRow),
  '/iot/facility/getFacilityRealTimeDataByImei': ({ params }) =>
    String(params.imeis).split(',').map((imei) => fullRow(stationOf(imei))),

  '/iot/facility/getCollectionFacilityList': ({ user }) => [...favouritesOf(user.id)],
  '/iot/userFacilityCollection/collect': changeFavourites(true),
  '/iot/userFacilityCollection/cancel': changeFavourites(false),
  '/iot/facility/saveInformation': ({ params }) => {
    if (params.infoName !== 'aliasName') throw new Refusal('不能修改此信息')
    // The key is the station's own imei, the same that `known` looks up.
    for (const imei of String(params.imeis).split(',')) aliases.value.set(stationOf(imei).imei, String(params.infoValue))
  },

  '/iot/facilityApp/getRegisterInfo': ({ params }): RegisterRecord => {
    const { facilityId, checkPoint } = stationOf(params.imei)
    return { id: facilityId, info: { checkPoint }, param: [] }
  },
}
