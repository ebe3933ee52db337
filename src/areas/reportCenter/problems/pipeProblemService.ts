import type { Query } from '@/net/requestLayer'
import { by, service } from '@/net/serviceTable'

/** `wkt` is its area, in the city's grid. */
export type PipeProblemRecord = Partial<Record<'address' | 'reportUser' | 'reportTime' | 'description' | 'wkt', string>>

export const pipeProblemService = service({
  /** Between two times, "YYYY-MM-DD HH:mm:ss". */
  pipeDataProblemReport: by.get<
    { startDate: string; endDate: string; pageNo: number; pageSize: number },
    { details?: PipeProblemRecord[] } | undefined
  >(),
  addImportantProblem: by.postJson<Query>(),
})
