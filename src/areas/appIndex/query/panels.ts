import { endQuery } from './endQuery'
import { modeQuery } from '../page/modeNumbers'
import type { Declaration } from '../page/panels'

export default {
  modes: [
    {
      mode: modeQuery,
      tap: (page, { mapPoint }) => void (page.isQuery && page.queryFacility(mapPoint)),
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
