/*
 * Checks the lists of orders: what they show, what they remember, how they are searched and how a
 * new order is raised from them. Expected counts and texts are taken from the sandbox's own
 * orders, so the tests follow its data instead of fixed numbers. Some tests change an order or set
 * a trouble while a screen is open, to see whether the list fetches again and recovers. The
 * locators are evaluated anew at each use, so the same one serves before and after a change of
 * screen.
 */
import type { Page } from '@playwright/test'
import { legacyOrders } from '../../sandbox/services/workOrderList/legacyOrders'
import { workOrders } from '../../sandbox/services/workOrderList/workOrders'
import { orderTrouble } from '../../sandbox/trouble'
import { picker, setDate } from '../support/controls'
import { expect, test } from '../support/fixtures'
import { button, tab, title } from '../support/locators'
import { lookAtMessage } from '../support/lookAtMessage'
import { openScreen } from '../support/openScreen'
import { signIn } from '../support/signIn'

const listPath = '/iot/workOrder/list'
/**
 * Counts only cards that can be seen; hidden ones may be in the page at the same time.
 */
const orders = (page: Page) => page.getByRole('article').filter({ visible: true })

/**
 * Both entries used here lead to the same title, so the heading shows that a list is open but not
 * which one.
 */
async function openList(page: Page, entry = '监测设备工单') {
  await button(page, entry).click()
  await expect(title(page, '监测设备工单')).toBeVisible()
}

test('whoever comes back from an order finds tab and place again, and the orders as they are now', async ({ page }) => {
  await signIn(page, 'fengongsi')
  await openList(page)
  await expect(tab(page, '未处理')).toHaveAttribute('aria-selected', 'true')
  const waiting = workOrders.value.filter(({ state }) => state === 3)
  await tab(page, '待审核').click()
  // The list first holds 10 orders, and scrolling to the last one brings the rest. The card at
  // index 12 is beyond the first 10, so at least 13 orders have to wait.
  await expect(orders(page)).toHaveCount(10)
  await orders(page).last().scrollIntoViewIfNeeded()
  await expect(orders(page)).toHaveCount(waiting.length)
  const order = orders(page).nth(12)
  await order.scrollIntoViewIfNeeded()
  const place = await order.boundingBox()

  await order.getByRole('button').click()
  await expect(page).toHaveURL(/orderDetail\?/)
  // Changed behind the screen's back while the order is open, so only a list that fetches again
  // can show it. The index fits the card only as long as list and store have the same order, and
  // the state stays 3 to keep the card in its tab.
  waiting[12]!.content._subState = '待评分'
  await page.goBack()
  await expect(order).toContainText('待评分')
  // Measured after the new text has appeared, so the place is that of the refreshed list.
  expect(await order.boundingBox()).toEqual(place)
  await expect(tab(page, '待审核')).toHaveAttribute('aria-selected', 'true')

  // Tab and place are kept for the way back from an order only; entering from the home starts at
  // the first tab.
  await page.goBack()
  await openList(page)
  await expect(tab(page, '未处理')).toHaveAttribute('aria-selected', 'true')
})

test('the back key waits until an order is stored, and the list shows what became of it', async ({ page }) => {
  await signIn(page, 'yunwei')
  await openList(page)
  const order = workOrders.value.find(({ state, reportType, reportTag }) => !state && reportType === 5 && !reportTag)!
  // The card is recognised by its report date, which no other order in the tab may share.
  const card = orders(page).filter({ hasText: order.reportDate })
  await card.getByRole('button').click()
  // The delay keeps the update under way while the back key is pressed on the next lines.
  orderTrouble({ path: '/iot/workOrder/update', calls: 1, delay: 1500 })
  await button(page, '开始处理').click()
  await page.goBack()
  await expect(page.getByText('提交成功')).toBeVisible()
  // As long as the words stand, too: nobody comes back to an order that he has done with.
  await lookAtMessage(page, 'yunwei')
  // An empty page would also have no such card, so the list must show some order before the
  // absence counts.
  await expect(orders(page).first()).toBeVisible()
  await expect(card).toHaveCount(0)
})

test('orders are searched by date, also when the server fails in between', async ({ page }) => {
  await signIn(page, 'fengongsi')
  await openList(page)
  const [day] = workOrders.value.find(({ state }) => state === 4)!.reportDate!.split(' ')
  // All orders of the day have to fit into the first 10, as nothing scrolls before they are
  // counted.
  const found = workOrders.value.filter(({ state, reportDate }) => state === 4 && reportDate!.startsWith(day!))
  await tab(page, '已完成').click()
  await button(page, '筛选').click()
  await setDate(page, '开始时间', '2020-03-05 08:00')
  // An end before the beginning moves the beginning to the start of the end's day: 5 March 08:00
  // becomes 1 March 00:00. Below, a beginning after the end moves the end to 23:59 of the new day,
  // so the search covers exactly `day`.
  await setDate(page, '结束时间', '2020-03-01 12:00')
  await expect(picker(page, '开始时间')).toHaveText('2020-03-01 00:00')
  await setDate(page, '开始时间', `${day} 00:00`)
  await expect(picker(page, '结束时间')).toHaveText(`${day} 23:59`)
  orderTrouble({ path: listPath, calls: 4, status: 502 })
  await button(page, '确认').click()
  await button(page, '重新加载').click()
  await expect(orders(page)).toHaveCount(found.length)
  await expect(orders(page).first()).toContainText(day!)
  await expect(tab(page, '待审核')).toContainText(/\d/)
  // Drops the dates, and the list is back to its first 10 orders.
  await button(page, '查看全部').click()
  await expect(orders(page)).toHaveCount(10)
})

test('an order is raised for a device that is picked, or whose orders one looks at', async ({ page }) => {
  await signIn(page, 'yunwei')
  await openList(page)
  await button(page, '上报工单').click()
  await page.getByLabel('搜索设备').fill('滨江1号')
  await page.getByRole('list', { name: '设备' }).getByRole('button').click()
  await button(page, '设备临时拆除').click()
  await expect(title(page, '设备临时拆除')).toBeVisible()
  await expect(page).toHaveURL(/orderCreate/)
  // One step back from the form leads to the list, not to the choice of device or type.
  await page.goBack()
  await expect(title(page, '监测设备工单')).toBeVisible()

  // After a check-in no more is known of the device than this.
  const { imei, facilityName: name } = workOrders.value.find(({ reportType, state }) => reportType === 5 && !state)!
  await openScreen(page, '/order/orderList', { orderType: 2, facilityInfo: { imei, name } })
  await expect(title(page, name!)).toBeVisible()
  await expect(orders(page).first()).toContainText(name!)
  await button(page, '上报工单').click()
  const types = page.getByRole('dialog', { name: '工单类型' })
  await expect(types).toBeFocused()
  // The whole list is compared, in order, so 设备临时拆除, which was offered above, must be absent here.
  await expect(types.getByRole('button')).toHaveText(['监测异常', '设备故障', '申请协助', '取消'])
  await button(page, '设备故障').click()
  await expect(title(page, '设备故障')).toBeVisible()
  // The address has its query behind the hash, so it is cut out by hand. `waterLine` and `x` were
  // not passed to the screen, so they must have been looked up before the form opened.
  expect(new URLSearchParams(page.url().split('?')[1]).get('facilityInfo')).toMatch(/"waterLine":.*"x":\d/)
})

test('of the earlier work flow everybody sees what waits, in the words of their own review', async ({ page }) => {
  const broken = legacyOrders.value.find(
    ({ workFlowType, workFlowState }) => workFlowType === '设备迁移' && workFlowState === '待审核',
  )!
  // Cuts the stored JSON off in the middle, so it cannot be parsed. The card still has to appear
  // and open.
  broken.json = '{"position":'
  await signIn(page, 'shebeiguanli')
  await openList(page, '设备旧工单')
  await expect(tab(page, '未处理')).toContainText('9+')
  await tab(page, '待审核').click()
  // Facility and date together pick out the card, since either of them may occur in several
  // orders.
  const move = orders(page).filter({ hasText: broken.facilityName }).filter({ hasText: broken.applyDate })
  await expect(move).toContainText('待管理员审核')
  await move.getByRole('button').click()
  await expect(page).toHaveURL(/orderDetail-old\?/)
  await page.goBack()
  await expect(tab(page, '待审核')).toHaveAttribute('aria-selected', 'true')
  // Orders of another period are no answer to a search that failed.
  await button(page, '筛选').click()
  // The first ten characters of the date are the day, so the search begins at its midnight and
  // includes the order itself.
  await setDate(page, '开始时间', `${broken.applyDate!.slice(0, 10)} 00:00`)
  orderTrouble({ path: '/iot/workFlow/getPage', calls: 1, status: 502 })
  await button(page, '确认').click()
  await button(page, '重新加载').click()
  await expect(orders(page).last()).toContainText(broken.applyDate!)
})
