import { isUnanswered } from '@/net/requestFailure'
import { changed, takeStep } from '@/net/steps'
import { userStore } from '@/session/userStore'
import type { RecordBody, UnitRegulationRecord } from '../records'
import { isOpenForEdits } from '../rules/audit'
import { unitRegulationService } from '../unitRegulationService'

interface Saved {
  stored: UnitRegulationRecord | null
  /** An earlier attempt had submitted it, so what was entered since could not be sent. */
  wasSubmitted?: boolean
}

const isOwn = ({ reportPerson }: UnitRegulationRecord) => reportPerson === userStore.getUserInfo()?.name

/**
 * Sends one form's record. Where nobody can tell what became of an attempt, the next one looks for the record first: a
 * new one must not be stored twice. `known` are the unit's records when the form opened.
 */
export function createRecordSaver(known: UnitRegulationRecord[]) {
  /** What an attempt sent of which nobody can tell what became. */
  let unsure: string | undefined

  async function findRecord({ id, unitCuuid }: RecordBody) {
    const records = (await unitRegulationService.getUnitReDtailsList({ unitCuuid })) ?? []
    if (id !== '0') return records.find((record) => record.id === id)
    return records.find((record) => isOwn(record) && !known.some((old) => old.id === record.id))
  }

  return async (entered: RecordBody): Promise<Saved> => {
    const text = JSON.stringify(entered)
    const earlier = unsure ? await findRecord(entered) : undefined
    if (earlier && !isOpenForEdits(earlier)) return { stored: earlier, wasSubmitted: unsure !== text }
    const body = { ...entered, id: earlier?.id ?? entered.id }
    const before = earlier ?? known.find(({ id }) => id === body.id)
    const save = () => unitRegulationService.saveUnitRegulation(body)
    const read = () => findRecord(body)
    const isAsSent = (now: UnitRegulationRecord) => Number(now.reportStstus) === body.reportStstus
    function proof() {
      if (!before) return read
      // A draft that stays a draft proves nothing, but may be stored twice.
      return isAsSent(before) ? save : changed(before, read, (now) => isOwn(now) && isAsSent(now))
    }
    try {
      return { stored: await takeStep({ run: save, find: proof() }) }
    } catch (error) {
      if (isUnanswered(error)) unsure = text
      throw error
    }
  }
}
