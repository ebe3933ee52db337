import type { EcMessage, EcNotice, EcSocketMessage, NoticeType } from '../../../src/net/emergencyService'
import { timeText } from '../../clock'
import { Refusal, takes, type Handlers } from '../../handler'
import { socketService } from '../../sockets'
import { remember } from '../../state'

/** Every message, once for each addressee. */
export const notices = remember<(EcNotice & { userId: number })[]>(() => [])

export const emergencySocket = socketService('/webSocketH5ReserveStart')

/** These are found in the notice centre alone. */
const storedOnly: NoticeType[] = ['arrive', 'extra', 'leadExtra', 'free']

export function storeNotice(userId: number, message: EcMessage, createTime = timeText()): number {
  const id = 9001 + notices.value.length
  notices.value.push({ ...message, id, userId, createTime, state: 0 })
  return id
}

/** Stores a message for its addressees, and sends it to every phone that listens: each picks out its own. */
export function tell(userIds: number[], message: EcMessage) {
  const item: EcSocketMessage = { ...message, userIds, webSocketInfoIds: userIds.map((id) => storeNotice(id, message)) }
  if (storedOnly.includes(message.type)) return
  for (const listener of emergencySocket.listeners()) listener.send([item])
}

/** The report answers them, from whichever screen it was sent. */
export function closeArrivalNotices(userId: number) {
  const asked = notices.value.filter((notice) => notice.userId === userId && notice.type === 'arrive')
  for (const notice of asked) Object.assign(notice, { state: 1, infoState: 1 })
}

export const noticeServices: Handlers = {
  '/emg/webSocketInfo/loginGetWebSocket': takes.get(({ user, params }) =>
    notices.value.filter(({ userId, state }) => userId === Number(user.id) && state === Number(params.state)).reverse(),
  ),

  '/emg/webSocketInfo/save': takes.get(({ user, params }) => {
    const notice = notices.value.find(({ id, userId }) => id === Number(params.id) && userId === Number(user.id))
    if (!notice) throw new Refusal('通知不存在')
    Object.assign(notice, { state: Number(params.state), infoState: Number(params.infoState) })
    return notice.id
  }),
}
