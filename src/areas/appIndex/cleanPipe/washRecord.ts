/*
 * Holds the data side of a pipe-wash record: what page and map hand to each other, the form, the
 * body that is saved and the rows on screen. `formOf` turns a stored record into a form of plain
 * texts and lists, `bodyOf` turns a form back into what is sent, and `filledIn` runs one after the
 * other to get the form as a save would leave it. An `operationSituation` of "abnormal" is the
 * switch for much of this: completeness, the anomalies that are saved and many of the rows depend
 * on it.
 */
import type { FormRow } from '@/components/form/formRows'
import { cleanOrderService, type PipeWashRecord, type WashArea } from '@/net/cleanOrderService'
import type { FieldRules } from '@/net/ownChanges'
import type { PickedLine, PickedPoint } from '@/net/pipeTypes'
import { recordNow } from '../appClearDredge/pipeRecords/recordNow'

export interface WashFacilities {
  lines: PickedLine[]
  points: PickedPoint[]
}

/** What the page hands to the map, and gets back. "edited" marks picks that are not saved yet. */
export type ShownWash = Pick<PipeWashRecord, 'id' | 'workOrderNo'> & WashFacilities & { state?: 'edited' }

/**
 * The same two lists as in `WashFacilities`, under other names: `selectedPipes` holds the points,
 * not the lines.
 */
type Picks = { selectedLines: PickedLine[]; selectedPipes: PickedPoint[] }

/** With `back`, and with "editOrder", the page keeps all that was entered and takes only the facilities. */
export type WashVisit =
  | { method: 'showOrder'; data: PipeWashRecord; back?: false }
  | { method: 'showOrder'; data: ShownWash; back: true }
  | { method: 'editOrder'; data: Picks & Pick<ShownWash, 'id' | 'state'> }
  | { method: 'createOrder'; data: Picks & WashArea & { centerPoint?: [x: number, y: number] } }

declare module '@/shell/eventBus' {
  interface BusEvents {
    'show-cleanup-order-facility': ShownWash
  }
}

export const readWash = ({ id, operateTime }: Pick<PipeWashRecord, 'id' | 'operateTime'>) =>
  recordNow(cleanOrderService.getCleanOrderList, { id, time: operateTime })

export const editRight = 'pipe-clean-edit'

export const unitStates = [
  { code: 'all', label: '全部' },
  { code: 'normal', label: '运行正常' },
  { code: 'incomplete', label: '异常待修复' },
  { code: 'complete', label: '异常已修复' },
]
/**
 * An abnormal record counts by the state of its repair, so "abnormal" with "incomplete" gives
 * "incomplete". Otherwise the situation itself is the answer, such as "normal". The code "all" in
 * `unitStates` is not among these values.
 */
export const unitStateOf = ({ operationSituation, reformStatus }: PipeWashRecord) =>
  operationSituation === 'abnormal' ? reformStatus : operationSituation

type Anomalies = 'structAnomaly' | 'functionAnomaly' | 'wellAnomaly'
/**
 * The anomalies are real lists here, so that chips can be added and removed, and become JSON text
 * again only in `bodyOf`. Lines and points are left out, since they travel beside the form.
 */
export type WashForm = Omit<PipeWashRecord, Anomalies | 'lines' | 'points'> & Record<Anomalies, string[]>

/** They come as a list, or as its JSON text. */
function listOf(value: unknown): string[] {
  // An empty or broken text throws in the parse and ends as an empty list. A null, or JSON that is
  // no array, fails the check below and ends the same way.
  try {
    const list: unknown = typeof value === 'string' ? JSON.parse(value) : value
    return Array.isArray(list) ? list : []
  } catch {
    return []
  }
}

/**
 * A text field has to be named here to get into the form. `bodyOf` builds on the form, so one that
 * is left out would be missing from what is saved, too.
 */
const texts = [
  ...(['teamInfo', 'operatePerson', 'operatePersonId', 'operateTime', 'districtName', 'region', 'unitName'] as const),
  ...([
    'workAddress',
    'operationSituation',
    'reformStatus',
    'reformMeasures',
    'facilityType',
    'abnormalLevel',
  ] as const),
  ...(['workBefore', 'workAfter', 'workBeforeImg', 'workAfterImg', 'remark'] as const),
]

/**
 * Texts that are missing or null become '', so the form has a value for each of them. The cast at
 * the end keeps the compiler from noticing a field of `WashForm` that is set nowhere here.
 */
export const formOf = (record: Partial<PipeWashRecord>) =>
  ({
    ...Object.fromEntries(texts.map((field) => [field, record[field] ?? ''])),
    id: record.id,
    workOrderNo: record.workOrderNo,
    // The server's own state goes back as it came.
    state: record.state === 'edited' ? undefined : record.state,
    structAnomaly: listOf(record.structAnomaly),
    functionAnomaly: listOf(record.functionAnomaly),
    wellAnomaly: listOf(record.wellAnomaly),
  }) as WashForm

/** A form with its facilities, for laying one over another. */
export interface WashPicture extends WashForm {
  /**
   * Absent is not the same as empty: empty lists are sent as "[]", absent ones are not sent at
   * all.
   */
  facilities?: WashFacilities
}
export const washRules: FieldRules<WashPicture> = { lists: ['workBeforeImg', 'workAfterImg'] }

const isAbnormal = ({ operationSituation }: WashForm) => operationSituation === 'abnormal'

/**
 * For a situation other than "abnormal", having chosen it is enough. An abnormal one also needs
 * the repair state, the facility type and at least one anomaly, counted over the three lists
 * together.
 */
export function isComplete(form: WashForm) {
  if (!isAbnormal(form)) return Boolean(form.operationSituation)
  const anomalies = [...form.structAnomaly, ...form.functionAnomaly, ...form.wellAnomaly]
  return Boolean(form.reformStatus && form.facilityType && anomalies.length)
}

/** Without facilities the server keeps those that it has. */
export function bodyOf({ facilities, ...form }: WashPicture): PipeWashRecord {
  // Anomalies that were ticked before the user went back to "normal" stay in the form, but are
  // saved as "[]".
  const listed = (field: Anomalies) => JSON.stringify(isAbnormal(form) ? form[field] : [])
  // The order matters: the form is spread first, so that the blanks and JSON texts after it
  // replace its own values.
  return {
    ...form,
    id: form.id ?? '',
    ...(!isAbnormal(form) && { reformStatus: '', abnormalLevel: '', reformMeasures: '' }),
    structAnomaly: listed('structAnomaly'),
    functionAnomaly: listed('functionAnomaly'),
    wellAnomaly: listed('wellAnomaly'),
    ...(facilities && { lines: JSON.stringify(facilities.lines), points: JSON.stringify(facilities.points) }),
  }
}

/** What the user fills in, as it is saved. The server may write the rest in its own way. */
export const filledIn = (form: WashForm) => ({
  ...formOf(bodyOf(form)),
  ...{ id: '', workOrderNo: '', state: '', operatePerson: '', operatePersonId: '', operateTime: '' },
})

/**
 * Keys of an object are texts, so the level 1 below gets the code "1", not a number.
 */
const named = (labels: Record<string, string>) => Object.entries(labels).map(([code, label]) => ({ code, label }))
/**
 * These codes are what `anomalies` compares its `type` with. Changing one only here would hide its
 * rows for good.
 */
export const facilityTypes = named({ line: '管渠', point: '窨井/雨水口' })

/**
 * Makes a row of chips that takes several choices. The options are plain texts without separate
 * codes, so rewording one may part it from records that are already stored.
 */
const anomalies = (label: string, field: Anomalies, type: 'line' | 'point', options: string[]): FormRow<WashForm> => ({
  ...{ label, field, options },
  as: 'chips',
  multiple: true,
  // "line" brings up the structural and functional defects, "point" those of wells. Until a
  // facility type is chosen, none of the three rows shows.
  shown: (form) => isAbnormal(form) && form.facilityType === type,
})

/**
 * The `required` marks go with the checks in `isComplete`, so change both together. Rows with `as:
 * 'slot'` carry no field and only name the place that the page fills.
 */
export const washRows: FormRow<WashForm>[] = [
  { label: '作业地点', as: 'text', field: 'workAddress' },
  {
    as: 'chips',
    columns: 2,
    required: true,
    label: '运行情况',
    field: 'operationSituation',
    options: named({ normal: '运行正常', abnormal: '存在异常' }),
  },
  {
    as: 'chips',
    columns: 2,
    required: true,
    label: '整改情况',
    field: 'reformStatus',
    options: named({ complete: '已修复', incomplete: '未修复' }),
    shown: isAbnormal,
  },
  { label: '整改措施', as: 'area', field: 'reformMeasures', shown: isAbnormal },
  {
    as: 'chips',
    columns: 2,
    required: true,
    label: '设施类型',
    field: 'facilityType',
    options: facilityTypes,
    shown: isAbnormal,
  },
  // The classes of defect of the inspection standard CJJ 181.
  anomalies('结构性异常', 'structAnomaly', 'line', [
    '破裂(PL)',
    '变形(BX)',
    '腐蚀(FS)',
    '错口(CK)',
    '起伏(QF)',
    '脱节(TJ)',
    '接口材料脱落(TL)',
    '支管暗接(AJ)',
    '异物穿入(CR)',
    '渗漏(SL)',
    '其他',
  ]),
  anomalies('功能性异常', 'functionAnomaly', 'line', [
    '沉积(CJ)',
    '结垢(JG)',
    '障碍物(ZW)',
    '残墙、坝根(CQ)',
    '树根(SG)',
    '浮渣(FZ)',
    '其他',
  ]),
  anomalies('异常类型', 'wellAnomaly', 'point', [
    '积淤',
    '管线横穿',
    '井壁破损',
    '井壁渗漏',
    '井盖破损',
    '无挂网',
    '无挂牌',
    '砖砌井',
    '其他',
  ]),
  {
    label: '异常系数',
    as: 'chips',
    field: 'abnormalLevel',
    columns: 4,
    clearable: true,
    options: named({ 1: '一级', 2: '二级', 3: '三级', 4: '四级' }),
    shown: isAbnormal,
  },
  { label: '作业前', as: 'slot', slot: 'workBefore' },
  { label: '作业后', as: 'slot', slot: 'workAfter' },
  { label: '备注', as: 'area', field: 'remark' },
]
