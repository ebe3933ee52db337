import { isSame, withOwnChanges } from '@/net/ownChanges'
import { groupsOf, handleCycleItem } from './checkList'
import { regulationAdviceChange, typedConclusion } from './conclusions'
import { copyOf } from './values'
import { allWells } from './wells'
import { isPhotoEntry, itemOf, type UnitCheckItem, type WorkingRecord } from './workingRecord'

/* Several supervisors may fill in one draft. What each has entered counts: answer by answer, and well by well. */

/** Whether a stored record says all that an earlier picture of it does: what was read of it, or sent. */
export function isStillAs(picture: unknown, now: unknown): boolean {
  if (typeof picture !== 'object' || !picture || !now || !Object.keys(picture).length) return isSame(picture, now)
  if (Array.isArray(picture) && picture.length !== (now as unknown[]).length) return false
  return Object.entries(picture).every(([name, value]) => isStillAs(value, (now as Record<string, unknown>)[name]))
}

/** All that can be entered, by its place in the record. */
export type Entries = Record<string, unknown>

const isPhotoList = (place: string) => / photos value$|Imgs$/.test(place)

/** What stands in a record, once `entries` are put into it. */
function entriesOf(log: WorkingRecord, entries: Entries = {}): Entries {
  const found: Entries = {}
  function take(place: string, holder: object, names: string[]) {
    const fields = holder as Entries
    for (const name of names) {
      const at = `${place} ${name}`
      if (at in entries) fields[name] = entries[at]
      found[at] = fields[name]
    }
  }

  function takeItem(item: UnitCheckItem, group?: number) {
    const place = `${item.id}/${group ?? ''}${isPhotoEntry(item) ? ' photos' : ''}`
    take(place, item, ['checked', 'value', '_value'])
    // A counter has its groups only once its count is there.
    handleCycleItem(item)
    for (const child of item.optionList) takeItem(child, group)
    groupsOf(item).forEach((members, at) => members.forEach((member) => takeItem(member, group ?? at)))
  }
  for (const item of Object.values(log.sections).flat()) takeItem(item)

  for (const { well } of allWells(log)) {
    const place = `well ${well.usid}`
    const entered = Object.keys(entries).filter((at) => at.startsWith(`${place} `))
    const names = [...Object.keys(well), ...entered.map((at) => at.slice(place.length + 1))]
    take(place, well, [...new Set(names)])
  }
  take('record', log, ['aeUsid', 'pzSupervisorTel', 'regulationReason', 'weather'])
  return found
}

export const entriesNow = (log: WorkingRecord) => copyOf(entriesOf(log))

/**
 * Puts into the record as it is `now` what the user has entered since `before`, which is his form as it began and as it
 * was at each try.
 */
export function withOwnEntries(before: Entries[], entered: WorkingRecord, now: WorkingRecord): WorkingRecord {
  const [own, present] = [entriesOf(entered), entriesOf(now)]
  const pictures = { before, entered: { ...present, ...own }, now: { ...own, ...present } }
  const typed = typedConclusion(entered)
  const { advice: hasAdvised } = typedConclusion(now)
  entriesOf(now, withOwnChanges(pictures, { lists: Object.keys(pictures.now).filter(isPhotoList) }))

  const { version, problemsItem, adviceItem } = now.profile
  const isChanged = (id?: number) => before.some((one) => !isSame(one[`${id}/ value`], own[`${id}/ value`]))
  // Each has only concluded from his own findings.
  if (version < 3 || (!typed.problems && isChanged(problemsItem))) {
    const advice = itemOf(now, 'regulationAdvice', adviceItem)
    const kept = (typed.advice || (hasAdvised && !isChanged(adviceItem))) && advice?.value
    regulationAdviceChange(now)
    if (advice && typeof kept === 'string') advice.value = kept
  }
  return now
}
