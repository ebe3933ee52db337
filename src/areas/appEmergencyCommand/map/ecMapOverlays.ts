/*
 * Turns a type name and a list of records into overlays on a street map, and changes them
 * afterwards by type and uid. addOverlays picks the drawing function from a table; emphasis,
 * bouncing and the position marker find what was drawn through its tags. No list of overlays is
 * kept here: the emphasis is a flag on the overlay itself, so an overlay can be emphasised only
 * after it has been drawn.
 */
import deployment from '@settings'
import { Marker, Polyline, type StreetMap } from '@/map/street'
import { lngLat } from '@/map/street/places'
import { carType, drawCars } from './drawCars'
import * as points from './drawPoints'
import { drawPlans, drawTraffic, drawTrip, planColours, planType } from './drawRoutes'
import * as spares from './drawSpares'
import { drawGates, drawOwnGauges, drawWeatherGauges } from './drawStations'
import { getIconsByKey, icons } from './icons'
import { getBaiduDetailLocation, getCurrentPosition, locate } from './position'
import * as tags from './tags'

/**
 * The keys are the types that callers of addOverlays pass, and each function's second and third
 * parameters give the types of list and options there.
 */
const renderers = {
  marker_defensePoint: points.drawDefencePoints,
  polyline_patrolRoad: points.drawPatrolRoads,
  polygon_defenseArea: points.drawDefenceAreas,
  marker_emergencyCar: drawCars,
  marker_polyline_userDuty: points.drawDutyPoints,
  marker_polyline_userDuty_lineInfo: points.drawRoadName,
  marker_userDuty_searchMapOrOldPoint: points.drawSearched,
  marker_extraTurnout_nearbyPoint: points.drawNearby,
  polyline_dutyPrepare_navigation: drawPlans,
  polyline_onduty_navigation: drawTrip,
  marker_floodgate: drawGates,
  marker_rainfall_monitor: drawWeatherGauges,
  marker_self_rainfall_monitor: drawOwnGauges,
  marker_defensePoint_edit: spares.drawEditablePoints,
  polyline_patrolRoad_edit: spares.drawEditableRoads,
  polygon_defenseArea_edit: spares.drawEditableAreas,
  marker_emergencyTeam: spares.drawTeams,
  marker_taskDispatchPin: spares.drawPins,
  polyline_taskDispatch: drawTraffic,
  lushu_emergencyCar: spares.playTrack,
  polyline_emergencyCarBatchTrack: spares.drawTracks,
}
type Renderers = typeof renderers

/** Draws records as overlays of a type. An empty list draws nothing, and removes nothing either. */
function addOverlays<T extends keyof Renderers>(
  map: StreetMap | undefined,
  type: T,
  list: Parameters<Renderers[T]>[1] | null | undefined,
  options?: Parameters<Renderers[T]>[2],
) {
  // The compiler cannot tie the chosen function to T, hence the cast; the signature above has
  // already checked list and options against each other.
  const draw = renderers[type] as (map: StreetMap, list: unknown, options: unknown) => void
  if (map && Array.isArray(list) && list.length) draw(map, list, options ?? {})
}

/**
 * The flag is set first because handleOverlaysEmphasis reads it later to find what has to be
 * switched back.
 */
function emphasise(map: StreetMap, overlay: tags.Tagged, on: boolean) {
  overlay.isEmphasis = on
  if (overlay instanceof Polyline) {
    overlay.setStroke(
      overlay.type === planType ? { color: planColours[on ? 'chosen' : 'other'] } : { weight: on ? 6 : 3 },
    )
    // The last in the page lies on top.
    if (on) overlay.element.parentNode?.append(overlay.element)
  } else if (overlay.type === carType) {
    // For the car with uid marker_emergencyCar1 this gives
    // marker_emergencyCar1marker_emergencyCar_active. Removing that uid first serves both ways:
    // switching off ends here, and emphasising twice does not stack two raised markers.
    const uid = `${overlay.uid}marker_emergencyCar_active`
    tags.removeOverlaysByUid(map, uid)
    if (!on) return
    const raised = new Marker((overlay as Marker).getPosition(), overlay.iconActive!, [0, -42])
    raised.element.style.zIndex = '3'
    // As a companion of the car, the raised marker moves with it and goes when the car is removed.
    tags.accompany(map, overlay, tags.add(map, raised, { uid }))
  }
}

/** Emphasises the overlay of a type that has the uid, and no other. Switched off, driving plans stay as they are. */
function handleOverlaysEmphasis(map: StreetMap, type: string, on: boolean, uid?: string) {
  if (!on && type === planType) return
  for (const overlay of tags.overlaysOf(map, type)) {
    // An overlay that is emphasised but not meant is switched back, so a uid that is not on the
    // map clears the emphasis of the whole type.
    const isMeant = on && overlay.uid === uid
    if (isMeant || overlay.isEmphasis) emphasise(map, overlay, isMeant)
  }
}

function handleOverlaysAnimationByUid(map: StreetMap, type: string, uid: string, frames?: Keyframe[]) {
  const overlay = tags.overlaysOf(map, type).find((other) => other.uid === uid)
  // Up 12 pixels and back in 700 ms, without end. An unknown uid animates nothing.
  const bounce = [{ translate: '0 0' }, { translate: '0 -12px' }, { translate: '0 0' }]
  overlay?.element.animate(frames ?? bounce, { duration: 700, iterations: Infinity })
}

/** Locates the phone and marks it on the map. `pan` is asked when the fix has come. */
async function setCurrentPosition(map: StreetMap, pan: () => boolean = () => false) {
  // The marker is looked up only after this wait, and nothing waits between lookup and adding, so
  // two overlapping calls share one marker. Without a fix the old marker stays where it was.
  const point = await locate()
  if (!point) return
  const type = 'marker_current_position'
  const [marker] = tags.overlaysOf<Marker>(map, type)
  if (marker) marker.setPosition(point)
  else tags.add(map, new Marker(point, icons.ICON_MARKER_CURRENT_POSITION), { type }).element.style.zIndex = '3'
  if (pan()) map.panTo(point)
}

/**
 * Built once, so every caller of getMapConfig gets the same object and must not change it.
 */
const mapConfig = { center: lngLat(deployment.streetMap.center), zoom: 14 }

/** Everything that an emergency map shows is drawn through this. */
export const ecMapOverlays = {
  getMapConfig: () => mapConfig,
  getIconsByKey,
  addOverlays,
  removeOverlaysByType: tags.removeOverlaysByType,
  removeOverlaysByUid: tags.removeOverlaysByUid,
  handleOverlaysVisibilityByType: tags.handleOverlaysVisibilityByType,
  handleOverlaysVisibilityByUid: tags.handleOverlaysVisibilityByUid,
  handleOverlaysEmphasis,
  handleOverlaysAnimationByUid,
  getCurrentPosition,
  setCurrentPosition,
  getBaiduDetailLocation,
  panToPositionByLngAndLat: (map: StreetMap, x: number | string, y: number | string) => map.panTo(lngLat([x, y])),
}
