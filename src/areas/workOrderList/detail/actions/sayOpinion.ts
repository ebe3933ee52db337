import { deviceIotFacade } from '@/net/deviceIotFacade'
import type { DeviceWorkOrder } from '@/net/deviceIotService'
import type { KeptStep } from '@/net/steps'
import { opinionText } from '../../parts/useOrderSteps'

/** Adds what somebody thinks of an order to its trail, by the number that the service of the review knows it by. */
export const sayOpinion = (
  { orderSeq, workNo }: DeviceWorkOrder,
  opinion: string,
  number: 'orderSeq' | 'workNo' = 'orderSeq',
): KeptStep<unknown> => {
  const description = opinionText(opinion)
  return {
    entered: opinion,
    run: () =>
      deviceIotFacade.addWorkFlowComment({ ...(number === 'workNo' ? { workNo } : { orderSeq }), description }),
    async find(since) {
      const trail = await deviceIotFacade.getWorkFlowCommentByWorkNo({ orderSeq, pageSize: 999, pageNumber: 1 })
      return trail.records.find((other) => other.description === description && other.systemTime >= since)
    },
  }
}
