/*
 * Lets one request after another fail during a patrol and checks that the page names the failure
 * and keeps what was entered. Each failure is ordered for a single call just before the step that
 * meets it, so repeating the step succeeds without filling in the form again. The small screen set
 * here applies to the whole walk.
 */
import { problems } from '../../sandbox/services/appPipeInspect/reports'
import { expect, test } from '../support/fixtures'
import { dialog } from '../support/locators'
import { tool } from '../support/mapPage'
import { signIn } from '../support/signIn'
import { button, lookAt, photograph, region, says, signOff, tap } from './inspection'

test.use({ viewport: { width: 320, height: 600 } })

test('what fails is told, and what was entered stays', async ({ page, phone, request }) => {
  test.slow()
  // Orders the trouble over HTTP from the test's request context. It has to be awaited, or the
  // page's own call might get there first.
  const fails = (path: string) => request.post('/desk/api/trouble', { data: { path, calls: 1, msg: '服务繁忙' } })
  await phone.answers({ position: { answer: 'failed' } })
  await signIn(page, 'xunchazuyuan')
  await signOff(page, '管网巡查')
  await button(page, '定位').click()
  await says(page, '定位失败,请确认GPS定位服务已开启或定位权限已分配成功')

  await fails('/vrek/patrolAreaTask/appList')
  await tool(page, '巡视任务').click()
  await expect(button(page, '重新加载')).toBeVisible()
  await button(page, '重新加载').click()
  await page.getByRole('button', { name: /泰城路巡视区/ }).click()
  await region(page, '巡视信息').getByRole('row').nth(1).scrollIntoViewIfNeeded()
  await button(page, '开始巡视').click()
  const start = dialog(page, '开始巡视')
  await start.getByRole('radio', { name: '人巡' }).click()
  await start.getByPlaceholder('请输入出勤人数').fill('2')
  await fails('/vrek/patrolAreaTask/addPatrolAreaTaskDetail')
  await button(start, '确认').click()
  await says(page, '开始巡视失败，请稍后再试: 服务繁忙')
  // Pressed again with the same dialog open: the way of patrolling and the headcount must have
  // survived the refusal.
  await button(start, '确认').click()
  await says(page, '已打卡 0/3')

  const pipe = { x: 42745, y: 30184 }
  await button(page, '其他问题上报').click()
  await button(page, '其他问题').click()
  await lookAt(page, pipe)
  await fails('/vrek/pipeQuery/queryPipeLayerFeatureLineExtByPoint')
  await tap(page, pipe)
  await says(page, '查询设施失败，请稍后再试')
  // The failed query selected nothing, so going on is refused until the same tap is repeated.
  await button(page, '下一步').click()
  await says(page, '请先选择设施')
  await tap(page, pipe)
  await expect(button(page, '挂牌管网')).toBeVisible()
  await button(page, '挂牌管网').click()
  await photograph(page, '挂牌照片')
  await photograph(page, '管道内部照片')
  await page.getByPlaceholder('请输入管道情况').fill('接口错位')
  await fails('/vrek/otherReport/report')
  await button(page, '提交').click()
  await says(page, '服务繁忙')
  await button(page, '提交').click()
  await says(page, '上报成功')
  // Shows that the second press sent the text entered before the first, together with the pipe s2
  // found at the tapped place.
  expect(problems.value[0]).toMatchObject({ type: '挂牌管网', usid: 's2', pipeCondition: '接口错位' })
})
