/*
 * Walks hazards from the report to completion and through the lists where they turn up again, also
 * with uploads that fail, answers that get lost and a dropped socket. The tests act on the pages
 * and compare what these show with the sandbox's own record, read through hazards, photoIds,
 * statusOf, deadlineOf and messagesOf. The asynchronous helpers at the top end with a wait, so the
 * next step finds a settled screen. orderTrouble spoils a coming call to one path, so it has to
 * run before the tap that sends that call.
 */
import type { Page } from '@playwright/test'
import { findAccount } from '../../sandbox/accounts'
import { hour } from '../../sandbox/clock'
import { messagesOf, pushMessage, pushSockets, readAll } from '../../sandbox/services/appHome/messages'
import { deadlineOf, hazards, photoIds, statusOf } from '../../sandbox/services/safeProduction/hazards/record'
import { seedHazard } from '../../sandbox/services/safeProduction/hazards/seeds'
import { orderTrouble } from '../../sandbox/trouble'
import { choose, picker } from '../support/controls'
import { expect, test } from '../support/fixtures'
import { title } from '../support/locators'
import { lookAtMessage } from '../support/lookAtMessage'
import { signIn } from '../support/signIn'
import { back, button, cards, enterSafeProduction, isListening, openTile } from './safeProduction'

const uploadPath = '/safeProduction/safeProdUploadFile/batchUploadFile'
const reports = '/safeProduction/riskEliminateReport'

const dialog = (page: Page, name: string) => page.getByRole('dialog', { name })
/**
 * Takes either role, so a caller needs to know only the text and not how the box is announced.
 */
const question = (page: Page, text: string) =>
  page.getByRole('alertdialog').or(page.getByRole('dialog')).filter({ hasText: text })
/**
 * Reads the record anew at each call, so the answer changes once another hazard is stored. The
 * record must not be empty.
 */
const newest = () => hazards.value.at(-1)!

async function takePhoto(page: Page, name: string) {
  const group = page.getByRole('group', { name })
  // In an empty group before[0] is undefined and the wait below compares with '', so a first
  // picture with a real source ends it. Where a picture is already there, its source has to
  // change, which tells the replacement from the old one.
  const before = await group.locator('img').evaluateAll((pictures) => pictures.map((one) => one.getAttribute('src')))
  await group.getByRole('button', { name: '添加照片' }).click()
  await dialog(page, '照片来源').getByText('拍照').click()
  // The locator is strict, so a new photo standing beside the old one instead of replacing it
  // would fail here.
  await expect(group.locator('img')).not.toHaveAttribute('src', before[0] ?? '')
  await expect(dialog(page, '照片来源')).toBeHidden()
}

/**
 * Leaves the form filled but unsent, so that callers can change it or order trouble before they
 * tap 上报. The time limit is never chosen here: it must already stand at 24小时. The type and the
 * measures are not typed in either, but have to follow from the chosen description.
 */
async function fillReport(page: Page) {
  await openTile(page, '隐患上报')
  await expect(picker(page, '整改期限')).toHaveText('24小时')
  await choose(page, '项目名', '中区分公司', '康王路雨污分流工程')
  await expect(page.getByText('邓勇')).toBeVisible()
  await takePhoto(page, '隐患图片')
  await choose(page, '隐患描述', '临时用电线路拖地浸水')
  await expect(picker(page, '隐患类型')).toHaveText('临时用电')
  await expect(page.getByText('1.电缆应架空')).toBeVisible()
}

/**
 * Works from whatever screen the page is on, since the pop-up lies over it. The pop-up has to be
 * gone before the caller goes on, or the next tap could meet it instead of the screen.
 */
async function followPush(page: Page, heading: string) {
  await dialog(page, heading).getByRole('button', { name: '查看详情' }).click()
  await expect(dialog(page, heading)).toBeHidden()
}

/**
 * The keys of fields are the labels in the sheet. With an empty object it would simply confirm.
 * The sheet closing is the sign that the step went through, also where the answer was lost.
 */
async function confirmSheet(page: Page, name: string, fields: Record<string, string>) {
  const sheet = dialog(page, name)
  for (const [label, text] of Object.entries(fields)) await sheet.getByLabel(label).fill(text)
  await sheet.getByRole('button', { name: '确定' }).click()
  await expect(sheet).toBeHidden()
}

test('a hazard goes through an extension and a rejected audit to its end, each step pushed live', async ({
  page: reporter,
  anotherPhone,
}) => {
  // Four people sign in first.
  test.slow()
  const [rectifier, leader, safety] = [await anotherPhone(), await anotherPhone(), await anotherPhone()]
  await enterSafeProduction(reporter, 'aqshangbao')
  await enterSafeProduction(rectifier, 'aqzhenggai')
  await enterSafeProduction(leader, 'aqbanzhang')
  await enterSafeProduction(safety, 'aqanquanbu')
  // The rectifier waits in the ledger, so his first push has to reach him away from the
  // safe-production home.
  await openTile(rectifier, '隐患台账')

  await fillReport(reporter)
  await button(reporter, '上报').click()
  // Answering 否 leads to the hazard just reported, with its timer. The next test answers 是 and
  // gets a form for another one.
  await button(reporter, '否').click()
  // The limit is 24 hours and a moment has already passed, so the timer stands at 23 hours and
  // some minutes.
  await expect(reporter.getByRole('timer')).toContainText('0天23小时')
  // Taken right after the report, while the last entry is surely this one. The checks below all
  // refer to it.
  const hazard = newest()

  await followPush(rectifier, '待办-隐患整改')
  await button(rectifier, '申请延期').click()
  // There is only one: after a lost answer it must not go out again.
  orderTrouble({ path: '/safeProduction/extensionRequest/extension', calls: 1, lost: true })
  await confirmSheet(rectifier, '延期申请', { 延期说明: '电工后天到场' })
  await expect(rectifier.getByText('延期申请时长')).toBeVisible()
  // The second tap must meet the notice that an extension was already asked for. The page
  // therefore has to know of the request although its answer never came.
  await button(rectifier, '申请延期').click()
  await expect(rectifier.getByText('您已申请延期')).toBeVisible()

  await followPush(leader, '待办-延期申请审批')
  await button(leader, '审核通过').click()
  await expect(leader.getByLabel('延期时长')).toHaveValue('48')
  await confirmSheet(leader, '审核通过', { 延期时长: '36' })
  // The sheet proposes 48 hours, but the leader's own figure counts: 24 hours at first plus 36
  // granted make 60 from the time of the report.
  expect(deadlineOf(hazard)).toBe(hazard.reportedAt + 60 * hour)

  await followPush(rectifier, '通知-延期申请已通过')
  // 60 hours are 2 days and 12 hours. With a little time gone, the timer shows 2 days and 11
  // hours.
  await expect(rectifier.getByRole('timer')).toContainText('2天11小时')
  await takePhoto(rectifier, '整改图片')
  await button(rectifier, '确定').click()
  // Nothing on the screen is awaited after the tap, so the record is polled until the upload has
  // arrived.
  await expect.poll(() => photoIds(hazard, 'riskEliminateDispose')).toHaveLength(1)
  const [firstPhoto] = photoIds(hazard, 'riskEliminateDispose')

  await followPush(leader, '待办-整改审核')
  await button(leader, '不通过').click()
  await confirmSheet(leader, '审核不通过', { 审核意见: '电缆仍未架空' })

  await followPush(rectifier, '通知-隐患整改被退回')
  await expect(rectifier.getByRole('list', { name: '整改审批' })).toContainText('审批意见：电缆仍未架空')
  // After a rejection the rectifier can hand in new work, but is no longer offered more time.
  await expect(button(rectifier, '申请延期')).toBeHidden()
  await takePhoto(rectifier, '整改图片')
  // Taking the new photo has changed only the page. The store still holds the first one until 确定
  // is tapped.
  expect(photoIds(hazard, 'riskEliminateDispose')).toEqual([firstPhoto])
  await button(rectifier, '确定').click()
  // Looks for a new id instead of counting, because old and new photo may both be stored for a
  // moment. That just one remains is checked at the end.
  await expect.poll(() => photoIds(hazard, 'riskEliminateDispose').some((id) => id !== firstPhoto)).toBe(true)

  await followPush(leader, '待办-整改审核')
  await button(leader, '审核通过').click()
  // The leader's approval does not finish the hazard: it passes on to a second audit, and only
  // after that does the reporter hear of completion.
  await followPush(safety, '待办-整改审核')
  // The answer is lost, and the work goes on all the same.
  orderTrouble({ path: '/safeProduction/riskEliminateDisposeAudit/riskReportAudit', calls: 1, lost: true })
  await button(safety, '审核通过').click()
  await dialog(safety, '是否需要上报领导').getByRole('button', { name: '不上报' }).click()
  await expect(button(safety, '审核通过')).toBeHidden()

  await followPush(reporter, '通知-隐患整改完成')
  await expect(reporter.getByRole('list', { name: '整改审批' }).getByRole('listitem').last()).toContainText('完成')
  expect(statusOf(hazard)).toBe(2)
  expect(photoIds(hazard, 'riskEliminateDispose')).toHaveLength(1)
})

test('broken uploads leave one hazard with one photo, which its reporter may still change', async ({ page }) => {
  await enterSafeProduction(page, 'aqshangbao')
  const count = hazards.value.length
  await fillReport(page)
  await choose(page, '整改期限', '72小时')
  await lookAtMessage(page, 'aqshangbao')
  orderTrouble({ path: uploadPath, calls: 1, status: 502 })
  await button(page, '上报').click()
  const failure = question(page, '图片上传失败')
  // The message must be fit for a reader, with no raw reply in it: neither a brace nor the word
  // token may appear.
  await expect(failure).not.toContainText(/token|\{/)
  await failure.getByRole('button', { name: '确定' }).click()
  orderTrouble({ path: uploadPath, calls: 1, lost: true })
  await button(page, '上报').click()
  await button(page, '是').click()
  // 上报 was tapped twice, once with a failed upload and once with a lost answer, yet the record may
  // grow by one hazard only.
  expect(hazards.value).toHaveLength(count + 1)
  const stored = photoIds(newest(), 'riskEliminateReport')
  expect(stored).toHaveLength(1)

  // The object stays for the next hazard; its particulars do not.
  await expect(picker(page, '项目名')).toHaveText('康王路雨污分流工程')
  await button(page, '上报').click()
  await expect(page.getByText('请选择隐患图片')).toBeVisible()
  await button(page, '取消').click()

  await openTile(page, '我的上报')
  await cards(page).first().click()
  await expect(picker(page, '整改期限')).toHaveText('72小时')
  await expect(page.getByText('邓勇')).toBeVisible()
  await button(page, '删除照片1').click()
  await takePhoto(page, '隐患图片')
  // Deleting and retaking happen on the page alone, so the store still has exactly the photo from
  // the report.
  expect(photoIds(newest(), 'riskEliminateReport')).toEqual(stored)
  await page.getByLabel('整改附加说明').fill('在北侧路口')
  // The stored photo goes when its successor is there, and not before.
  const removePath = '/safeProduction/safeProdUploadFile/deleteUploadFile'
  // The last figure is the number of photos stored after each failure. If the upload fails, only
  // the old one is there: 1. If the removal fails, the new one has already arrived beside it: 2.
  // The order matters, since the first case expects that no new photo has been stored yet.
  for (const [path, trouble, says, count] of [
    [uploadPath, { status: 502 }, '图片上传失败', 1],
    [removePath, { status: 502 }, '原有图片未能删除', 2],
  ] as const) {
    orderTrouble({ path, calls: 1, ...trouble })
    await button(page, '修改隐患信息').click()
    await expect(page.getByText(says)).toBeVisible()
    const confirmed = question(page, says).getByRole('button', { name: '确定' })
    // The words may stand in a box that needs an answer or just on the page. isVisible does not
    // wait, which is enough because the text was awaited before.
    if (await confirmed.isVisible()) await confirmed.click()
    expect(photoIds(newest(), 'riskEliminateReport')).toEqual([...stored, ...Array(count - 1).fill(expect.anything())])
  }
  // No trouble is left, so this third attempt goes through. The photo from the second attempt must
  // not be stored twice, hence the single id below, different from the old one.
  await button(page, '修改隐患信息').click()
  await expect(page.getByRole('timer')).toBeVisible()
  expect(newest()).toMatchObject({ remark: '在北侧路口', reformTimeLimit: 72 })
  expect(photoIds(newest(), 'riskEliminateReport')).toHaveLength(1)
  expect(photoIds(newest(), 'riskEliminateReport')).not.toEqual(stored)

  await back(page)
  await cards(page).first().click()
  await expect(page.getByLabel('整改附加说明')).toHaveValue('在北侧路口')
})

test('the home leads to what waits, and a lost socket is opened again', async ({ page }) => {
  // Signs in directly, because enterSafeProduction marks all messages as read and the question
  // about unread ones would then not come up.
  await signIn(page, 'aqzhenggai')
  await button(page, '安全生产').click()
  await question(page, '您有未处理的消息，请先前往处理').getByRole('button', { name: '确定' }).click()
  await expect(page.getByRole('tab', { name: '未读' })).toBeVisible()
  await expect.poll(() => isListening('aqzhenggai')).toBe(true)
  pushSockets.drop()
  await back(page)
  await expect.poll(() => isListening('aqzhenggai')).toBe(true)

  const user = findAccount('aqzhenggai')!
  // With all else read, the one message pushed next accounts for the 1 on the button.
  readAll(user)
  pushMessage(user, 9)
  await dialog(page, '通知-隐患整改完成').getByRole('button', { name: '关闭' }).click()
  await expect(button(page, '消息中心 1')).toHaveText('1')
  await page.getByRole('region', { name: '消息栏' }).getByRole('button', { name: '通知-隐患整改完成' }).click()
  await expect(page.getByRole('timer')).toBeVisible()
  expect(messagesOf(user)[0]!.hasRead).toBe(0)
  await back(page)

  // Without its photo a hazard does not count as rectified: nobody could add it any more.
  await page.getByRole('button', { name: '待整改隐患' }).click()
  await expect(page.getByRole('tab', { name: '待整改', selected: true })).toContainText('4')
  await cards(page).first().click()
  await button(page, '确定').click()
  await expect(page.getByText('请选择整改图片')).toBeVisible()
  await takePhoto(page, '整改图片')
  orderTrouble({ path: uploadPath, calls: 1, status: 502 })
  await button(page, '确定').click()
  await question(page, '图片上传失败').getByRole('button', { name: '确定' }).click()
  // The failed upload must stop the whole step, so no time of rectification may be set.
  expect(newest().rectifiedAt).toBeUndefined()
  const commitPath = `${reports}/commitRiskEliminateDispose`
  orderTrouble({ path: commitPath, calls: 1, status: 500 })
  await button(page, '确定').click()
  await expect(page.getByText('上报失败，请重试')).toBeVisible()

  // Its photo alone does not rectify it, so there may still be more time for it.
  await back(page)
  await cards(page).first().click()
  await button(page, '申请延期').click()
  await dialog(page, '延期申请').getByRole('button', { name: '取消' }).click()
  orderTrouble({ path: commitPath, calls: 1, lost: true })
  // The photo was stored before the commit failed, so none is taken again after reopening the
  // hazard. One stored photo at the end shows that it was not sent twice.
  await button(page, '确定').click()
  await expect(title(page, '隐患处理')).toBeVisible()
  expect(photoIds(newest(), 'riskEliminateDispose')).toHaveLength(1)
  expect(newest().rectifiedAt).toBeTruthy()
})

test('the head office decides on a notice and on an audit which leaders are told', async ({ page }) => {
  await enterSafeProduction(page, 'aqzongbu')
  // Seeded only after enterSafeProduction has seen the socket listening, so the notice can arrive
  // as a pop-up.
  const hazard = seedHazard({ hoursAgo: 0, object: 0, reporter: 'aqzongbu' })
  const leaders = dialog(page, '请勾选需要上报的领导')
  // Without exact the name would match as a part of others, such as 不上报.
  const reportUp = leaders.getByRole('button', { name: '上报', exact: true })

  await followPush(page, '通知-新增隐患')
  await button(page, '上报').click()
  await reportUp.click()
  await expect(page.getByText('请选择上报的领导')).toBeVisible()
  await leaders.getByLabel('主要领导').check()
  await reportUp.click()
  await expect(button(page, '上报')).toHaveCount(0)
  expect(messagesOf(findAccount('aqzongjingli')!)[0]!.reportId).toBe(hazard.id)
  await back(page)

  await page.getByRole('button', { name: '待审批事项' }).click()
  await cards(page).click()
  await expect(title(page, '整改审核')).toBeVisible()
  await button(page, '审核通过').click()
  await leaders.getByLabel('分管领导').check()
  orderTrouble({ path: '/safeProduction/riskEliminateDisposeAudit/riskReportAudit', calls: 1, status: 500 })
  await reportUp.click()
  await expect(page.getByText('审批失败，请重试')).toBeVisible()
  // The leader is not ticked again: after the failed call the sheet must still be open with its
  // choice kept.
  await reportUp.click()
  await expect(button(page, '审核通过')).toBeHidden()
  expect(messagesOf(findAccount('aqfuzong')!)[0]!.taskName).toBe('总公司分管领导 整改审核')
})

test('hazards are found again in the ledger and in the own lists', async ({ page }) => {
  await enterSafeProduction(page, 'aqzhenggai')
  // Counts from the sandbox's record at the time of the call, so the expected numbers follow the
  // seeds and are not written down here.
  const having = (...codes: number[]) => hazards.value.filter((hazard) => codes.includes(statusOf(hazard)))
  // Matches a number, perhaps a space, and then the whole label, as in "7 整改未完成". The anchors keep
  // out buttons that merely contain the label.
  const chip = (name: string) => page.getByRole('button', { name: new RegExp(`^\\d+ ?${name}$`) })

  await openTile(page, '隐患台账')
  await expect(page.getByRole('img', { name: '隐患整改' })).toContainText(String(hazards.value.length))
  await expect(chip('整改未完成')).toContainText(String(having(0, 1, 5).length))
  orderTrouble({ path: `${reports}/getAllScreenReportInfo`, calls: 1, msg: '查询超时' })
  await chip('整改未完成').click()
  await button(page, '重新加载').click()
  await expect(cards(page)).toHaveCount(having(0, 1, 5).length)
  await page.getByPlaceholder('请输入项目名关键字').fill('前池')
  await expect(cards(page)).toHaveCount(1)
  await expect(chip('超期未整改')).toContainText('0')
  await cards(page).click()
  // The timer of a late hazard stops at zero and does not run into negative time.
  await expect(page.getByRole('timer')).toContainText('0天0小时0分0秒')
  await back(page)
  // The keyword has to survive the visit to the hazard, or the full list would be back.
  await expect(cards(page)).toHaveCount(1)
  await back(page)

  // The same hazard, begun and late, counts as overdue here.
  await openTile(page, '历史记录')
  await page.getByRole('tab', { name: '已整改完成' }).click()
  await expect(cards(page)).toHaveCount(10)
  await button(page, '筛选').click()
  await page.getByRole('checkbox', { name: '超期未整改' }).click()
  await button(page, '确认').click()
  // A list with one pattern asks for exactly one card, so this also checks that the filter left
  // nothing else.
  await expect(cards(page)).toHaveText([/前池/])
  await back(page)

  await openTile(page, '我的处理')
  await expect(cards(page).nth(11)).toBeAttached()
  await button(page, '筛选').click()
  await button(page, '确认').click()
  await expect(page.getByText('暂无数据')).toBeVisible()
})
