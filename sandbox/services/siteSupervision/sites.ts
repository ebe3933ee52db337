/*
 * Seeds the building sites that are under supervision and their check-ins, and derives due dates
 * and a map layer from them. Planned sites get their district, company and sewage system from
 * their coordinates, then `sites` adds the ids and supervision data. `checkIns` is built from
 * `sites` and points back through `orderCuuid`. Whether a site is overdue is not stored: it is
 * worked out from its latest check-in, its importance and the clock whenever it is asked for.
 */
import type { SitePatrolReport, SiteWorkOrder } from '../../../src/areas/appIndex/siteSupervision/siteService'
import { addressText } from '../../city/addresses'
import { branchAt, subZoneAt } from '../../city/places'
import { quarters } from '../../city/quarters'
import { boxRing } from '../../city/shapes'
import { stations } from '../../city/stations'
import { day, dayText, now, timeText } from '../../clock'
import type { MapService } from '../../mapServer/service'
import { areas } from '../../mapServer/styles'
import { remember } from '../../state'
import { seedPhotos } from '../common/seedPhotos'

/** How often a site of each importance is visited. */
export const importances = [
  { value: '1', text: '重点（每周一次）', days: 7 },
  { value: '2', text: '一般（两周一次）', days: 14 },
  { value: '3', text: '次要（每月一次）', days: 30 },
]
/**
 * Values are text and count from one, so '1' is 覆盖井盖 and '6' is 其他. Check-ins store the value, not
 * the text.
 */
export const illegalTypes = ['覆盖井盖', '堵塞管道', '施工破坏管道', '未设置隔油池', '偷排泥浆', '其他'].map(
  (text, at) => ({ text, value: String(at + 1) }),
)

/** `wells` are the `cuuid`s of those it is hooked up to. */
export type Site = SiteWorkOrder & { centerX: number; centerY: number; wells: string[]; isFinished?: boolean }
/**
 * `orderCuuid` holds the `cuuid` of the visited site, while `cuuid` is the visit's own.
 * `illegalType` takes values of `illegalTypes`; the statistics split it at commas, so it can hold
 * several.
 */
export type CheckIn = SitePatrolReport & {
  cuuid: string
  orderCuuid: string
  user: string
  time: number
  illegalType?: string
}

const kinds = ['安置房项目', '地铁站工地', '医院扩建工程', '综合管廊工程', '学校改造工程']
/**
 * Each quarter gets one site of every kind. The first four stand in a column 210 east of its
 * corner, at 150, 400, 650 and 900 north; the fifth starts a second column at 460 and 150. Kinds
 * at even positions have a well: the third (at = 2) gets S307, the second has none.
 */
const planned = [
  { projectName: '泰城路地下车库工程', x: 42960, y: 30250, wells: ['CU-S9', 'CU-I1'] },
  ...quarters.flatMap(({ code, name, west, south }) =>
    kinds.map((kind, at) => ({
      projectName: name + kind,
      x: west + (at < 4 ? 210 : 460),
      y: south + (at % 4) * 250 + 150,
      wells: at % 2 ? [] : [`CU-${code}-S${(at % 4) + 1}07`],
    })),
  ),
].map(({ x, y, ...site }) => {
  const away = (station: { x: number; y: number }) => Math.hypot(station.x - x, station.y - y)
  // Takes the system of the nearest station. On a tie the earlier station stays, because only a
  // strictly shorter distance replaces it.
  const { system } = stations.reduce((nearest, station) => (away(station) < away(nearest) ? station : nearest))
  // Every planned point must lie inside a sub-zone. A point outside all of them would make this
  // destructuring throw while the module loads.
  const { district, fullName: zone } = subZoneAt({ x, y })!
  return {
    ...site,
    centerX: x,
    centerY: y,
    address: addressText({ x, y }),
    district,
    zone,
    company: branchAt({ x, y }),
    sewageSystem: system,
  }
})

/**
 * Ids, importance and the other variations follow from the position in `planned`, so inserting a
 * site anywhere but at the end shifts those of all later ones.
 */
export const sites = remember(() =>
  planned.map((site, at): Site => ({
    ...site,
    cuuid: `site${at + 1}`,
    reportTime: timeText(now() - (60 + at * 5) * day),
    drainageSystem: at % 4 ? '分流制' : '合流制',
    frequencyRequire: importances[at % 3]!.value,
    ...{ ownerPerson: '穗安城建投资有限公司', ownerPersonTel: '13800002001', supervisingUnit: '明正工程监理有限公司' },
    ...{ contractorPerson: `穗建第${(at % 5) + 1}工程公司`, contractorPersonTel: '13800002002' },
    ...{ pipeConclude: site.wells.length ? '有' : '', isFocus: at % 6 ? 0 : 1, focusReason: at % 6 ? '' : '2' },
    isFinished: at % 13 === 12,
  })),
)

/** Every other site is overdue. Each also has a check-in from before today's form. */
export const checkIns = remember(() =>
  sites.value.flatMap(({ cuuid: orderCuuid }, at): CheckIn[] => {
    const cuuid = `visit${at + 1}`
    const photo = (bizType: string) =>
      seedPhotos({ server: 'vrek', bizId: cuuid, bizType, first: at }).map(({ id }) => ({ id }))
    const visit = {
      orderCuuid,
      user: '1931',
      reportPerson: '罗建',
      checkSituation: '三级沉淀池运行正常',
      measure: '提醒施工方定期清理沉淀池',
    }
    // True for at = 3, 8, 13 and so on. Site 3 gets type '4' and is reformed; site 8 gets type
    // '1', is not reformed and is pushed.
    const isIllegal = at % 5 === 3
    // Even positions were last visited 35 days ago, longer than the longest interval of 30; odd
    // ones 1 to 5 days ago, within the shortest of 7. Ids 2 * at + 1 and 2 * at + 2 never collide
    // between sites.
    return [
      {
        ...visit,
        id: 2 * at + 1,
        cuuid: `${cuuid}-old`,
        time: now() - 55 * day,
        existProblem: '围蔽外有少量泥浆',
        isillegallyPs: 0,
        siteWorkScene: photo('siteWorkScene'),
      },
      {
        ...{ ...visit, id: 2 * at + 2, cuuid, time: now() - (at % 2 ? 1 + (at % 5) : 35) * day },
        ...{
          isWsDischarge: 0,
          isPolicyExtraPs: 0,
          isTellContractor: 0,
          permissionState: 1,
          permitValidityDay: dayText(now() + 200 * day),
        },
        isillegallyPs: Number(isIllegal),
        ...(isIllegal && { illegalType: String((at % 4) + 1), isReform: at % 2, isPushSwjMacc: Number(at % 4 === 0) }),
        siteWorkPatrolNotification: photo('siteWorkPatrolNotification'),
        siteWorkPermission: photo('siteWorkPermission'),
      },
    ]
  }),
)

/** The latest first. */
export const visitsOf = ({ cuuid }: Site) =>
  checkIns.value.filter(({ orderCuuid }) => orderCuuid === cuuid).sort((a, b) => b.time - a.time)

/**
 * An unknown or absent importance counts as the 30 days of the least important.
 */
export const intervalOf = (site: Site) =>
  (importances.find(({ value }) => value === site.frequencyRequire)?.days ?? 30) * day

/** Milliseconds until the next visit is due. */
export const timeLeft = (site: Site) => (visitsOf(site)[0]?.time ?? 0) + intervalOf(site) - now()
/**
 * A finished site is never overdue. An open one without check-ins is, since its last visit then
 * counts as time 0.
 */
export const isOverdue = (site: Site) => !site.isFinished && timeLeft(site) < 0

export const ringOf = ({ centerX: x, centerY: y }: Site) => boxRing(x - 35, y - 28, x + 35, y + 28)

/**
 * Each site falls into exactly one of the two layers; finished ones go to the ordinary layer.
 * `features` is a function, so the split follows the clock and new check-ins.
 */
export const siteLayer: MapService = [true, false].map((overdue) => ({
  title: overdue ? '超期工地' : '工地监管',
  features: () =>
    sites.value
      .filter((site) => isOverdue(site) === overdue)
      .map((site) => ({ path: ringOf(site), fields: { name: site.projectName ?? '' } })),
  style: areas({ colour: overdue ? '#b25c00' : '#0f6096', opacity: 0.25, name: 'name', namedBelow: 1.5 }),
}))
