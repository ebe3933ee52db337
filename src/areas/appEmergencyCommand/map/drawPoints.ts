/*
 * Draws the points, areas and roads of the emergency duty, together with the results of a search.
 * Most functions turn each record into an overlay, tag it with a type and, where needed, a name
 * label. drawDutyPoints also works on what is already there: it looks up earlier overlays by uid
 * and updates points in place, so it can be called again with each new list.
 */
import type { Coordinates, Path } from '@/map/geometry'
import { Marker, Polyline, type Icon, type StreetMap } from '@/map/street'
import { lngLat, type LngLat } from '@/map/street/places'
import type { DefenceArea, DefencePoint, PatrolRoad, TeamType } from '@/net/emergencyService'
import { verticesOf, type LocatedPoint } from './dutyPoints'
import { icons } from './icons'
import { openWindow } from './infoWindow'
import { add, addName, byUid, moveWithCompanions } from './tags'

type At<T, L = Coordinates> = T & { location: L }

/**
 * Shared by the patrol roads and the roads of duty records, so a change here shows in both.
 */
const roadStroke = { color: '#FFD716', weight: 3, opacity: 1 }

export function drawDefencePoints(map: StreetMap, points: At<DefencePoint>[]) {
  for (const payload of points) {
    const point = lngLat(payload.location)
    add(map, new Marker(point, icons.ICON_MARKER_DEFENSE_POINT), { type: 'marker_defensePoint', payload })
    addName(map, 'label_defensePoint', point, payload.scope)
  }
}

export function drawDefenceAreas(map: StreetMap, areas: At<DefenceArea>[]) {
  for (const payload of areas) {
    const point = lngLat(payload.location)
    const tags = { type: 'polygon_defenseArea', uid: payload.wkt, payload }
    add(map, new Marker(point, icons.ICON_MARKER_DEFENSE_AREA), tags)
    addName(map, 'label_defenseArea', point, payload.waitingarea)
  }
}

export function drawPatrolRoads(map: StreetMap, roads: At<PatrolRoad, Path>[], options: { visible?: boolean }) {
  for (const { location, wkt, road } of roads) {
    const path = verticesOf(location).map(lngLat)
    // A missing option is passed on as an explicit false, so the roads are hidden unless visible
    // is set.
    add(map, new Polyline(path, roadStroke), { type: 'polyline_patrolRoad', uid: wkt }, Boolean(options.visible))
    // Names the road near its middle: of 5 vertices the one at index 3. With a single vertex the
    // index would be 1, past the end, so the last one is taken. The path needs at least one
    // vertex.
    addName(map, 'label_patrolRoad', path[Math.ceil(path.length / 2)] ?? path.at(-1)!, road, 50)
  }
}

export const dutyType = 'marker_polyline_userDuty'

const stateIcons: Record<string, Icon> = {
  无积水: icons.ICON_MARKER_USER_DUTY_POINT_ARRIVED,
  已到位: icons.ICON_MARKER_USER_DUTY_POINT_ARRIVED,
  有积水: icons.ICON_MARKER_USER_DUTY_POINT_REPORTED,
  已处理: icons.ICON_MARKER_USER_DUTY_POINT_HANDLED,
}

function dutyIcon({ state = '', type }: LocatedPoint) {
  // Counts only where stateIcons has no entry: a historical point that is 有积水 looks like any other
  // reported point. Unknown or missing states get the default icon.
  const isIdleHistory = type === '历史风险点' && state === '未出勤'
  return stateIcons[state] ?? icons[`ICON_MARKER_USER_DUTY_POINT_${isIdleHistory ? 'HISTORY' : 'DEFAULT'}`]
}

export interface DutyOptions {
  /** Also the historical points at which nothing has happened. */
  showHistoryPoint?: boolean
  /** Without a duty role the roads are hidden. */
  userRole?: TeamType
  /** Of new points. */
  visible?: boolean
}

/** Points are moved and recoloured in place, roads drawn once. Nothing is removed. */
export function drawDutyPoints(map: StreetMap, records: LocatedPoint[], options: DutyOptions) {
  const known = byUid<Marker, LocatedPoint>(map, dutyType)
  for (const payload of records) {
    const { oid, x, y, state } = payload
    const kind = payload.type ?? ''
    const isPoint = '重点保障点,大型保障点,新增风险点'.includes(kind)
    // Not by its place: a colleague may have moved it.
    const uid = `${kind}${oid}`
    const drawn = known.get(uid)

    // A road that is already drawn fails this test and the next one too, so later records leave it
    // untouched.
    if (kind === '重点保障道路' && !drawn) {
      const line = new Polyline(verticesOf(payload.location).map(lngLat), roadStroke)
      add(map, line, { type: dutyType, uid, payload, isLine: true }, options.userRole !== '')
    } else if (isPoint || (kind === '历史风险点' && (drawn || options.showHistoryPoint || state !== '未出勤'))) {
      // A historical point at 未出勤 is first drawn only on request. Once it is on the map it keeps
      // being updated, even if it returns to that state.
      const point = lngLat([x, y])
      const marker =
        drawn ?? add(map, new Marker(point, dutyIcon(payload)), { type: dutyType, uid, payload }, options.visible)
      if (!drawn) marker.element.classList.add('ecDutyPoint')
      // Recording the marker lets a second record with the same uid in this list update it instead
      // of adding another. The new payload replaces the old one on every pass.
      known.set(uid, Object.assign(marker, { payload }))
      moveWithCompanions(marker, point)
      marker.setIcon(dutyIcon(payload))
    }
  }
}

/**
 * Only the first record is used, and there has to be one.
 */
export function drawRoadName(map: StreetMap, [road]: At<{ name: string }>[]) {
  // A road has no marker to hang the window on, so a small object with getPosition takes that
  // part.
  const at = { getPosition: () => lngLat(road!.location) }
  openWindow(map, 'marker_polyline_userDuty_lineInfo', at, { title: road!.name })
}

export const searchType = 'marker_userDuty_searchMapOrOldPoint'

const searchIcons: Record<string, Icon> = {
  重点保障点: icons.ICON_MARKER_USER_DUTY_MAP_CHOOSE_POINT_ORANGE,
  大型保障点: icons.ICON_MARKER_USER_DUTY_MAP_CHOOSE_POINT_BLUE,
  历史风险点: icons.ICON_MARKER_USER_DUTY_MAP_CHOOSE_POINT_PURPLE,
}

export function drawSearched(map: StreetMap, found: At<{ overlayData: { type?: string } }>[]) {
  for (const { location, overlayData } of found) {
    // A result without a type, or with one that is not listed, gets the general icon.
    const icon = searchIcons[overlayData.type ?? ''] ?? icons.ICON_MARKER_USER_DUTY_MAP_CHOOSE_POINT
    add(map, new Marker(lngLat(location), icon, [0, -18]), { type: searchType })
    // Runs for each result in turn, so the map ends up at the last one.
    map.panTo(lngLat(location))
  }
}

export function drawNearby(map: StreetMap, points: (LngLat & { name: string })[]) {
  const type = 'marker_extraTurnout_nearbyPoint'
  for (const payload of points) {
    add(map, new Marker(payload, icons.ICON_MARKER_USER_DUTY_NEW_POINT, [0, -14]), { type, payload })
    // The label shares the marker's type, so both can be found under one name; a point without a
    // name gets no label.
    if (payload.name) addName(map, type, payload, payload.name, 260, true)
    map.panTo(payload)
  }
}
