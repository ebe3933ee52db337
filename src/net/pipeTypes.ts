/** What the back end tells about the pipe network. Shapes and points lie in the city's own grid, in metres. */

export type GridPoint = { x: number; y: number }

/** What one feature table holds at the place that was asked for. */
export interface PipeFeatureGroup {
  /** Such as "PS_WELL_ZY". */
  tableName: string
  /** Its Chinese name, such as "窨井". */
  aliasName: string
  features: PipeFeature[]
}

export interface PipeFeature {
  /** Where a key stands twice, the last one counts. */
  fieldDetails: PipeField[]
  /** POINT or LINESTRING. */
  wkt: string
  /** "gzgxchartTemp" is the temporary chart of drainage units. */
  schame: 'default' | 'gzgxchartTemp'
  /** Names the feature among others. */
  primaryField: string
}

export interface PipeField {
  /** The caption, such as "管径（毫米）". */
  key: string
  /** The column, such as "d_s". */
  fieldName: string
  value: string
}

/** A tapped place, or with `ex` and `ey` the stretch from one manhole to another along the flow. */
export type RangeQuery = {
  sx: number
  sy: number
  ex?: number
  ey?: number
  /** Metres around the points. */
  pointBufferDistance: number
}

/** A pipe or channel, as it is picked on the map and kept in a record. */
export interface PickedLine {
  usid: string
  lineWkt: string
  /** Metres. */
  length: number
  sort: string
  dsize: string
  /** Only box sections have a second size. */
  dsize2?: string
  material?: string
  layerName: string
  objectId?: string
  /** Marks of a pipe that was examined, and of one at risk. */
  tagDetect?: unknown
  tagRisk?: unknown
}

/** A manhole or gully, as it is picked on the map and kept in a record. */
export interface PickedPoint {
  usid: string
  pointWkt: string
  subType: string
  sort: string | null
}
