/*
 * Checks that a report goes to the right point when the point, the task or the warning changes
 * while the form is open or kept as a draft. The tests alter the sandbox's objects directly, or
 * hold a request back so that something else can happen first, and then look at what the form
 * shows and which reports were stored. A held request has to be let through before the result that
 * depends on it can appear.
 */
import { findAccount } from '../../sandbox/accounts'
import { endWarning } from '../../sandbox/services/appEmergencyCommand/command'
import { dispatch } from '../../sandbox/services/appEmergencyCommand/dispatch'
import { addPlace, placeNamed, pointWkt } from '../../sandbox/services/appEmergencyCommand/places'
import { crewLedBy, needWarning, reports } from '../../sandbox/services/appEmergencyCommand/records'
import { orderTrouble } from '../../sandbox/trouble'
import { expect, test } from '../support/fixtures'
import { holdRequest } from '../support/holdRequest'
import { answer, dialog, toast } from '../support/locators'
import { button, describeWater, inWarning, isOut, openCommand, radio, takePhoto } from './duty'

const { x, y } = placeNamed('安隆市场')
const loseAnswer = (path: string) => orderTrouble({ path, calls: 1, lost: true })
/** Water that somebody has found near the market. */
const addMarketGate = () => addPlace({ name: '市场北门', x: x + 0.001, y }, needWarning().startId)

test('a patrol reports standing water only where it has added a point', async ({ page }) => {
  // Has to come before signing in, so that the page finds the right to add points among the
  // account's menus.
  findAccount('xunfangzu')!.menus.push('ecAddWaterPoint')
  inWarning()
  isOut(2104)
  await openCommand(page, 'xunfangzu')
  const letThrough = await holdRequest(page, /getBeforeTurnOut/)
  await button(page, '现场上报').click()
  // It is still open that he is on his roads.
  await radio(page, '有积水').click()
  letThrough()
  // The option is withdrawn although it was chosen already: the late answer tells that he is on
  // his roads, where no point has been added yet.
  await expect(radio(page, '有积水')).toBeHidden()
  await button(page, '取消').click()

  await button(page, '新增风险点').click()
  await expect(page.getByLabel('上报点名称')).toHaveValue('泰城路')
  await page.getByRole('combobox', { name: '关联道路' }).click()
  await dialog(page, '请选择道路').getByRole('radio').first().click()
  await button(dialog(page, '请选择道路'), '确定').click()
  await page.getByLabel('上报点名称').fill('菜场门口')
  await button(page, '确定').click()
  await answer(page, '新增风险点成功', '返回首页')
  await answer(page, '请上报积水情况', '确定')
  await expect(radio(page, '有积水')).toBeChecked()
  await expect(page.getByRole('main').getByText('菜场门口')).toBeVisible()
  await describeWater(page)
  await button(page, '提交').click()
  await answer(page, '已经上报成功', '返回首页')
  expect(reports.value.at(-1)).toMatchObject({ state: '有积水', pointId: placeNamed('菜场门口').oid })
})

test('a report stays with its point when that is corrected, and ends with its warning', async ({ page }) => {
  inWarning()
  const gate = addMarketGate()
  isOut(2101, gate.name, { state: '已到位' })
  await openCommand(page, 'biaozhunzu')
  await button(page, '现场上报').click()
  await radio(page, '无积水').click()
  await page.getByLabel('备注').fill('井盖已复位')
  await takePhoto(page)
  await button(page, '取消').click()
  await answer(page, '是否需要暂存', '暂存')
  for (const name of ['市场东门', '市场南门']) {
    // Changes the stored point itself while its oid stays, which is what lets the draft find it
    // again. The gate begins at x + 0.001 and moves to x + 0.002, then x + 0.003. The wkt is
    // derived from the coordinates, so it has to be renewed after them.
    Object.assign(gate, { name, x: gate.x + 0.001 })
    gate.wkt = pointWkt(gate)
    await button(page, '现场上报').click()
    await expect(page.getByRole('main').getByText(name)).toBeVisible()
    await expect(page.getByLabel('备注')).toHaveValue('井盖已复位')
    await button(page, '取消').click()
    // The map asks for open messages when it is shown again. Those of the next warning come later.
    const asked = page.waitForResponse(/loginGetWebSocket/)
    await answer(page, '是否需要暂存', '暂存')
    await asked
  }

  // What was kept in the last warning does not begin the first report of the next.
  endWarning()
  inWarning()
  await answer(page, '启动暴雨黄色预警', '关闭')
  isOut(2101, '安隆市场', { state: '已到位' })
  await button(page, '现场上报').click()
  await toast(page, '任务已变更')
  await radio(page, '无积水').click()
  // The draft still held 井盖已复位 when the old warning ended. An empty field shows that it was left
  // behind.
  await expect(page.getByLabel('备注')).toHaveValue('')
})

test('a crew reports from its own point though the list of all points is refused', async ({ page }) => {
  inWarning()
  isOut(2101, '安隆市场', { state: '已到位' })
  await openCommand(page, 'biaozhunzu')
  orderTrouble({ path: '/emg/problemReport/getAllDefenceAndWaterPoint', calls: 1000, msg: '系统繁忙' })
  await button(page, '现场上报').click()
  await radio(page, '无积水').click()
  await expect(page.getByRole('main').getByText('安隆市场')).toBeVisible()
  await takePhoto(page)
  loseAnswer('/emg/problemReport/summitProblemReport')
  await button(page, '提交').click()
  await answer(page, '已经上报成功', '再次上报')

  // Only the name tells that he is elsewhere by now, so that he has to look himself.
  await radio(page, '无积水').click()
  await takePhoto(page)
  // Moves the crew without any message, so the page learns of it no sooner than the next press.
  // That press sends nothing, as the count of one below confirms; the one after it does, once the
  // new name has been shown.
  crewLedBy(2101)!.pointId = placeNamed('东涌小学门前').oid
  await button(page, '提交').click()
  await toast(page, '任务点已更新')
  await expect(page.getByRole('main').getByText('东涌小学门前')).toBeVisible()
  expect(reports.value.filter(({ userId }) => userId === 2101)).toHaveLength(1)
  await button(page, '提交').click()
  await answer(page, '已经上报成功', '返回首页')
})

test('an answer about the last report leaves the dispatch alone that was opened meanwhile', async ({ page }) => {
  inWarning()
  isOut(2101, '安隆市场', { state: '已到位' })
  await openCommand(page, 'biaozhunzu')
  await button(page, '现场上报').click()
  await radio(page, '无积水').click()
  await takePhoto(page)
  // Holds the report back so that the dispatch overtakes it. The button to accept has to be
  // visible before the report goes on, otherwise the two dialogs could come in the other order.
  const letThrough = await holdRequest(page, /summitProblemReport/)
  await button(page, '提交').click()
  dispatch(2101, placeNamed('东涌小学门前'), 'dispatch')
  const accept = button(page.getByRole('alertdialog'), '接受调度')
  await expect(accept).toBeVisible()
  letThrough()
  await accept.click()
  await answer(page, '已经上报成功', '返回首页')
  // 返回首页 belongs to the finished report. The form opened by the dispatch has to remain, or there
  // would be nothing left to press here.
  await button(dialog(page, '出勤准备'), '出勤').click()
  await answer(page, '出勤成功', '确定')
  expect(crewLedBy(2101)?.pointId).toBe(placeNamed('东涌小学门前').oid)
})
