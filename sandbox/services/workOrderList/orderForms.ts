/*
 * Makes up the forms with which orders are raised, from a station, a time and, for those that
 * people fill in, a running number `at`. `formOf` covers what a person writes and `offlineForm`
 * what the server raises by itself. Both begin with the station's names from `facility` and reckon
 * further dates from `time` through `later`. Variety comes from remainders of `at`, not from
 * chance.
 */
import type { OrderContent, OrderType } from '../../../src/net/deviceIotService'
import { raisedForOffline } from '../../../src/areas/workOrderList/vocabulary'
import { findAccount } from '../../accounts'
import { addressText } from '../../city/addresses'
import { devices, type Station } from '../../city/stations'
import { hour, timeText } from '../../clock'
import { fullRow } from '../onlineMonitor/stations'

/** Everybody who sees stations sees those that have orders. */
const stations = devices.filter(({ type, dataRole }) => ['WD', 'RF', 'WG'].includes(type) && !dataRole)
/**
 * Steps through the stations five at a time and wraps at the end: of 12 stations, the first orders
 * would get places 0, 5, 10 and 3.
 */
export const stationAt = (at: number) => stations[(at * 5) % stations.length]!

const faults = ['探头故障', '电池故障', '信号异常', '太阳能控制器故障', '设备主机故障', '施工破坏', '设备丢失']
const complaints = [
  '读数三小时没有变化，现场水位明显上涨',
  '设备多次断线，重启后仍收不到数据',
  '太阳能板被树枝遮挡，电压偏低',
  '井盖更换后探头线被压断',
]
/** What the operations unit writes when a fault is mended. */
export const repair = {
  reason: '电池故障',
  handleMethod: '更换部件',
  handleDetail: '主机',
  handleDescription: '已更换电池和主机，读数恢复正常',
}

/**
 * Negative hours go back: -2 dates a fault two hours before its report, while 72 sets a move three
 * days after the application.
 */
const later = (time: number, hours: number) => timeText(time + hours * hour)

const facility = (station: Station): OrderContent => {
  const { name, oldName } = fullRow(station)
  return { facilityName: name, facilityOldName: oldName }
}

/** What somebody at the branch would have filled in about a station. */
export function formOf(type: OrderType, station: Station, time: number, at: number): OrderContent {
  // Upkeep is reported by `yunwei`, all else by `fengongsi`. Both accounts must be registered
  // before this runs, or it throws.
  const { id, name, phone } = findAccount(type === 0 ? 'yunwei' : 'fengongsi')!
  // `now` is the text of the `time` passed in, not the present moment.
  const [start, now] = [facility(station), timeText(time)]
  // The usual value of the first quantity is the base for the others. With 1.2, a gauge's upkeep
  // form has 1.24 as measured, and the anomaly form has 1.2 as the system's value and 1.55 as the
  // right one.
  const depth = station.quantities[0]!.usual
  const isGauge = station.type === 'WD'
  const reporter = { reportPerson: name, reportDate: now }
  // `as const` keeps `roleTag` at the literal type 1, where it would otherwise widen to number.
  const applicant = { applyPerson: name, applyPersonId: id, roleTag: 1 } as const
  const fault = { ...reporter, reportPhone: phone, userId: id, reportDescription: complaints[at % complaints.length] }
  // The signal check fails when `at` is a multiple of three: 0, 3, 6 and so on. Only stations of
  // type RF have the rain gauge check.
  const checks = {
    bNormalElectricity: 1,
    bNormalSolarPower: 1,
    bNormalUltrasonicProbe: 1,
    bNormalPressureProbe: 1,
    bAccurateMonitoring: 1,
    bNormalSignal: at % 3 ? 1 : 0,
    bNormalControlBox: 1,
    bHasWholeLook: 1,
    bHasnotConstruction: 1,
    ...(station.type === 'RF' && { bCheckRainGauge: 1 }),
  }
  // All six forms are built at each call and one is picked at the end. So every expression in them
  // has to work whatever the type, even the address of a point 60 and 25 units away from the
  // station.
  const forms: Record<OrderType, OrderContent> = {
    0: {
      ...reporter,
      reportPersonId: id,
      type: '日常巡检',
      date: now,
      finishiTime: now,
      ...(isGauge && { actualDepthWater: (depth + 0.04).toFixed(2), measureDate: now.slice(0, 16) }),
      ...(isGauge && { platformDepthWater: depth, depthDifferencer: '0.04' }),
      json: JSON.stringify(checks),
      reportDescription: '探头已清洁，箱体完好',
    },
    1: {
      ...applicant,
      address: addressText(station),
      destination: addressText({ x: station.x + 60, y: station.y + 25 }),
      date: later(time, 72),
      reason: '现场施工',
      description: '路面改造，原井将封闭',
      applyDate: now,
    },
    2: {
      ...applicant,
      applyPersonPhone: phone,
      applyDate: now,
      resumeDate: later(time, 240),
      description: '清淤期间需临时拆除，完工后装回',
    },
    3: {
      ...reporter,
      reportPersonId: id,
      date: later(time, 20),
      content: '协助开井测量',
      unit: at % 2 ? '分公司运营部' : '设备管理员',
      reportDescription: '井盖被车辆压住，需现场协调',
    },
    4: {
      ...fault,
      errorDate: now,
      pageOption: '监测异常',
      errorType: '数据与实测不符',
      errorItem: isGauge ? '液位' : '雨量',
      rightValue: (depth + 0.35).toFixed(2),
      systemValue: String(depth),
      waterDistance: '1.62',
      wellDistance: '',
      wellDepth: '3.5',
      elevation: '9.5',
      wellHeight: '6',
      heightSource: 'GIS',
      correctAddress: '',
    },
    5: { ...fault, type: faults[at % faults.length], date: later(time, -2) },
  }
  return { ...start, ...forms[type] }
}

/** Raised by the server when a device has been silent for long. */
export const offlineForm = (station: Station, time: number): OrderContent => ({
  ...facility(station),
  reportPerson: '系统',
  reportDate: timeText(time),
  type: '设备离线',
  date: later(time, -2),
  reportDescription: raisedForOffline,
})
