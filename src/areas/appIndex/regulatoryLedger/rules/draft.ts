import type { DrainageUnit } from '../records'
import { sectionsOf } from './versions'
import type { CheckList, WorkingRecord } from './workingRecord'

/* The check sections of the new record that is being written. The phone keeps one such draft. */

const key = 'unitLog'
const newRecordId = '0'

export function saveInLocate(log: WorkingRecord, unit: DrainageUnit, userId?: string) {
  const draft = { ...log.sections, unitId: unit.id, id: newRecordId, standardStatus: log.standardStatus, userId }
  // A photo's address holds the session's token. Its id is enough to show it again.
  const text = JSON.stringify(draft, (field, value) => (field === 'url' ? undefined : value))
  try {
    localStorage.setItem(key, text)
  } catch (error) {
    console.error('[失败]暂存监管信息', error)
  }
}

/** The draft's sections, if this user wrote it for this unit and the same check list. */
export function getInLocate(log: WorkingRecord, unit: DrainageUnit, userId?: string): CheckList | undefined {
  try {
    const draft = JSON.parse(localStorage.getItem(key) ?? 'null')
    const sections = sectionsOf(log.profile)
    const fits = draft?.id === newRecordId && draft.unitId === unit.id && draft.standardStatus === log.standardStatus
    if (fits && draft.userId === userId && sections.every((section) => Array.isArray(draft[section])))
      return Object.fromEntries(sections.map((section) => [section, draft[section]]))
  } catch (error) {
    console.error('[失败]读取暂存的监管信息', error)
  }
}

export const clearDraft = () => localStorage.removeItem(key)
