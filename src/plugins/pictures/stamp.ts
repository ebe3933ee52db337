import type { Size } from './drawing'

/** A line of text on a picture. `x` and `y` are where its base line begins; a `y` below 0 counts from the bottom. */
export interface Line {
  text: string
  x: number
  y: number
}

/** Lines with places of their own. */
export interface FixedStamp {
  /** Height of the letters in px. */
  size: number
  /** Colour of the shadow that sets them off from a light ground. */
  shadow?: string
  lines: Line[]
}

/** Lines from top to bottom in a corner. */
export interface StampBlock {
  position: 'rightTop' | 'rightBottom'
  data: string[]
}

export type Stamp = FixedStamp | StampBlock[]

/** Letters grow with the picture, so that they can be read in every size that it is shown in. */
function inCorners(blocks: StampBlock[], { width, height }: Size): Required<FixedStamp> {
  const size = Math.round(Math.max(width, height) / 40)
  const lineHeight = size * 1.4
  const lines = blocks.flatMap(({ position, data }) => {
    const first = position === 'rightTop' ? size * 1.5 : height - size * 0.8 - (data.length - 1) * lineHeight
    return data.map((text, index) => ({ text, x: width - size * 0.8, y: Math.round(first + index * lineHeight) }))
  })
  return { size, shadow: 'rgba(0,0,0,0.9)', lines }
}

/** Writes the texts on the picture, so that they are part of it wherever it goes. */
export function writeStamp(
  pen: CanvasRenderingContext2D | OffscreenCanvasRenderingContext2D,
  stamp: Stamp,
  paper: Size,
) {
  const { size, shadow, lines } = Array.isArray(stamp) ? inCorners(stamp, paper) : stamp
  pen.font = `${size}px 微软雅黑, sans-serif`
  pen.fillStyle = 'rgba(252,255,255,0.9)'
  pen.textAlign = Array.isArray(stamp) ? 'right' : 'left'
  if (shadow) Object.assign(pen, { shadowColor: shadow, shadowBlur: 5, shadowOffsetX: 2, shadowOffsetY: 2 })
  for (const { text, x, y } of lines) {
    // A long address is drawn narrower rather than cut off at the edge.
    const room = Array.isArray(stamp) ? 2 * x - paper.width : paper.width - 2 * x
    pen.fillText(text, x, y < 0 ? paper.height + y : y, room)
  }
}
