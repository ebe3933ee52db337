/*
 * Defines the offices of the safety process with the role behind each, and registers the staff who
 * hold them when the module loads. Other modules look for an office holder by role, so an
 * account's roles decide which tasks reach it.
 */
import { addAccounts } from '../../accounts'

/** The offices that hazards and declarations pass through. An account holds one by its role. */
export const offices = {
  整改人领导: 'safety-crew-leader',
  分公司安全部: 'safety-branch-department',
  分公司分管领导: 'safety-branch-deputy',
  分公司主要领导: 'safety-branch-manager',
  总公司安全部领导: 'safety-head-department',
  总公司分管领导: 'safety-head-deputy',
  总公司主要领导: 'safety-head-manager',
}
export type Office = keyof typeof offices

/**
 * Takes offices by name and stores their roles. The department also fixes the company, since
 * companyIdOf rounds it down to the hundred: 203 belongs to 200. An account with no office can
 * still report hazards or rectify them.
 */
const staff = (id: number, loginName: string, name: string, department: number, position: string, held: Office[]) => ({
  id: String(id),
  loginName,
  name,
  department,
  position,
  roles: held.map((office) => offices[office]),
  menus: ['aqsc/*'],
})

/** In the smaller branches one person holds them all. */
const branchOffices: Office[] = ['整改人领导', '分公司安全部', '分公司分管领导', '分公司主要领导']

addAccounts('安全生产', [
  staff(1501, 'aqshangbao', '许安', 202, '分公司/巡查员', []),
  staff(1502, 'aqzhenggai', '邓勇', 203, '分公司/清疏员', []),
  staff(1503, 'aqbanzhang', '彭建国', 203, '分公司/片区负责人', ['整改人领导']),
  staff(1504, 'aqanquanbu', '苏晓', 204, '安全主任', ['分公司安全部']),
  staff(1505, 'aqfenguan', '卢志明', 201, '分公司/副经理', ['分公司分管领导']),
  staff(1506, 'aqjingli', '蒋文', 201, '分公司/经理', ['分公司主要领导']),
  staff(1507, 'aqzongbu', '蔡红', 104, '安全主任', ['总公司安全部领导']),
  staff(1508, 'aqfuzong', '潘立', 104, '副总经理', ['总公司分管领导']),
  staff(1509, 'aqzongjingli', '杜衡', 104, '总经理', ['总公司主要领导']),
  staff(1510, 'aqdongqu', '叶青', 303, '分公司/清疏员', []),
  staff(1511, 'aqdongqujingli', '程远', 301, '分公司/经理', branchOffices),
  staff(1512, 'aqnanqu', '魏海', 403, '分公司/清疏员', []),
  staff(1513, 'aqnanqujingli', '沈岚', 401, '分公司/经理', branchOffices),
])
