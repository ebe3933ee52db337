/*
 * Registers four sample accounts as a side effect of being imported, which has to happen before
 * other code looks them up by login name. Each has its own role in front of a shared one, and all
 * have the same menus.
 */
import { addAccounts, orderLists, type Account } from '../../accounts'

/** Has a part in the work orders of monitoring devices. */
const inOrderFlow = (line: Pick<Account, 'id' | 'loginName' | 'name' | 'department'>, role: string) => ({
  roles: [role, 'drainge-facility-all'],
  menus: ['zxjc', 'sblb', ...orderLists],
  ...line,
})

addAccounts('设备工单', [
  inOrderFlow({ id: '14', loginName: 'fengongsi', name: '曾慧', department: 204 }, 'sub-facility-admin'),
  inOrderFlow({ id: '15', loginName: 'fengongsitou', name: '谢军', department: 201 }, 'sub-facility-admin-head'),
  inOrderFlow({ id: '16', loginName: 'xinxibu', name: '冯涛', department: 103 }, 'facility-msg-manage'),
  inOrderFlow({ id: '17', loginName: 'shebeiguanli', name: '唐洁', department: 103 }, 'facility-admin'),
])
