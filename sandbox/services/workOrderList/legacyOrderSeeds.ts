/*
 * Builds sample orders of the earlier work flow from the compact table `kept`. Each digit there is
 * a type, and its place in the flattened table, `at`, drives what varies: station, day, number,
 * photo count and texts. `keep` also stores photos and remarks for the order, so
 * `seededLegacyOrders` changes more than what it returns.
 */
import type { LegacyWorkOrder, OrderType } from '../../../src/net/deviceIotService'
import { legacyPhotoKinds } from '../../../src/areas/workOrderList/vocabulary'
import type { Station } from '../../city/stations'
import { day, dayText, now, timeText } from '../../clock'
import { newId } from '../../state'
import { formOf, repair, stationAt } from './orderForms'
import { addPhotos } from './orderPhotos'
import { addRemark } from './orderTrail'
import { movePlan } from './workOrderRecord'
import './accounts'

/** By the number that records get in the app. */
export const legacyTypes = ['设备运维', '设备迁移', '设备拆除', '申请协助', '监测异常', '设备故障']

/** How many orders of which types are in which state. */
const kept: [state: string, types: string][] = [
  ['未处理', '5435543555354'],
  ['已逾期', '545'],
  ['处理中', '123454'],
  ['待审核', '51'],
  ['分公司待审核', '1245'],
  ['管理员待审核', '1245'],
  ['延期待审核', '545'],
  ['已完成', '01234500'],
  ['已取消', '123'],
]

const checks = ['电池正常', '太阳能正常', '超声波探头正常', '监测准确', '信号正常', '外观完整']
/**
 * `at` picks the failing check. There are six checks but nine remainders: 41 gives 5 and fails the
 * last one, while 42 gives 6 and leaves them all at 1.
 */
const upkeep = (at: number) => JSON.stringify(checks.map((name, place) => ({ name, value: place === at % 9 ? 0 : 1 })))

/** Today's forms with the fields that this work flow calls otherwise. */
function formerForm(type: OrderType, station: Station, time: number, at: number): Partial<LegacyWorkOrder> {
  const { reportPhone: reportPersonPhone, ...form } = formOf(type, station, time, at)
  // `form` is a copy made by the rest pattern, so the deletion does not touch the object that
  // `formOf` returned.
  delete form.facilityOldName
  // This goes in after the form's own fields, because today's upkeep form has a `json` of another
  // shape that must be replaced. Types other than 0 and 1 get undefined.
  const json =
    type === 0 ? upkeep(at) : type === 1 ? JSON.stringify(movePlan(station.imei, form.destination)) : undefined
  return {
    ...form,
    json,
    reportPersonPhone,
    ...(type === 0 && { description: form.reportDescription }),
    ...(type === 5 && { unit: '自运维' }),
  }
}

function keep(state: string, type: OrderType, at: number): LegacyWorkOrder {
  // Spreads the orders over 1 to 38 days back, at 09:40 plus up to eight times 40 minutes. For 6
  // that is 42 % 38 = 4, so 5 days back, at 13:40.
  const time = Date.parse(`${dayText(now() - (1 + ((at * 7) % 38)) * day)}T09:40:00`) + (at % 9) * 2_400_000
  const [id, workNo] = [newId(), `WF${dayText(time).replaceAll('-', '')}${String(at + 1).padStart(3, '0')}`]
  // `延期待审核` also ends in `待审核`, but there it is the delay that awaits an answer, not finished
  // work, so it is taken out by name. Upkeep orders are never handled.
  const handled = type > 0 && (state.endsWith('待审核') || state === '已完成') && state !== '延期待审核'
  const handleDate = timeText(time + 5_400_000)

  for (const { imgType, bizType } of legacyPhotoKinds[type]) {
    const taken = { report: true, delay: state === '延期待审核', handle: handled }[imgType]
    if (taken) addPhotos(id, bizType, 1 + (at % 2))
  }
  // Remarks go in from the oldest to the newest, 30 and then 90 minutes after the report, because
  // `addRemark` puts each one at the front of the trail.
  if (type > 2 && state !== '未处理') addRemark(workNo, '梁浩', '开始处理', timeText(time + 1_800_000))
  if (handled) addRemark(workNo, '梁浩', '处理完成', handleDate)
  if (state === '管理员待审核') {
    for (const text of ['请补充更换部件的编号', '已补充', '审核意见: 同意']) addRemark(workNo, '曾慧', text, handleDate)
  }

  const station = stationAt(at)
  return {
    id,
    workNo,
    workFlowType: legacyTypes[type]!,
    workFlowState: state,
    facilityName: station.name,
    imei: station.imei,
    ...formerForm(type, station, time, at),
    ...(handled && { handleDate, handlePerson: '梁浩', handlePersonPhone: '13800000013' }),
    ...(handled && (type > 3 ? repair : { handleDescription: '已按要求完成' })),
    ...(state === '延期待审核' && {
      delayDate: timeText(now() + 259_200_000),
      delayDescription: '需要更多时间',
      delayReason: at % 2 ? '现场原因' : '设备采购',
    }),
  }
}

/** Some lie further back than the thirty days that the list shows at first. */
export function seededLegacyOrders(): LegacyWorkOrder[] {
  const lines = kept.flatMap(([state, types]) => [...types].map((type) => ({ state, type: Number(type) as OrderType })))
  // Moves and removals have only an `applyDate`. The texts are compared as they stand, so they
  // must be in a form that sorts by time.
  const raised = ({ reportDate, applyDate }: LegacyWorkOrder) => reportDate ?? applyDate!
  return lines.map(({ state, type }, at) => keep(state, type, at)).sort((a, b) => (raised(a) < raised(b) ? 1 : -1))
}
