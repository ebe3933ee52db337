import { Refusal } from '../handler'
import { remember } from '../state'
import { isLine, type Chart, type Feature } from './features'
import { seedFeatures } from './seed'

/**
 * The whole pipe network, in all its charts. Everything that is drawn, asked or traced is read from here. Features are
 * never changed in place: an edit puts another one where the old one stood.
 */
export const network = remember<Feature[]>(seedFeatures)

const lastId = remember(() => network.value.length)
/** An object id that no feature has had. */
export const newObjectId = () => ++lastId.value

/** What stands in the given charts; without a name in the working chart. */
export const featuresOf = (...charts: Chart[]): Feature[] =>
  network.value.filter(({ schame }) => (charts.length ? charts.includes(schame) : schame === 'default'))

/** The feature that somebody means to edit, by its table and object id. */
export function featureOf(table: string, objectid: string | number): Feature {
  const feature = featuresOf('default', 'gzgxchartTemp').find(
    (other) => other.table === table && other.fields.objectid === String(objectid),
  )
  if (!feature) throw new Refusal('设施不存在或已被删除')
  return feature
}

/** Lines of the temporary chart may end at a point of the working chart; the standard library stands by itself. */
export const areJoined = (one: Feature, other: Feature) => (one.schame === 'standard') === (other.schame === 'standard')

/** The point at one end of a line. */
export const endOf = (line: Feature, end: 'start_usid' | 'end_usid'): Feature | undefined =>
  network.value.find(
    (other) => !!line.fields[end] && other.fields.usid === line.fields[end] && !isLine(other) && areJoined(line, other),
  )
