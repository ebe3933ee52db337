/*
 * Checks what happens when somebody else moves a hazard, declaration or plan on while a page still
 * shows its earlier state. Each walk opens a form, changes the record from another phone or
 * directly in the sandbox, and then presses the button of the outdated form. The page has to
 * notice this before it sends, or send without undoing the other's work. For that the change must
 * come after the form has opened and before the button is pressed.
 */
import { findAccount } from '../../sandbox/accounts'
import { dayText, now, setClock } from '../../sandbox/clock'
import { plans, projectOf } from '../../sandbox/services/dailyDuty/plans'
import { change, pass, sendToAudit } from '../../sandbox/services/declarations/flow'
import { declarations } from '../../sandbox/services/declarations/record'
import { seedDeclaration } from '../../sandbox/services/declarations/seeds'
import * as flow from '../../sandbox/services/safeProduction/hazards/flow'
import { photoIds } from '../../sandbox/services/safeProduction/hazards/record'
import { seedHazard } from '../../sandbox/services/safeProduction/hazards/seeds'
import { orderTrouble } from '../../sandbox/trouble'
import type { ProjectInfo } from '../../src/net/safeProdService'
import { leavesOut } from '../support/answers'
import { choose, picker } from '../support/controls'
import { expect, test } from '../support/fixtures'
import { card, dialog, press, tab, title, toast } from '../support/locators'
import { backHome, button, cards, enterSafeProduction, openTile } from './safeProduction'

/**
 * Gives the person and the time for a step made in the sandbox. The time is read at the call, so
 * each step needs a call of its own.
 */
const says = (loginName: string) => ({ user: findAccount(loginName)!, time: now() })

test('a hazard that was rectified on another phone keeps its photo', async ({ page, anotherPhone }) => {
  const hazard = seedHazard({ hoursAgo: 0, object: 3 })
  const [other, { loginName }] = [await anotherPhone(), hazard.rectifier]
  // Both phones sign in as the same rectifier and have a photo ready before either sends, so that
  // the second one holds an outdated form.
  for (const phone of [page, other]) {
    await enterSafeProduction(phone, loginName)
    await openTile(phone, '隐患处理')
    await cards(phone).first().click()
    await phone.getByRole('group', { name: '整改图片' }).getByRole('button', { name: '添加照片' }).click()
    await dialog(phone, '照片来源').getByText('拍照').click()
    await expect(button(phone, '删除照片1')).toBeVisible()
  }
  await press(page, '确定')
  await expect(title(page, '隐患处理')).toBeVisible()
  const photos = photoIds(hazard, 'riskEliminateDispose')
  expect(photos).toHaveLength(1)

  // Nothing is replaced while nobody can tell whose step it is.
  const path = '/safeProduction/riskEliminateReport/rectifyDisposeList'
  // The page reads this list before it sends. While the reading fails it must hold the photo back,
  // and the next press finds that the step is already done.
  orderTrouble({ path, calls: 1, status: 504 })
  await press(other, '确定')
  await toast(other, '未能读取最新内容')
  await press(other, '确定')
  await toast(other, '隐患已更新，请重新确认')
  await expect(button(other, '确定')).toBeHidden()
  // The list is as it was when it was left, and its card still leads to the hazard.
  await cards(page).first().click()
  await expect(page.getByRole('list', { name: '整改审批' })).toContainText('整改人领导 整改审核')
  // The ids are compared, not just the number, as a replaced photo would also leave one.
  expect(photoIds(hazard, 'riskEliminateDispose')).toEqual(photos)
})

test('a report is not changed any more when its hazard was rectified', async ({ page }) => {
  const hazard = seedHazard({ hoursAgo: 0, object: 0 })
  await enterSafeProduction(page, 'aqshangbao')
  await openTile(page, '我的上报')
  await cards(page).first().click()
  await page.getByLabel('整改附加说明').fill('在北侧路口')
  // The hazard moves on in the sandbox while the form with the typed note is still open.
  flow.rectify(hazard, { user: hazard.rectifier, time: now() })
  // The watch begins before the press. A timeout becomes undefined instead of an error, and so the
  // lack of a request can be checked below, at the cost of the full three seconds.
  const sent = page.waitForRequest(/updateRiskInfo/, { timeout: 3000 }).catch(() => undefined)
  await press(page, '修改隐患信息')
  await expect(page.getByRole('list', { name: '整改审批' })).toContainText('整改人领导 整改审核')
  expect(await sent).toBeUndefined()

  // Nor when it has stood in the list until its time to be changed was over.
  const listed = page.waitForResponse(/getAllMyScreenReportInfo/)
  await press(page, '返回')
  await listed
  // The clock moves after the list has arrived, so the card still comes from the time when changes
  // were allowed.
  setClock(`${dayText()} 10:30`)
  await cards(page).first().click()
  await expect(title(page, '隐患排查治理')).toBeVisible()
})

test('who audits a rectification judges the one that he sees', async ({ page }) => {
  const hazard = seedHazard({ hoursAgo: 5, object: 3, told: 'rectified' })
  const auditor = hazard.tasks.find(({ open, kind }) => open && kind === 'audit')!.user
  await enterSafeProduction(page, auditor.loginName)
  await openTile(page, '隐患处理')
  await tab(page, '整改审批').click()
  await cards(page).first().click()
  await expect(button(page, '审核通过')).toBeVisible()
  // Refused and rectified again, the hazard is back at the same step with the same auditor. Its
  // state alone looks unchanged, yet the rectification on the auditor's screen is no longer the
  // one to be judged.
  flow.rejectAudit(hazard, '照片不清晰', { user: auditor, time: now() })
  flow.rectify(hazard, { user: hazard.rectifier, time: now() })
  await press(dialog(page, '待办-整改审核'), '关闭')
  await press(page, '审核通过')
  await toast(page, '隐患已更新，请重新确认')
  // The empty time shows that the audit is still to be done, so the press has passed nothing.
  expect(hazard.steps.at(-1)).toMatchObject({ operationType: '整改人领导 整改审核', operationTime: '' })
})

test('who audits a declaration, or changes a project’s state, takes no correction back', async ({ page }) => {
  const declared = seedDeclaration({
    name: '新河浦路改造工程',
    kind: 1,
    state: 'pending',
    daysAgo: 0,
    currentStatus: 1,
  })
  // Changes just the given fields and takes the rest from the declaration as it stands at the
  // call, so that one correction does not undo another.
  const correct = (changed: object) =>
    change(declared, { ...declared, fields: { ...declared.fields, ...changed } }, '', says('sbshenbao'))
  await enterSafeProduction(page, 'sbshenhe')
  await openTile(page, '申报处理')
  await tab(page, '待审批').click()
  await card(page, declared.name).click()
  await expect(button(page, '审核通过')).toBeVisible()
  correct({ constructUnitHead: '何伟' })
  await press(page, '审核通过')
  await toast(page, '申报已更新，请重新确认')
  // The first press shows the corrected declaration and leaves it pending. The second one, made
  // with the new name in view, passes it.
  expect(declared.state).toBe('pending')
  await expect(page.getByText('何伟')).toBeVisible()
  await press(page, '审核通过')
  await expect(title(page, '申报处理')).toBeVisible()
  expect(declared.state).toBe('passed')
  await press(page, '返回')

  await openTile(page, '项目管理')
  await page.getByRole('button', { name: /开工中$/ }).click()
  await card(page, declared.name).click()
  await expect(picker(page, '当前状态')).toHaveText('开工中')
  correct({ constructUnitHead: '陈立' })
  await choose(page, '当前状态', '暂时停工')
  await press(page, '提交')
  await toast(page, '修改成功')
  // The name comes from the correction and the state from the form, which was opened before that
  // correction: sending the state must not bring back the old name.
  expect(declared.fields).toMatchObject({ constructUnitHead: '陈立', currentStatus: '3' })
  await press(dialog(page, '通知-项目信息变动'), '关闭')
  // Sent once more, the same form takes nothing back either.
  correct({ currentStatus: '2' })
  // Takes the name of the state out of the first project in the answer, so the form has to cope
  // without it when it is sent again.
  await leavesOut<ProjectInfo[]>(page, /projectInfo\/getOneInfo/, ([now]) =>
    Reflect.deleteProperty(now!, 'currentStatusName'),
  )
  await press(page, '提交')
  // The check below reads the sandbox once and does not wait, so the sending has to be over first.
  await expect.poll(() => page.locator('.loadingMask').isHidden()).toBe(true)
  expect(declared.fields).toMatchObject({ constructUnitHead: '陈立', currentStatus: '2' })
})

test('a declaration is not changed any more when its audit has gone on', async ({ page }) => {
  const seed = (name: string, state: 'pending' | 'returned') => seedDeclaration({ name, kind: 1, state, daysAgo: 0 })
  const returned = seed('海珠涌截污工程', 'returned')
  await enterSafeProduction(page, 'sbshenbao')
  const fresh = seed('新河浦路改造工程', 'pending')
  let sent = false
  // Listens through both rounds, and once true the flag stays true, so one check at the end covers
  // them.
  page.on('request', (request) => (sent ||= request.url().includes('updateProject')))
  for (const [list, declared] of [
    ['我的申报', fresh],
    ['申报处理', returned],
  ] as const) {
    await openTile(page, list)
    await card(page, declared.name).click()
    await page.getByLabel('施工单位负责人').fill('何伟')
    // He has completed it on another phone.
    if (declared === returned) sendToAudit(declared, { ...says('sbshenbao'), silent: true })
    // The audit ends while the form is open. Pressing the button must then show the result and
    // send nothing.
    pass(declared, '', { ...says('sbshenhe'), silent: true })
    await press(page, '修改信息')
    await expect(page.getByRole('list', { name: '审批流程' })).toContainText('审批结果：通过')
    await backHome(page, list)
  }
  expect(sent).toBe(false)
})

test('a project gets one plan, whoever of its people files it', async ({ page }) => {
  const gate = declarations.value.find(({ name }) => name === '沙基涌水闸')!
  await enterSafeProduction(page, 'sbshenbao')
  await openTile(page, '次日计划')
  await card(page, gate.name).click()
  await page.getByRole('checkbox', { name: '停工' }).click()
  const { work } = plans.value[0]!
  // A colleague's plan for the same project is put in after the page has opened, so the page
  // cannot know of it until the press. It borrows its work from a plan that exists.
  plans.value.push({ id: 99_999, user: findAccount('sbtongshi')!, time: now(), project: projectOf(gate), work })
  let sent = false
  page.on('request', (request) => (sent ||= request.url().includes('saveNextDayPlan')))
  await press(page, '提交')
  await toast(page, '您已上报次日计划，请勿重复操作')
  // Checked after the message has appeared, when the page has already decided not to send.
  expect(sent).toBe(false)
})
