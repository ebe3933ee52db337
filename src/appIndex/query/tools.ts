/*
 * Puts the map page's query tools together with its drawing tools. Three of them do no more than
 * switch the page to another mode by way of `page.reset`. All state lies in the page, none here.
 */
import { notOpenYet } from '@/appHome/openEntry'
import type { Point } from '@/map/geometry'
import type { GridPoint } from '@/net/pipeTypes'
import type { MapPage } from '../mapPage'
import { modeAddPoint, modeConnect, modeQuery } from '../modeNumbers'
import { drawingTools, type DrawingTools } from './drawing'

/** Asks what lies at a place, and starts the tools that change the network. */
export interface QueryTools extends DrawingTools {
  /** The tool "查询", or "修改" for those who may. */
  showFacility: () => void
  queryFacility: (point: Point, kind?: 'problem') => Promise<void>
  queryByCircle: (centre: GridPoint, metres: number) => Promise<void>
  /** Answers the circle's WKT. */
  drawCircle: (centre: GridPoint, metres: number) => string
  showFacilityAdd: (options?: { isSewerage?: boolean }) => void
  connect: () => void
  trash: () => void
  startReceive: () => void
  receiveFacilityByPoint: () => void
  receiveFacilityByDraw: () => void
}

export function queryTools(page: MapPage): QueryTools {
  // The mode is set in the callback, so `reset` decides when that happens. Its result is dropped:
  // a caller can't count on the new mode once this returns.
  const enter = (mode: number) =>
    void page.reset(() => {
      page.mode = mode
      page.isQuery = true
    })
  // The drawing tools are spread first, so a member below would replace one of the same name.
  return {
    ...drawingTools(page),
    showFacility: () => enter(modeQuery),
    queryFacility: async () => notOpenYet(),
    queryByCircle: async () => notOpenYet(),
    drawCircle: () => '',
    showFacilityAdd: () => enter(modeAddPoint),
    connect: () => enter(modeConnect),
    trash: notOpenYet,
    startReceive: notOpenYet,
    receiveFacilityByPoint: notOpenYet,
    receiveFacilityByDraw: notOpenYet,
  }
}
