import { change, type RequestOptions } from '../requestLayer'
import { by, service, type Id } from '../serviceTable'

/** An area (POLYGON) in which the data do not match the ground. */
export type QuestionArea = { problemType: string; wkt: string; description: string }

export type PipeDataProblemReport = {
  reportUser: string
  /** "YYYY-MM-DD HH:mm" */
  reportTime: string
  address: string
  problemFacility: string
  /** What is wrong, separated by commas. */
  description: string
  /** POLYGON. */
  wkt: string
}

const save =
  <P extends QuestionArea | PipeDataProblemReport>(id: 'createQuestionArea' | 'submitPipeDataProblemReport') =>
  async (parameter: P, options?: RequestOptions): Promise<{ id: Id }> => {
    // Here the new id stands beside the data.
    const reply = await change<{ id: Id }>({ id, parameter }, options)
    return { id: (reply as { id?: Id }).id ?? reply.data?.id ?? '' }
  }

/** Where the charts are wrong. */
export const dataProblems = {
  ...service({
    /** Examines the problem points in an area (POLYGON) anew. */
    updatePipeProblemPoint: by.postQuery<{ wkt: string }>(),
  }),
  createQuestionArea: save<QuestionArea>('createQuestionArea'),
  submitPipeDataProblemReport: save<PipeDataProblemReport>('submitPipeDataProblemReport'),
}
