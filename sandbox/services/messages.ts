/*
 * Keeps a mailbox of push messages for each account and answers the requests that list, count,
 * look up and mark them. The words and content for a push type come from write, and compose makes
 * a message of them. A mailbox is filled when messagesOf is first called for its account, and
 * pushMessage adds to the same one. The services change the stored messages themselves, so a new
 * hasRead shows in the next list or count.
 */
import dayjs from 'dayjs'
import type { SafeProdPushMessage } from '../../src/appHome/messages/pushFrame'
import { needHandlePushType, pushTypes, readOnlyPushType } from '../../src/appHome/messages/pushTypes'
import type { PushContent, RiskEliminateReportPushInfo } from '../../src/net/safeProdService'
import { accounts, type Account } from '../accounts'
import { Refusal, type Call, type Handlers } from '../handler'
import { newId, remember } from '../state'

interface Message extends RiskEliminateReportPushInfo {
  /** Its report still waits for this user. */
  waiting: boolean
}

type Words = [title: string, notice: string, taskName?: string]

/**
 * By push type, 1 to 12. Where the third text is left out, compose sends an empty taskName.
 */
const hazards: Record<number, Words> = {
  1: ['通知-新增隐患', '您负责的项目有新的隐患，请知悉。', '分公司分管领导 获取隐患通知'],
  2: ['待办-隐患整改', '请在时限内完成整改，并上传整改照片。'],
  3: ['待办-隐患整改', '隐患已指派给您所在的班组，请尽快整改。'],
  4: ['待办-整改审核', '整改已提交，请审核。', '整改人领导 整改审核'],
  5: ['待办-整改审核', '整改已提交，请审核。', '分公司安全部 整改审核'],
  6: ['待办-延期申请审批', '整改人申请延期48小时，请审批。'],
  7: ['待办-延期申请审批', '因连日降雨，整改人申请延期，请审批。'],
  8: ['通知-隐患整改审核通过', '整改已通过审核。'],
  9: ['通知-隐患整改完成', '隐患已整改完成。'],
  10: ['通知-隐患整改被退回', '整改照片不清晰，请重新整改。'],
  11: ['通知-延期申请已通过', '延期申请已通过，请在新的时限内完成。'],
  12: ['通知-隐患整改即将超时', '距离整改时限不足12小时。'],
}

/** The four kinds of declaration, by the push types of their messages: returned, filed, changed, to be audited. */
const declarations: [what: string, types: number[], names: string[]][] = [
  ['项目', [13, 14, 15, 22], ['临江大道排水管网改造工程', '康王路雨污分流工程']],
  ['泵站', [16, 17, 18, 23], ['东濠涌泵站', '猎德泵站']],
  ['闸站', [26, 27, 28, 24], ['沙基涌水闸', '荔湾湖水闸']],
  ['管养班组', [29, 30, 31, 25], ['中区清疏一班', '东区清疏二班']],
]
/**
 * In the order of the types in a declaration, as write uses the position of the type there as
 * index here. Only the first {} of each text is replaced.
 */
const steps: Words[] = [
  ['通知-{}申报被退回', '申报信息有误，请修改后重新提交。'],
  ['通知-{}申报已通过', '申报已通过审核。'],
  ['通知-{}信息变动', '申报信息有变动，请知悉。'],
  ['待办-{}申报审核', '有新的{}申报等待您审核。'],
]

const risks = ['井口未设围挡，夜间无警示灯', '临时用电线路拖地浸水', '沟槽边堆土过高，未设支护', '有限空间作业未检测气体']

/** Messages of several types tell of one report. */
const reportOf = (pushType: number, turn: number) => (pushType % 4) + 4 * turn

/** What a message of a push type says. The turn makes two of a kind differ. */
function write(pushType: number, turn: number): { words: Words; content: PushContent } {
  // Each list is indexed by the same report number, so messages of one report agree on project,
  // time limit and risk. Type 2 in turn 1 gives report 2 + 4 = 6: project 6 % 2 = 0, time limit 6
  // % 3 = 0, which is 24, and risk 6 % 4 = 2. Types 6 and 10 in that turn give the same.
  const pick = <T>(list: readonly T[]) => list[reportOf(pushType, turn) % list.length]!
  const day = (days: number) => dayjs().add(days, 'day').format('YYYY-MM-DD')
  const hazard = hazards[pushType]
  if (hazard) {
    const about = { projectName: pick(declarations[0]![2]), timeLimit: pick([24, 48, 72]), riskDescribe: pick(risks) }
    return { words: hazard, content: { ...about, refromPerson: pick(accounts.value).name, isSelfEliminate: 0 } }
  }
  // Type 23 is found in the second row, so kind is 1, and at position 3 of its types, so step is
  // 3: a pumping station whose declaration waits to be audited.
  const kind = declarations.findIndex(([, types]) => types.includes(pushType))
  if (kind >= 0) {
    const [what, types, names] = declarations[kind]!
    const step = types.indexOf(pushType)
    const infoName = pick(names)
    return {
      words: steps[step]!.map((text) => text!.replace('{}', what)) as Words,
      content: {
        ...{ infoName, projectName: infoName, infoId: `${kind}${turn}`, declareChildType: 1, infoType: 1 },
        ...(step === 0 && { auditOpinion: '负责人电话缺失' }),
        ...(step === 2 && { updateContent: '现场负责人' }),
        ...(step === 3 && { processName: '分公司审核' }),
      },
    }
  }
  if (pushType === 32) {
    const contest = { contestName: '安全生产月知识竞赛', startTime: day(1), endTime: day(8) }
    return { words: ['提醒-竞赛答题', '竞赛即将开始，请准时参加。'], content: contest }
  }
  // Whatever matched nothing above ends here, so a new push type gets these words unless it has a
  // branch or a table entry.
  return { words: ['提醒-学习时长不足', '您本月的学习时长不足，请在月底前完成。'], content: {} }
}

/**
 * The notice is stored inside the JSON text of pushContent, beside the content. Turn 0 is the
 * default, so a message that pushMessage sends is waiting, like the newest round of the first
 * ones. Only types up to 12 carry a reportId.
 */
function compose(pushType: number, turn = 0, time = dayjs()): Message {
  const { words, content } = write(pushType, turn)
  const [pushTitle, pushContent, taskName] = words
  return {
    id: newId(),
    pushType,
    pushTitle,
    pushTime: time.format('YYYY-MM-DD HH:mm:ss'),
    pushContent: JSON.stringify({ ...content, pushContent }),
    hasRead: 0,
    ...(pushType <= 12 && { reportId: reportOf(pushType, turn), taskName: taskName ?? '' }),
    waiting: turn === 0,
  }
}

/** Three of each push type, the newest first. The oldest have been read. */
function firstMessages(): Message[] {
  // Integer keys come in ascending order, so after reversing the highest push type is the newest
  // message.
  const types = Object.keys(pushTypes).map(Number).reverse()
  return [0, 1, 2].flatMap((turn) =>
    types.map((pushType, at): Message => {
      // The age grows by five hours per message and runs on across the turns, which keeps the list
      // newest first without sorting. The first message is 1 hour old, the second 6, the third 11.
      const time = dayjs().subtract((turn * types.length + at) * 5 + 1, 'hour')
      return { ...compose(pushType, turn, time), hasRead: turn === 2 ? 1 : 0 }
    }),
  )
}

/** By the id of the account. */
const mailboxes = remember(() => new Map<string, Message[]>())

/** Everybody finds some messages when they look for the first time. */
export function messagesOf({ id }: Account): Message[] {
  // Hands out the stored array, not a copy: pushMessage puts messages into it, and updateHasRead
  // changes those it holds.
  const messages = mailboxes.value.get(id) ?? firstMessages()
  mailboxes.value.set(id, messages)
  return messages
}

/**
 * The order of the tests matters: the last line takes every type that isn't listed as a
 * declaration.
 */
const kindOf = (pushType: number): SafeProdPushMessage['type'] => {
  if (pushType <= 12) return 'riskEliminate'
  if (pushType === 32) return 'contestAnswerRemind'
  return [19, 20, 21].includes(pushType) ? 'studyLackTime' : 'projectPumpDeclare'
}

/** Sends somebody a new message. Answers what the server pushes to the phone. */
export function pushMessage(user: Account, pushType: number): SafeProdPushMessage {
  // Checked before anything is composed, so an unknown type leaves the mailbox as it was.
  if (!pushTypes[pushType]) throw new Refusal(`没有此消息类型：${pushType}`, 400)
  const message = compose(pushType)
  messagesOf(user).unshift(message)
  const { id, pushTitle: title, pushContent, reportId, taskName } = message
  // The stored JSON text is taken apart again, so that its fields stand directly in data. The
  // named fields come last and win over equal ones from the content. Above type 12 reportId and
  // taskName are undefined.
  return { id, type: kindOf(pushType), data: { ...JSON.parse(pushContent), title, pushType, reportId, taskName } }
}

/** The user's messages of some push types, separated by commas. */
const among = (user: Account, pushType: string, hasRead: number) =>
  messagesOf(user).filter(
    (message) => message.hasRead === hasRead && pushType.split(',').includes(String(message.pushType)),
  )

/**
 * Searches the caller's own mailbox only, so the id of somebody else's message is refused like an
 * unknown one.
 */
function find({ user, params }: Call): Message {
  const message = messagesOf(user).find(({ id }) => id === params.id)
  if (!message) throw new Refusal('消息不存在')
  return message
}

const folder = '/safeProduction/riskEliminateReportPushInfo'

export const messageServices: Handlers = {
  [`${folder}/getPushInfoByUserId`]: ({ user, params }) => {
    // Without parameters this gives the first ten unread messages of all push types. A hasRead
    // that comes as text is turned into a number, because among compares strictly.
    const { pageNumber = 1, pageSize = 10, hasRead = 0, pushType = Object.keys(pushTypes).join() } = params
    const found = among(user, pushType, Number(hasRead))
    // Page 2 with a size of 10 takes the indexes 10 to 19. A page past the end is empty, while the
    // totals still count everything found.
    const records = found.slice((pageNumber - 1) * pageSize, pageNumber * pageSize)
    return {
      records: records.map(({ waiting: _waiting, ...record }) => record),
      totalPage: Math.ceil(found.length / pageSize),
      totalRecord: found.length,
    }
  },

  [`${folder}/getUnReadInfoNum`]: ({ user }) => {
    const handleNum = among(user, needHandlePushType, 0).length
    const informNum = among(user, readOnlyPushType, 0).length
    return { allNum: handleNum + informNum, handleNum, informNum }
  },

  // Reading a message leaves waiting as it is, so this answer doesn't depend on hasRead.
  [`${folder}/getOneReportByPush`]: (call) => ({ isNeedDuke: find(call).waiting ? '1' : '0' }),

  [`${folder}/updateHasRead`]: (call) => {
    const read = find(call)
    // Messages without a report all have an undefined reportId. Without the second test, reading
    // one of them would mark every other one as read too.
    const withReport = call.params.sameMessgeReadType === '1' && read.reportId !== undefined
    for (const message of messagesOf(call.user)) {
      if (message === read || (withReport && message.reportId === read.reportId)) message.hasRead = 1
    }
  },
}
