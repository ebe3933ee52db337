/*
 * Joins the filing figures and the supervision figures into one area.
 */
import type { Area } from '../../area'
import { filingFigures } from './filings'
import { supervisionFigures } from './supervision'

export const sewerageLedger = { handlers: [filingFigures, supervisionFigures] } satisfies Area
