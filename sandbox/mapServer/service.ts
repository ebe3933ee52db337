import type { Path } from '../../src/map/geometry'
import type { Frame } from './frame'

/** Something that a picture can show: one vertex is a point, more are a line or the border of an area. */
export interface MapFeature {
  path: Path
  fields: Record<string, string>
}

/** Draws what a sublayer shows, as SVG. Many features share few elements: a phone has to read them quickly. */
export type Style = (features: MapFeature[], frame: Frame) => string

/** A layer inside a service: a folder of others, or features and how they are drawn. */
export interface Sublayer {
  title: string
  sublayers?: Sublayer[]
  /** Asked for every picture, so that an edit shows in the next one. A base map has none: its style draws it all. */
  features?: () => MapFeature[]
  style?: Style
}

/** The first lies on top. */
export type MapService = Sublayer[]

/** A sublayer with its place in the service. */
export interface Row extends Omit<Sublayer, 'sublayers'> {
  id: number
  parent: number
  children: number[]
}

/** All sublayers in one table. Ids count from 0, a folder before what is in it. */
export function rowsOf(service: MapService): Row[] {
  const rows: Row[] = []
  const add = ({ sublayers = [], ...own }: Sublayer, parent: number) => {
    const row: Row = { ...own, id: rows.length, parent, children: [] }
    rows.push(row)
    row.children = sublayers.map((sublayer) => add(sublayer, row.id))
    return row.id
  }
  for (const sublayer of service) add(sublayer, -1)
  return rows
}
