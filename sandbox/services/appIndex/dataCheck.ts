/*
 * Keeps two kinds of work orders and answers the app's calls on them. A doubt is raised in state
 * 1, handed to somebody in state 2 and ends with his findings in state 3; from state 4 it can be
 * handed out again. A question starts in state 2 and gets replies through `addReplyInfos`, and
 * `judgeReply` turns state 3 into 1 or back into 4. Orders are changed in place in the two
 * remembered lists. Each step that moves an order checks its present state first, so a call that
 * comes too late is refused.
 */
import dayjs from 'dayjs'
import type { Handover } from '../../../src/areas/appIndex/dataCheck/dataCheckService'
import type { CheckOrder, DataCheckOrder } from '../../../src/areas/appIndex/dataCheck/orders'
import { accounts, type Account } from '../../accounts'
import { districts, subZoneAt } from '../../city/places'
import { areaWkt, boxRing, readArea } from '../../city/shapes'
import { now } from '../../clock'
import { accept, Raw, Refusal, takes, type Call, type Handlers } from '../../handler'
import { menuOf, type MenuNode } from '../../menu'
import { unitName } from '../../organisation'
import { newId, remember } from '../../state'

/** Both kinds remember whose they are, by the id of the account. */
type StoredDoubt = DataCheckOrder & { raiser: string }
type StoredQuestion = CheckOrder & { handler: string }

/**
 * The parts run from year down to minute, so these texts sort in order of time. `getSelfCheckList`
 * relies on that when it compares them as plain strings.
 */
const time = (daysAgo = 0) => dayjs(now()).subtract(daysAgo, 'day').format('YYYY-MM-DD HH:mm')
const person = (id: string) => accounts.value.find((account) => account.id === id)!
const given = ({ id, name }: Account) => ({ receiveUser: id, receviceUserName: name })

/**
 * Both kinds draw on this one counter, so a doubt ending in 001 may be followed by a question
 * ending in 002. It goes on over midnight, and a number above 999 simply gets longer.
 */
let lastNumber = 0
const nextNumber = (kind: string) => `${kind}${dayjs(now()).format('YYYYMMDD')}${String(++lastNumber).padStart(3, '0')}`

/** A new doubt. Where it lies decides who can check it. */
export function raise(
  user: Account,
  { wkt, ...told }: Pick<DataCheckOrder, 'problemType' | 'description'> & { wkt: string },
) {
  // The centre of the extent decides, so an area across a border belongs to one zone only. An area
  // that yields no centre ends in the same refusal as one outside the zones.
  const centre = readArea(wkt)?.extent.center
  const zone = centre && subZoneAt(centre)
  if (!zone) throw new Refusal('核查区域不在管理范围内')
  const order: StoredDoubt = {
    reportType: 'XZPipe',
    id: newId(),
    orderNo: nextNumber('SJ'),
    state: 1,
    reportTime: time(),
    ...told,
    wkt,
    reportUser: user.name,
    department: unitName(user.department).split(' / ').at(-1),
    position: user.position,
    pqName: zone.fullName,
    district: zone.district,
    insLog: [],
    raiser: user.id,
  }
  // Not stored yet: `save` puts it into `doubts`, and the seeds of `doubts` call this while that
  // list is still being made.
  return order
}

/**
 * A square with sides of twice `metres`: around(42820, 30214) runs from 42795 to 42845 and from
 * 30189 to 30239.
 */
const around = (x: number, y: number, metres = 25) => areaWkt(boxRing(x - metres, y - metres, x + metres, y + metres))

/** The newest first. */
export const doubts = remember<StoredDoubt[]>(() => {
  const [chief, inspector, head, editor] = ['1', '2', '9', '8'].map(person) as [Account, Account, Account, Account]
  const seed = (user: Account, wkt: string, problemType: string, description: string, more: Partial<StoredDoubt>) => ({
    ...raise(user, { problemType, description, wkt }),
    ...more,
  })
  // Written in the order the list keeps, from one day old to nine. `more` overrides what `raise`
  // sets, which is how a seed gets past state 1.
  return [
    seed(inspector, around(42820, 30214), '管网连接关系异常', '合流管接入污水井，图上没有', { reportTime: time(1) }),
    seed(editor, around(42880, 30130), '管网数据与现状不符', '井旁有一段管，图上已删除', {
      state: 2,
      reportTime: time(2),
      insLog: [given(head)],
    }),
    seed(head, around(43060, 30184), '其他类型', '泵井盖板已更换，需专业人员下井', {
      state: 4,
      reportTime: time(3),
      insLog: [given(head)],
    }),
    seed(chief, around(40320, 30196), '管网排水类型异常', '雨水管内有生活污水', { reportTime: time(4) }),
    seed(editor, around(42940, 30124, 10), '管网数据与现状不符', '末端井找不到', {
      state: 3,
      reportTime: time(9),
      insLog: [given(head)],
      checkInfo: '井在绿化带内，已被覆土，位置与图一致',
    }),
  ]
})

/**
 * Waits for its first reply unless `more` says otherwise. The `alternate` list is made anew on
 * each call, since replies are pushed into it.
 */
const ask = (handler: string, questions: string, wkt: string, more: Partial<CheckOrder> = {}): StoredQuestion => ({
  reportType: 'approval',
  id: newId(),
  orderNo: nextNumber('HC'),
  state: 2,
  distributionDate: time(1),
  questions,
  leadName: '陈静',
  alternate: [],
  wkt,
  handler,
  ...more,
})

/**
 * In the replies role 2 is the one who was asked and role 1 the one who asks.
 */
export const questions = remember<StoredQuestion[]>(() => [
  ask('9', '请现场核实该段污水管管径是 500 还是 600', around(42805, 30184)),
  ask('9', '请核实雨水口是否接入雨水井', around(42805, 30199, 10), {
    state: 4,
    alternate: [
      { replyDate: time(3), role: 2, leadName: '郑磊', replys: '已接入' },
      { replyDate: time(2), role: 1, leadName: '陈静', replys: '请补充说明接入哪一口井' },
    ],
  }),
  ask('1', '请核实拍门编号', around(43090, 30196, 10)),
])

/** Who asked has read the answer: it is settled, or has to be checked again. */
export function judgeReply(id: CheckOrder['id'], settled: boolean) {
  const question = questions.value.find((other) => other.id === id)
  // An unknown id gives undefined, which isn't 3 either, so it meets the same refusal.
  if (question?.state !== 3) throw new Refusal('该工单没有待确认的反馈', 400)
  // State 4 lets `addReplyInfos` accept another reply, state 1 doesn't.
  question.state = settled ? 1 : 4
  const replys = settled ? '同意' : '请重新核查'
  question.alternate!.push({ replyDate: time(), role: 1, leadName: question.leadName, replys })
}

const codes = (nodes: MenuNode[]): string[] =>
  nodes.flatMap(({ funUrl, children }) => [funUrl, ...codes(children ?? [])])
const may = (user: Account, right: string) => codes(menuOf(user)).includes(`app-data-check-order-${right}`)

const branchOf = (district: string) => `${districts.find(({ name }) => name === district)?.zone}区分公司`
/**
 * Compares only the start of the unit's name, so the units below a branch, which follow after ' /
 * ', belong to it too.
 */
const worksFor = ({ department }: Account, district: string) => unitName(department).startsWith(branchOf(district))

/** Who sees an order: the raiser, whoever had it, and those who find somebody for it. */
const concerns = (user: Account, { raiser, insLog, district }: StoredDoubt) =>
  raiser === user.id ||
  insLog!.some(({ receiveUser }) => receiveUser === user.id) ||
  may(user, 'resend') ||
  (may(user, 'assign') && worksFor(user, district))

/** What somebody else has done meanwhile can't be done again. */
function doubt(id: unknown, state: number) {
  const order = doubts.value.find((other) => other.id === id)
  if (!order) throw new Refusal('工单不存在')
  if (order.state !== state) throw new Refusal('工单状态已变更，请刷新后重试')
  return order
}

/**
 * Checks now and changes later: the order stays as it is until the returned function is called.
 * `state` is the one the order must be in, 1 for a first handover and 4 for another.
 */
function handOver(state: number, { id, defaultUserId }: Handover) {
  const order = doubt(id, state)
  const receiver = accounts.value.find((account) => account.id === String(defaultUserId))
  if (!receiver || !worksFor(receiver, order.district)) throw new Refusal('跟进负责人不在该片区')
  return () => Object.assign(order, { state: 2, insLog: [...order.insLog!, given(receiver)] })
}

/** All or none. */
function handOverAll(state: number, { postList }: Call['params']) {
  // Each entry is checked before the first is changed, so one refusal leaves them all alone. An
  // order named twice passes both checks, as its state hasn't moved yet, and the later receiver
  // ends up with it.
  const ready = (JSON.parse(postList) as Handover[]).map((entry) => handOver(state, entry))
  for (const done of ready) done()
  return ready.length
}

function question({ user, params }: Call) {
  const found = questions.value.find(({ id, handler }) => id === params.approvalId && handler === user.id)
  if (!found) throw new Refusal('工单不存在')
  return found
}

const reports = '/vrek/pipeDataProblemReport'

/** Doubts about the network's data, and questions of those who approve its corrections. */
export const dataCheckServices: Handlers = {
  // Question areas and reports alike. The app looks for the new id in two places.
  [`${reports}/save`]: takes.get(({ user, params }) => {
    const { wkt = '', description = '', problemType = '其他类型' } = params
    const order = raise(user, { problemType, description, wkt })
    doubts.value.unshift(order)
    return new Raw({ ...accept({ id: order.id }), id: order.id })
  }),
  [`${reports}/checkUserHasCreateAndReadRole`]: takes.get(({ user }) =>
    unitName(user.department).startsWith('公司本部'),
  ),
  [`${reports}/getDistrictsUserList`]: takes.get(({ params: { district } }) => {
    const people = accounts.value.filter((account) => worksFor(account, district))
    const head = people.find(({ roles }) => district === '天河区' && roles.includes('drainge-facility-tianhe'))
    return {
      pqSysUserList: people.map(({ id, name }) => ({ userId: id, userName: name })),
      pzSysUser: head ? { userId: head.id } : null,
    }
  }),
  [`${reports}/sendXZProblemReport`]: takes.get(({ params }) => {
    // The last pair of brackets carries out the handover; without it the order would only be
    // checked. The empty name is there for the type alone.
    handOver(1, { id: params.xzProblemReportId, defaultUserId: params.receiveUser, defaultUserName: '' })()
  }),
  [`${reports}/batchSendXzProblemReport`]: takes.get(({ params }) => handOverAll(1, params)),
  [`${reports}/batchChangeXzProblemReport`]: takes.form(({ params }) => handOverAll(4, params)),
  [`${reports}/checkXZProblemReport`]: takes.get(({ user, params }) => {
    const order = doubt(params.xzProblemReportId, 2)
    // Earlier holders still see the order through `concerns`, but only the last one in `insLog`
    // may check it.
    if (order.insLog!.at(-1)!.receiveUser !== user.id) throw new Refusal('该工单已转给他人')
    if (!params.checkInfo) throw new Refusal('核查情况登记不能为空')
    Object.assign(order, { state: 3, checkInfo: params.checkInfo })
  }),

  '/vrek/approval/appGetUnhandleCheckList': takes.get(({ user }) => [
    ...doubts.value.filter((order) => concerns(user, order)),
    ...questions.value.filter(({ handler, state }) => handler === user.id && (state === 2 || state === 4)),
  ]),
  '/vrek/approval/getSelfCheckList': takes.get(({ user, params: { startTime = '', endTime = '~', state } }) =>
    questions.value.filter(
      (order) =>
        order.handler === user.id &&
        order.distributionDate >= startTime &&
        order.distributionDate <= `${endTime}~` &&
        (!state || order.state === Number(state)),
    ),
  ),
  '/vrek/approval/clickListToShowInfos': takes.get(question),
  '/vrek/trail/addReplyInfos': takes.get((call) => {
    const order = question(call)
    if (order.state !== 2 && order.state !== 4) throw new Refusal('工单状态已变更，请刷新后重试')
    // The caller chooses the next state. With 3 the question waits for `judgeReply` and takes no
    // more replies until that sends it back.
    order.state = Number(call.params.state)
    order.alternate!.push({ replyDate: time(), role: 2, leadName: call.user.name, replys: call.params.reply })
  }),
}
