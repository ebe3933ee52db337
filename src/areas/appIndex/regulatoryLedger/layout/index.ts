import { checkData } from '../rules/checkData'
import type { WellTraces } from '../rules/traceEnds'
import { earlyPanels, firstUnanswered } from './earlyPanels'
import { findingPanels } from './findingPanels'
import type { Sheet } from './rows'

export function panelsOf(sheet: Sheet) {
  const panels = sheet.log.profile.version < 3 ? earlyPanels(sheet) : findingPanels(sheet)
  // Of texts to choose from, the detail shows only those that were chosen.
  return sheet.view ? panels.filter(({ rows, afterWells }) => afterWells || rows().length) : panels
}

/** What keeps a record of any version from being submitted, if anything. */
export const submitFault = (sheet: Sheet, traces: WellTraces) =>
  sheet.log.profile.version < 3 ? firstUnanswered(sheet) : checkData(sheet.log, traces)
