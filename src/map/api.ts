import { Circle, webMercatorUtils } from './shapes/circle'
import { ClusterLayer, createClusterLayer } from './layers/clusterLayer'
import * as drawing from './drawing'
import { createFacilityPoints } from './project/facilities'
import { drawArrowPolyline } from './painting/flowArrow'
import { Extent, Point, Polygon, Polyline } from './geometry'
import { Graphic } from './painting/graphic'
import { enableCreateLine, initDrawLinePen } from './pens/linePens'
import { MapImageLayer } from './layers/mapImageLayer'
import * as mapTools from './pens/mapTools'
import { drawConfig, initDrawPen } from './pens/polygonPen'
import { initBDLayer, initGDLayer, initTDLayer } from './layers/publicMaps'
import { executeIdentifyTask, executeQueryTask } from './server/serverTasks'
import { registerServer } from './server/serverToken'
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
