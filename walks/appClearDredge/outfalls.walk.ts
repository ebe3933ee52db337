/*
 * Follows the report on outfall PK1001 from its handling to the end of three audits. find leads
 * from the list to the detail page, where judge fills in an audit without sending it and pass
 * sends it as well. The test also changes the stored report and breaks calls between these steps,
 * to show that nobody decides on a state he has not seen.
 */
import type { Page } from '@playwright/test'
import { outfallReports } from '../../sandbox/services/appClearDredge/outfalls'
import { orderTrouble } from '../../sandbox/trouble'
import { addPhoto } from '../support/addPhoto'
import { choose } from '../support/controls'
import { expect, test } from '../support/fixtures'
import { openAs, press, region, said } from './onMap'

const detail = (page: Page) => region(page, '排口问题详情')
const form = (page: Page) => page.getByRole('dialog', { name: '排口问题' })

/**
 * Waiting for a single article matters: until the filter has worked, the list still holds other
 * reports, and the click needs exactly one target.
 */
async function find(page: Page, tab: string) {
  await page.getByRole('tab', { name: tab }).click()
  await press(page, '筛选')
  await choose(page, '所属分公司', '中区分公司')
  await page.getByPlaceholder('请输入关键字查询').fill('PK1001')
  await expect(page.getByRole('article')).toHaveCount(1)
  await page.getByRole('article').click()
}

/**
 * Leaves the form open with 通过 chosen, so that a caller can send it later, when the report has
 * moved on. The name is exact because other labels may contain the same word.
 */
async function judge(page: Page) {
  await press(detail(page), '审核')
  await press(form(page), '提交')
  await said(page, '请选择审核结果')
  await form(page).getByRole('radio', { name: '通过', exact: true }).check()
}

async function pass(page: Page, next: string) {
  await judge(page)
  // Its answer is lost, and the next stage must not be passed with it.
  orderTrouble({ path: '/vrek/spoutProblemReport/auditingProblemReport', calls: 1, lost: true })
  await press(form(page), '提交')
  // Had the lost audit been repeated, the report would stand one stage further and this text would
  // be missing.
  await expect(detail(page)).toContainText(next)
}

test('an outfall report is handled and passes its three audits', async ({ page, anotherPhone }) => {
  await openAs(page, 'pkchuli', '排口问题管理')
  await expect(page.getByRole('article')).toHaveCount(20)
  await page.getByRole('article').last().scrollIntoViewIfNeeded()
  // The list starts with 20 reports and loads the rest at its end. 9999 is simply more than there
  // is to scroll; the browser stops at the bottom.
  await page
    .getByRole('article')
    .last()
    .evaluate((last) => last.parentElement!.scrollBy(0, 9999))
  await expect(page.getByRole('article')).toHaveCount(24)

  await find(page, '待处理')
  await expect(detail(page)).toContainText('PK1001')
  // The form opens without a line, too: how the report stands is asked when it is sent.
  orderTrouble({ path: '/vrek/spoutProblemReport/getSpoutProblemReportById', calls: 99, status: 502 })
  await press(detail(page), '处理上报')
  await expect(form(page)).toBeVisible()
  // Zero calls end the failure set above, as the submission needs this answer again.
  orderTrouble({ path: '/vrek/spoutProblemReport/getSpoutProblemReportById', calls: 0 })
  await press(form(page), '提交')
  await said(page, '处理结果描述不能为空')
  await form(page).getByLabel('处理结果描述').fill('已封堵错接管')
  await addPhoto(page, form(page), '拍照')
  // Somebody corrects it meanwhile. Who has been told so, and sends once more, has confirmed what he wrote.
  outfallReports.value[0]!.problemDesciption = '拍门已脱落'
  // The first press meets the corrected report and leaves the form open; a later one counts as the
  // confirmation.
  await expect(async () => {
    await press(form(page), '提交')
    await expect(form(page)).toBeHidden({ timeout: 3000 })
  }).toPass()
  await expect(detail(page)).toContainText('待调度部审核')
  await expect(detail(page).getByRole('button', { name: /处理上报|审核/ })).toBeHidden()

  const auditor = await openAs(await anotherPhone(), 'pkshenhe', '排口问题管理')
  await find(auditor, '待审核')
  // A colleague who may judge both stages has the first one before him.
  const late = await openAs(await anotherPhone(), 'pkshenhe', '排口问题管理')
  await find(late, '待审核')
  await judge(late)
  await pass(auditor, '待营运部审核')
  // This form was filled in for the first stage, which has been passed meanwhile. Sending it must
  // not pass the second.
  await press(form(late), '提交')
  await said(late, '排口问题已更新，请重新确认')
  await expect(detail(late)).toContainText('待营运部审核')
  await pass(auditor, '待片长审核')

  const leader = await openAs(await anotherPhone(), 'qspianzhang', '排口问题管理')
  await find(leader, '待审核')
  await pass(leader, '已办结')
  // The one photo in the list also shows that the repeated press did not attach it twice.
  expect(outfallReports.value[0]).toMatchObject({
    dueResultDescription: '已封堵错接管',
    duePhotos: [{ id: expect.any(String) }],
  })
})
