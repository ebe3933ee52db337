/*
 * Follows reports on farm facilities from the inspector's form through dispatch, handling and
 * audit to the closed order, with each role signed in under its own account and often on its own
 * phone. The page is driven by its visible texts, while records, orders and attendances are read
 * straight from the sandbox. The steps object also moves orders on behind the page's back, as a
 * colleague would. Many steps meet a refused, lost or failing answer on the way, and have to end
 * as if nothing had happened or say plainly what is wrong.
 */
import type { Page } from '@playwright/test'
import { findAccount } from '../../sandbox/accounts'
import { attendances } from '../../sandbox/services/farmInspection/attendance'
import * as steps from '../../sandbox/services/farmInspection/orderSteps'
import { records } from '../../sandbox/services/farmInspection/records'
import { startSession } from '../../sandbox/sessions'
import { orderTrouble } from '../../sandbox/trouble'
import type { FarmProblemOrder } from '../../src/areas/farmInspection/types'
import { leavesOut } from '../support/answers'
import { choose } from '../support/controls'
import { expect, test } from '../support/fixtures'
import { lookAtMessage } from '../support/lookAtMessage'
import { card } from '../support/locators'
import { leadsToMap, mapHost } from '../support/mapPage'
import {
  addFile,
  button,
  chip,
  chooseFile,
  facilities,
  input,
  openFarmMap,
  openList,
  places,
  region,
  reply,
  reportOn,
  said,
  startReport,
  tapPlace,
} from './steps'

const dialog = (page: Page, name: string) => page.getByRole('dialog', { name })
const back = (page: Page) => page.getByRole('button', { name: '返回' }).first().click()

/** The server takes the next such step, but its answer never comes. */
const loseAnswer = (step: string) => orderTrouble({ path: `/gwxj/NwWorkOrder/Local/v1/${step}`, calls: 1, lost: true })

/**
 * Completes a report from the kind of damage onwards. The facility and the parts that failed must
 * have been entered before, and the page must show the problem form.
 */
async function reportPump(page: Page) {
  await chip(page, '设施损坏').click()
  await input(page, '问题描述').fill('1号泵不转')
  await chip(page, '上报问题').click()
  await chip(page, '麦志坚').check()
  await input(page, '处理意见').fill('请安排维修')
  await button(page, '提交').click()
  await said(page, '上报成功')
}

/**
 * Needs a page on which the order's number can be tapped. The first submission goes without a
 * photo to see it refused, the second one with it. Afterwards the list 待处理 is shown again.
 */
async function handle(page: Page, orderNo: string, description: string) {
  await button(page, orderNo).click()
  await input(page, '处理描述').fill(description)
  await button(page, '处理上报').click()
  await said(page, '请上传处理图片')
  await addFile(page)
  await button(page, '处理上报').click()
  await said(page, '处理成功')
  await expect(page.getByRole('heading', { name: '待处理' })).toBeVisible()
}

test('an inspector files a daily record, but only for a facility near by', async ({ page }) => {
  await openFarmMap(page, 'nwxunjian')
  await startReport(page, '巡检记录上报')
  await tapPlace(page, places.far)
  await said(page, '设施位置与当前定位距离不能超过0.5km')
  // The place that was too far away must not have been selected, so going on from here still asks
  // for a facility.
  await button(facilities(page), '上报').click()
  await said(page, '请选择设施')
  await tapPlace(page, places.withoutCuuid)
  await said(page, '该设施缺少cuuid，请重新选择')

  await reportOn(page, places.near)
  // 无电 and 带病运行 contradict each other: without power a facility can only be 未运行. The form is
  // filled this way to provoke the objection.
  for (const finding of ['正常出水', '正常进水', '无电', '带病运行']) await chip(page, finding).click()
  await lookAtMessage(page, 'nwxunjian')
  await button(page, '提交').click()
  await reply(page, '取消')
  await said(page, '机电设备无电应选"未运行"')
  await chip(page, '未运行').click()
  orderTrouble({ path: '/gwxj/PatrolRecord/Local/report', calls: 1, msg: '服务繁忙' })
  await button(page, '提交').click()
  await said(page, '上报失败：服务繁忙')
  // Submitted again without entering anything, so the form must have survived the server's
  // refusal.
  await button(page, '提交').click()
  await said(page, '上报成功')

  await openList(page, '我的上报')
  await page.getByRole('tab', { name: '巡检记录上报' }).click()
  await page.getByRole('button', { name: '猎德村1号处理点' }).click()
  await expect(page.getByRole('main')).toContainText(/猎德村.*正常出水.*正常进水.*无电.*未运行/)
  await back(page)
  // The refused attempt must not have left a record of its own beside the successful one.
  await expect(card(page, '猎德村1号处理点')).toHaveCount(1)
  await back(page)
  await expect(region(page, '日常工作').getByRole('button', { name: '巡检列表' })).toContainText('19')
  await openList(page, '巡检列表')
  await expect(page.getByRole('article').first()).toContainText('猎德村1号处理点')
})

test('a facility with a new problem is not running normally', async ({ page }) => {
  await openFarmMap(page, 'nwxunjian')
  await startReport(page, '巡检记录上报')
  await reportOn(page, places.near)
  // Everything is first marked as normal, so that the problem added next contradicts the findings.
  for (const finding of ['正常出水', '正常进水', '正常', '正常运行']) await chip(page, finding).click()
  await button(page, '新增问题').click()
  await addFile(page)
  await chip(page, '紧急').click()
  await page.getByRole('checkbox', { name: '风机故障' }).click()
  // The answer to the report is lost, yet reportPump still waits for 上报成功: the app has to find out
  // that the order exists.
  loseAnswer('importAndDispatch')
  await reportPump(page)

  orderTrouble({ path: '/gwxj/NwWorkOrder/Local/v1/checkFacilityStatus', calls: 1, status: 504 })
  await expect(page.getByRole('heading', { name: '日常巡检表' })).toBeVisible()
  // The check of the facility's state fails once. That must not let 正常运行 pass, and the open
  // problem has to be named all the same.
  await button(page, '提交').click()
  await said(page, '存在未办结问题应选"未运行"或"带病运行"')
  await chip(page, '未运行').click()
  const filed = records.value.length
  orderTrouble({ path: '/gwxj/PatrolRecord/Local/report', calls: 1, lost: true })
  await button(page, '提交').click()
  await expect(page).toHaveURL(/appFarmPollutionInspection/)
  // The record was stored although its answer was lost. Exactly one more shows that it was not
  // sent a second time.
  expect(records.value).toHaveLength(filed + 1)
})

test('a problem is reported, dispatched, refused once at the audit and ended', async ({ page, anotherPhone }) => {
  // Triples the time allowed, as four phones take part in this test one after another.
  test.slow()
  await openFarmMap(page, 'nwxunjian')
  await startReport(page, '巡检问题上报')
  await reportOn(page, places.withGaps)
  // The file is refused for its type, so its content only has to look like the beginning of a GIF.
  await chooseFile(page, { name: 'a.gif', mimeType: 'image/gif', buffer: Buffer.from('GIF89a') })
  await said(page, '上传头像图片只能是 JPG 或者 PNG 格式!')
  // A photo can be taken back once it is there.
  orderTrouble({ path: '/gwxj/uploadFile/batchUploadFile', calls: 1, delay: 1500 })
  // Not awaited here, because the next two checks have to happen while the upload is held up. Its
  // end is awaited only after them.
  const added = addFile(page)
  await expect(page.getByRole('progressbar')).toBeVisible()
  await expect(button(page, '删除照片1')).toBeHidden()
  await added
  await expect(button(page, '删除照片1')).toBeVisible()
  await chip(page, '紧急').click()
  // This facility comes without road and village. The inspector has to supply both before the
  // report is accepted.
  await button(page, '提交').click()
  await said(page, '请把所在道路填写完毕')
  await input(page, '所在道路').fill('冼村大街')
  await choose(page, '所在行政村', '冼村')
  await page.getByRole('checkbox', { name: '水泵故障' }).click()
  await reportPump(page)
  // New orders stand first in this list. The number is kept, since the other phones find the order
  // by it.
  const { workOrderNo } = steps.orders.value[0]!

  const manager = await anotherPhone()
  // Work goes on without what it does not need, and asks again for what it does.
  orderTrouble({ path: '/gwxj/authority/getProblemType', calls: 99, msg: '服务繁忙' })
  const next = '/gwxj/authority/findNext'
  orderTrouble({ path: next, calls: 99, msg: '服务繁忙' })
  await openFarmMap(manager, 'nwjiaoban')
  await openList(manager, '待处理')
  await button(card(manager, workOrderNo), '问题交办').click()
  await expect(dialog(manager, '交办')).toContainText('服务繁忙')
  // Zero calls lift the trouble for this path, so the reload succeeds. The one for getProblemType
  // stays, and dispatching has to work without it.
  orderTrouble({ path: next, calls: 0 })
  await button(dialog(manager, '交办'), '重新加载').click()
  await button(dialog(manager, '交办'), '交办').click()
  await said(manager, '请选择交办人')
  await chip(manager, '谷建华').check()
  await input(manager, '处理意见').fill('今天修好')
  await lookAtMessage(manager, 'nwjiaoban')
  // Ordered right before the answer that sends the dispatch. Success has to be reported and the
  // order has to leave the list nevertheless.
  loseAnswer('dispatch')
  await reply(manager, '交办')
  await said(manager, '交办工单成功')
  await expect(card(manager, workOrderNo)).toBeHidden()
  await manager.close()

  const [handler, auditor] = [await anotherPhone(), await anotherPhone()]
  await openFarmMap(handler, 'nwchuli')
  await openList(handler, '待处理')
  await handle(handler, workOrderNo, '已重启水泵')

  // Starts from the home view and returns to it, so it can be used for both audits. The first
  // attempt leaves out the result and is refused. The opinion already typed must remain for the
  // second.
  async function audit(result: string, opinion: string) {
    await openList(auditor, '待处理')
    await button(card(auditor, workOrderNo), '审核').click()
    await input(auditor, '审核意见').fill(opinion)
    await button(dialog(auditor, '审核'), '确定').click()
    await said(auditor, '请选择审核结果')
    await dialog(auditor, '审核').getByText(result, { exact: true }).click()
    loseAnswer('check')
    await reply(auditor, '确定')
    await back(auditor)
  }
  await openFarmMap(auditor, 'nwshenhe')
  await audit('不通过', '须更换水泵')
  // Leaves the list and opens it again, because the order returns to this handler only after the
  // audit has refused it.
  await back(handler)
  await openList(handler, '待处理')
  loseAnswer('handle')
  await handle(handler, workOrderNo, '已更换水泵')
  await audit('通过', '同意')

  await openList(page, '已办结')
  // An expression, since the button's name holds more than the order's number.
  await button(page, new RegExp(workOrderNo)).click()
  await expect(region(page, '处理情况')).toContainText('已更换水泵')
  await expect(page.getByRole('main')).toContainText(/冼村大街.*提升泵站.*水泵故障.*1号泵不转/)
  await expect(region(page, '交办信息')).toBeHidden()
  await page.getByRole('button', { name: '在地图上查看' }).click()
  await expect(region(page, '设施信息')).toContainText('冼村提升泵站')
  const host = await mapHost(page)
  // Compared inside the browser, because only plain values come back from evaluate and a map layer
  // is not one.
  expect(await host.evaluate(({ map }) => map!.currentMap.findLayerById('positionLayer') !== undefined)).toBe(true)
  const report = region(page, workOrderNo)
  await expect(report).toContainText('水泵故障')
  await button(report, '查 看').click()
  await expect(region(page, '处理情况')).toContainText('已更换水泵')
  await page.getByRole('button', { name: '在地图上查看' }).click()
  // Going back from the map leads to the list and not into the detail from which the map was
  // opened.
  await button(region(page, '设施信息'), '返回').click()
  await expect(page.getByRole('heading', { name: '已办结' })).toBeVisible()

  // However often the map was opened, it lies behind the user when he is home.
  await back(page)
  await expect(region(page, '日常工作')).toBeVisible()
  await back(page)
  await expect(page).toHaveURL(/appHome/)
  // At home there is nothing left to go back to, so the app asks whether to leave it.
  await page.goBack()
  await said(page, '是否退出app?')
})

test('a returned order is handled by its reporter; lists and details survive failures', async ({
  page,
  anotherPhone,
}) => {
  const { workOrderNo } = steps.orders.value[0]!
  const manager = await anotherPhone()
  await openFarmMap(manager, 'nwjiaoban')
  await openList(manager, '待处理')
  // A step needs the order, and not the list.
  const waitingList = '/gwxj/NwWorkOrder/List/toBeReportList'
  // The list must have been loaded before its path begins to fail. After that the dialog has to
  // open without a new reading of the list.
  await expect(card(manager, workOrderNo)).toBeVisible()
  orderTrouble({ path: waitingList, calls: 99, status: 502 })
  await button(card(manager, workOrderNo), '回退').click()
  await expect(dialog(manager, '回退')).toBeVisible()
  orderTrouble({ path: waitingList, calls: 0 })
  await reply(manager, '回退')
  await manager.close()

  await openFarmMap(page, 'nwxunjian')
  // The map is kept from here on, so that leadsToMap can check the address button against this
  // same one.
  const host = await mapHost(page)
  orderTrouble({ path: '/gwxj/NwWorkOrder/List/getAllNwWorkOrder', calls: 1, msg: '服务繁忙' })
  await openList(page, '问题列表')
  await said(page, '获取列表信息失败：服务繁忙')
  await button(page, '重新加载').click()
  await choose(page, '设施类型', '人工湿地')
  await expect(page.getByText('没有更多了')).toBeAttached()
  // The end of the list has to be reached first, otherwise the count could be taken while more
  // entries are still being loaded.
  await expect(page.getByRole('article')).toHaveCount(3)
  await page.getByRole('button', { name: /^NW/ }).first().click()
  await said(page, '冼村人工湿地')
  await leadsToMap(page, () => page.locator('button.address').click(), host)
  await back(page)
  await said(page, '农污问题上报详情')
  await back(page)
  await back(page)

  await openList(page, '待处理')
  orderTrouble({ path: '/gwxj/NwWorkOrder/Local/v1/findById', calls: 1, msg: '服务繁忙' })
  await button(page, workOrderNo).click()
  await said(page, '获取农污问题上报详情失败：服务繁忙')
  // A detail that failed to load may show neither its contents nor a button to act on it.
  await expect(page.getByText('冼村人工湿地')).toBeHidden()
  await expect(button(page, '处理上报')).toBeHidden()
  await back(page)
  await handle(page, workOrderNo, '已清理格栅')
  // Handling passes the order on to the audit, and its task tells so.
  expect(steps.orders.value[0]).toMatchObject({ task: '问题复核' })

  await back(page)
  await expect(region(page, '日常工作')).toBeVisible()
  await back(page)
  await expect(page).toHaveURL(/appHome/)
})

test('who judges or handles an order that a colleague has moved on looks at it again', async ({ page }) => {
  const [auditor, handler] = ['nwshenhe', 'nwchuli'].map((name) => findAccount(name)!)
  // Two different orders that wait for the audit are needed: the first changes while the dialog is
  // open, the second before it is opened.
  const [judged, ended] = steps.orders.value.filter(({ task, finished }) => task === '问题复核' && !finished)
  await openFarmMap(page, 'nwshenhe')
  await openList(page, '待处理')
  await button(card(page, judged!.workOrderNo), '审核').click()
  await input(page, '审核意见').fill('同意')
  await dialog(page, '审核').getByText('通过', { exact: true }).click()
  // The order is refused and handled anew while the dialog is open. It then waits for the same
  // task as before, so comparing the task alone would not reveal that the judgement is about an
  // earlier repair.
  steps.audit(judged!, auditor!, false, '须更换水泵')
  steps.handle(judged!, handler!, '已更换水泵', [])
  await reply(page, '确定')
  await said(page, '工单已更新，请重新确认')
  await expect(dialog(page, '审核')).toBeHidden()
  // The colleague's opinion must still stand there, and the 同意 typed in the dialog must not have
  // been stored.
  expect(judged).toMatchObject({ finished: false, checkComments: '须更换水泵' })

  // This order is finished before its button is tapped. The card goes away, and no dialog opens
  // for it.
  steps.audit(ended!, auditor!, true, '同意')
  await button(card(page, ended!.workOrderNo), '审核').click()
  await expect(card(page, ended!.workOrderNo)).toBeHidden()
  await expect(dialog(page, '审核')).toBeHidden()
})

test('an order whose task the list leaves out allows the steps of the task that it tells itself', async ({ page }) => {
  const [waiting] = steps.orders.value
  const passedOn = steps.orders.value.find(({ task }) => task === '处理上报')!
  delete waiting!.assignee
  delete passedOn.assignee
  const handled = steps.orders.value.find(({ task, finished }) => task === '问题复核' && !finished)!
  // Set up before the map is opened, so that no list reaches the page with its tasks. The order
  // itself still tells its task when it is read.
  await leavesOut<{ records: FarmProblemOrder[] }>(page, /toBeReportList/, ({ records }) =>
    records.forEach((row) => delete row.currentTask),
  )
  await openFarmMap(page, 'nwguanli')
  await openList(page, '待处理')
  await button(card(page, waiting!.workOrderNo), '问题交办').click()
  await reply(page, '取消')
  // The list offers 问题交办 although the order has already moved on to 处理上报. Only reading the order
  // shows that, and the button has to disappear.
  await button(card(page, passedOn.workOrderNo), '问题交办').click()
  await said(page, '工单已更新，请重新确认')
  await expect(button(card(page, passedOn.workOrderNo), '问题交办')).toBeHidden()
  await button(card(page, handled.workOrderNo), '审核').click()
  await expect(dialog(page, '审核')).toBeVisible()
})

test('attendance leaves a track, and another user does not go on with it', async ({ page }) => {
  // The session is started in the sandbox and handed over in the address, so no sign-in page comes
  // in between.
  await page.goto(`/sandbox/widgets/index.html?token=${startSession(findAccount('nwxunjian')!)}`)
  await button(page, '显示考勤面板').click()
  await expect(region(page, 'check-attendance')).toContainText('天河区')

  async function start() {
    await button(page, /开始\s*巡检/).click()
    await said(page, '打卡成功')
    await button(dialog(page, '巡检打卡'), '关闭').click()
  }
  await start()
  const record = attendances.value[0]!
  // Each attempt lets the page's clock run on by 5 seconds, and is repeated until a second point
  // has been added to the track.
  await expect(async () => {
    await page.clock.runFor(5000)
    expect(record.track.length).toBeGreaterThan(1)
  }).toPass()
  expect(record.checkAddr).toMatch(/^天河区/)

  await button(page, /结束\s*巡检/).click()
  await button(page, '巡检记录').click()
  await button(dialog(page, '巡检记录'), '结束巡检').click()
  // exact keeps the button 结束巡检 out of the count, so only entries marked as ended are counted.
  await expect(dialog(page, '巡检记录').getByText('结束', { exact: true })).toHaveCount(4)
  await dialog(page, '巡检记录')
    .getByRole('button', { name: /关闭|返回/ })
    .click()

  await start()
  // The running record now belongs to somebody else. After the sign-in the panel must offer a new
  // start and not continue that track.
  attendances.value[0]!.user = 'somebody else'
  await page.evaluate(() => window.eventHelper.emit('loginSuccess', { userName: 'nwchuli' }))
  await expect(button(page, /开始\s*巡检/)).toBeVisible()
})
