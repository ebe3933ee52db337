import deployment from '@settings'
import { sameCode } from '@/components/form/options'
import type { ViewRow } from '@/components/form/viewRows'
import type { Tone } from '@/components/workflow/tone'
import type {
  CoverRepairOrder,
  CoverRepairProcessStep,
  CoverRepairStatus,
  CoverWellPoint,
} from '@/net/coverRepairService'

/** An order, or what there is of a new one. Its codes come now as text and now as numbers. */
export type Order = Partial<CoverRepairOrder>

export const hasStatus = ({ status }: Order, ...codes: CoverRepairStatus[]) =>
  codes.includes(String(status) as CoverRepairStatus)

export const isOutsourced = ({ dispatchWay }: Order) => Number(dispatchWay) === 1
/** Only this type has a limit in days. */
export const isPlanned = ({ orderType }: Order) => Number(orderType) === 1
export const hasOwnCover = ({ coverTypeStr }: Order) => Boolean(coverTypeStr?.includes('甲供井盖'))

/** The kind of the photo that shows the code on a cover of the company's own. */
export const qrPhotoKind = 'jgjgQrCode'

export const splitCodes = (codes?: string | null) =>
  String(codes ?? '')
    .split(',')
    .filter(Boolean)

/** The record in a JSON text; nothing for any other text. */
export function recordIn<T extends object>(json?: string): T | undefined {
  try {
    const value: unknown = JSON.parse(json ?? '')
    return value && typeof value === 'object' ? (value as T) : undefined
  } catch {
    return undefined
  }
}

/**
 * The last move of the order between these states. The steps carry no time, and may come newest or oldest first:
 * each begins in the state in which the one before it ended.
 */
export function latestStep({ processList, status }: Order, move: Partial<CoverRepairProcessStep>) {
  const steps = processList ?? []
  const reversed = [...steps].reverse()
  const links = (list: CoverRepairProcessStep[]) =>
    list.filter(({ nextStatus }, at) => sameCode(nextStatus, at + 1 < list.length ? list[at + 1]!.nowStatus : status))
  return (links(reversed).length > links(steps).length ? reversed : steps)
    .filter((step) => Object.entries(move).every(([field, value]) => sameCode(step[field as keyof typeof move], value)))
    .at(-1)
}

const tones: Record<string, Tone> = {
  '2': 'success',
  '0': 'success',
  '4': 'plain',
  '7': 'plain',
  '9': 'plain',
  '6': 'warning',
  '8': 'warning',
  '-7': 'danger',
  '-9': 'danger',
}
export const statusTone = ({ status }: Order) => tones[String(status)] ?? 'muted'

export function remainTone({ timeLimit, remainHours }: Order): Tone {
  if (!Number(timeLimit)) return 'muted'
  // Rounded, or 14.4 of 24 hours would count as more than 0.6.
  const share = Number((Number(remainHours ?? NaN) / Number(timeLimit)).toFixed(9))
  return share > 0.6 ? 'success' : share < 0.3 ? 'danger' : 'warning'
}
export const remainRow: ViewRow<Order> = { label: '剩余时间', text: 'remainConvert', tone: remainTone }

export function disposeDurationStr(order: Order): string {
  if (!hasStatus(order, '9', '-9', '0')) return '-'
  const minutes = Math.ceil(Number(order.disposeDuration) / 60)
  const parts = { 天: Math.floor(minutes / 1440), 时: Math.floor((minutes % 1440) / 60), 分: minutes % 60 }
  return (
    Object.entries(parts)
      .map(([unit, count]) => (count > 0 ? count + unit : ''))
      .join('') || '-'
  )
}

export const payRow: ViewRow<Order> = {
  label: '工单金额（含税）',
  text: ({ payMoney }) => (Number(payMoney) ? `${Number(payMoney).toFixed(2)}元` : ''),
  shown: isOutsourced,
}

export const acceptanceRows = ({ checkPass, notPassReason }: Order): ViewRow<Order>[] => [
  { label: '是否合格', text: 'checkPass' },
  { label: checkPass === '是' ? '验收意见' : '不合格理由', text: 'notPassReason', shown: () => Boolean(notPassReason) },
]

/** Without the province and the city, which are the same for all. */
export function shortAddress({ address }: Order) {
  const { province, city } = deployment.region
  return (address ?? '').replace(new RegExp(`^${province}省?${city}市?`), '')
}

export function shortHandlers({ toDoUser }: Order) {
  const names = splitCodes(toDoUser)
  return names.slice(0, 2).join(',') + (names.length > 2 ? '...' : '')
}

export const describeText = ({ describe }: Order) => describe?.replaceAll('_', '')

/** The order's well, unless its place is unknown. */
export function wellOf(order: Order): CoverWellPoint | undefined {
  const { wellX, wellY, wellUsid = '', wellCuuid = '', facilityType = '', wellSort = '', wellLayer = '' } = order
  if ((wellX ?? '') === '' || (wellY ?? '') === '') return undefined
  return {
    usid: wellUsid,
    cuuid: wellCuuid,
    x: Number(wellX),
    y: Number(wellY),
    facilityType,
    sort: wellSort,
    layerName: wellLayer,
  }
}
