import type { Frame } from '../frame'
import { drawBaseMap } from './draw'
import { aerial, terrain } from './palettes'

/** Draws the tiles of each base map. */
export const baseMaps: Record<string, (frame: Frame) => string> = {
  terrain: (frame) => drawBaseMap(frame, terrain),
  aerial: (frame) => drawBaseMap(frame, aerial),
}
