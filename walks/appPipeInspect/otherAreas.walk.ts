/*
 * Checks that work filed in other areas is credited to the patrol or cleaning task that is
 * running, and that the records lead back to the right entry. Both walks begin with startPatrol,
 * since a link needs a running task. The page files the work, then the sandbox's taskLinks tell
 * which task it was credited to. Because the areas lie several screens apart, backTo returns to a
 * screen by its address before the next step.
 */
import type { Page } from '@playwright/test'
import { allOrders } from '../../sandbox/services/appClearDredge/orders'
import { runs } from '../../sandbox/services/appPipeInspect/patrols'
import { taskLinks } from '../../sandbox/services/common/taskLink'
import { regulations, regulationsOf } from '../../sandbox/services/regulatoryLedger/regulations'
import { yearUnit } from '../../sandbox/services/regulatoryLedger/yearUnits'
import { checkIns, sites } from '../../sandbox/services/siteSupervision/sites'
import { orders } from '../../sandbox/services/wellLidMaintain/orders'
import { orderTrouble } from '../../sandbox/trouble'
import { pickSewer, tick } from '../appClearDredge/onMap'
import * as units from '../regulatoryLedger/steps'
import { addPhoto } from '../support/addPhoto'
import { choose, chooseSeveral } from '../support/controls'
import { expect, test } from '../support/fixtures'
import { card, dialog } from '../support/locators'
import { openModule, tapMap, tool } from '../support/mapPage'
import { dock } from '../support/reviewSteps'
import { signIn } from '../support/signIn'
import * as covers from '../wellLidMaintain/covers'
import { button, drawSignature, lookAt, region, says, signOff } from './inspection'

const well = { x: 42760, y: 30184 }

/** The record is stored but its answer is lost: it has to count all the same. */
const lose = (path: string) => orderTrouble({ path: `/vrek/${path}`, calls: 1, lost: true })

/**
 * Goes from the tap on the well to the stored order. As the answer to saving is lost, the return
 * of the button for a new order is what shows that the page has finished.
 */
async function raiseCoverOrder(page: Page) {
  await button(page, '新增工单').click()
  await says(page, '请在地图上选择问题设施')
  await tapMap(page, well)
  // An exact name keeps out wells whose number merely begins alike.
  await page.getByRole('radio', { name: 'CU-S3', exact: true }).click()
  await button(page, '下一步').click()
  await covers.tab(page, '工单类型').click()
  await choose(page, '问题描述', '其他')
  await page.getByPlaceholder('请输入其他问题描述').fill('井盖被车压裂')
  await page.getByRole('radio', { name: '计划工单' }).click()
  await page.getByLabel('处理时限').fill('2')
  await page.getByRole('radio', { name: '外委' }).click()
  await choose(page, '任务来源', '市民热线')
  await covers.tab(page, '处理意见').click()
  await choose(page, '井盖类型', '球墨铸铁井盖')
  await page.getByRole('radio', { name: '沥青路面' }).click()
  await choose(page, '维修内容', '更换井盖')
  await choose(page, '超标准需求或维修量', '修复周边路面___平方米')
  await page.getByRole('textbox', { name: '维修量' }).fill('1')
  await choose(page, '派单标段', '一标段')
  await covers.tab(page, '拍照').click()
  await covers.photograph(page, '维修前照片')
  await covers.photograph(page, '维修前照片')
  lose('coverRepair/save')
  await button(page, '提交').click()
  await expect(button(page, '新增工单')).toBeVisible()
}

/**
 * Steps back screen by screen, as the number of screens in between is not fixed. The address is
 * looked at before going back, so a repeated attempt does not overshoot a screen already reached,
 * and the two-second limit lets the next attempt start soon.
 */
async function backTo(page: Page, screen: string) {
  await expect(async () => {
    if (!page.url().includes(screen)) await page.goBack()
    await expect(page).toHaveURL(new RegExp(screen), { timeout: 2000 })
  }).toPass()
}

async function startPatrol(page: Page) {
  // The question may come up at any moment, so it is answered whenever it stands in the way of an
  // action instead of at a fixed step.
  await page.addLocatorHandler(page.getByText('是否跳转到当前位置？'), () => covers.answer(page, '取消'))
  await signIn(page, 'xunchabanzhang')
  await signOff(page, '管网巡查')
  await tool(page, '巡视任务').click()
  await page.getByRole('button', { name: /泰城路巡视区/ }).click()
  await button(page, '开始巡视').click()
  await page.getByRole('radio', { name: '人巡' }).click()
  await page.getByPlaceholder('请输入出勤人数').fill('2')
  await button(page, '确认').click()
  await says(page, '已打卡 0/3')
}

test('what is filed in other areas counts towards the running tasks, and opens from the records', async ({ page }) => {
  test.slow()
  await startPatrol(page)

  // Leaves two tasks running, the patrol and the cleaning, which the next step depends on.
  await test.step('cleaning that is begun from the patrol asks for its own briefing', async () => {
    await button(page, '其他问题上报').click()
    await button(page, '清疏养护').click()
    await tool(page, '清疏任务').click()
    await button(page, '开始清疏').first().click()
    await drawSignature(page, button(dialog(page, '安全交底'), '签名'))
    await button(dialog(page, '安全交底'), '提交').click()
    await says(page, '清疏中：')
  })

  await test.step('a cover order counts towards both', async () => {
    await lookAt(page, well)
    await tool(page, '井盖维修').click()
    await raiseCoverOrder(page)
    // One order yields two links, one for each running task.
    await expect.poll(() => taskLinks.value).toHaveLength(2)
    await backTo(page, 'in-cleanSubject')
    await tool(page, '清疏任务').click()
    await expect(region(page, '清疏任务列表').getByRole('article').first()).toContainText('井盖维修1宗')
    await backTo(page, 'in-patrolSubject')
  })

  // Two of each kind: a list that is kept from the first must not stand in for the second.
  const link = taskLinks.value.find(({ task }) => task === '巡查')!
  expect(link.taskId).toBe(runs.value[0]!.id)
  const raised = orders.value.find(({ cuuid }) => cuuid === link.bizId)!
  // Agrees with the raised order in project and status, so a list narrowed by those alone would
  // show both and fail the check for a single article.
  const other = orders.value.find(
    (one) => one !== raised && one.belongProject === raised.belongProject && one.status === raised.status,
  )!
  // Taken from two different units, because the opened record is later recognised by its unit's
  // name.
  const supervised = [
    regulations.value[0]!,
    regulations.value.find((one) => one.unitCuuid !== regulations.value[0]!.unitCuuid)!,
  ]
  const visited = sites.value.slice(0, 2)
  // One order, two supervisions and two site visits. With the order just raised this makes two of
  // each kind, the numbers the patrol's summary must show.
  const earlier = [
    ['井盖维修', other.cuuid],
    ...supervised.map(({ cuuid }) => ['单元监管', cuuid]),
    ...visited.map((site) => ['工地监管', checkIns.value.find(({ orderCuuid }) => orderCuuid === site.cuuid)!.cuuid]),
  ] as [string, string][]
  for (const [at, [bizType, bizId]] of earlier.entries()) {
    // Each link is a minute older than the one before, from one minute to five. That fixes their
    // order in the records, so nth(0) and nth(1) below mean the first and second of a kind.
    const time = new Date(Date.parse(link.time) - (at + 1) * 60_000).toISOString()
    // Copying the real link keeps its task and taskId, so the entries belong to the running
    // patrol.
    taskLinks.value.push({ ...link, bizType, bizId, time })
  }

  await tool(page, '我的巡视').click()
  await region(page, '我的巡视记录').getByRole('article').first().click()
  await expect(region(page, '巡视工作情况')).toContainText('井盖维修2宗，单元监管2宗，工地监管2宗')
  await button(dialog(page, '巡视信息详情'), '返回').last().click()

  await tool(page, '我的巡检').click()
  const record = (bizType: string) => region(page, '我的巡检记录').getByRole('button', { name: bizType })
  // Opens both records of each kind in turn; at picks the record and the entry expected behind it,
  // so the arrays must keep the order in which the links were dated.
  for (const [at, order] of [raised, other].entries()) {
    await record('井盖维修').nth(at).click()
    const shownOrders = page.getByRole('article').filter({ hasText: '工单编号' })
    // The array of one also demands that no other article is shown.
    await expect(shownOrders).toHaveText([new RegExp(`工单编号：${order.id}`)], covers.patiently)
    await backTo(page, 'in-patrolSubject')

    await record('单元监管').nth(at).click()
    const { unitName } = yearUnit(supervised[at]!.unitCuuid)
    await expect(region(page, '监管列表').getByRole('article')).toHaveText([new RegExp(unitName)], covers.patiently)
    await backTo(page, 'in-patrolSubject')

    await record('工地监管').nth(at).click()
    await expect(dock(page).getByRole('article')).toContainText([visited[at]!.projectName!], covers.patiently)
    await expect(dock(page).getByRole('article')).toHaveCount(1)
    await backTo(page, 'in-patrolSubject')
  }
})

test('supervision, site and dredging records count towards the patrol, and a draft does not', async ({ page }) => {
  test.slow()
  await startPatrol(page)
  // Reduces the links to what can be foretold, leaving out their time.
  const linked = () => taskLinks.value.map(({ taskId, bizType, bizId }) => [taskId, bizType, bizId])
  const expected: unknown[] = []
  // Expects the new link in front and compares the whole list, so a link filed twice or to another
  // task fails as well. The id is turned into text because the links hold it that way.
  async function counts(bizType: string, bizId: unknown) {
    expected.unshift([runs.value[0]!.id, bizType, String(bizId)])
    await expect.poll(linked).toEqual(expected)
  }

  await test.step('a unit is supervised', async () => {
    await button(page, '其他问题上报').click()
    await button(page, '单元监管').click()
    await tool(page, '监管').click(covers.patiently)
    await expect(units.list(page).getByRole('article').first()).toBeVisible(covers.patiently)
    await units.openUnit(page, '乙单元')
    await button(page, '新增监管信息').click()
    await units.reply(page, '继续新增')
    const toggle = (name: string) => units.toggle(units.form(page), name).click()
    for (const who of ['权属人', '管理人', '养护人']) await toggle(`${who}信息是否与备案一致`)
    for (const name of ['排水运行图是否与现场一致', '运行图是否上墙']) await toggle(name)
    await units.send(page, '保存')
    await units.openRecord(page, '已保存')
    await units.edit(page)
    // The draft has been opened from the list by now, so it is stored, and an empty list of links
    // means that saving alone does not count.
    expect(linked()).toEqual([])
    await units.send(page, '提交')
    await counts('单元监管', regulationsOf('unit2')[0]!.cuuid)
    await backTo(page, 'in-patrolSubject')
  })

  await test.step('a site is checked', async () => {
    // Remembers the ids from before, so the new check-in can be found as the one not among them,
    // wherever the list puts it.
    const earlier = checkIns.value.map(({ cuuid }) => cuuid)
    await button(page, '工地监管').click()
    await card(page, '泰城路地下车库工程').click(covers.patiently)
    await button(page, '工地打卡巡检').click()
    const form = dialog(page, '工地巡检')
    for (const group of ['Appearance', 'Inside', 'WellRltOutside', 'WellRltInside'])
      await addPhoto(page, form.locator(`[data-photos=siteWork${group}]`), '拍照')
    // Waits for the uploads to end before the form is sent.
    await expect(form.getByRole('progressbar')).toHaveCount(0)
    await button(form, '提交').click()
    await expect(form).toBeHidden()
    await counts('工地监管', checkIns.value.find(({ cuuid }) => !earlier.includes(cuuid))!.cuuid)
    await backTo(page, 'in-patrolSubject')
  })

  await test.step('a dredging order is raised from the home screen', async () => {
    // The patrol goes on while its screen is left, and an order begun from the home screen must
    // still be credited to it.
    await backTo(page, 'appHome')
    await expect(button(page, '专题工作')).toBeVisible()
    await openModule(page, '清疏管理')
    await button(region(page, '清疏工单列表'), '新增工单').click(covers.patiently)
    await pickSewer(page, 1)
    await button(page, /^已选：/).click()
    await button(page, '保存').click()
    const form = region(page, '工单上报详情页')
    await form.getByLabel('路段名称').fill('巡查路')
    await chooseSeveral(form, '管径(mm)', 'DN500')
    await chooseSeveral(form, '管道属性', '污水')
    await form.getByLabel('道路起点').fill('桥头')
    await form.getByLabel('道路终点').fill('泵站')
    await tick(form, '满管')
    lose('qsProblem/save')
    await button(form, '提交').click()
    await expect(card(page, '巡查路(桥头~泵站)')).toBeVisible()
    // The order's answer was lost, yet it must add exactly one link. It is found by its road name,
    // which some records may not have.
    await counts('管内淤积', allOrders().find(({ record }) => record.roadName?.startsWith('巡查路'))!.record.id)
  })
})
