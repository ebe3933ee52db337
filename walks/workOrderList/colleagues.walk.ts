/*
 * Changes an order behind an open page and checks that the page's next action is turned down with
 * a toast, while the stored order stays as the other side left it. A test picks an order object
 * from the sandbox, lets the page read it, then alters it with a second phone, moveOn or a plain
 * assignment, and only then presses the button. The later assertions read the object picked at the
 * start, so they rely on the sandbox changing orders in place.
 */
import type { Page } from '@playwright/test'
import { uploads } from '../../sandbox/services/common/files'
import { legacyOrders } from '../../sandbox/services/workOrderList/legacyOrders'
import { moveOn } from '../../sandbox/services/workOrderList/workOrderRecord'
import { workOrders } from '../../sandbox/services/workOrderList/workOrders'
import type { DeviceWorkOrder } from '../../src/net/deviceIotService'
import { choose } from '../support/controls'
import { expect, test } from '../support/fixtures'
import { button, press, said, title, toast } from '../support/locators'
import { openScreen } from '../support/openScreen'
import { signIn } from '../support/signIn'
import { takePhotos } from './orderForms'

/**
 * The `!` only quiets the type checker: when nothing matches, undefined is passed on and the test
 * breaks at its first use of the order.
 */
const find = (is: (order: DeviceWorkOrder) => unknown) => workOrders.value.find(is)!
const faultAtWork = () => find(({ state, reportType, type }) => state === 2 && reportType === 5 && type !== '设备离线')
const outdated = (page: Page) => toast(page, '工单已更新，请重新确认')

/** The page has read the order by itself, so that whatever comes now is news to its user. */
async function open(page: Page, order: DeviceWorkOrder) {
  // Waiting has to begin before the screen opens, or a quick answer would have passed before
  // anybody listened.
  const read = page.waitForResponse(/workOrder\/list/)
  await openScreen(page, '/order/orderDetail', { orderData: order })
  await read
  await expect(page.getByText(String(order.orderSeq), { exact: true })).toBeVisible()
}

test('of two who repair one device the first one counts, and the other one loses nothing', async ({
  page,
  anotherPhone,
}) => {
  const order = faultAtWork()
  const colleague = await anotherPhone()
  // Both phones get as far as a filled form before either submits, so both act on the order as it
  // was before the repair. The two texts differ to show afterwards whose repair was stored.
  for (const phone of [page, colleague]) {
    await signIn(phone, 'yunwei')
    await open(phone, order)
    await press(phone, '处理完成')
    await choose(phone, '故障原因', '其他')
    await choose(phone, '处置方式', '清理垃圾')
    await phone.getByLabel('处理详情').fill(phone === page ? '后到' : '先到')
    await takePhotos(phone, '现场照片')
  }
  await press(colleague, '提交')
  await toast(colleague, '提交成功')

  await press(page, '提交')
  await outdated(page)
  await expect(page.getByLabel('处理详情')).toHaveValue('后到')
  expect(order.content).toMatchObject({ handleDescription: '先到', _subState: '待用户审核' })
  // One upload for two filled forms: the photo of the repair that was turned down is not stored.
  expect(uploads()).toHaveLength(1)
  await press(page, '返回')
  await said(page, '待用户审核')
  await expect(button(page, '处理完成')).toHaveCount(0)
})

test('a fault is rated once', async ({ page, anotherPhone }) => {
  const order = find(({ content }) => content._subState === '待评分')
  const colleague = await anotherPhone()
  for (const phone of [page, colleague]) {
    await signIn(phone, 'fengongsi')
    await open(phone, order)
  }
  await press(colleague, '提交评价')
  await toast(colleague, '评分成功')

  // These entries have to differ from the colleague's untouched form, which stores score 5 and an
  // empty mark2. Otherwise an overwritten rating would look the same.
  await page.getByRole('radio', { name: '3星' }).click()
  await page.getByLabel('其它评价').fill('太慢')
  await press(page, '提交评价')
  await outdated(page)
  expect(order.content).toMatchObject({ score: 5, mark2: '' })
  await expect(button(page, '提交评价')).toHaveCount(0)
})

test('no device is taken down for a fault that is closed', async ({ page }) => {
  const order = faultAtWork()
  await signIn(page, 'yunwei')
  await open(page, order)
  await press(page, '申请下线')
  await takePhotos(page, '现场照片')
  moveOn(order, '已完成', '已完成')
  // Counted after the order is closed and before the submit, so a take-down order raised by that
  // submit would show as count + 1.
  const count = workOrders.value.length
  await press(page, '提交')
  await outdated(page)
  expect([workOrders.value.length, order.state]).toEqual([count, 4])
})

test('a decision is about the order on the screen', async ({ page }) => {
  await signIn(page, 'fengongsi')
  const takeDown = find(
    ({ reportType, content }) => reportType === 2 && content._relate && content._subState === '待用户审核',
  )
  // content._relate of a take-down holds the orderSeq of the fault that belongs to it.
  const fault = find(({ orderSeq }) => orderSeq === takeDown.content._relate)
  await open(page, takeDown)
  moveOn(takeDown, '已完成', '已完成')
  moveOn(fault, '已完成', '已完成')
  await page.getByLabel('审核意见').fill('仍在使用')
  await press(page, '拒绝拆除')
  await outdated(page)
  expect([takeDown.state, fault.state]).toEqual([4, 4])
  await said(page, '已完成')

  // Sent back and repaired once more: the state is the same, and the repair is another one.
  const repaired = find(
    ({ reportType, workFlowState, content }) =>
      reportType === 5 && content._subState === '待用户审核' && workFlowState !== '延期待审核',
  )
  await open(page, repaired)
  // The sub-state is '待用户审核' before and after, and the description is what differs, so comparing
  // states alone would let the approval through.
  moveOn(repaired, '待审核', '待用户审核', { handleDescription: '又换了一块电池' })
  await press(page, '审核通过')
  await outdated(page)
  expect(repaired.content._subState).toBe('待用户审核')
  await said(page, '又换了一块电池')
  // The toast came with a fresh reading: the new repair is on the screen now, and the same button
  // is accepted.
  await press(page, '审核通过')
  await toast(page, '审核成功,请继续完成工单评分!')
})

test('an order of the earlier work flow is begun once', async ({ page }) => {
  const order = legacyOrders.value.find(
    ({ workFlowType, workFlowState }) => workFlowType === '设备故障' && workFlowState === '未处理',
  )!
  await signIn(page, 'yunwei')
  await press(page, '设备旧工单')
  const card = page.getByRole('article').filter({ hasText: order.facilityName }).filter({ hasText: order.reportDate })
  await expect(card).toBeVisible()
  const read = page.waitForResponse(/workFlow\/getPage/)
  await card.getByRole('button').click()
  await read
  await expect(title(page, '工单详情')).toBeVisible()
  // Assigned after the page has read the order, so the button '开始处理' still stands on the screen
  // when it is pressed.
  order.workFlowState = '分公司待审核'
  await press(page, '开始处理')
  await outdated(page)
  expect(order.workFlowState).toBe('分公司待审核')
  await expect(button(page, '开始处理')).toHaveCount(0)
})
