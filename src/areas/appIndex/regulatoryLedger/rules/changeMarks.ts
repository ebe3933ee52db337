import type { SectionKey, UnitWellRlt, UnitWells } from '../records'
import { isEmpty, measured } from './values'
import { allWells, ammoniaLimits, mergeWells } from './wells'
import { itemsOf, type CheckList, type UnitCheckItem, type WorkingRecord } from './workingRecord'

/** A count of 0 or a 否 is never worth a reviewer's look, whatever was expected. */
function departs(value: unknown, expected: unknown) {
  if (isEmpty(value)) return false
  const number = Number(value)
  return Number.isNaN(number) ? String(value) !== String(expected) : number > 0 && number !== Number(expected ?? '')
}

function markItems(items: UnitCheckItem[], defaults: UnitCheckItem[]) {
  for (const item of items) {
    const expected = defaults.find(({ id }) => id === item.id)
    if (!expected) continue
    item.isDiffChecked = item.checked !== expected.checked
    item.isDiffValue = departs(item.value, expected.value)
    markItems(item.optionList, expected.optionList)
  }
}

/** Marks the answers that depart from those of a new record. The layout decides which of them show red. */
export function generateDiffKey(log: WorkingRecord, defaults: CheckList, currentWells: UnitWells) {
  for (const [section, items] of Object.entries(defaults)) markItems(itemsOf(log, section as SectionKey), items)

  const fresh = mergeWells(log.profile, currentWells)
  for (const { well, group } of allWells(log)) {
    const expected = fresh[group].find(({ usid }) => usid === well.usid)
    if (!expected) continue
    for (const [field, value] of Object.entries(well)) {
      if (typeof value !== 'object') well[`${field}Diff`] = departs(value, expected[field as keyof UnitWellRlt])
    }
    const reading = measured(well.nh)
    well.nhDiff =
      group === 'ysWellRlt'
        ? Boolean(well.isSunnyWater) && reading > ammoniaLimits.rain
        : reading < 5 || reading > ammoniaLimits.high
  }
}
