import { by, service, type Id } from './serviceTable'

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
}

export const problemPointService = service({
  /** Names of the districts that the user is responsible for. */
  getUserDistrict: by.sendGet<void, string[]>('getLoginUserDistrict'),
  /** What lies within `buffer` metres of a point. */
  getListByPointAndBuffer: by.sendGet<{ x: number; y: number; buffer: number }, ProblemPoint[]>(),
})
