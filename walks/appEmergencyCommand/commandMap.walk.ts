/*
 * Shows the command map with its cars, layers, drawers and messages, and compares it with the
 * sandbox's duty records. Some changes are made on the screen, others straight in the sandbox, as
 * if they came from elsewhere. The map learns of those by messages and by polling, so the page's
 * clock is pushed forward where a poll is awaited. The tests start from an account's map, and two
 * of them also go to the home screen and back.
 */
import { liftWarning, startWarning } from '../../sandbox/services/appEmergencyCommand/command'
import { dutyColumns } from '../../sandbox/services/appEmergencyCommand/dutyTable'
import { bindings } from '../../sandbox/services/appEmergencyCommand/fleet'
import { tell } from '../../sandbox/services/appEmergencyCommand/notices'
import { crewLedBy } from '../../sandbox/services/appEmergencyCommand/records'
import { choose } from '../support/controls'
import { expect, test } from '../support/fixtures'
import { answer, dialog } from '../support/locators'
import { button, drawn, inTime, inWarning, isOut, openCommand, radio, soon } from './duty'

test('a bound camera plays from its car, and the layers follow their switches', async ({ page }) => {
  await openCommand(page, 'yingjizhiban')
  await button(page, '绑定设备').click()
  await page.getByPlaceholder('录入编码').fill('13')
  await button(page, '点击选择').click()
  // Typed in small letters, the search still has to find 粤A·D1001.
  await page.getByPlaceholder('搜索车辆名称').fill('d1001')
  await radio(page, '粤A·D1001').click()
  await button(dialog(page, '车辆选择'), '确定').click()
  await button(dialog(page, '绑定车辆设备'), '确定').click()
  await answer(page, '绑定车辆设备成功', '确定')

  // The car has not moved, and still shows its new camera.
  await button(page, '粤A·D1001').click()
  await expect(page.getByRole('group', { name: '车辆信息' })).toContainText('所属分公司：中区抢险一班')
  // Each round moves the clock by 6 seconds and then looks for at most 1.5, so that a missing
  // button leads quickly to the next poll.
  await inTime(page, () => expect(button(page, '现场实时视频')).toBeVisible(soon))
  await button(page, '现场实时视频').click()
  // Frames shown times seconds played: the product stays 0 while either is 0. Ten frames after
  // half a second give 5, enough for the check below, so a still picture does not pass.
  const frames = () =>
    page
      .locator('video')
      .evaluate((video: HTMLVideoElement) => video.getVideoPlaybackQuality().totalVideoFrames * video.currentTime)
  await expect.poll(frames).toBeGreaterThan(4)
  await button(dialog(page, '现场实时视频'), '关闭').click()
  await button(page, '取消绑定').click()
  await answer(page, '您确定取消绑定', '确定取消')
  await expect(button(page, '绑定设备')).toBeVisible()
  expect(bindings.value).toEqual([])

  const toggle = (name: string) => page.getByRole('switch', { name }).click()
  await button(page, '图层').click()
  for (const name of ['应急车辆文字', '气象监测雨量图标', '自建监测雨量图标']) await toggle(name)
  await expect(drawn(page, 'label_emergencyCar')).toHaveCount(12)
  // The text depends on its icon: switching the icon off must switch the text off as well.
  await toggle('应急车辆图标')
  await expect(page.getByRole('switch', { name: '应急车辆文字' })).not.toBeChecked()
  await expect(drawn(page, 'marker_self_rainfall_monitor').first()).toBeAttached()
  await button(dialog(page, '图层'), '关闭').click()

  // From the home screen the map is cleared, and all that was there comes back.
  await button(page, '返回').click()
  await button(page, '应急调度').click()
  await expect(drawn(page, 'marker_defensePoint')).toHaveCount(6)
  await expect(drawn(page, 'marker_floodgate')).toHaveCount(4)
  await expect(drawn(page, 'marker_rainfall_monitor_circle')).toHaveCount(4)

  // Role and rights are read when a warning comes, however long the page has stood.
  startWarning()
  await answer(page, '启动暴雨黄色预警', '知悉')
  await expect(button(page, '新增风险点')).toBeVisible()
  await expect(drawn(page, 'marker_polyline_userDuty').first()).toBeAttached()
  await expect(button(page, '出勤')).toBeHidden()
  await expect(drawn(page, 'marker_emergencyCar')).toHaveCount(0)
})

test('a leader on duty reads the drawers, and changes cars and members', async ({ page }) => {
  inWarning()
  // No car is named, so the crew gets 粤A·D1001 as its main car; that is the one the drawer further
  // down shows as disabled.
  isOut(2101, '安隆市场', { members: [2105] })
  await openCommand(page, 'biaozhunzu')
  await button(page, '风险点列表').click()
  await choose(page, '积水状态', '已处理')
  // A list of one pattern demands exactly one row, so the filter must have removed the others.
  await expect(dialog(page, '风险点列表').locator('button.ecRow')).toHaveText([/泰城路下穿通道/])
  await button(dialog(page, '风险点列表'), '关闭').click()

  await button(page, '应急队伍列表').click()
  await page.getByRole('tab', { name: '标准组' }).click()
  await button(page, '定位杜航').click()
  // Matches the end of the id, which marks the one car that is raised. Closing the list must lower
  // it again.
  const raised = page.locator('[data-uid$=marker_emergencyCar_active]')
  await expect(raised).toBeInViewport()
  await button(page, '关闭').click()
  await expect(raised).toHaveCount(0)

  await button(page, '更换设备').click()
  await button(page, '点击修改').click()
  await expect(page.getByRole('checkbox', { name: '粤A·D1001' })).toBeDisabled()
  await page.getByRole('checkbox', { name: '粤A·D1002' }).click()
  await button(dialog(page, '出勤车辆选择'), '确定').click()
  await button(dialog(page, '更换车辆设备'), '确定').click()
  await answer(page, '更换车辆设备成功', '确定')

  await button(page, '请求增援').click()
  await answer(page, '您确定请求增援吗', '确定')
  await answer(page, '请求增援成功', '确定')

  await button(page, '选择组员').click()
  // He is in the crew already, so this click takes him out, while the next one adds 2161. The list
  // of members is compared in full and may hold nobody else.
  await page.getByRole('checkbox', { name: '潘越' }).click()
  await page.getByRole('checkbox', { name: '卢俊' }).click()
  await button(page, '确定').click()
  await expect.poll(() => crewLedBy(2101)).toMatchObject({ members: [2161], otherCars: '粤A·D1002' })

  // He has stood down already, on his other phone.
  await button(page, '返回').click()
  liftWarning()
  await expect(button(page, '撤防')).toBeVisible()
  // Written to the record without a message, so the page still offers 撤防. The press then has to
  // explain that he has stood down, and remove the button.
  crewLedBy(2101)!.state = '已结束出勤'
  await button(page, '撤防').click()
  await answer(page, '您已撤防', '返回')
  await expect(button(page, '撤防')).toBeHidden()
})

test('notices are answered in the notice centre', async ({ page }) => {
  await openCommand(page, 'yingjitongzhi')
  // The question on opening leads straight to the notice centre when it is confirmed.
  await answer(page, '您有15条未处理的消息', '确定')
  await page.getByText('夏雨请求与您交接班').click()
  await button(page, '拒绝').click()
  await expect(page.getByText('已拒绝')).toBeVisible()
  // Leaves the answered notice, so that the next one can be picked from the list.
  await button(page, '返回').click()

  await page.getByText('请配置本班各小组').click()
  await button(page, '配置出勤类型').click()
  await choose(page, '第二组的出勤类型', '巡防组')
  await button(page, '确定').click()
  await answer(page, '是否确认出勤类型配置？', '确定')
  await expect(page.getByRole('article')).toHaveCount(14)
  // The choice made from the notice must reach the same duty table that the captains share.
  expect(dutyColumns.value[3]).toMatchObject({ groupName: '第二组', freeType: '巡防组' })
})

test('a message that is answered on the home screen leads to the map, and leaves the way back', async ({ page }) => {
  // Marks the warning's own notices as read, so that they do not ask for an answer before the
  // message below.
  inWarning()
  await openCommand(page, 'biaozhunzu')
  await button(page, '返回').click()
  await expect(button(page, '应急调度')).toBeVisible()
  tell([2101], { type: 'cancelmeet', msg: '许峰取消了交接班' })
  await answer(page, '许峰取消了交接班', '确定')
  await expect(button(page, '图层')).toBeVisible()
  // The map was opened by the message and not by the button, yet going back must still end on the
  // home screen.
  await button(page, '返回').click()
  await expect(button(page, '应急调度')).toBeVisible()
})
