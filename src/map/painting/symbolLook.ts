/*
 * Turns a map symbol into a look, which paints geometries with it on a canvas. lookOf finds the
 * symbol's kind, and the maker for that kind works out sizes and reach beforehand, so that they
 * need not be parsed on painting. The sight's scale, left and top then take map coordinates to
 * canvas pixels, with y turned round, while its ratio multiplies the symbol's own sizes. Looks
 * other than those of texts are shared between graphics, so a look must keep nothing that belongs
 * to one graphic.
 */
import type { Colour, FillSymbol, LineSymbol, MapSymbol, MarkerSymbol, PictureSymbol, TextSymbol } from '../contract'
import type { Geometry, Path } from '../geometry'
import type { Sight } from '../view/sight'
import { pictureSprite, sharedSprite, sprite, type Sprite } from './sprite'

/** [left, up, right, down] of a point, in pixels of the screen. */
export type Reach = readonly [number, number, number, number]

/** How a graphic looks: its symbol, made ready for painting. */
export interface Look {
  /** A marker or text is anchored at one point. */
  readonly kind: 'sign' | 'line' | 'area'
  /** What it covers beyond its shape. */
  readonly reach: Reach
  /** Animated: repainted in every frame. */
  readonly beats?: boolean
  /** Paints it; `again` is called when a picture has come that was still missing. */
  paint: (pen: CanvasRenderingContext2D, shape: Geometry, sight: Sight, again: () => void) => void
}

/** Sizes come as numbers or as texts like "24px". */
const pixels = (size: number | string | undefined, otherwise = 0) => {
  const number = Number.parseFloat(String(size))
  return Number.isNaN(number) ? otherwise : number
}

/**
 * An array may be short: missing channels count as 0 and a missing opacity as 1, so [64, 158, 254]
 * becomes rgba(64,158,254,1).
 */
const cssColour = (colour: Colour | undefined, otherwise: string) => {
  if (typeof colour !== 'object') return colour || otherwise
  const [red = 0, green = 0, blue = 0, opacity = 1] = colour
  return `rgba(${red},${green},${blue},${opacity})`
}

/** The same distance on all sides. */
const around = (distance: number): Reach => [distance, distance, distance, distance]

export function pathsOf(shape: Geometry): Path[] {
  switch (shape.type) {
    case 'point':
      return []
    case 'polyline':
      return shape.paths
    case 'polygon':
      return shape.rings
    case 'extent': {
      const { xmin, ymin, xmax, ymax } = shape
      return [
        [
          [xmin, ymin],
          [xmin, ymax],
          [xmax, ymax],
          [xmax, ymin],
        ],
      ]
    }
  }
}

/** Lays the shape's outline under the pen. Vertices that fall onto one pixel count once. */
function trace(pen: CanvasRenderingContext2D, shape: Geometry, { scale, left, top }: Sight) {
  pen.beginPath()
  for (const path of pathsOf(shape)) {
    let lastX = 0
    let lastY = 0
    for (let index = 0; index < path.length; index++) {
      const x = path[index]![0]! * scale - left
      const y = -path[index]![1]! * scale - top
      if (index === 0) pen.moveTo(x, y)
      else if (index === path.length - 1 || Math.abs(x - lastX) + Math.abs(y - lastY) >= 1) pen.lineTo(x, y)
      else continue
      // Moves on only with a vertex that was drawn, so that small steps add up: of vertices at 0,
      // 0.4, 0.8 and 1.2 pixels the fourth is drawn, although no single step reaches a pixel.
      lastX = x
      lastY = y
    }
    if (shape.type !== 'polyline') pen.closePath()
  }
}

/** In widths of the line. */
const dashes: Partial<Record<NonNullable<LineSymbol['style']>, number[]>> = {
  dash: [4, 3],
  'dash-dot': [4, 3, 1, 3],
  'short-dot': [1, 1],
  dot: [1, 3],
}

/** Draws along the path that lies under the pen. */
function stroke({ color, width, style = 'solid', cap, join }: LineSymbol) {
  const size = style === 'none' ? 0 : pixels(width, 1)
  const colour = cssColour(color, '#000')
  const dash = dashes[style]
  return {
    size,
    draw(pen: CanvasRenderingContext2D, ratio: number) {
      // The canvas ignores a lineWidth of 0 and would stroke with the width set before.
      if (!size) return
      pen.strokeStyle = colour
      pen.lineWidth = size * ratio
      // Round caps reach half a width beyond both ends of a dash and would fill the gaps of
      // 'short-dot'.
      pen.lineCap = cap ?? (dash ? 'butt' : 'round')
      pen.lineJoin = join ?? 'round'
      pen.miterLimit = 2
      // A solid line passes an empty list, since the dashes of an earlier stroke would otherwise
      // stay on the pen. A 'dash' of width 2 at ratio 2 gets [16, 12].
      pen.setLineDash(dash?.map((length) => length * size * ratio) ?? [])
      pen.stroke()
    },
  }
}

function line(symbol: LineSymbol): Look {
  const { size, draw } = stroke(symbol)
  return {
    kind: 'line',
    reach: around(size),
    paint(pen, shape, sight) {
      trace(pen, shape, sight)
      draw(pen, sight.ratio)
    },
  }
}

function area({ color, style, outline }: FillSymbol): Look {
  // Without an outline the size is 0, so nothing is stroked; an outline that names no width gets
  // 1.
  const { size, draw } = stroke(outline ?? { style: 'none' })
  const colour = cssColour(color, 'rgba(0,0,0,0.25)')
  return {
    kind: 'area',
    reach: around(size),
    paint(pen, shape, sight) {
      trace(pen, shape, sight)
      if (style !== 'none') {
        pen.fillStyle = colour
        // Even-odd leaves holes open whichever way their rings run.
        pen.fill('evenodd')
      }
      draw(pen, sight.ratio)
    },
  }
}

/** The anchor of a marker or text on a line or polygon. */
function standsOn(shape: Geometry, { scale, left, top }: Sight): [number, number] {
  const { x, y } = shape.type === 'point' ? shape : shape.extent.center
  return [x * scale - left, -y * scale - top]
}

/**
 * Positive offsets move the picture right and up from its anchor. One of 24 by 32 with yoffset 16
 * has left -12 and top -32: its lower edge stands on the anchor, and the reach is [12, 32, 12, 0].
 */
function sign(picture: Sprite, xoffset = 0, yoffset = 0): Look {
  const left = xoffset - picture.width / 2
  const top = -yoffset - picture.height / 2
  return {
    kind: 'sign',
    reach: [-left, -top, left + picture.width, top + picture.height],
    paint(pen, shape, sight, again) {
      const drawn = picture.at(sight.ratio, again)
      if (!drawn) return
      const [x, y] = standsOn(shape, sight)
      pen.drawImage(drawn, Math.round(x + left * sight.ratio), Math.round(y + top * sight.ratio))
    },
  }
}

function marker({ style = 'circle', color, size, outline = {} }: MarkerSymbol): Look {
  const edge = stroke(outline)
  const [colour, radius] = [cssColour(color, 'rgba(255,255,255,0.25)'), pixels(size, 12) / 2]
  const corners = {
    square: [
      [-1, -1],
      [1, -1],
      [1, 1],
      [-1, 1],
    ],
    diamond: [
      [0, -1],
      [1, 0],
      [0, 1],
      [-1, 0],
    ],
  }
  // Half of the edge lies outside the shape on either side, and one pixel is spare: the default
  // marker needs 12 + 1 + 2 = 15.
  const side = 2 * radius + edge.size + 2
  // Must hold whatever the painting below depends on, or different markers would have the same
  // key. Colour and radius enter as resolved values, so a missing size and "12px" agree.
  const key = JSON.stringify([style, colour, radius, outline])
  return sign(
    sharedSprite(key, side, side, (pen, ratio) => {
      const length = radius * ratio
      pen.beginPath()
      // An angle of 7 is more than 2π, which makes the circle full.
      if (style === 'circle') pen.arc(0, 0, length, 0, 7)
      else if (style === 'cross') {
        pen.moveTo(-length, 0)
        pen.lineTo(length, 0)
        pen.moveTo(0, -length)
        pen.lineTo(0, length)
      } else {
        // On an empty path the first lineTo only sets the starting point.
        for (const [x = 0, y = 0] of corners[style]) pen.lineTo(x * length, y * length)
        pen.closePath()
      }
      pen.fillStyle = colour
      pen.fill()
      edge.draw(pen, ratio)
    }),
  )
}

/** A ring that grows and fades around a dot, every so many milliseconds. */
const beat = 1200

/** In place of an animated picture, which would stand still on a canvas. */
function pulse(width: number, height: number): Look {
  const size = Math.min(width, height) / 2
  return {
    kind: 'sign',
    reach: around(size),
    beats: true,
    paint(pen, shape, sight) {
      const [x, y] = standsOn(shape, sight)
      // Taken from the clock, so that pulses keep step and the look holds no state. At 300 ms the
      // phase is 0.25: the ring has 0.4 of the full radius and an opacity of 0.45.
      const phase = (Date.now() % beat) / beat
      const disc = (share: number, opacity: number) => {
        pen.beginPath()
        pen.arc(x, y, size * share * sight.ratio, 0, 7)
        pen.fillStyle = `rgba(229,57,53,${opacity})`
        pen.fill()
      }
      disc(0.2 + 0.8 * phase, 0.6 * (1 - phase))
      disc(0.2, 1)
    },
  }
}

function picture({ url, width, height, xoffset, yoffset, angle = 0 }: PictureSymbol): Look {
  const size = [pixels(width, 12), pixels(height, 12)] as const
  if (url.endsWith('flicker.gif')) return pulse(...size)
  return sign(pictureSprite(url, ...size, angle), pixels(xoffset), pixels(yoffset))
}

let ruler: CanvasRenderingContext2D | null
function widthOf(words: string, font: string) {
  ruler ??= document.createElement('canvas').getContext('2d')
  if (!ruler) return 0
  ruler.font = font
  return ruler.measureText(words).width
}

function text({ text: words, color, xoffset, yoffset, font = {}, haloColor, haloSize }: TextSymbol): Look {
  const size = pixels(font.size, 12)
  const fontAt = (ratio: number) => `${font.weight ?? 'normal'} ${size * ratio}px ${font.family ?? 'sans-serif'}`
  const lines = String(words).split('\n')
  const leading = size * 1.2
  const halo = haloColor ? pixels(haloSize, 1) : 0
  const width = Math.max(...lines.map((line) => widthOf(line, fontAt(1)))) + 2 * halo + 2
  const written = sprite(width, lines.length * leading + 2 * halo, (pen, ratio) => {
    pen.font = fontAt(ratio)
    pen.textAlign = 'center'
    pen.textBaseline = 'middle'
    pen.lineJoin = 'round'
    // Half of a stroke falls inside the letters, so twice the halo's width leaves the full halo
    // outside.
    pen.lineWidth = halo * 2 * ratio
    pen.strokeStyle = cssColour(haloColor, '#fff')
    pen.fillStyle = cssColour(color, '#000')
    lines.forEach((line, row) => {
      // Centres the block of lines on the anchor: two lines of size 12 have a leading of 14.4 and
      // stand at -7.2 and 7.2.
      const top = (row - (lines.length - 1) / 2) * leading * ratio
      if (halo) pen.strokeText(line, 0, top)
      pen.fillText(line, 0, top)
    })
  })
  return sign(written, pixels(xoffset), pixels(yoffset))
}

/** The kind of a symbol, also of a record that does not name it. */
function typeOf(symbol: MapSymbol): NonNullable<MapSymbol['type']> {
  if (symbol.type) return symbol.type
  if ('url' in symbol) return 'picture-marker'
  if ('text' in symbol) return 'text'
  // Asked before 'outline', because a marker may have both and would otherwise be taken for a
  // fill.
  if ('size' in symbol) return 'simple-marker'
  return 'outline' in symbol ? 'simple-fill' : 'simple-line'
}

function makeLook(symbol: MapSymbol): Look {
  switch (typeOf(symbol)) {
    case 'simple-fill':
      return area(symbol as FillSymbol)
    case 'simple-marker':
      return marker(symbol as MarkerSymbol)
    case 'picture-marker':
      return picture(symbol as PictureSymbol)
    case 'text':
      return text(symbol as TextSymbol)
    default:
      return line(symbol as LineSymbol)
  }
}

const looks = new Map<string, Look>()

/** Thousands of graphics share a few looks. Texts are not cached, since nearly each one differs. */
export function lookOf(symbol: MapSymbol): Look {
  if (typeOf(symbol) === 'text') return makeLook(symbol)
  // The key follows the content and not the object, so a symbol changed in place gets another
  // look. The same properties in another order make a second, equal look.
  const key = JSON.stringify(symbol)
  const look = looks.get(key) ?? makeLook(symbol)
  looks.set(key, look)
  return look
}
