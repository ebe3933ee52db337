/*
 * Gathers the request handlers for work orders with what the desk shows and can do. `deskState`
 * reads the waiting moves afresh at each call and cuts them down to five fields, among them the
 * `orderSeq` that `carryOnMove` takes back.
 */
import type { Area } from '../../area'
import './accounts'
import { legacyOrderServices } from './legacyOrders'
import { orderCommentServices } from './orderComments'
import { orderStepServices } from './orderSteps'
import { carryOnMove, waitingMoves, workOrderServices } from './workOrders'

export const workOrderList = {
  handlers: [legacyOrderServices, orderCommentServices, orderStepServices, workOrderServices],
  deskState: () => ({
    waitingMoves: waitingMoves().map(
      ({ orderSeq, reportDate, facilityName, content: { applyPerson, destination } }) => ({
        orderSeq,
        reportDate,
        facilityName,
        applyPerson,
        destination,
      }),
    ),
  }),
  deskActions: { carryOnMove: ({ orderSeq }) => void carryOnMove(orderSeq) },
} satisfies Area
