import type { Id } from './serviceTable'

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

/** A correction of a feature. Only what the correction needs is sent. */
export type PipeEditRequest = {
  objectId?: Id
  usid?: string
  tableName: string
  /** 1 moves the feature to the table `newLayer`, 2 changes its columns, 3 deletes it. */
  change: 1 | 2 | 3
  newLayer?: string
  /** 1: it stands in the temporary chart of drainage units. */
  isTempChart?: 1
  /** The point becomes the place where a drainage unit meets the network. */
  isCross?: true

  /** The kind of manhole or point; of a gate, how it is moved. */
  subtype?: string
  /** "污水", "雨水", "雨污合流" */
  sort?: string
  sur_h?: Id
  bottom_h?: Id
  mixed_type?: string
  error_mixed?: string
  runState?: string
  work_id?: string
  addr?: string

  /** Of a line: 1 turns it round. Of a pump well: how much it lifts. */
  flow?: Id
  /** Of a pipe, both carry the diameter. */
  width?: Id
  height?: Id
  beg_h?: Id
  end_h?: Id
  pipeType?: string

  // Gates and pump wells
  name?: string
  state?: string
  /** Uses, separated by commas. */
  gate_property?: string
  pump_purpost?: string
  canalBox?: string
  riverName?: string
  watchPerson?: string
  watchPhone?: string
  edgePerson?: string
  edgePhone?: string
  distirctPerson?: string
  distirctPhone?: string
}

/** What the standard library says of a feature: lists of records by table, beside `chartLayer` and `chartObjId`. */
export type StandardVersion = Record<string, unknown>

/** The deleted features of one table. */
export interface DeletedFeatureGroup {
  layerName: string
  /** The table's Chinese name. */
  layer: string
  details: {
    guid?: string
    objectid: Id
    /** Misspelt by the server. Each holds its caption as `aliasName`, and its value under the name of its column. */
    detalls: Record<string, Id | null>[]
  }[]
}

/** A drainage unit that is hooked up to a connection well. */
export interface PipeUsage {
  name: string
  unitCuuid: string
  /** POLYGON. */
  wkt: string
}

/** A piece of ground that drains as one. */
export interface DrainageSlice {
  /** POLYGON. */
  rings?: string
  /** What kind of ground it is. "市政道路" is nobody's premises. */
  road?: string
  /** 片区 in which it lies. */
  zone?: string
  name?: string
  cuuid?: string
}

/** Where the water runs from a point, or where it comes from. What there is none of may be null. */
export interface PipeTraceResult {
  /** A path for each end that the water reaches, each with its lines in their order. Lengths in metres. */
  pipeLineResult?: { length: number; startX: number; startY: number; endX: number; endY: number }[][] | null
  /** What stands at the end of each path. */
  endPoint?: ({ layerId?: string | null; errorEndPoint?: '0' | '1' | null } | null)[] | null
  /** The lines as the map draws them. */
  showRecords?: { coord: number[][] }[] | null
  /** POLYGON around all of them. */
  allBFExtent?: string
}

/** A feature that the user has corrected and nobody has approved yet. */
export interface OwnEdit {
  /** The feature's. */
  guid: string
  /** The latest last. */
  details: {
    /** The feature table. */
    aimLayer: string
    wkt: string
    operateTime: string
    /** "新增", "修改", "删除" */
    operate: string
    type: string
  }[]
}
