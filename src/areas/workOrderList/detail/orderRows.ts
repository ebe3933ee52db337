/*
 * Chooses the lines that tell what an order reported and what was done about it. kindOf turns an
 * order into a key, and two tables are looked up by that key. The rows in both tables read the
 * order's content; reportRows lifts them to the whole order, while doneRows returns them as they
 * are, so its caller has to apply them to the content.
 */
import { inside, yesNo, type ViewRow } from '@/components/form/viewRows'
import type { DeviceWorkOrder, MovePlan, OrderContent, UpkeepChecks } from '@/net/deviceIotService'
import {
  anomalyRows,
  faultRows,
  handlingRows,
  helpRows,
  moveRows,
  planRows,
  repairRows,
  takeDownRows,
  upkeepRows,
} from '../parts/reportRows'

type Rows = ViewRow<OrderContent>[]

const check = (label: string, field: keyof UpkeepChecks): ViewRow<UpkeepChecks> => ({
  label,
  text: (checks) => yesNo(checks[field]),
})

/**
 * A rain gauge check of 0 is still an answer and shows as 否; only undefined hides that last line.
 */
const checkRows: ViewRow<UpkeepChecks>[] = [
  check('电池正常', 'bNormalElectricity'),
  check('太阳能正常', 'bNormalSolarPower'),
  check('超声波探头正常', 'bNormalUltrasonicProbe'),
  check('压力式探头正常', 'bNormalPressureProbe'),
  check('监测准确', 'bAccurateMonitoring'),
  check('信号正常', 'bNormalSignal'),
  check('控制箱正常', 'bNormalControlBox'),
  check('外观完整', 'bHasWholeLook'),
  check('附近无施工', 'bHasnotConstruction'),
  { ...check('雨量计检查', 'bCheckRainGauge'), shown: ({ bCheckRainGauge }) => bCheckRainGauge !== undefined },
]

/** Orders of a type say the same. Anomalies are stored as faults and have lines of their own. */
type Kind = DeviceWorkOrder['reportType'] | '监测异常'
/**
 * Type 5 with the tag 监测异常 gives 监测异常, type 5 without a tag gives 5, and a tag on any other type
 * is ignored.
 */
const kindOf = ({ reportType, reportTag }: DeviceWorkOrder): Kind => (reportType === 5 && reportTag) || reportType

/**
 * What json holds depends on the type, hence a cast of its own in entries 0 and 1. Type 4 has no
 * entry.
 */
const reports: Partial<Record<Kind, Rows>> = {
  0: [
    ...upkeepRows,
    { label: '实测水深', text: 'actualDepthWater' },
    { label: '测量时间', text: 'measureDate' },
    { label: '平台水深', text: 'platformDepthWater' },
    { label: '水深差值', text: 'depthDifferencer' },
    ...inside(({ json }: OrderContent) => json as UpkeepChecks | undefined, checkRows),
    { label: '运维详情', text: 'reportDescription' },
  ],
  1: [...moveRows, ...inside(({ json }: OrderContent) => json as MovePlan | undefined, planRows)],
  2: takeDownRows,
  3: helpRows,
  5: faultRows('reportPhone', '_devOps'),
  监测异常: anomalyRows('reportPhone'),
}

/** What was reported. */
export function reportRows(order: DeviceWorkOrder): ViewRow<DeviceWorkOrder>[] {
  const rows = reports[kindOf(order)]
  // Without rows for its kind an order shows nothing, not even its number.
  return rows
    ? [{ label: '工单编号', text: 'orderSeq' }, ...inside(({ content }: DeviceWorkOrder) => content, rows)]
    : []
}

const handlings: Partial<Record<Kind, Rows>> = {
  1: handlingRows,
  2: handlingRows,
  3: handlingRows,
  5: repairRows,
  监测异常: repairRows,
}

/** What was done about it. */
export const doneRows = (order: DeviceWorkOrder): Rows => handlings[kindOf(order)] ?? []
