/*
 * Lists the problems reported on pipe data and takes in new ones. Both handlers share doubts: a
 * new problem goes to the front, so a list cut to pageSize drops those further back first.
 */
import { readArea } from '../../city/shapes'
import { addressText } from '../../city/addresses'
import { takes, type Handlers } from '../../handler'
import { doubts, raise } from '../appIndex/dataCheck'

export const problemServices: Handlers = {
  '/vrek/pipeDataProblemReport/getProblemsByDate': takes.get(({ params: { startDate, endDate, pageSize } }) => ({
    details: doubts.value
      .filter(({ reportTime }) => `${reportTime}:00` >= startDate && `${reportTime}:00` <= endDate)
      .slice(0, Number(pageSize))
      .map(({ reportUser, reportTime, description, wkt }) => {
        const address = addressText(readArea(wkt!)!.extent.center)
        return { address, reportUser, reportTime, description, wkt }
      }),
  })),
  '/vrek/pipeDataProblemReport/addImportantProblem': takes.form(({ user, params }) => {
    // The defaults fill in absent fields only; an empty text that was sent stays empty.
    const { wkt = '', description = '', problemType = '其他类型' } = params
    doubts.value.unshift(raise(user, { wkt, description, problemType }))
  }),
}
