import type { PipeFeature, PipeFeatureGroup } from '../../src/net/pipeTypes'
import { isLine, tables, type Feature, type Table } from './features'
import { endOf } from './network'
import { lengthOf, wktOf } from './shapes'

/** What people call a column, in the order in which they read it. Some tables have words of their own for it. */
const captions: Record<string, string | (Partial<Record<Table, string>> & { others: string })> = {
  usid: '标识码',
  objectid: '图层对象id',
  cuuid: 'cuuid',
  work_id: '作业编号',
  name: { PS_P_DRAINGATE_ZY: '闸门名称', VILLAGEWU_FACILITIES_POINT: '设施名称', others: '名称' },
  sort: { PS_WELL_ZY: '管类', PS_PIPE_ZY: '管类', PS_CANAL_ZY: '管类', others: '类别' },
  subtype: { PS_COMB_ZY: '混接类型', PS_DIR_POINT_ZY: '混接类型', PS_P_DRAINGATE_ZY: '控制类型', others: '窨井类别' },
  error_mixed: '是否错混接',
  runState: '是否封堵',
  state: { PS_P_DRAINGATE_ZY: '设施状态', others: '状态' },
  pump_purpost: '泵井用途',
  flow: '流量',
  gate_property: '闸门用途',
  canalBox: '对应渠箱',
  riverName: '对应河涌',
  d_s: '管径（毫米）',
  width: '管径宽（米）',
  height: '管径高（米）',
  start_usid: '起点usid',
  end_usid: '终点usid',
  beg_h: '起点管底高程',
  end_h: '终点管底高程',
  beg_deep: '起点埋深',
  end_deep: '终点埋深',
  length: '管网长度',
  grade: '管线等级',
  pipeType: '截污管类型',
  material: '材质',
  x: 'x坐标',
  y: 'y坐标',
  sur_h: '地面高程',
  bottom_h: '井底高程',
  top_h: '顶部高程',
  cen_deep: '埋深',
  size_: '拍门尺寸',
  watchPerson: '值守人姓名',
  watchPhone: '值守人电话',
  edgePerson: '分公司调度人姓名',
  edgePhone: '分公司调度人电话',
  distirctPerson: '区级调度人姓名',
  distirctPhone: '区级调度人电话',
  facility_no: '设施编号',
  facility_type: '设施类型',
  sewage_system: '污水系统',
  current_area: '所在区',
  current_town: '所在镇/街',
  current_village: '所在行政村',
  managedept: '管理单位',
  road: '所在道路',
  addr: '地址',
}

export function captionOf(table: Table, column: string): string {
  const caption = captions[column] ?? column
  return typeof caption === 'string' ? caption : (caption[table] ?? caption.others)
}

const sizes = ['d_s', 'width', 'height']
const editable = {
  line: [...sizes, 'sort', 'beg_h', 'end_h', 'pipeType', 'grade', 'material', 'managedept'],
  point: [
    'sort',
    'subtype',
    'sur_h',
    'bottom_h',
    'error_mixed',
    'runState',
    'work_id',
    'addr',
    'name',
    'state',
    'pump_purpost',
    'flow',
    'gate_property',
    'canalBox',
    'riverName',
    'top_h',
    'cen_deep',
    'size_',
    'watchPerson',
    'watchPhone',
    'edgePerson',
    'edgePhone',
    'distirctPerson',
    'distirctPhone',
  ],
}

/** The columns that an edit sets. The rest of its request is left alone: numbers and ends are not for editing. */
export function editedColumns(table: Table, request: Record<string, unknown>): Record<string, string> {
  // A pipe's diameter comes as its width and as its height.
  const diameter = table === 'PS_PIPE_ZY' && { d_s: request.width, width: undefined, height: undefined }
  const sent: typeof request = { ...request, ...diameter }
  const columns = isLine({ table }) ? editable.line : editable.point
  return Object.fromEntries(columns.flatMap((column) => (sent[column] == null ? [] : [[column, String(sent[column])]])))
}

/** The columns that a feature keeps when it turns out to be of another kind: a canal has no diameter. */
export const keptColumns = (fields: Feature['fields']) =>
  Object.fromEntries(Object.entries(fields).filter(([column]) => !sizes.includes(column)))

/** How deep a line lies under the point at its end. */
function depth(line: Feature, end: 'start_usid' | 'end_usid', height = '') {
  const ground = endOf(line, end)?.fields.sur_h
  return ground && height ? (Number(ground) - Number(height)).toFixed(2) : ''
}

/** All columns of a feature, with those that follow from its place. */
export function recordOf(feature: Feature): Record<string, string> {
  const { path, fields } = feature
  if (!isLine(feature)) return { ...fields, x: String(path[0]![0]), y: String(path[0]![1]) }
  return {
    ...fields,
    length: lengthOf(path).toFixed(2),
    beg_deep: depth(feature, 'start_usid', fields.beg_h),
    end_deep: depth(feature, 'end_usid', fields.end_h),
  }
}

function answerOf(feature: Feature): PipeFeature {
  const record = recordOf(feature)
  return {
    primaryField: feature.fields.usid ?? '',
    schame: feature.schame === 'gzgxchartTemp' ? 'gzgxchartTemp' : 'default',
    wkt: wktOf(feature.path),
    fieldDetails: Object.keys(captions).flatMap((fieldName) => {
      const value = record[fieldName]
      return value === undefined ? [] : [{ key: captionOf(feature.table, fieldName), fieldName, value }]
    }),
  }
}

/** Features as the back end answers them: by table, wells first and lines last. */
export const groupsOf = (features: Feature[]): PipeFeatureGroup[] =>
  (Object.keys(tables) as Table[]).flatMap((tableName) => {
    const found = features.filter(({ table }) => table === tableName)
    return found.length ? [{ tableName, aliasName: tables[tableName], features: found.map(answerOf) }] : []
  })
