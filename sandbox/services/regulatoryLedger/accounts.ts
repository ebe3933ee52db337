/*
 * Registers the accounts for unit supervision as soon as the module is imported. They share menus
 * and one common role, and differ in the first role, which separates those who keep the ledger,
 * those who audit it at several levels, and one with a viewing role.
 */
import { auditRoles } from '../../../src/areas/appIndex/regulatoryLedger/rules/audit'
import { addAccounts, type Account } from '../../accounts'

type Line = Pick<Account, 'id' | 'loginName' | 'name' | 'department'> & Partial<Account>

/**
 * The line is spread last, so roles or menus given in it would replace the shared ones rather than
 * add to them.
 */
const inSupervision = (line: Line, role: string) => ({
  roles: [role, 'drainge-facility-all'],
  menus: ['unitJudge', 'gwyxt', 'edit-execution-map'],
  ...line,
})

addAccounts('单元监管', [
  inSupervision(
    { id: '1701', loginName: 'jianguanyuan', name: '许文', department: 202, position: '分公司/巡查员' },
    'regulatory-ledger',
  ),
  inSupervision(
    { id: '1702', loginName: 'jianguanpz', name: '邓国华', department: 202, position: '分公司/片区负责人' },
    auditRoles.areaHead,
  ),
  inSupervision({ id: '1707', loginName: 'jianguanyuan2', name: '钟秀', department: 202 }, 'regulatory-ledger'),
  inSupervision({ id: '1703', loginName: 'jianguandd', name: '苏婷', department: 101 }, auditRoles.dispatch),
  inSupervision({ id: '1704', loginName: 'jianguanjc', name: '韦东', department: 102 }, auditRoles.testing),
  inSupervision({ id: '1705', loginName: 'jianguanyy', name: '叶青', department: 103 }, auditRoles.operations),
  inSupervision({ id: '1706', loginName: 'jianguanck', name: '方圆', department: 204 }, 'drainage-unit-view'),
])
