import { remember } from '../state'
import type { Chart, Feature } from './features'
import { seedFeatures } from './seed'

/** The whole pipe network, in all its charts. Everything that is drawn, asked or traced is read from here. */
export const network = remember<Feature[]>(seedFeatures)

/** What stands in the given charts; without a name in the working chart. */
export const featuresOf = (...charts: Chart[]): Feature[] =>
  network.value.filter(({ schame }) => (charts.length ? charts.includes(schame) : schame === 'default'))
