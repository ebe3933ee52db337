/*
 * Follows cleaning crews and a relocation project from sign-in to the stored record, while answers
 * are refused, delayed by a gateway error or lost after the work was done. The page's messages are
 * checked first, then the sandbox's own lists, which show whether something was stored once, twice
 * or not at all. The helpers fill in the forms but leave the final press to the walks, so that
 * trouble can be ordered right before it. Wells stand 30 metres apart, and the expected lengths
 * follow from that.
 */
import type { Page } from '@playwright/test'
import dayjs from 'dayjs'
import { now } from '../../sandbox/clock'
import { cleanTasks } from '../../sandbox/services/appPipeInspect/cleaning'
import { relocations } from '../../sandbox/services/appPipeInspect/relocation'
import { orderTrouble } from '../../sandbox/trouble'
import type { CleanedFigures } from '../../src/net/cleanTaskService'
import { leavesOut } from '../support/answers'
import { choose, chooseSeveral, setDate } from '../support/controls'
import { expect, test } from '../support/fixtures'
import { answer, dialog } from '../support/locators'
import { leadsToMap, openModule, tool } from '../support/mapPage'
import { lookAtMessage } from '../support/lookAtMessage'
import { resultUnknown } from '../support/resultUnknown'
import { signIn } from '../support/signIn'
import { button, lookAt, mapIsOpen, photograph, region, says, signOff, tap } from './inspection'

/** Three wells of the sewer, and the middle of the pipe between the first two. */
const [first, second, third] = [42730, 42760, 42790].map((x) => ({ x, y: 30184 }))
const pipe = { x: 42745, y: 30184 }

/**
 * Fills in what both an interim and a closing report ask for, without sending it. The date comes
 * from the sandbox's clock, so it is the day the sandbox takes for today.
 */
async function fillReport(page: Page) {
  await setDate(page, '清疏时间', dayjs(now()).format('YYYY-MM-DD'))
  await chooseSeveral(page, '管网属性', '污水')
  await chooseSeveral(page, '管网性质', '市政管网')
  await choose(page, '清疏方式', '机械')
}

/**
 * Stops before the order is sent. Since it enters the same values on each call, two orders made
 * with it look alike.
 */
async function fillOrder(page: Page) {
  await button(page, '工单上报').click()
  await page.getByRole('radio', { name: '应急' }).click()
  await page.getByLabel('区域名称').fill('泰城路积水点')
  await page.getByLabel('路段起点').fill('西口')
  await page.getByLabel('路段终点').fill('东口')
  await button(page, '选择管线').click()
  await button(page, '点选').click()
  await lookAt(page, pipe)
  await tap(page, pipe)
  await says(page, '已选: 管线1条，管点0个')
  await button(page, '下一步').click()
  // The one chosen pipe runs from 42730 to 42760, hence 30 metres.
  await expect(region(page, '作业范围')).toContainText('30')
}

/** The map is back, which the report covers until it is stored. */
async function taskHasEnded(page: Page) {
  await mapIsOpen(page)
  await expect(button(page, '结束清疏')).toBeHidden()
}

/**
 * The server does its work but the page gets no answer, for one call. It has to be ordered before
 * the press that sends the request.
 */
const loses = (path: string) => orderTrouble({ path: `/vrek/cleanTask/${path}`, calls: 1, lost: true })

test('a crew reports what it has cleaned along a line, ends its task and raises an order', async ({ page }) => {
  test.slow()
  await signIn(page, 'yanghubanzhang')
  await signOff(page, '清疏养护')
  await tool(page, '清疏任务').click()
  await expect(button(page, '开始清疏').first()).toBeVisible()
  await leadsToMap(page, () => page.getByRole('article').first().getByRole('button').first().click())
  // Answers are refused or lost, and the work goes on all the same.
  orderTrouble({ path: '/vrek/cleanTask/getDetail', calls: 1, msg: '没有权限' })
  loses('startClean')
  await button(page, '开始清疏').first().click()
  await button(page, '清疏上报').click()
  await lookAt(page, second!)
  await tap(page, first!)
  // The failed tap must not spoil the selection begun at the first well: repeating just the end
  // point is enough.
  orderTrouble({ path: '/vrek/pipeQuery/simpleQueryPipeLayerFeatureAddPointByWkt', calls: 1, status: 504 })
  await tap(page, third!)
  await says(page, '查询设施失败，请稍后再试')
  await tap(page, third!)
  // From 42730 to 42790 lie two pipes of 30 metres and three wells.
  await says(page, '已选: 管线2条，管点3个')
  // Inverting the selection lets the next tap take the third well out again, which leaves two
  // points and explains the wellCount of 2 stored later.
  await button(page, '反选').click()
  await tap(page, third!)
  await page.getByRole('button', { name: /管线2条，管点2个/ }).click()
  await button(page, '下一步').click()
  // Pressed with the form still empty, to see the missing time named before anything is sent.
  await button(page, '保存').click()
  await says(page, '请选择清疏时间')
  await fillReport(page)
  loses('saveDetail')
  await button(page, '保存').click()

  await button(page, '结束清疏').click()
  await fillReport(page)
  // The cleaned figures reach the closing form without a diameter, yet the check below wants 600
  // in both reports.
  await leavesOut<Partial<CleanedFigures>>(page, /getTaskDetailFacility/, (figures) => delete figures.diameter)
  loses('saveDetail')
  await button(page, '提交').click()
  await taskHasEnded(page)
  // The array must match in length too: one saved report and one closing report, although both
  // answers were lost. A report stored twice would show here.
  expect(cleanTasks.value[0]).toMatchObject({
    status: '待审核',
    reports: [0, 1].map(() => ({ diameter: '600', lineLen: 60, wellCount: 2, sort: '污水' })),
  })

  await fillOrder(page)
  await button(page, '提交').click()
  await says(page, '上报成功')
  // The new order has taken the first place, where the finished task stood before.
  expect(cleanTasks.value[0]).toMatchObject({ name: '泰城路积水点', status: '待下派' })
})

test('an order is stored once, and does not stand for the next that says the same', async ({ page }) => {
  test.slow()
  await signIn(page, 'yanghubanzhang')
  await signOff(page, '清疏养护')
  // A plain number taken now, which later additions to the list do not change.
  const { length } = cleanTasks.value
  await fillOrder(page)
  loses('saveEmergencyTask')
  // With the list refused as well, the page cannot look up whether the order was stored and has to
  // call the result unknown.
  orderTrouble({ path: '/vrek/cleanTask/appList', calls: 100, status: 504 })
  await button(page, '提交').click()
  await resultUnknown(page)
  // Zero calls lift the refusal, so the list can be read when the order is sent again.
  orderTrouble({ path: '/vrek/cleanTask/appList', calls: 0 })
  // Changed after the order was stored. The second press must find that order, say that the change
  // was not kept, and add no other: the length grows by one.
  await page.getByLabel('备注').fill('东口也有积水')
  await button(page, '提交').click()
  await answer(page, '此后的修改没有保存', '确定')
  expect(cleanTasks.value).toHaveLength(length + 1)

  await fillOrder(page)
  // This order equals the first in what was entered. If the page took the first for it, the second
  // press would store nothing and the length would stay at one more instead of two.
  orderTrouble({ path: '/vrek/cleanTask/saveEmergencyTask', calls: 1, status: 504 })
  await button(page, '提交').click()
  await resultUnknown(page)
  await button(page, '提交').click()
  await says(page, '上报成功')
  expect(cleanTasks.value).toHaveLength(length + 2)
})

// In the second variant the task's details are refused throughout, so the page has to manage
// without comparing its reports.
for (const [where, isTold] of [
  ['', true],
  [', also where a crew may not look at it', false],
] as const)
  test(`a task that was sent back does not end before its report has arrived${where}`, async ({ page }) => {
    const task = cleanTasks.value.find(({ status }) => status === '不通过')!
    const done = { cleanDate: '', roadStart: '', roadEnd: '', sort: '污水', type: '市政管网', cleanType: '机械' }
    const figures = { diameter: '600', lineLen: 60, wellCount: 2, combCount: 0 }
    // An older report with the same sort, type and method as fillReport enters. It must not be
    // mistaken for the one whose sending fails below.
    task.reports.push({ ...done, ...figures, taskId: task.id, usids: ['s2'], fileIds: [], createDate: '' })

    await signIn(page, 'yanghubanzhang')
    await signOff(page, '清疏养护')
    await tool(page, '清疏任务').click()
    await page.getByRole('radio', { name: '不通过' }).click()
    await button(page, '开始清疏').first().click()
    await button(page, '结束清疏').click()
    await fillReport(page)
    if (!isTold) orderTrouble({ path: '/vrek/cleanTask/getDetail', calls: 100, msg: '没有权限' })
    orderTrouble({ path: '/vrek/cleanTask/saveDetail', calls: 1, status: 504 })
    await button(page, '提交').click()
    await resultUnknown(page)
    // The 504 came without anything being stored: the older report is still alone and the task has
    // not moved on.
    expect(task).toMatchObject({ status: '不通过', reports: { length: 1 } })

    await button(page, '提交').click()
    await taskHasEnded(page)
    expect(task).toMatchObject({ status: '待审核', reports: { length: 2 } })
  })

test('two of a team clean one task: the last report holds what both have cleaned, and ends it for both', async ({
  page,
  anotherPhone,
}) => {
  test.slow()
  const task = cleanTasks.value[0]!
  // Both accounts start the first task in the list, so they work on the same one.
  async function begin(phone: Page, account: string) {
    await signIn(phone, account)
    await signOff(phone, '清疏养护')
    await tool(phone, '清疏任务').click()
    await button(phone, '开始清疏').first().click()
    await says(phone, '清疏中')
  }
  async function reportPipe(phone: Page, place: typeof pipe) {
    await button(phone, '清疏上报').click()
    await button(phone, '点选').click()
    await lookAt(phone, place)
    await tap(phone, place)
    await says(phone, '已选: 管线1条')
    await button(phone, '下一步').click()
    await fillReport(phone)
    await button(phone, '保存').click()
    await says(phone, '保存成功')
  }

  await begin(page, 'yanghubanzhang')
  const colleague = await anotherPhone()
  await begin(colleague, 'yanghuzuyuan')
  await reportPipe(page, pipe)
  await button(page, '结束清疏').click()
  await fillReport(page)
  // The closing form on the first phone was filled in before this report existed, so its figures
  // have to take in what arrives afterwards.
  await reportPipe(colleague, { x: 42775, y: 30184 })
  // Leaves the colleague in the middle of another report when the task ends.
  await button(colleague, '清疏上报').click()
  await button(page, '提交').click()
  await taskHasEnded(page)
  // Two interim reports of 30 metres from neighbouring pipes, then the closing one with their sum,
  // 60.
  expect(task).toMatchObject({ status: '待审核', reports: [{ lineLen: 30 }, { lineLen: 30 }, { lineLen: 60 }] })

  // Lets thirty seconds of the page's timers run at once, within which the colleague's phone has
  // to notice the end.
  await colleague.clock.runFor(30_000)
  await says(colleague, '清疏任务已结束')
  await expect(button(colleague, '清疏上报')).toBeHidden()
})

test('a relocation project gets its pipes and a report from its site', async ({ page }) => {
  test.slow()
  await signIn(page, 'xunchazuyuan')
  await openModule(page, '管线迁改')
  await mapIsOpen(page)
  await button(page, /^项目列表/).click()
  await leadsToMap(page, () => page.getByRole('button', { name: /泰城路地铁站/ }).click())
  await expect(button(page, '新增巡查上报')).toBeHidden()
  await button(page, '关联管网').click()
  await button(page, '点选').click()
  await lookAt(page, pipe)
  await tap(page, pipe)
  await says(page, '已选: 管线1条')
  orderTrouble({ path: '/vrek/pipeModifyProject/relatePipes', calls: 1, lost: true })
  await button(page, '保存').click()
  // The answer was lost, so the changed label shows that the page found out by other means that
  // the pipes are stored.
  await expect(button(page, '修改关联管网')).toBeVisible()
  expect(relocations.value[0]!.usids).toEqual(['s2'])

  await button(page, '地图').click()
  // Registered before the box is ticked, since ticking it requests the picture.
  const picture = page.waitForResponse(/modify_state\/MapServer\/export/)
  await page.getByRole('checkbox', { name: '迁改管线' }).click()
  // A picture without any line would load just as well, so its content is searched for a drawn
  // path.
  expect(await (await picture).text()).toContain('<path')
  await button(dialog(page, '地图'), '关闭').click()

  await tool(page, '实施项目').click()
  await page.getByRole('button', { name: /泰城路地铁站/ }).click()
  await button(page, '第2页').click()
  const records = region(page, '巡查信息').getByRole('button', { name: /巡查上报/ })
  // Six records exist before the new one, as the total of 7 below shows; with one on the second
  // page, the first holds five.
  await expect(records).toHaveCount(1)
  await records.click()
  await expect(dialog(page, '巡查信息')).toContainText('已完成 -%')
  await expect(dialog(page, '巡查信息')).not.toContainText('整改情况')
  await button(dialog(page, '巡查信息'), '关闭').click()

  await button(page, '新增巡查上报').click()
  await page.getByLabel('进度', { exact: true }).fill('75')
  await photograph(page, '工地现场照片')
  // Leaves the half-filled report for a message; the progress entered must still be there
  // afterwards.
  await lookAtMessage(page, 'xunchazuyuan')
  await expect(page.getByLabel('进度', { exact: true })).toHaveValue('75')
  await button(page, '提交').click()
  await expect(region(page, '巡查信息')).toContainText('共7条')
  expect(relocations.value[0]!.patrols[0]).toMatchObject({ migrationProgress: 75, reporterUserName: '何小燕' })
})
