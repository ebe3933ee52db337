import type { DictRelation } from '../../../src/net/safeProdService'
import { takes, type Handlers } from '../../handler'

/** One table links the entries of all dictionaries, so their ids must differ. Those of hazards are below 400. */
const relations: DictRelation[] = []

export const addRelations = (rows: DictRelation[]) => void relations.push(...rows)

const keys = ['parentRelateId', 'dictId', 'childRelateId'] as const

/** The rows that agree with every id that is given. */
export const findRelations = (asked: Partial<DictRelation>) =>
  relations.filter((row) => keys.every((key) => !asked[key] || String(row[key]) === String(asked[key])))

export const relationServices: Handlers = {
  '/safeProduction/riskEliminateReportDictRelate/getRelateInfo': takes.get(({ params }) => findRelations(params)),
}
