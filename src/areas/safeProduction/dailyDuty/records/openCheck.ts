import type { DailyPerformCheck } from '@/net/safeProdService'
import { openScreen } from '@/shell/navigation'

interface CheckList {
  current: (check: DailyPerformCheck) => Promise<DailyPerformCheck | undefined>
}

/** Opens a check-in to be looked at. Only where photos are to be replaced must they be those that it has now. */
export async function openCheck(list: CheckList, tapped: DailyPerformCheck) {
  const item = tapped.needUpdate === 1 ? await list.current(tapped) : tapped
  if (item) await openScreen('dailyDutyDetail', { query: { item } })
}
