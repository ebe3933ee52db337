/*
 * Holds the pictures and sizes of the markers, under keys that other code may also pass as plain
 * text. The fixed icons are written out, while those of the rain gauges are computed once from
 * rainLegend, for two families of gauges. getIconsByKey searches both tables, and rainIcon goes
 * straight to the computed one by building the same key that filled it.
 */
import type { Icon, Pixel } from '@/map/street'
import { ecImage, fileOf, rainImage, type ImageName, type RainFamily, type RainGrade } from '../images'
import { rainLegend } from './rainGrades'

/**
 * `size` is the marker's box and `imageSize` the picture within it; without the latter it stays
 * undefined.
 */
const icon = (name: ImageName, size: Pixel, imageSize?: Pixel): Icon => ({
  url: fileOf(ecImage(name)),
  size,
  imageSize,
})
/**
 * One size for all states, so that a duty point whose state changes swaps its picture and keeps
 * its box: 56 by 56 around a picture of 24 by 24.
 */
const dutyPoint = (name: ImageName) => icon(name, [56, 56], [24, 24])
const choosePoint = (name: ImageName) => icon(name, [48, 54], [32, 38])
/** The box is larger than the picture, so that a thumb can hit it. */
const car = (name: ImageName, picture: Pixel) => icon(name, [44, 36], picture)

/**
 * A key is also a lookup text for getIconsByKey, where a renamed one gives undefined instead of a
 * compile error.
 */
export const icons = {
  ICON_MARKER_DEFENSE_POINT: icon('icon-defense-point3', [50, 50], [24, 24]),
  ICON_MARKER_DEFENSE_POINT_ACTIVE: icon('icon-defense-point3-active', [38, 38]),
  ICON_MARKER_DEFENSE_AREA: icon('icon-defense-area', [56, 56], [24, 24]),
  ICON_MARKER_EMERGENCY_TEAM: icon('icon-emergency-team1', [41, 50], [41, 41]),
  ICON_MARKER_PIN: icon('icon-pin', [32, 32], [27, 32]),
  ICON_MARKER_EMERGENCY_CAR: icon('icon-car', [34, 15]),
  ICON_MARKER_EMERGENCY_CAR_PK: car('icon-car-pika', [34, 15]),
  ICON_MARKER_EMERGENCY_CAR_PK_SELECTED: icon('icon-car-pika-selected', [58, 68]),
  ICON_MARKER_EMERGENCY_CAR_GCC: car('icon-car-gongchengche', [40, 18]),
  ICON_MARKER_EMERGENCY_CAR_GCC_SELECTED: icon('icon-car-gongchengche-selected', [58, 68]),
  ICON_MARKER_EMERGENCY_CAR_LXS: car('icon-car-longxishui', [40, 18]),
  ICON_MARKER_EMERGENCY_CAR_LXS_SELECTED: icon('icon-car-longxishui-selected', [58, 68]),
  ICON_MARKER_EMERGENCY_CAR_REVERSE: icon('icon-car-reverse', [34, 15]),
  ICON_MARKER_EMERGENCY_CAR_ACTIVE: icon('icon-car-active', [48, 28], [48, 22]),
  ICON_MARKER_LOCATION_START: icon('icon-location-start', [24, 29]),
  ICON_MARKER_LOCATION_END: icon('icon-location-end', [24, 29]),
  ICON_MARKER_CURRENT_POSITION: icon('icon-map-current-position', [34, 26], [26, 26]),
  ICON_MARKER_USER_DUTY_POINT_DEFAULT: dutyPoint('icon-map-defencePoint-gray'),
  ICON_MARKER_USER_DUTY_POINT_ARRIVED: dutyPoint('icon-map-defencePoint-green'),
  ICON_MARKER_USER_DUTY_POINT_REPORTED: dutyPoint('icon-map-defencePoint-red'),
  ICON_MARKER_USER_DUTY_POINT_HANDLED: dutyPoint('icon-map-defencePoint-blue'),
  ICON_MARKER_USER_DUTY_POINT_HISTORY: dutyPoint('icon-map-defencePoint-purple'),
  ICON_MARKER_USER_DUTY_NEW_POINT: icon('icon-map-newPoint', [48, 58], [24, 29]),
  ICON_MARKER_USER_DUTY_MAP_CHOOSE_POINT: choosePoint('icon-map-choosePoint'),
  ICON_MARKER_USER_DUTY_MAP_CHOOSE_POINT_ORANGE: choosePoint('icon-map-choosePoint-orange'),
  ICON_MARKER_USER_DUTY_MAP_CHOOSE_POINT_BLUE: choosePoint('icon-map-choosePoint-blue'),
  ICON_MARKER_USER_DUTY_MAP_CHOOSE_POINT_PURPLE: choosePoint('icon-map-choosePoint-purple'),
  ICON_MARKER_FLOODGATE_CLOSED_NORMAL: icon('icon-floodgate-closed-normal', [35, 32]),
  ICON_MARKER_FLOODGATE_CLOSED_ERROR: icon('icon-floodgate-closed-error', [37, 34]),
  ICON_MARKER_FLOODGATE_OPEN_NORMAL: icon('icon-floodgate-open-normal', [35, 32]),
  ICON_MARKER_FLOODGATE_OPEN_ERROR: icon('icon-floodgate-open-error', [36, 34]),
}

/**
 * The family 'self-rainfall-monitor' with the grade 'red4' gives
 * ICON_MARKER_SELF_RAINFALL_MONITOR_RED4. All hyphens have to be replaced, as this family has two.
 * Filling and reading the table both go through here, so the two cannot drift apart.
 */
const rainKey = (family: RainFamily, grade: RainGrade) =>
  `ICON_MARKER_${family}_${grade}`.replaceAll('-', '_').toUpperCase()

/** A level without a step is drawn large. */
const rainIcons = Object.fromEntries(
  (['rainfall-monitor', 'self-rainfall-monitor'] as const).flatMap((family) =>
    rainLegend.flatMap(({ grade: level, children }) =>
      [level, ...children.map(({ grade }) => grade)].map((grade): [string, Icon] => [
        rainKey(family, grade),
        grade === level
          ? { url: fileOf(rainImage(family, grade)), size: [62, 62], imageSize: [40, 40] }
          : { url: fileOf(rainImage(family, grade)), size: [32, 32] },
      ]),
    ),
  ),
)

/**
 * Fixed icons win over computed ones, and a key in neither table gives undefined.
 */
export const getIconsByKey = (key: string): Icon | undefined => icons[key as keyof typeof icons] ?? rainIcons[key]
/**
 * The grade must occur in rainLegend, as a level or as one of its children: the assertion hides a
 * missing entry from the compiler.
 */
export const rainIcon = (family: RainFamily, grade: RainGrade) => rainIcons[rainKey(family, grade)]!
