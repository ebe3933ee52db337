/*
 * Registers three accounts on loading, which share a department and menus and differ in their
 * first role. `auditor` is exported so that other modules can name that role.
 */
import { addAccounts } from '../../accounts'

export const auditor = 'psh-problem-audit'

const holding = (role: string) => ({
  department: 202,
  roles: [role, 'drainge-facility-all'],
  menus: ['unitJudge', 'gwyxt'],
})

addAccounts('排水户', [
  { id: '1811', loginName: 'huxuncha', name: '唐小川', position: '分公司/巡查员', ...holding('xc-user') },
  { id: '1812', loginName: 'hupianzhang', name: '曹明', position: '分公司/片区负责人', ...holding('zoom-leader') },
  { id: '1813', loginName: 'hushenhe', name: '潘虹', position: '分公司/经理', ...holding(auditor) },
])
