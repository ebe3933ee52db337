import { by, service, type Id, type Page } from '../serviceTable'
import type { CompanyScope } from './study'

export interface ScoreRank {
  score: number
  /** The user's place in the branch and in the whole company. */
  branchRank: Id
  fullRank: Id
}

export interface ExamScoreReport {
  companyName: string
  weekScoreRank: ScoreRank
  monthScoreRank: ScoreRank
  yearScoreRank: ScoreRank
  fullScoreRank: ScoreRank
}

/** Best first. */
type ScoreTop = { userName: string; answerScore: number }[]

export interface ExamScoreTopList {
  companyName?: string
  monthTop?: ScoreTop
  yearTop?: ScoreTop
  fullTop?: ScoreTop
}

export interface WeeklyExamInfo {
  recentGrade: number
  avgGrade: number
  /** How often the user may still try this week. */
  surplusAnswerTime: number
}

export interface SpecialExamGroup {
  groupId: Id
  specialGroupName: string
  highestGrade: number
  recentGrade: number
  avgGrade: number
  /** Whether the user may still try. */
  isAnswer: boolean
}

/** Best first. */
type GradeTop = { userName: string; answerGrade: number }[]
/** Without a place the user is not ranked. */
type OwnGrade = { userRank?: number | null; answerGrade: number }

/** Ranked by a single attempt (`onece`) and by the average. */
export interface SpecialRankList {
  companyName?: string
  /** Who asks. */
  userName: string
  oneceTopRank?: GradeTop
  avgTopRank?: GradeTop
  selfOnceRank: OwnGrade
  selfAvgRank: OwnGrade
}

export interface ContestGroup {
  id: Id
  contestName: string
  /** 3 has ended. */
  contestStatus: 1 | 2 | 3
  openTimeScope: string
  /** Whether the user may still answer. */
  isAnswer: boolean
  /** Seconds. */
  answerConsum: number
  /** "-" without an answer. */
  answerGrade: number | string
}

export interface ContestRankList {
  companyName?: string
  /** Best first; `answerUser` is the user's id. */
  topRank?: { answerUser: Id; userName: string; answerGrade: number }[]
}

export interface ReviewQuestion {
  subjectType?: Id
  subjectTypeName: string
  subjectContent: string
  /** Whether the user was right. */
  isCorrect: boolean
  optionList: { id: Id; opttionContent: string; isCorrect: boolean }[]
  /** Holds the ids of what the user chose. */
  answerSelectOption: string
  answerAnalysis?: string
}

/** With `success` "false" there is nothing to show, and `msg` may say why. */
export interface ContestReview {
  contestSubjectList?: ReviewQuestion[]
  success?: string
  msg?: string
}

export interface Question {
  id: Id
  /** A code of `getSubjectDict`. */
  subjectType: Id
  subjectContent: string
  optionList: { id: Id; opttionContent: string }[]
}

/** The questions of one attempt. */
export interface ExamPaper {
  /** The server grades each paper once, however often it is handed in. */
  paperId: string
  groupName: string
  subjectList: Question[]
}

export interface HandedPaper {
  paperId: string
  /** JSON: for each question its `subjectId`, and as `answerSelectOption` the chosen ids with commas between. */
  answers: string
  /** Seconds. */
  answerConsum: number
}

export interface ExamResult {
  answerGrade: number
  correctNum: number
}

export const exams = service({
  getUserScoreInfo: by.getJson<void, ExamScoreReport | undefined>(),
  getScoreTopRankInfo: by.getJson<{ companyScope: CompanyScope }, ExamScoreTopList>(),

  getWeekGroupAndUserGrade: by.getJson<void, WeeklyExamInfo | undefined>(),
  getSubjectGroupByType: by.getJson<{ groupType: '0' }, { id: Id }>(),
  getSpecialGroupAndUserGrade: by.getJson<Page, { records?: SpecialExamGroup[] }>(),
  /** 0 the first fifty, 1 all. */
  getSpecailTopRankList: by.getJson<{ companyScope: CompanyScope; rankUserNum: 0 | 1; groupId: Id }, SpecialRankList>(),
  getExamGroupAnwserData: by.getJson<{ groupId: Id }, ExamPaper>(),
  getSubjectDict: by.getJson<void, { subjectType: { code: Id; name: string; multiple: boolean }[] }>(),
  saveExamAnswerResult: by.getResult<HandedPaper, ExamResult>(),

  userContestAnswerPageList: by.getJson<Page, { records?: ContestGroup[] }>(),
  getContestAnswerTopRankList: by.getJson<{ companyScope: CompanyScope; subjectGroupId: Id }, ContestRankList>(),
  getContestAnswer: by.getJson<{ subjectGroupId: Id; userId: Id }, ContestReview | undefined>(),
  getContestAnswerSubject: by.getJson<{ subjectGroupId: Id }, ExamPaper>(),
  saveContestAnswerResult: by.getResult<HandedPaper, ExamResult>(),
})
