/*
 * Checks that the answers of `userStore` follow the signed-in user, the organisation tree, roles,
 * menus and punches. The tests share one module-wide store and depend on their order. The tree set
 * in the first still serves the third, while roles from the second have to be gone there after
 * `changeUser`.
 */
import { expect, test } from 'vitest'
import { computed } from 'vue'
import { changeUser } from '@/shell/session'
import { userStore } from './userStore'

const tree = [
  { value: 1, label: '公司本部', children: [{ value: 101, label: '总调度室' }] },
  {
    value: 2,
    label: '中区分公司',
    children: [{ value: 201, label: '运营部', children: [{ value: 2011, label: '一班' }] }],
  },
]
const user = { id: '7', name: '李伟', loginName: 'liwei' }

test('a user belongs to the department of the same number, and to the company above it', () => {
  // The department comes as text and before the tree. With no companies to search, both lookups
  // fall back to empty labels.
  userStore.setUserInfo({ ...user, department: '201' })
  expect([userStore.getTopOrg().label, userStore.getOrg().label]).toEqual(['', ''])
  userStore.setOrg(tree)
  expect([userStore.getTopOrg().label, userStore.getOrg().label]).toEqual(['中区分公司', '运营部'])
  userStore.setUserInfo({ ...user, department: 2011 })
  expect([userStore.getTopOrg().label, userStore.getOrg().label]).toEqual(['中区分公司', '一班'])
  // An empty department is turned into NaN, which equals no id. A plain `Number('')` would give 0,
  // which could match a node.
  userStore.setUserInfo({ ...user, department: '' })
  expect([userStore.getTopOrg().label, userStore.getOrg().label]).toEqual(['', ''])
})

test('what a screen shows follows a role, a menu or a check-in that comes later', () => {
  const seen = computed(() => [
    userStore.hasPermission('checkpoint-leader'),
    userStore.getUserMenus().length,
    userStore.getUserHasPunchCard('大坦沙'),
    userStore.getUserPunchCardRecord().length,
  ])
  // This first read caches the values, so the later one differs only if the store's changes reach
  // the computed value.
  expect(seen.value).toEqual([false, 0, false, 0])
  userStore.setUserRoles([{ codeId: 'checkpoint-leader' }])
  userStore.setUserMenus([{ id: 'aqsc', text: '安全生产' }])
  userStore.setUserPunchCardRecord([{ checkPoint: '猎德' }, { checkPoint: '沥滘' }])
  // A single record is added to the two before it, which makes 3; it does not replace them.
  userStore.setUserPunchCardRecord({ checkPoint: '大坦沙', checkStatus: '正常' })
  expect(seen.value).toEqual([true, 1, true, 3])
})

test('the next user finds nothing of the last one, but the company as it was', async () => {
  await changeUser('liwei')
  userStore.setUserInfo({ ...user, department: 201, dataRoles: [{ id: 1, name: '在线监测-中区-旧版' }] })
  userStore.setUserRoles([{ codeId: 'xc-user' }])
  await changeUser('chenjing')
  expect(userStore.getUserInfo()).toBeUndefined()
  expect(userStore.getUserRoles()).toEqual([])
  expect(userStore.getDataRoles()).toEqual([])
  expect(userStore.getUserPunchCardRecord()).toEqual([])
  expect(userStore.getUserMenus()).toEqual([])
  // Needs the tree from the first test, where 101 lies under company 1.
  userStore.setUserInfo({ ...user, department: 101 })
  expect(userStore.getTopOrg().label).toBe('公司本部')
})

test('the head office and the testing branch work in every district, an unknown company in none', () => {
  const names = (company: string) => userStore.getCompanyDistrict(company).map(({ value }) => value)
  expect(names('南区分公司')).toEqual(['海珠区', '番禺区'])
  expect(names('公司本部').toSorted()).toEqual(
    ['越秀区', '天河区', '黄埔区', '海珠区', '番禺区', '白云区', '荔湾区'].toSorted(),
  )
  expect(names('Quenlith检测分公司')).toEqual(names('公司本部'))
  expect(names('别的公司')).toEqual([])
  expect(userStore.getCompanyZoom('北区分公司')[0]).toEqual({ label: '北区片区1', value: '北区片区1' })
  expect(userStore.getCompanyZoom('别的公司')).toEqual([])
})
