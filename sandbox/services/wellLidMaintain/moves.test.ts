/*
 * Checks that a move by the wrong person, at the wrong address or in the wrong state is refused
 * and leaves the order as it was.
 */
import { beforeEach, expect, test } from 'vitest'
import { resetSandbox } from '../../state'
import { as } from '../callerForTests'
import { seedOrder } from './seeds'

// Orders are shared state, so each case starts afresh.
beforeEach(resetSandbox)

const handed = 'outsourced approved handed'

test.each([
  ['outsourced', 'jgadmin', 'orderAudit', { auditResult: 1 }, '没有权限'],
  [`${handed} changed`, 'jgshenpi', 'orderAudit', { auditResult: 1 }, '没有权限'],
  [handed, 'jgwaiwei', 'disposeOrder', { action: 1 }, '派单方式不符'],
  [`${handed} started`, 'jgwaiwei', 'wwzzDisposeOrder', { action: 1 }, '状态已变化'],
  [`${handed} started repaired`, 'jgwaiwei', 'saveAcceptanceData', { checkPass: '是' }, '没有权限'],
  ['own', 'jgpaidan', 'save', { status: 2, wellCuuid: 'CU-S4', belongProject: 'project04' }, '状态已变化'],
])('after "%s", %s is refused %s', async (story, loginName, path, fields, words) => {
  const order = seedOrder('S4', story)
  // A copy is needed, as the order itself is what a wrongly accepted move would change.
  const before = structuredClone(order)
  expect((await as(loginName)(`/vrek/coverRepair/${path}`, {}, { id: order.id, ...fields })).msg).toContain(words)
  expect(order).toEqual(before)
})
