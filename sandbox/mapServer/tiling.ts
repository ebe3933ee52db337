/*
 * Finds the ground that a tile covers; a level missing from the grid gives undefined, which
 * `drawTile` answers with 404.
 */
import { Extent } from '../../src/map/geometry'
import { gridLevels, gridOrigin } from '../../src/map/grid'

/** Pixels. */
export const tileSize = 256

/** What a tile shows. */
export function tileExtent(level: number, row: number, col: number): Extent | undefined {
  const size = gridLevels.find((other) => other.level === level)
  if (!size) return
  const side = tileSize * size.resolution
  // Rows count downwards from the origin, so y falls as `row` grows.
  const [xmin, ymax] = [gridOrigin.x + col * side, gridOrigin.y - row * side]
  return new Extent({ xmin, ymin: ymax - side, xmax: xmin + side, ymax })
}
