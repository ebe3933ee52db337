/*
 * Draws shapes that the user can edit, plain pins, and the recorded tracks of cars. The editable
 * kinds all pass through offerForEditing, which adds the shape, brings it into view and hands it
 * to the caller through self. playTrack hands over its player the same way, whereas drawTracks
 * shows many tracks at once and reacts to the pointer.
 */
import type { Coordinates, Path } from '@/map/geometry'
import { Marker, Polygon, Polyline, TrackPlayer, type Overlay, type StreetMap } from '@/map/street'
import { lngLat, type LngLat } from '@/map/street/places'
import { icons } from './icons'
import { add, addName } from './tags'

/* Shapes to edit, pins and the tracks of cars. No screen draws them yet. */

export interface SpareOptions {
  /** Is told of what it may want to remove or stop. */
  self?: { mapDrawOverlaysList?: Overlay[]; ECTrackLushuPointer?: TrackPlayer }
}

function offerForEditing(map: StreetMap, type: string, shape: Overlay, points: LngLat[], { self }: SpareOptions) {
  add(map, shape, { type })
  // The view is fitted to the shape's own points, so that it can be reached for editing at once.
  map.setViewport(points)
  if (self) self.mapDrawOverlaysList = [shape]
}

export function drawEditablePoints(map: StreetMap, records: { location: Coordinates }[], options: SpareOptions) {
  for (const { location } of records) {
    const marker = new Marker(lngLat(location), icons.ICON_MARKER_PIN)
    marker.enableDragging()
    offerForEditing(map, 'marker_defensePoint_edit', marker, [lngLat(location)], options)
  }
}

/**
 * Both shapes are made from a path and a stroke and are edited alike, so one function serves them;
 * only the type tag and the class differ.
 */
const drawEditable =
  (type: string, Shape: typeof Polygon) => (map: StreetMap, records: { location: Path }[], options: SpareOptions) => {
    for (const { location } of records) {
      const shape = new Shape(location.map(lngLat), { color: '#F73E3C', weight: 3, opacity: 1 })
      shape.enableEditing()
      offerForEditing(map, type, shape, location.map(lngLat), options)
    }
  }

export const drawEditableRoads = drawEditable('polyline_patrolRoad_edit', Polyline)
export const drawEditableAreas = drawEditable('polygon_defenseArea_edit', Polygon)

export function drawTeams(map: StreetMap, places: Coordinates[]) {
  const type = 'marker_emergencyTeam'
  for (const place of places) add(map, new Marker(lngLat(place), icons.ICON_MARKER_EMERGENCY_TEAM), { type })
}

export function drawPins(map: StreetMap, points: LngLat[]) {
  for (const point of points) add(map, new Marker(point, icons.ICON_MARKER_PIN), { type: 'marker_taskDispatchPin' })
}

type Fix = { x: number; y: number; gpsSrevTime?: string; vehiclePlateNo?: string }

/**
 * The weight of 5 is repeated in stress, which restores it after hovering, so the two have to
 * change together.
 */
const trackStroke = { color: '#FE4449', weight: 5 }
/**
 * Keeps order and length, so a point and its fix share the same index; playTrack and drawTracks
 * rely on that.
 */
const pathOf = (fixes: Fix[]) => fixes.map(({ x, y }) => lngLat([x, y]))

/**
 * Needs at least one fix, since the car and both end markers are placed by it.
 */
export function playTrack(map: StreetMap, fixes: Fix[], { self }: SpareOptions) {
  const [type, path] = ['lushu_emergencyCar', pathOf(fixes)]
  add(map, new Polyline(path, trackStroke), { type })
  for (const [at, icon] of [
    [0, icons.ICON_MARKER_LOCATION_START] as const,
    [-1, icons.ICON_MARKER_LOCATION_END] as const,
  ]) {
    // The index 0 or -1 picks the first or last entry from path and fixes alike, so each end
    // marker is labelled with the time of its own fix.
    add(map, new Marker(path.at(at)!, icon, [0, -24]), { type })
    addName(map, type, path.at(at)!, fixes.at(at)!.gpsSrevTime, 320, true)
  }
  const car = add(map, new Marker(path[0]!, icons.ICON_MARKER_EMERGENCY_CAR_REVERSE), { type })
  const player = new TrackPlayer(map, car, path, 1500)
  // Handed over before the player starts, so that the caller can already stop it when the car
  // begins to move.
  if (self) self.ECTrackLushuPointer = player
  map.setViewport(path)
  player.start()
}

export function drawTracks(map: StreetMap, tracks: { records: Fix[] }[]) {
  const type = 'polyline_emergencyCarBatchTrack'
  // A track without records has no first point for its marker and plate, so it is passed over; it
  // adds nothing to the viewport below either.
  for (const { records } of tracks.filter((track) => track.records.length)) {
    const path = pathOf(records)
    add(map, new Marker(path[0]!, icons.ICON_MARKER_EMERGENCY_CAR), { type })
    const plate = addName(map, type, path[0]!, records[0]!.vehiclePlateNo, 160, true)
    const line = add(map, new Polyline(path, trackStroke), { type })
    // Made anew for each track, so hovering over one line changes only that line and its plate. An
    // empty string drops the inline colour again.
    const stress = (on: boolean) => {
      line.setStroke({ weight: on ? 8 : 5 })
      plate.setStyle({ border: '2px solid', color: on ? '#DE453E' : '', background: on ? 'rgb(0 0 0 / 60%)' : '' })
    }
    // Called once up front, as it also gives the plate its border and its unstressed look.
    stress(false)
    line.addEventListener('mouseover', () => stress(true))
    line.addEventListener('mouseout', () => stress(false))
  }
  map.setViewport(tracks.flatMap(({ records }) => pathOf(records)))
}
