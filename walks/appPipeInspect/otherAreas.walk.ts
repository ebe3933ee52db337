import type { Page } from '@playwright/test'
import { runs } from '../../sandbox/services/appPipeInspect/patrols'
import { taskLinks } from '../../sandbox/services/common/taskLink'
import { regulations } from '../../sandbox/services/regulatoryLedger/regulations'
import { yearUnit } from '../../sandbox/services/regulatoryLedger/yearUnits'
import { checkIns, sites } from '../../sandbox/services/siteSupervision/sites'
import { orders } from '../../sandbox/services/wellLidMaintain/orders'
import { choose } from '../support/controls'
import { expect, test } from '../support/fixtures'
import { dialog } from '../support/locators'
import { tapMap, tool } from '../support/mapPage'
import { dock } from '../support/reviewSteps'
import { signIn } from '../support/signIn'
import * as covers from '../wellLidMaintain/covers'
import { button, drawSignature, lookAt, region, says, signOff } from './inspection'

const well = { x: 42760, y: 30184 }

async function raiseCoverOrder(page: Page) {
  await button(page, '新增工单').click()
  await says(page, '请在地图上选择问题设施')
  await tapMap(page, well)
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
  await button(page, '提交').click()
  await expect(button(page, '新增工单')).toBeVisible()
}

async function backTo(page: Page, screen: string) {
  await expect(async () => {
    if (!page.url().includes(screen)) await page.goBack()
    await expect(page).toHaveURL(new RegExp(screen), { timeout: 2000 })
  }).toPass()
}

test('what is filed in other areas counts towards the running tasks, and opens from the records', async ({ page }) => {
  test.slow()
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
  const other = orders.value.find(
    (one) => one !== raised && one.belongProject === raised.belongProject && one.status === raised.status,
  )!
  const supervised = [
    regulations.value[0]!,
    regulations.value.find((one) => one.unitCuuid !== regulations.value[0]!.unitCuuid)!,
  ]
  const visited = sites.value.slice(0, 2)
  const earlier = [
    ['井盖维修', other.cuuid],
    ...supervised.map(({ cuuid }) => ['单元监管', cuuid]),
    ...visited.map((site) => ['工地监管', checkIns.value.find(({ orderCuuid }) => orderCuuid === site.cuuid)!.cuuid]),
  ] as [string, string][]
  for (const [at, [bizType, bizId]] of earlier.entries()) {
    const time = new Date(Date.parse(link.time) - (at + 1) * 60_000).toISOString()
    taskLinks.value.push({ ...link, bizType, bizId, time })
  }

  await tool(page, '我的巡视').click()
  await region(page, '我的巡视记录').getByRole('article').first().click()
  await expect(region(page, '巡视工作情况')).toContainText('井盖维修2宗，单元监管2宗，工地监管2宗')
  await button(dialog(page, '巡视信息详情'), '返回').last().click()

  await tool(page, '我的巡检').click()
  const record = (bizType: string) => region(page, '我的巡检记录').getByRole('button', { name: bizType })
  for (const [at, order] of [raised, other].entries()) {
    await record('井盖维修').nth(at).click()
    const shownOrders = page.getByRole('article').filter({ hasText: '工单编号' })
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
