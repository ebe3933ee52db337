/*
 * Two crew leaders sign in one after the other on the same page, and the second must meet nothing
 * that the first left behind. The first leaves a stashed site report and a ticked member, then his
 * session is ended and the second goes through the same screens. The test steers dispatches and
 * tasks straight in the sandbox records and compares those at the end with what the page showed.
 */
import { dispatch } from '../../sandbox/services/appEmergencyCommand/dispatch'
import { addPlace, placeNamed } from '../../sandbox/services/appEmergencyCommand/places'
import { crewLedBy, needWarning } from '../../sandbox/services/appEmergencyCommand/records'
import { endSessions } from '../../sandbox/sessions'
import { expect, test } from '../support/fixtures'
import { answer, dialog } from '../support/locators'
import { enter, ready } from '../support/signIn'
import { button, chooseMainCar, inWarning, isOut, openCommand, openMap, radio, takePhoto } from './duty'

test('after an ended session the next crew works with its own things alone', async ({ page }) => {
  inWarning()
  const { x, y } = placeNamed('安隆市场')
  const addPoint = (name: string, east: number) => addPlace({ name, x: x + east, y }, needWarning().startId)
  const [first, second] = [addPoint('菜场门口', 0.002), addPoint('学校门口', 0.004)]
  // Taken before any step, so that the last check can tell a rename that landed on the wrong
  // point.
  const untouched = { ...first }

  isOut(2101, '安隆市场')
  await openCommand(page, 'biaozhunzu')
  dispatch(2101, first, 'dispatch')
  await answer(page, '菜场门口', '接受调度')
  await button(dialog(page, '出勤准备'), '出勤').click()
  await answer(page, '出勤成功', '确定')
  await button(page, '现场上报').click()
  await radio(page, '无积水').click()
  await takePhoto(page)
  await button(page, '取消').click()
  await answer(page, '是否需要暂存', '暂存')
  // He ticks a member for a turn-out that he never sends.
  dispatch(2101, placeNamed('东涌小学门前'), 'dispatch')
  await answer(page, '东涌小学门前', '接受调度')
  await button(page, '点击选择(已选0名)').click()
  await page.getByRole('checkbox', { name: '潘越' }).click()
  await button(page, '确定').click()
  await expect(button(page, '点击选择(已选1名)')).toBeVisible()

  endSessions('biaozhunzu')
  await answer(page, '您的登录已过期', '知道了')
  await ready(page)
  await enter(page, 'jiebanren')
  await openMap(page)
  await button(page, '出勤').click()
  await radio(page, /^东涌立交桥底/).click()
  await button(page, '出勤').click()
  // The count was one when the first session ended; it has to start at zero again here.
  await expect(button(page, '点击选择(已选0名)')).toBeVisible()
  await chooseMainCar(page, '粤A·D1002')
  await button(dialog(page, '出勤准备'), '出勤').click()
  await answer(page, '出勤成功', '确定')
  expect(crewLedBy(2102)!.members).toEqual([])

  // Nothing on this phone tells that his task is a point that was added.
  crewLedBy(2102)!.pointId = second.oid
  await button(page, '现场上报').click()
  await expect(radio(page, '无积水')).not.toBeChecked()
  await button(page, '取消').click()
  await button(page, '修改任务地点').click()
  // The form has to show the present name first, since a late prefill could overwrite what is
  // typed.
  await expect(page.getByLabel('任务名称')).not.toHaveValue('')
  await page.getByLabel('任务名称').fill('学校南门')
  await button(page, '确定').click()
  await answer(page, '是否修改任务?', '确定')
  await answer(page, '修改任务点成功', '返回首页')
  // Both points are compared together: the second carries the new name, the first equals its early
  // copy.
  expect([first, second]).toMatchObject([untouched, { name: '学校南门' }])
})
