import { by, service, type Id, type Page } from '../serviceTable'

/** Days as "YYYY-MM-DD"; an empty company means all. */
export type StatisticsQuery = { startTime: string; endTime: string; companyId: Id }

/** Per cent, shown as it comes. */
type Share = number | string

export interface CompanyDictionary {
  orgList: { id: Id; name: string }[]
  /** Where the user belongs: "BB" may look at all companies together, "FGS" and "WGZX" start with the first. */
  userOrgClassify: string
}

export interface HazardStatistics {
  allReportNum: number
  riskEliminateGradeStatistic: { riskGradeName: string; gradeNum: number; gradeAccounted: Share }[]
  riskEliminateUnitStatistic: {
    companyName: string
    selfEliminate: number
    unSelfEliminate: number
    /** All hazards, those put right, and those put right in time. */
    reportFullNum: number
    reportDoneNum: number
    reportOnTimeDoneNum: number
  }[]
  riskEliminateRiskTypeStatistic: { riskTypeName: string; typeNum: number }[]
  riskEliminateStatusStatistic: { statusName: string; statusValue: number }[]
  riskEliminateReportTypeStatistic: { reportTypeName: string; reportTypeNum: number }[]
  /** By the month's number. */
  riskEliminateReportMonthStatistic: Record<string, number>
}

type Performed = { declareChildTypeName: string; allNum: number; checkNum: number }[]

export interface DutyStatistics {
  todyAllCheckNum: number
  companyDailyStatistics: {
    companyName: string
    /** People who had to check in, and who did. */
    checkUserNeedNum: number
    checkUserFullNum: number
    /** The same of the daily report. */
    reportUserNeedNum: number
    reportUserFullNum: number
    todayCheckNum: number
    todyCheckRate: Share
  }[]
  projectPerformList: Performed
  operationPerformList: Performed
}

type ScoreBand = 'scopeUnder60' | 'scope60To70' | 'scope70To80' | 'scope80To90' | 'scope90To100' | 'scope100'

export interface ExamStatistics {
  allReachStandardNum: number
  allReachStandardScale: Share
  companParticipation: {
    companyName: string
    needExamUser: number
    isExamUser: number
    noExamUser: number
    participateRate: Share
    reachStandardNum: number
    branchAvgScope: Record<ScoreBand, number>
  }[]
  examLabelStatistics: { labelName: string; correctRate: number }[]
}

export interface UsageStatistics {
  registerUserCount: number
  dailyActiveUserCount: number
  dailyActiveRate: Share
  projectCount: number
  operatCount: number
  curDayCheckCount: number
  riskEliminateReportCount: number
  riskEliminateDisposeCount: number
  riskEliminateDisposeRate: Share
}

export interface UserActivityRow {
  companyName: string
  registerUserCount: number
  dailyActiveUserCount: number
  dailyActiveRate: number
}

export const statistics = service({
  riskEliminateStatisticDict: by.getJson<void, CompanyDictionary>(),
  riskEliminateStatistic: by.getJson<StatisticsQuery, HazardStatistics>(),
  getCheckStatistics: by.getJson<StatisticsQuery, DutyStatistics>(),
  getAllGroupData: by.getJson<Page, { subjectGroups?: { groupId: Id; groupName: string; groupType: Id }[] }>(),
  examSituationStatistics: by.getJson<{ groupType: Id; subjectGroupId: Id; companyId: Id }, ExamStatistics>(),
  safeProductionSystemStatistic: by.getJson<void, UsageStatistics | undefined>(),
  getUserActivityStatistic: by.getJson<void, UserActivityRow[] | undefined>(),
})
