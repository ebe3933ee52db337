import TileGrid from 'ol/tilegrid/TileGrid'
import type { LayerDescription, TileLayer as TileLayerContract } from '../contract'
import { cityGrid, type Grid, type Level } from '../grid'
import { loadPicture } from './loadPicture'
import { MapLayer, type LayerOptions } from './mapLayer'
import { projectionOf } from '../view/projection'
import { TileSheet } from './tileSheet'

/** Where the tile of a level, row and column is found. */
export type TileAddress = (level: number, row: number, column: number) => string

export interface Tiling {
  grid: Grid
  levels: readonly Level[]
  /** Upper left corner. */
  origin: [x: number, y: number]
  /** Pixels along a side. */
  size: number
  /** Beyond it there are no tiles: xmin, ymin, xmax, ymax. */
  extent?: number[]
}

export class TileLayer extends MapLayer implements TileLayerContract {
  readonly type = 'tile'

  constructor({ tiling, address, ...options }: LayerOptions & { tiling: Tiling; address: TileAddress }) {
    const { grid, levels, origin, size, extent } = tiling
    const resolutions = levels.map(({ resolution }) => resolution)
    const tiles = new TileGrid({ origin, extent, tileSize: size, resolutions })
    const sheet = new TileSheet(tiles, projectionOf(grid), (z, column, row, signal) =>
      loadPicture(address(levels[z]!.level, row, column), { signal }),
    )
    super(sheet, options)
  }
}

const hexadecimal = (number: number) => number.toString(16).toUpperCase().padStart(8, '0')

/** Caches lie behind a map server, or as plain folders on a web server, of which there are two kinds. */
export function cacheAddress({ type, url = '', ext1, tileFormat }: LayerDescription): TileAddress {
  if (type === 'ArcgisTile') return (level, row, column) => `${url}/tile/${level}/${row}/${column}`
  if (ext1 === 'superMap') return (level, row, column) => `${url}${level}/${row}/${column}.${tileFormat}`
  return (level, row, column) =>
    `${url}L${String(level).padStart(2, '0')}/R${hexadecimal(row)}/C${hexadecimal(column)}.${tileFormat}`
}

const numbers = (list = '') => list.split(',').map(Number)

/** How a cache is cut; nothing when its description does not fit together. */
export function cacheTiling(description: LayerDescription): Tiling | undefined {
  const [resolutions, levels, scales] = [
    numbers(description.tileResolution),
    numbers(description.tileLevel),
    numbers(description.tileScale),
  ]
  if (resolutions.length !== levels.length || levels.length !== scales.length) return undefined
  return {
    grid: cityGrid,
    levels: levels
      .map((level, index) => ({ level, resolution: resolutions[index]!, scale: scales[index]! }))
      .sort((one, other) => other.resolution - one.resolution),
    origin: [Number(description.tileZeroX), Number(description.tileZeroY)],
    size: Number(description.tileSizeRows),
    extent: description.tileExtent ? numbers(description.tileExtent) : undefined,
  }
}

/** A tile cache as the project describes it; nothing when the description is faulty. */
export function tileLayer(description: LayerDescription, options?: LayerOptions): TileLayer | undefined {
  const tiling = cacheTiling(description)
  if (!tiling) {
    console.error('地图配置有误', description.funId)
    return undefined
  }
  return new TileLayer({ id: description.funId, ...options, tiling, address: cacheAddress(description) })
}
