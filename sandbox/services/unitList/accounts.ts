/*
 * Registers the accounts for unit filing, which share a department, menus and a basic role. Three
 * identities are exported so that other modules can name the same people.
 */
import { addAccounts } from '../../accounts'

/**
 * Called without roles, it leaves just the shared one.
 */
const holding = (...roles: string[]) => ({
  department: 202,
  roles: [...roles, 'drainge-facility-all'],
  menus: ['unitJudge', 'gwyxt', 'edit-execution-map', 'reportCenter'],
})

export const reviewer = { id: '1801', loginName: 'beianyuan', name: '谢安' }
export const manager = { id: '1802', loginName: 'beianjingli', name: '宋雅' }
export const secondReviewer = { id: '1805', loginName: 'beianyuan2', name: '陆平' }

addAccounts('单元备案', [
  { ...reviewer, position: '分公司/巡查员', ...holding() },
  { ...manager, position: '分公司/片区负责人', ...holding('unit-manager') },
  { id: '1803', loginName: 'beianzhuanpai', name: '贺兰', ...holding('unit-transfer') },
  { id: '1804', loginName: 'beianchakan', name: '杜衡', ...holding('unit-admin') },
  { ...secondReviewer, position: '分公司/巡查员', ...holding() },
])
