/*
 * Lets requests fail around the moment they take effect, and checks that a second try completes
 * what is missing without doubling it. The failures differ in what the sandbox has done by then: a
 * lost answer leaves the change in place, a late one brings it after the error, and a routed 500
 * keeps the request from arriving. Each is armed after the order has been opened and just before
 * the press, then used up by one call, so that the next try gets through. The results are read
 * from the order's sub-state and from its trail.
 */
import type { Page } from '@playwright/test'
import { trailOf } from '../../sandbox/services/workOrderList/orderTrail'
import { moveOn } from '../../sandbox/services/workOrderList/workOrderRecord'
import { workOrders } from '../../sandbox/services/workOrderList/workOrders'
import { orderTrouble } from '../../sandbox/trouble'
import type { DeviceWorkOrder } from '../../src/net/deviceIotService'
import { expect, test } from '../support/fixtures'
import { button, press, title } from '../support/locators'
import { lookAtMessage } from '../support/lookAtMessage'
import { openScreen } from '../support/openScreen'
import { resultUnknown } from '../support/resultUnknown'
import { signIn } from '../support/signIn'

/**
 * Newest first, so index 0 is what was said last.
 */
const said = ({ workNo }: DeviceWorkOrder) => trailOf(workNo).map(({ description }) => description)
const waitsForBranch = (type: number, also: (order: DeviceWorkOrder) => unknown) =>
  workOrders.value.find(
    (order) => order.reportType === type && order.content._subState === '待用户审核' && also(order),
  )!

async function open(page: Page, order: DeviceWorkOrder) {
  await openScreen(page, '/order/orderDetail', { orderData: order })
  await expect(page.getByText(String(order.orderSeq), { exact: true })).toBeVisible()
}

test('a refusal whose answer is lost stands with its reason, and frees the fault that waits for it', async ({
  page,
}) => {
  const delay = waitsForBranch(5, ({ workFlowState }) => workFlowState === '延期待审核')
  // Both orders have type 5 and the sub-state '待用户审核', and workFlowState is what keeps this search
  // from returning the delay again.
  const repair = waitsForBranch(5, ({ workFlowState }) => workFlowState !== '延期待审核')
  const takeDown = waitsForBranch(2, ({ content }) => content._relate)
  const fault = workOrders.value.find(({ orderSeq }) => orderSeq === takeDown.content._relate)!
  await signIn(page, 'fengongsi')
  // The delay goes through a path of its own, while the other two share one. `as const` keeps each
  // row a tuple, so that order, name and path have their own types.
  for (const [order, name, path] of [
    [delay, '拒绝延期', '/iot/deviceError/delayReview'],
    [repair, '工单退回', '/iot/workOrder/update'],
    [takeDown, '拒绝拆除', '/iot/workOrder/update'],
  ] as const) {
    await open(page, order)
    await page.getByLabel('审核意见').fill(`${name}的原因`)
    orderTrouble({ path, calls: 1, lost: true })
    await press(page, name)
    await expect(title(page, '工单详情')).toBeHidden()
    // The button's name is part of the reason, for example '拒绝延期的原因', so a reason stored with the
    // wrong order would be noticed.
    expect(said(order)[0]).toBe(`审核意见: ${name}的原因`)
  }
  // The fault was never opened here: refusing its take-down is what sends it back to '待运维单位处理'.
  expect([delay, repair, takeDown, fault].map(({ content }) => content._subState)).toEqual([
    '待运维单位处理',
    '待运维单位处理',
    '已取消',
    '待运维单位处理',
  ])
})

test('a take-down that could not be closed keeps its button, and its fault goes on', async ({ page }) => {
  const takeDown = waitsForBranch(2, ({ content }) => content._relate)
  const fault = workOrders.value.find(({ orderSeq }) => orderSeq === takeDown.content._relate)!
  await signIn(page, 'fengongsi')
  // Only the update that carries the take-down's orderSeq is answered with 500, and only once. The
  // update of the fault passes, and so does the second refusal.
  await page.route(
    ({ href }) => href.includes('/workOrder/update') && href.includes(String(takeDown.orderSeq)),
    (route) => route.fulfill({ status: 500 }),
    { times: 1 },
  )
  async function refuse() {
    await open(page, takeDown)
    await page.getByLabel('审核意见').fill('仍在使用')
    await press(page, '拒绝拆除')
  }
  await refuse()
  await expect(page.getByText(/审核失败/)).toBeVisible()
  // The fault is free although its take-down is still open, so the second refusal has to cope with
  // a fault that has gone on already.
  expect(fault.content._subState).toBe('待运维单位处理')
  await press(page, '返回')
  await refuse()
  await expect(title(page, '工单详情')).toBeHidden()
  expect(takeDown.content._subState).toBe('已取消')
})

test('a reason that could not be stored stays with its button, until it is', async ({ page }) => {
  const order = waitsForBranch(5, ({ workFlowState }) => workFlowState !== '延期待审核')
  await signIn(page, 'fengongsi')
  await open(page, order)
  await page.getByLabel('审核意见').fill('看不清探头')
  orderTrouble({ path: '/iot/workOrderComment/v2/save', calls: 1, status: 504 })
  await press(page, '工单退回')
  const word = page.getByRole('alertdialog').filter({ hasText: '请再点一次原来的按钮补齐' })
  // Each round moves the page's clock on by two seconds and then looks briefly for the dialog, so
  // the page's timers need not be sat out in real time.
  await expect(async () => {
    await page.clock.runFor(2000)
    await expect(word).toBeVisible({ timeout: 200 })
  }).toPass()
  await press(word, '确定')
  // The order has been sent back and just its reason is missing. So approving is no longer
  // offered, while '工单退回' stays as the way to add the reason.
  await expect(page.getByText('待运维单位处理', { exact: true })).toBeVisible()
  await expect(button(page, '审核通过')).toHaveCount(0)
  await press(page, '工单退回')
  await expect(title(page, '工单详情')).toBeHidden()
  expect(said(order).filter((text) => text === '审核意见: 看不清探头')).toHaveLength(1)
})

test('a comment that came through late is found by the next tap, and not said twice', async ({ page }) => {
  const order = waitsForBranch(5, () => true)
  await signIn(page, 'fengongsi')
  await open(page, order)
  await press(page, '发表评论')
  await page.getByLabel('评论内容').fill('请补充照片')
  // The sandbox answers 504 at first and stores the comment later, so the app cannot tell from the
  // answer whether it was said.
  orderTrouble({ path: '/iot/workOrderComment/v2/save', calls: 1, status: 504, late: 12_000 })
  await press(page, '评论')
  await resultUnknown(page)
  await expect(page.getByLabel('评论内容')).toHaveValue('请补充照片')
  // The second tap has to wait until the late comment is stored. Sooner, there would be nothing
  // for it to find.
  await expect.poll(() => said(order)[0]).toBe('请补充照片')
  await press(page, '评论')
  await expect(page.getByLabel('评论内容')).toHaveCount(0)
  expect(said(order).filter((text) => text === '请补充照片')).toHaveLength(1)
})

test('an approval that came through late leads to the rating, and its button goes', async ({ page }) => {
  const order = workOrders.value.find(
    ({ reportType, content }) => reportType === 5 && content._subState === '待信息部审核',
  )!
  await signIn(page, 'xinxibu')
  await open(page, order)
  orderTrouble({ path: '/iot/workOrder/update', calls: 1, status: 504 })
  await press(page, '审核通过')
  await resultUnknown(page)
  // Plays the approval that takes effect after its answer had failed.
  moveOn(order, '待审核', '待评分')
  // Leaving the screen and coming back makes the page notice the new state, which swaps the
  // approval for the rating.
  await lookAtMessage(page, 'xinxibu')
  await expect(button(page, '提交评价')).toBeVisible()
  await expect(button(page, '审核通过')).toHaveCount(0)
  await press(page, '提交评价')
  await expect(page.getByText('评分成功')).toBeVisible()
})
