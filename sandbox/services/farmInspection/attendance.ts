/*
 * Keeps the attendance of inspectors: checking in opens a record, track points are added to it,
 * and signing out closes it. A record is open while it has no `signOutTime`, and checking in is
 * refused while one is open, so a user has one at most. The handlers share `attendances.value`.
 */
import type { Account } from '../../accounts'
import { hour, now, timeText } from '../../clock'
import { Refusal, takes, type Handlers } from '../../handler'
import { pageOf } from '../../paging'
import { newId, remember } from '../../state'
import { staff } from './staff'

interface Attendance {
  id: string
  user: string
  checkAddr: string
  checkTime: string
  signOutTime?: string
  track: { x: number; y: number; time: string }[]
}

/** The newest first. */
export const attendances = remember(() =>
  [24, 48, 72].map((ago): Attendance => ({
    id: newId(),
    user: staff.inspector,
    checkAddr: '天河区猎德村',
    checkTime: timeText(now() - ago * hour),
    signOutTime: timeText(now() - (ago - 3) * hour),
    track: [],
  })),
)

const openOf = ({ id }: Account) => attendances.value.find(({ user, signOutTime }) => user === id && !signOutTime)

/**
 * Returns the stored record itself, so callers change it in place. An id that belongs to somebody
 * else or to a closed record is refused alike.
 */
function ownOpen(user: Account, id: unknown) {
  const record = openOf(user)
  if (!record || record.id !== id) throw new Refusal('该巡检不存在或已结束')
  return record
}

/**
 * Leaves the user and the track out of the answers.
 */
const told = ({ id, checkAddr, checkTime, signOutTime }: Attendance) => ({ id, checkAddr, checkTime, signOutTime })

export const attendanceServices: Handlers = {
  '/gwxj/attendance/checkUserIsAttend': takes.get(({ user }) => {
    const record = openOf(user)
    // Spreading `undefined` adds nothing, so without an open record the answer is just `isAttend:
    // false`.
    return { isAttend: Boolean(record), ...(record && told(record)) }
  }),
  '/gwxj/attendance/add': takes.form(({ user, params: { checkAddr } }) => {
    if (!checkAddr) throw new Refusal('缺少打卡地址')
    if (openOf(user)) throw new Refusal('已有未结束的巡检')
    const record = { id: newId(), user: user.id, checkAddr, checkTime: timeText(), track: [] }
    // Put in front to keep the newest first, the order in which the list is paged.
    attendances.value.unshift(record)
    return told(record)
  }),
  '/gwxj/attendance/uploadInspectTrack': takes.form(({ user, params }) => {
    const { maintUserAttendId, x, y, deviceUpLoadTime } = params
    ownOpen(user, maintUserAttendId).track.push({ x: Number(x), y: Number(y), time: deviceUpLoadTime })
  }),
  '/gwxj/attendance/signOut': takes.form(({ user, params }) => {
    ownOpen(user, params.id).signOutTime = timeText()
  }),
  '/gwxj/attendance/listPage': takes.get(({ user, params }) => {
    // Everybody's records are listed unless the parameter is exactly "1".
    const found = attendances.value.filter((record) => params.onlyCurrentUser !== '1' || record.user === user.id)
    return pageOf(found.map(told), params)
  }),
}
