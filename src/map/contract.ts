import type { Extent, Geometry, Point, SpatialReference } from './geometry'
import type { Graphic } from './painting/graphic'

export type { Graphic }

/**
 * What the map offers to the panels of twelve business areas. They get `apiInstance`, `currentMap`,
 * `baseView` and `mapEntity` handed in through their `setUpArcgis`, and know nothing of what draws the map.
 *
 * None of these objects may be made reactive: keep them in plain variables or in `shallowRef`.
 */

/** [red, green, blue], with an opacity from 0 to 1 behind them, or a colour text. */
export type Colour = readonly number[] | string

export interface LineSymbol {
  type?: 'simple-line'
  color?: Colour
  /** Pixels. */
  width?: number | string
  style?: 'solid' | 'dash' | 'dash-dot' | 'short-dot' | 'dot' | 'none'
  cap?: 'butt' | 'round' | 'square'
  join?: 'miter' | 'round' | 'bevel'
}
export interface FillSymbol {
  type?: 'simple-fill'
  color?: Colour
  style?: 'solid' | 'none'
  outline?: LineSymbol
}
export interface MarkerSymbol {
  type?: 'simple-marker'
  style?: 'circle' | 'square' | 'cross' | 'diamond'
  color?: Colour
  size?: number | string
  outline?: LineSymbol
}
export interface PictureSymbol {
  type?: 'picture-marker'
  url: string
  /** Pixels, as number or as text like "24px". */
  width?: number | string
  height?: number | string
  /** Pixels to the right, and up. */
  xoffset?: number | string
  yoffset?: number | string
  angle?: number
}
export interface TextSymbol {
  type?: 'text'
  text: string
  color?: Colour
  xoffset?: number | string
  yoffset?: number | string
  font?: { size?: number | string; family?: string; weight?: string }
  haloColor?: Colour
  haloSize?: number | string
}
export type MapSymbol = LineSymbol | FillSymbol | MarkerSymbol | PictureSymbol | TextSymbol

// eslint-disable-next-line @typescript-eslint/no-explicit-any -- each panel knows what it hung on its graphics
export type Attributes = Record<string, any>

/** Ends a listening. */
export interface Handle {
  remove: () => void
}

export interface Layer {
  readonly id: string
  visible: boolean
  /** 0 to 1. */
  opacity: number
  readonly spatialReference?: SpatialReference
}

export interface GraphicsLayer extends Layer {
  readonly type: 'graphics'
  /** In drawing order. */
  readonly graphics: { readonly items: readonly Graphic[]; readonly length: number }
  add: (graphic: Graphic) => void
  addMany: (graphics: Graphic[]) => void
  remove: (graphic: Graphic) => void
  removeMany: (graphics: Graphic[]) => void
  removeAll: () => void
  /** "layerview-create": the layer is on a map, and what is drawn on it shows. */
  on: (event: 'layerview-create', listener: () => void) => Handle
}

/** One layer inside a picture that the map server draws. */
export interface Sublayer {
  readonly id: number
  readonly title: string
  visible: boolean
  /** 0 for no limit. */
  minScale: number
  maxScale: number
  /** A condition, or JSON text of conditions by sublayer id. An empty text shows everything. */
  definitionExpression: string
  /** Conditions by sublayer id, also as JSON text. Both kinds hold together. */
  definitionExpressionCustom?: Record<string, string> | string
  readonly sublayers?: readonly Sublayer[]
}

/** A picture drawn by the map server for the present extent. */
export interface MapImageLayer extends Layer {
  readonly type: 'map-image'
  readonly url: string
  dpi: number
  minScale: number
  maxScale: number
  /** Top sublayers, in declared order; known once `when` is fulfilled. */
  readonly sublayers: { readonly items: readonly Sublayer[] }
  /** All of them, a parent before its children. */
  readonly allSublayers: { readonly items: readonly Sublayer[] }
  when: () => Promise<MapImageLayer>
  load: () => Promise<MapImageLayer>
  /** Fetches the picture anew: the server's data has changed. */
  refresh: () => void
}

/** Tiles of a base map or of a cached picture. */
export interface TileLayer extends Layer {
  readonly type: 'tile'
}

/** The layers of one map, base maps included, in one order: the first lies lowest. */
export interface CityMap {
  readonly allLayers: {
    readonly items: readonly Layer[]
    readonly length: number
    on: (event: 'change', listener: () => void) => Handle
  }
  /** On top without an index, with 0, and with one beyond the list. A layer that is there already is moved. */
  add: (layer: Layer, index?: number) => void
  addMany: (layers: Layer[]) => void
  remove: (layer: Layer) => void
  removeMany: (layers: Layer[]) => void
  /** To a position of the list, of which 0 lies lowest. Without a change nobody is told. */
  reorder: (layer: Layer, index: number) => void
  findLayerById: (id: string) => Layer | undefined
}

export interface ScreenPoint {
  x: number
  y: number
}

export interface TapEvent extends ScreenPoint {
  mapPoint: Point
  /** Claims the tap: nobody whose turn would come later hears of it. */
  stopPropagation: () => void
}

export interface HitResult {
  /** What was hit, the topmost first. */
  results: { graphic: Graphic }[]
}

/** Somebody who draws on the map. */
export interface Pen {
  /** Every tap, at once: both of a double tap come here. */
  tapped: (tap: TapEvent) => void
  /** Only a mouse moves without drawing the map along. */
  moved: (place: TapEvent) => void
}

export type ViewEvent = 'click' | 'double-click' | 'pointer-move'

/** Who hears of a tap first: whoever asked for taps on a layer, then the panels, and the page's general handling last. */
export type Turn = 'layer' | 'panel' | 'page'

/** What a panel can watch. "extent" and "center" tell once a movement has ended. */
export type Watched = 'zoom' | 'center' | 'extent' | 'extent.center' | 'rotation' | 'updating'

/** Something to be seen whole; a pair of coordinates is a point. */
export type Place = Graphic | Geometry | (Graphic | Geometry)[] | number[]
export interface GoToOptions {
  target: Place
  /** Without it, points keep the present one. */
  zoom?: number
  /** Shows so many times the place's size. What is around it may be covered, the place itself is not. */
  around?: number
}
export type GoToTarget = Place | GoToOptions

/** Pixels from the map's upper left corner. */
export interface Box {
  left: number
  top: number
  right: number
  bottom: number
}

/** As records hold them. */
export interface Coordinates {
  x?: number | string | null
  y?: number | string | null
}

/** The part of the map that the user sees. */
export interface MapView {
  readonly map: CityMap
  /** Holds the map and nothing else; what shall float over it goes in. */
  readonly container: HTMLElement
  readonly spatialReference: SpatialReference
  readonly extent: Extent
  /** Pixels. */
  readonly width: number
  readonly height: number
  readonly scale: number
  readonly rotation: number
  center: Point
  /** Levels 2 to 19 of the city's grid; whole numbers only. */
  zoom: number
  watch: (property: Watched, listener: (value: unknown) => void) => Handle
  /**
   * Those who have the same turn ("panel", unless they say so) hear of it in the order in which they came.
   * "click" waits out a double tap, which zooms in unless somebody claims it.
   */
  on: (event: ViewEvent, listener: (event: TapEvent) => void, turn?: Turn) => Handle
  /** Until the handle is removed, taps are the pen's alone: nobody else hears them, and none zooms the map. */
  giveTapsTo: (pen: Pen) => Handle
  hitTest: (point: ScreenPoint) => Promise<HitResult>
  /** The same at once, for who may want to claim the tap. */
  hits: (point: ScreenPoint) => HitResult
  /** The part of the map that no element marked `data-covers-map` lies over. */
  uncovered: () => Box
  /** Flies to it, and frames it in the part of the map that nothing covers. */
  goTo: (target: GoToTarget) => Promise<void>
  /** Jumps, so that a point is in the middle of the uncovered map. A record without a place moves nothing. */
  centerOn: (point: Coordinates, zoom?: number) => Promise<void>
  /** Moves the map only if the point is covered or outside, once the panel that has just opened is there. */
  keepInSight: (point: Coordinates) => Promise<void>
  toScreen: (point: { x: number; y: number }) => ScreenPoint
  toMap: (point: ScreenPoint) => Point
  /** Fulfilled when what is on the layer shows. */
  whenLayerView: (layer: Layer) => Promise<void>
  readonly constraints: { rotationEnabled: boolean }
  readonly popup: { close: () => void }
}

/** A folder or layer of the project, as the server configures it. */
export interface LayerNode {
  id: string | number
  type: 'Group' | 'Layer'
  name: string
  /** 0: not shown at the start. */
  display?: number
  children?: LayerNode[]
  layer?: LayerDescription
  /** The folders around a business layer, the nearest first. */
  group?: Pick<LayerNode, 'id' | 'name' | 'display' | 'group'>
}

export interface LayerDescription {
  type: 'TDT' | 'GD' | 'BD' | 'TomcatTile' | 'ArcgisTile' | 'ArcGISFeatureLayer' | 'HTTP' | (string & {})
  bizType?: 'map' | 'biz' | 'device'
  /** Id of the layer on the map; for monitoring facilities also their type. */
  funId: string
  url?: string
  display?: number
  transparency?: number | string
  tdtType?: 'vec' | 'img' | 'ter'
  /** Stem of a picture: of the base map, or of the facilities' family of icons. */
  icon1?: string
  wkid?: number
  tileSizeRows?: number | string
  tileZeroX?: number | string
  tileZeroY?: number | string
  tileFormat?: string
  /** Lists of the same length, separated by commas: resolution, number and scale of each level. */
  tileResolution?: string
  tileLevel?: string
  tileScale?: string
  /** xmin, ymin, xmax, ymax. */
  tileExtent?: string
  ext1?: string
}

/** A monitoring device on the map; panels read the whole record. */
export interface MapFacility {
  imei: string
  x?: number | string
  y?: number | string
  onlineState?: number
  state?: number
  [field: string]: unknown
}

export interface FacilityConfig extends LayerNode {
  icon: string
  facilityTypeName: string
  graphics?: Graphic[]
  facilities?: MapFacility[]
}

/** The tree of layers that the user ticks. */
export interface LayerTreeNode {
  data: LayerNode
  checked: boolean
  expanded: boolean
  childNodes: LayerTreeNode[]
}
export interface LayerTree {
  /** The uppermost nodes. */
  readonly roots: readonly LayerTreeNode[]
  /** Ticks a node and all that is in it, or takes the ticks away. */
  tick: (node: LayerTreeNode, checked: boolean) => void
  getNode: (name: string) => LayerTreeNode | undefined
  getCheckedNodes: () => LayerNode[]
  getAllNodes: () => LayerTreeNode[]
  setChecked: (name: string, checked: boolean) => void
}

export interface MapEntityEvents {
  /** Id of the base map that now shows. */
  'base-map-change': string | number
  /** `funId` of a layer that was switched on or off in the tree. */
  'map:show-layer': string
  'map:hide-layer': string
  /** The same, for the node that was ticked. */
  'map:show-layer-detail': { name: string; funId?: string }
  'map:hide-layer-detail': { name: string; funId?: string }
  /** Sent by the page: show what the pictures of these facilities mean. */
  openMapLegend: { showIcon: boolean; facilityTypeName: string }
}

/** Both are reactive. */
export interface LayerControl {
  layerTree: LayerTree
  /** A panel offers the layers: the map itself need not. */
  taken: boolean
}
export interface BaseMapChoice {
  /** The first is the one that shows in the beginning. */
  mapTypeList: LayerNode[]
  /** Id of the one that shows now. */
  shown?: LayerNode['id']
}

/** The base-map component `zelk-map`, as panels use it. */
export interface MapEntity {
  /** Moves to a point of the grid; without a zoom the present one stays. */
  setCenter: (x: number | string, y: number | string, zoom?: number | string) => void
  /** Each tap on the map comes to `tapped` with what it hit, before panels hear of it; `tap` can be claimed. */
  addGraphicLayer: (
    id: string,
    graphics?: Graphic[] | null,
    tapped?: ((hit: HitResult, tap: TapEvent) => void) | null,
    index?: number,
  ) => GraphicsLayer
  getLayerById: (id: string) => Layer | undefined
  showLayerById: (id: string, index?: number) => void
  hideLayerById: (id: string) => void
  getAllLayers: () => readonly Layer[]
  changeBaseMap: (id: string | number) => void
  /** The facilities of type "WD"; nothing as long as their list has not come. */
  getFacilityLayer: () => GraphicsLayer | undefined
  getFacilityConfigByType: (facilityTypeName: string) => FacilityConfig | undefined
  refreshFacilityLayer: () => Promise<void>
  getSubComponent: {
    (name: 'layerControl'): LayerControl
    (name: 'zelkMapType'): BaseMapChoice
  }
  readonly configHelper: { getBaseMapConfig: () => LayerNode[] }
  on: <K extends keyof MapEntityEvents>(event: K, listener: (payload: MapEntityEvents[K]) => void) => Handle
  emit: <K extends keyof MapEntityEvents>(event: K, payload: MapEntityEvents[K]) => void
}

/** Base-map layers by the id of their entry, and what else the project put on the map. */
export interface InitedLayer {
  baseMaps: Record<string, Layer[]>
  customerLayers?: Record<string, { layer: Layer; config: LayerNode; group?: LayerNode['group']; isAdd: boolean }>
  facilityLayer?: GraphicsLayer
}
