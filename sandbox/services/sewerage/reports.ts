/*
 * Keeps the problem reports on households and moves them through their states. A draft '2' is
 * submitted as '3'; an audit sends it back to '2' or on to '0'; rectify makes that '7', the
 * reporter's recheck '8', and a second audit ends at '9' or returns it to '7'. Each service finds
 * the stored report, checks state and user, and only then changes the object in place, so other
 * readers of reports see the change at once.
 */
import type { ProblemDict, SuProblemReport } from '../../../src/net/sewerageService'
import { findAccount, type Account } from '../../accounts'
import { households } from '../../city/households'
import { day, now, timeText } from '../../clock'
import { Refusal, takes, type Handlers } from '../../handler'
import { newId, remember } from '../../state'
import { seedPhotos } from '../common/seedPhotos'
import { auditor } from './accounts'
import { attach, filesOf } from './files'

type Report = SuProblemReport & { id: string; auditStatus: string }

/**
 * Splits at the space, so '2 未提交' becomes value '2' and text '未提交'. A text with a space of its own
 * would be cut short there.
 */
const entries = (...pairs: string[]) =>
  pairs.map((pair) => pair.split(' ')).map(([value = '', text = '']) => ({ value, text }))
/**
 * The auditStatus codes are the ones that the state checks below compare with, and the
 * reportStatus codes are what supervisionOf returns, so neither can change alone.
 */
const dictionary: ProblemDict = {
  problemTypePsh: entries('A204004 未设置预处理设施', 'A204012 擅自改动排水管道'),
  problemTypeOther: entries(
    'A213001 向雨水篦子倒垃圾',
    'A213002 向检查井倒渣土',
    'A213003 路面污水横流',
    'A213004 雨水篦子油污',
  ),
  auditStatus: entries('2 未提交', '3 待审核', '0 整改中', '7 待复核', '8 复核待审核', '9 已完成'),
  reportStatus: entries('2 未监管', '1 审核中', '-1 待整改', '0 正常'),
}

/**
 * Copies the reporter's details into the report. The id among them is what isOwn compares later.
 */
const reportedBy = ({ id, name, phone }: Account) => ({
  reportPersonId: id,
  reportPerson: name,
  reportPersonPhone: phone,
})

/** Happens outside the app. */
export function rectify(report: Report) {
  // Callers must check the state themselves. The report is changed in place and ends in '7', where
  // its reporter can recheck it.
  const done = { reformPerson: '梁志强', reformPersonTel: '13900001234', reformDescribe: '已按整改建议完成整改。' }
  Object.assign(report, { ...done, auditStatus: '7', reformTime: timeText() })
  seedPhotos({ server: 'vrek', bizId: report.id, bizType: 'suProblemReform', first: 1 })
}

export const reports = remember(() =>
  [
    { auditStatus: '3' },
    { auditStatus: '2', auditResult: '0' },
    { auditStatus: '0', auditResult: '1' },
    { auditStatus: '7', auditResult: '1', by: 'hupianzhang' },
    { auditStatus: '9', auditResult: '1', reformCorrect: '是', reCheckDetail: '现场复核，隔油池已安装并正常使用。' },
    { auditStatus: '3' },
    { auditStatus: '3', by: 'hupianzhang' },
  ].map(({ by = 'huxuncha', ...state }, at) => {
    // Starts at the second household, so WT1 belongs to index 1 and WT7 to index 7. The list must
    // hold at least eight households.
    const { cuuid: sewageCuuid, x: reportX, y: reportY, fields } = households.value[at + 1]!
    // Report times go back one more day for each entry, which puts the newest first, just as save
    // does by adding new reports at the front.
    const report: Report = {
      ...{ id: `WT${at + 1}`, sewageCuuid, reportX, reportY, reportLocation: fields.address, isVillages: '否' },
      ...reportedBy(findAccount(by)!),
      problemType: 'A204004',
      description: '含油污水未经处理直接排入污水管。',
      rectificationAdvice: '督促责任排水户安装预处理设施，并定期清疏养护。',
      reportTime: timeText(now() - (at + 1) * day),
      ...state,
    }
    seedPhotos({ server: 'vrek', bizId: report.id, bizType: 'suProblemImg', count: 2, first: at })
    // A finished report needs the rectification details too, but rectify leaves it in '7'.
    // Assigning state once more at the end brings back '9'.
    if (['7', '9'].includes(state.auditStatus)) rectify(report)
    if (state.reCheckDetail) seedPhotos({ server: 'vrek', bizId: report.id, bizType: 'suProblemRecheck' })
    return Object.assign(report, state)
  }),
)

export const reportsOf = (cuuid: string) => reports.value.filter(({ sewageCuuid }) => sewageCuuid === cuuid)

/** A code of `reportStatus`. */
export function supervisionOf(cuuid: string) {
  const has = (...states: string[]) => reportsOf(cuuid).some(({ auditStatus }) => states.includes(auditStatus))
  // The most pressing state wins: a household with one report in '9' and another in '0' gives
  // '-1'. Drafts do not count, so a household with nothing but drafts gives '2', the same as one
  // without reports.
  return has('0', '7') ? '-1' : has('3', '8') ? '1' : has('9') ? '0' : '2'
}

export const awaitsAudit = ({ auditStatus }: Report) => ['3', '8'].includes(auditStatus)
const isOwn = (report: Report, user: Account) => report.reportPersonId === user.id
/**
 * A report that failed its first audit is back in '2', so its reporter may edit or delete it
 * again.
 */
const isDraftOf = (report: Report, user: Account) => isOwn(report, user) && report.auditStatus === '2'
/** Zone leaders judge their own rechecks. */
const mayAudit = (report: Report, user: Account) =>
  (awaitsAudit(report) && user.roles.includes(auditor)) ||
  (report.auditStatus === '8' && isOwn(report, user) && user.roles.includes('zoom-leader'))

/**
 * Returns the stored object and not a copy, so what a caller assigns to it is kept.
 */
export function reportOf(id: unknown) {
  const report = reports.value.find((other) => other.id === id)
  if (!report) throw new Refusal('问题上报不存在')
  return report
}

export const reportServices: Handlers = {
  '/vrek/suProblemReport/problemReportDict': takes.get(() => dictionary),
  '/vrek/suProblemReport/getProblemBySewageCuuid': takes.get(({ user, params }) =>
    reportsOf(params.sewageCuuid).map((report) => ({
      ...report,
      canAudit: Number(mayAudit(report, user)),
      canDelete: Number(isDraftOf(report, user)),
      lstProblemImg: filesOf(report.id, 'suProblemImg'),
      lstReformImg: filesOf(report.id, 'suProblemReform'),
      lstRecheckImg: filesOf(report.id, 'suProblemRecheck'),
    })),
  ),

  '/vrek/suProblemReport/save': takes.json(({ user, params: { id, auditStatus, ...sent } }) => {
    if (!['zoom-leader', 'xc-user'].some((role) => user.roles.includes(role))) throw new Refusal('没有上报权限', 403)
    if (!sent.sewageCuuid || !sent.problemType) throw new Refusal('排水户和问题类型不能为空')
    // The comparison is strict: the JSON body must carry the number 2 or 3, which is stored as a
    // string further down.
    if (![2, 3].includes(auditStatus)) throw new Refusal('不支持该状态')
    // A new report starts as the user's own draft, so it passes the same check as an existing one.
    const report = id ? reportOf(id) : { id: newId(), auditStatus: '2', ...reportedBy(user) }
    if (!isDraftOf(report, user)) throw new Refusal('该上报已不能修改')
    // Added only after the checks, so a refused report never enters the list.
    if (!id) reports.value.unshift(report)
    // The fixed fields come after what was sent and override it. Setting auditResult to null
    // clears the verdict of an earlier failed audit.
    Object.assign(report, sent, { auditStatus: String(auditStatus), auditResult: null, reportTime: timeText() })
    attach(report.id, sent.suProblemImg)
  }),
  '/vrek/suProblemReport/problemReportAudit': takes.form(({ user, params: { id, auditResult } }) => {
    const report = reportOf(id)
    if (!mayAudit(report, user)) throw new Refusal('当前状态下没有审核权限')
    // mayAudit lets only '3' and '8' through, so the second pair is for '8'. Result '1' takes '3'
    // to '0' and '8' to '9'; any other result takes them to '2' and '7'.
    const [failed, passed] = report.auditStatus === '3' ? ['2', '0'] : ['7', '9']
    Object.assign(report, { auditResult, auditStatus: auditResult === '1' ? passed : failed })
  }),
  '/vrek/suProblemReport/recheckSave': takes.form(({ user, params: { id, reformCorrect, reCheckDetail } }) => {
    const report = reportOf(id)
    if (report.auditStatus !== '7' || !isOwn(report, user)) throw new Refusal('当前状态下不能复核')
    // The verdict of the first audit is cleared, because '8' waits for a new one.
    Object.assign(report, { reformCorrect, reCheckDetail, auditStatus: '8', auditResult: null })
  }),
  '/vrek/suProblemReport/delete': takes.form(({ user, params }) => {
    const report = reportOf(params.ids)
    if (!isDraftOf(report, user)) throw new Refusal('只能删除本人未提交的上报')
    reports.value = reports.value.filter((other) => other !== report)
  }),
}
