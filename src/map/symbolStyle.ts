/*
 * Turns the symbol records of the map contract into OpenLayers styles. symbolStyle looks in a
 * cache first; on a miss the kind of the record picks a builder, and the builders share the
 * helpers for sizes, colours and strokes, which also fill in what a record leaves out.
 */
import CircleStyle from 'ol/style/Circle'
import Fill from 'ol/style/Fill'
import Icon from 'ol/style/Icon'
import RegularShape from 'ol/style/RegularShape'
import Stroke from 'ol/style/Stroke'
import Style from 'ol/style/Style'
import Text from 'ol/style/Text'
import type { Colour, FillSymbol, LineSymbol, MapSymbol, MarkerSymbol, PictureSymbol, TextSymbol } from './contract'

/** Sizes come as numbers or as texts like "24px". */
const pixels = (size: number | string | undefined, otherwise = 0) => {
  // "24px" gives 24, and a missing size becomes the text "undefined", which is no number and gives
  // the fallback. A size of 0 stays 0.
  const number = Number.parseFloat(String(size))
  return Number.isNaN(number) ? otherwise : number
}

const cssColour = (colour: Colour | undefined, otherwise: string) => {
  // Texts pass through as they are. [255, 0, 0] becomes rgba(255,0,0,1).
  if (!Array.isArray(colour)) return colour || otherwise
  const [red = 0, green = 0, blue = 0, opacity = 1] = colour
  return `rgba(${red},${green},${blue},${opacity})`
}

/** In widths of the line. */
const dashes: Partial<Record<NonNullable<LineSymbol['style']>, number[]>> = {
  dash: [4, 3],
  'dash-dot': [4, 3, 1, 3],
  'short-dot': [1, 1],
  dot: [1, 3],
}

function stroke({ color, width, style = 'solid', cap = 'butt', join = 'round' }: LineSymbol): Stroke | undefined {
  const size = pixels(width, 1)
  // A width of 0 means no line, but a missing width means 1.
  if (style === 'none' || !size) return undefined
  return new Stroke({
    color: cssColour(color, '#000'),
    width: size,
    lineCap: cap,
    lineJoin: join,
    lineDash: dashes[style]?.map((length) => length * size),
  })
}

const fill = (color: Colour | undefined, otherwise: string) => new Fill({ color: cssColour(color, otherwise) })

/**
 * Without an outline an area has no edge, whereas a marker without one gets the default black
 * line, 1 pixel wide.
 */
const area = ({ color, style, outline }: FillSymbol) =>
  new Style({
    fill: style === 'none' ? undefined : fill(color, 'rgba(0,0,0,0.25)'),
    stroke: outline && stroke(outline),
  })

function marker({ style = 'circle', color, size, outline }: MarkerSymbol) {
  const look = { radius: pixels(size, 12) / 2, fill: fill(color, 'rgba(255,255,255,0.25)'), stroke: stroke(outline ?? {}) }
  if (style === 'circle') return new Style({ image: new CircleStyle(look) })
  // An inner radius of 0 pulls the star's four arms together into lines, so only the stroke shows.
  if (style === 'cross') return new Style({ image: new RegularShape({ ...look, points: 4, radius2: 0 }) })
  // The radius reaches to the corners: size 12 needs 6 × √2, about 8.5, for sides of 12, and an
  // eighth of a turn sets them upright. Other styles stay a diamond.
  const [radius, angle] = style === 'square' ? [look.radius * Math.SQRT2, Math.PI / 4] : [look.radius, 0]
  return new Style({ image: new RegularShape({ ...look, points: 4, radius, angle }) })
}

const picture = ({ url, width, height, xoffset, yoffset, angle = 0 }: PictureSymbol) =>
  new Style({
    image: new Icon({
      src: url,
      width: pixels(width, 12),
      height: pixels(height, 12),
      displacement: [pixels(xoffset), pixels(yoffset)],
      rotation: (angle * Math.PI) / 180,
    }),
  })

/**
 * A halo's stroke straddles the edge of the letters, so it is twice as wide as the halo that shows
 * outside. The vertical offset is negated because OpenLayers counts it downward here, but upward
 * in the displacement of an icon.
 */
const text = ({ text: words, color, xoffset, yoffset, font = {}, haloColor, haloSize }: TextSymbol) =>
  new Style({
    text: new Text({
      text: String(words),
      font: `${font.weight ?? 'normal'} ${pixels(font.size, 12)}px ${font.family ?? 'sans-serif'}`,
      fill: fill(color, '#000'),
      stroke: haloColor ? stroke({ color: haloColor, width: pixels(haloSize, 1) * 2 }) : undefined,
      offsetX: pixels(xoffset),
      offsetY: -pixels(yoffset),
    }),
  })

/** The kind of a symbol, also of a record that does not name it. */
export function kindOf(symbol: MapSymbol): NonNullable<MapSymbol['type']> {
  if (symbol.type) return symbol.type
  if ('url' in symbol) return 'picture-marker'
  if ('text' in symbol) return 'text'
  // Asked before the outline, since a marker may have one too.
  if ('size' in symbol) return 'simple-marker'
  return 'outline' in symbol ? 'simple-fill' : 'simple-line'
}

function styleOf(symbol: MapSymbol): Style {
  switch (kindOf(symbol)) {
    case 'simple-fill':
      return area(symbol as FillSymbol)
    case 'simple-marker':
      return marker(symbol as MarkerSymbol)
    case 'picture-marker':
      return picture(symbol as PictureSymbol)
    case 'text':
      return text(symbol as TextSymbol)
    default:
      return new Style({ stroke: stroke(symbol as LineSymbol) })
  }
}

const styles = new Map<string, Style>()

/** Thousands of graphics share a handful of looks. */
export function symbolStyle(symbol: MapSymbol): Style {
  // Equal records share one Style, so whoever changes a returned style changes it for all of them.
  // A record changed in place gets a new key, and so a new style.
  const key = JSON.stringify(symbol)
  let style = styles.get(key)
  if (!style) styles.set(key, (style = styleOf(symbol)))
  return style
}
