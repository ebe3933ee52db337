import dayjs from 'dayjs'
import { shallowReactive } from 'vue'
import { monitorStatService, type MonitorCheckLog } from '@/net/monitorStatService'
import { onUserChange } from '@/shell/session'

/**
 * Where the user has checked in today. Duties begin anew at midnight, also in an app that stays open: a list of
 * another day counts for nothing, and whoever reads it has the new one loaded.
 */
const nobody = () => ({ account: '', day: '', records: [] as MonitorCheckLog[] })
const list = shallowReactive(nobody())
onUserChange(() => Object.assign(list, nobody()))

const today = () => dayjs().format('YYYY-MM-DD')
const todays = () => (list.day === today() ? list.records : [])

/** The request that is under way. */
let asked = ''

/** For who learns that the list is no longer complete: people have more than one phone. */
export async function renewDayPunches() {
  const { account } = list
  const day = today()
  const request = `${day} ${account}`
  if (!account || asked === request) return
  asked = request
  try {
    const history = await monitorStatService.getMonitorCheckHistory({
      reportTimeStart: day,
      reportTimeEnd: day,
      pageNumber: 1,
      pageSize: 9999,
      loginName: account,
    })
    // Somebody else may have signed in meanwhile, or midnight have passed.
    if (account !== list.account || day !== today()) return
    const stored = history?.records ?? []
    const isNew = ({ checkPoint }: MonitorCheckLog) => !stored.some((record) => record.checkPoint === checkPoint)
    // Who checks in while the answer is on its way has done so.
    dayPunches.setUserPunchCardRecord([...stored, ...todays().filter(isNew)])
  } catch (error) {
    console.log('[失败]获取打卡记录', error)
  } finally {
    if (asked === request) asked = ''
  }
}

/** At each sign-in. Nobody waits for it; as long as it fails, no point counts as done. */
export function loadDayPunches(account: string) {
  list.account = account
  return renewDayPunches()
}

/** What `userStore` offers of it. */
export const dayPunches = {
  getUserPunchCardRecord() {
    if (list.day !== today()) void renewDayPunches()
    return todays()
  },
  /** A list replaces the day's records, a single record joins them. */
  setUserPunchCardRecord(records: MonitorCheckLog | MonitorCheckLog[]) {
    list.records = Array.isArray(records) ? records : [...todays(), records]
    list.day = today()
  },
  getUserHasPunchCard: (point: string) =>
    dayPunches.getUserPunchCardRecord().some(({ checkPoint }) => checkPoint === point),
}
