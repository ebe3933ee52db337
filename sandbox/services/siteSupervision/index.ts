/*
 * Serves the supervision of building sites: the list of sites, their connected wells, and the
 * check-ins made there. Sites and check-ins are stored separately and joined through visitsOf,
 * whose first entry is taken as the latest. rowOf and reportOf turn stored records into what the
 * app shows, while siteOf and ownCheckIn find the record to change or refuse. Accounts,
 * dictionaries and backlog counts are registered once, as the module loads.
 */
import type { SiteConnectedWell, SiteWorkOrder } from '../../../src/areas/appIndex/siteSupervision/siteService'
import { Polygon } from '../../../src/map/geometry'
import { read } from '../../../src/map/wkt'
import { addAccounts } from '../../accounts'
import type { Area } from '../../area'
import { featuresOf } from '../../city/network'
import { downstream, drainsFrom } from '../../city/trace'
import { day, dayText, now, timeText } from '../../clock'
import { Refusal, takes, type Call, type Handler, type Handlers } from '../../handler'
import { among, pageOf } from '../../paging'
import { newId } from '../../state'
import { countInBacklog } from '../appHome/backlog'
import { addDictionary } from '../common/dictionaries'
import { storedFiles } from '../common/files'
import {
  checkIns,
  illegalTypes,
  importances,
  isOverdue,
  ringOf,
  sites,
  timeLeft,
  visitsOf,
  type CheckIn,
  type Site,
} from './sites'
import { statisticsOf } from './statistics'

const menus = ['siteSupervision', 'design-consultation', 'reportCenter']
// The second account has the role that byWriter turns away, so it can look at sites but not save
// them.
addAccounts('工地监管', [
  { id: '1931', loginName: 'gongdi', name: '罗建', department: 202, position: '分公司/巡查员', menus },
  {
    id: '1932',
    loginName: 'gongdikan',
    name: '袁芳',
    department: 103,
    roles: ['site-onlyRead', 'drainge-facility-all'],
    menus,
  },
])
addDictionary(
  'siteFrequencyRequire',
  importances.map(({ text, value }) => ({ text, value })),
)
addDictionary('siteIllegalType', illegalTypes)

/** Its latest check-in found illegal drainage that is neither put right nor passed on to the district. */
function awaitsCoordination(site: Site) {
  // A site without check-ins has no latest one and so awaits nothing.
  const [latest] = visitsOf(site)
  return latest?.isillegallyPs && !latest.isReform && !latest.isPushSwjMacc
}
countInBacklog(() => ({
  overdueSitNum: sites.value.filter(isOverdue).length,
  patrolMaccNum: sites.value.filter(awaitsCoordination).length,
}))

/**
 * The position is the code: focusReason '2' shows as '邻近主干管'. New reasons belong at the end, or
 * the stored codes change their meaning.
 */
const focusReasons = ['', '曾违法排水', '邻近主干管', '深基坑降水', '群众投诉']

/**
 * Wraps a handler so that the role is checked before any of its work is done. Services that change
 * data for a site go through it.
 */
export const byWriter =
  (handler: Handler): Handler =>
  (call) => {
    if (call.user.roles.includes('site-onlyRead')) throw new Refusal('当前账号只能查看')
    return handler(call)
  }

/**
 * Gives the stored site itself, so assigning to it changes the list.
 */
function siteOf(cuuid: unknown) {
  const site = sites.value.find((other) => other.cuuid === cuuid)
  if (!site) throw new Refusal('工地不存在')
  return site
}

function rowOf(site: Site): SiteWorkOrder {
  // An overdue site shows no time left instead of a negative one.
  const left = Math.max(0, timeLeft(site))
  // isNeedPatrol is 2 for a finished site, 0 for an overdue one and 1 for the others. A day and a
  // half left reads '1天12小时', as times are in milliseconds and 36e5 of them make an hour.
  return {
    ...site,
    frequencyRequireStr: importances.find(({ value }) => value === site.frequencyRequire)?.text,
    focusReasonStr: focusReasons[Number(site.focusReason)],
    isNeedPatrol: site.isFinished ? 2 : Number(!isOverdue(site)),
    remainHoursStr: `${Math.floor(left / day)}天${Math.floor((left % day) / 36e5)}小时`,
    newIsillegallyPs: Number(visitsOf(site)[0]?.isillegallyPs ?? 0),
  }
}

const wellCalled = (cuuid: string) => featuresOf().find(({ fields }) => fields.cuuid === cuuid)

/**
 * Returns a list of one or none, so that flatMap in the service leaves out wells that are no
 * longer found.
 */
function analysisOf(layerCuuid: string): SiteConnectedWell[] {
  const well = wellCalled(layerCuuid)
  if (!well) return []
  const { usid = '', sort } = well.fields
  return [
    { layerCuuid, layerUsid: usid, layerName: well.table, sort, mapAnalyzeResult: downstream(drainsFrom(well)) ?? {} },
  ]
}

function reportOf({ user, time, illegalType = '', ...visit }: CheckIn, reader: string) {
  // The codes come as one string joined by commas. The texts follow the order of illegalTypes and
  // not that of the codes.
  const texts = illegalTypes.filter(({ value }) => illegalType.split(',').includes(value)).map(({ text }) => text)
  // Only the formatted text carries what was typed for '其他', as in '其他(…)'; illegalTypeStr keeps
  // the plain word.
  const shown = texts.map((text) => (text === '其他' ? `其他(${visit.illegalTypeOther})` : text))
  return {
    ...visit,
    reportDate: dayText(time),
    reportTime: timeText(time),
    illegalTypeStr: texts.join(),
    illegalTypeFormat: shown.join('、'),
    canEdit: user === reader ? '1' : '0',
  }
}

function ownCheckIn({ user, params }: Call) {
  const visit = checkIns.value.find(({ id }) => id === Number(params.id))
  // An unknown id leaves visit undefined, which never equals the user's id, so this also refuses a
  // missing check-in.
  if (visit?.user !== user.id) throw new Refusal('巡检记录不存在或无权修改')
  return visit
}

/** Photos that were taken for the check-in become its own. Those of an earlier one are copied. */
function photosOf({ lstFileUpload, lstCopyFileId }: Call['params'], bizId: string) {
  // Without the test for ids, the choice for a missing list would be left to among; this way it
  // names no files.
  const named = (ids: string) => storedFiles.value.filter(({ id }) => ids && among(ids, id))
  // A copy gets its own id, so the earlier check-in keeps its photo when the copy is given a new
  // bizId.
  const copies = named(lstCopyFileId).map((file) => ({ ...file, id: newId(), seeded: true }))
  // The same objects are stored and then walked through below, so the bizId set there reaches the
  // stored copies.
  storedFiles.value.push(...copies)
  const groups: Record<string, { id: string }[]> = {}
  for (const file of [...copies, ...named(lstFileUpload)]) {
    file.bizId = bizId
    ;(groups[file.bizType] ??= []).push({ id: file.id })
  }
  // Keyed by bizType, since saveCheckIn spreads the groups into the check-in as fields.
  return groups
}

function saveCheckIn(call: Call) {
  const { user, params } = call
  siteOf(params.orderCuuid)
  if (!params.checkSituation || !params.measure) throw new Refusal('排查基本情况和采取措施不能为空')
  // An id of 0 or none means a new check-in; any other must be one of the user's own.
  const before = Number(params.id) ? ownCheckIn(call) : undefined
  // An edit keeps the identity, time and isPushSwjMacc of the earlier check-in. A new one gets the
  // highest id plus one; the 0 makes that 1 when there are none yet.
  const {
    id = Math.max(0, ...checkIns.value.map((one) => Number(one.id))) + 1,
    cuuid = newId(),
    time = now(),
    isPushSwjMacc,
  } = before ?? {}
  // Leaves out the token, r and the lists of files. Form values are text, so fields beginning with
  // is or permissionState become numbers: '1' turns into 1, while an empty one stays empty and not
  // 0.
  const fields = Object.entries(params)
    .filter(([name]) => !/^(token|r|lst\w+)$/.test(name))
    .map(([name, value]) => [name, /^(is|permissionState)/.test(name) && value !== '' ? Number(value) : value])
  // The order matters: the fixed fields come last, so that a form cannot override the id, time or
  // user.
  const visit = {
    ...Object.fromEntries(fields),
    ...photosOf(params, cuuid),
    id,
    cuuid,
    time,
    isPushSwjMacc,
    user: user.id,
    reportPerson: user.name,
  }
  checkIns.value = [...checkIns.value.filter((other) => other !== before), visit]
  return { cuuid }
}

/**
 * The fields that save takes from the form, apart from isFocus. Anything else that is sent is
 * ignored.
 */
const editable = [
  'address',
  'projectName',
  'drainageSystem',
  'frequencyRequire',
  'ownerPerson',
  'ownerPersonTel',
  'contractorPerson',
  'contractorPersonTel',
  'supervisingUnit',
  'focusReason',
]

const handlers: Handlers = {
  '/vrek/siteWorkOrder/siteWorkOrderList': takes.get(({ params }) => {
    const { keyword = '', patrolCuuid, sortType, x, y } = params
    if (sortType === '1' && !(x && y)) throw new Refusal('缺少排序位置')
    // Distance for type '1', time left for '2'. Otherwise all rank the same, and as sorting is
    // stable the stored order remains.
    const rank = (site: Site) =>
      sortType === '1' ? Math.hypot(site.centerX - x, site.centerY - y) : sortType === '2' ? timeLeft(site) : 0
    // Filtering makes a new array first, so the sort does not reorder the stored sites.
    const found = sites.value
      .filter((site) => !patrolCuuid || visitsOf(site).some(({ cuuid }) => cuuid === patrolCuuid))
      .filter(
        (site) =>
          among(params.frequencyRequire, site.frequencyRequire) &&
          `${site.projectName} ${site.address}`.includes(keyword),
      )
      .sort((one, other) => rank(one) - rank(other))
      .map(rowOf)
    // This filter has to wait for rowOf, which works out isNeedPatrol. It comes before paging, so
    // that pages are cut from the matching rows only.
    return pageOf(
      found.filter(({ isNeedPatrol }) => among(params.isPatrolReport, isNeedPatrol)),
      params,
    )
  }),
  '/vrek/siteWorkOrder/getSiteByWkt': takes.get(({ params }) => {
    const [x = 0, y = 0] = read(params.wkt) ?? []
    return sites.value.filter((site) => new Polygon({ rings: [ringOf(site)] }).contains({ x, y })).map(rowOf)
  }),
  '/vrek/siteWorkOrder/save': takes.form(
    byWriter(({ params }) => {
      // A field that is not sent is emptied, so the form has to send all of them, changed or not.
      const changes = Object.fromEntries(editable.map((field) => [field, params[field] ?? '']))
      return rowOf(Object.assign(siteOf(params.cuuid), changes, { isFocus: params.isFocus && Number(params.isFocus) }))
    }),
  ),
  '/vrek/siteWorkOrder/siteBlockAnalysisEs': takes.get(({ params }) => ({
    result: { analysis: siteOf(params.cuuid).wells.flatMap(analysisOf) },
  })),
  '/vrek/siteWorkOrder/saveWellRlt': takes.form(
    byWriter(({ params }) => {
      const site = siteOf(params.orderCuuid)
      // The well must exist in the very layer that the request names.
      if (wellCalled(params.wellCuuid)?.table !== params.wellLayer) throw new Refusal('接驳井不存在')
      // The set keeps a well that is connected twice from being listed twice.
      site.wells = [...new Set([...site.wells, params.wellCuuid])]
    }),
  ),
  '/vrek/siteWorkOrder/deleteWellRlt': takes.get(
    byWriter(({ params }) => {
      const site = siteOf(params.orderCuuid)
      site.wells = site.wells.filter((cuuid) => cuuid !== params.wellCuuid)
    }),
  ),
  '/vrek/siteWorkOrder/siteWorkStat': takes.get(({ params }) => statisticsOf(params)),

  '/vrek/sitePatrolReport/patrolReportLsit': takes.get(({ user, params }) =>
    visitsOf(siteOf(params.orderCuuid)).map((visit) => reportOf(visit, user.id)),
  ),
  '/vrek/sitePatrolReport/save': takes.form(byWriter(saveCheckIn)),
  '/vrek/sitePatrolReport/delete': takes.get((call) => {
    // Refuses before anything is removed if the check-in is unknown or somebody else's.
    const visit = ownCheckIn(call)
    checkIns.value = checkIns.value.filter((other) => other !== visit)
  }),
}

export const siteSupervision: Area = { handlers: [handlers] }
