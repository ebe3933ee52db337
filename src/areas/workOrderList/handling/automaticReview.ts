import { nowAs } from '@/components/form/dates'
import deployment from '@settings'
import dayjs from 'dayjs'
import { deviceIotFacade } from '@/net/deviceIotFacade'
import type { HandlingRecord } from '@/net/deviceIotService'
import type { Id } from '@/net/serviceTable'
import { takeStep, type Step } from '@/net/steps'
import { behindMask } from '@/shell/loadingMask'
import { wait } from '@/shell/wait'
import { askOrder } from '../parts/askOrder'
import type { HandledOrder } from './fileHandling'

/** Some repairs need nobody's look: the app approves them in the name of an account that the deployment has for it. */

/** Step 1 is the branch's approval, after which a fault waits for its rating. Step 2 is the administrator's. */
export const approval = (
  { workNo, orderData }: HandledOrder,
  step: 1 | 2,
  reviewDate = nowAs('second'),
): Step<unknown> => ({
  run: () =>
    deviceIotFacade.deviceErrorReview({ workNo, action: true, reviewDate, userId: deployment.autoReviewUserId, step }),
  async find() {
    const order = step === 1 && orderData?.orderSeq ? await askOrder(orderData) : undefined
    return order?.content._subState === '待评分' ? order : undefined
  },
})

const say = (workNo: Id, description: string) =>
  deviceIotFacade.addWorkFlowComment({ workNo, description, commentatorId: deployment.autoReviewUserId })

/** Faults that the device itself shows to be mended. */
const selfEvident = ['电池故障', '通讯卡故障', '信号强度问题']

export const approvesByReason = ({ reportType }: HandledOrder, { reason }: HandlingRecord) =>
  Boolean(deployment.autoReviewUserId) && reportType === 5 && selfEvident.includes(reason)

/** The server had raised the order because the device was silent. */
export const approvesByReturn = ({ reportType, orderData }: HandledOrder) =>
  Boolean(deployment.autoReviewUserId) && reportType === 5 && orderData?.type === '设备离线'

/** Whether the device has sent all its readings since, one every five minutes, up to the last full hour. */
export async function checkIfDataComplete({ imei, reportDate }: NonNullable<HandledOrder['orderData']>) {
  const [start, end] = [dayjs(reportDate).startOf('hour'), dayjs().startOf('hour')]
  const readings = await deviceIotFacade.getHistoricalDataByMonitor({
    itemId: `${imei}_urbanWaterLine`,
    dateStart: start.format('YYYY-MM-DD HH:00:00'),
    dateEnd: end.format('YYYY-MM-DD HH:00:00'),
  })
  return readings?.length > 0 && readings.length === end.diff(start, 'minutes') / 5
}

/**
 * Approves the order of a device that came back by itself, also on behalf of the administrator when no reading is
 * missing. Runs beside whatever the user does, and ends quietly where something fails. The app stays covered until
 * the readings are known.
 */
export async function reviewReturn(order: HandledOrder) {
  const { workNo, orderData = {} } = order
  const handled = nowAs('second')
  try {
    const isComplete = await behindMask(async () => {
      await wait(2500)
      await takeStep(approval(order, 1, handled))
      await say(workNo, '设备自动上线，分公司自动通过审核')
      return checkIfDataComplete(orderData)
    })
    if (!isComplete) return
    await takeStep(approval(order, 2))
    await say(workNo, '设备自动上线，数据已全部补全，管理员自动通过审核')
  } catch (error) {
    console.error('[失败]自动审核', error)
  }
}
