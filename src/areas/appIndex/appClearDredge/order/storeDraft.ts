import { sameCode } from '@/components/form/options'
import { changed, createSteps, tooLate } from '@/net/steps'
import type { Id } from '@/net/serviceTable'
import { taskLink } from '@/session/taskLink'
import { clearDredgeService, type OrderDraft } from '../clearDredgeService'
import { clearDredgeStore } from '../clearDredgeStore'
import type { OpenOrder } from './openOrder'
import { draftOf } from './requests'
import { isPlanned } from './status'
import { listOrders } from './storedOrder'

/**
 * Looks for an order whose creation was not answered. Orders bear no time: it is the one of this road and range that was
 * not there when the list was last shown.
 */
async function findCreated({ roadName, qsPartionWkt }: OrderDraft) {
  const known = clearDredgeStore.getOrderList().knownIds()
  if (!known) return undefined
  return (await listOrders()).find(
    (order) =>
      !known.some((id) => sameCode(id, order.id)) && order.roadName === roadName && order.partionWkt === qsPartionWkt,
  )
}

/** Saves or submits an order that is not under way yet. It is stored once, however often it is sent. */
export function createDraftStore(order: OpenOrder) {
  const steps = createSteps()

  function findStored(draft: OrderDraft) {
    if (order.id === undefined) return () => findCreated(draft)
    const { id } = order
    // To save a stored draft twice does no harm.
    if (draft.status === '-11') return undefined
    return changed(
      order.detail.data,
      () => clearDredgeService.getOrderDetailAction({ id }),
      ({ statue }) => Number(statue) === -1 || isPlanned({ statue: Number(statue) }),
    )
  }

  /** A submitted order counts for the patrol that runs, once. */
  const count = (bizId?: Id) =>
    steps.take('count', async () => {
      if (bizId !== undefined) void taskLink.connectPatrolTask({ bizType: '管内淤积', bizId })
    })

  return async function store(submits: boolean) {
    await order.storePhotos()
    const draft = draftOf(order.info, submits)
    let show = () => {}
    async function save(id?: Id) {
      const saved = await order.store((present) =>
        clearDredgeService.createQsOrder({ ...draftOf(present, submits), id }),
      )
      show = saved.show
      return { id: saved.result?.id ?? id, submits }
    }
    const find = findStored(draft)
    const stored = await steps.take('order', {
      run: () => save(order.id),
      find: find && (() => find().then((found) => found && { id: found.id, submits })),
      entered: draft,
      async update(earlier) {
        if (!earlier.submits) return save(earlier.id)
        await count(earlier.id)
        return tooLate()
      },
    })
    if (submits) await count(stored.id)
    // A draft stays open, and what is done with it next is a step of its own.
    else steps.reset()
    return { show: () => show() }
  }
}
