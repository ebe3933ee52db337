import type { Area } from '../../area'
import { orderServices } from './orderServices'
import { outfallServices } from './outfalls'
import { pipeRecordServices } from './pipeRecords'
import { rangeServices } from './rangeServices'

export const appClearDredge = { handlers: [orderServices, rangeServices, pipeRecordServices, outfallServices] } satisfies Area
