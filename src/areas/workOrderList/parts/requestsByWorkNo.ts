import { nowAs } from '@/components/form/dates'
import { withSeconds } from '@/components/form/formRows'
import { deviceIotFacade } from '@/net/deviceIotFacade'
import type { OrderType } from '@/net/deviceIotService'
import type { Id } from '@/net/serviceTable'
import { userStore } from '@/session/userStore'
import { reviewStep } from '../vocabulary'

/**
 * What both work flows ask of the services that know an order by its `workNo`, in the name of the signed-in user.
 * The server decides what becomes of the order.
 */

interface Named {
  reportType?: OrderType
  workNo: Id
}

export const userId = () => userStore.getUserInfo()?.id ?? ''
export const userRoles = () => userStore.getUserRoles().map(({ codeId }) => codeId)

export const answerHelp = ({ workNo }: Named, action: boolean) =>
  deviceIotFacade.processAssistApply({ workNo, action, handlePersonId: userId() })

/** With the time as it was picked, or none. */
export const completeHelp = ({ workNo }: Named, given: { handleDate: string; handleDescription: string }) =>
  deviceIotFacade.processCompletedAssistApply({
    workNo,
    handlePersonId: userId(),
    handleDate: withSeconds(given.handleDate),
    handleDescription: given.handleDescription,
  })

export const startAnomaly = ({ workNo }: Named) =>
  deviceIotFacade.startProcessDataError({ workNo, handlePersonId: userId() })

/** Anomalies and faults. */
export function reviewError({ reportType, workNo }: Named, action: boolean) {
  const review = reportType === 4 ? deviceIotFacade.dataErrorReview : deviceIotFacade.deviceErrorReview
  return review({ workNo, action, reviewDate: nowAs('second'), userId: userId(), step: reviewStep(userRoles()) })
}

export function answerDelay({ reportType, workNo }: Named, action: boolean) {
  const answer = reportType === 4 ? deviceIotFacade.reviewDataErrorDelay : deviceIotFacade.reviewDeviceErrorDelay
  return answer({ workNo, action, delayReviewPersonID: userId() })
}
