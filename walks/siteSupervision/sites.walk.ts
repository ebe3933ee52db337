/*
 * One long test takes an overdue site through its connections, a check-in with photos and the
 * deletion of that check-in, after which it is overdue again. A second test opens the same site
 * with an account that may only read, and then looks at the statistics. In the first, each count
 * builds on the steps before it, so a step left out or moved changes the numbers expected later.
 */
import { checkIns } from '../../sandbox/services/siteSupervision/sites'
import { addPhoto } from '../support/addPhoto'
import { answersSlowly, leavesOut } from '../support/answers'
import { choose } from '../support/controls'
import { expect, test } from '../support/fixtures'
import { leadsToMap, tapMap } from '../support/mapPage'
import { card, dock, enterModule, moveMapTo, press, said } from '../support/reviewSteps'

const name = '泰城路地下车库工程'

test('an overdue site is hooked up, checked in with photos, and overdue again without the check-in', async ({
  page,
}) => {
  await enterModule(page, 'gongdi', '工地监管')
  await expect(card(page, name)).toContainText('待巡检')
  await card(page, name).click()
  await press(page, '接驳管理')
  await leadsToMap(page, () => card(page, 'S9').getByText('S9').click())
  await press(card(page, 'I1'), '删除')
  await press(page, '确定操作')
  await said(page, '删除成功')
  await expect(dock(page).getByRole('article')).toHaveCount(1)
  await press(page, '新增挂接')
  // The map is moved to the point first, so that the tap on the same coordinates falls inside the
  // visible part.
  await moveMapTo(page, { x: 42970, y: 30184 })
  await tapMap(page, { x: 42970, y: 30184 })
  // With the analysis slowed down, the new connection must still arrive, bringing the one left
  // after the deletion back to two.
  await answersSlowly(page, /siteBlockAnalysisEs/)
  await press(page, '确定(1)')
  await expect(dock(page).getByRole('article')).toHaveCount(2)
  await press(dock(page), '返回')

  await press(page, '工地打卡巡检')
  const form = page.getByRole('dialog', { name: '工地巡检' })
  // Waits for the text the form fills in by itself before anything is submitted.
  await expect(form.getByRole('textbox', { name: '排查基本情况' })).toHaveValue('三级沉淀池运行正常')
  await press(form, '提交')
  await said(page, '[工地整体外观照片] 不能为空')
  for (const group of ['Appearance', 'Inside', 'WellRltOutside', 'WellRltInside']) {
    await addPhoto(page, form.locator(`[data-photos=siteWork${group}]`), '拍照')
  }
  // The sandbox may hold earlier check-ins, so the test counts from here and not from zero.
  const before = checkIns.value.length
  await expect(async () => {
    // The click is repeated only while nothing has been stored. If the check-in is in but the form
    // is slow to close, another click could store it twice.
    if (checkIns.value.length === before) await form.getByRole('button', { name: '提交' }).click({ timeout: 2000 })
    await expect(form).toBeHidden({ timeout: 2000 })
  }).toPass()
  expect(checkIns.value).toHaveLength(before + 1)
  await press(dock(page), '关闭')
  await page.getByRole('tab', { name: '已巡检' }).click()
  await page.getByPlaceholder('请输入关键字查询').fill('地下车库')
  await expect(card(page, name)).toContainText('内再次巡检')

  await moveMapTo(page, { x: 42960, y: 30265 }, 11)
  await tapMap(page, { x: 42960, y: 30250 })
  // The next list names no centre for the sites. The site is opened from the map all the same, and
  // must still be in view at the end.
  await leavesOut<{ records: object[] }>(page, /siteWorkOrderList/, ({ records }) =>
    records.forEach((row) => Object.assign(row, { centerX: null, centerY: null })),
  )
  // The label on the map cuts the name of nine characters to eight and adds dots.
  const onMap = page.getByRole('button', { name: '名称：泰城路地下车库工...' })
  await onMap.click()
  await page.getByRole('tab', { name: '巡检记录(3)' }).click()
  await card(page, '巡检打卡信息').first().click()
  const detail = page.getByRole('dialog', { name: '巡检详情' })
  await expect(detail.getByRole('button', { name: /^查看照片/ })).toHaveCount(6)
  await press(detail, '删除')
  await press(page, '确定')
  // Three records with the new check-in, two without it; the tab has to count again after the
  // deletion.
  await expect(page.getByRole('tab', { name: '巡检记录(2)' })).toBeVisible()
  await expect(onMap).toBeInViewport()
  await press(dock(page), '关闭')
  await page.getByRole('tab', { name: '已超期' }).click()
  await expect(card(page, name)).toContainText('待巡检')
})

test('a reader changes nothing of a site, and sees the statistics', async ({ page }) => {
  await enterModule(page, 'gongdikan', '工地监管')
  await card(page, name).click()
  // Waits until the site's buttons are there. Without this, finding no button for editing could
  // just mean that nothing had loaded yet.
  await expect(page.getByRole('button', { name: '接驳管理' })).toBeVisible()
  await expect(dock(page).getByRole('button', { name: /新增接驳|编辑|工地打卡巡检/ })).toHaveCount(0)
  await press(dock(page), '关闭')
  await expect(card(page, name)).toBeVisible()

  await press(page, '返回')
  await press(page.getByRole('navigation', { name: '功能' }), '返回')
  await press(page, '报表中心')
  await press(page, '工地监管统计')
  const supervised = page.getByRole('group', { name: '历史监管工地总数' })
  await expect(supervised).toContainText('51')
  // Narrows the count to one branch, from 51 sites to 10. The next choice sets the branches side
  // by side with their total.
  await choose(page, '统计方式', '南区分公司')
  await press(page, '查询')
  await expect(supervised).toContainText('10')
  await choose(page, '统计方式', '按分公司')
  await press(page, '查询')
  await expect(page.getByRole('table', { name: '逾期未监管工地数量统计' })).toContainText(/中区分公司.*大排.*合计/)
})
