/*
 * Adds two accounts as a side effect of being loaded, and bundles the handlers for corrections and
 * receptions into one area.
 */
import { addAccounts } from '../../accounts'
import type { Area } from '../../area'
import { correctionServices } from './corrections'
import { receptionServices } from './reception'

/**
 * Both accounts get these menu codes on top of their own.
 */
const logs = ['psjb', 'gjjl', 'ztxx', 'yxtj']

addAccounts('管网修正', [
  {
    id: '1201',
    loginName: 'guanwangyuan',
    name: '许峰',
    department: 202,
    position: '分公司/巡查员',
    menus: ['edit-execution-map', 'pipe-handover', 'gwdt', 'unitJudge', ...logs],
  },
  // Looks at everything, and may neither edit nor receive.
  { id: '1202', loginName: 'guanwangkan', name: '苏晴', department: 204, menus: ['gwyxt', 'gwjs', ...logs] },
])

export const facility = { handlers: [correctionServices, receptionServices] } satisfies Area
