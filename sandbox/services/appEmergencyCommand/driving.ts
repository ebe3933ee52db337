/*
 * Answers a request for a driving route with one laid along the city's street grid. Both ends come
 * as BD09 coordinates, are turned into grid metres, joined by way of an eastward, a northward and
 * another eastward street, and turned back for the answer.
 */
import type { DrivingInfo, RouteStep } from '../../../src/net/emergencyService'
import { streets } from '../../city/addresses'
import { districtAt, type Place } from '../../city/places'
import { takes, type Handlers } from '../../handler'
import { bd09ToGz, gzToBd09 } from '../common/coordinates'

/** Where the middle of the nearest street of a direction lies. */
const nearest = (eastward: boolean, to: number) =>
  streets
    .filter((street) => street.eastward === eastward)
    .reduce((best, { at }) => (Math.abs(at - to) < Math.abs(best - to) ? at : best), Infinity)

/** By tactics: the northward street that the way takes, and the speed in metres a second. */
const ways: Record<string, { through: (from: number, to: number) => number; speed: number }> = {
  0: { through: (from, to) => Math.max(from, to) + 250, speed: 8 },
  2: { through: (from, to) => Math.min(from, to) - 500, speed: 10.5 },
  3: { through: (from, to) => (from + to) / 2, speed: 5 },
}

/**
 * The text gives latitude before longitude, hence `y` first. A missing, zero or unreadable number,
 * or a point in no district, makes the place unusable.
 */
function placeOf(text: unknown): Place | undefined {
  const [y, x] = String(text).split(',').map(Number)
  const place = x && y ? bd09ToGz({ x, y }) : undefined
  return place && districtAt(place) && place
}

const onWire = (place: Place) => {
  const { x, y } = gzToBd09(place)
  return { lng: x, lat: y }
}

export const drivingServices: Handlers = {
  '/emg/baiduAPI/driving': takes.get(({ params }): DrivingInfo => {
    const [from, to, way] = [placeOf(params.startPoint), placeOf(params.endPoint), ways[params.tactics]]
    // An unusable end or unknown tactics is told by the status, not by a refusal.
    if (!from || !to || !way) return { status: 2 }
    // With ends at x 0 and 1000, tactics 0 look for the northward street nearest to 1250, tactics
    // 2 to -500 and tactics 3 to 500.
    const [first, last, x] = [nearest(true, from.y), nearest(true, to.y), nearest(false, way.through(from.x, to.x))]
    const corners = [from, { x: from.x, y: first }, { x, y: first }, { x, y: last }, { x: to.x, y: last }, to]
    // Six corners always make five legs; one has no length where two corners coincide.
    const legs = corners.slice(1).map((end, at) => [corners[at]!, end] as const)
    const distance = Math.round(legs.reduce((sum, [a, b]) => sum + Math.hypot(b.x - a.x, b.y - a.y), 0))
    const steps = legs.map(([start, end], at): RouteStep => ({
      start_location: onWire(start),
      end_location: onWire(end),
      traffic_condition: [{ status: 1 + (at % 3) }],
    }))
    // The time follows from the rounded distance: 4200 metres at 10.5 a second take 400 seconds.
    return { status: 0, result: { routes: [{ distance, duration: Math.round(distance / way.speed), steps }] } }
  }),
}
