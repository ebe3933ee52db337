/*
 * Joins the filing and ledger handlers into one area and loads the seeds.
 */
import type { Area } from '../../area'
import { filingServices } from './filing'
import { ledgerServices } from './ledgers'
import './seeds'

export const declarations = { handlers: [filingServices, ledgerServices] } satisfies Area
