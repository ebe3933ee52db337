/*
 * Turns coordinates, geometries or well-known text into graphics with a symbol, and puts them on a
 * layer if one is given. The creating functions end in `draw`, which hands the graphic back so
 * that the caller can restyle or remove it later. Text goes through `read` first, and the nesting
 * of the arrays that come out decides whether it is the wanted kind of shape; if not, the answer
 * is undefined and no layer is touched.
 */
import { Circle } from './shapes/circle'
import type {
  Attributes,
  FillSymbol,
  GraphicsLayer,
  LineSymbol,
  MapSymbol,
  MarkerSymbol,
  PictureSymbol,
  TextSymbol,
} from './contract'
import {
  Point,
  Polygon,
  Polyline,
  type Geometry,
  type GeometryRecord,
  type Path,
  type SpatialReference,
} from './geometry'
import { Graphic } from './painting/graphic'
import { markerPointImage } from './painting/markerPointImage'
import { read } from './wkt'

/** What panels draw with. Every function here is a member of `apiInstance`. */

/** Where a graphic goes. Who wants the graphic alone hands in something that ignores it. */
type Onto = Pick<GraphicsLayer, 'add'> | null | undefined
type Numeric = number | string
type Attached = Attributes | null

/**
 * Without a layer the graphic is still made and returned. Missing or null attributes become a
 * fresh object, so no two graphics share one by default.
 */
function draw(layer: Onto, geometry: GeometryRecord, symbol: MapSymbol, attributes?: Attached): Graphic {
  const graphic = new Graphic({ geometry, symbol, attributes: attributes ?? {} })
  layer?.add(graphic)
  return graphic
}

export class SimpleFillSymbol implements FillSymbol {
  readonly type = 'simple-fill'
  readonly color
  readonly style
  readonly outline
  constructor({ color, style, outline }: FillSymbol) {
    this.color = color
    this.style = style
    this.outline = outline
  }
}

/**
 * The type comes after the spread and so wins over whatever the caller wrote there. The copy is
 * shallow: the caller's object stays unchanged, but nested values such as a colour array are
 * shared.
 */
const ofLine = (symbol: LineSymbol): LineSymbol => ({ ...symbol, type: 'simple-line' })
const ofFill = (symbol: FillSymbol): FillSymbol => ({ ...symbol, type: 'simple-fill' })
const ofPicture = (symbol: PictureSymbol): PictureSymbol => ({ ...symbol, type: 'picture-marker' })

// Shapes

export const createPoint = (x: Numeric, y: Numeric, spatialReference?: SpatialReference) =>
  new Point(x, y, spatialReference)

/**
 * The wkid is a label that is stored along with the shape; the coordinates are not converted.
 */
export const createPolylineGeometry = (paths: Path | Path[]) =>
  new Polyline({ paths, spatialReference: { wkid: 4326 } })

export function wktToPoint(wkt: string, spatialReference?: SpatialReference): Point | undefined {
  const [x, y] = read(wkt) ?? []
  // A point is a flat pair such as [3, 4]. For a line like [[3, 4], [5, 6]] x would be an array,
  // so the answer is undefined.
  return typeof x === 'number' && y !== undefined ? new Point(x, y, spatialReference) : undefined
}

export function wktToPolygon(wkt: string, spatialReference?: SpatialReference): Polygon | undefined {
  const rings = read<Path[]>(wkt)
  // Rings nest one level deeper than a line: in [[[0, 0], [5, 0], [5, 5]]] the tested value is the
  // vertex [0, 0], in the line [[0, 0], [5, 5]] it is the number 0, which is refused.
  return Array.isArray(rings?.[0]?.[0]) ? new Polygon({ rings, spatialReference }) : undefined
}

// Lines and areas

export const createPolyline = (layer: Onto, paths: Path | Path[], symbol: LineSymbol, attributes?: Attached) =>
  draw(layer, new Polyline({ paths }), ofLine(symbol), attributes)

/** Nothing is drawn when the text is no line. */
export function wktToPolyline(
  wkt: string,
  layer: Onto,
  symbol: LineSymbol,
  attributes?: Attached,
): Graphic | undefined {
  const paths = read<Path | Path[]>(wkt)
  // Accepts one path or several, as both begin with an array; a point begins with a number and is
  // refused.
  return Array.isArray(paths?.[0]) ? createPolyline(layer, paths, symbol, attributes) : undefined
}
export const wkbToPolyline = wktToPolyline

/**
 * Stands in only when no symbol is given at all. It is not merged: a symbol without an outline
 * gets none from here.
 */
const usualFill: FillSymbol = { color: [41, 0, 255, 0.8], outline: { color: [255, 255, 255], width: 1 } }

export const createPolygon = (layer: Onto, rings: Path | Path[], symbol?: FillSymbol | null, attributes?: Attached) =>
  draw(layer, new Polygon({ rings }), ofFill(symbol ?? usualFill), attributes)

/** Nothing is drawn when the text is no area. */
export function wktToPolygonLayer(wkt: string, layer: Onto, symbol?: FillSymbol | null, attributes?: Attached) {
  const area = wktToPolygon(wkt)
  return area && createPolygon(layer, area.rings, symbol, attributes)
}

/**
 * Only the rings of the circle are kept, so the graphic holds an ordinary polygon without centre
 * or radius.
 */
export const createCircle = (
  layer: Onto,
  circle: ConstructorParameters<typeof Circle>[0],
  symbol?: FillSymbol | null,
  attributes?: Attached,
) => createPolygon(layer, new Circle(circle).rings, symbol, attributes)

// Signs

export const createPictureMarkSymbol = (
  layer: Onto,
  x: Numeric,
  y: Numeric,
  symbol?: PictureSymbol | null,
  attributes?: Attached,
) => draw(layer, { x, y }, ofPicture(symbol ?? { url: markerPointImage, width: 8, height: 8 }), attributes)

export const createSymbol = (layer: Onto, x: Numeric, y: Numeric, symbol: MarkerSymbol, attributes?: Attached) =>
  draw(layer, { x, y }, { ...symbol, type: 'simple-marker' }, attributes)

/**
 * Given fields replace the defaults one by one: { text: 'A' } gives a red A. A field that is
 * present but undefined also replaces its default.
 */
export const createTextSymbol = (
  layer: Onto,
  x: Numeric,
  y: Numeric,
  symbol?: Partial<TextSymbol> | null,
  attributes?: Attached,
) => draw(layer, { x, y }, { color: 'red', text: 'you are here', ...symbol, type: 'text' }, attributes)

/** A button beside a point. Whoever hears taps on the layer knows it by its `facilityType`. */
export const addSearchBtn = (
  { x, y }: { x: Numeric; y: Numeric },
  layer: Onto,
  url: string,
  facilityType: string,
  xoffset: Numeric,
  yoffset: Numeric = 0,
) => draw(layer, { x, y }, ofPicture({ url, width: 30, height: 30, xoffset, yoffset }), { facilityType })

/**
 * Whatever is not a point, areas and extents included, gets a line symbol. The casts check
 * nothing, so the caller must pass the symbol that suits the shape.
 */
export const createGeometry = (layer: Onto, shape: Geometry, symbol: PictureSymbol | LineSymbol) =>
  draw(layer, shape, shape.type === 'point' ? ofPicture(symbol as PictureSymbol) : ofLine(symbol as LineSymbol))

// Graphics that are there already

export const changeLineSymbolStyle = (graphic: Graphic, symbol: LineSymbol) => void (graphic.symbol = ofLine(symbol))
/**
 * The new symbol replaces the old one whole, so properties left out are gone, and `usualFill` does
 * not step in here.
 */
export const changePolygonSymbolStyle = (graphic: Graphic, symbol: FillSymbol) => void (graphic.symbol = ofFill(symbol))
export const changeMarkSymbolStyle = (graphic: Graphic, symbol: MarkerSymbol) =>
  void (graphic.symbol = { ...symbol, type: 'simple-marker' })
export const changePictureMarkSymbolStyle = (graphic: Graphic, symbol: PictureSymbol) =>
  void (graphic.symbol = ofPicture(symbol))

export const removeGraphics = (layer: GraphicsLayer, graphics: Graphic[]) => layer.removeMany(graphics)
