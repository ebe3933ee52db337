import type {
  DeviceWorkOrder,
  MovePlan,
  OrderContent,
  OrderState,
  OrderSubState,
} from '../../../src/net/deviceIotService'
import { stateNames, typeNames } from '../../../src/areas/workOrderList/vocabulary'
import { timeText } from '../../clock'
import { Refusal } from '../../handler'
import { newId } from '../../state'
import { deviceOf, fullRow } from '../onlineMonitor/stations'

const subStates: OrderSubState[] = [
  ...(['待用户处理', '待运维单位处理', '待信息部处理', '待用户确认', '待信息部确认', '待用户审核'] as const),
  ...(['待运维单位审核', '待信息部审核', '待运维单位复核', '待评分', '申请下线中', '已完成', '已取消'] as const),
]

/** What is left of a request for more time that was refused. */
export const noDelay = { delayDate: '', delayReason: '', delayDescription: '' }

/** Orders of both work flows tell by the same words that nothing more happens to them. */
export function refuseWhenOver({ workFlowState }: { workFlowState?: string }) {
  if (workFlowState === '已完成' || workFlowState === '已取消') {
    throw new Refusal(`工单${workFlowState}，不能再操作，请返回列表刷新`)
  }
}

export interface NewOrder {
  type: unknown
  state: unknown
  subState: unknown
  imei?: unknown
  content: OrderContent
}

/** The texts as they come from outside, refused where the work flow has no such word. */
export function moveOn(order: DeviceWorkOrder, state: unknown, subState: unknown, changes: Partial<OrderContent> = {}) {
  const number = stateNames.indexOf(state as OrderState)
  if (number < 0) throw new Refusal(`工单状态无效：${state}`)
  if (!subStates.includes(subState as OrderSubState)) throw new Refusal(`工单子状态无效：${subState}`)
  Object.assign(order, { state: number, workFlowState: state })
  Object.assign(order.content, changes, { _subState: subState })
}

/** `number`: how many orders the day has had, with this one. */
export function newOrder({ type, state, subState, imei, content }: NewOrder, number: number, time = timeText()) {
  // An anomaly is raised as a fault.
  const reportType = type === '监测异常' ? -1 : typeNames.indexOf(type as '设备故障')
  if (reportType < 0) throw new Refusal(`工单类型无效：${type}`)
  const station = imei ? deviceOf(imei) : undefined
  const devOps = station && fullRow(station).items?.find((item) => item.devOps)?.devOps
  const day = time.slice(0, 10).replaceAll('-', '') + String(number).padStart(3, '0')
  const moves = reportType === 1 || reportType === 2
  const order: DeviceWorkOrder = {
    id: newId(),
    orderSeq: `GD${day}`,
    workNo: `WX${day}`,
    type: String(type),
    imei: station?.imei ?? '',
    reportType: reportType as DeviceWorkOrder['reportType'],
    reportTag: content.errorType ? '监测异常' : '',
    state: 0,
    reportDate: time,
    facilityName: content.facilityName ?? station?.name ?? '',
    content: {
      ...content,
      ...(moves ? { applyDate: content.applyDate || time } : { reportDate: content.reportDate || time }),
      _devOps: content._devOps ?? devOps ?? '',
    },
  }
  moveOn(order, state, subState)
  return order
}

/** Where a device is to go, as whoever plans moves writes it down. */
export function movePlan(imei: unknown, position = ''): MovePlan {
  const station = imei ? deviceOf(imei) : undefined
  const { type = 'WD', x = 42795, y = 30184 } = station ?? {}
  const well: MovePlan = {
    wellNo: 'WS-0213',
    groundElevation: 9.4,
    wellDepth: 3.6,
    wellHeight: 5.8,
    pipeDiam: 0.8,
    otherData: '无',
    isConfluenceWell: 0,
    isWellWallRegular: 1,
    isFrequentlyClean: 1,
    isNearRoad: 1,
    hasTreeShade: 0,
    hasNearbyConstruction: 0,
    otherWellData: '井盖为铸铁，需两人开启',
  }
  return {
    setupMethod: type === 'WD' ? '窨井' : '立杆',
    operator: '梁浩',
    operatorPhone: '13800000013',
    position,
    x: x + 60,
    y: y + 25,
    facilityTypeName: type as MovePlan['facilityTypeName'],
    ...(type === 'WD' && well),
  }
}
