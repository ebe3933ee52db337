/*
 * Makes sample work orders by replaying stories, each a type digit followed by words. tell creates
 * the order in the first state of its type and walks through the words: those found in events move
 * it on and advance its time, the others only influence how it is set up. seededOrders calls tell
 * for the positions from 0 up to the count and links orders afterwards, when their neighbours
 * exist. Dates are taken from the machine's clock, so a position gives another date on another
 * day.
 */
import type { DeviceWorkOrder, OrderState, OrderSubState } from '../../src/net/deviceIotService'
import { photoKinds, typeNames } from '../../src/workOrderList/vocabulary'
import { findAccount } from '../accounts'
import { devices } from '../city/stations'
import { dayText, timeText } from '../clock'
import { addPhotos } from './orderPhotos'
import { formOf, offlineForm, repair, stationAt } from './orderForms'
import { addRemark } from './orderTrail'
import { movePlan, moveOn, newOrder } from './workOrderRecord'

/**
 * Milliseconds, the unit of Date.now() and Date.parse(), with which these are added and subtracted
 * below.
 */
const minute = 60_000
const day = 24 * 60 * minute

/** Something that happened to an order: who did it, what the trail says, and what it left behind. */
interface Event {
  /**
   * moveOn checks both words and throws a Refusal for one it does not know, so a misspelt stage
   * stops the seeding.
   */
  to: [OrderState, OrderSubState]
  by?: string
  says?: string[]
  content?: DeviceWorkOrder['content']
  /**
   * Compared with imgType in photoKinds. `handle` also makes happen note who handled the order and
   * when.
   */
  photos?: 'delay' | 'handle'
}

const onTheWay: [OrderState, OrderSubState] = ['处理中', '待运维单位处理']
const done: [OrderState, OrderSubState] = ['已完成', '已完成']
const cancelled: [OrderState, OrderSubState] = ['已取消', '已取消']

/**
 * An entry without `by` is carried out by the fengongsi account. That shows only where a name is
 * written down, as with helped, whose handlePerson becomes that account's name.
 */
const events = {
  late: { to: ['已逾期', '待运维单位处理'] },
  started: { to: onTheWay, by: 'yunwei', says: ['开始处理'] },
  repaired: { to: ['待审核', '待用户审核'], by: 'yunwei', says: ['处理完成'], photos: 'handle', content: repair },
  approved: { to: ['待审核', '待评分'] },
  returned: { to: onTheWay, by: 'fengongsi', says: ['审核意见: 照片看不清探头，请补拍'] },
  rated: { to: done, by: 'fengongsi', says: ['已完成'], content: { score: 5, mark1: '', mark2: '' } },
  ratedLow: {
    ...{ to: done, by: 'fengongsi', says: ['已完成'] },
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
  helpWanted: { to: ['未处理', '待运维单位处理'] },
  helped: { to: done, photos: 'handle', content: { handleDescription: '已派人协助开井' } },
} satisfies Record<string, Event>

/**
 * The type of an order and what has happened to it since. 4 is an anomaly, which is stored as a fault; `old` ones were
 * not yet. What is raised `for` the next order wants that one's device taken down.
 */
const open = [
  ...['5', '4', '1', '5 started repaired', '2', '5 offline', '4 started', '5 started delayAsked', '5 offline started'],
  ...['5 started repaired approved', '2 for forUser', '5 started goingOffline', '1 forMaintainer', '0', '5 late'],
  ...['4 started repaired', '5 started repaired returned', '1 forMaintainer forInformation', '2 allowed', '0'],
  ...['1 forMaintainer forInformation allowed', '5 started', '4', '5 offline started repaired', '2 allowed takenDown'],
  ...['1 forMaintainer forInformation allowed moved', '3 helpWanted started', '5 started repaired forInformation'],
  ...['4 old', '5', '1 forUser', '2 userTurn', '4 old started repaired', '5 started repaired forMaintainer', '0'],
  ...['1 informationTurn', '4 late', '2 for forUser forInformation', '4 started goingOffline'],
]
/**
 * Words may repeat: in the story with returned, repaired runs twice, and the handleDate of the
 * second time replaces the first.
 */
const over = [
  ...['5 started repaired approved rated', '0', '3', '4 started repaired approved rated', '2 allowed takenDown confirmed'],
  ...['5 started repaired returned repaired approved ratedLow', '1 forMaintainer refused', '0', '3 helpWanted givenUp'],
  ...['5 started delayAsked delayGranted repaired approved rated', '1 forMaintainer forInformation allowed moved confirmed'],
  ...['2 refused', '0', '5 started repaired approved ratedLow', '3 helpWanted started helped', '2 allowed givenUp', '0'],
  ...['4 old started repaired confirmed', '5 offline started repaired approved rated', '1 forUser refused', '0'],
]
/**
 * Positions beyond the 60 stories start over, so position 60 tells `5` again, on an earlier day.
 */
const stories = [...open, ...over]

/** Nine orders a day, the last of them yesterday afternoon. */
const perDay = 9
/**
 * Position 13 gives days 2 and turn 4: two days ago, 4 * 61 = 244 minutes before 17:12, which is
 * 13:08. Without an offset in the text, Date.parse reads it as local time.
 */
function timeOf(at: number) {
  const [days, turn] = [Math.floor(at / perDay) + 1, at % perDay]
  return Date.parse(`${dayText(Date.now() - days * day)}T17:12:00`) - turn * 61 * minute
}

function tell(at: number): DeviceWorkOrder {
  const [kind, ...words] = stories[at % stories.length]!.split(' ')
  const type = Number(kind) as 0 | 1 | 2 | 3 | 4 | 5
  // Whole words are compared, so forUser and forInformation do not count as `for`.
  const [isOffline, isFor] = ['offline', 'for'].map((word) => words.includes(word))
  // A device that is still silent, or one that has come back meanwhile.
  const silent = words.length === 1 ? devices.find(({ offline }) => offline)! : stationAt(0)
  // `2 for forUser forInformation` at 37 takes the station of position 38, where `4 started
  // goingOffline` follows.
  const station = isOffline ? silent : stationAt(isFor ? at + 1 : at)
  let time = timeOf(at)
  // Types 4 and 5 have no entry and give undefined, which the next line replaces with the stage of
  // a fresh report. The cast only satisfies the type of the index.
  const raised = { 0: done, 1: ['待审核', '待运维单位复核'], 2: ['待审核', '待信息部审核'], 3: done }[type as 0]
  const [state, subState] = raised ?? ['未处理', '待运维单位处理']
  // The number counts against the position: 13 gives 9 - 4 = 5, the fifth order of its day, since
  // the earliest has turn 8 and number 1.
  const order = newOrder(
    {
      ...{ type: type === 4 ? '设备故障' : typeNames[type], state, subState, imei: station.imei },
      content: isOffline ? offlineForm(station, time) : formOf(type, station, time, at),
    },
    perDay - (at % perDay),
    timeText(time),
  )
  // newOrder has already worked out reportType from the name of the type, so the new name leaves
  // that number as it was.
  if (isOffline) order.type = '设备离线'
  if (words.includes('old')) Object.assign(order, { reportType: 4, reportTag: '', type: '监测异常' })

  // Has to be read after `old` has set reportType to 4, as the number selects the kinds of photo.
  const kinds = photoKinds[order.reportType]
  const photograph = (moment: string) => {
    for (const { imgType, bizType } of kinds) if (imgType === moment) addPhotos(order.orderSeq, bizType, 1 + (at % 2))
  }
  if (!isOffline) photograph('report')
  if (![1, 3].includes(type)) addRemark(order.workNo, isOffline ? '系统' : '曾慧', '工单上报', timeText(time))
  // Drops the words that only set the order up, such as offline and old. The rest run in the order
  // of the story, 47 minutes apart.
  for (const word of words.filter((name) => name in events)) {
    time += 47 * minute
    happen(order, events[word as keyof typeof events], timeText(time))
    // Has to follow happen, because moveOn writes 待审核 into workFlowState, where the delay puts its
    // own word.
    if (word === 'delayAsked') askForDelay(order, time)
    // The plan is written once forMaintainer is reached, with the destination from content as its
    // position. Moves without that word, such as `1` and `1 forUser`, get none here.
    if (word === 'forMaintainer' && type === 1) order.content.json = movePlan(order.imei, order.content.destination)
    const { photos } = events[word as keyof typeof events] as Event
    if (photos) photograph(photos)
  }
  return order
}

function happen(order: DeviceWorkOrder, { to: [state, subState], by = 'fengongsi', says = [], content, photos }: Event, time: string) {
  const { name, phone } = findAccount(by)!
  const handling = photos === 'handle' && { handleDate: time, handlePerson: name, handlePersonPhone: phone }
  // moveOn writes _subState after these changes, so nothing in content can override the sub-state
  // of the event. finishiTime is added for 已完成 but not for a cancelled order.
  moveOn(order, state, subState, { ...content, ...handling, ...(state === '已完成' && { finishiTime: time }) })
  for (const text of says) addRemark(order.workNo, name, text, time)
}

/**
 * order.state keeps the number of 待审核 and only workFlowState tells of the delay. The next event,
 * such as delayGranted, replaces that word, while the three delay fields stay on the order.
 */
function askForDelay(order: DeviceWorkOrder, time: number) {
  const delay = { delayReason: '设备采购', delayDescription: '探头缺货，三天后到货', delayDate: timeText(time + 3 * day) }
  Object.assign(order, delay, { workFlowState: '延期待审核' })
}

/** A working week, or as many orders as wanted, with their photos and what was said about them. */
export function seededOrders(count: number): DeviceWorkOrder[] {
  const orders = Array.from({ length: count }, (_, at) => tell(at))
  for (const [at, order] of orders.entries()) {
    // With a count of 11 the list ends on story 10, `2 for forUser`; there is no next order then,
    // and _relate is undefined.
    if (stories[at % stories.length]!.includes(' for ')) order.content._relate = orders[at + 1]?.orderSeq
  }
  return orders
}
