/*
 * Registers the accounts of farm inspection as a side effect of being imported, and answers who a
 * user is and to whom he may pass a problem. What somebody may do follows from his menus, which
 * holds searches, and nextOf builds on that. The services take the account of the caller and turn
 * the ids from nextOf into users by way of accountOf and farmUser.
 */
import type { FarmUser, HandlerGroups } from '../../../src/areas/farmInspection/types'
import { accounts, addAccounts, type Account } from '../../accounts'
import { takes, type Handlers } from '../../handler'
import { menuOf } from '../../menu'
import { unitName } from '../../organisation'
import { towns } from './facilities'

export const staff = { inspector: '2301', dispatcher: '2302', handler: '2303', otherHandler: '2304', auditor: '2305' }

const entry = 'farmPollutionInspection'
addAccounts('农污巡检', [
  {
    id: staff.inspector,
    loginName: 'nwxunjian',
    name: '田野',
    department: 302,
    position: '分公司/巡查员',
    menus: [entry],
  },
  {
    id: staff.dispatcher,
    loginName: 'nwjiaoban',
    name: '麦志坚',
    department: 301,
    position: '分公司/片区负责人',
    menus: ['farm-inspection-dispatch'],
  },
  {
    id: staff.handler,
    loginName: 'nwchuli',
    name: '谷建华',
    department: 303,
    position: '分公司/清疏员',
    menus: [entry],
  },
  {
    id: staff.otherHandler,
    loginName: 'nwchuli2',
    name: '苗永康',
    department: 303,
    position: '分公司/清疏员',
    menus: [entry],
  },
  { id: staff.auditor, loginName: 'nwshenhe', name: '禾秀英', department: 103, menus: ['farm-inspection-audit'] },
  {
    id: '2306',
    loginName: 'nwguanli',
    name: '农立新',
    superAdmin: true,
    menus: ['farm-inspection-dispatch', 'farm-inspection-audit'],
  },
])

/**
 * Looks only at the children of the menus, one level down. For 'audit' one of them must have
 * exactly 'farm-inspection-audit' as its funUrl.
 */
export const holds = (user: Account, right: 'dispatch' | 'audit') =>
  menuOf(user).some(({ children }) => children?.some(({ funUrl }) => funUrl === `farm-inspection-${right}`))

/**
 * Expects a registered id. For another one find yields undefined in spite of the type, and
 * farmUser can't take that apart.
 */
export const accountOf = (id: string) => accounts.value.find((account) => account.id === id)!

export const farmUser = ({ id, name, department }: Account): FarmUser => ({
  userId: id,
  userName: name,
  unitName: unitName(department),
})

/** Dispatchers pass a problem to handlers, who pass it to nobody. Everybody else passes it to a dispatcher. */
export function nextOf(user: Account): string[] {
  const handlers = [staff.handler, staff.otherHandler]
  if (holds(user, 'dispatch')) return handlers
  return handlers.includes(user.id) ? [] : [staff.dispatcher]
}

export const staffServices: Handlers = {
  '/gwxj/authority/findUserInfoByToken': takes.get(({ user }) => ({
    ...farmUser(user),
    reportPermission: user.id !== staff.auditor,
  })),
  '/gwxj/authority/getUnitLevel': takes.get(({ user }) => ({ 单位等级: user.department < 200 ? '市级' : '区级' })),
  '/gwxj/authority/findNext': takes.get(({ user }): HandlerGroups => {
    const users = nextOf(user).map(accountOf).map(farmUser)
    // Each town gets the same users. For a handler nextOf is empty, and the answer is an object
    // without towns, not towns with empty lists.
    return users.length ? Object.fromEntries(towns().map((town) => [town, users])) : {}
  }),
}
