/*
 * Serves the facilities and areas of dredging orders: the plan for a picked range, the order at a
 * tapped spot, and the logs of changes to a range. The planned lines and points stay untouched on
 * the order; changes are kept as logs and merged when the present range is asked for.
 */
import { withAdded, without } from '../../../src/areas/appIndex/appClearDredge/picking/selection'
import type { QsAreaEditLog } from '../../../src/areas/appIndex/appClearDredge/records'
import { inside } from '../../city/queries'
import { distance, readArea } from '../../city/shapes'
import { Refusal, takes, type Handlers } from '../../handler'
import { newId } from '../../state'
import { extentOfRange, rangeOf } from './facilities'
import { allOrders, checkTurn, orderOf, planFor, type Order } from './orders'
import { rowOf } from './orderServices'

/** From the acceptance on, an order's range is its plan as the crew has changed it. */
function presentRange({ record, lines, points, areaLogs }: Order) {
  // Before these statuses, or without a log of the dredging itself, the stored plan is answered
  // unchanged.
  const log = [6, 61, 7, 8, 9].includes(record.statue) && areaLogs.find(({ statusText }) => statusText === '清疏过程')
  if (!log) return { lines, points }
  // Deletions are applied to the list that already holds the additions, so they also reach
  // facilities the crew added.
  return {
    lines: without(withAdded(lines, log.lstAddLine ?? []), log.lstDeleteLine ?? []),
    points: without(withAdded(points, log.lstAddPoint ?? []), log.lstDeletePoint ?? []),
  }
}

export const rangeServices: Handlers = {
  '/vrek/qsPartionManager/getWktByFacility': takes.json(({ params: { lines, points = [] } }) => {
    if (!lines?.length) throw new Refusal('请先选择管线')
    return planFor({ lines, points })
  }),

  '/vrek/qsPartionManager/getQsPartionRlt': takes.get(({ params }) => {
    const { partionWkt, roadStartName, roadEndName } = orderOf(params.reportId).record
    return { wkt: partionWkt, startName: roadStartName, endName: roadEndName }
  }),

  '/vrek/qsPartionManager/findQsProblemByXY': takes.json(({ user, params: { x, y, bufferDistance, reportIds } }) => {
    // The first order in the list that matches wins, and just those named in the request are
    // considered.
    const found = allOrders().find((order) => {
      const { center } = extentOfRange(order)
      // A tap counts when it is near the order's centre or inside its area. A buffer of 20 accepts
      // up to 30 from the centre.
      const isAtMark = distance({ x, y }, [[center.x, center.y]]) <= bufferDistance * 1.5
      return (
        reportIds?.includes(order.record.id) &&
        (isAtMark || readArea(order.record.partionWkt ?? '')?.contains({ x, y }))
      )
    })
    // A tap that hits nothing gets an empty object, not a refusal.
    return found ? rowOf(found, user) : {}
  }),

  '/vrek/qsProblem/qsPointLineById': takes.get(({ params }) => presentRange(orderOf(params.reportId))),
  '/vrek/qsProblem/queryMaintFacilityInfo': takes.form(({ params }) => rangeOf(inside(params.wkt ?? ''))),

  '/vrek/qsAreaEditLog/getQsSdeLogByEditType': takes.get(({ params }) => {
    // Answers the plan as stored, without the crew's changes.
    const { lines, points } = orderOf(params.reportId)
    return { lines, points }
  }),

  '/vrek/qsAreaEditLog/getQsAreaEditLogByReportId': takes.get(({ params }) => orderOf(params.reportId).areaLogs),

  '/vrek/qsAreaEditLog/save': takes.json(({ user, params }) => {
    // The crew's log can be saved at status 3 by those who work on the order; a log with another
    // text at status 6 by its verifiers.
    const order = checkTurn(orderOf(params.reportId), user, params.statusText === '清疏过程' ? 3 : 6)
    const others = order.areaLogs.filter(({ statusText }) => statusText !== params.statusText)
    // The new log takes the place of the one with the same text and keeps its id if one was sent.
    order.areaLogs = [...others, { ...(params as QsAreaEditLog), id: params.id || newId() }]
  }),
}
