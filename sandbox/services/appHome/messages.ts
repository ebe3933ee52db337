import type { SafeProdPushMessage } from '../../../src/areas/appHome/messages/pushFrame'
import { needHandlePushType, pushTypes, readOnlyPushType } from '../../../src/areas/appHome/messages/pushTypes'
import type { PushContent, RiskEliminateReportPushInfo } from '../../../src/net/safeProdService'
import type { Id } from '../../../src/net/serviceTable'
import type { Account } from '../../accounts'
import { dayText, hour, now, timeText } from '../../clock'
import { Refusal, takes, type Call, type Handlers } from '../../handler'
import { messageWords } from '../../messageWords'
import { pageOf } from '../../paging'
import { socketService } from '../../sockets'
import { newId, remember } from '../../state'
import { sampleDeclaration } from '../declarations/samples'
import { questionGroups } from '../onlineStudy/attempts'
import { hazards, messageContentOf } from '../safeProduction/hazards/record'

interface Message extends RiskEliminateReportPushInfo {
  /** Its report still waits for this user. */
  waiting: boolean
}

/** Title, notice and task name that are left out come from `messageWords`. */
export interface NewMessage {
  pushType: number
  title?: string
  content?: PushContent
  reportId?: Id
  taskName?: string
  /** It asks the user to act. Set `waiting` of the stored message to false when he has. */
  waiting?: boolean
  time?: number
}

function compose({ pushType, content, waiting = false, time, ...message }: NewMessage): Message {
  const words = messageWords[pushType]
  if (!words) throw new Refusal(`没有此消息类型：${pushType}`, 400)
  const [usualTitle, pushContent, usualTask = ''] = words
  const { title = usualTitle, taskName = usualTask, reportId } = message
  return {
    id: newId(),
    pushType,
    pushTitle: title,
    pushTime: timeText(time),
    pushContent: JSON.stringify({ pushContent, ...content }),
    hasRead: 0,
    ...(reportId && { reportId, taskName }),
    waiting,
  }
}

/** Messages of several types tell of one report. */
const reportOf = (pushType: number, turn: number) => (pushType % 4) + 4 * turn

/** The particulars of a sample. The turn makes two of a type differ. */
function contentOf(pushType: number, turn: number, user: Account): PushContent {
  if (pushType === 32) {
    const next = questionGroups.value.find(({ opens = 0 }) => opens > now())
    return next ? { contestName: next.name, startTime: dayText(next.opens), endTime: dayText(next.closes) } : {}
  }
  return sampleDeclaration(pushType, turn, user) ?? {}
}

/** A message that no step has caused. One about a hazard tells of a real one, with which the user has no task. */
function sample(user: Account, pushType: number, turn = 0): NewMessage {
  const hazard = pushType <= 12 && hazards.value[reportOf(pushType, turn)]
  if (hazard) return { pushType, reportId: hazard.id, content: messageContentOf(hazard) }
  return { pushType, content: contentOf(pushType, turn, user), waiting: turn === 0 }
}

/** Three of each push type, the newest first. The oldest have been read. */
function firstMessages(user: Account): Message[] {
  const types = Object.keys(pushTypes).map(Number).reverse()
  return [0, 1, 2].flatMap((turn) =>
    types.map((pushType, at): Message => {
      const time = now() - ((turn * types.length + at) * 5 + 1) * hour
      return { ...compose({ ...sample(user, pushType, turn), time }), hasRead: turn === 2 ? 1 : 0 }
    }),
  )
}

/** By the id of the account. */
const mailboxes = remember(() => new Map<string, Message[]>())

/** The newest first. The general accounts find samples when they look for the first time. */
export function messagesOf(user: Account): Message[] {
  const { id, area } = user
  const messages = mailboxes.value.get(id) ?? (area === '通用' ? firstMessages(user) : [])
  mailboxes.value.set(id, messages)
  return messages
}

/** Unread tasks lead from the safe-production home to the message centre; a walk may want to stay. */
export function readAll(user: Account) {
  for (const message of messagesOf(user)) message.hasRead = 1
}

const kindOf = (pushType: number): SafeProdPushMessage['type'] => {
  if (pushType <= 12) return 'riskEliminate'
  if (pushType === 32) return 'contestAnswerRemind'
  return [19, 20, 21].includes(pushType) ? 'studyLackTime' : 'projectPumpDeclare'
}

function frameOf({ id, pushType, pushTitle: title, pushContent, reportId, taskName }: Message): SafeProdPushMessage {
  return { id, type: kindOf(pushType), data: { ...JSON.parse(pushContent), title, pushType, reportId, taskName } }
}

/** Phones listen under their user's login name. */
export const pushSockets = socketService('/webSocketH5')

/** Stores a message and pushes it to the user's phones. Answers the stored message. */
export function sendMessage(user: Account, news: NewMessage): Message {
  const message = compose(news)
  const mailbox = messagesOf(user)
  // Seeds do not come in the order of their times.
  const older = mailbox.findIndex(({ pushTime }) => pushTime <= message.pushTime)
  mailbox.splice(older < 0 ? mailbox.length : older, 0, message)
  pushSockets.send(user.loginName, frameOf(message))
  return message
}

/** Sends somebody a sample of a push type. Answers what the server pushes to the phone. */
export const pushMessage = (user: Account, pushType: number) => frameOf(sendMessage(user, sample(user, pushType)))

/** The user's messages of some push types, separated by commas. */
const among = (user: Account, pushType: string, hasRead: number) =>
  messagesOf(user).filter(
    (message) => message.hasRead === hasRead && pushType.split(',').includes(String(message.pushType)),
  )

function find({ user, params }: Call): Message {
  const message = messagesOf(user).find(({ id }) => id === params.id)
  if (!message) throw new Refusal('消息不存在')
  return message
}

const folder = '/safeProduction/riskEliminateReportPushInfo'

export const messageServices: Handlers = {
  [`${folder}/getPushInfoByUserId`]: takes.get(({ user, params }) => {
    const { hasRead = 0, pushType = Object.keys(pushTypes).join() } = params
    const page = pageOf(among(user, pushType, Number(hasRead)), params)
    return { ...page, records: page.records.map(({ waiting: _waiting, ...record }) => record) }
  }),

  [`${folder}/getUnReadInfoNum`]: takes.get(({ user }) => {
    const handleNum = among(user, needHandlePushType, 0).length
    const informNum = among(user, readOnlyPushType, 0).length
    return { allNum: handleNum + informNum, handleNum, informNum }
  }),

  [`${folder}/getOneReportByPush`]: takes.get((call) => ({ isNeedDuke: find(call).waiting ? '1' : '0' })),

  [`${folder}/updateHasRead`]: takes.get((call) => {
    const read = find(call)
    const withReport = call.params.sameMessgeReadType === '1' && read.reportId !== undefined
    for (const message of messagesOf(call.user)) {
      if (message === read || (withReport && message.reportId === read.reportId)) message.hasRead = 1
    }
  }),
}
