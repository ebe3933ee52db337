import type { Coordinates, Path } from '@/map/geometry'
import type { GridPoint } from '@/net/pipeTypes'
import type { Id } from '@/net/serviceTable'
import type { PanelPage } from '../page/mapPage'
import type { FacilityEntry } from './entries'
import { numberOr } from './worksForms'

/** Where the network has changed. `length` is a line's, in metres. */
export type ChangedPlace = { length?: Id } & ({ isPoint: true; points: Coordinates } | { isPoint: false; points: Path })

declare module '@/shell/eventBus' {
  interface BusEvents {
    'open-facility-detail': void
    /** Has the problem points around a change examined anew. */
    'refreshFacilityStatus-normal': ChangedPlace
    /** Told in its place while problem points are being reviewed. */
    refreshFacilityStatus: GridPoint & { length?: number }
    /** Asks, and deletes the feature. `entryOf` makes the entry; with a `problem` the list of problems opens afterwards. */
    'delete-facilty-problem': FacilityEntry
  }
}

export const changedPlaceOf = ({ isPoint, path }: FacilityEntry): ChangedPlace =>
  isPoint ? { isPoint, points: path[0] ?? [] } : { isPoint, points: path }

/** The circle in which a change may have made or settled a problem. Nothing for a feature without a position. */
export function recheckCircle(changed: ChangedPlace): { center: GridPoint; radius: number } | undefined {
  const [first = [], second = first] = changed.isPoint ? [changed.points] : changed.points
  const [x, y] = [0, 1].map((axis) => (first[axis]! + second[axis]!) / 2) as [number, number]
  return Number.isFinite(x + y) ? { center: { x, y }, radius: numberOr(changed.length, 0) + 10 } : undefined
}

/** A shift this small moves nothing, and has the map fetch its pictures anew. */
export function redraw(page: PanelPage) {
  if (!page.isReady) return
  const { x, y } = page.baseView.center
  page.setMapCenter(x - 0.01, y - 0.01)
}
