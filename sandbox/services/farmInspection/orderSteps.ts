/*
 * Holds the work orders and the steps that move them from report through dispatch and handling to
 * audit. Each step changes the order in place, sets its task and notes the user in `actors`. The
 * steps do not check whether they are allowed: callers ask `waitsFor` first. The seeded orders are
 * made by running these same steps, so they have the same form as those made later.
 */
import type { FarmFacility, FarmProblemDetail } from '../../../src/areas/farmInspection/types'
import type { Account } from '../../accounts'
import { dayText, hour, now, timeText } from '../../clock'
import { newId, remember } from '../../state'
import { seedPhotos } from '../common/seedPhotos'
import { categories, problemTypes } from './dictionaries'
import { seededFacilities } from './facilities'
import { accountOf, farmUser, holds, staff } from './staff'

/** "问题上报" is where an order stands that was returned to its reporter, who then handles it himself. */
export type Task = '问题上报' | '问题交办' | '处理上报' | '问题复核'

export interface Order extends Omit<FarmProblemDetail, 'workFlow'> {
  id: string
  workOrderNo: string
  reportDate: string
  reporter: string
  task: Task
  finished: boolean
  /** Whom the task waits for; during an audit, who handled it. Nobody: any dispatcher. */
  assignee?: string
  /** Who has taken a step on it. */
  actors: string[]
}

type Report = Pick<FarmProblemDetail, 'problemImport' | 'onSiteUploadFile'> & { nwxjFacility: FarmFacility }

export function newOrder(user: Account, report: Report, serial: number, time = now()): Order {
  // Padding fills up to three digits, so 7 becomes 007, while 1000 keeps its four.
  const workOrderNo = `NW${dayText(time).replaceAll('-', '')}${String(serial).padStart(3, '0')}`
  const begun = { reportDate: timeText(time), reporter: user.id, actors: [user.id] }
  return { ...report, ...begun, id: newId(), workOrderNo, task: '问题交办', finished: false }
}

export function waitsFor({ task, finished, assignee }: Order, user: Account) {
  if (finished) return false
  // During an audit `assignee` names the handler, so the right to audit decides here instead.
  if (task === '问题复核') return holds(user, 'audit')
  return assignee ? assignee === user.id : holds(user, 'dispatch')
}

export function pass(order: Order, user: Account, next: Account, handleSuggestion: string, time = now()) {
  // The rights of the next user choose the task: a dispatcher has to dispatch again, anybody else
  // has to handle.
  order.task = holds(next, 'dispatch') ? '问题交办' : '处理上报'
  order.assignee = next.id
  order.actors.push(user.id)
  order.dispatchData = {
    nextHandleUserName: next.name,
    dispatchUser: user.name,
    handleSuggestion,
    dispatchDate: timeText(time),
  }
}

export function giveBack(order: Order, user: Account, reason: string) {
  // Clearing `dispatchData` keeps the withdrawn dispatch out of the later handling, which copies
  // the dispatcher and date from it.
  Object.assign(order, {
    task: '问题上报',
    assignee: order.reporter,
    dispatchData: undefined,
    chargeBackReasons: reason,
  })
  order.actors.push(user.id)
  // Marks an order that its reporter handles without a dispatch. `handle` later replaces the whole
  // object, and the mark goes with it.
  order.problemHandleImport = { noDispatchAndHandle: true }
}

export function handle(order: Order, user: Account, handleDescription: string, handlePic: { id: string }[]) {
  // Both stay undefined for an order that was given back or that is handled right at its report.
  const { dispatchUser, dispatchDate } = order.dispatchData ?? {}
  const handleDispatchData = { nextHandleUnit: farmUser(user).unitName, dispatchUser, dispatchDate }
  // The handler stays as assignee, so that a failed audit can send the order back to the same
  // user.
  Object.assign(order, { task: '问题复核', assignee: user.id })
  order.actors.push(user.id)
  order.problemHandleImport = { handleDescription, handlePic, handleDispatchData }
}

export function audit(order: Order, user: Account, passed: boolean, checkComments: string) {
  // `assignee` is left alone on purpose: after a failed audit the task is 处理上报 again and waits for
  // whoever handled it last. A passed order keeps the task 问题复核 and is told apart by `finished`.
  Object.assign(order, { task: passed ? '问题复核' : '处理上报', finished: passed, checkComments })
  order.actors.push(user.id)
}

/** How far the first morning's orders have come, the newest first: reported, dispatched, handled, audited. */
const progress = [1, 1, 2, 3, 1, 2, 3, 4, 4, 4, 4, 4, 4]

/** The newest first. */
export const orders = remember(() => {
  const facilities = seededFacilities()
  const { inspector, dispatcher, handler, auditor } = staff
  const photos = (bizType: string, first: number, count: number) =>
    seedPhotos({ server: 'gwxj', bizId: '', bizType, count, first })

  return progress.map((steps, at) => {
    // The first order lies one interval back and the thirteenth thirteen, which gives the newest
    // first.
    const time = now() - (at + 1) * 70_000_000
    const nwxjFacility = facilities[at % facilities.length]!
    const types = problemTypes[nwxjFacility.facilityType!]!
    const type = types[at % types.length]!
    // Orders 0, 4, 8 and 12 are urgent, the others ordinary.
    const problemImport = {
      emergencyLevel: at % 4 ? '一般' : '紧急',
      problemClassification: type,
      problemCategory: categories[at % 3],
      problemDescription: `巡检时发现${type}，影响设施正常运行。`,
      handleType: '上报问题',
    }
    const report = { nwxjFacility, problemImport, onSiteUploadFile: photos('nwOnSitePic', at, 1 + (at % 3)) }
    // Serials run against the index: the first order gets 13 and the last 1. The next one imported
    // gets 14.
    const order = newOrder(accountOf(inspector), report, progress.length - at, time)
    // All orders are passed to the dispatcher, even those with one step. The conditions below add
    // up: 3 means dispatched and handled, but not yet audited.
    pass(order, accountOf(inspector), accountOf(dispatcher), '请安排人员处理', time)
    if (steps > 1) pass(order, accountOf(dispatcher), accountOf(handler), '请两日内处理完毕', time + hour)
    if (steps > 2) handle(order, accountOf(handler), '已到场修复，设施恢复运行。', photos('nwHandlePic', at + 1, 1))
    if (steps > 3) audit(order, accountOf(auditor), true, '同意办结')
    return order
  })
})
