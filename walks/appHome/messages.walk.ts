/*
 * Walks through messages in three places: the message centre with its unread and read lists, the
 * pop-up over other screens, and the reminder of open work. The tests read and push messages in
 * the sandbox while they act on the page, so a step is checked on both sides. Ordered failures,
 * delays and missing answers hit the calls that list or mark messages, and show that a message
 * counts as read only once the mark has gone through. Session changes and the back key are mixed
 * in to catch answers and pop-ups that come too late.
 */
import type { Locator, Page } from '@playwright/test'
import { findAccount } from '../../sandbox/accounts'
import { messagesOf, pushMessage } from '../../sandbox/services/appHome/messages'
import { orderTrouble } from '../../sandbox/trouble'
import type { SafeProdPushMessage } from '../../src/areas/appHome/messages/pushFrame'
import { expect, test } from '../support/fixtures'
import { button } from '../support/locators'
import { backToSignIn, ready, reminder, signIn, submit, typeSmsCode } from '../support/signIn'
import { enterSafeProduction } from '../safeProduction/safeProduction'

const markPath = '/safeProduction/riskEliminateReportPushInfo/updateHasRead'
const listPath = '/safeProduction/riskEliminateReportPushInfo/getPushInfoByUserId'
const menuPath = '/tolmar/sysUser/getUserMenuByRootNodeClassify'

const heading = (page: Page, name: string) => page.getByRole('heading', { name })
const networkFailure = (page: Page) => page.getByText('网络故障，请稍后重试')

const liwei = () => findAccount('liwei')!
/**
 * Counted in the sandbox and not on the screen, so it tells what the server side believes. It runs
 * afresh at each call.
 */
const unreadCount = () => messagesOf(liwei()).filter(({ hasRead }) => !hasRead).length

async function openMessageCenter(page: Page) {
  // Changing the hash alone moves within the loaded app; a full page load would start it anew.
  await page.evaluate(() => (location.hash = '#/messageCenter'))
  await expect(heading(page, '消息中心')).toBeVisible()
}
const group = (page: Page, name: string) => page.getByRole('radio', { name })
/**
 * The lists bear the names of their tabs, so one locator serves both.
 */
const messages = (page: Page, tab: '未读' | '已读') => page.getByRole('list', { name: tab }).getByRole('listitem')
const open = (message: Locator) => message.getByRole('button').click()

test('messages are read, acted on and not lost, though the server fails in between', async ({ page }) => {
  await signIn(page, 'liwei')
  await openMessageCenter(page)
  await expect(page.getByRole('tab', { name: '未读' })).toContainText('64')
  await expect(group(page, '处理类（20）')).toBeVisible()
  const unread = messages(page, '未读')
  await expect(unread).toHaveCount(10)

  // The second page fails, and comes when it is asked for again.
  orderTrouble({ path: listPath, calls: 1, status: 502 })
  // Bringing the last entry into view is what asks for the next ten. The ordered failure hits that
  // one request, so the reload button then brings the list from 10 to 20.
  await unread.last().scrollIntoViewIfNeeded()
  await page.getByRole('button', { name: '重新加载' }).click()
  await expect(unread).toHaveCount(20)

  // What could not be marked stays unread, and is not opened.
  orderTrouble({ path: markPath, calls: 1, status: 502 })
  // The locator is looked up again at each use. As the failed mark leaves the message in the list,
  // the second click reaches the same entry.
  const audit = unread.filter({ hasText: '待办-泵站申报审核' }).first()
  await open(audit)
  await expect(networkFailure(page)).toBeVisible()
  await expect(heading(page, '消息中心')).toBeVisible()
  await open(audit)
  await expect(page).toHaveURL(/pumpDetail/)
  await page.goBack()
  // One of the 20 has been read, and the heading of the group has to follow.
  await expect(group(page, '处理类（19）')).toBeVisible()

  // Nobody waits for this report any more: whatever tells of it is read with it.
  const settled = messagesOf(liwei()).find(({ pushType, waiting }) => pushType === 5 && !waiting)!
  // These are all messages of the same report, the opened one among them. They are picked out
  // before the click and looked at again after it.
  const report = messagesOf(liwei()).filter(({ reportId }) => reportId === settled.reportId)
  await unread.last().scrollIntoViewIfNeeded()
  // The list has to hold all 19 that the group counts, or the wanted message might not be loaded
  // yet.
  await expect(unread).toHaveCount(19)
  // Titles repeat, so the time of the push picks out the entry.
  await open(unread.filter({ hasText: settled.pushTime }))
  await expect(page).toHaveURL(/riskDetail/)
  // Comparing with a row of ones shows in a failure which message stayed unread.
  expect(report.map(({ hasRead }) => hasRead)).toEqual(report.map(() => 1))
  await page.goBack()

  await page.getByRole('tab', { name: '已读' }).click()
  const read = messages(page, '已读')
  await expect(read.first()).toContainText('待办-泵站申报审核')

  // Who turns back before the answer has come is left alone.
  await page.getByRole('tab', { name: '未读' }).click()
  orderTrouble({ path: markPath, calls: 1, delay: 500 })
  // The wait is set up before the click, so that the end of the request cannot slip by unheard.
  const marked = page.waitForEvent('requestfinished', (request) => request.url().includes(markPath))
  await open(unread.first())
  await page.goBack()
  await marked
  // The address is already right at this moment, so the check below would pass at once. The pause
  // gives a late jump to the message's screen time to happen and be caught.
  await page.waitForTimeout(100)
  await expect(page).toHaveURL(/appHome/)

  // A message that gets no answer does not hold up the others.
  await openMessageCenter(page)
  orderTrouble({ path: markPath, calls: 1, status: 0 })
  await open(unread.first())
  // The first message is still without an answer when the second is tapped, and the second has to
  // open all the same.
  await open(unread.nth(1))
  await expect(page).toHaveURL(/from=messageCenter/)
})

test('the list of read messages is found again as it was left', async ({ page }) => {
  await signIn(page, 'liwei')
  await openMessageCenter(page)
  await page.getByRole('tab', { name: '已读' }).click()
  await group(page, '通知类').last().click()
  const read = messages(page, '已读')
  await expect(read).toHaveCount(10)
  // Full pages hold ten, so the steps run 10, 20 and 22, with two entries on the last page.
  for (const count of [20, 22]) {
    await read.last().scrollIntoViewIfNeeded()
    await expect(read).toHaveCount(count)
  }
  const message = read.nth(14)
  await message.scrollIntoViewIfNeeded()
  const before = await message.boundingBox()
  await open(message)
  await expect(page).toHaveURL(/from=messageCenter/)
  await page.goBack()
  await expect(read).toHaveCount(22)
  // The box is measured against the viewport, so equal values mean the same scroll position and
  // not just the same entry.
  expect(await message.boundingBox()).toEqual(before)
})

test('a new message pops up over any screen, and a newer one is not lost behind it', async ({ page }) => {
  await signIn(page, 'liwei')
  await page.getByRole('button', { name: '监测设备工单' }).click()
  await expect(heading(page, '监测设备工单')).toBeVisible()
  // The message is created in the sandbox first, and its frame is then handed into the page and
  // emitted there. Both halves are needed: the record can be marked as read, the event makes the
  // pop-up.
  const push = (pushType: number) =>
    page.evaluate(
      (frame) => window.eventHelper.emit('messagePush', frame as SafeProdPushMessage),
      pushMessage(liwei(), pushType),
    )
  const popUp = (title: string) => page.getByRole('dialog', { name: title })
  const details = page.getByRole('button', { name: '查看详情' })
  const before = unreadCount()

  await push(2)
  await expect(popUp('待办-隐患整改')).toContainText('整改责任人')
  orderTrouble({ path: markPath, calls: 1, status: 502 })
  await details.click()
  await expect(networkFailure(page)).toBeVisible()
  await expect(popUp('待办-隐患整改')).toBeVisible()

  // The mark of the first message is held for half a second so that the second arrives in between.
  // The first still has to lead to its screen, with the second shown above it.
  orderTrouble({ path: markPath, calls: 1, delay: 500 })
  await details.click()
  await push(14)
  await expect(heading(page, '隐患排查治理')).toBeVisible()
  await expect(popUp('通知-项目申报已通过')).toBeVisible()
  // Two messages were pushed and one was read, which leaves one more than before.
  expect(unreadCount()).toBe(before + 1)

  await details.click()
  await expect(heading(page, '项目信息')).toBeVisible()
  await expect(page.getByRole('dialog')).toBeHidden()
  expect(unreadCount()).toBe(before)

  // Closed, it stays unread.
  await push(32)
  await popUp('提醒-竞赛答题').getByRole('button', { name: '关闭' }).click()
  await expect(page.getByRole('dialog')).toBeHidden()
  expect(unreadCount()).toBe(before + 1)
})

test('a message that arrives at the sign-in form waits in the message centre', async ({ page }) => {
  await enterSafeProduction(page, 'aqzhenggai')
  const user = findAccount('aqzhenggai')!
  const popUp = page.getByRole('dialog', { name: '待办-隐患整改' })
  /** Returns when the phone has dealt with the message. */
  const push = async () => {
    // Listening starts before the push, since the console line may come at once.
    const heard = page.waitForEvent('console', (line) => line.text().includes('onmessage'))
    pushMessage(user, 2)
    await heard
    // Lets the page reach its next frame, so that a pop-up would have had the chance to be drawn
    // before a check says there is none.
    await page.evaluate(() => new Promise(requestAnimationFrame))
  }

  await button(page, '返回').click()
  await expect(heading(page, '安全生产')).toBeHidden()
  await backToSignIn(page)
  await push()
  await expect(popUp).toBeHidden()
  await submit(page, user.loginName)
  await expect(page).toHaveURL(/appHome/)
  await expect(popUp).toBeHidden()

  // One that is open goes when the session does.
  await push()
  await expect(popUp).toBeVisible()
  // With the renewal of the token cut off, half an hour on the page's clock is enough to bring up
  // the notice of the expired sign-in.
  await page.route('**/login/updateToken', (route) => route.abort())
  await page.clock.fastForward('30:00')
  await page.getByRole('alertdialog', { name: '登录过期提示' }).getByRole('button', { name: '确定' }).click()
  await expect(page).toHaveURL(/appLogin/)
  await push()
  await expect(popUp).toBeHidden()
  // One for each of the three pushes: neither the hidden ones nor the one closed with the session
  // were marked as read.
  expect(messagesOf(user).filter(({ hasRead }) => !hasRead)).toHaveLength(3)
})

test('the reminder leads to open work, or says that the app has no way there', async ({ page, phone }) => {
  // The map has to be built on the way, and would ask whether to go where the phone is.
  test.slow()
  await phone.answers({ position: { answer: 'silent' } })
  await signIn(page, 'liwei')
  const row = (name: string) => reminder(page).getByRole('button', { name })
  const jumping = page.getByText('页面跳转中，请稍候')
  await page.getByRole('button', { name: '待办' }).click()
  await expect(reminder(page).getByRole('row', { name: '单元监管审核' })).toContainText('6')
  await expect(reminder(page).getByRole('row', { name: '待标记管网权属' })).toContainText('km')
  // The first is done on the web alone, the second in a module that he does not hold.
  for (const name of ['待关联管网/项目', '待标记管网权属']) {
    await row(name).click()
    const noWay = page.getByText('app无该导航入口，请使用web访问')
    await expect(noWay).toBeVisible()
    // The notice has to go before the next row is tapped, or the second pass could be satisfied by
    // the notice of the first.
    await expect(noWay).toBeHidden()
  }
  await row('单元监管审核').click()
  // The longer limit leaves room for the map to be built on this first visit.
  await expect(page.getByRole('button', { name: '监管列表', pressed: true })).toBeVisible({ timeout: 20_000 })
  await expect(jumping).toBeHidden()
  await page.getByRole('region', { name: '监管列表' }).getByRole('button', { name: '关闭' }).click()
  await page.goBack()

  await page.getByRole('button', { name: '待办' }).click()
  await row('工单验收').click()
  await expect(heading(page, '工单列表')).toBeVisible()
  await expect(jumping).toBeHidden()
})

test('who accepts the legal notice before the menu has come is still reminded', async ({ page, phone }) => {
  await phone.used()
  await page.goto('/')
  await ready(page)
  // Ordered after the page is ready and for one call, so the menu fails at this sign-in and comes
  // with the reload. The reminder is due only after that.
  orderTrouble({ path: menuPath, calls: 1, status: 502 })
  await submit(page, 'liwei')
  await typeSmsCode(page)
  await page.getByRole('button', { name: '同意' }).click()
  await page.getByRole('button', { name: '重新加载' }).click()
  await expect(reminder(page)).toBeVisible()
})
