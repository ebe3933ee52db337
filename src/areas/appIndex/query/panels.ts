/*
 * Declares the query mode and its button to the page. A tap counts only while `isQuery` is set,
 * and asks about the searched place if its sign stands for one, otherwise about the tapped spot.
 */
import { endQuery } from './endQuery'
import { modeQuery } from '../page/modeNumbers'
import type { Declaration } from '../page/panels'
import { searchedPlace } from '../search/searchedPlace'

export default {
  modes: [
    {
      mode: modeQuery,
      takes: (page) => page.isQuery,
      tap: (page, { mapPoint }, sign) => void page.queryFacility(searchedPlace(sign) ?? mapPoint),
      end: endQuery,
    },
  ],
  buttons: [
    {
      column: 'map',
      order: 10,
      label: (page) => (page.isEditMode ? '修改' : '查询'),
      icon: 'sousuo',
      run: (page) => page.showFacility(),
      shown: (page) => !page.receiveVisible && page.isInternalUser,
      modes: [modeQuery],
    },
  ],
} satisfies Declaration
