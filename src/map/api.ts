import { Circle, webMercatorUtils } from './circle'
import { ClusterLayer, createClusterLayer } from './clusterLayer'
import * as drawing from './drawing'
import { createFacilityPoints } from './facilities'
import { drawArrowPolyline } from './flowArrow'
import { Extent, Point, Polygon, Polyline } from './geometry'
import { Graphic } from './graphic'
import { enableCreateLine, initDrawLinePen } from './linePens'
import { MapImageLayer } from './mapImageLayer'
import * as mapTools from './mapTools'
import { drawConfig, initDrawPen } from './polygonPen'
import { initBDLayer, initGDLayer, initTDLayer } from './publicMaps'
import { executeIdentifyTask, executeQueryTask } from './serverTasks'
import { registerServer } from './serverToken'
import * as wkt from './wkt'

/** The kinds of things that a map consists of, and what panels do with them. The map page hands it to every panel. */
export const apiInstance = {
  Circle,
  ClusterLayer,
  Extent,
  Graphic,
  MapImageLayer,
  Point,
  Polygon,
  Polyline,
  webMercatorUtils,
  ...wkt,
  ...drawing,
  ...mapTools,
  createClusterLayer,
  createFacilityPoints,
  drawArrowPolyline,
  drawConfig,
  enableCreateLine,
  executeIdentifyTask,
  executeQueryTask,
  initBDLayer,
  initDrawLinePen,
  initDrawPen,
  initGDLayer,
  initTDLayer,
  registerServer,
}

export type ApiInstance = typeof apiInstance & {
  /** Has the monitoring devices of the map's project shown in their present states. */
  getFacilityPoints: () => Promise<void>
}
