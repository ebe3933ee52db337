/*
 * Pins down what the legacy list makes of an order for given roles. `listed` runs on a minimal
 * order whose text, type and plan vary, `unitRoleOf` on bare arrays of roles; `askLegacyOrders`,
 * which needs the server, is not called.
 */
import { expect, test } from 'vitest'
import type { LegacyWorkOrder } from '@/net/deviceIotService'
import { listed, unitRoleOf } from './legacyOrders'

const [admin, branch] = ['facility-admin', 'sub-facility-admin']
const order = (workFlowState: string, more: Partial<LegacyWorkOrder> = {}) =>
  ({ id: '1', workNo: 'W1', workFlowType: '设备故障', workFlowState, ...more }) as LegacyWorkOrder

test.each([
  ['待审核', [], 3, '待审核'],
  ['待审核', [admin], 3, '待管理员审核'],
  ['待审核', [admin, branch], 3, '待分公司审核'],
  ['分公司待审核', [admin], 3, '待分公司审核'],
  ['管理员待审核', [branch], 3, '待管理员审核'],
  ['延期待审核', [admin], 3, '延期待审核'],
  ['已逾期', [admin], 1, '已逾期'],
  ['已归档', [admin], undefined, '已归档'],
])('"%s" seen with the roles %j is state %s, "%s"', (text, held, state, shown) => {
  // The number comes from the text as it arrived, not from the reworded one: 待审核 with both roles
  // gives 3 and 待分公司审核, because the branch role is asked for first.
  expect(listed(order(text), held)).toMatchObject({ state, workFlowState: shown })
})

test('a move carries its plan, one that cannot be read carries none, and checks stay as they came', () => {
  const json = (workFlowType: string, text: string) => listed(order('处理中', { workFlowType, json: text }), []).json
  expect(json('设备迁移', '{"position":"江边"}')).toEqual({ position: '江边' })
  expect(json('设备迁移', '{"position":')).toBeUndefined()
  expect(json('设备运维', '[]')).toBe('[]')
})

test('the unit is the first one among the roles, in their own order', () => {
  // `sub-facility-admin-east` stands earlier in the table of units, yet loses: the order of the
  // held roles decides.
  expect(unitRoleOf([admin, 'facility-maintain-ag', 'sub-facility-admin-east'])).toBe('facility-maintain-ag')
  expect(unitRoleOf(['sub-facility-admin-head'])).toBe('')
})
