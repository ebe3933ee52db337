/*
 * Gathers the handler tables for orders, ranges, pipe records, outfalls and districts into the one
 * area that the sandbox registers.
 */
import type { Area } from '../../area'
import { districtServices } from './districts'
import { orderServices } from './orderServices'
import { outfallServices } from './outfalls'
import { pipeRecordServices } from './pipeRecords'
import { rangeServices } from './rangeServices'

export const appClearDredge = {
  handlers: [orderServices, rangeServices, pipeRecordServices, outfallServices, districtServices],
} satisfies Area
