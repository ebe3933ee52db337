/*
 * Types the reception totals as a tree of whole, districts and zones, with the one call that
 * answers them. Lengths change from kilometres to metres at the zones, so convert before comparing
 * levels.
 */
import { by, service, type Id } from '@/net/serviceTable'

/** Kilometres. */
export interface Lengths {
  plannedReceivedLength: Id
  actualReceivedLength: Id
  actualReceivedLength_district: Id
  extraReceivedLength: Id
}

/** Its lengths are metres. */
export interface ZoneReception extends Pick<Lengths, 'plannedReceivedLength' | 'actualReceivedLength'> {
  zone: string
  /** Per cent. */
  receivedRate: Id
}

export interface ReceptionStatistic extends Lengths {
  details?: (Lengths & { district: string; details?: ZoneReception[] })[]
}

export const receptionStatisticService = service({
  getReceptionStatistic: by.change<void, ReceptionStatistic | undefined>(),
})
