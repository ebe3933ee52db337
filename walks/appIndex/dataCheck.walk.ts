/*
 * Walks a user's doubt about the pipe data through the page, from raising it to assigning,
 * answering or passing it on, and compares the sandbox's own records after the steps. The page is
 * driven by its buttons and forms, while `doubts`, `questions` and `uploads` are read directly,
 * with the latest doubt expected at index 0. Failures are ordered just before the press they
 * should meet, so their order relative to the clicks matters. Where records are counted, the count
 * is taken before the press, because the sandbox may hold doubts from its start.
 */
import type { Page } from '@playwright/test'
import { doubts, judgeReply, questions } from '../../sandbox/services/appIndex/dataCheck'
import { uploads } from '../../sandbox/services/common/files'
import { readArea } from '../../sandbox/city/shapes'
import { orderTrouble, troubles } from '../../sandbox/trouble'
import { choose } from '../support/controls'
import { expect, test } from '../support/fixtures'
import { holdRequest } from '../support/holdRequest'
import { button } from '../support/locators'
import { mapPage, openModule, tapMap, tool } from '../support/mapPage'
import { resultUnknown } from '../support/resultUnknown'
import { signIn } from '../support/signIn'

// Otherwise the page asks at its start whether to go where the phone is.
test.beforeEach(({ phone }) => phone.answers({ position: { answer: 'failed' } }))

/**
 * The order number is part of the form's name, so a check that this form is hidden says nothing
 * about the forms of other orders.
 */
const order = (page: Page, orderNo: string) => page.getByRole('form', { name: `工单${orderNo}` })

/**
 * Can be called while somebody else is still signed in: the first walk uses it to change from the
 * person who assigns to the person who was sent.
 */
async function openOrders(page: Page, name: string) {
  await signIn(page, name)
  await openModule(page, '管网运行图')
  await tool(page, '工单').click()
}

test('a doubt about the data is raised, assigned, and answered by who was sent there', async ({ page }) => {
  // Two people sign in.
  test.slow()
  await signIn(page, 'bianjiyuan')
  await openModule(page, '管网运行图')
  await button(page, '核查').click()
  await page.getByRole('radio', { name: '50' }).click()
  await button(page, '提交').click()
  const form = page.getByRole('dialog', { name: '问题描述' })
  await choose(form, '问题类型', '管网数据与现状不符')
  // The type is chosen but the description is still empty, so this press must stop at the form's
  // own check.
  await button(page, '确 定').click()
  await expect(page.getByText('问题描述不能为空')).toBeVisible()

  // What was typed survives a failure.
  await form.getByLabel('问题描述').fill('新铺管段未入图')
  // One call fails, so the next press of the same button gets through with the type and
  // description still in the form.
  orderTrouble({ path: '/vrek/pipeDataProblemReport/save', calls: 1, status: 502 })
  await button(page, '确 定').click()
  await expect(page.getByText('提交失败')).toBeVisible()
  await button(page, '确 定').click()
  await expect(form).toBeHidden()
  const doubt = doubts.value[0]!
  expect(doubt).toMatchObject({
    state: 1,
    problemType: '管网数据与现状不符',
    description: '新铺管段未入图',
    reportUser: '孙悦',
  })
  // The choice of 50 gives an area 100 wide, that is 50 to either side of the middle. With 0
  // digits the comparison allows a difference of less than 0.5.
  expect(readArea(doubt.wkt!)!.extent.width).toBeCloseTo(100, 0)

  await tool(page, '工单').click()
  await button(page, `待指派，查看${doubt.orderNo}`).click()
  // A person in charge is already filled in, so the assignment is confirmed without choosing one.
  await expect(order(page, doubt.orderNo).getByLabel('跟进负责人')).toContainText('郑磊')
  await button(page, '确认指派').click()
  await expect(button(page, `待处理，查看${doubt.orderNo}`)).toBeVisible()
  // The state goes from 1 to 2 with the assignment and to 3 with the feedback. An array in
  // `toMatchObject` must match in length too, so a second entry in `insLog` would fail here.
  expect(doubts.value[0]).toMatchObject({ state: 2, insLog: [{ receviceUserName: '郑磊' }] })

  await openOrders(page, 'pianzhang')
  await button(page, `待处理，查看${doubt.orderNo}`).click()
  await button(page, '确认核查完成').click()
  await expect(page.getByText('核查情况登记不能为空')).toBeVisible()
  await order(page, doubt.orderNo).getByLabel('核查情况反馈').fill('已补测，管径600')
  await button(page, '确认核查完成').click()
  await expect(button(page, `已反馈，查看${doubt.orderNo}`)).toBeVisible()
  expect(doubts.value[0]).toMatchObject({ state: 3, checkInfo: '已补测，管径600' })

  // This question was not raised by the walk: it is the first one in the sandbox, and it must be
  // waiting for the person who is signed in now.
  const question = questions.value[0]!
  await button(page, `待处理，查看${question.orderNo}`).click()
  await order(page, question.orderNo).getByLabel('反馈内容').fill('管径600')
  // A look at the pipe costs nothing of what was typed.
  await tool(page, '查询').click()
  await expect(order(page, question.orderNo)).toBeHidden()
  await tool(page, '返回工单').click()
  await expect(order(page, question.orderNo).getByLabel('反馈内容')).toHaveValue('管径600')
  await button(page, '提交反馈').click()
  await expect(order(page, question.orderNo)).toBeHidden()
  expect(questions.value[0]).toMatchObject({ state: 3, alternate: [{ replys: '管径600' }] })
  // The verdict is given in the sandbox behind the page's back, so the list has to be refreshed
  // before the order shows up as one to be checked again.
  judgeReply(question.id, false)
  await button(page, '刷新').click()
  await expect(button(page, `重新核查，查看${question.orderNo}`)).toBeVisible()
})

test('a doubt is raised once, though nobody could tell at first whether it was', async ({ page }) => {
  await signIn(page, 'bianjiyuan')
  await openModule(page, '管网运行图')
  await button(page, '核查').click()
  const form = page.getByRole('dialog', { name: '问题描述' })
  // Opens the form anew each time, so the form must be closed and the check tool still active when
  // this is called.
  const fill = async (description: string) => {
    await button(page, '提交').click()
    await choose(form, '问题类型', '其他类型')
    await form.getByLabel('问题描述').fill(description)
  }
  await fill('井盖标识不清')
  const before = doubts.value.length
  // The answer to the save is lost, and the list in which the new doubt could be looked up answers
  // 504. Either trouble alone would not leave the result open.
  orderTrouble({ path: '/vrek/pipeDataProblemReport/save', calls: 1, lost: true })
  orderTrouble({ path: '/vrek/approval/appGetUnhandleCheckList', calls: 100, status: 504 })
  await button(page, '确 定').click()
  await resultUnknown(page)
  // Drops what is left of the 100 failing calls, so that the second press can find out what became
  // of the first.
  troubles.value = []
  await button(page, '确 定').click()
  await expect(form).toBeHidden()
  // Two presses, one record: the second press must not store the doubt again.
  expect(doubts.value).toHaveLength(before + 1)

  // At the same place there may be another one.
  await fill('井盖标识不清')
  await button(page, '确 定').click()
  await expect(form).toBeHidden()
  // The same words at the same place count as a new doubt once the earlier one is settled, so the
  // total rises from `before + 1` to `before + 2`.
  expect(doubts.value).toHaveLength(before + 2)
})

test('orders that nobody could do are passed on together', async ({ page }) => {
  // Both records are changed in place before anybody signs in, so the page already finds them in
  // state 4 when it loads the orders.
  const [one, other] = doubts.value.filter(({ district }) => district === '天河区')
  Object.assign(one!, { state: 4 })
  Object.assign(other!, { state: 4 })
  await openOrders(page, 'chenjing')
  await page.getByRole('checkbox', { name: one!.orderNo }).click()
  await page.getByRole('checkbox', { name: other!.orderNo }).click()
  await button(page, /^转单/).click()
  await choose(page, '跟进负责人', '李伟')
  await button(page, '确定').click()
  await expect(page.getByText('工单转单成功')).toBeVisible()
  // The last entry of the log names the present holder. The list must have exactly two names, so a
  // further doubt in state 2 would break this check as well.
  const holders = doubts.value.filter(({ state }) => state === 2).map(({ insLog }) => insLog!.at(-1)!.receviceUserName)
  expect(holders).toEqual(['李伟', '李伟'])
})

test('a report keeps the photos that did not get through, and sends them for what is saved', async ({ page }) => {
  // A machine at work on other walks takes its time over photos.
  test.slow()
  await signIn(page, 'bianjiyuan')
  await openModule(page, '管网运行图')
  // The drawing below needs a loaded map, and this tool is enabled only then.
  await expect(tool(page, '定位')).toBeEnabled({ timeout: 20_000 })
  // The address comes when the report is stored already.
  const findAddress = await holdRequest(page, /wgs84ToSelf/)
  await page.evaluate(() => (localStorage.browserPhone = '{}'))
  await (await mapPage(page)).evaluate((map) => map.drawReportArea())
  // Three corners make a triangle with two sides of 30. The last corner is tapped twice, and then
  // the form opens.
  await tapMap(page, { x: 42780, y: 30170 })
  await tapMap(page, { x: 42810, y: 30170 })
  await tapMap(page, { x: 42810, y: 30200 }, 2)

  const form = page.getByRole('dialog', { name: '管网数据问题上报' })
  await expect(form.getByLabel('上报人')).toHaveValue('孙悦')
  await form.getByRole('button', { name: '现场管线与数据不符，需核查', exact: true }).click()
  await form.getByLabel('上报问题').fill('井盖缺失')
  for (const group of ['具体设施照片', '周边环境照片']) {
    await form.getByRole('region', { name: group }).getByRole('button', { name: '添加照片' }).click()
    await button(page, '拍照').click()
  }
  await expect(form.getByRole('button', { name: /^查看照片/ })).toHaveCount(2, { timeout: 20_000 })

  // One of the two uploads fails and the other gets through, which is why the form speaks of one
  // photo left. Both photos must be in the form before this.
  orderTrouble({ path: '/basic/uploadFile/batchUploadFile', calls: 1, status: 502 })
  const submit = async () => form.getByRole('button', { name: '提交' }).click()
  const before = doubts.value.length
  await submit()
  await button(page, '确定').click()
  await expect(form.getByText('还有1张照片没有上传')).toBeVisible()
  // Until now the address request was held back, so the address arrives between the two submits
  // and must not turn the second one into a new report.
  findAddress()
  await expect(form.getByLabel('地址')).toHaveValue(/天河区/)
  await submit()
  await expect(page.getByText('数据提交成功!')).toBeVisible()
  await expect(form).toBeHidden()

  expect(doubts.value).toHaveLength(before + 1)
  expect(doubts.value[0]).toMatchObject({ description: '现场管线与数据不符，需核查,井盖缺失' })
  // Just these fields are compared. The photo that failed is stored last, whichever it was, so
  // sorting by `bizType` makes the order predictable. Two entries with the report's id show that
  // neither photo was lost or sent twice.
  const photos = uploads().map(({ bizId, bizType, server }) => ({ bizId, bizType, server }))
  const own = { bizId: doubts.value[0]!.id, server: 'basic' }
  expect(photos.sort((a, b) => a.bizType.localeCompare(b.bizType))).toEqual([
    { ...own, bizType: 'facility' },
    { ...own, bizType: 'near' },
  ])
})
