/*
 * Keeps the problem points and opened wells that patrols report, and serves them to the app. Both
 * lists are remembered state: twelve made-up problems and no wells to begin with. A new report
 * goes to the front once `filed` has checked it and stamped it with an id, its sender and the
 * time. The list page, the detail and the deletion all work on `problems`, while a person's own
 * records join both lists with the patrol entries in `taskLinks`.
 */
import type {
  OpenWellForm,
  OtherProblemForm,
  OtherProblemReport,
  OwnPatrolRecord,
  ProblemPoint,
  Verdict,
} from '../../../src/net/patrolRecords'
import type { Account } from '../../accounts'
import { addressText } from '../../city/addresses'
import { systems } from '../../city/stations'
import { now, timeText } from '../../clock'
import { Refusal, takes, type Call, type Handlers } from '../../handler'
import { pageOf } from '../../paging'
import { newId, remember } from '../../state'
import { seedPhotos } from '../common/seedPhotos'
import { taskLinks } from '../common/taskLink'
import { ownerAt } from './facilities'

type Filed<Form> = Form & { id: string; user: Pick<Account, 'id' | 'name'>; createDate: string }
/**
 * The list page derives the status from which of the two verdicts exist, so no status is stored.
 */
type Problem = Filed<OtherProblemForm> & { processInfo?: Verdict; auditInfo?: Verdict }

const kinds = [
  { type: '错混接', mixType: '污水接入雨水', responsibleUnit: '甲单元物业', remark: '晴天雨水井内有污水流入' },
  { type: '外水', externalWaterType: '地下水', waterVolume: '0.02', remark: '井壁渗水，水质清澈' },
  { type: '污水溢流', remark: '污水从井口冒出，路面积水' },
]

/** The newest first. */
export const problems = remember<Problem[]>(() =>
  Array.from({ length: 12 }, (_, at) => {
    // The id is made ahead of the record because the photos are seeded under it as their `bizId`.
    const id = newId()
    const place = { x: 42700 + 30 * at, y: 30184 }
    // The index spreads the cases: 0 to 2 have no verdict, 3 to 5 are processed but not audited, 6
    // to 11 have both. The first is 23 hours old and each next one 23 hours older, which keeps the
    // newest first.
    return {
      ...kinds[at % kinds.length]!,
      ...place,
      id,
      user: at % 2 ? { id: '1602', name: '何小燕' } : { id: '1601', name: '罗志强' },
      createDate: timeText(now() - (at + 1) * 23 * 3600_000),
      subjectType: 'patrol',
      usid: `S${at + 1}`,
      facilityType: '污水井',
      bufferDistance: 6,
      address: addressText(place),
      fileIds: seedPhotos({ server: 'vrek', bizId: id, bizType: '问题点照片', first: at }).map((file) => file.id),
      processInfo: at > 2 ? { createUserName: '邓国华', result: '已整改', description: '已现场处理并复查' } : undefined,
      auditInfo: at > 5 ? { createUserName: '陈静', result: '通过', description: '整改到位' } : undefined,
    }
  }),
)
export const openedWells = remember<Filed<OpenWellForm>[]>(() => [])

function filed<Form>({ user, params }: Call): Filed<Form> {
  if (!params.usid || !params.x || !params.y) throw new Refusal('缺少上报的设施')
  if (!params.fileIds?.length) throw new Refusal('请上传照片')
  // The server's own fields follow the spread, so an `id`, `user` or `createDate` sent along in
  // the request is overwritten.
  return { ...(params as Form), id: newId(), user: { id: user.id, name: user.name }, createDate: timeText() }
}

function problemOf(id: unknown) {
  const problem = problems.value.find((one) => one.id === id)
  if (!problem) throw new Refusal('问题点不存在')
  return problem
}

function detailOf({ processInfo, auditInfo, user, fileIds, ...report }: Problem): OtherProblemReport {
  const { region, ...owner } = ownerAt(report)
  const away = ({ x, y }: { x: number; y: number }) => Math.hypot(x - report.x, y - report.y)
  // The system nearest in a straight line. `toSorted` leaves the shared `systems` in its order;
  // the list must not be empty.
  const sewageSystem = systems.toSorted((one, other) => away(one) - away(other))[0]!.name
  const fileList = fileIds.map((id) => ({ id }))
  return {
    otherReportInfo: { ...report, ...owner, area: region, sewageSystem, createUserName: user.name, fileList },
    processInfo,
    auditInfo,
  }
}

function recordsOf(user: Account): OwnPatrolRecord[] {
  const own = <Form extends Pick<OpenWellForm, 'address' | 'fileIds'>>(
    all: Filed<Form>[],
    bizType: string,
    summary: (one: Form) => string,
  ) =>
    all
      .filter((one) => one.user.id === user.id)
      .map((one) => ({
        bizType,
        bizId: one.id,
        createDate: one.createDate,
        address: one.address,
        summary: summary(one),
        fileList: one.fileIds.map((id) => ({ id })),
      }))
  // A problem without a remark is summed up by its type alone; with one it reads like
  // 外水：井壁渗水，水质清澈.
  const reports = [
    ...own(problems.value, '其他问题', ({ type, remark }) => [type, remark].filter(Boolean).join('：')),
    ...own(
      openedWells.value,
      '开井上报',
      ({ facilityType, usid, wellCondition }) => `${facilityType} ${usid} ${wellCondition}`,
    ),
  ]
  // Patrol entries known only through a link, matched by the person's name. One whose `bizId` is
  // already among the reports is left out, so it isn't listed twice. `time` is measured against
  // the real clock, so its age is carried over to the sandbox's: a link made ten real minutes ago
  // is dated ten minutes before `now()`.
  const elsewhere = taskLinks.value
    .filter(
      ({ task, name, bizId }) => task === '巡查' && name === user.name && !reports.some((one) => one.bizId === bizId),
    )
    .map(({ bizType, bizId, time }) => ({
      bizType,
      bizId,
      createDate: timeText(now() - (Date.now() - Date.parse(time))),
    }))
  return [...reports, ...elsewhere].sort((one, other) => other.createDate.localeCompare(one.createDate))
}

export const reportServices: Handlers = {
  '/vrek/report/openWell': takes.json((call) => {
    const report = filed<OpenWellForm>(call)
    openedWells.value.unshift(report)
    return { id: report.id }
  }),

  '/vrek/otherReport/report': takes.json((call) => {
    if (!call.params.type) throw new Refusal('请选择问题类型')
    const report = filed<OtherProblemForm>(call)
    problems.value.unshift(report)
    return { id: report.id }
  }),

  '/vrek/report/myReport': takes.get(({ user, params }) => pageOf(recordsOf(user), params)),

  '/vrek/otherReport/listPage': takes.get(({ params }) => {
    const rows = problems.value
      .filter(({ type, address }) => `${type} ${address}`.includes(params.keyWord ?? ''))
      .map(({ id, type, address, user, createDate, processInfo, auditInfo }): ProblemPoint => {
        // The audit is asked about first, because an audited problem normally has `processInfo`
        // too and would otherwise show as 待审核.
        const status = auditInfo ? '已审核' : processInfo ? '待审核' : '待处理'
        return { id, type, address, createDate, createUserName: user.name, status }
      })
    return pageOf(rows, params)
  }),

  '/vrek/otherReport/detail': takes.get(({ params }) => detailOf(problemOf(params.id))),

  '/vrek/otherReport/delete': takes.get(({ user, params }) => {
    const problem = problemOf(params.ids)
    if (problem.user.id !== user.id && !user.roles.includes('zoom-leader'))
      throw new Refusal('只能删除自己上报的问题点')
    problems.value = problems.value.filter((one) => one !== problem)
    // The link has to go as well: a 巡查 link left behind would pass the filter in `recordsOf` and
    // bring the deleted point back into its sender's records.
    taskLinks.value = taskLinks.value.filter(({ bizId }) => bizId !== problem.id)
  }),
}
