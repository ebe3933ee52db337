/*
 * Describes as data which labelled lines an order's record yields, one set for each kind of
 * report, plan, handling or delay. In a line, `text` names a field or computes the words, and
 * `shown` can leave the line out for a given record. Sets with fixed fields are plain arrays;
 * where the record type decides what a field is called, a function takes the field's name and
 * builds the array.
 */
import { yesNo, type ViewRow } from '@/components/form/viewRows'
import type { Measured, MovePlan, OrderReport } from '@/net/deviceIotService'

/** What orders of both work flows say, line by line, as far as they say it alike. */
type Rows<R extends object = OrderReport> = ViewRow<R>[]

/** What a record calls whoever reported, or whoever is to act. */
type Field<R> = keyof R & string

export const upkeepRows: Rows = [
  { label: '上报时间', text: 'reportDate' },
  { label: '上报人', text: 'reportPerson' },
  { label: '维护类型', text: 'type' },
  { label: '维护时间', text: 'date' },
]

/**
 * Spread into `takeDownRows` as well, so a line added here appears there too. Both read the
 * `apply` fields where the other reports read the `report` ones.
 */
export const moveRows: Rows = [
  { label: '上报时间', text: 'applyDate' },
  { label: '上报人', text: 'applyPerson' },
]

export const takeDownRows: Rows = [
  ...moveRows,
  { label: '上报人电话', text: 'applyPersonPhone' },
  { label: '拟恢复时间', text: 'resumeDate' },
  { label: '描述', text: 'description' },
]

export const helpRows: Rows = [
  { label: '上报时间', text: 'reportDate' },
  { label: '上报人', text: 'reportPerson' },
  { label: '协助时间', text: 'date' },
  { label: '协助内容', text: 'content' },
  { label: '协助单位', text: 'unit' },
  { label: '描述', text: 'reportDescription' },
]

/**
 * The phone is a parameter because record types may extend `OrderReport` with a field of their own
 * for it. `Field<R>` ties the name to that type, so a misspelt one does not compile.
 */
const reporterRows = <R extends OrderReport>(phone: Field<R>): Rows<R> => [
  { label: '上报时间', text: 'reportDate' },
  { label: '上报人', text: 'reportPerson' },
  { label: '上报人电话', text: phone },
]

/** Which of these were measured depends on the kind of anomaly. */
const measured = (label: string, field: Field<OrderReport>): ViewRow<OrderReport> => ({
  label,
  text: field,
  // Only null hides the line: with `wellDepth` null and `elevation` 0, 实测井深 goes and 地面高程 stays. A
  // field that is undefined passes too, unlike in `ifTold`.
  shown: (report) => report[field] !== null,
})

export const anomalyRows = <R extends OrderReport>(phone: Field<R>): Rows<R> => [
  ...reporterRows(phone),
  { label: '异常类型', text: 'errorType' },
  { label: '监测项', text: 'errorItem' },
  { label: '实测水深', text: 'rightValue' },
  { label: '系统水深', text: 'systemValue' },
  measured('水面到超声波探头底部距离', 'waterDistance'),
  measured('井盖到超声波探头底部距离', 'wellDistance'),
  measured('实测井深', 'wellDepth'),
  measured('地面高程', 'elevation'),
  measured('井底高程', 'wellHeight'),
  measured('高程数据来源', 'heightSource'),
  measured('正确地址', 'correctAddress'),
  { label: '描述', text: 'reportDescription' },
]

/** `unit`: who maintains the device. */
export const faultRows = <R extends OrderReport>(phone: Field<R>, unit: Field<R>): Rows<R> => [
  ...reporterRows(phone),
  { label: '故障类型', text: 'type' },
  { label: '故障时间', text: 'date' },
  { label: '运维单位', text: unit },
  { label: '描述', text: 'reportDescription' },
]

/**
 * Tests the text rather than the value, so that a measured 0 gives "0m", while null, undefined and
 * an empty string give no text instead of a bare unit.
 */
const metres = (value?: Measured) => (String(value ?? '') ? `${value}m` : '')

const isWell = ({ facilityTypeName }: MovePlan) => facilityTypeName === 'WD'
/**
 * Whether such a line is shown depends on the plan's `facilityTypeName` alone, not on its value:
 * for another type than WD it is left out even when the field is filled in.
 */
const ofWell = (label: string, text: ViewRow<MovePlan>['text']): ViewRow<MovePlan> => ({ label, text, shown: isWell })

/** Where the device is to go. */
export const planRows: Rows<MovePlan> = [
  { label: '拟安装方式', text: 'setupMethod' },
  { label: '经办人', text: 'operator' },
  { label: '联系电话', text: 'operatorPhone' },
  { label: '拟迁移地址', text: 'position' },
  { label: '拟迁移GIS系统坐标', text: ({ x, y }) => [x, y].filter((value) => value ?? false).join(',') },
  ofWell('窨井编号', 'wellNo'),
  ofWell('地面高程', ({ groundElevation }) => metres(groundElevation)),
  ofWell('井深', ({ wellDepth }) => metres(wellDepth)),
  ofWell('井底高程', ({ wellHeight }) => metres(wellHeight)),
  ofWell('管径', ({ pipeDiam }) => metres(pipeDiam)),
  ofWell('其他数据', 'otherData'),
  ofWell('是否合流井', ({ isConfluenceWell }) => yesNo(isConfluenceWell)),
  ofWell('井壁是否规整', ({ isWellWallRegular }) => yesNo(isWellWallRegular)),
  ofWell('是否经常清疏', ({ isFrequentlyClean }) => yesNo(isFrequentlyClean)),
  ofWell('是否道路附近', ({ isNearRoad }) => yesNo(isNearRoad)),
  ofWell('是否树荫遮挡', ({ hasTreeShade }) => yesNo(hasTreeShade)),
  ofWell('附近是否有施工', ({ hasNearbyConstruction }) => yesNo(hasNearbyConstruction)),
  ofWell('其他', 'otherWellData'),
]

/** What was done about a move, a take-down or a request for help. */
export const handlingRows: Rows = [
  { label: '处理时间', text: 'handleDate' },
  { label: '处理人', text: 'handlePerson' },
  { label: '描述', text: 'handleDescription' },
]

const ifTold = (label: string, field: Field<OrderReport>): ViewRow<OrderReport> => ({
  label,
  text: field,
  // Null, undefined, empty text and 0 all hide the line, so a repair that names no replaced part
  // has no 更换部件 line at all.
  shown: (report) => Boolean(report[field]),
})

/** The same for a fault. */
export const repairRows: Rows = [
  { label: '处理时间', text: 'handleDate' },
  ifTold('故障原因', 'reason'),
  ifTold('处置方式', 'handleMethod'),
  ifTold('更换部件', 'handleDetail'),
  ifTold('处理人', 'handlePerson'),
  ifTold('处理人电话', 'handlePersonPhone'),
  ifTold('处理详情', 'handleDescription'),
]

/** Somebody asked for more time. */
export const delayRows: ViewRow<{ delayDate?: string; delayReason?: string; delayDescription?: string }>[] = [
  { label: '拟延期时间', text: 'delayDate' },
  { label: '延期原因', text: 'delayReason' },
  { label: '延期描述', text: 'delayDescription' },
]
