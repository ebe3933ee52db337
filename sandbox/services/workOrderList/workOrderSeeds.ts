/*
 * Builds the sandbox's starting work orders by replaying one-line stories. seededOrders picks a
 * story by position, tell raises the order through newOrder and replays the story's words as
 * events, and happen applies each event through moveOn and writes its remarks to the trail.
 * Position and the current day decide story, station, date and running number, so lists built in
 * separate calls join up when their ranges do.
 */
import type { DeviceWorkOrder, OrderState, OrderSubState, OrderType } from '../../../src/net/deviceIotService'
import { photoKinds, typeNames } from '../../../src/areas/workOrderList/vocabulary'
import { findAccount } from '../../accounts'
import { devices } from '../../city/stations'
import { day, dayText, minute, now, timeText } from '../../clock'
import { addPhotos } from './orderPhotos'
import { formOf, offlineForm, repair, stationAt } from './orderForms'
import { addRemark } from './orderTrail'
import { movePlan, moveOn, newOrder } from './workOrderRecord'
import './accounts'

type Stage = [OrderState, OrderSubState]

/** Something that happened to an order: who did it, what the trail says, and what it left behind. */
interface Event {
  to: Stage
  by?: string
  says?: string[]
  content?: DeviceWorkOrder['content']
  photos?: 'delay' | 'handle'
}

const onTheWay: Stage = ['处理中', '待运维单位处理']
const done: Stage = ['已完成', '已完成']
const cancelled: Stage = ['已取消', '已取消']
const reported: Stage = ['未处理', '待运维单位处理']

/** Where orders begin, by type. */
const beginnings: Stage[] = [done, ['待审核', '待运维单位复核'], ['待审核', '待信息部审核'], done, reported, reported]

/**
 * A word sets both states outright, whatever they were, so a story has to name its steps in a
 * sensible order. Without `by` it is fengongsi who acts, and without `says` the trail gets no
 * remark.
 */
const events = {
  late: { to: ['已逾期', '待运维单位处理'] },
  started: { to: onTheWay, by: 'yunwei', says: ['开始处理'] },
  repaired: { to: ['待审核', '待用户审核'], by: 'yunwei', says: ['处理完成'], photos: 'handle', content: repair },
  approved: { to: ['待审核', '待评分'] },
  returned: { to: onTheWay, by: 'fengongsi', says: ['审核意见: 照片看不清探头，请补拍'] },
  rated: { to: done, by: 'fengongsi', says: ['已完成'], content: { score: 5, mark1: '', mark2: '' } },
  ratedLow: {
    to: done,
    by: 'fengongsi',
    says: ['已完成'],
    content: { score: 3, mark1: '超出时效要求,故障处理缓慢', mark2: '等了两天才有人到现场' },
  },
  delayAsked: { to: ['待审核', '待用户审核'], by: 'yunwei', photos: 'delay' },
  delayGranted: { to: onTheWay, by: 'fengongsi', says: ['审核意见: 同意，请在新的时间前完成'] },
  goingOffline: { to: ['待审核', '申请下线中'] },
  forInformation: { to: ['待审核', '待信息部审核'] },
  forMaintainer: { to: ['待审核', '待运维单位审核'] },
  forUser: { to: ['待审核', '待用户审核'] },
  allowed: { to: onTheWay, by: 'xinxibu', says: ['审核通过'] },
  userTurn: { to: ['处理中', '待用户处理'], by: 'xinxibu', says: ['审核通过'] },
  informationTurn: { to: ['处理中', '待信息部处理'], by: 'xinxibu', says: ['审核通过'] },
  moved: { to: ['处理中', '待用户确认'], by: 'yunwei', says: ['处理完成'], photos: 'handle' },
  takenDown: { to: ['处理中', '待信息部确认'], by: 'yunwei', says: ['处理完成'], photos: 'handle' },
  confirmed: { to: done, by: 'fengongsi', says: ['已完成'] },
  refused: { to: cancelled, by: 'xinxibu', says: ['已取消', '审核意见: 该点位为考核点，暂不同意'] },
  givenUp: { to: cancelled, by: 'yunwei', says: ['已取消'], content: { handleDescription: '施工已停，不再需要' } },
  helpWanted: { to: reported },
  helped: { to: done, photos: 'handle', content: { handleDescription: '已派人协助开井' } },
} satisfies Record<string, Event>
/**
 * Words such as offline, for and old are no events and give undefined here in spite of the
 * declared type; tell skips them.
 */
const eventCalled = (word: string) => (events as Record<string, Event>)[word]

/**
 * The type of an order and what has happened to it since. 4 is an anomaly, which is stored as a fault; `old` ones were
 * not yet. What is raised `for` the next order wants that one's device taken down.
 */
const open = [
  '5',
  '4',
  '1',
  '5 started repaired',
  '2',
  '5 offline',
  '4 started',
  '5 started delayAsked',
  '5 offline started',
  '5 started repaired approved',
  '2 for forUser',
  '5 started goingOffline',
  '1 forMaintainer',
  '0',
  '5 late',
  '4 started repaired',
  '5 started repaired returned',
  '1 forMaintainer forInformation',
  '2 allowed',
  '0',
  '1 forMaintainer forInformation allowed',
  '5 started',
  '4',
  '5 offline started repaired',
  '2 allowed takenDown',
  '1 forMaintainer forInformation allowed moved',
  '3 helpWanted started',
  '5 started repaired forInformation',
  '4 old',
  '5',
  '1 forUser',
  '2 userTurn',
  '4 old started repaired',
  '5 started repaired forMaintainer',
  '0',
  '1 informationTurn',
  '4 late',
  '2 for forUser forInformation',
  '4 started goingOffline',
]
/**
 * Type 3 begins as done, so its longer stories open with helpWanted, which first puts the order
 * back to 未处理.
 */
const over = [
  '5 started repaired approved rated',
  '0',
  '3',
  '4 started repaired approved rated',
  '2 allowed takenDown confirmed',
  '5 started repaired returned repaired approved ratedLow',
  '1 forMaintainer refused',
  '0',
  '3 helpWanted givenUp',
  '5 started delayAsked delayGranted repaired approved rated',
  '1 forMaintainer forInformation allowed moved confirmed',
  '2 refused',
  '0',
  '5 started repaired approved ratedLow',
  '3 helpWanted started helped',
  '2 allowed givenUp',
  '0',
  '4 old started repaired confirmed',
  '5 offline started repaired approved rated',
  '1 forUser refused',
  '0',
]
/**
 * 39 and 21 stories make 60, as many as workOrders seeds at first, so that list tells each story
 * once. Inserting one shifts the station and time of those behind it.
 */
const stories = [...open, ...over]

/** Nine orders a day, the last of them yesterday afternoon. */
const perDay = 9
/**
 * Position 0 is yesterday at 17:12, position 8 is 8 * 61 = 488 minutes earlier, at 09:04, and
 * position 9 is 17:12 the day before. Times fall as positions rise, which keeps the list newest
 * first.
 */
function timeOf(at: number) {
  const [days, turn] = [Math.floor(at / perDay) + 1, at % perDay]
  return Date.parse(`${dayText(now() - days * day)}T17:12:00`) - turn * 61 * minute
}

function tell(at: number): DeviceWorkOrder {
  const [kind, ...words] = stories[at % stories.length]!.split(' ')
  const type = Number(kind) as OrderType
  const isOffline = words.includes('offline')
  // A device that is still silent, or one that has come back meanwhile.
  const silent = words.length === 1 ? devices.find(({ offline }) => offline)! : stationAt(0)
  // Story 10, `2 for forUser`, takes the station of position 11, where `5 started goingOffline`
  // follows.
  const station = isOffline ? silent : stationAt(words.includes('for') ? at + 1 : at)
  let time = timeOf(at)
  const [state, subState] = beginnings[type]!
  // newOrder refuses 监测异常 as a type, so an anomaly goes in as 设备故障. The running number is 9 for
  // the latest order of a day and 1 for the earliest, so it rises with the time.
  const order = newOrder(
    {
      type: type === 4 ? '设备故障' : typeNames[type],
      state,
      subState,
      imei: station.imei,
      content: isOffline ? offlineForm(station, time) : formOf(type, station, time, at),
    },
    perDay - (at % perDay),
    timeText(time),
  )
  if (isOffline) order.type = '设备离线'
  // Has to come before the first photograph call, which chooses the kinds of photo by
  // order.reportType.
  if (words.includes('old')) Object.assign(order, { reportType: 4, reportTag: '', type: '监测异常' })
  // A move without further words still waits in 待运维单位复核, where carryOnMove plans it later.
  if (type === 1 && words.length) order.content.json = movePlan(order.imei, order.content.destination)

  const photograph = (moment?: string) => {
    for (const { imgType, bizType } of photoKinds[order.reportType]) {
      if (imgType === moment) addPhotos(order.orderSeq, bizType, 1 + (at % 2))
    }
  }
  if (!isOffline) photograph('report')
  if (type !== 1 && type !== 3)
    addRemark(order.workNo, order.content.reportPerson ?? '曾慧', '工单上报', timeText(time))
  // The time runs on from event to event: story 3, `5 started repaired`, is reported at 14:09,
  // started at 14:56 and repaired at 15:43.
  for (const event of words.map(eventCalled)) {
    if (!event) continue
    time += 47 * minute
    happen(order, event, timeText(time))
    photograph(event.photos)
    // Has to follow happen, whose moveOn would overwrite the delay's own workFlowState with 待审核.
    if (event.photos === 'delay') askForDelay(order, time)
  }
  return order
}

function happen(
  order: DeviceWorkOrder,
  { to: [state, subState], by = 'fengongsi', says = [], content, photos }: Event,
  time: string,
) {
  const { name, phone } = findAccount(by)!
  const handling = photos === 'handle' && { handleDate: time, handlePerson: name, handlePersonPhone: phone }
  // finishiTime is set for 已完成 but not for 已取消. An order that begins as done gets none here, since
  // happen runs for events only.
  moveOn(order, state, subState, { ...content, ...handling, ...(state === '已完成' && { finishiTime: time }) })
  for (const text of says) addRemark(order.workNo, name, text, time)
}

function askForDelay(order: DeviceWorkOrder, time: number) {
  const delay = {
    delayReason: '设备采购',
    delayDescription: '探头缺货，三天后到货',
    delayDate: timeText(time + 3 * day),
  }
  Object.assign(order, delay, { workFlowState: '延期待审核' })
}

/** The orders from one number to another, counted from yesterday back, with their photos and what was said about them. */
export function seededOrders(from: number, to: number): DeviceWorkOrder[] {
  // `place` counts from 0 within the range, so `from` is added to reach the right story. A `to`
  // that is not above `from` gives an empty list.
  const orders = Array.from({ length: to - from }, (_, place) => tell(from + place))
  for (const [place, order] of orders.entries()) {
    // The spaces keep forUser and its like from matching. The link waits until here because tell
    // has not built the next order yet; where the range ends on such a story, _relate is
    // undefined.
    if (stories[(from + place) % stories.length]!.includes(' for ')) order.content._relate = orders[place + 1]?.orderSeq
  }
  return orders
}
