/*
 * Gives the map page the sheet for the way to a chosen destination and the button that finds the
 * user, and clears the search before a module opens.
 */
import type { Declaration } from '../page/panels'

export default {
  popUps: [{ load: () => import('./WayThere.vue'), when: (page) => page.endPoint }],
  buttons: [{ column: 'map', order: 90, label: '定位', icon: 'dingwei', run: (page) => void page.locateMap(0) }],
  beforeModule(page, id) {
    page.closeSearch()
    page.endPoint = undefined
    // Opening the current module again keeps the typed word.
    if (id !== page.currentModuleId) page.searchWord = ''
  },
} satisfies Declaration
