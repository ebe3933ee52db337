/*
 * Registers the report centre's accounts when the module loads, and gathers its four handler sets
 * into one area.
 */
import { addAccounts } from '../../accounts'
import type { Area } from '../../area'
import { analysisServices } from './analyses'
import { areaRankServices } from './areaRank'
import { fullPipeServices } from './fullPipe'
import { problemServices } from './problems'

/**
 * Spread first into each account, so later fields win. An account with its own roles has to repeat
 * these to keep them.
 */
const reader = { roles: ['drainge-facility-all', 'app-level-monitor-full'], menus: ['reportCenter', 'yytj', 'aqsc/*'] }

addAccounts('报表中心', [
  {
    ...reader,
    id: '2201',
    loginName: 'baobiaobenbu',
    name: '贺敏',
    department: 103,
    roles: [...reader.roles, 'officer-special'],
  },
  {
    ...reader,
    ...{ id: '2202', loginName: 'baobiaozhongqu', name: '龚平', department: 204, position: '分公司/片区负责人' },
    dataRoles: [{ id: 21, name: '在线监测-中区-旧版' }],
  },
])

export const reportCenter = {
  handlers: [analysisServices, areaRankServices, fullPipeServices, problemServices],
} satisfies Area
