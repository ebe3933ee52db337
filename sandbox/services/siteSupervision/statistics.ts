/*
 * Computes the supervision figures for each requested region, from the sites and check-ins of
 * `sites.ts`. `byArea` picks a region's sites and the check-ins within the period, then hands them
 * to a small function for each list, so all lists share the same selection. Nothing is stored:
 * each call counts afresh.
 */
import type { SiteStatistics } from '../../../src/areas/appIndex/siteSupervision/siteService'
import { dayText } from '../../clock'
import type { Call } from '../../handler'
import { illegalTypes, intervalOf, isOverdue, sites, visitsOf, type CheckIn, type Site } from './sites'

/**
 * Turns the requested way of grouping into the site field whose value must equal the region's
 * name.
 */
const fields: Record<string, keyof Site> = {
  按行政区: 'district',
  按分公司: 'company',
  按污水系统: 'sewageSystem',
  按分区: 'zone',
}

const count = <T>(list: T[], holds: (one: T) => unknown) => list.filter(holds).length
/**
 * `visitsOf` gives the latest first, so the entry at + 1 is the visit before; the oldest has none
 * and gets a gap of 0. Seeded visits 35 and 55 days ago leave a gap of 20 days: late for an
 * interval of 7 or 14, not for 30.
 */
const lateVisits = (site: Site) =>
  count(
    visitsOf(site).map(({ time }, at, all) => time - (all[at + 1]?.time ?? time)),
    (gap) => gap > intervalOf(site),
  )

/** Sites as they are now, and the check-ins of the period. */
export function statisticsOf({ statWay, statAreas = '', startTime, endTime }: Call['params']): SiteStatistics {
  const isInPeriod = ({ time }: CheckIn) => dayText(time) >= startTime && dayText(time) <= endTime
  const byArea = (figures: (area: { all: Site[]; open: Site[]; visits: CheckIn[] }) => Record<string, number>) =>
    String(statAreas)
      .split(',')
      .map((region) => {
        // Only the day is compared. With the time left on, a site reported on the last day would
        // sort after `endTime` and drop out.
        const all = sites.value.filter(
          (site) => site[fields[statWay]!] === region && site.reportTime!.slice(0, 10) <= endTime,
        )
        const open = all.filter(({ isFinished }) => !isFinished)
        return { region, ...figures({ all, open, visits: all.flatMap(visitsOf).filter(isInPeriod) }) }
      })

  return {
    totalMapList: byArea(({ all, open }) => ({
      reportNum: all.length,
      isPatrolNum: open.length,
      hasPermissionNum: count(open, (site) => visitsOf(site)[0]?.permissionState),
    })),
    isPatrolStatList: byArea(({ all, open }) => ({ siteNum: all.length, isPatrolNum: open.length })),
    illegalAndReformStatList: byArea(({ visits }) => {
      // The three counts of reformed, not reformed and unpushed, and not reformed but pushed add
      // up to `illegalNum`.
      const illegal = visits.filter(({ isillegallyPs }) => isillegallyPs)
      return {
        normalNum: visits.length - illegal.length,
        illegalNum: illegal.length,
        reformNum: count(illegal, ({ isReform }) => isReform),
        wzgAndNotSwjMacc: count(illegal, ({ isReform, isPushSwjMacc }) => !isReform && !isPushSwjMacc),
        wzgAndSwjMacc: count(illegal, ({ isReform, isPushSwjMacc }) => !isReform && isPushSwjMacc),
        pushCitySwjMacc: 0,
      }
    }),
    illegalTypeStatList: byArea(({ visits }) =>
      Object.fromEntries(
        illegalTypes.map(({ text, value }) => [
          text,
          count(visits, ({ illegalType }) => illegalType?.split(',').includes(value)),
        ]),
      ),
    ),
    overdueStatList: byArea(({ open }) => ({
      onTimeSiteNum: open.length - count(open, isOverdue),
      overdueSiteNum: count(open, isOverdue),
      overdueNum: open.reduce((sum, site) => sum + lateVisits(site), count(open, isOverdue)),
    })),
  }
}
