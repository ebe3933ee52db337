import type { FrameState } from 'ol/Map'

/** Pixels of a canvas for one of the screen. Sharper than this nobody sees on a map, and it costs memory. */
export const sharpness = () => Math.min(devicePixelRatio, 2)

/** The part of the map that a canvas shows. All in pixels of the canvas, of which a screen has `ratio` per pixel. */
export interface Sight {
  /** Pixels per metre. */
  scale: number
  /** Of the whole map, counted from the grid's zero point to the right and down. */
  left: number
  top: number
  width: number
  height: number
  ratio: number
}

/** In whole pixels, so that what is painted once can be moved. */
export function sightOf({ pixelRatio: ratio, viewState: { center, resolution }, size }: FrameState): Sight {
  const [width = 0, height = 0] = size.map((length) => Math.round(length * ratio))
  const [x = 0, y = 0] = center
  const scale = ratio / resolution
  return {
    scale,
    left: Math.round(x * scale - width / 2),
    top: Math.round(-y * scale - height / 2),
    width,
    height,
    ratio,
  }
}

/** What the map will show at the end of its flight, where it knows that. */
export function goalOf(frame: FrameState): Sight | undefined {
  const { nextCenter: center, nextResolution: resolution } = frame.viewState
  return center && resolution ? sightOf({ ...frame, viewState: { ...frame.viewState, center, resolution } }) : undefined
}
