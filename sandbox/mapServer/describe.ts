import { gridLevels, gridOrigin, gridReference } from '../../src/map/grid'
import type { Row } from './service'
import { city } from './baseMaps/roads'
import { tileSize } from './tiling'

const extent = { ...city, spatialReference: gridReference }

/** How the pictures of a service are cut, where they come as tiles. */
const tileInfo = {
  rows: tileSize,
  cols: tileSize,
  compressionQuality: 0,
  origin: gridOrigin,
  spatialReference: gridReference,
  lods: gridLevels,
}

const layerOf = ({ id, title, parent, children }: Row) => ({
  id,
  name: title,
  parentLayerId: parent,
  subLayerIds: children.length ? children : null,
  defaultVisibility: true,
  // Scales between which a sublayer is drawn; 0 for no limit.
  minScale: 0,
  maxScale: 0,
})

export const describeService = (name: string, rows: Row[]) => ({
  mapName: name,
  layers: rows.map(layerOf),
  spatialReference: gridReference,
  singleFusedMapCache: !rows.length,
  tileInfo,
  fullExtent: extent,
})

export const describeLayer = (row: Row) => ({
  ...layerOf(row),
  type: row.children.length ? 'Group Layer' : 'Feature Layer',
  extent,
})
