import type { WarningEvent } from '@/net/emergencyService'

/** What statistics are about: a warning, or with `days` a span of days. Either may be left open. */
export interface Period {
  event?: WarningEvent
  days?: { startDate: string; endDate: string }
}

export const periodQuery = ({ event, days }: Period) => ({
  startDate: '',
  endDate: '',
  ...days,
  startId: String(event?.startId ?? ''),
})
