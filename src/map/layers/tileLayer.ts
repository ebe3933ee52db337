import OlTileLayer from 'ol/layer/Tile'
import type { FrameState } from 'ol/Map'
import type Tile from 'ol/Tile'
import ImageTile from 'ol/source/ImageTile'
import TileGrid from 'ol/tilegrid/TileGrid'
import type { LayerDescription, TileLayer as TileLayerContract } from '../contract'
import { cityGrid, type Grid, type Level } from '../grid'
import { loadPicture } from './loadPicture'
import { MapLayer, type LayerOptions } from './mapLayer'
import { projectionOf } from '../view/projection'
import { sharpness } from '../view/sight'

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

/** Tiles of another grid are not redrawn in the map's; they do not show. */
class TileSheet extends OlTileLayer<ImageTile> {
  override render(frame: FrameState | null, target: HTMLElement) {
    if (frame?.viewState.projection !== this.getSource()?.getProjection()) return null
    return super.render(frame, target)
  }
}

/** Milliseconds until a tile that failed to come is asked for again. */
const patience = 5000

/** In the street the network comes back after a while. A cache may have holes, so each pause is longer than the last. */
function askAgain(source: ImageTile) {
  const pauses = new WeakMap<Tile, number>()
  source.on('tileloaderror', ({ tile }) => {
    const pause = pauses.get(tile) ?? patience
    pauses.set(tile, 2 * pause)
    setTimeout(() => tile.load(), pause)
  })
}

export class TileLayer extends MapLayer implements TileLayerContract {
  readonly type = 'tile'

  constructor({ tiling, address, ...options }: LayerOptions & { tiling: Tiling; address: TileAddress }) {
    const { grid, levels, origin, size, extent } = tiling
    const source = new ImageTile({
      projection: projectionOf(grid),
      tileGrid: new TileGrid({
        origin,
        extent,
        tileSize: size,
        resolutions: levels.map(({ resolution }) => resolution),
      }),
      loader: async (z, column, row) => fitting(await loadPicture(address(levels[z]!.level, row, column)), size),
      wrapX: false,
      transition: 0,
    })
    askAgain(source)
    // Coarser tiles are there when the map is dragged faster than the fine ones come.
    super(new TileSheet({ source, preload: 1 }), options)
  }
}

/** No larger than the screen can show: a tile is painted many times. */
function fitting(picture: HTMLImageElement, size: number): Promise<ImageBitmap> {
  const side = Math.min(picture.naturalWidth, size * sharpness())
  return createImageBitmap(picture, { resizeWidth: side, resizeHeight: side, resizeQuality: 'high' })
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
