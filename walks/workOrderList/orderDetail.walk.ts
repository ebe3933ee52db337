/*
 * Checks what the detail of an order shows and offers, depending on who is signed in and how far
 * the order has come. Tests pick seeded orders by type, state and sub-state, open them as a list
 * would, and act through the buttons in the footer. What the user sees is then compared with the
 * order object and its trail in the sandbox. Several tests also leave the screen, or switch to
 * another order, to see that what comes back belongs to the order shown and is up to date.
 */
import type { Page } from '@playwright/test'
import { addRemark, trailOf } from '../../sandbox/services/workOrderList/orderTrail'
import { workOrders } from '../../sandbox/services/workOrderList/workOrders'
import { orderTrouble } from '../../sandbox/trouble'
import type { DeviceWorkOrder, OrderSubState } from '../../src/net/deviceIotService'
import { expect, test } from '../support/fixtures'
import { press, title } from '../support/locators'
import { lookAtMessage } from '../support/lookAtMessage'
import { openScreen } from '../support/openScreen'
import { takePhotos } from './orderForms'
import { signIn } from '../support/signIn'

/**
 * All three values have to match: a fault in state 3, for instance, can wait for the user, the
 * information department or the rating.
 */
const seeded = (type: number, state: number, subState: OrderSubState) =>
  workOrders.value.find(
    (order) => order.reportType === type && order.state === state && order.content._subState === subState,
  )!

/** As lists open it. */
async function open(page: Page, order: DeviceWorkOrder) {
  const { imei, facilityName: name } = order
  await openScreen(page, '/order/orderDetail', { orderData: order, facilityInfo: { imei, name } })
  await expect(page.getByText(String(order.orderSeq), { exact: true })).toBeVisible()
}

const comments = (page: Page) => page.getByRole('region', { name: '评论' })
/**
 * Only buttons in the footer count as actions on the order. Others, such as those for photos and
 * comments, are on the page as well.
 */
const buttons = (page: Page) => page.locator('footer').getByRole('button')

// The lists run parallel to the orders in the test: entry 1 for yunwei belongs to the fault in
// state 2 and names two buttons. An empty list demands that there is no button, so both sides have
// to be kept in the same order.
for (const [user, found] of Object.entries({
  yunwei: [['开始处理'], ['处理完成', '申请下线'], [], []],
  xinxibu: [[], [], [], ['取消拆除', '拆除完成', '没有拆除', '确认拆除']],
})) {
  test(`${user} can do to an order just what is theirs`, async ({ page }) => {
    await signIn(page, user)
    const orders = [
      seeded(5, 0, '待运维单位处理'),
      seeded(5, 2, '待运维单位处理'),
      seeded(5, 3, '待用户审核'),
      seeded(2, 2, '待信息部确认'),
    ]
    for (const [at, order] of orders.entries()) {
      await open(page, order)
      await expect(buttons(page)).toHaveText(found[at]!)
    }
  })
}

test('a branch that takes its device down itself is led to where the photos go', async ({ page }) => {
  const order = seeded(2, 2, '待用户处理')
  await signIn(page, 'fengongsi')
  await open(page, order)
  const storage = page.getByRole('region', { name: '设备存放图片' })
  // Without this check the later one would prove nothing, as the region might have been in view
  // from the start.
  await expect(storage).not.toBeInViewport()
  await press(page, '拆除完成')
  await expect(page.getByText('请选择完整图片')).toBeVisible()
  // A ratio of 1 asks for the whole region, so the refused press must have scrolled it fully into
  // view.
  await expect(storage).toBeInViewport({ ratio: 1 })
  await takePhotos(page, '设备存放图片')
  await press(page, '拆除完成')
  await expect(page.getByText('处理成功')).toBeVisible()
  expect(order.content._subState).toBe('待信息部确认')
})

test('comments are folded and written, and those of the order before stay away', async ({ page }) => {
  const [order, before] = [seeded(5, 2, '待运维单位处理'), seeded(5, 0, '待运维单位处理')]
  // One comment more than the folded list shows, so that the oldest of them, '一', has to be
  // hidden.
  for (const text of ['一', '二', '三', '四']) addRemark(order.workNo, '梁浩', text)
  addRemark(before.workNo, '梁浩', '上一张工单')
  await signIn(page, 'putong')

  // Each delay holds for one call, which the order opened first uses up. Its slow answers can then
  // arrive while the next order is already on the screen.
  const slowly = { calls: 1, delay: 1500 }
  orderTrouble({ path: '/iot/workOrderComment/list', ...slowly })
  orderTrouble({ path: '/iot/sysUploadFile/getUploadFilesByBizId', ...slowly })
  await open(page, before)
  const late = Promise.all([page.waitForResponse(/workOrderComment/), page.waitForResponse(/getUploadFilesByBizId/)])
  await open(page, order)
  const lines = comments(page).getByRole('listitem')
  await expect(lines).toHaveCount(3)
  await expect(buttons(page)).toHaveCount(0)
  await late
  const photos = page.getByRole('region', { name: '周边环境' }).getByRole('button')
  // The count of the order's own photos is taken before the clock moves on. Photos of the other
  // order would raise it.
  const ownPhotos = await photos.count()
  await page.clock.runFor(2000)
  await expect(photos).toHaveCount(ownPhotos)
  await expect(lines).toHaveText([/四/, /三/, /二/])
  await press(page, '查看更多')
  // The length comes from the trail, because it may hold seeded entries besides the four added
  // here.
  await expect(lines).toHaveCount(trailOf(order.workNo).length)
  await press(page, '收起')

  await press(page, '发表评论')
  const field = comments(page).getByLabel('评论内容')
  await expect(field).toBeFocused()
  // Blanks alone count as empty.
  await field.fill('  ')
  await press(page, '评论')
  await expect(page.getByText('请输入评论内容')).toBeVisible()
  await field.fill('明早去现场')
  orderTrouble({ path: '/iot/workOrderComment/v2/save', calls: 1, msg: '服务维护中' })
  await press(page, '评论')
  await expect(page.getByText('服务维护中')).toBeVisible()
  // Pressed again without filling the field, so the text has to outlast the refusal.
  await press(page, '评论')
  await expect(lines.first()).toHaveText(/高翔：明早去现场/)
  await expect(field).toBeHidden()
})

test('a fault is closed by its rating, and only when that has been stored', async ({ page }) => {
  const order = seeded(5, 3, '待评分')
  // Counts closing entries in the trail. Read together with the state, it goes from [3, 0] after
  // the failed try to [4, 1], which also rules out a second closing entry.
  const said = () => trailOf(order.workNo).filter(({ description }) => description === '已完成').length
  await signIn(page, 'fengongsi')
  await open(page, order)

  await press(page, '返回')
  // Confirming the dialog keeps the user on the order, where the rating can still be filled in.
  await page.getByRole('alertdialog').getByRole('button', { name: '确定' }).click()
  await page.getByRole('radio', { name: '3星' }).check()
  // Three stars alone are not enough: a low rating has to say what was wrong.
  await press(page, '提交评价')
  await expect(page.getByText('请完善评价')).toBeVisible()
  await page.getByRole('checkbox', { name: '故障处理缓慢' }).click()
  await page.getByPlaceholder('其它评价').fill('等了两天')
  // Five stars hide the reasons but do not drop them: the order ends up with score 5 and the mark1
  // chosen before.
  await page.getByRole('radio', { name: '5星' }).check()
  await expect(page.getByText('故障处理缓慢')).toBeHidden()

  orderTrouble({ path: '/iot/workOrder/update', calls: 1, msg: '系统繁忙' })
  await press(page, '提交评价')
  await expect(page.getByText(/^审核失败.*系统繁忙/)).toBeVisible()
  expect([order.state, said()]).toEqual([3, 0])
  await press(page, '提交评价')
  await expect(page.getByText('评分成功')).toBeVisible()
  await expect(page.getByRole('heading', { name: '工单详情' })).toBeHidden()
  expect([order.state, said()]).toEqual([4, 1])
  expect(order.content).toMatchObject({ score: 5, mark1: '故障处理缓慢', mark2: '等了两天' })
})

test('whoever approves a repair can rate it, also after a look at a message', async ({ page }) => {
  const order = seeded(5, 3, '待信息部审核')
  await signIn(page, 'xinxibu')
  await open(page, order)
  await press(page, '审核通过')
  await expect(page.getByText('审核成功,请继续完成工单评分!')).toBeVisible()
  await lookAtMessage(page, 'xinxibu')
  // No star is picked, so the score of 5 stored below is what the form starts with.
  await press(page, '提交评价')
  await expect(page.getByText('评分成功')).toBeVisible()
  expect(order).toMatchObject({ state: 4, content: { score: 5 } })
})

test('a fault whose device is to be taken down shows that, and offers nothing more', async ({ page }) => {
  const order = seeded(5, 2, '待运维单位处理')
  await signIn(page, 'yunwei')
  await open(page, order)
  // Forms that take nothing from the order open without a line, too.
  orderTrouble({ path: '/iot/workOrder/list', calls: 99, status: 502 })
  await press(page, '处理完成')
  await expect(title(page, '维修记录')).toBeVisible()
  await page.goBack()
  // The form has to be gone before the next press, which is meant for the detail underneath.
  await expect(title(page, '维修记录')).toBeHidden()
  await press(page, '申请下线')
  await expect(title(page, '设备临时拆除')).toBeVisible()
  orderTrouble({ path: '/iot/workOrder/list', calls: 0 })
  await press(page, '添加照片')
  await page.getByRole('dialog', { name: '照片来源' }).getByRole('button', { name: '拍照' }).click()
  await page.getByRole('button', { name: '查看照片1' }).waitFor()
  // The submit needs the list to be readable again, unlike the opening of the two forms before it.
  await press(page, '提交')
  await expect(page.getByText('申请下线中')).toBeVisible()
  await expect(buttons(page)).toHaveCount(0)

  await press(page, '设备详情')
  await expect(page.getByRole('heading', { name: order.facilityName })).toBeVisible()
  // Coming back from the device must not bring up the order as it was first opened, when it still
  // offered '处理完成' and '申请下线'.
  await press(page, '返回')
  await expect(page.getByText('申请下线中')).toBeVisible()
  await expect(buttons(page)).toHaveCount(0)
})
