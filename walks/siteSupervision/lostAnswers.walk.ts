/*
 * Tests what becomes of a save that reached the server while its answer did not reach the page,
 * for the editing of a site and for a check-in during a patrol. The trouble is ordered just before
 * the save, and afterwards the records held by the sandbox are compared with what the page shows.
 * Both check-in tests start from the same filled-in form and differ in whether the page can still
 * find out what was stored.
 */
import type { Page } from '@playwright/test'
import { runs } from '../../sandbox/services/appPipeInspect/patrols'
import { taskLinks } from '../../sandbox/services/common/taskLink'
import { checkIns, sites } from '../../sandbox/services/siteSupervision/sites'
import { orderTrouble, troubles } from '../../sandbox/trouble'
import type { SiteWorkOrder } from '../../src/areas/appIndex/siteSupervision/siteService'
import { signOff } from '../appPipeInspect/inspection'
import { addPhoto } from '../support/addPhoto'
import { leavesOut } from '../support/answers'
import { expect, test } from '../support/fixtures'
import { answer, dialog } from '../support/locators'
import { tool } from '../support/mapPage'
import { resultUnknown } from '../support/resultUnknown'
import { card, enterModule, press, said } from '../support/reviewSteps'
import { signIn } from '../support/signIn'

const projectName = '泰城路地下车库工程'

/** The next list of sites does not tell it. */
const listLacks = (page: Page, field: 'centerX' | 'supervisingUnit') =>
  leavesOut<{ records: SiteWorkOrder[] }>(page, /siteWorkOrderList/, ({ records }) =>
    records.forEach((row) => delete row[field]),
  )

test('a site is edited from what the server holds after an answer was lost', async ({ page }) => {
  // Has to be in place before the module is opened, because opening it loads the list.
  await listLacks(page, 'centerX')
  await enterModule(page, 'gongdi', '工地监管')
  await card(page, projectName).click()
  await press(page, '编辑')
  const form = dialog(page, '编辑工地')
  await form.getByRole('textbox', { name: '监理单位' }).fill('新监理')
  orderTrouble({ path: '/vrek/siteWorkOrder/save', calls: 1, lost: true })
  await press(form, '保存')
  await answer(page, '请先查看确认', '确定')
  // The form is closed and opened again, so that the second edit starts from what the server has
  // and not from the old entries.
  await press(form, '取消')
  await press(page, '编辑')
  await form.getByRole('textbox', { name: '项目地址' }).fill('新地址')
  // The list read around the second save lacks the very field changed by the first, so a save
  // built from that list would lose it.
  await listLacks(page, 'supervisingUnit')
  await press(form, '保存')
  await expect(form).toBeHidden()
  const site = sites.value.find((one) => one.projectName === projectName)
  // One value comes from the save whose answer was lost, the other from the save after it. Both
  // must have survived.
  expect(site).toMatchObject({ supervisingUnit: '新监理', address: '新地址' })
})

/** A check-in of a patrol that runs, ready to be sent. */
async function fillCheckIn(page: Page) {
  // The question about the position can come up at any step, so it is answered whenever it gets in
  // the way instead of at a fixed place.
  await page.addLocatorHandler(page.getByText('是否跳转到当前位置？'), () => press(page, '取消'))
  await signIn(page, 'xunchabanzhang')
  await signOff(page, '管网巡查')
  await tool(page, '巡视任务').click()
  await page.getByRole('button', { name: /泰城路巡视区/ }).click()
  // The patrol has to be running before the check-in, or there would be no run for it to count
  // towards.
  await press(page, '开始巡视')
  await page.getByRole('radio', { name: '人巡' }).click()
  await page.getByPlaceholder('请输入出勤人数').fill('2')
  await press(page, '确认')
  await press(page, '其他问题上报')
  await press(page, '工地监管')
  await card(page, projectName).click()
  await press(page, '工地打卡巡检')
  const form = dialog(page, '工地巡检')
  for (const group of ['Appearance', 'Inside', 'WellRltOutside', 'WellRltInside']) {
    await addPhoto(page, form.locator(`[data-photos=siteWork${group}]`), '拍照')
  }
  // Photos still being uploaded show a progress bar; the form is handed over once none is left.
  await expect(form.getByRole('progressbar')).toHaveCount(0)
  return form
}

test('a check-in counts towards the patrol, though its answer was lost', async ({ page }) => {
  const form = await fillCheckIn(page)
  orderTrouble({ path: '/vrek/sitePatrolReport/save', calls: 1, lost: true })
  await press(form, '提交')
  // The form closes although no answer came, so the page must have learned in another way that the
  // check-in was stored.
  await expect(form).toBeHidden()
  // The link to the patrol may be written after the form has closed, so it is waited for.
  await expect.poll(() => taskLinks.value).toHaveLength(1)
  expect(taskLinks.value[0]).toMatchObject({ taskId: runs.value[0]!.id, bizId: checkIns.value.at(-1)!.cuuid })
})

test('a check-in is stored and counted once, whatever is changed after its answer was lost', async ({ page }) => {
  const form = await fillCheckIn(page)
  const before = checkIns.value.length
  orderTrouble({ path: '/vrek/sitePatrolReport/save', calls: 1, lost: true })
  // The list of check-ins fails as well, so the page cannot look up whether its own was stored and
  // has to say that the result is unknown.
  orderTrouble({ path: '/vrek/sitePatrolReport/patrolReportLsit', calls: 100, status: 504 })
  await press(form, '提交')
  await resultUnknown(page)
  // Ends the failing list long before its hundred calls are used up.
  troubles.value = []
  // The second sending differs from what was stored. It must still be recognised as the same
  // check-in, neither added nor silently dropped.
  await form.getByRole('textbox', { name: '采取措施' }).fill('已整改')
  await press(form, '提交')
  await said(page, '这次巡检已经保存，请关闭表单，在巡检记录中修改')
  expect(checkIns.value).toHaveLength(before + 1)
  await expect.poll(() => taskLinks.value).toHaveLength(1)
})
