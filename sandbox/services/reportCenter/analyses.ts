/*
 * Computes the statistics of the report centre from the live records of hazards, daily checks,
 * reports and exams. Nothing is stored here; each request counts afresh. The hazard, duty and exam
 * figures first pass through askedCompanies, which settles whose data the user may see, and then
 * filter by period or question group. The usage figures skip that step and cover all own
 * companies. Rates go through `share`, which keeps empty groups from dividing by zero.
 */
import dayjs from 'dayjs'
import { declareTypeOf, objectKinds } from '../../../src/areas/safeProduction/objectKinds'
import type {
  CompanyDictionary,
  DutyStatistics,
  ExamStatistics,
  HazardStatistics,
  UsageStatistics,
  UserActivityRow,
} from '../../../src/net/safeProdService'
import type { Account } from '../../accounts'
import { dayText, now } from '../../clock'
import { Refusal, takes, type Call, type Handlers } from '../../handler'
import { isOnline } from '../../sessions'
import { checks, ofToday, workplaces } from '../dailyDuty/record'
import { reports } from '../dailyDuty/reports'
import { companiesOf, isInPeriod, mayRead } from '../dailyDuty/scope'
import { passedDeclarations } from '../declarations/record'
import { attempts, groupOf, questionGroups } from '../onlineStudy/attempts'
import { colleagues, hundredths, ranked } from '../onlineStudy/learners'
import { isRight } from '../onlineStudy/questions'
import { companyIdOf, isOfHeadOffice, ownCompanies, staffOf } from '../safeProduction/companies'
import { riskGrades, riskTypes } from '../safeProduction/hazards/dictionary'
import { hazards, statusOf, type Hazard } from '../safeProduction/hazards/record'

const count = <T>(all: T[], holds: (one: T) => unknown) => all.filter(holds).length
/**
 * A percentage: 1 of 4 gives 25. An empty whole gives 0 instead of NaN.
 */
const share = (part: number, whole: number) => (whole ? hundredths((100 * part) / whole) : 0)
const distinct = (ids: string[]) => new Set(ids).size

/** The company that is asked for, or all that the user may read. */
function askedCompanies({ user, params: { companyId } }: Call) {
  // An explicit company outside the user's reach is refused, not answered with empty figures.
  // Without a companyId, all readable companies are taken.
  if (companyId && !mayRead(user, Number(companyId))) throw new Refusal('无权查看该公司的数据')
  const companies = companiesOf(user).filter(({ id }) => !companyId || id === Number(companyId))
  return { companies, isAsked: (companyId: number) => companies.some(({ id }) => id === companyId) }
}

/** By status code. */
const statusNames = ['待整改', '整改未完成', '整改完成', '超期整改完成', '整改未完成但超期', '整改未完成但超期']

function hazardStatistics(call: Call): HazardStatistics {
  const { companies, isAsked } = askedCompanies(call)
  // `ever` ignores the asked period because the monthly table needs it; all other figures come
  // from `found`.
  const ever = hazards.value.filter(({ object }) => isAsked(Number(object.companyId)))
  const found = ever.filter(({ reportedAt }) => isInPeriod(call.params, reportedAt))
  // This month and the eleven before it, counted back from now whatever period is asked. Twelve
  // months in a row never share a number, so 'MM' without the year is enough as a key.
  const months = Array.from({ length: 12 }, (_, back) => dayjs(now()).subtract(back, 'month'))
  // Codes 4 and 5 share one name, so the status figures are grouped by name and the two codes add
  // up in one row.
  const statusName = (hazard: Hazard) => statusNames[statusOf(hazard)]!
  return {
    allReportNum: found.length,
    riskEliminateGradeStatistic: riskGrades.map(({ id, dictName }) => {
      const gradeNum = count(found, ({ riskGrade }) => riskGrade === id)
      return { riskGradeName: dictName, gradeNum, gradeAccounted: share(gradeNum, found.length) }
    }),
    riskEliminateUnitStatistic: companies.map(({ id, name }) => {
      // In the row below, isSelfEliminate 0 counts towards selfEliminate and 1 towards
      // unSelfEliminate. Only status 2 counts as done on time, while reportDoneNum takes every
      // finished hazard.
      const own = found.filter(({ object }) => Number(object.companyId) === id)
      return {
        companyName: name,
        selfEliminate: count(own, ({ isSelfEliminate }) => isSelfEliminate === 0),
        unSelfEliminate: count(own, ({ isSelfEliminate }) => isSelfEliminate === 1),
        reportFullNum: own.length,
        reportDoneNum: count(own, ({ finished }) => finished),
        reportOnTimeDoneNum: count(own, (hazard) => statusOf(hazard) === 2),
      }
    }),
    riskEliminateRiskTypeStatistic: riskTypes.map(({ id, dictName }) => ({
      riskTypeName: dictName,
      typeNum: count(found, ({ riskType }) => riskType === id),
    })),
    riskEliminateStatusStatistic: [...new Set(found.map(statusName))].map((name) => ({
      statusName: name,
      statusValue: count(found, (hazard) => statusName(hazard) === name),
    })),
    riskEliminateReportTypeStatistic: objectKinds
      .map(({ kind, name }) => ({
        reportTypeName: name,
        reportTypeNum: count(found, ({ object }) => object.kind === kind),
      }))
      .filter(({ reportTypeNum }) => reportTypeNum),
    riskEliminateReportMonthStatistic: Object.fromEntries(
      months.map((month) => [month.format('MM'), count(ever, ({ reportedAt }) => month.isSame(reportedAt, 'month'))]),
    ),
  }
}

function dutyStatistics(call: Call): DutyStatistics {
  const { companies, isAsked } = askedCompanies(call)
  const { startTime, endTime } = call.params
  // Days still to come are not owed, so the period ends today at the latest. Both ends count: from
  // the 1st to the 31st, asked on the 10th, gives 9 + 1 = 10 days. A period that starts in the
  // future gives 0.
  const days = Math.max(0, dayjs(endTime < dayText() ? endTime : dayText()).diff(startTime, 'day') + 1)
  const due = workplaces().filter(({ companyId }) => isAsked(companyId))
  // `due` is searched by identity, so a check counts only if it holds the very declaration object
  // that workplaces() returns.
  const made = checks.value.filter(
    ({ declaration, time }) => due.includes(declaration) && isInPeriod(call.params, time),
  )
  // Not narrowed by company yet; `writers` does that for each row.
  const written = reports.value.filter(({ time }) => isInPeriod(call.params, time))
  // Counts turns, not persons: two workplaces of a kind with 3 and 2 people over 4 days make 4 * 5
  // = 20, and someone who belongs to both counts twice.
  const performed = (type: number) =>
    objectKinds
      .filter(({ declareType }) => declareType === type)
      .map(({ kind, name }) => ({
        declareChildTypeName: name,
        allNum: days * due.filter((one) => one.kind === kind).flatMap(({ people }) => people).length,
        checkNum: made.filter(({ declaration }) => declaration.kind === kind).flatMap(({ covers }) => covers).length,
      }))
  return {
    todyAllCheckNum: made.length,
    companyDailyStatistics: companies.map(({ id, name }) => {
      const own = made.filter(({ declaration }) => declaration.companyId === id)
      // Whoever has ever written a daily report owes one.
      const writers = (list: typeof written) =>
        distinct(list.filter(({ user }) => companyIdOf(user) === id).map(({ user }) => user.id))
      // Here each person counts once, however many workplaces or checks they have. todyCheckRate
      // is the company's part of all checks made, not of those due.
      return {
        companyName: name,
        checkUserNeedNum: distinct(due.filter(({ companyId }) => companyId === id).flatMap(({ people }) => people)),
        checkUserFullNum: distinct(own.flatMap(({ covers }) => covers)),
        reportUserNeedNum: writers(reports.value),
        reportUserFullNum: writers(written),
        todayCheckNum: own.length,
        todyCheckRate: share(own.length, made.length),
      }
    }),
    projectPerformList: performed(1),
    operationPerformList: performed(2),
  }
}

/**
 * The app's groupType is the place in this list plus one, so 1 is 'weekly'. The number is read in
 * examStatistics and written in the group list, hence reordering would change both.
 */
const groupTypes = ['weekly', 'special', 'contest'] as const
const passMark = 80

/** Of each person the best attempt counts. */
function examStatistics(call: Call): ExamStatistics {
  const { companies, isAsked } = askedCompanies(call)
  const { subjectGroupId, groupType } = call.params
  // Without a subjectGroupId the group stays undefined and the attempts of all groups count
  // together.
  const group = subjectGroupId ? groupOf(subjectGroupId, groupTypes[Number(groupType) - 1]!) : undefined
  const given = attempts.value.filter((one) => (!group || one.group === group) && isAsked(one.learner.companyId))
  const best = ranked(given, (own) => Math.max(...own.map(({ answerGrade }) => answerGrade)))
  // Uses every attempt, not just the best ones, so a question answered in two attempts weighs
  // twice in the rate of its label.
  const answers = given.flatMap(({ group, chosen }) =>
    group.questions.map((question) => ({ label: question.label, right: isRight(question, chosen[question.id]) })),
  )
  // The mark itself is enough: 80 passes. The overall rate is taken from those who sat an exam,
  // whereas participateRate below is taken from those who should.
  const passed = count(best, ({ figure }) => figure >= passMark)
  return {
    allReachStandardNum: passed,
    allReachStandardScale: share(passed, best.length),
    companParticipation: companies.map(({ id, name }) => {
      const grades = best.filter(({ learner }) => learner.companyId === id).map(({ figure }) => figure)
      // The lower bound is included and the upper one is not, so 80 falls in scope80To90 and 100
      // only in scope100. Left without an upper bound, band(passMark) equals the sum of the top
      // three bands.
      const band = (from: number, below = Infinity) => count(grades, (grade) => grade >= from && grade < below)
      // The learners in `colleagues` are counted on top of the company's staff accounts, since
      // they may sit exams too.
      const needExamUser = staffOf(id).length + count(colleagues, ({ companyId }) => companyId === id)
      return {
        ...{ companyName: name, needExamUser, isExamUser: grades.length, noExamUser: needExamUser - grades.length },
        participateRate: share(grades.length, needExamUser),
        reachStandardNum: band(passMark),
        branchAvgScope: {
          ...{ scopeUnder60: band(0, 60), scope60To70: band(60, 70), scope70To80: band(70, 80) },
          ...{ scope80To90: band(80, 90), scope90To100: band(90, 100), scope100: band(100) },
        },
      }
    }),
    examLabelStatistics: [...new Set(answers.map(({ label }) => label))].map((labelName) => {
      // Labels are taken from the answers themselves, so each has at least one and a label nobody
      // met gets no row.
      const own = answers.filter(({ label }) => label === labelName)
      return {
        labelName,
        correctRate: share(
          count(own, ({ right }) => right),
          own.length,
        ),
      }
    }),
  }
}

/** Active is who is signed in, or has checked in today. */
function activityOf(staff: Account[]) {
  // The Set serves for quick lookup. Someone who is both online and checked in still counts once,
  // because the count runs over the staff.
  const checkedIn = new Set(ofToday(checks.value).map(({ user }) => user.id))
  const active = count(staff, (user) => isOnline(user) || checkedIn.has(user.id))
  return { registerUserCount: staff.length, dailyActiveUserCount: active, dailyActiveRate: share(active, staff.length) }
}

/**
 * Totals over everything recorded, except for the activity and curDayCheckCount, which are
 * today's.
 */
function usageStatistics(): UsageStatistics {
  const declared = (type: number) => count(passedDeclarations(), ({ kind }) => declareTypeOf(kind) === type)
  const rectified = count(hazards.value, ({ finished }) => finished)
  return {
    ...activityOf(ownCompanies.flatMap(({ id }) => staffOf(id))),
    projectCount: declared(1),
    operatCount: declared(2),
    curDayCheckCount: ofToday(checks.value).length,
    riskEliminateReportCount: hazards.value.length,
    riskEliminateDisposeCount: rectified,
    riskEliminateDisposeRate: share(rectified, hazards.value.length),
  }
}

/**
 * The handlers passed by name that need it receive the whole call, since askedCompanies reads both
 * user and params. The activity rows use the same activityOf as the totals, once for each company.
 */
export const analysisServices: Handlers = {
  '/safeProduction/riskEliminateReport/riskEliminateStatisticDict': takes.get(({ user }): CompanyDictionary => ({
    orgList: companiesOf(user),
    userOrgClassify: isOfHeadOffice(user) ? 'BB' : 'FGS',
  })),
  '/safeProduction/riskEliminateReport/riskEliminateStatistic': takes.get(hazardStatistics),
  '/safeProduction/dailyPerformCheck/getCheckStatistics': takes.get(dutyStatistics),
  '/safeProduction/onlineExamSubjectGroup/getAllGroupData': takes.get(() => ({
    subjectGroups: questionGroups.value.map(({ id, name, kind }) => ({
      groupId: id,
      groupName: name,
      groupType: groupTypes.indexOf(kind) + 1,
    })),
  })),
  '/safeProduction/onlineExamAnswerResult/examSituationStatistics': takes.get(examStatistics),
  '/safeProduction/systemUsageStatistic/safeProductionSystemStatistic': takes.get(usageStatistics),
  '/safeProduction/systemUsageStatistic/safeProductionUserActivityStatistic': takes.get((): UserActivityRow[] =>
    ownCompanies.map(({ id, name }) => ({ companyName: name, ...activityOf(staffOf(id)) })),
  ),
}
