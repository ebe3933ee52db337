/*
 * Joins the handlers of this area into one list and gives the desk what it needs to place a phone:
 * the key points of the patrol areas, and an action that turns a grid place into the position a
 * phone would report.
 */
import { wgs84togcj02 } from '../../../src/plugins/coordinates'
import type { GridPoint } from '../../../src/net/pipeTypes'
import type { Area } from '../../area'
import { addressText } from '../../city/addresses'
import { gzToWgs84 } from '../common/coordinates'
import { briefingServices } from './briefings'
import { cleaningServices } from './cleaning'
import { facilityServices } from './facilities'
import { patrolAreas } from './patrolAreas'
import { patrolServices } from './patrols'
import { relocationServices } from './relocation'
import { reportServices } from './reports'
import { teamServices } from './teams'

/** What a phone answers that stands at this place. */
export function positionAt(place: GridPoint) {
  // Two conversions in this order: city grid to WGS84, then WGS84 to GCJ-02. The address is looked
  // up with the unconverted grid place.
  const { x, y } = gzToWgs84({ x: place.x, y: place.y })
  const [longitude, latitude] = wgs84togcj02(x, y)
  return { answer: 'found' as const, longitude, latitude, address: addressText(place) }
}

/**
 * Built once at loading, with only names and coordinates, so reading the desk state does not set
 * off the pipe count of an area.
 */
const patrolKeyPoints = patrolAreas.map(({ name, lstPatrolAreaKeyNode }) => ({
  name,
  points: lstPatrolAreaKeyNode.map(({ name, x, y }) => ({ name, x, y })),
}))

export const appPipeInspect = {
  handlers: [
    briefingServices,
    cleaningServices,
    facilityServices,
    patrolServices,
    relocationServices,
    reportServices,
    teamServices,
  ],
  deskState: () => ({ patrolKeyPoints }),
  deskActions: { positionAt: ({ x, y }) => ({ position: positionAt({ x: Number(x), y: Number(y) }) }) },
} satisfies Area
