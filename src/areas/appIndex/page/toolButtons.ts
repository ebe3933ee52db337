/*
 * Turns the buttons declared by the folders into what a column displays; conditions, labels,
 * active state and badges are worked out anew at each call.
 */
import type { MapPage } from './mapPage'
import type { ToolButton } from './panels'
import { declarations } from './panelTable'

/**
 * Sorted once at loading; buttons of equal order keep the sequence of their declarations.
 */
const buttons = declarations.flatMap(({ buttons = [] }) => buttons).sort((a, b) => a.order - b.order)

/** The buttons of a column as they stand on the page now. */
export function shownTools(page: MapPage, wanted: ToolButton['column']) {
  return buttons
    .filter(({ column, shown }) => column === wanted && (!shown || shown(page)))
    .map(({ label, icon, run, modes = [], active, badge }) => ({
      label: typeof label === 'string' ? label : label(page),
      icon,
      run: () => run(page),
      active: active ? active(page) : modes.includes(page.mode),
      badge: badge?.(page) || undefined,
    }))
}
