import { Refusal } from '../handler'
import { remember } from '../state'
import type { Chart, Feature } from './features'
import { lookupOf } from './lookup'
import { seedFeatures } from './seed'

const seeded = Object.freeze(seedFeatures())

/**
 * The whole pipe network, in all its charts. Everything that is drawn, asked or traced is read from here. Features are
 * never changed in place: an edit puts another one where the old one stood.
 */
export const network = remember<readonly Feature[]>(() => seeded)

const lookups = new WeakMap<readonly Feature[], ReturnType<typeof lookupOf>>()

/** The network as it is now, by place and by number. */
export function lookup() {
  if (!lookups.has(network.value)) lookups.set(network.value, lookupOf(network.value))
  return lookups.get(network.value)!
}

const lastId = remember(() => network.value.length)
/** An object id that no feature has had. */
export const newObjectId = () => ++lastId.value

/** What stands in the given charts; without a name in the working chart. */
export const featuresOf = (...charts: Chart[]): Feature[] =>
  [...new Set<Chart>(charts.length ? charts : ['default'])].flatMap((chart) => lookup().inChart(chart))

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
  lookup()
    .pointsCalled(line.fields[end])
    .find((other) => areJoined(line, other))
