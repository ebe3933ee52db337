import type { Tone } from '@/components/workflow/tone'
import type { RiskEliminateReport } from '@/net/safeProdService'

/** By status code. The server counts under these names. */
export const statusNames = [
  '待整改',
  '整改未完成',
  '整改完成',
  '整改完成但超期',
  '超期未整改',
  '整改未完成但超期',
] as const

/** How the ledger groups the codes: what is begun and late still counts as unfinished. */
export const ledgerGroups: { name: string; codes: number[]; colour: string; tone: Tone }[] = [
  { name: '整改未完成', codes: [0, 1, 5], colour: '#009aec', tone: 'plain' },
  { name: '整改完成', codes: [2], colour: '#0ed78d', tone: 'success' },
  { name: '整改完成但超期', codes: [3], colour: '#ffb068', tone: 'warning' },
  { name: '超期未整改', codes: [4], colour: '#ff7b7d', tone: 'danger' },
]

/** How the filters of the personal lists group them: there it counts as overdue. Both ways are meant. */
export const statusFilters = [
  { text: '整改未完成', value: '0,1' },
  { text: '整改完成', value: '2' },
  { text: '整改完成但超期', value: '3' },
  { text: '超期未整改', value: '4,5' },
]

const editWindow = 600_000

/** By the server's clock when it sent the row, so the phone's clock has no say. */
export const isEditable = ({ nowTime, reportTimestamp }: Pick<RiskEliminateReport, 'nowTime' | 'reportTimestamp'>) =>
  nowTime !== undefined && nowTime - reportTimestamp <= editWindow
