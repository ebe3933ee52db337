/*
 * Answers the app's requests for hazard lists and status counts. A list request picks the hazards
 * that concern the caller, by open task, closed task or reporter, or takes them all, and hands
 * them to `listed`, which filters, sorts, pages and turns them into records. Nothing here changes
 * a hazard. Loading the module also registers two counters for the home page.
 */
import { statusNames } from '../../../../src/areas/safeProduction/hazards/vocabulary'
import type { RiskFilters } from '../../../../src/net/safeProdService'
import type { Account } from '../../../accounts'
import { dayText, now } from '../../../clock'
import { Refusal, takes, type Call, type Handlers } from '../../../handler'
import { among, pageOf } from '../../../paging'
import { ownCompanies } from '../companies'
import { declaredObjects } from '../declaredObjects'
import { countOnHome } from '../home'
import { riskDescriptions, riskGrades, riskTypes } from './dictionary'
import { hazards, openTask, photoIds, recordOf, statusOf, type Hazard, type TaskKind } from './record'

/**
 * Every condition must hold, and both day bounds are inclusive. The days are compared as text,
 * which needs `startDate` and `endDate` in the form that `dayText` writes. A missing keyword
 * becomes '', which every name includes.
 */
const matches = (filters: RiskFilters) => (hazard: Hazard) =>
  among(filters.riskStatus, statusOf(hazard)) &&
  among(filters.companyId, hazard.object.companyId) &&
  among(filters.infoIds, hazard.object.id) &&
  among(filters.reportType, hazard.object.kind) &&
  among(filters.riskTypes, hazard.riskType) &&
  among(filters.riskLevels, hazard.riskGrade) &&
  among(filters.riskDescribes, hazard.riskDescribe) &&
  hazard.object.name.includes(filters.keyword?.trim() ?? '') &&
  (!filters.startDate || dayText(hazard.reportedAt) >= filters.startDate) &&
  (!filters.endDate || dayText(hazard.reportedAt) <= filters.endDate)

/** A page of those that the filters let through, the newest first. */
function listed(found: Hazard[], params: Call['params'], more?: (hazard: Hazard) => object) {
  // `filter` makes a new array, so the sort leaves `hazards.value` itself in its stored order,
  // oldest first.
  const page = pageOf(
    found.filter(matches(params)).sort((one, other) => other.reportedAt - one.reportedAt),
    params,
  )
  // Only the hazards of this page are converted, and a field from `more` wins over one of the same
  // name in the record.
  return { ...page, records: page.records.map((hazard) => ({ ...recordOf(hazard), ...more?.(hazard) })) }
}

const auditTypes: Partial<Record<TaskKind, string>> = { extension: '延期申请审批', audit: '整改审核' }

/**
 * The two callers number the kinds differently: 2 is an extension in both, but an audit is 1 in
 * `handled` and 3 in `rectifyDisposeList`. An unknown or missing code is refused.
 */
function kindOf(code: string, kinds: Record<string, TaskKind>): TaskKind {
  if (!kinds[code]) throw new Refusal('查询类型无效')
  return kinds[code]
}

const waitingFor = (user: Account, kind: TaskKind) => hazards.value.filter((hazard) => openTask(hazard, user, kind))

function handled({ user, params }: Call) {
  const kind = kindOf(params.type, { 0: 'rectify', 1: 'audit', 2: 'extension' })
  // One closed task of the kind is enough, so a hazard that the user has handled twice is still
  // listed once.
  const found = hazards.value.filter(({ tasks }) =>
    tasks.some((task) => !task.open && task.kind === kind && task.user.id === user.id),
  )
  return listed(found, params, () => ({ auditType: auditTypes[kind] }))
}

countOnHome('needDisposeNum', (user) => waitingFor(user, 'rectify').length)
countOnHome('needApproveNum', (user) => waitingFor(user, 'extension').length + waitingFor(user, 'audit').length)

const folder = '/safeProduction/riskEliminateReport'

export const hazardListServices: Handlers = {
  [`${folder}/rectifyDisposeList`]: takes.get(({ user, params }) => {
    const kind = kindOf(params.status, { 1: 'rectify', 2: 'extension', 3: 'audit' })
    return listed(waitingFor(user, kind), params, (hazard) => {
      // There is a task, since `waitingFor` kept only hazards for which the same lookup found one.
      const { id, name } = openTask(hazard, user, kind)!
      return { taskId: id, taskName: name, auditType: auditTypes[kind], isSelfEliminate: hazard.isSelfEliminate }
    })
  }),

  [`${folder}/getScreenDict`]: takes.get(() => ({
    company: ownCompanies.map(({ id, name }) => ({ id, companyName: name })),
    riskType: riskTypes,
    listGrad: riskGrades,
    riskDescribe: riskDescriptions,
    project: declaredObjects.value.map(({ id, name }) => ({ infoId: id, infoName: name })),
  })),

  [`${folder}/getCountGroupStatus`]: takes.get(({ params }) => {
    const found = hazards.value.filter(matches(params)).map(statusOf)
    // A name's position in `statusNames` is its status code. For statuses 0, 0 and 4 the first
    // name gets 2, and a status that no hazard has still appears with 0.
    const counts = statusNames.map((name, code) => [name, found.filter((status) => status === code).length])
    return { ...Object.fromEntries(counts), 总数: found.length }
  }),

  [`${folder}/getAllScreenReportInfo`]: takes.form(({ params }) => listed(hazards.value, params)),

  [`${folder}/getAllMyScreenReportInfo`]: takes.form(({ user, params }) =>
    listed(
      hazards.value.filter(({ reporter }) => reporter.id === user.id),
      params,
      (hazard) => ({ nowTime: now(), reportPicIds: photoIds(hazard, 'riskEliminateReport') }),
    ),
  ),

  [`${folder}/getAllMyDoneScreenReportInfo`]: takes.form(handled),
  [`${folder}/getAllMyHaseDone`]: takes.get(handled),
}
