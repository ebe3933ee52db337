import dayjs from 'dayjs'
import type { SafeProdPushMessage } from '../../../src/areas/appHome/messages/pushFrame'
import { needHandlePushType, pushTypes, readOnlyPushType } from '../../../src/areas/appHome/messages/pushTypes'
import type { PushContent, RiskEliminateReportPushInfo } from '../../../src/net/safeProdService'
import { accounts, type Account } from '../../accounts'
import { Refusal, type Call, type Handlers } from '../../handler'
import { declarations, messageWords } from '../../messageWords'
import { pageOf } from '../../paging'
import { newId, remember } from '../../state'

interface Message extends RiskEliminateReportPushInfo {
  /** Its report still waits for this user. */
  waiting: boolean
}

const risks = [
  '井口未设围挡，夜间无警示灯',
  '临时用电线路拖地浸水',
  '沟槽边堆土过高，未设支护',
  '有限空间作业未检测气体',
]

/** Messages of several types tell of one report. */
const reportOf = (pushType: number, turn: number) => (pushType % 4) + 4 * turn

/** The particulars of a message. The turn makes two of a type differ. */
function contentOf(pushType: number, turn: number): PushContent {
  const pick = <T>(list: readonly T[]) => list[reportOf(pushType, turn) % list.length]!
  const day = (days: number) => dayjs().add(days, 'day').format('YYYY-MM-DD')
  if (pushType <= 12) {
    const report = {
      projectName: pick(declarations[0]!.names),
      timeLimit: pick([24, 48, 72]),
      riskDescribe: pick(risks),
    }
    return { ...report, refromPerson: pick(accounts.value).name, isSelfEliminate: 0 }
  }
  if (pushType === 32) return { contestName: '安全生产月知识竞赛', startTime: day(1), endTime: day(8) }

  const kind = declarations.findIndex(({ types }) => types.includes(pushType))
  const declaration = declarations[kind]
  if (!declaration) return {}
  const infoName = pick(declaration.names)
  return {
    infoName,
    projectName: infoName,
    infoId: `${kind}${turn}`,
    declareChildType: 1,
    infoType: 1,
    ...[{ auditOpinion: '负责人电话缺失' }, {}, { updateContent: '现场负责人' }, { processName: '分公司审核' }][
      declaration.types.indexOf(pushType)
    ],
  }
}

function compose(pushType: number, turn = 0, time = dayjs()): Message {
  const [pushTitle, pushContent, taskName = ''] = messageWords[pushType]!
  return {
    id: newId(),
    pushType,
    pushTitle,
    pushTime: time.format('YYYY-MM-DD HH:mm:ss'),
    pushContent: JSON.stringify({ ...contentOf(pushType, turn), pushContent }),
    hasRead: 0,
    ...(pushType <= 12 && { reportId: reportOf(pushType, turn), taskName }),
    waiting: turn === 0,
  }
}

/** Three of each push type, the newest first. The oldest have been read. */
function firstMessages(): Message[] {
  const types = Object.keys(pushTypes).map(Number).reverse()
  return [0, 1, 2].flatMap((turn) =>
    types.map((pushType, at): Message => {
      const time = dayjs().subtract((turn * types.length + at) * 5 + 1, 'hour')
      return { ...compose(pushType, turn, time), hasRead: turn === 2 ? 1 : 0 }
    }),
  )
}

/** By the id of the account. */
const mailboxes = remember(() => new Map<string, Message[]>())

/** Everybody finds some messages when they look for the first time. */
export function messagesOf({ id }: Account): Message[] {
  const messages = mailboxes.value.get(id) ?? firstMessages()
  mailboxes.value.set(id, messages)
  return messages
}

const kindOf = (pushType: number): SafeProdPushMessage['type'] => {
  if (pushType <= 12) return 'riskEliminate'
  if (pushType === 32) return 'contestAnswerRemind'
  return [19, 20, 21].includes(pushType) ? 'studyLackTime' : 'projectPumpDeclare'
}

/** Sends somebody a new message. Answers what the server pushes to the phone. */
export function pushMessage(user: Account, pushType: number): SafeProdPushMessage {
  if (!messageWords[pushType]) throw new Refusal(`没有此消息类型：${pushType}`, 400)
  const message = compose(pushType)
  messagesOf(user).unshift(message)
  const { id, pushTitle: title, pushContent, reportId, taskName } = message
  return { id, type: kindOf(pushType), data: { ...JSON.parse(pushContent), title, pushType, reportId, taskName } }
}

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
  [`${folder}/getPushInfoByUserId`]: ({ user, params }) => {
    const { hasRead = 0, pushType = Object.keys(pushTypes).join() } = params
    const page = pageOf(among(user, pushType, Number(hasRead)), params)
    return { ...page, records: page.records.map(({ waiting: _waiting, ...record }) => record) }
  },

  [`${folder}/getUnReadInfoNum`]: ({ user }) => {
    const handleNum = among(user, needHandlePushType, 0).length
    const informNum = among(user, readOnlyPushType, 0).length
    return { allNum: handleNum + informNum, handleNum, informNum }
  },

  [`${folder}/getOneReportByPush`]: (call) => ({ isNeedDuke: find(call).waiting ? '1' : '0' }),

  [`${folder}/updateHasRead`]: (call) => {
    const read = find(call)
    const withReport = call.params.sameMessgeReadType === '1' && read.reportId !== undefined
    for (const message of messagesOf(call.user)) {
      if (message === read || (withReport && message.reportId === read.reportId)) message.hasRead = 1
    }
  },
}
