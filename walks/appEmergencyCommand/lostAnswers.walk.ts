/*
 * Checks what the page does when it cannot tell whether a request went through. The sandbox either
 * carries out a request and drops the answer, or fails it with a status such as 504, and the page
 * has to find out from the service's own data what became of it. The records are counted
 * afterwards, because a wrong guess shows there as a report stored twice or not at all. Trouble
 * has to be ordered before the press that is meant to meet it.
 */
import { liftWarning } from '../../sandbox/services/appEmergencyCommand/command'
import { addReport } from '../../sandbox/services/appEmergencyCommand/crews'
import { dispatch } from '../../sandbox/services/appEmergencyCommand/dispatch'
import { addHandOver } from '../../sandbox/services/appEmergencyCommand/handOver'
import { tell } from '../../sandbox/services/appEmergencyCommand/notices'
import { placeNamed } from '../../sandbox/services/appEmergencyCommand/places'
import { crewLedBy, lastTurnOut, reports } from '../../sandbox/services/appEmergencyCommand/records'
import { orderTrouble } from '../../sandbox/trouble'
import { expect, test } from '../support/fixtures'
import { answer, dialog, toast } from '../support/locators'
import { resultUnknown } from '../support/resultUnknown'
import { button, chooseMainCar, inWarning, isOut, openCommand, radio, takePhoto, unhandled } from './duty'

const [zhao, xu] = [2101, 2102]
/**
 * The request itself is carried out and just its answer goes missing. With calls at 1 this holds
 * for one request, so it is ordered anew for the next step on the same path.
 */
const loseAnswer = (path: string) => orderTrouble({ path, calls: 1, lost: true })

/** 赵明 asks 许峰 to take over his crew at the market. */
function askForHandOver(toMeetId: number) {
  // toMeetId ties the message to a stored request. The message can also be sent with an id that
  // has no request behind it, which the second test does with 999.
  const { oid: positionId, x, y } = placeNamed('安隆市场')
  const crew = { persons: 4, mainCars: '粤A·D1001' }
  tell([xu], { type: 'meet', msg: '赵明请求与您交接班', toMeetId, teamType: '标准组', positionId, x, y, ...crew })
}

test('a duty goes on from its hand-over to its end though every answer is lost', async ({ page }) => {
  inWarning()
  isOut(zhao, '安隆市场', { state: '已到位' })
  await openCommand(page, 'jiebanren')
  const turnOut = async (says: string, accept: string, place: string) => {
    await answer(page, says, accept)
    await button(dialog(page, '出勤准备'), '出勤').click()
    await answer(page, '出勤成功', '确定')
    await expect(page.getByText(`当前任务：${place}`)).toBeVisible()
    // The message has to be settled although the answer that would have confirmed it was lost.
    expect(unhandled(xu)).toEqual([])
  }

  loseAnswer('/emg/toMeet/toHandleMeet')
  askForHandOver(addHandOver(zhao, xu))
  await turnOut('赵明请求与您交接班', '出勤', '安隆市场')
  loseAnswer('/emg/dispatchRecords/toHandleDispatch')
  dispatch(xu, placeNamed('东涌小学门前'), 'dispatch')
  await turnOut('东涌小学门前', '接受调度', '东涌小学门前')
  loseAnswer('/emg/dispatchRecords/toHandleDispatch')
  dispatch(xu, placeNamed('滨江隧道口'), 'request')
  // Refusing brings up no form for turning out, so this step goes without the helper above.
  await answer(page, '滨江隧道口', '拒绝调度')
  await answer(page, '拒绝成功', '确定')

  liftWarning()
  loseAnswer('/emg/turnOutInfo/endTurnOut')
  await button(page, '撤防').click()
  await answer(page, '撤防成功', '返回首页')
  await expect(button(page, '撤防')).toBeHidden()
  expect(lastTurnOut(xu)?.state).toBe('已结束出勤')
})

test('the notice of a request that is gone is closed by whichever answer', async ({ page }) => {
  inWarning()
  const neverAsked = 999
  askForHandOver(neverAsked)
  askForHandOver(neverAsked)
  await openCommand(page, 'jiebanren')
  await answer(page, '未处理的消息', '确定')
  const notice = page.getByRole('button', { name: '交接班请求' })
  await notice.first().click()
  await button(page, '拒绝').click()
  await toast(page, '交接班申请不存在或已取消')
  await expect(page.getByText('已拒绝')).toBeVisible()
  await button(page, '返回').click()
  // Two notices matched before, hence first() above. The refused one has left the list by now, so
  // the plain locator matches one button; with two it would fail as ambiguous.
  await notice.click()
  await button(page, '出勤').click()
  await button(dialog(page, '出勤准备'), '出勤').click()
  await toast(page, '交接班申请不存在或已取消')
  await expect.poll(() => unhandled(xu)).toEqual([])
})

test('what a colleague reports at the same time does not count as the own report', async ({ page }) => {
  inWarning()
  isOut(zhao, '安隆市场', { state: '已到位', members: [2105] })
  await openCommand(page, 'biaozhunzu')
  await button(page, '现场上报').click()
  await radio(page, '无积水').click()
  await takePhoto(page)
  const path = '/emg/problemReport/summitProblemReport'
  orderTrouble({ path, calls: 1, status: 504 })
  // Slips in a report by crew member 2105 just before the own one is sent on. It has the same
  // state and the same point, so a page that looked for those alone would take it for its own and
  // claim success after the 504.
  await page.route(/summitProblemReport/, async (route) => {
    addReport(crewLedBy(zhao)!, { userId: 2105, state: '无积水' })
    await route.continue()
  })
  await button(page, '提交').click()
  await resultUnknown(page)
  await page.unroute(/summitProblemReport/)
  // The point is told to be dry already, and yet the second report is found.
  loseAnswer(path)
  await button(page, '提交').click()
  await answer(page, '已经上报成功', '返回首页')
  // One report of his own: the attempt with the 504 left none, and the one with the lost answer
  // was stored once.
  expect(reports.value.filter(({ userId }) => userId === zhao)).toHaveLength(1)
})

test('a report that was stored unnoticed is not stored again after a look at the map', async ({ page }) => {
  inWarning()
  isOut(zhao, '安隆市场')
  await openCommand(page, 'biaozhunzu')
  await button(page, '现场上报').click()
  await radio(page, '在路上').click()
  await radio(page, '畅通').click()
  await takePhoto(page)
  const path = '/emg/waterpoint/getWaterPointAndProblemInfos'
  // With this path failing, the page cannot look up whether its report was stored and has to call
  // the result unknown. Setting calls to 0 further down ends the trouble before the second
  // attempt.
  orderTrouble({ path, calls: 1000, status: 504 })
  loseAnswer('/emg/problemReport/summitProblemReport')
  await button(page, '提交').click()
  await resultUnknown(page)
  orderTrouble({ path, calls: 0 })
  await button(page, '取消').click()
  await answer(page, '是否需要暂存', '暂存')
  await button(page, '现场上报').click()
  // The form is opened anew from its draft, and still this press has to recognise the report
  // stored earlier instead of sending a second one.
  await button(page, '提交').click()
  await answer(page, '已经上报成功', '返回首页')
  expect(reports.value.filter(({ userId }) => userId === zhao)).toHaveLength(1)
})

test('who turned out without knowing it is told that his new point was not stored', async ({ page }) => {
  inWarning()
  await openCommand(page, 'biaozhunzu')
  await button(page, '出勤').click()
  const turnOutTo = async (place: RegExp) => {
    await radio(page, place).click()
    await button(page, '出勤').click()
  }
  await turnOutTo(/^东涌立交桥底/)
  const preparation = dialog(page, '出勤准备')
  await chooseMainCar(page, '粤A·D1001')
  loseAnswer('/emg/turnOutInfo/toTurnOut')
  const path = '/emg/turnOutInfo/toGetTurnOutInfo'
  // The look-up starts to fail at the moment the turn-out is sent, not earlier, so the steps
  // before it run undisturbed. The turn-out is stored, but the page can learn this neither from
  // the answer nor by asking.
  await page.route(/toTurnOut/, async (route) => {
    orderTrouble({ path, calls: 1000, status: 504 })
    await route.continue()
  })
  await button(preparation, '出勤').click()
  await resultUnknown(page)
  orderTrouble({ path, calls: 0 })
  await button(preparation, '关闭').click()
  await turnOutTo(/^安隆市场/)
  // The second press finds the first turn-out in force. 东涌立交桥底 therefore stays the task, and the
  // later choice of 安隆市场 is dropped with a message.
  await button(preparation, '出勤').click()
  await answer(page, '之后修改的地点和人员没有保存', '确定')
  await expect(page.getByText('当前任务：东涌立交桥底')).toBeVisible()
})
