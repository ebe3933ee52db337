import type { Coordinates, Path } from '../../src/map/geometry'
import { addressAt, addressText } from './addresses'
import { branchAt } from './places'

/** Tables of the network, by the name that people read, in the order in which answers list them: lines come last. */
export const tables = {
  PS_WELL_ZY: '窨井',
  PS_T_POINT_ZY: '三通',
  PS_COMB_ZY: '雨水口',
  PS_DIR_POINT_ZY: '管线点',
  PS_SPOUT_ZY: '排放口',
  PS_PM_ZY: '拍门',
  PS_P_DRAINGATE_ZY: '闸门点',
  VILLAGEWU_FACILITIES_POINT: '农污设施点',
  PS_PIPE_ZY: '排水管道',
  PS_CANAL_ZY: '沟渠',
  GS_FNORTNLN_ZY: '自来水给水管',
}
export type Table = keyof typeof tables

export type Sort = '雨水' | '污水' | '雨污合流'

/**
 * The working chart, which people in the field correct; the temporary chart of drainage units; and the standard
 * library, which stays as it is and shows what the working chart was made from.
 */
export type Chart = 'default' | 'gzgxchartTemp' | 'standard'

export interface Feature {
  table: Table
  schame: Chart
  /** Metres of the city's grid, in the direction of the flow. A point has one vertex. */
  path: Path
  /** Texts by column, such as `usid`, `sort` or `d_s`. */
  fields: Record<string, string>
}

export const isLine = ({ table }: Pick<Feature, 'table'>) => /PIPE|CANAL|FNORTNLN/.test(table)

/** A line that runs the other way. */
export function reversed(line: Feature): Feature {
  const { start_usid = '', end_usid = '', beg_h = '', end_h = '' } = line.fields
  const fields = { ...line.fields, start_usid: end_usid, end_usid: start_usid, beg_h: end_h, end_h: beg_h }
  return { ...line, path: line.path.toReversed(), fields }
}

/** What becomes of a feature when a point of the network moves: lines that end there follow it. */
export function followed(feature: Feature, usid: string, to: Coordinates): Feature {
  const { path, fields } = feature
  if (!isLine(feature)) return fields.usid === usid ? { ...feature, path: [to] } : feature
  if (fields.start_usid === usid) return { ...feature, path: [to, ...path.slice(1)] }
  if (fields.end_usid === usid) return { ...feature, path: [...path.slice(0, -1), to] }
  return feature
}

/** A feature as it enters the books: with numbers, the branch that looks after it, and its address. */
export function registered(feature: Feature, objectid: number): Feature {
  const [x = 0, y = 0] = feature.path[0]!
  const { usid = `X${objectid}` } = feature.fields
  const { district = '', township = '', street = '' } = addressAt({ x, y }) ?? {}
  const fields = {
    usid,
    objectid: String(objectid),
    cuuid: `CU-${usid}`,
    work_id: `ZY-${usid}`,
    managedept: branchAt({ x, y }),
    road: street,
    addr: addressText({ x, y }),
    ...(feature.table === 'VILLAGEWU_FACILITIES_POINT' && { current_area: district, current_town: township }),
  }
  return { ...feature, fields: { ...fields, ...feature.fields } }
}
