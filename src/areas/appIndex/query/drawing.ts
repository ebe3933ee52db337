/*
 * Draws a marker, a line or a surface on the page's position layer, from coordinates or from WKT.
 * Each tool first empties that layer, so one drawing at a time is on it. The active mode decides
 * which marker `addMapPoint` uses and which controls it brings up. Points, lines and surfaces
 * drawn by the `addMap` tools pass through `shown`, which hands one shared blinker either the new
 * graphic or nothing.
 */
import type { Graphic, PictureSymbol } from '@/map/contract'
import { useBlink } from '@/map/useBlink'
import type { GridPoint } from '@/net/pipeTypes'
import { picture } from '@/shell/pictures'
import type { MapPage } from '../page/mapPage'
import { modeAddNote, modeAddPoint, modeTrace } from '../page/modeNumbers'

/** Draws on the position layer. What was there before goes. `blink` 1 makes it blink. */
export interface DrawingTools {
  /** The marker becomes `currentClickPoint`. */
  addMapPoint: (point: GridPoint, blink?: 0 | 1) => Graphic
  addMapLine: (wkt: string, goTo?: boolean, blink?: 0 | 1) => Graphic | undefined
  addMapSurface: (wkt: string, blink?: 0 | 1) => Graphic | undefined
  /** Marks a point that somebody has changed, and goes there. */
  drawPoint: (wkt: string) => void
}

/**
 * Square unless a height is given: 12 and 16 make "12px" by "16px".
 */
const marker = (stem: string, width: number, height = width): PictureSymbol => ({
  type: 'picture-marker',
  url: picture(stem),
  width: `${width}px`,
  height: `${height}px`,
})

const usualMarker = marker('select', 25)
/** What is placed with these tools shows its exact spot. */
const placed: Partial<Record<number, PictureSymbol>> = {
  [modeAddPoint]: marker('facility/normalPipe', 12),
  [modeAddNote]: marker('facility/normalMark', 12),
  [modeTrace]: marker('location', 12, 16),
}

export function drawingTools(page: MapPage): DrawingTools {
  const blinker = useBlink()

  /** Only the graphic itself blinks: whatever is on the layer later stays in sight. */
  function shown<G extends Graphic | undefined>(graphic: G, blink: 0 | 1): G {
    // Handing over nothing matters as well: it ends the blinking of an earlier graphic when the
    // new one is steady.
    blinker.blink(blink ? graphic : undefined)
    return graphic
  }

  return {
    addMapPoint({ x, y }, blink = 0) {
      page.resetPositionLayer()
      const { mode, positionLayer } = page
      // The mode must be set before the marker is placed. Modes other than these three leave both
      // flags as they are and get the usual marker.
      if (mode === modeAddPoint) page.facilityCtrlVisible = true
      if (mode === modeAddNote || mode === modeTrace) page.markCtrlVisible = true
      const symbol = placed[mode] ?? usualMarker
      const point = page.apiInstance.createPictureMarkSymbol(positionLayer, x, y, symbol, { type: 'searchPoint' })
      return (page.currentClickPoint = shown(point, blink))
    },
    addMapLine(wkt, goTo, blink = 0) {
      page.resetPositionLayer()
      const symbol = { color: [255, 0, 0, 0.8], width: 3 }
      const attributes = { item: '123', id: 123, type: 'polyLine' }
      const line = page.apiInstance.wktToPolyline(wkt, page.positionLayer, symbol, attributes)
      // Twice the extent of the line leaves room around it. The graphic is returned without
      // waiting for the view to arrive.
      if (line && goTo) void page.baseView.goTo(line.geometry.extent.expand(2))
      return shown(line, blink)
    },
    addMapSurface(wkt, blink = 0) {
      page.resetPositionLayer()
      const symbol = { color: [135, 206, 235, 0.6], outline: { color: [255, 255, 255], width: 2 } }
      return shown(page.apiInstance.wktToPolygonLayer(wkt, page.positionLayer, symbol, { type: 'polygon' }), blink)
    },
    drawPoint(wkt) {
      page.resetPositionLayer()
      const point = page.apiInstance.wktToPoint(wkt)
      // WKT that yields no point leaves the layer empty, for it was cleared above, and the view
      // stays where it is.
      if (!point) return
      page.showPlace(point, 12)
      const symbol = marker('facility/normalPipe', 20)
      page.apiInstance.createPictureMarkSymbol(page.positionLayer, point.x, point.y, symbol, { type: 'yxtrz' })
    },
  }
}
