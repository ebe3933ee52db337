/*
 * Takes problem points through review, audit, correction and deletion, as people with different
 * accounts do it. Most walks open a point from the list by its number, fill in the form in the
 * dock and then look at the status there. Several of them also change or read the sandbox's
 * reviews and map data directly, to create a conflict or to see what was stored. The last two
 * walks are about the list itself, when the position or the user's districts cannot be had.
 */
import type { Page } from '@playwright/test'
import { where } from '../../sandbox/city/queries'
import { reviews } from '../../sandbox/services/problemPointCheck/problems'
import { orderTrouble, troubles } from '../../sandbox/trouble'
import { answersSlowly } from '../support/answers'
import { expect, test } from '../support/fixtures'
import { button, tab } from '../support/locators'
import { openModule, tapMap } from '../support/mapPage'
import { openScreen } from '../support/openScreen'
import { resultUnknown } from '../support/resultUnknown'
import { card, dock, enterModule, moveMapTo, press, said } from '../support/reviewSteps'
import { signIn } from '../support/signIn'
import { goHome } from '../support/tour'

/**
 * The list must have shrunk to one entry before the tap, otherwise the card could move away under
 * it. The search text stays in the field, so who needs the whole list must clear it.
 */
async function open(page: Page, number: string) {
  await page.getByPlaceholder('id查询').fill(number)
  await expect(dock(page).getByRole('article')).toHaveCount(1)
  await card(page, number).click()
}

/**
 * Goes through the form up to the confirmation that the point does not exist as recorded. What
 * follows is up to the caller, because it depends on the data: a correction, an audit or a
 * deletion.
 */
async function findAbsent(page: Page) {
  await press(page, '问题点复核')
  await dock(page).getByText('不存在(修改)').click()
  await press(page, '下一步')
  await press(page, '确认')
}

test('a problem point is reviewed and audited, and map, counters and statistics follow', async ({ page }) => {
  await enterModule(page, 'fuhepz', '问题点复核')
  await expect(tab(page, '已复核(3)')).toBeVisible()
  // The switch takes a tap on its words, too, beside the title.
  const layer = page.getByRole('switch', { name: '展示问题点' })
  // The layer is on at first, so the first tap turns it off and the second on again. It has to end
  // switched on, for the map is used further down.
  for (const shown of [false, true]) {
    await layer.click({ position: { x: 4, y: 20 } })
    await expect(layer).toBeChecked({ checked: shown })
  }
  await open(page, 'WT1002')
  await press(page, '剖面图')
  await expect(page.getByRole('dialog', { name: '管道剖面图' }).getByText('管线剖面')).toBeVisible()
  await press(page, '隐藏')
  await press(page, '问题点复核')
  await press(page, '下一步')
  // No cause has been chosen yet, so the form must refuse and stay open.
  await press(page, '提交')
  await said(page, '请选择问题点形成原因')
  for (const text of ['其他', '工程性修复']) await dock(page).getByText(text, { exact: true }).click()
  await page.getByPlaceholder('请输入其他原因').fill('老村未改造')
  // The refusal applies to one call. The second press sends the same entries without anything
  // being filled in again.
  orderTrouble({ path: '/vrek/problemReview/save', calls: 1, msg: '该问题点正在重新分析' })
  await press(page, '提交')
  await said(page, '该问题点正在重新分析')
  await press(page, '提交')
  await expect(dock(page)).toContainText('待审核')
  await answersSlowly(page, /getProblemData/)
  await press(page, '通过')
  await expect(dock(page)).toContainText('已复核')
  await expect(page.getByRole('textbox', { name: '其他原因' })).toHaveValue('老村未改造')
  await press(dock(page), '关闭')

  // The number typed earlier would still narrow the list, so it is cleared before the reviewed
  // points are counted.
  await page.getByPlaceholder('id查询').fill('')
  // The wait is set up before the tab is tapped, as that tap sends the request. The address is
  // decoded to make the filter readable, and the dot between the words accepts either a blank or a
  // plus sign, which decoding leaves alone.
  const picture = page.waitForResponse((response) =>
    /problems\/MapServer\/export.*reviewStatus.*or.reviewStatus/.test(decodeURIComponent(response.url())),
  )
  // Three points were reviewed at the start; the one just audited makes four, here and in the
  // statistics.
  await tab(page, '已复核(4)').click()
  expect(await (await picture).text()).toContain('混接点')
  await moveMapTo(page, { x: 42820, y: 30184 })
  await tapMap(page, { x: 42820, y: 30184 })
  await expect(page.getByRole('region', { name: '污合混接' })).toContainText('WT1002')
  await press(dock(page), '关闭')
  await expect(tab(page, '已复核(4)')).toBeVisible()

  await openScreen(page, '/problemStatistical')
  await expect(page.getByRole('group', { name: '全部问题复核率' })).toContainText('4 / 16')
  await expect(page.getByRole('table', { name: '问题点形成原因统计' })).toContainText('其他')
})

test('an audit is about the findings on the screen, and a late edit does not take it back', async ({
  page,
  anotherPhone,
}) => {
  // Two people sign in.
  test.slow()
  const [reviewer, auditor] = [page, await anotherPhone()]
  // Both phones open the point before either changes it, so both start from the same state.
  await enterModule(auditor, 'fuhepz', '问题点复核')
  await open(auditor, 'WT1002')
  await enterModule(reviewer, 'fuheyuan', '问题点复核')
  await open(reviewer, 'WT1002')
  const cause = (phone: Page) => phone.getByRole('textbox', { name: '其他原因' })
  for (const phone of [reviewer, auditor]) {
    await press(phone, '问题点复核')
    await press(phone, '下一步')
    for (const text of ['其他', '工程性修复']) await dock(phone).getByText(text, { exact: true }).click()
    await cause(phone).fill('老村未改造')
  }
  await press(reviewer, '提交')
  await expect(dock(reviewer)).toContainText('待审核')
  // The auditor's form is based on the state before the reviewer's submission. It has to be
  // refused, even though both have entered the same.
  await press(auditor, '提交')
  await said(auditor, '问题点已更新，请重新确认')

  await press(reviewer, '修改')
  await cause(reviewer).fill('道路未通')
  await press(reviewer, '提交')
  await expect(cause(reviewer)).toBeDisabled()
  // The auditor still looks at the first cause while a second has been stored. This press must not
  // approve it unseen, but bring the new text to the screen; the approval is the press further
  // down.
  await press(auditor, '通过')
  await expect(cause(auditor)).toHaveValue('道路未通')
  // The form is opened again before the approval and submitted after it, so the edit arrives late.
  // The status must remain reviewed and the stored cause unchanged.
  await press(reviewer, '修改')
  await press(auditor, '通过')
  await expect(dock(auditor)).toContainText('已复核')
  await press(reviewer, '提交')
  await expect(dock(reviewer)).toContainText('已复核')
  expect(reviews.value.at(-1)).toMatchObject({ reviewStatus: 2, reason: ['其他:道路未通'] })
})

test('a review that was stored unseen is corrected by the next try', async ({ page }) => {
  await enterModule(page, 'fuheyuan', '问题点复核')
  await open(page, 'WT1002')
  await press(page, '问题点复核')
  await press(page, '下一步')
  for (const text of ['其他', '工程性修复']) await dock(page).getByText(text, { exact: true }).click()
  const cause = page.getByRole('textbox', { name: '其他原因' })
  await cause.fill('老村未改造')
  const before = reviews.value.length
  // Reading the point fails for up to 100 calls, so the page cannot look up whether its review has
  // arrived.
  const silent = { path: '/vrek/problemDetail/getProblemData', calls: 100, status: 504 }
  // The failing reads are ordered at the moment the save goes out, and then the save is let
  // through. Ordered earlier, they could already disturb the steps before it. The interception
  // works once, so the second try is not affected.
  await page.route(/problemReview\/save/, (route) => (orderTrouble(silent), route.continue()), { times: 1 })
  orderTrouble({ path: '/vrek/problemReview/save', calls: 1, lost: true })
  await press(page, '提交')
  await resultUnknown(page)
  // Drops what is left of the 100 failures, so that the next try can read the point again.
  troubles.value = []
  await cause.fill('道路未通')
  await press(page, '提交')
  await expect(dock(page)).toContainText('待审核')
  // One review more than before, not two: the second try has corrected the one stored unseen, and
  // the new cause is in it.
  expect(reviews.value).toHaveLength(before + 1)
  expect(reviews.value.at(-1)).toMatchObject({ reviewStatus: 1, reason: ['其他:道路未通'] })

  // The head of the district refuses it.
  reviews.value.pop()
  // The review is gone from the sandbox while the page still shows it. Editing must report the
  // change and not open the form, hence no button to submit.
  await press(page, '修改')
  await said(page, '问题点已更新，请重新确认')
  await expect(button(page, '提交')).toHaveCount(0)
})

test('wrong data are corrected, and the review then goes to the audit', async ({ page }) => {
  await enterModule(page, 'fuheyuan', '问题点复核')
  await open(page, 'WT1001')
  await findAbsent(page)
  await page.getByLabel('下游管线管径').fill('600')
  await press(page, '提交')
  await said(page, '保存成功')
  // The new diameter must have reached the pipe's own record, where it is kept as text.
  expect(where("usid = 'd1'")[0]!.fields.d_s).toBe('600')

  await open(page, 'WT1001')
  // The data are corrected by now, so the same steps lead straight to the audit.
  await findAbsent(page)
  await expect(dock(page)).toContainText('待审核')
  // This account reviews but does not audit, so it must not be offered the approval of its own
  // work.
  await expect(page.getByRole('button', { name: '通过' })).toHaveCount(0)
  await press(dock(page), '关闭')

  await open(page, 'WT1004')
  await findAbsent(page)
  await press(dock(page), '删除')
  await press(page, '确定')
  await expect(page.getByRole('region', { name: '问题点核查' })).toBeVisible()
  // The deletion removes the record from the map data, not just the point from the list.
  expect(where("usid = 'I1'")).toEqual([])
})

test('a list that waits for a silent phone says so, and the problem points blame the GPS', async ({ page, phone }) => {
  await phone.answers({ position: { answer: 'silent' } })
  await signIn(page, 'chenjing')
  await openModule(page, '问题点复核')
  await expect(dock(page).getByText('正在定位…')).toBeVisible({ timeout: 45_000 })
  // Moves the browser's clock by ten seconds, which ends the wait for the position without the
  // walk having to sit through it. Loading again starts a new wait.
  await page.clock.fastForward(10_000)
  await expect(dock(page)).toContainText('定位失败，请检查GPS')
  await press(page, '重新加载')
  await expect(dock(page).getByText('正在定位…')).toBeVisible()

  // The other lists come all the same, only not by distance.
  await goHome(page)
  await openModule(page, '地陷风险')
  await expect(dock(page).getByText('正在定位…')).toBeVisible()
  await page.clock.fastForward(10_000)
  await expect(dock(page).getByRole('article').first()).toBeVisible()
})

test('without the districts of the user the list fails, and does not claim to be empty', async ({ page }) => {
  // Must be in place before the module is entered, or the first request would slip through. The
  // failure has to show as a button to load again, since an empty list would pass for a district
  // without problems.
  await page.route('**/getUserDistrict*', (route) => route.abort())
  await enterModule(page, 'fuhepz', '问题点复核')
  await expect(dock(page).getByRole('button', { name: '重新加载' })).toBeVisible()
  await page.unrouteAll()
  await press(page, '重新加载')
  await expect(tab(page, '已复核(3)')).toBeVisible()
})
