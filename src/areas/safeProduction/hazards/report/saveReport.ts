import { dataOrRefusal, RequestFailure } from '@/net/requestFailure'
import { safeProdService, type RiskInfo } from '@/net/safeProdService'
import type { Id } from '@/net/serviceTable'

/**
 * Saves one report however often it is called, as after a failed photo upload: the same record is not sent again,
 * and one that the user has changed meanwhile updates the saved one. Answers the report's id.
 */
export function createReportSaver(id?: Id) {
  let saved = ''
  return async (record: RiskInfo): Promise<Id> => {
    const text = JSON.stringify(record)
    if (id === undefined) {
      const created = dataOrRefusal(await safeProdService.commitRiskInfo(record))
      if (!created?.id) throw new RequestFailure('')
      id = created.id
    } else if (text !== saved) dataOrRefusal(await safeProdService.updateRiskInfo({ ...record, id }))
    saved = text
    return id
  }
}
