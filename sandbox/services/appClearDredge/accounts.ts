/*
 * Adds a group of twelve accounts for dredging, outfalls and pipe records as soon as it is loaded.
 * The accounts that other code needs to recognise are exported as constants, and the rest are
 * written straight into the list.
 */
import { addAccounts, type Account } from '../../accounts'

/**
 * What is given in more comes last and replaces the defaults whole: a menus list there is not
 * merged with the usual one. Roles passed as an argument are instead extended by the one shared
 * role.
 */
const line = (id: string, loginName: string, name: string, roles: string[], more: Partial<Account> = {}) => ({
  ...{ id, loginName, name },
  department: 203,
  roles: [...roles, 'drainge-facility-all'],
  menus: ['clearDredge', 'gwdt'],
  ...more,
})

export const inspector = line('1401', 'qsxuncha', '罗海', ['cleanup-inspector'], {
  department: 202,
  position: '分公司/巡查员',
})
export const zoneLeader = line('1402', 'qspianzhang', '谭志明', ['zoom-leader'], {
  department: 202,
  position: '分公司/片区负责人',
  menus: ['clearDredge', 'earthRisk', 'outletProblemManage'],
})
export const crewLeader = line('1404', 'qsbanzhang', '冯大勇', ['maintManger-teamLeader'], { position: '清疏班长' })
export const crewWorker = line('1405', 'qsduiyuan', '黎小军', [], { position: '清疏工' })
/** One of the general accounts. */
export const contractor = { id: '3', name: '周强' }

/**
 * The accounts built from this share one menus array, so changing it in place would reach each of
 * them; the same holds for atRecords.
 */
const atOutfalls = { menus: ['outletProblemManage', 'gwdt'] }
const atRecords = { menus: ['earthRisk', 'cleanPipe', 'gwdt'] }
export const outfallHandler = line('1409', 'pkchuli', '区家豪', [], atOutfalls)
export const outfallAuditor = line('1410', 'pkshenhe', '卢敏', [], { ...atOutfalls, department: 101 })
export const recordKeeper = line('1411', 'dxbianji', '麦俊杰', ['earthRisk', 'pipe-clean-edit'], atRecords)

addAccounts('清疏与排口', [
  inspector,
  zoneLeader,
  line('1403', 'qspaidan', '潘丽', ['cleanup-handle'], { department: 204, position: '维管部派单人' }),
  crewLeader,
  crewWorker,
  line('1406', 'qsweiguan', '钟建华', ['cleanup-handle-officer'], { department: 201, position: '维管部部长' }),
  line('1407', 'qsdiaodu', '邝美玲', ['cleanup-transfer-officer'], { department: 201, position: '调度部部长' }),
  line('1408', 'qsjingli', '伍国强', ['cleanup-manager'], { department: 201, position: '分公司经理' }),
  outfallHandler,
  outfallAuditor,
  recordKeeper,
  line('1412', 'dxchakan', '温晴', [], atRecords),
])
