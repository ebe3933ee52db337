/*
 * Describes, as rows of a label and a getter, what the card and the detail view of an inspection
 * record show. The getters use optional chaining throughout, so a record without its facility or
 * its findings yields undefined instead of throwing.
 */
import type { ViewRow } from '@/components/form/viewRows'
import type { FarmFacility, FarmInspectionRecord } from '../types'

export const regionViewRows: ViewRow<{ nwxjFacility?: FarmFacility }>[] = [
  { label: '所在区', text: (record) => record.nwxjFacility?.region?.district },
  { label: '所在镇(街)', text: (record) => record.nwxjFacility?.region?.townStress },
  { label: '所在行政村', text: (record) => record.nwxjFacility?.region?.village },
]

/**
 * `slice(1)` leaves out the district, so this depends on 所在区 staying the first of the region rows.
 */
export const cardRows: ViewRow<FarmInspectionRecord>[] = [
  ...regionViewRows.slice(1),
  { label: '巡检人', text: (record) => record.patrolRecordImport?.reportUserName },
  { label: '上报时间', text: (record) => record.patrolRecordImport?.reportDate },
]

export const detailRows: ViewRow<FarmInspectionRecord>[] = [
  { label: '设施名称', text: (record) => record.nwxjFacility?.facilityName },
  ...regionViewRows,
  { label: '出水口', text: (record) => record.patrolRecordImport?.outletCheckItemDescription },
  { label: '进水口', text: (record) => record.patrolRecordImport?.intakeCheckItemDescription },
  { label: '机电设备', text: (record) => record.patrolRecordImport?.equipmentCheckItemDescription },
  { label: '运行状态', text: (record) => record.patrolRecordImport?.runningState },
]
