/*
 * Serves problem reports about outfalls: seeds them, lists them by filter and distance, and moves
 * them from handling through three audits to closed. One ordered map gives both the chain of
 * statuses and the user who acts at each. Both writing services first fetch the report through the
 * same turn check, then validate the input, and change the report last, so a refusal leaves it as
 * it was.
 */
import type { OutletProblemReport } from '../../../src/net/outletProblemService'
import type { Account } from '../../accounts'
import { addressAt, addressText } from '../../city/addresses'
import { featuresOf } from '../../city/network'
import { day, now, timeText } from '../../clock'
import { Refusal, takes, type Handlers } from '../../handler'
import { pageOf } from '../../paging'
import { newId, remember } from '../../state'
import { storedFiles } from '../common/files'
import { seedPhotos } from '../common/seedPhotos'
import { inspector, outfallAuditor, outfallHandler, zoneLeader } from './accounts'
import { isBetween, nearestFirst, whereIs } from './facilities'

/** Each status with whose turn it is. A report that has passed them all is closed. */
const turns = new Map([
  ['待处理', outfallHandler.id],
  ['待调度部审核', outfallAuditor.id],
  ['待营运部审核', outfallAuditor.id],
  ['待片长审核', zoneLeader.id],
])
/**
 * Positions matter: 0 is waiting for handling, 1 to 3 are the audits in order, and 4 is closed.
 * Passing an audit means going one position on.
 */
const statuses = [...turns.keys(), '已办结']

const problems = [
  ['晴天出水', '连续三日无雨，排口仍有水流出，有异味'],
  ['拍门损坏', '拍门铰链锈断，无法闭合'],
  ['排口淤堵', '出口被淤泥和杂物堵住约一半'],
  ['河水倒灌', '涨潮时河水经排口倒灌入管'],
] as const

/**
 * The first 24 reports wait for handling; the other 12 are spread evenly over the four later
 * statuses, three each.
 */
export const outfallReports = remember(() => {
  const outlets = featuresOf().filter(({ table }) => table === 'PS_SPOUT_ZY')
  return Array.from({ length: 36 }, (_, at): OutletProblemReport => {
    const [x = 0, y = 0] = outlets[at % outlets.length]!.path[0]!
    // The outlets are used in turn, and each new lap shifts the problem by one. With four outlets,
    // reports 0 and 4 share an outlet but get problems 0 and 1.
    const [problemType, problemDesciption] = problems[(at + Math.floor(at / outlets.length)) % problems.length]!
    const id = newId()
    const status = at < 24 ? '待处理' : statuses[1 + (at % 4)]!
    // The first report is 0.2 days old, each further one a day older. Every third has no site
    // photos, and those past the first status also carry what the handler reported.
    return {
      ...{ id, x, y, status, problemType, problemDesciption, problemId: `PK${1001 + at}` },
      ...{ dueUser: inspector.name, dueUserPhone: '13800001401', reportTime: timeText(now() - (at + 0.2) * day) },
      ...{
        address: addressText({ x, y }),
        road: addressAt({ x, y })?.street ?? '',
        urgencyLevel: at % 3 ? '一般' : '紧急',
      },
      sitePhotos: seedPhotos({
        server: 'vrek',
        bizId: id,
        bizType: 'SpoutProblemReport',
        count: at % 3 === 2 ? 0 : 2,
        first: 1,
      }),
      ...(status !== '待处理' && {
        dueType: '处理上报',
        dueResultDescription: '已到现场处理完毕',
        duePhotos: seedPhotos({ server: 'vrek', bizId: id, bizType: 'SpoutProblemReportDueProblem' }),
      }),
    }
  })
})

function reportOf(id: unknown) {
  const report = outfallReports.value.find((one) => one.id === id)
  if (!report) throw new Refusal('问题不存在')
  return report
}

/**
 * Handling fits the first status alone and auditing the others. A closed report has no entry in
 * the map, so nobody may act on it.
 */
const may = (step: 'handle' | 'audit', { status }: OutletProblemReport, user: Account) =>
  (status === '待处理') === (step === 'handle') && turns.get(status) === user.id

function inTurn(step: 'handle' | 'audit', id: unknown, user: Account) {
  const report = reportOf(id)
  if (!may(step, report, user)) throw new Refusal('您无权处理该问题，或问题状态已变化')
  return report
}

export const outfallServices: Handlers = {
  '/vrek/spoutProblemReport/getSpoutProblemReportSortByXyPage': takes.get(({ params }) => {
    // A filter that is missing or empty lets everything through; otherwise it is a comma list, of
    // which one item must equal the value.
    const isAsked = (asked: string | undefined, value: string) => !asked || asked.split(',').includes(value)
    const found = outfallReports.value.filter(
      (report) =>
        isAsked(params.status, report.status) &&
        isAsked(params.urgencyLevel, report.urgencyLevel) &&
        isAsked(params.companys, whereIs(report).company) &&
        isAsked(params.zones, whereIs(report).zone) &&
        isBetween(report.reportTime, params.startReportTime, params.endReportTime) &&
        [report.problemId, report.problemType, report.address].join(' ').includes(params.keyword ?? ''),
    )
    // Sorting comes before paging, so the second page goes on where the nearest reports of the
    // first end.
    return {
      records: pageOf(
        nearestFirst(found, params, (report) => report),
        params,
      ).records,
    }
  }),

  '/vrek/spoutProblemReport/getSpoutProblemReportById': takes.get(({ params }) => reportOf(params.id)),
  '/vrek/spoutProblemReport/judgeUserDueAuthority': takes.get(({ user, params }) =>
    may('handle', reportOf(params.id), user),
  ),
  '/vrek/spoutProblemReport/judgeUserAuditingAuthority': takes.get(({ user, params }) =>
    may('audit', reportOf(params.id), user),
  ),

  '/vrek/spoutProblemReport/dueProblemReport': takes.json(({ user, query }) => {
    const { id, dueType, dueResultDescription, lstFileUpload = '' } = query as Record<string, string>
    const report = inTurn('handle', id, user)
    // With no files sent, the split gives one empty id and not an empty list, so the check against
    // the stored files still has something to test.
    const duePhotos = lstFileUpload.split(',').map((file) => ({ id: file }))
    if (!dueResultDescription?.trim()) throw new Refusal('请填写处理意见')
    if (!duePhotos.every((photo) => storedFiles.value.some((file) => file.id === photo.id)))
      throw new Refusal('请上传照片')
    // A report sent back earlier gets its former handling overwritten here and starts again at the
    // first audit.
    Object.assign(report, { dueType, dueResultDescription, duePhotos, status: statuses[1] })
  }),

  '/vrek/spoutProblemReport/auditingProblemReport': takes.get(({ user, params }) => {
    const report = inTurn('audit', params.id, user)
    // Any other answer than this one counts as a rejection, and a rejection needs a remark that is
    // more than blanks.
    const passes = params.auditingView === '通过'
    if (!passes && !params.remark?.trim()) throw new Refusal('请输入备注')
    // Passing at position 3 gives 4, closed. A rejection at whichever audit goes back to 0, so the
    // handler has to act again. The turn check has already kept out closed reports, so one step on
    // stays within the list.
    report.status = statuses[passes ? statuses.indexOf(report.status) + 1 : 0]!
  }),
}
