/*
 * Walks through the duty of a crew leader in the browser, while the test itself plays the
 * emergency service: calls such as startWarning, arrive and dispatch change the sandbox, and
 * answer then deals with the dialog that comes up on the page. Results are read from the page and
 * from the sandbox's records of crews, reports and unhandled messages. What is set up before
 * openCommand is found by the page at its start, whereas later calls have to reach a page that is
 * already open.
 */
import { videoNoOf } from '../../sandbox/services/appEmergencyCommand/cameras'
import { arrive, endWarning, liftWarning, startWarning, urge } from '../../sandbox/services/appEmergencyCommand/command'
import { dispatch, finishTask } from '../../sandbox/services/appEmergencyCommand/dispatch'
import { emergencySocket, tell } from '../../sandbox/services/appEmergencyCommand/notices'
import { placeNamed } from '../../sandbox/services/appEmergencyCommand/places'
import { crewLedBy, lastTurnOut, reports } from '../../sandbox/services/appEmergencyCommand/records'
import { uploads } from '../../sandbox/services/common/files'
import { orderTrouble } from '../../sandbox/trouble'
import { expect, test } from '../support/fixtures'
import { answer, dialog, toast } from '../support/locators'
import { button, chooseMainCar, drawn, inWarning, isOut, openCommand, radio, takePhoto, unhandled } from './duty'

const [zhao, xu, han] = [2101, 2102, 2103]

test('a warning from its start to its end, with a hand-over between two phones', async ({ page, anotherPhone }) => {
  test.slow()
  await openCommand(page, 'biaozhunzu')
  startWarning()
  await answer(page, '启动暴雨黄色预警', '出勤')

  await button(page, '出勤').click()
  await toast(page, '请选择出勤地点')
  await radio(page, /^东涌立交桥底 \d+m\d+s$/).click()
  await button(page, '出勤').click()
  const preparation = dialog(page, '出勤准备')
  await page.getByPlaceholder('录入编码').fill('21')
  await chooseMainCar(page, '粤A·D1001')
  await button(preparation, '出勤').click()
  await toast(page, '设备已被绑定')
  // Code 21 belongs to a device that is bound already and is refused. 0011 is free and leads to
  // camera number 11, without the leading zeros, as the check of videoNo below expects.
  await page.getByPlaceholder('录入编码').fill('0011')
  await button(page, '点击选择(已选0名)').click()
  await page.getByRole('checkbox', { name: '潘越' }).click()
  await button(page, '确定').click()
  await expect(button(page, '点击选择(已选1名)')).toBeVisible()
  await button(page, '获取导航').click()
  await radio(page, /^躲避拥堵/).click()
  await expect(page.locator('[data-uid$=tactics_2]')).toHaveAttribute('stroke', '#11FF08')
  // The members are still there for the second attempt.
  orderTrouble({ path: '/emg/turnOutInfo/toTurnOut', calls: 1, msg: '系统繁忙' })
  await button(preparation, '出勤').click()
  await toast(page, '系统繁忙')
  await button(preparation, '出勤').click()
  await answer(page, '出勤成功', '确定')
  await expect(page.getByText('当前任务：东涌立交桥底')).toBeVisible()
  // Member 2105 was ticked before the failed attempt, so finding it here shows that the form kept
  // it. Turning out also has to settle the warning's message, which is why nothing may be left
  // unhandled.
  expect(crewLedBy(zhao)).toMatchObject({ mainCars: '粤A·D1001', videoNo: videoNoOf(11), members: [2105] })
  expect(unhandled(zhao)).toEqual([])
  await expect(drawn(page, 'polyline_onduty_navigation')).toHaveCount(3)

  arrive(zhao)
  await answer(page, '已到达目的地附近', '确定')
  await expect(radio(page, '已到位')).toBeChecked()
  await expect(button(page, '返回')).toBeHidden()
  await takePhoto(page)
  await button(page, '提交').click()
  await answer(page, '上报到位成功！', '确定')
  await answer(page, '请上报积水情况', '确定')
  await radio(page, '有积水').click()
  await radio(page, '20').click()
  await page.getByPlaceholder('输入积水长度').fill('35')
  await page.getByPlaceholder('输入积水宽度').fill('6.5')
  await page.getByRole('checkbox', { name: '地势低' }).click()
  // The spaces around the free text have to be trimmed and the rest joined to the ticked cause by
  // a comma, which gives 地势低,施工围蔽. Height and width have to arrive as the numbers 20 and 6.5, not
  // as text.
  await page.getByPlaceholder('输入其他积水原因').fill(' 施工围蔽 ')
  await page.getByRole('checkbox', { name: '泵排' }).click()
  await radio(page, '拥堵').click()
  await takePhoto(page)
  await button(page, '提交').click()
  await answer(page, '已经上报成功', '返回首页')
  expect(reports.value.at(-1)).toMatchObject({
    waterHeight: 20,
    waterWidth: 6.5,
    reason: '地势低,施工围蔽',
    handle: '泵排',
  })
  await expect(button(page, '现场上报')).toBeVisible()
  await expect(drawn(page, 'polyline_onduty_navigation')).toHaveCount(0)

  liftWarning()
  // The warning is lifted, but the report above left standing water at the point, and that still
  // blocks 撤防. So the task passes to the successor with its water unsettled.
  await button(page, '撤防').click()
  await answer(page, '当前任务有积水，请处理完任务后再撤防', '确定')

  const successor = await anotherPhone()
  await openCommand(successor, 'jiebanren')
  await answer(successor, '您有2条未处理的消息', '取消')
  await button(page, '交接班').click()
  await radio(page, /许峰/).click()
  await button(page, '确定').click()
  await answer(page, '交接已发送接班人确认', '查看信息')
  // Sending the request does not end the first man's duty. It ends when the successor has turned
  // out, so the checks on the first phone have to follow the steps on the second.
  await expect(page.getByText('等待许峰确认交接')).toBeVisible()
  await answer(successor, '赵明请求与您交接班', '出勤')
  // The car comes along with the request, so the successor turns out without choosing one.
  await expect(dialog(successor, '出勤准备')).toContainText('粤A·D1001')
  await button(dialog(successor, '出勤准备'), '出勤').click()
  await answer(successor, '出勤成功', '确定')
  await answer(page, '已经与许峰完成交接班', '返回首页')
  await expect(button(page, '图层')).toBeVisible()
  await expect(button(page, '现场上报')).toBeHidden()

  await button(successor, '现场上报').click()
  // The successor inherits the state of the point: with water reported there, 无积水 is not on offer,
  // and he reports 已处理 instead. That removes what blocked 撤防 before.
  await expect(radio(successor, '无积水')).toBeHidden()
  await radio(successor, '已处理').click()
  await takePhoto(successor)
  await button(successor, '提交').click()
  await answer(successor, '已经上报成功', '返回首页')
  // A refusal leaves him on duty, with the button to try again.
  orderTrouble({ path: '/emg/turnOutInfo/endTurnOut', calls: 1, msg: '请稍后撤防' })
  await button(successor, '撤防').click()
  await answer(successor, '请稍后撤防', '返回')
  await expect(button(successor, '现场上报')).toBeVisible()
  await button(successor, '撤防').click()
  await answer(successor, '撤防成功', '返回首页')
  expect(lastTurnOut(xu)?.state).toBe('已结束出勤')
  await expect(button(successor, '现场上报')).toBeHidden()

  endWarning()
  await expect(page.getByText('暴雨黄色预警已结束')).toBeVisible()
  // Moves the page's clock six seconds ahead instead of waiting, so that what the page has timed
  // after the end of the warning runs at once.
  await page.clock.fastForward(6000)
  await expect(button(page, '绑定设备')).toBeVisible()
  await expect(drawn(page, 'marker_polyline_userDuty')).toHaveCount(0)
})

test('a crew refuses one dispatch, follows another and is sent back', async ({ page }) => {
  inWarning()
  isOut(zhao, '安隆市场', { state: '已到位' })
  await openCommand(page, 'biaozhunzu')

  dispatch(zhao, placeNamed('滨江隧道口'), 'request')
  await answer(page, '请求增援派遣', '拒绝调度')
  await answer(page, '拒绝成功', '确定')

  // One is opened and left; the next must not inherit its place.
  dispatch(zhao, placeNamed('体育中心南门'), 'dispatch')
  await answer(page, '体育中心南门', '接受调度')
  // Going back does not settle the dispatch, so it is still counted as one open message.
  await button(dialog(page, '出勤准备'), '返回').click()
  await answer(page, '您有1条未处理的消息', '取消')
  dispatch(zhao, placeNamed('东涌小学门前'), 'dispatch')
  await answer(page, '东涌小学门前', '接受调度')
  await expect(dialog(page, '出勤准备')).toContainText('东涌小学门前')
  await button(dialog(page, '出勤准备'), '出勤').click()
  await answer(page, '出勤成功', '确定')
  await expect(page.getByText('当前任务：东涌小学门前')).toBeVisible()

  await button(page, '导航').click()
  await radio(page, '高德地图').click()
  await button(page, '确定').click()
  await expect.poll(() => page.evaluate(() => JSON.stringify(localStorage))).toContain('androidamap://navi?')

  // The way back leads to 安隆市场, where isOut had put him, and not to the place he refused or the
  // one he left unanswered.
  finishTask(zhao)
  await answer(page, '请返回安隆市场', '确定')
  await button(dialog(page, '出勤准备'), '出勤').click()
  await answer(page, '出勤成功', '确定')
  await expect(page.getByText('当前任务：安隆市场')).toBeVisible()
})

test('a warning ends the binding of cars, and a dispatch the turn-out that was begun', async ({ page }) => {
  await openCommand(page, 'biaozhunzu')
  await button(page, '绑定设备').click()
  await expect(dialog(page, '绑定车辆设备')).toBeVisible()
  startWarning()
  await answer(page, '启动暴雨黄色预警', '出勤')
  await radio(page, /^安隆市场/).click()
  await button(page, '出勤').click()
  const preparation = dialog(page, '出勤准备')
  // The list of members is still open when the dispatch arrives. Accepting has to put the new
  // place into the form that was begun, and leave that form usable for choosing a car.
  await button(preparation, '点击选择(已选0名)').click()
  dispatch(zhao, placeNamed('东涌小学门前'), 'dispatch')
  await answer(page, '东涌小学门前', '接受调度')
  await expect(preparation).toContainText('东涌小学门前')
  await chooseMainCar(page, '粤A·D1001')
  await button(preparation, '出勤').click()
  await answer(page, '出勤成功', '确定')
  await expect(page.getByText('当前任务：东涌小学门前')).toBeVisible()
  await expect(dialog(page, '绑定车辆设备')).toBeHidden()
})

test('a socket that breaks comes back, and a call for others leaves the duty alone', async ({ page }) => {
  inWarning()
  isOut(zhao, '安隆市场')
  await openCommand(page, 'biaozhunzu')
  await button(page, '规划路线').click()
  await expect(drawn(page, 'polyline_onduty_navigation')).toHaveCount(3)

  emergencySocket.drop()
  // One listener again means that the page has reconnected by itself. Before that, the index on
  // the next line would find nothing to send to.
  await expect.poll(() => emergencySocket.listeners().length).toBe(1)
  emergencySocket.listeners()[0]!.send('no list')
  // Neither a text that is no list nor a call addressed to someone else may disturb the duty. That
  // the urging further down still arrives shows that the connection outlived both.
  tell([xu], { type: 'reserve', msg: '请出勤' })
  // A message is read over the camera's picture too.
  await button(page, '更换设备').click()
  await button(page, '扫码').click()
  await expect(page.getByText('请对准需要识别的二维码')).toBeVisible()
  await expect(page.locator('html')).toHaveClass(/scanningQRCode/)
  urge(zhao)
  await answer(page, '请尽快上报现场情况', '知悉')
  await button(page, '取消').click()
  await expect.poll(() => unhandled(zhao)).toEqual([])
  await expect(button(page, '现场上报')).toBeVisible()
  await expect(drawn(page, 'polyline_onduty_navigation')).toHaveCount(3)
})

test('a large crew turns out from its notice, with a photo and a scanned camera', async ({ page, phone }) => {
  await phone.answers({ scanner: { code: `http://camera.velmora.example/play?${videoNoOf(12)}` } })
  startWarning()
  await openCommand(page, 'daxingzu')
  await answer(page, '您有1条未处理的消息', '确定')
  await page.getByRole('button', { name: '应急启动' }).click()
  await button(page, '出勤').click()
  await radio(page, /猎德泵站驻点/).click()
  await button(page, '出勤').click()
  await button(page, '扫码').click()
  // The scanned address carries the camera's number behind the question mark; for number 12 the
  // button has to read P0012.
  await expect(button(page, '扫码')).toHaveText('P0012')
  await chooseMainCar(page, '粤A·D1201')
  await button(dialog(page, '出勤准备'), '出勤').click()
  await toast(page, '请上传出勤前的照片')
  await takePhoto(page)
  // Two uploads fail, yet a single press has to be enough: the photo is stored in the end, and the
  // crew's photoId points at it.
  orderTrouble({ path: '/emg/uploadFile/batchUploadFile', calls: 2, status: 500 })
  await button(dialog(page, '出勤准备'), '出勤').click()
  await answer(page, '出勤成功', '确定')
  expect(crewLedBy(han)).toMatchObject({ persons: 8, videoNo: videoNoOf(12), photoId: uploads()[0]!.id })
  await expect(page.getByText('暂无数据')).toBeVisible()
  await page.getByRole('tab', { name: '已处理' }).click()
  await expect(page.getByRole('button', { name: '应急启动' })).toBeVisible()
})
