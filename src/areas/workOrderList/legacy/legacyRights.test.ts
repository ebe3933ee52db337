/*
 * Checks which buttons legacyButtons gives for an order, first to each role alone and then to
 * people with several roles. The first test compares whole tables of roles and button texts, so a
 * button too many fails as much as one too few.
 */
import { expect, test } from 'vitest'
import type { ListedLegacyOrder } from '../vocabulary'
import { legacyButtons } from './legacyRights'

const [admin, branch, maintainer, head] = [
  'facility-admin',
  'sub-facility-admin',
  'facility-maintainer',
  'sub-facility-admin-head',
]

const order = (reportType: number, state: number, more: Partial<ListedLegacyOrder> = {}) =>
  ({ id: '1', workNo: 'W1', workFlowType: '', workFlowState: '', reportType, state, ...more }) as ListedLegacyOrder

/**
 * Without a delayReason the request for time does not count as one because of the site, so the
 * administrator decides.
 */
const at = (workFlowState: string, delayReason?: string) => ({ workFlowState, delayReason })

/** Every order with all who can do something about it, and what. */
test.each<[ListedLegacyOrder, Record<string, string>]>([
  [order(0, 2), {}],
  [order(5, 4), {}],
  [order(1, 2), { [branch!]: '迁移完成 取消迁移', [maintainer!]: '迁移完成 取消迁移' }],
  [order(2, 3, at('待分公司审核')), { [head!]: '同意拆除 拒绝拆除' }],
  [order(1, 3, at('待管理员审核')), { [admin!]: '同意迁移 拒绝迁移' }],
  [order(1, 3, at('待审核')), {}],
  [order(3, 0), { [admin!]: '开始处理 拒绝处理' }],
  [order(3, 2), { [admin!]: '处理完成' }],
  [order(4, 0), { [maintainer!]: '开始处理' }],
  [order(5, 1), { [admin!]: '关闭工单 督办', [maintainer!]: '处理完成 申请下线' }],
  [order(5, 2), { [maintainer!]: '处理完成 申请下线' }],
  [order(4, 3, at('延期待审核', '现场原因')), { [branch!]: '同意延期 拒绝延期' }],
  [order(5, 3, at('延期待审核', '设备采购')), { [admin!]: '同意延期 拒绝延期' }],
  [order(5, 3, at('延期待审核')), { [admin!]: '同意延期 拒绝延期' }],
  [order(5, 3, at('待分公司审核')), { [branch!]: '审核通过 工单退回' }],
  [order(4, 3, at('待管理员审核')), { [admin!]: '审核通过 工单退回' }],
])('type $reportType in state $state $workFlowState $delayReason', (given, expected) => {
  // The last role is in no grant and should never get a button.
  const found = [admin!, branch!, maintainer!, head!, 'facility-msg-manage'].map((role) => [
    role,
    legacyButtons(given, [role])
      .flat()
      .map(({ text }) => text)
      .join(' '),
  ])
  // Roles without buttons are dropped, so a role that a case leaves out is expected to have none.
  expect(Object.fromEntries(found.filter(([, texts]) => texts))).toEqual(expected)
})

test('with several roles any of them lets somebody act, and the last one says how', () => {
  const overdue = order(5, 1)
  const texts = (...held: string[]) =>
    legacyButtons(overdue, held)
      .flat()
      .map(({ text }) => text)
  // The order in which roles are held does not matter. Maintainer comes before administrator in
  // actingRoles, so this user repairs.
  expect(texts(maintainer!, admin!)).toEqual(['处理完成', '申请下线'])
  // The head comes before the maintainer, so the buttons are the head's, although it is the
  // maintainer's grant that lets this user act.
  expect(texts(maintainer!, head!)).toEqual(['关闭工单', '督办'])
})
