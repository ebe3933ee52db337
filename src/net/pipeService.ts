import { concernPoints } from './pipe/concernPoints'
import { dataProblems } from './pipe/dataProblems'
import { edits } from './pipe/edits'
import { queries } from './pipe/queries'
import { reception } from './pipe/reception'
import { unitFilings } from './pipe/unitFilings'

export type * from './pipeTypes'
export type * from './pipe/dataProblems'
export type * from './pipe/reception'
export type * from './pipe/unitFilings'

/**
 * The pipe network: what lies where, how the water runs, and every correction. Many of its GETs are judged like
 * changes, also where they only ask: a code 200 alone does not mean that there is an answer.
 */
export const pipeService = {
  ...queries,
  ...edits,
  ...reception,
  ...unitFilings,
  ...dataProblems,
  ...concernPoints,
}
