import { Label, type Icon, type Overlay, type StreetMap } from '@/map/street'
import type { LngLat } from '@/map/street/places'

/** What the kit notes on an overlay. It keeps no list of its own: overlays are found again by these. */
export interface Tags<R = unknown> {
  type?: string
  uid?: string
  isEmphasis?: boolean
  /** The record that it shows. */
  payload?: R
  /** Companions that move and go with it. */
  label?: Label
  companions?: (Overlay & { setPosition(point: LngLat): void })[]
  /** A car's picture while it is emphasised. */
  iconActive?: Icon
  /** Tells a duty road from a duty point. */
  isLine?: boolean
}

export type Tagged<O extends Overlay = Overlay, R = unknown> = O & Tags<R>

export function add<O extends Overlay, R>(map: StreetMap, overlay: O, tags: Tags<R>, visible = true): Tagged<O, R> {
  overlay.setVisible(visible)
  map.addOverlay(Object.assign(overlay, tags))
  return overlay
}

export const overlaysOf = <O extends Overlay = Overlay, R = unknown>(map: StreetMap, type: string) =>
  map.getOverlays().filter((overlay) => overlay.type === type) as Tagged<O, R>[]

/** One look-up for a whole answer: a search for each of a thousand records would take too long. */
export const byUid = <O extends Overlay, R>(map: StreetMap, type: string) =>
  new Map(overlaysOf<O, R>(map, type).map((overlay) => [overlay.uid, overlay]))

/** A name is hidden until its switch shows it. */
export const addName = (map: StreetMap, type: string, point: LngLat, text = '', raise = 160, visible = false) =>
  add(map, new Label(point, text ?? '', raise), { type }, visible)

export function removeOverlaysByType(map: StreetMap, type: string) {
  for (const overlay of overlaysOf(map, type)) map.removeOverlay(overlay)
}

export function removeOverlaysByUid(map: StreetMap, uid: string) {
  for (const overlay of map.getOverlays()) if (overlay.uid === uid) map.removeOverlay(overlay)
}

export function handleOverlaysVisibilityByType(map: StreetMap, type: string, visible: boolean) {
  for (const overlay of overlaysOf(map, type)) overlay.setVisible(visible)
}

export function handleOverlaysVisibilityByUid(map: StreetMap, uid: string, visible: boolean) {
  for (const overlay of map.getOverlays()) if (overlay.uid === uid) overlay.setVisible(visible)
}

type Movable = Tagged<Overlay & { getPosition(): LngLat; setPosition(point: LngLat): void }>

/** Touches the page only when the point is another. */
export function moveWithCompanions(overlay: Movable, point: LngLat) {
  const { lng, lat } = overlay.getPosition()
  if (lng === point.lng && lat === point.lat) return
  for (const moved of [overlay, overlay.label, ...(overlay.companions ?? [])]) moved?.setPosition(point)
}

export function removeWithCompanions(map: StreetMap, overlay: Tagged) {
  for (const removed of [overlay, overlay.label, ...(overlay.companions ?? [])]) map.removeOverlay(removed)
}

/** Adds a companion, and forgets those that have left the map. */
export function accompany(map: StreetMap, overlay: Tagged, companion: NonNullable<Tags['companions']>[number]) {
  overlay.companions = [...(overlay.companions ?? []).filter((other) => map.hasOverlay(other)), companion]
}
