import { nowAs } from '@/components/form/dates'
import { isBlank } from '@/components/form/formRows'
import { earthRiskService, type EarthRiskForm, type EarthRiskOrder, type RiskArea } from '@/net/earthRiskService'
import type { FieldRules } from '@/net/ownChanges'
import type { PickedLine } from '@/net/pipeTypes'
import type { Id } from '@/net/serviceTable'
import { recordNow } from '../appClearDredge/pipeRecords/recordNow'

/** The record on its page. Level and status are texts there. */
export type RiskForm = Partial<Omit<EarthRiskOrder, 'riskLevel' | 'status' | 'developWay'>> & {
  riskLevel: string
  status: string
  developWay: string
}

/** What the page hands to the map. */
export interface ShownRisk {
  id?: Id
  reportCode?: string
  riskLevel: string
  /** As it is stored, whatever has been chosen on the page since. */
  isClosed: boolean
  riskLineList: PickedLine[]
  /** The pipes were picked anew and are not saved yet. */
  isRepicked: boolean
}

/** With `back`, and with an `id`, the page keeps all that was entered and takes only the pipes. */
export type RiskVisit =
  | { method: 'showOrder'; data: EarthRiskOrder; back: false }
  | { method: 'showOrder'; data: ShownRisk; back: true }
  | { method: 'createOrder'; data: Partial<RiskArea> & { selectedLines: PickedLine[]; id?: Id } }

declare module '@/shell/eventBus' {
  interface BusEvents {
    'show-earth-risk-order-facility': ShownRisk
  }
}

export const readRisk = ({ id, reportTime }: EarthRiskOrder) =>
  recordNow((days) => earthRiskService.getOrderList({ ...days, riskLevel: '' }), { id, time: reportTime })

export const editRights = ['earthRisk', 'subject-sunken-zy-explore', 'xc-user', 'zoom-leader']

export const isClosed = ({ status }: { status: unknown }) => String(status) === '0'

export const statusTag = ({ riskLevel, status }: EarthRiskOrder) =>
  (Number(riskLevel) === 1 ? '中风险' : '高风险') + (['已探测', '未处理', '已派单'][status] ?? '')

export const areaOf = ({ districtName, department, departmentId, area, sewageSystem }: Partial<RiskArea>) => ({
  districtName,
  department,
  departmentId,
  area,
  sewageSystem,
})

export const newForm = (area: Partial<RiskArea>, reportPerson: string): RiskForm => ({
  ...areaOf(area),
  reportPerson,
  reportTime: nowAs('datetime'),
  ...{ status: '1', riskLevel: '1', remark: '', roadStart: '', roadEnd: '', divisionWay: '', developWay: '' },
})

export const formOf = (record: EarthRiskOrder): RiskForm => ({
  ...record,
  riskLevel: String(record.riskLevel ?? ''),
  status: String(record.status ?? ''),
  divisionWay: record.divisionWay ?? '',
  developWay: record.developWay ?? '',
})

export function reasonsFor(riskLevel: string, reasons: { text: string; value: string | null }[]) {
  const prefix = riskLevel === '1' ? 'divisionWayNew_middle_' : 'divisionWayNew_hight_'
  return reasons
    .filter(({ value }) => value?.startsWith(prefix))
    .map(({ text, value }) => ({ code: value!, label: text }))
}

export const isComplete = ({ roadStart, roadEnd, developWay, divisionWay }: RiskForm) =>
  ![roadStart, roadEnd, developWay, divisionWay].some(isBlank)

export function bodyOf(form: RiskForm, lines: PickedLine[]) {
  const { id, remark, roadStart, roadEnd, developWay, divisionWay } = form
  return {
    ...areaOf(form),
    ...{ remark: remark ?? '', roadStart, roadEnd, developWay, divisionWay },
    ...(id !== undefined && { id }),
    // An old record may have none; the server then keeps what it has.
    status: form.status ? Number(form.status) : undefined,
    riskLevel: form.riskLevel ? Number(form.riskLevel) : undefined,
    riskLineList: JSON.stringify(lines),
  } as EarthRiskForm
}

/** Each level has reasons of its own. */
export const riskRules: FieldRules<EarthRiskForm> = { together: [['riskLevel', 'divisionWay']] }
