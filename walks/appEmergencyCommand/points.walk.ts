/*
 * Follows the places that a duty is tied to: roads a patrol names, risk points it adds and moves,
 * temporary points, and the task a report belongs to. The page works on the map and in its forms,
 * while the tests change tasks, warnings and answers underneath it and compare the stored places
 * and reports. Drafts run through several tests, as a form that is left may be kept and must come
 * back for its own task alone.
 */
import { arrive, endWarning } from '../../sandbox/services/appEmergencyCommand/command'
import { dispatch } from '../../sandbox/services/appEmergencyCommand/dispatch'
import { placeNamed, places, placesOf } from '../../sandbox/services/appEmergencyCommand/places'
import { crewLedBy, reports } from '../../sandbox/services/appEmergencyCommand/records'
import { orderTrouble } from '../../sandbox/trouble'
import { expect, test } from '../support/fixtures'
import { holdRequest } from '../support/holdRequest'
import { answer, dialog, toast } from '../support/locators'
import { ready, submit } from '../support/signIn'
import { button, chooseMainCar, dragMap, inWarning, isOut, openCommand, radio, takePhoto } from './duty'

test('a patrol names a road, adds a risk point and moves it', async ({ page }) => {
  inWarning()
  await openCommand(page, 'xunfangzu')
  await button(page, '出勤').click()
  await chooseMainCar(page, '粤A·D1003')
  await button(page, '出勤').click()
  await answer(page, '出勤成功', '确定')

  await button(page, '现场上报').click()
  // A patrol is out on roads and not at a point, so it cannot report standing water here, and the
  // report is refused until it names a road.
  await expect(radio(page, '有积水')).toBeHidden()
  await radio(page, '无积水').click()
  await takePhoto(page)
  await button(page, '提交').click()
  await toast(page, '请选择要上报的任务地点')
  await button(page, '新增道路').click()
  await expect(page.getByLabel('上报道路名称')).toHaveValue('泰城路')
  // The map suggests 泰城路, but what the user types wins: the report is stored under 泰城路辅路.
  await page.getByLabel('上报道路名称').fill('泰城路辅路')
  await button(page, '确定').click()
  await expect(page.getByText('天河区 · 中区分公司')).toBeVisible()
  await button(page, '提交').click()
  await answer(page, '已经上报成功', '返回首页')
  expect(reports.value.at(-1)).toMatchObject({ state: '无积水', roadName: '泰城路辅路' })

  // The map still stands where the user does: it picks that place without a move.
  await button(page, '新增风险点').click()
  await expect(page.getByLabel('上报点名称')).toHaveValue('泰城路')
  await page.getByRole('searchbox').fill('下穿')
  await page.getByRole('button', { name: '泰城路下穿通道' }).click()
  await answer(page, '发现历史风险点【泰城路下穿通道】', '是')
  // A point that is known already keeps its name, so the field is locked. 清空 lets go of it, and
  // the drag then picks a new place with a name that can be edited.
  await expect(page.getByLabel('上报点名称')).toBeDisabled()
  await button(page, '清空').click()
  await dragMap(page, 140, 0)
  await expect(page.getByLabel('上报点名称')).toHaveValue('泰城路')
  // The tags in the name have to be shown as plain characters further down, not turned into bold
  // text.
  await page.getByLabel('上报点名称').fill('<b>菜场</b>门口')
  await button(page, '确定').click()
  await toast(page, '请选择关联道路')
  await page.getByRole('combobox', { name: '关联道路' }).click()
  await dialog(page, '请选择道路').getByRole('radio').first().click()
  await button(dialog(page, '请选择道路'), '确定').click()
  await button(page, '确定').click()
  await answer(page, '新增风险点成功', '返回首页')
  await answer(page, '请上报积水情况', '确定')
  await expect(radio(page, '有积水')).toBeChecked()
  await expect(page.getByRole('main').getByText('<b>菜场</b>门口')).toBeVisible()
  await button(page, '取消').click()
  await answer(page, '是否需要暂存', '不需要')

  // A dispatch that was opened and left is not the task that is moved.
  dispatch(2104, placeNamed('东涌小学门前'), 'dispatch')
  await answer(page, '东涌小学门前', '接受调度')
  await button(page, '返回').click()
  await answer(page, '您有1条未处理的消息', '取消')
  // Remembers the point as it was before the change. The same oid afterwards, in a list of exactly
  // one, shows that the point was moved and not added a second time.
  const added = { ...places.value.at(-1)! }
  await button(page, '修改任务地点').click()
  // Opening picks a place too. Its name has to go, or it would pass for that of the drag, which may still be to come.
  await expect(page.getByLabel('任务名称')).not.toHaveValue('')
  await page.getByLabel('任务名称').clear()
  await dragMap(page, 0, 120)
  await expect(page.getByLabel('任务名称')).not.toHaveValue('')
  await page.getByLabel('任务名称').fill('菜场北门')
  await button(page, '确定').click()
  await answer(page, '是否修改任务?', '确定')
  await answer(page, '修改任务点成功', '返回首页')
  await expect(page.getByText('当前任务：菜场北门')).toBeVisible()
  expect(placesOf('新增风险点')).toMatchObject([{ oid: added.oid, name: '菜场北门' }])
})

test('a temporary point is made once, and a draft outlasts a restart', async ({ page, phone }) => {
  inWarning()
  await openCommand(page, 'linshibufang')
  await button(page, '现场上报').click()
  await answer(page, '请确认您的临时布防点', '确认')
  await radio(page, '无积水').click()
  await expect(page.getByRole('main').getByText('泰城路', { exact: true })).toBeVisible()
  await takePhoto(page)
  // Submitting takes several steps here: a point is created, then tied to the crew, then reported
  // on. The first press creates the point but loses the answer, and tying it is refused as well.
  // The second press has to carry on with the point that exists.
  orderTrouble({ path: '/emg/waterpoint/addWaterPoint', calls: 1, lost: true })
  orderTrouble({ path: '/emg/turnOutInfo/updateExtraTurnOutPoint', calls: 1, msg: '绑定失败' })
  await button(page, '提交').click()
  await toast(page, '绑定失败')
  await button(page, '提交').click()
  await answer(page, '已经上报成功', '再次上报')
  // One point in the list, and it is the crew's own: a repeated creation would show up as a second
  // oid.
  expect(placesOf('新增风险点').map(({ oid }) => oid)).toEqual([crewLedBy(2107)!.pointId])

  await radio(page, '在路上').click()
  await page.getByLabel('备注').fill('转往下一处')
  // The phone's back key has to ask about a draft just as 取消 does.
  await phone.happens('backbutton')
  await answer(page, '是否需要暂存', '暂存')
  await expect(button(page, '图层')).toBeVisible()
  // The reload throws away what the page held in memory, so the remark can come back only from
  // what was stored on the phone or the service.
  await page.reload()
  await ready(page)
  await submit(page, 'linshibufang')
  await button(page, '同意').click()
  await button(page, '应急调度').click()
  await button(page, '现场上报').click()
  await expect(page.getByLabel('备注')).toHaveValue('转往下一处')
})

test('a report speaks of one task alone, and holds nobody when it is not wanted any more', async ({ page, phone }) => {
  inWarning()
  isOut(2101, '安隆市场')
  await openCommand(page, 'biaozhunzu')
  arrive(2101)
  await button(page, /^通知中心/).click()
  await page.getByRole('button', { name: '到位上报' }).click()
  await button(page, '上报到位情况').click()
  await expect(radio(page, '已到位')).toBeChecked()
  await takePhoto(page)
  dispatch(2101, placeNamed('东涌小学门前'), 'dispatch')
  await answer(page, '东涌小学门前', '接受调度')
  await button(dialog(page, '出勤准备'), '出勤').click()
  await answer(page, '出勤成功', '确定')
  await toast(page, '任务已变更')
  await radio(page, '在路上').click()
  // The photo was taken for the arrival at 安隆市场. With the new task it has to go, or it would be
  // sent as proof for 东涌小学门前.
  await expect(button(page, '查看照片1')).toBeHidden()
  await takePhoto(page)
  await button(page, '取消').click()
  await answer(page, '是否需要暂存', '暂存')

  // What was kept on the way proves no arrival.
  arrive(2101)
  await answer(page, '已到达目的地附近', '确定')
  await expect(radio(page, '已到位')).toBeChecked()
  await expect(button(page, '查看照片1')).toBeHidden()
  await takePhoto(page)
  endWarning()
  await phone.happens('backbutton')
  // With the warning over, nothing can be submitted any more. The form still has to let him leave,
  // back to the notices from which he opened it.
  await button(page, '提交').click()
  await toast(page, '当前没有启动的预警')
  await button(page, '取消').click()
  await answer(page, '是否需要暂存', '不需要')
  await expect(page.getByRole('tab', { name: '已处理' })).toBeVisible()
})

test('a report that was begun on a broken line still names its place, and goes undisturbed', async ({
  page,
  phone,
}) => {
  inWarning()
  isOut(2101, '安隆市场', { state: '已到位' })
  await openCommand(page, 'biaozhunzu')
  const path = '/emg/turnOutInfo/getBeforeTurnOut'
  // Keeps the form from learning its task while it is filled in, so it shows a general line in
  // place of the name.
  orderTrouble({ path, calls: 99, status: 500 })
  await button(page, '现场上报').click()
  await radio(page, '无积水').click()
  await takePhoto(page)
  await expect(page.getByText('自动匹配当前任务点')).toBeVisible()
  orderTrouble({ path, calls: 0 })
  // Starts to listen before the press, since a request sent earlier than that would be missed.
  const sent = page.waitForRequest(/summitProblemReport/)
  const letThrough = await holdRequest(page, /getBeforeTurnOut/)
  await button(page, '提交').click()
  // The back key would ask whether to keep what is on its way already.
  await phone.happens('backbutton')
  letThrough()
  // The place was unknown when the form was opened, so a point in the request shows that the page
  // asked again while submitting.
  expect((await sent).postDataJSON().locationWkt).toMatch(/^POINT\(/)
  await answer(page, '已经上报成功', '返回首页')
})
