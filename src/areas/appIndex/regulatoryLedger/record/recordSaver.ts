import { outdated, readNow } from '@/net/presentRecord'
import { isUnanswered } from '@/net/requestFailure'
import type { Id } from '@/net/serviceTable'
import { changed, takeStep } from '@/net/steps'
import { userStore } from '@/session/userStore'
import type { RecordBody, UnitRegulationRecord } from '../records'
import { isOpenForEdits } from '../rules/audit'
import { isStillAs } from '../rules/ownEntries'
import { unitRegulationService } from '../unitRegulationService'

const isOwn = ({ reportPerson }: UnitRegulationRecord) => reportPerson === userStore.getUserInfo()?.name

/**
 * Sends one form's record, of this id or "0". Where nobody can tell what became of an attempt, the next one looks for
 * the record first: a new one must not be stored twice. `known` are the unit's records when the form opened.
 */
export function createRecordSaver(unitCuuid: string, id: Id, known: UnitRegulationRecord[]) {
  /** The last attempt, if nobody can tell what became of it. */
  let unsure: { entered: string; body: RecordBody } | undefined
  const isNew = id === '0'

  async function findRecord() {
    const records = (await unitRegulationService.getUnitReDtailsList({ unitCuuid })) ?? []
    if (!isNew) return records.find((record) => record.id === id)
    return records.find((record) => isOwn(record) && !known.some((old) => old.id === record.id))
  }

  /** A record may go on bearing the name of whoever began it. */
  const isFrom = (body: RecordBody, now: UnitRegulationRecord) => isOwn(now) || isStillAs(body, now)

  return {
    /**
     * The record as the server has it, before anything is sent; nothing while it has none. Only an attempt of the
     * user's own may have submitted it.
     */
    async present() {
      if (isNew && !unsure) return undefined
      const { found } = await readNow(async () => ({ found: await findRecord() }))
      const isOpen = found ? isOpenForEdits(found) || (unsure && isFrom(unsure.body, found)) : isNew
      if (!isOpen) throw outdated('监管信息')
      return found
    },

    /** Whether the attempt in doubt had sent all this. */
    hadSent: (entered: string) => unsure?.entered === entered,

    async save(filled: RecordBody, entered: string, before?: UnitRegulationRecord) {
      const body = { ...filled, id: before?.id ?? id }
      const save = () => unitRegulationService.saveUnitRegulation(body)
      function proof() {
        if (!before) return findRecord
        const isAsSent = (now: UnitRegulationRecord) => Number(now.reportStstus) === body.reportStstus
        // A draft that stays a draft proves nothing, but may be stored twice.
        return isAsSent(before) ? save : changed(before, findRecord, (now) => isAsSent(now) && isFrom(body, now))
      }
      try {
        return await takeStep({ run: save, find: proof() })
      } catch (error) {
        if (isUnanswered(error)) unsure = { entered, body }
        throw error
      }
    },
  }
}
