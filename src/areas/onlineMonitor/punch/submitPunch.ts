import { nowAs } from '@/components/form/dates'
import type { CheckLogAnswer } from '@/net/monitorStat/punches'
import { monitorStatService, type MonitorCheckLog } from '@/net/monitorStatService'
import { failureText, withReason } from '@/net/requestLayer'
import { takeStep } from '@/net/steps'
import { toast } from '@/shell/dialogs'
import { useSend } from '@/net/useSend'
import { renewDayPunches } from '@/session/dayPunches'
import { userStore } from '@/session/userStore'
import { recordOf, type PunchPoint, type PunchResult } from './punchRules'

/** The user's check-in of today at the point of this name. Templates that ask follow every new one. */
export const punchToday = (name: string) =>
  userStore.getUserPunchCardRecord().find(({ checkPoint }) => checkPoint === name)

/** The check-in as the server has stored it since then. Another phone's may be older, or have another outcome. */
async function findPunch({ checkPoint, checkStatus }: MonitorCheckLog, since: string) {
  const history = await monitorStatService.getMonitorCheckHistory({
    reportTimeStart: since.slice(0, 10),
    reportTimeEnd: nowAs('date'),
    pageNumber: 1,
    pageSize: 9999,
    loginName: userStore.getUserInfo()?.loginName ?? '',
  })
  return history?.records?.find(
    (other) => other.checkPoint === checkPoint && other.checkStatus === checkStatus && other.reportTime! >= since,
  )
}

const send = useSend()

/**
 * Checks in at a point, once a day, under the app's loading mask. The user is told how it ended. Answers whether
 * it is stored: only then should the dialog close, since its text would have to be typed again.
 */
export async function submitPunch(point: PunchPoint, result: PunchResult): Promise<boolean> {
  if (userStore.getUserHasPunchCard(point.checkPoint)) {
    void toast('您已打卡，请勿重复操作！', { icon: 'warning' })
    return false
  }
  const record = recordOf(point, result)
  const store = () =>
    takeStep<CheckLogAnswer>({
      run: () => monitorStatService.submitMonitorCheckLog(record),
      find: (since) => findPunch(record, since),
    })
  const sent = await send(store, { failed: withReason('打卡失败') })
  if (sent) {
    const { success, msg, ...stored } = sent.result
    if (success || stored.id) {
      userStore.setUserPunchCardRecord({ ...record, ...stored })
      void toast('打卡成功', { icon: 'success' })
      return true
    }
    void toast(failureText(msg, '打卡失败，请稍后再试'), { icon: 'error' })
  }
  // Perhaps it was done from another phone, or only the answer was lost.
  void renewDayPunches()
  return false
}
