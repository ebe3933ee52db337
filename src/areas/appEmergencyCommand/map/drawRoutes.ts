/*
 * Draws driving routes from their steps, in three forms: the plans to choose from before setting
 * out, the trip under way, and a route coloured by its traffic. Plans and trip share pathOf and
 * drawEnds, which need at least one step. The exported types and uids let other code find the
 * lines and the arrival label again.
 */
import { Label, Marker, Polyline, type StreetMap } from '@/map/street'
import type { RouteStep, Tactics } from '@/net/emergencyService'
import { icons } from './icons'
import { add } from './tags'

/** One driving plan. */
export interface NavigationRoute {
  name: string
  tactics: Tactics
  /** Whole kilometres. */
  distance: string
  /** As it is shown: "12m5s". */
  duration: string
  durationSeconds: number
  steps: RouteStep[]
  selected: boolean
}

export const planType = 'polyline_dutyPrepare_navigation'
export const tripType = 'polyline_onduty_navigation'
export const arrivalUid = 'label_dutyPrepare_navigation'
export const planUid = (tactics: Tactics) => `${planType}_tactics_${tactics}`
export const planColours = { chosen: '#11FF08', other: '#00710D' }

/** Without leading zeros, as the command centre's screens write it. */
export function arrivalText(seconds: number, now = Date.now()) {
  // Uses the local time of the device. At 8:55, 600 seconds give 预计9:5到达.
  const arrival = new Date(now + seconds * 1000)
  return `预计${arrival.getHours()}:${arrival.getMinutes()}到达`
}

/**
 * Joins the start of each step and the end of the last, so 3 steps give 4 points. Bends within a
 * step are not part of it.
 */
const pathOf = (steps: RouteStep[]) => [...steps.map((step) => step.start_location), steps.at(-1)!.end_location]

function drawEnds(map: StreetMap, type: string, steps: RouteStep[]) {
  add(map, new Marker(steps[0]!.end_location, icons.ICON_MARKER_LOCATION_START, [0, -14]), { type })
  add(map, new Marker(steps.at(-1)!.end_location, icons.ICON_MARKER_LOCATION_END, [0, -14]), { type })
}

export function drawPlans(map: StreetMap, routes: NavigationRoute[]) {
  // The ordinary way comes last, to lie over the others where they share a street.
  const drivable = routes.filter(({ steps }) => steps.length).sort((one, other) => other.tactics - one.tactics)
  // Plans without steps have been filtered out, as pathOf could not handle them. The filter also
  // made a new array, so sorting leaves the caller's order as it was.
  for (const { steps, tactics, durationSeconds } of drivable) {
    const isEmphasis = tactics === 0
    drawEnds(map, planType, steps)
    const line = new Polyline(pathOf(steps), { color: planColours[isEmphasis ? 'chosen' : 'other'], weight: 5 })
    add(map, line, { type: planType, uid: planUid(tactics), isEmphasis })
    // Only the plan with tactics 0 goes on to the arrival label, which keeps arrivalUid unique
    // within one drawing.
    if (!isEmphasis) continue
    const label = new Label(steps.at(-1)!.end_location, arrivalText(durationSeconds), 260)
    label.setStyle({ color: '#DEFFFF', background: '#325D80' })
    add(map, label, { type: planType, uid: arrivalUid })
  }
  map.setViewport(
    drivable.flatMap(({ steps }) => pathOf(steps)),
    [60, 60, 90, 60],
  )
}

export function drawTrip(map: StreetMap, steps: RouteStep[], options: { setDutyNavigationViewport?: boolean }) {
  drawEnds(map, tripType, steps)
  add(map, new Polyline(pathOf(steps), { color: planColours.chosen, weight: 5 }), { type: tripType })
  // Without the option the view stays where the user has left it.
  if (options.setDutyNavigationViewport) map.setViewport(pathOf(steps))
}

/**
 * Indexed by the traffic status of a step. A step without one takes index 0, which names no
 * colour.
 */
const trafficColours = ['', '#4FD27D', '#FFD045', '#E80E0E', '#B40000']

export function drawTraffic(map: StreetMap, steps: RouteStep[], { duration = 0 }: { duration?: number }) {
  const type = 'polyline_taskDispatch'
  for (const [index, { start_location, end_location, traffic_condition }] of steps.entries()) {
    const color = trafficColours[traffic_condition?.[0]?.status ?? 0]
    add(map, new Polyline([start_location, end_location], { color, weight: 5, opacity: 1 }), { type })
    // One step near the middle carries the label: of 5 steps the one at index 3.
    if (index !== Math.ceil(steps.length / 2)) continue
    // Rounded up to whole minutes, so 61 seconds show as 2分钟.
    const label = new Label(end_location, `${Math.ceil(duration / 60)}分钟`)
    label.setStyle({ color: '#fff', background: 'rgb(0 0 0 / 60%)', border: `1px solid ${color}` })
    add(map, label, { type })
  }
}
