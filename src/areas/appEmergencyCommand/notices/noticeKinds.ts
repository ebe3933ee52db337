/*
 * Turns a notice into what the user sees of it: a title, the buttons still open to him, and a seal
 * once it is dealt with. One table keyed by the notice's type holds titles and buttons, and
 * `buttonsOf` reads it through `kindOf`. Buttons need state 0 and a seal needs state 1, so no
 * notice has both. The answers are only names here, and nothing in this module carries them out.
 */
import { emergencyService, type EcNotice, type NoticeType } from '@/net/emergencyService'
import { RequestFailure } from '@/net/requestLayer'

export const noticesFailed = '获取登录用户消息中心信息失败'

/**
 * An answer that is no list is thrown as a failure, so that it cannot pass for an empty message
 * centre.
 */
export async function getNotices(state: 0 | 1) {
  const notices = await emergencyService.loginGetWebSocket({ state })
  if (!Array.isArray(notices)) throw new RequestFailure('')
  return notices
}

export type NoticeAnswer =
  | 'turnOut'
  | 'handOver'
  | 'acknowledge'
  | 'acceptHandOver'
  | 'refuseHandOver'
  | 'reportArrival'
  | 'acceptDispatch'
  | 'refuseDispatch'
  | 'finishTask'
  | 'turnOutExtra'
  | 'configure'

/** The main button comes last. */
type Buttons = [text: string, answer: NoticeAnswer][]

interface NoticeKind {
  title: string
  detailTitle?: string
  buttons: Buttons
  /** For a user who is expected on duty, where they differ. */
  attending?: Buttons
}

const known: Buttons = [['知悉', 'acknowledge']]
const warning = {
  buttons: known,
  attending: [
    ['交接班', 'handOver'],
    ['出勤', 'turnOut'],
  ] satisfies Buttons,
}
const dispatch: Buttons = [
  ['拒绝调度', 'refuseDispatch'],
  ['接受调度', 'acceptDispatch'],
]

/**
 * An empty `attending` differs from a missing one: empty takes the buttons from a user on duty,
 * missing leaves `buttons` to everybody.
 */
const kinds: Record<NoticeType, NoticeKind> = {
  reserve: { title: '应急启动', ...warning },
  reserveChange: { title: '预警升降级', detailTitle: '预警升级', ...warning },
  meet: {
    title: '交接班请求',
    buttons: [
      ['拒绝', 'refuseHandOver'],
      ['出勤', 'acceptHandOver'],
    ],
  },
  handlemeet: { title: '交接班请求', buttons: known },
  cancelmeet: { title: '交接班请求', buttons: known },
  arrive: { title: '到位上报', buttons: [['上报到位情况', 'reportArrival']] },
  // A crew stands down on the map, not here.
  revocationReserve: { title: '撤防预警', buttons: [['预警撤防', 'acknowledge']], attending: [] },
  endreserve: { title: '解除预警', buttons: [['预警解除', 'acknowledge']], attending: [] },
  dispatch: { title: '任务调度', buttons: dispatch },
  request: { title: '请求增援', buttons: dispatch },
  goback: { title: '任务完成', buttons: [['确定', 'finishTask']] },
  urge: { title: '催促上报', buttons: known },
  extra: { title: '额外出动', buttons: [['出勤', 'turnOutExtra']] },
  leadExtra: { title: '额外出动', buttons: known },
  free: { title: '出勤类型配置', buttons: [['配置出勤类型', 'configure']] },
}

/**
 * The type comes from the server, so it may be one that the table lacks. The fallback keeps the
 * destructuring in `buttonsOf` from throwing.
 */
export const kindOf = ({ type }: EcNotice): NoticeKind => kinds[type] ?? { title: '', buttons: [] }

/** Until it is known whether the user is expected on duty, kinds that depend on it offer nothing. */
export function buttonsOf(notice: EcNotice, isAttending: boolean | undefined): Buttons {
  const { buttons, attending } = kindOf(notice)
  if (notice.state !== 0 || (attending && isAttending === undefined)) return []
  // An empty list is truthy and wins over `buttons`: for `revocationReserve` a user on duty gets
  // [], another one gets 预警撤防.
  return (isAttending && attending) || buttons
}

export function sealOf({ state, infoState, type }: EcNotice) {
  // The refusal is looked at before the type, so a refused `meet` reads 已拒绝 and not 已出勤.
  if (state !== 1) return undefined
  return infoState === 2 ? '已拒绝' : type === 'meet' ? '已出勤' : '已处理'
}
