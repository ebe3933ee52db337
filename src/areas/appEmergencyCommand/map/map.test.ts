/*
 * Checks the rain grades, the search for nearby duty points and the drawing of overlays on a real
 * StreetMap in a detached element. The first tests call pure functions with numbers around the
 * limits. Those under "on a map" draw through the kit, often twice with changed records, and then
 * look at what the map holds, because updating in place, and taking companions along, shows only
 * at the second drawing.
 */
import { afterEach, beforeEach, describe, expect, test } from 'vitest'
import type { Marker } from '@/map/street'
import { StreetMap } from '@/map/street/streetMap'
import type { DutyPoint, EmergencyCar } from '@/net/emergencyService'
import { autoSearchNearbyPoint } from '../picker/picks'
import { locateDutyPoints, nearbyRoads } from './dutyPoints'
import { ecMapOverlays as kit } from './ecMapOverlays'
import { icons } from './icons'
import { ownGrade, weatherGrade } from './rainGrades'
import { overlaysOf } from './tags'

// A missing and a negative amount both count as the lowest step.
test.each([
  [undefined, 'green1'],
  [-1, 'green1'],
  [0.5, 'green2'],
  [10, 'yellow1'],
  [49.9, 'orange2'],
  [250, 'red5'],
])('a weather gauge with %s mm a day is %s', (day, grade) => expect(weatherGrade(day)).toBe(grade))

// A level can come without a step: a dValue3 of 120 alone gives 'red', and a dValue24 of 175
// beside it makes that 'red4'. No values at all give 'green', but a dValue24 of 0 gives 'green1'.
test.each([
  [{ dValue3: 100, dValue24: 100 }, 'orange2'],
  [{ dValue3: 120 }, 'red'],
  [{ dValue3: 120, dValue24: 175 }, 'red4'],
  [{ dValue6: 51, dValue24: 9 }, 'yellow'],
  [{ dValue24: 0 }, 'green1'],
  [{ dValue24: 9 }, 'green2'],
  [{ dValue24: 10 }, 'green'],
  [{}, 'green'],
])('an own gauge with %o is %s', (rain, grade) => expect(ownGrade(rain)).toBe(grade))

/** So many metres north of the origin. */
const north = (metres: number) => 23 + metres / 111_195
/**
 * The same place as north(0), so a vertex on longitude 113 is as far away as the metres passed to
 * north.
 */
const origin = { lng: 113, lat: 23 }

test('roads are ordered by whole metres to their nearest vertex', () => {
  const road = (name: string, ...metres: number[]): DutyPoint => {
    const wkt = `LINESTRING(${metres.map((away) => `113 ${north(away)}`).join()})`
    return { type: '重点保障道路', name, oid: name, wkt }
  }
  // The nearest vertices lie 12.9, 12.1 and 0 m away. Cut to whole metres, the first two tie at 12
  // and keep the order of the list; rounding, or sorting by the exact distance, would put 乙 before
  // 甲.
  const roads = locateDutyPoints([road('甲', 500, 12.9), road('乙', 12.1, 80), road('丙', 90, 0)])
  expect(nearbyRoads(roads, origin).map(({ name, distance }) => name + distance)).toEqual(['丙0', '甲12', '乙12'])
})

test('the first historical point under 50 m is offered, not the nearest', () => {
  // The oid doubles as the distance in metres: 50.1 is just too far, 30 comes first within the
  // limit, and 10 is nearer but later.
  const points = [50.1, 30, 10].map((oid): DutyPoint => ({ type: '历史风险点', name: '', oid, x: 113, y: north(oid) }))
  expect(autoSearchNearbyPoint(locateDutyPoints(points), origin)?.oid).toBe(30)
})

describe('on a map', () => {
  let map: StreetMap
  // `void` keeps the hook from returning the map, since Vitest takes a returned function for a
  // cleanup.
  beforeEach(() => void (map = new StreetMap(document.createElement('div'), kit.getMapConfig())))
  afterEach(() => map.destroy())

  const car = (id: number, more: Partial<EmergencyCar> = {}) => ({ id, carName: `车${id}`, x: 113, y: 23, ...more })
  const draw = (...cars: EmergencyCar[]) => kit.addOverlays(map, 'marker_emergencyCar', cars)

  test('an open window shows the new record of a car that stands still, as text', () => {
    draw(car(1))
    overlaysOf<Marker>(map, 'marker_emergencyCar')[0]!.element.click()
    draw(car(1, { carName: '<img src=x>', accStatus: '1', videoNo: 'puid=1' }))
    const { element } = overlaysOf(map, 'marker_emergencyCarInfo')[0]!
    // The tag turns up in textContent only if it was inserted as text; parsed as markup it would
    // leave no characters there.
    expect(element.textContent).toMatch(/车辆名称：<img src=x>发动机状态：开.*现场实时视频/)
  })

  test('name, window and raised marker follow their car, and go with it', () => {
    draw(car(1), car(2))
    overlaysOf<Marker>(map, 'marker_emergencyCar')[0]!.element.click()
    kit.handleOverlaysEmphasis(map, 'marker_emergencyCar', true, 'marker_emergencyCar1')
    draw(car(1, { x: '113.5' }), car(2))
    // The four are the car, its name, its window and the raised marker. Car 2 stays at 113.
    expect((map.getOverlays() as Marker[]).filter((one) => one.getPosition().lng === 113.5)).toHaveLength(4)
    draw(car(2))
    // Car 1 is not in the new list, so all four of its overlays go; car 2 and its name remain.
    expect(map.getOverlays()).toHaveLength(2)
  })

  test('a tapped car comes to the middle, but not where the user picks the place there', () => {
    const centre = map.getCenter()
    draw(car(1))
    // The picking map has to come first, as the other case moves the centre.
    for (const [isPicker, lng] of [
      [true, centre.lng],
      [false, 113],
    ] as const) {
      map.isPicker = isPicker
      overlaysOf<Marker>(map, 'marker_emergencyCar')[0]!.element.click()
      expect(map.getCenter().lng).toBeCloseTo(lng)
    }
  })

  test('duty points move and change their colour; idle historical points and roads need a reason to show', () => {
    const points = (state: string, y: number) =>
      locateDutyPoints([
        { type: '重点保障点', name: '点', oid: 1, wkt: `POINT(113 ${y})`, state },
        { type: '历史风险点', name: '旧', oid: 2, x: 113, y: 23.1, state: '未出勤' },
        { type: '重点保障道路', name: '路', oid: 3, wkt: 'LINESTRING(113 23,113 24)' },
      ])
    // The index serves as the shift in latitude: first 有积水 at 23, then 已处理 at 24.
    for (const [y, state] of ['有积水', '已处理'].entries())
      kit.addOverlays(map, 'marker_polyline_userDuty', points(state, 23 + y), { userRole: '' })
    // Two drawings leave just two overlays: the point was updated, not added again, and the idle
    // historical point was never drawn.
    const [point, road, ...others] = map.getOverlays() as Marker[]
    expect([point!.getIcon(), point!.getPosition().lat, road!.isVisible(), others]).toEqual([
      icons.ICON_MARKER_USER_DUTY_POINT_HANDLED,
      24,
      false,
      [],
    ])
  })

  test('a gauge that is replaced takes its circle along', () => {
    const gauge = (id: number) => ({ id, name: '站', x: 113, y: 23 })
    kit.addOverlays(map, 'marker_rainfall_monitor', [gauge(1), gauge(2)], { replace: true })
    kit.addOverlays(map, 'marker_rainfall_monitor', [gauge(2)], { replace: true })
    // More than three would mean that something of gauge 1 had stayed behind.
    expect(map.getOverlays()).toHaveLength(3)
  })
})
