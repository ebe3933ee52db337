/*
 * Answers the repair order calls of the app: dictionaries, wells near a point, lists with their
 * counts, and the moves of an order. Lists first narrow the orders to what the user may see, then
 * filter and page them, and turn them into rows for that user. The moves are passed to moves.ts
 * with the caller as the mover, and the rights are checked there.
 */
import type { Account } from '../../accounts'
import { placeIn } from '../../city/places'
import { near } from '../../city/queries'
import { Refusal, takes, type Call, type Handlers } from '../../handler'
import { pageOf } from '../../paging'
import { holds } from './accounts'
import { batchCodes, coverRepairDict, dictList, projects } from './dictionary'
import { audit, crewsFor, dispatch, dispose, finish, orderOf, save } from './moves'
import { clustersIn } from './onMap'
import { isOutsourced, isPending, orders, rowOf, type StoredOrder } from './orders'
import { areaAt, hasCover, wellOf } from './wells'

/**
 * A filter that is missing or empty fits everything. Comparing as text lets '0', the accepted
 * state, work as a filter.
 */
const fits = (wanted: unknown, value: unknown) => !wanted || String(wanted) === String(value)

/** Contractors see their own orders, and only dispatchers see drafts. */
const visibleTo = (user: Account, belongProject: unknown) =>
  orders.value.filter(
    (order) =>
      fits(belongProject, order.belongProject) &&
      (!user.external || isOutsourced(order)) &&
      (order.status !== '2' || holds(user, 'dispatcher')),
  )

/**
 * An order the user has moved before counts as pending, not processed, once it waits for them
 * again.
 */
const isProcessed = (order: StoredOrder, user: Account) => order.movers.includes(user.id) && !isPending(order, user)

function list({ user, params }: Call) {
  // 1 gives the pending tab and 2 the processed one. Any other value, or none, gives all orders.
  const inTab = { 1: isPending, 2: isProcessed }[Number(params.isPending)] ?? (() => true)
  // A patrol record names its order whatever project that belongs to.
  const found = visibleTo(user, params.cuuid ? '' : params.belongProject).filter(
    (order) =>
      inTab(order, user) &&
      (['cuuid', 'orderType', 'dispatchWay', 'status'] as const).every((field) => fits(params[field], order[field])) &&
      (params.areaField !== 'company' || fits(params.areas, order.company)) &&
      [order.id, order.wellCuuid, order.address].join(' ').includes(params.keyword ?? ''),
  )
  // Taken from everything found and not from the page, so the choices offered cover the later
  // pages too.
  const distinct = (field: 'company' | 'status') => [...new Set(found.map((order) => order[field]))].join(',')
  const page = pageOf(found, params)
  return {
    ...page,
    records: page.records.map((order) => rowOf(order, user)),
    selDistinct: Number(params.isSelDistinct)
      ? { company: distinct('company'), status: distinct('status') }
      : undefined,
  }
}

/**
 * Two addresses share one move, and each refuses the orders of the other's way of dispatch before
 * the state is looked at.
 */
const disposal = (outsourced: boolean) =>
  takes.form(({ user, params }) => {
    if (isOutsourced(orderOf(params.id)) !== outsourced) throw new Refusal('派单方式不符')
    dispose(params, { user })
  })

export const orderServices: Handlers = {
  '/vrek/coverRepairDict/getCoverRepairDict': takes.get(coverRepairDict),
  '/vrek/coverRepairDict/getDictRltByProject': takes.get(({ params }) => {
    // Only an unknown project is refused; the known ones share one dictionary.
    if (!projects().some(({ code }) => code === params.belongProject)) throw new Refusal('所属项目不存在')
    return { dictList }
  }),
  '/vrek/coverRepairBatchNo/getBatchNoList': takes.get(() => batchCodes),
  '/vrek/coverRepairDict/coverRepairAggregation': takes.form(({ params }) => ({
    aggregationList: clustersIn(params.webExtent, Number(params.clusterRatio), Number(params.clusterMinCount)),
  })),

  '/vrek/coverRepair/getWellInfoByXY': takes.get(({ params }) =>
    near(placeIn(params), Number(params.bufferDistance), params).filter(hasCover).map(wellOf),
  ),
  '/vrek/coverRepair/getAreaByXY': takes.get(({ params }) => areaAt(placeIn(params))),
  '/vrek/coverRepair/getWellCoverOrders': takes.get(({ user, params }) =>
    orders.value.filter(({ wellCuuid }) => wellCuuid === params.wellCuuid).map((order) => rowOf(order, user)),
  ),
  '/vrek/coverRepair/wellLastTimeReport': takes.get(({ user, params }) => {
    const order = orderOf(params.id)
    // Saved orders are put in front with rising ids, so the first match with a lower id is the one
    // just before.
    const last = orders.value.find(({ id, wellCuuid }) => wellCuuid === order.wellCuuid && id < order.id)
    // For a well's first order there is none, and the answer is undefined.
    return last && { id: last.id, repairTime: last.repairTime, statusStr: rowOf(last, user).statusStr }
  }),

  '/vrek/coverRepair/coverRepairList': takes.get(list),
  '/vrek/coverRepair/appCoverRepairListStat': takes.get(({ user, params }) => {
    // The counts leave out the list's other filters, such as keyword and state.
    const all = visibleTo(user, params.belongProject)
    const count = (test: (order: StoredOrder, user: Account) => boolean) =>
      all.filter((order) => test(order, user)).length
    // Pending and processed never overlap, but need not add up to all: an order may neither wait
    // for the user nor have been moved by them.
    return {
      pendingOrder: count(isPending),
      processedOrder: count(isProcessed),
      allOrder: all.length,
      planOrder: count(({ orderType }) => orderType === '1'),
      emergencyOrder: count(({ orderType }) => orderType === '2'),
    }
  }),

  '/vrek/coverRepair/save': takes.form(({ user, params }) => rowOf(save(params, { user }), user)),
  '/vrek/coverRepair/orderAudit': takes.form(({ user, params }) => audit(params, { user })),
  '/vrek/coverRepair/getDispatchUserList': takes.get(({ params }) =>
    crewsFor(params.id).map(({ id, name }) => ({ id, name })),
  ),
  '/vrek/coverRepair/dispatchUser': takes.get(({ user, params }) => dispatch(params, { user })),
  '/vrek/coverRepair/wwzzDisposeOrder': disposal(true),
  '/vrek/coverRepair/disposeOrder': disposal(false),
  '/vrek/coverRepair/saveAcceptanceData': takes.form(({ user, params }) => finish(params, { user })),
}
