import { getIntersection, intersects, isEmpty, type Extent } from 'ol/extent'
import Layer from 'ol/layer/Layer'
import type { FrameState } from 'ol/Map'
import type Projection from 'ol/proj/Projection'
import Source from 'ol/source/Source'
import type TileGrid from 'ol/tilegrid/TileGrid'
import ViewHint from 'ol/ViewHint'
import { boxReach, moveBox, movingBox } from '../view/movingBox'

/** `z` counts the levels of the grid from 0. */
type Fetch = (z: number, column: number, row: number, signal: AbortSignal) => Promise<HTMLImageElement>

interface Tile {
  z: number
  extent: Extent
  fetch: (signal: AbortSignal) => Promise<HTMLImageElement>
  image?: HTMLImageElement
  /** Set while it is on its way. */
  asking?: AbortController
  /** It failed to come, and its pause is not over. */
  isPausing?: boolean
  /** Milliseconds that it pauses after its next failure. */
  pause: number
}

/** Milliseconds until a tile that failed to come is asked for again. */
const patience = 5000
/** So many tiles are remembered, those on the screen among them. */
const maxTiles = 96
/** Tiles up to so many levels away stand in for one that has not come. */
const standInLevels = 3
/** Pixels by which a tile overlaps the next. After a zoom the browser softens their edges, and a seam would show. */
const overlap = 0.5

/** Lays tiles as pictures of the page, so that dragging the map moves one element and paints nothing. */
export class TileSheet extends Layer {
  private readonly box = movingBox()
  /** The one that was needed longest ago comes first. */
  private readonly tiles = new Map<string, Tile>()
  private shown = new Set<Tile>()
  /** The level whose pixels the box counts in, and the place of its upper left corner. */
  private origin?: { z: number; x: number; y: number }
  private lastResolution = 0

  constructor(
    private readonly grid: TileGrid,
    private readonly projection: Projection,
    private readonly fetch: Fetch,
  ) {
    super({ source: new Source({}) })
  }

  override render(frame: FrameState | null): HTMLElement | null {
    // Tiles of another grid are not redrawn in the map's; they do not show.
    if (!frame?.extent || frame.viewState.projection !== this.projection) return null
    const { extent, viewHints, viewState } = frame
    const { resolution } = viewState
    const z = this.grid.getZForResolution(resolution)
    const wanted = this.tilesIn(extent, z)
    // Coarser tiles are there when the map is dragged faster than the fine ones come.
    const coarser = z ? this.tilesIn(extent, z - 1) : []
    this.forgetAllBut([...wanted, ...coarser])

    const moving = viewHints[ViewHint.ANIMATING] || viewHints[ViewHint.INTERACTING]
    const zooms = moving && resolution !== this.lastResolution
    this.lastResolution = resolution
    if (!zooms) for (const tile of wanted) void this.ask(tile)
    const loading = wanted.some(({ asking }) => asking)
    this.getSource()!.loading = loading
    if (!loading) for (const tile of coarser) void this.ask(tile)

    const gaps = wanted.filter(({ image }) => !image)
    const standIns = [...this.tiles.values()].filter(
      (tile) =>
        tile.z !== z &&
        Math.abs(tile.z - z) <= standInLevels &&
        gaps.some((gap) => intersects(gap.extent, tile.extent)),
    )
    this.lay([...wanted, ...standIns], z, frame)
    return this.box
  }

  private tilesIn(seen: Extent, z: number): Tile[] {
    const extent = getIntersection(seen, this.grid.getExtent() ?? seen)
    const found: Tile[] = []
    if (isEmpty(extent)) return found
    this.grid.forEachTileCoord(extent, z, (place) => {
      const [, column = 0, row = 0] = place
      const key = place.join()
      const tile = this.tiles.get(key) ?? {
        z,
        extent: this.grid.getTileCoordExtent(place),
        fetch: (signal: AbortSignal) => this.fetch(z, column, row, signal),
        pause: patience,
      }
      this.tiles.delete(key)
      this.tiles.set(key, tile)
      found.push(tile)
    })
    return found
  }

  /** Gives up what is still on its way and no longer needed, and the oldest of too many. */
  private forgetAllBut(needed: Tile[]) {
    for (const [key, tile] of this.tiles) {
      if (needed.includes(tile) || ((tile.image || tile.isPausing) && this.tiles.size <= maxTiles)) continue
      tile.asking?.abort()
      this.tiles.delete(key)
    }
  }

  private async ask(tile: Tile) {
    if (tile.image || tile.asking || tile.isPausing) return
    const { signal } = (tile.asking = new AbortController())
    try {
      tile.image = await tile.fetch(signal)
      tile.image.alt = ''
    } catch {
      if (signal.aborted) return
      // In the street the network comes back after a while. A cache may have holes, so each pause is longer.
      tile.isPausing = true
      setTimeout(() => {
        tile.isPausing = false
        this.changed()
      }, tile.pause)
      tile.pause *= 2
    }
    tile.asking = undefined
    this.changed()
  }

  /** Shows those of these tiles that have come, and no others. */
  private lay(tiles: Tile[], z: number, { extent, viewState: { resolution } }: FrameState) {
    const [left = 0, , , top = 0] = extent!
    const unit = this.grid.getResolution(z)
    const before = this.origin
    const isUsable = before?.z === z && Math.hypot(before.x - left, before.y - top) / unit < boxReach
    const origin = (this.origin = isUsable ? before : this.cornerAt([left, top], z))

    const shown = new Set(tiles.filter(({ image }) => image))
    for (const tile of this.shown) if (!shown.has(tile)) tile.image!.remove()
    for (const tile of shown) {
      if (isUsable && this.shown.has(tile)) continue
      const [xmin = 0, ymin = 0, xmax = 0, ymax = 0] = tile.extent
      const pixels = (length: number, more = 0) => `${Math.round(length / unit) + more}px`
      Object.assign(this.box.appendChild(tile.image!).style, {
        position: 'absolute',
        maxWidth: 'none',
        left: pixels(xmin - origin.x),
        top: pixels(origin.y - ymax),
        width: pixels(xmax - xmin, overlap),
        height: pixels(ymax - ymin, overlap),
        zIndex: String(standInLevels - Math.abs(tile.z - z)),
      })
    }
    this.shown = shown
    moveBox(this.box, (origin.x - left) / resolution, (top - origin.y) / resolution, unit / resolution)
    this.box.style.opacity = String(this.getOpacity())
  }

  /** The upper left corner of the tile that lies there. */
  private cornerAt(place: number[], z: number) {
    const [x = 0, , , y = 0] = this.grid.getTileCoordExtent(this.grid.getTileCoordForCoordAndZ(place, z))
    return { z, x, y }
  }
}
