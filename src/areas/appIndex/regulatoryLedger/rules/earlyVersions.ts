import type { SectionKey } from '../records'
import { isEmpty, measured } from './values'
import { activeWells, ammoniaLimits } from './wells'
import { itemOf, itemsOf, textOf, type UnitCheckItem, type WorkingRecord } from './workingRecord'

/* Versions 1 and 2 conclude by choosing from ready opinions. */

/** Among the documents of daily upkeep, the one that is named by typing. */
export const isFreeDocument = ({ label }: UnitCheckItem) => label.startsWith('其他')

/** No sewage leaves through a well, so the advice has to say where it goes. */
export function isHadNoWater(log: WorkingRecord) {
  return activeWells(log).some(({ well, group }) => group !== 'ysWellRlt' && measured(well.dailyWsFlow) === 0)
}

/** Version 2 asks more once a well had to be opened: something was seen in one, or those answers are there already. */
export function ifNeedOpen(log: WorkingRecord) {
  const opened = activeWells(log).some(
    ({ well }) =>
      well.isSunnyWater ||
      well.isRunLevelFull ||
      well.isNHExcess ||
      ![well.levelElevation, well.smell, well.color, well.coDcr].every(isEmpty),
  )
  return opened || [56, 63].some((id) => itemOf(log, 'pipeCanal', id)?.checked)
}

function hasFinding(log: WorkingRecord) {
  const some = (sections: SectionKey[], test: (item: UnitCheckItem) => boolean) =>
    sections.some((section) => itemsOf(log, section).some(test))
  return (
    some(['chartSituation', 'mechanismWorkable', 'dailyMaintainData'], ({ checked }) => !checked) ||
    some(['facilityCheck', 'road'], ({ checked }) => checked) ||
    some(['wellSituation', 'pipeCanal'], (item) => item.optionList.some((count) => Number(textOf(count)) > 0)) ||
    isHadNoWater(log) ||
    activeWells(log).some(({ well, group }) => {
      const reading = measured(well.nh)
      if (well.isWellBlock) return true
      if (group === 'ysWellRlt') return well.isSunnyFlow || reading > ammoniaLimits.rain
      return reading < log.profile.sewageLow || reading > ammoniaLimits.high
    })
  )
}

/** The ready opinions ask for something to be mended. They can be chosen once something has been found. */
export function enableAdvice(log: WorkingRecord) {
  const isFound = hasFinding(log)
  for (const item of itemsOf(log, 'regulationAdvice')) if (isFound || item.checked) item.disabled = false
}
