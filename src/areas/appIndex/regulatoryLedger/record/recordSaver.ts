import { isUnanswered } from '@/net/requestFailure'
import { userStore } from '@/session/userStore'
import type { RecordBody, UnitRegulationRecord } from '../records'
import { isOpenForEdits } from '../rules/audit'
import { unitRegulationService } from '../unitRegulationService'

interface Saved {
  stored: UnitRegulationRecord | null
  /** An earlier attempt had submitted it, so nothing was sent. */
  wasSubmitted?: boolean
}

/**
 * Sends one form's record. After a lost answer the record may be there, so the next attempt looks for it first:
 * a new record must not be stored twice. `known` are the unit's records when the form opened.
 */
export function createRecordSaver(known: UnitRegulationRecord[]) {
  let isUnsure = false

  async function findStored({ id, unitCuuid }: RecordBody) {
    const records = (await unitRegulationService.getUnitReDtailsList({ unitCuuid })) ?? []
    if (id !== '0') return records.find((record) => record.id === id)
    const writer = userStore.getUserInfo()?.name
    return records.find((record) => record.reportPerson === writer && !known.some((old) => old.id === record.id))
  }

  return async (body: RecordBody): Promise<Saved> => {
    const earlier = isUnsure ? await findStored(body) : undefined
    if (earlier && !isOpenForEdits(earlier)) return { stored: earlier, wasSubmitted: true }
    try {
      return { stored: await unitRegulationService.saveUnitRegulation({ ...body, id: earlier?.id ?? body.id }) }
    } catch (error) {
      isUnsure ||= isUnanswered(error)
      throw error
    }
  }
}
