/*
 * Holds the form of a daily inspection record: its first values, its rows, its check and the
 * fields that are sent. `findings` drives both the chips and the check for blanks, and
 * `runningRules` both the check and the hints, so what the user reads and what is enforced stay
 * the same. After a send whose answer was lost, `isStoredAs` compares what `recordOf` built with
 * the records on the server.
 */
import { firstFault, type Check, type FormRow } from '@/components/form/formRows'
import { childOptions, dictOptions, farmStore } from '../farmStore'
import type { PickedFacility } from '../map/pickedFacility'
import type { FarmInspectionRecord } from '../types'
import { facilityFields, facilityForm, regionRows } from './region'

export const newRecordForm = (facility: PickedFacility) => ({
  ...facilityForm(facility),
  waterOut: '',
  waterIn: '',
  equipment: '',
  runStatus: '',
  /** The facility has an order that is not finished. */
  hasProblem: false,
  unitLevel: '',
})
export type RecordForm = ReturnType<typeof newRecordForm>

export const placeRows: FormRow<RecordForm>[] = [
  { label: '设施名称', text: ({ facility }) => facility.facilityName },
  ...regionRows<RecordForm>(),
]

/**
 * The order is that of the form and of the first blank to be told. The labels are also the keys
 * under which the options are looked up, so rewording one would lose its chips.
 */
const findings = [
  ['出水口', 'waterOut'],
  ['进水口', 'waterIn'],
  ['机电设备', 'equipment'],
  ['运行状态', 'runStatus'],
] as const

export const findingRows = findings.map(([label, field]): FormRow<RecordForm> => ({
  label,
  field,
  as: 'chips',
  required: true,
  // The running state has a dictionary of its own, while the other three are children of 检查项.
  options: () => (field === 'runStatus' ? dictOptions(label) : childOptions(farmStore.getFarmDictData().检查项, label)),
}))

const runningRules: Check<RecordForm>[] = [
  [(form) => form.equipment === '无电' && form.runStatus !== '未运行', '机电设备无电应选"未运行"'],
  [
    (form) => form.waterOut === '无出水' && form.waterIn === '无进水' && form.runStatus !== '未运行',
    '既无进水又无出水应选"未运行"',
  ],
  [(form) => form.hasProblem && form.runStatus === '正常运行', '存在未办结问题应选"未运行"或"带病运行"'],
]

/**
 * Numbers the rules from 1 and closes each with ；, the last one with 。.
 */
export const hints = runningRules.map(
  ([, rule], at) => `${at + 1}. ${rule}${at === runningRules.length - 1 ? '。' : '；'}`,
)

export function recordFault(form: RecordForm) {
  // Blanks are told before the rules are applied, so a rule is only ever judged on four filled
  // findings.
  const missing = findings.find(([, field]) => !form[field])
  return missing ? `请把${missing[0]}填写完毕` : firstFault(runningRules, form)
}

export const recordOf = (form: RecordForm, user: { id: string; name: string; unitName: string }) => ({
  'patrolRecordImport.unitLevel': form.unitLevel,
  'patrolRecordImport.outletCheckItemDescription': form.waterOut,
  'patrolRecordImport.intakeCheckItemDescription': form.waterIn,
  'patrolRecordImport.equipmentCheckItemDescription': form.equipment,
  'patrolRecordImport.runningState': form.runStatus,
  'patrolRecordImport.reportUserName': user.name,
  'patrolRecordImport.reportUserId': user.id,
  'patrolRecordImport.facilityName': form.facility.facilityName,
  'patrolRecordImport.patrolUnit': user.unitName,
  ...facilityFields(form),
})

/**
 * Each name must also exist in `recordOf` behind the prefix `patrolRecordImport.`, where
 * `isStoredAs` looks up the sent value. Its date check compares text, which follows time only
 * while both dates share a format like 2026-12-27 10:00:00; a record without a date counts as
 * earlier.
 */
const findingNames = [
  'outletCheckItemDescription',
  'intakeCheckItemDescription',
  'equipmentCheckItemDescription',
  'runningState',
] as const

/** Tells a record whose answer was lost from earlier ones of the same facility. */
export const isStoredAs =
  (sent: ReturnType<typeof recordOf>, since: string) =>
  ({ nwxjFacility, patrolRecordImport: stored }: FarmInspectionRecord) =>
    nwxjFacility?.usid === sent['nwxjFacility.usid'] &&
    (stored?.reportDate ?? '') >= since &&
    findingNames.every((name) => stored?.[name] === sent[`patrolRecordImport.${name}` as const])
