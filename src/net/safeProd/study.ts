import { by, service, type Id, type Page, type Unsettled } from '../serviceTable'

/** "0" the user's own branch, "1" the whole company. */
export type CompanyScope = '0' | '1'

export interface StudyFile {
  id: Id
  /** Without the dot. */
  fileExt: string
  bizType: string
  /** Without the extension. */
  sourceFileName: string
}

export interface StudyItem {
  id: Id
  studyTitle: string
  createTime: string
  /** HTML. */
  studyContent: string
  /** 0 news, 1 video, 2 material. */
  studyType: Id
  /** Of materials: 0 notice, 1 rule, 2 other. */
  dataType?: Id
  onlineStudyCoverImg?: StudyFile[]
  onlineStudyVideo?: StudyFile[]
  onlineStudyAttachment?: StudyFile[]
  /** A video elsewhere, without "https://". */
  studyVideoLink?: string
}

export interface StudyRank {
  /** Hours. */
  studyTime: number
  /** The user's place in the branch and in the whole company. */
  branchRank: Id
  fullRank: Id
}

export interface StudyReport {
  companyName: string
  studyWeekRank: StudyRank
  studyMonthRank: StudyRank
  studyYearRank: StudyRank
  studyFullRank: StudyRank
}

/** Hours, best first. */
type StudyTop = { userName: string; studyDuration: number }[]

export interface StudyTopList {
  companyName: string
  weekTop: StudyTop
  monthRankTop: StudyTop
  yearRankTop: StudyTop
  fullRankTop: StudyTop
}

export interface StudyTimeRecord {
  userName: string
  /** Seconds in all. */
  studyDuration: number
  /** When the user last had it open. */
  studyTime: string
}

export const study = service({
  onlineStudyPage: by.getJson<Page & { studyType: 0 | 1 | 2 }, { records: StudyItem[] }>(),
  /** Addresses without "http://". */
  getAllRelateLinks: by.getJson<void, { websiteTitle: string; websiteAddress: string }[]>(),
  getUserReport: by.getJson<void, StudyReport>(),
  getTopRankList: by.getJson<{ companyScope: CompanyScope }, StudyTopList>(),
  getOlStudyRecord: by.getJson<{ studyId: Id }, StudyTimeRecord[]>(),
  /** Whole seconds. */
  saveOlStudyTime: by.getJson<{ studyId: Id; studyDuration: number }>(),
  updateStudyDuration: by.getResult<Unsettled>(),
  loadUserStudyDuration: by.getJson<Unsettled>(),
})
