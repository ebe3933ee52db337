/*
 * Brings the car markers on the map in line with a new list of cars. Those already drawn are
 * looked up by uid; a listed car is struck off that collection and then moved or added, and what
 * is left over at the end is removed. Each marker's payload carries the latest record, from which
 * its window is filled.
 */
import { Marker, type StreetMap } from '@/map/street'
import { lngLat } from '@/map/street/places'
import type { EmergencyCar } from '@/net/emergencyService'
import { icons } from './icons'
import { offerWindow, refillWindow, type WindowContent } from './infoWindow'
import { add, addName, byUid, moveWithCompanions, removeWithCompanions } from './tags'

export interface CarOptions {
  carVisible?: boolean
  labelVisible?: boolean
  getCarCompanyInfo?: (plate: string) => string
  handleShowLiveVideo?: (videoNo: string) => void
}

export const carType = 'marker_emergencyCar'
export const carWindowType = 'marker_emergencyCarInfo'

function iconsOf({ carType: kind }: EmergencyCar) {
  // The pattern is anchored at both ends, so 龙吸水-泵车 gives LXS, but an unlisted kind after the dash
  // falls back to PK, as does a missing type.
  const name = kind === '工程车' ? 'GCC' : /^龙吸水-(子母式|垂直式|高空式|泵车)$/.test(kind ?? '') ? 'LXS' : 'PK'
  return [icons[`ICON_MARKER_EMERGENCY_CAR_${name}`], icons[`ICON_MARKER_EMERGENCY_CAR_${name}_SELECTED`]] as const
}

const contentOf = ({ carName, accStatus, gpsSrevTime, videoNo }: EmergencyCar, options: CarOptions): WindowContent => ({
  title: '车辆信息',
  rows: [
    ['所属分公司：', options.getCarCompanyInfo?.(carName)],
    ['车辆名称：', carName],
    ['发动机状态：', Number(accStatus) ? '开' : '关'],
    ['时间：', gpsSrevTime],
  ],
  action: videoNo ? { text: '现场实时视频', run: () => options.handleShowLiveVideo?.(videoNo) } : undefined,
})

/** One marker for each car: those that are there move, and those that are no longer listed go. */
export function drawCars(map: StreetMap, cars: EmergencyCar[], options: CarOptions) {
  const unlisted = byUid<Marker, EmergencyCar>(map, carType)
  for (const car of cars) {
    const [uid, point] = [carType + car.id, lngLat([car.x, car.y])]
    // A car whose GPS has never answered stands nowhere.
    if (!point.lng || !point.lat) continue
    const known = unlisted.get(uid)
    // Struck off only after the check of the coordinates: a drawn car that has lost its position
    // stays in unlisted and is removed at the end.
    unlisted.delete(uid)
    if (known) {
      // The window offered when the marker was added reads the payload, so without this it would
      // go on showing the first record.
      known.payload = car
      moveWithCompanions(known, point)
      refillWindow(map, carWindowType, known, () => contentOf(car, options))
      continue
    }
    const [icon, iconActive] = iconsOf(car)
    const label = addName(map, 'label_emergencyCar', point, car.carName, 160, options.labelVisible)
    const tags = { type: carType, uid, payload: car, iconActive, label }
    const marker = add(map, new Marker(point, icon), tags, options.carVisible)
    marker.element.setAttribute('aria-label', car.carName)
    offerWindow(map, carWindowType, marker, () => contentOf(marker.payload!, options))
  }
  for (const gone of unlisted.values()) removeWithCompanions(map, gone)
}
