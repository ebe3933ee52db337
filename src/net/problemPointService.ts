import { by, service, type Id, type Page } from './serviceTable'

/** A fault in the pipe network that the data department has found. Coordinates are the city grid's. */
export interface ProblemPoint {
  id?: Id
  /** Such as "逆坡". */
  type?: string
  /** "0" to be examined, "1" to be confirmed, "2" done. */
  reviewStatus?: Id
  /** Where it is dealt with. */
  x?: Id
  y?: Id
  /** The pipe's middle, its start and its end, and where a displaced pipe should lie. */
  centerX?: Id
  centerY?: Id
  sx?: Id
  sy?: Id
  ex?: Id
  ey?: Id
  finalX?: Id
  finalY?: Id
  /** The pipes it is about; the first is the faulty one. */
  lstReturnWkt?: string[]
  pipeLineResult?: ProblemPipe[]

  /** The number that people know it by, and that of the facility. */
  uniqueNumber?: string
  usid?: string
  /** "逆坡2" marks a reverse slope between two pipes. */
  remark?: string
  district?: string
  /** The branch, without "分公司". */
  company?: string
  /** Who owns the facility. */
  manage?: string
  sort?: string
  startAndEndSort?: string
  equipmentType?: string
  laneWay?: string
  checkPerson?: string
  checkTime?: string
  /** "已处理" once the network was corrected. */
  fixStatus?: string
}

/** A pipe or channel of a problem point. Sizes and heights are metres. */
export interface ProblemPipe {
  /** "ps_pipe_zy" or "ps_canal_zy". */
  layerId?: string
  aliasName?: string
  usid?: string
  material?: string
  sort?: string
  /** Diameter, or a channel's width; a channel's height. */
  ds1?: Id
  ds2?: Id
  startHeight: number
  endHeight: number
  length: number
  /** What stands at its end, and the monitoring point there. */
  endLayerId?: string
  endMntid?: Id
}

/** What somebody found at the place. */
export interface ProblemReview {
  id: Id
  problemId: Id
  /** The state that a save gives the problem. */
  reviewStatus: 0 | 1 | 2
  /** 0: the problem is in the data only. */
  sameAsReal: number
  reason?: string[]
  opinion?: string
  suggestion?: string
  remark?: string
}

export type ProblemCounts = Record<'totalNotReview' | 'totalHasReview' | 'total', number>
/** Several states or districts are separated by commas. With a position the nearest come first. */
type ProblemQuery = Page &
  Record<'uniqueNumber' | 'type' | 'manage' | 'reviewStatus' | 'district', string> & { x?: number; y?: number }

export const problemPointService = service({
  /** Names of the districts that the user is responsible for. */
  getUserDistrict: by.sendGet<void, string[]>('getLoginUserDistrict'),
  /** What lies within `buffer` metres of a point. */
  getListByPointAndBuffer: by.sendGet<{ x: number; y: number; buffer: number }, ProblemPoint[]>(),
  getProblemList: by.sendGet<ProblemQuery, ProblemCounts & { records?: ProblemPoint[] }>(),
  getProblemData: by.sendGet<{ id: Id }, ProblemPoint | undefined>(),
  getReviewData: by.sendGet<{ problemId: Id }, ProblemReview[] | undefined>(),
  /** The causes travel as JSON text. */
  saveReviewData: by.sendPost<Omit<ProblemReview, 'reason' | 'remark'> & { reason?: string }, { id: Id }>(),
  removeByProblemId: by.sendGet<{ problemId: Id }>(),
})
