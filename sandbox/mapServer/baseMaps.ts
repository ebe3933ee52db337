/*
 * Draws each base map as a flat ground with the outlines of the districts over it; the maps differ
 * only in their two colours.
 */
import { districts } from '../city/places'
import type { Frame } from './frame'

/**
 * Called once for each map, and returns the function that draws its tiles.
 */
const ground = (colour: string, line: string) => (frame: Frame) => {
  const blocks = districts.map(({ extent: { xmin, ymin, xmax, ymax } }) =>
    frame.line([[xmin, ymin], [xmax, ymin], [xmax, ymax], [xmin, ymax]], true),
  )
  return `<path d="M0 0h256v256H0z" fill="${colour}"/><path d="${blocks.join('')}" fill="none" stroke="${line}"/>`
}

/** Draws the tiles of each base map. */
export const baseMaps: Record<string, (frame: Frame) => string> = {
  terrain: ground('#f3f1ea', '#c9c4b4'),
  aerial: ground('#55644c', '#7d8a72'),
}
