/*
 * Draws the floodgates and the two kinds of rain gauges, each with a name label and a window of
 * details. Gates are compared with those on the map and rebuilt only when something visible
 * differs. Gauges share one drawing function that is set up by a description of their kind; with
 * replace it moves, adds and removes markers to fit the list, without it it only adds.
 */
import { Circle, Marker, type Icon, type StreetMap } from '@/map/street'
import { lngLat, type LngLat } from '@/map/street/places'
import type { FloodGate, RainGauge } from '@/net/emergencyService'
import type { RainFamily, RainGrade } from '../images'
import { icons, rainIcon } from './icons'
import { offerWindow, refillWindow, type WindowContent } from './infoWindow'
import { ownGrade, weatherGrade } from './rainGrades'
import { accompany, add, addName, byUid, moveWithCompanions, removeWithCompanions } from './tags'

export interface StationOptions {
  labelVisible?: boolean
  /** Matches gauges with those on the map instead of adding them. */
  replace?: boolean
}

/**
 * The key is switchState followed by faultState, so 10 is an open gate without a fault. A
 * combination that is not listed, such as 00, gets the closed normal icon.
 */
const gateIcons: Record<string, Icon> = {
  '01': icons.ICON_MARKER_FLOODGATE_CLOSED_ERROR,
  '10': icons.ICON_MARKER_FLOODGATE_OPEN_NORMAL,
  '11': icons.ICON_MARKER_FLOODGATE_OPEN_ERROR,
}

export const gateWindowType = 'marker_floodgatecustomLayer'

const gateContent = (gate: FloodGate): WindowContent => ({
  title: gate.faultState === 1 ? `${gate.name ?? ''}(故障)` : (gate.name ?? ''),
  isAlert: gate.faultState === 1,
  rows: [
    ['类别：', gate.sort],
    ['控制类型：', gate.subType],
    ['所在河涌：', gate.riverName],
    ['所在渠箱：', gate.canalBox],
    ['开闸时间：', gate.handleTime],
  ],
})

/** A gate is built anew when what shows of it has changed. Those that are no longer listed stay. */
export function drawGates(map: StreetMap, gates: FloodGate[], { labelVisible }: StationOptions) {
  const type = 'marker_floodgate'
  const known = byUid<Marker, FloodGate>(map, type)
  for (const gate of gates) {
    const [uid, point] = [`${gate.id}${gate.cuuid}`, lngLat([gate.x, gate.y])]
    const old = known.get(uid)
    // The fields that the marker and its label depend on. If the marker is to show another field,
    // that has to be added here, or a change in it would not lead to a rebuild.
    const shown = ['name', 'x', 'y', 'faultState', 'switchState'] as const
    if (old && shown.every((field) => old.payload![field] === gate[field])) continue
    // The old marker goes together with its label before the new ones are added, so no uid stands
    // on the map twice.
    if (old) removeWithCompanions(map, old)
    const icon = gateIcons[`${gate.switchState}${gate.faultState}`] ?? icons.ICON_MARKER_FLOODGATE_CLOSED_NORMAL
    const label = addName(map, 'label_floodgate', point, gate.name, 185, labelVisible)
    const marker = add(map, new Marker(point, icon), { type, uid, payload: gate, label })
    marker.element.setAttribute('aria-label', gate.name ?? '')
    offerWindow(map, gateWindowType, marker, () => gateContent(gate))
  }
}

/** One of the company's own gauges. Millimetres: now, and in the last 3, 6, 12 and 24 hours. */
export type SelfRainGauge = { imei: string; name?: string; oldName?: string; bdx?: number; bdy?: number } & Partial<
  Record<`dValue${'' | 3 | 6 | 12 | 24}`, number | string | null>
>

/** What tells the two kinds of gauge apart. */
interface GaugeKind<G> {
  /**
   * Also the stem of the overlay types and the choice between round and square icons.
   */
  family: RainFamily
  id: (gauge: G) => string | number
  point: (gauge: G) => LngLat
  grade: (gauge: G) => RainGrade
  rows: (gauge: G) => WindowContent['rows']
  /** Metres that it speaks for. */
  reach?: number
}

const reachStroke = { color: '#FFFA6A', weight: 2, dashed: true, fill: 'rgba(255,253,201,.3)' }

/**
 * Called in two steps: the kind is fixed once, as in the two constants below, and the function
 * returned then draws any list of that kind.
 */
const drawGauges =
  <G extends { name?: string }>(kind: GaugeKind<G>) =>
  (map: StreetMap, gauges: G[], { replace, labelVisible }: StationOptions) => {
    // Turns self-rainfall-monitor into self_rainfall_monitor, from which the types of marker,
    // label, window and circle are all built.
    const stem = kind.family.replaceAll('-', '_')
    const type = `marker_${stem}`
    const contentOf = (gauge: G) => ({ title: gauge.name ?? '', rows: kind.rows(gauge) })
    const unlisted = byUid<Marker, G>(map, type)
    // Emptying the collection means that no gauge is matched and none removed: every one in the
    // list with a position is added as new.
    if (!replace) unlisted.clear()

    for (const gauge of gauges) {
      const [uid, point, icon] = [type + kind.id(gauge), kind.point(gauge), rainIcon(kind.family, kind.grade(gauge))]
      // Comes before the gauge is struck off, so with replace a drawn gauge that has lost its
      // position is removed at the end.
      if (!point.lng || !point.lat) continue
      const known = unlisted.get(uid)
      unlisted.delete(uid)
      if (known) {
        known.payload = gauge
        // The grade may have changed since the last list, and the icon shows both its colour and
        // its step.
        known.setIcon(icon)
        moveWithCompanions(known, point)
        refillWindow(map, `${type}_dialog`, known, () => contentOf(gauge))
        continue
      }
      const label = addName(map, `label_${stem}`, point, gauge.name, 185, labelVisible)
      const marker = add(map, new Marker(point, icon), { type, uid, payload: gauge, label })
      marker.element.setAttribute('aria-label', gauge.name ?? '')
      // Reads the payload at the time of the call, not the gauge of this pass, so a marker that
      // was updated later shows its newest values.
      offerWindow(map, `${type}_dialog`, marker, () => contentOf(marker.payload!))
      // The circle of the other kind is made a companion of its marker, so that it moves and
      // disappears with it.
      if (!kind.reach) marker.element.style.zIndex = '2'
      else accompany(map, marker, add(map, new Circle(point, kind.reach, reachStroke), { type: `${type}_circle` }))
    }
    for (const gone of unlisted.values()) removeWithCompanions(map, gone)
  }

export const drawWeatherGauges = drawGauges<RainGauge>({
  family: 'rainfall-monitor',
  id: ({ id }) => id,
  point: ({ x, y }) => lngLat([x, y]),
  // The colour follows the 24-hour total alone, a figure that the rows of the window do not list.
  grade: ({ rainfall24 }) => weatherGrade(rainfall24),
  // Missing amounts are shown as 0, but a missing threshold is passed on as it is, since 0 would
  // read as a real limit.
  rows: (gauge) => [
    ['实时降雨量(mm)', gauge.rainfall ?? 0],
    ['3小时内降雨量(mm)', gauge.rainfall3 ?? 0],
    ['6小时内降雨量(mm)', gauge.rainfall6 ?? 0],
    ['预警阈值(mm/h)', gauge.threshold],
  ],
  reach: 1500,
})

export const drawOwnGauges = drawGauges<SelfRainGauge>({
  family: 'self-rainfall-monitor',
  // The imei identifies the device, so a gauge that has been renamed keeps its marker.
  id: ({ imei }) => imei,
  point: ({ bdx, bdy }) => lngLat([bdx, bdy]),
  grade: ownGrade,
  rows: (gauge) => [
    ['原设备名', gauge.oldName],
    ['实时降雨量(mm)', gauge.dValue ?? 0],
    ['3小时累计(mm)', gauge.dValue3 ?? 0],
    ['6小时累计(mm)', gauge.dValue6 ?? 0],
    ['12小时累计(mm)', gauge.dValue12 ?? 0],
  ],
})
