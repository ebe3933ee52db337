/*
 * Answers the daily reports by company, department and period, together with the lists that these
 * filters choose from. What a reader gets depends on the company of each report's author. The
 * handlers change nothing, and `reports` starts out empty.
 */
import { infoTypeOf } from '../../../src/areas/safeProduction/objectKinds'
import type { DailyReportSection } from '../../../src/net/safeProdService'
import type { Account } from '../../accounts'
import { timeText } from '../../clock'
import { takes, type Handlers } from '../../handler'
import { companies } from '../../organisation'
import { among, pageOf } from '../../paging'
import { remember } from '../../state'
import { passedDeclarations } from '../declarations/record'
import { companyIdOf, companyName } from '../safeProduction/companies'
import { companiesOf, isInPeriod, mayRead, newestFirst } from './scope'

/** Written at the office: the app only reads them. */
export interface Report {
  id: number
  user: Account
  time: number
  contentRelateList: DailyReportSection[]
}

export const reports = remember<Report[]>(() => [])

/**
 * Each department carries the id of its company, by which the handler below narrows the list to
 * what the user may read. A company without children adds none.
 */
const departments = companies.flatMap(({ id: companyId, children = [] }) =>
  children.map(({ id, name }) => ({ id, name, companyId })),
)

export const reportServices: Handlers = {
  '/safeProduction/dailyReport/getDailyReportDict': takes.get(({ user }) => ({
    companyList: companiesOf(user),
    departmentList: departments.filter(({ companyId }) => mayRead(user, Number(companyId))),
    projectList: passedDeclarations().map(({ id, name, kind }) => ({ id, name, infoType: infoTypeOf(kind) })),
  })),

  '/safeProduction/dailyReport/list': takes.get(({ params, user: reader }) => {
    // The caller is renamed `reader` because each report has a `user` of its own, its author,
    // whose company and department are tested here.
    const found = reports.value.filter(
      ({ user, time }) =>
        mayRead(reader, companyIdOf(user)) &&
        among(params.companyId, companyIdOf(user)) &&
        among(params.departmentId, user.department) &&
        isInPeriod(params, time),
    )
    const page = pageOf(newestFirst(found), params)
    // Taking `user` and `time` out keeps the whole account out of the answer; only names and a
    // formatted time go in. The department's name stays undefined if no company lists it.
    const records = page.records.map(({ user, time, ...report }) => ({
      ...report,
      reportTime: timeText(time),
      reportPersonName: user.name,
      companyName: companyName(companyIdOf(user)),
      departmentName: departments.find(({ id }) => id === user.department)?.name,
    }))
    return { ...page, records }
  }),
}
