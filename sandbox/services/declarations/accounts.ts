/*
 * Adds the accounts that play the declaration flow, and finds who audits for a company. The search
 * runs at each call, over all accounts present by then.
 */
import { accounts, addAccounts } from '../../accounts'
import { companyIdOf, officer } from '../safeProduction/companies'

/**
 * Of the accounts added below, only 2002 holds this role. Without a match in the company,
 * auditorOf falls back to its safety officer.
 */
const auditorRole = 'safety-declaration-auditor'
const menus = ['aqsc/*']

addAccounts('申报与履职', [
  { id: '2001', loginName: 'sbshenbao', name: '韩梅', department: 203, position: '分公司/片区负责人', menus },
  {
    id: '2002',
    loginName: 'sbshenhe',
    name: '唐宁',
    department: 204,
    position: '安全主任',
    roles: [auditorRole],
    menus,
  },
  { id: '2003', loginName: 'sbtongshi', name: '石一鸣', department: 202, position: '分公司/巡查员', menus },
  { id: '2004', loginName: 'sbxiqu', name: '贺兰', department: 503, position: '分公司/清疏员', menus },
  { id: '2005', loginName: 'sbbeiqu', name: '秦川', department: 603, position: '分公司/清疏员', menus },
])

/** Where a company has no auditor of declarations, its safety department audits them. */
export const auditorOf = (companyId: number) =>
  accounts.value.find((user) => user.roles.includes(auditorRole) && companyIdOf(user) === companyId) ??
  officer('分公司安全部', companyId)
