/*
 * Lets two people work on the same record and checks that neither undoes the other's work. The
 * colleague is either a second phone or a direct change to the sandbox's record while a form is
 * open. Where the changes can live together, as in a draft, a save has to keep both. Where the
 * record has moved on, the app must leave it as it is, say so and show the new state. Dredging
 * orders, the decisions on them, earth risks and pipe washes are tried in this way.
 */
import type { Page } from '@playwright/test'
import { findAccount } from '../../sandbox/accounts'
import { allOrders } from '../../sandbox/services/appClearDredge/orders'
import { risks, washes } from '../../sandbox/services/appClearDredge/pipeRecords'
import { storedFiles } from '../../sandbox/services/common/files'
import { orderTrouble } from '../../sandbox/trouble'
import type { ClearDredgeOrder } from '../../src/areas/appIndex/appClearDredge/records'
import { addPhoto } from '../support/addPhoto'
import { leavesOut } from '../support/answers'
import { choose } from '../support/controls'
import { expect, test } from '../support/fixtures'
import { answer, card, openAs, press, region, said, tick } from './onMap'

const list = (page: Page) => region(page, '清疏工单列表')
const form = (page: Page) => region(page, '工单上报详情页')
const rangeCard = (page: Page) => region(page, '编辑清疏范围')
const fill = (page: Page, name: string, text: string) => form(page).getByLabel(name, { exact: true }).fill(text)
/**
 * The tests rely on this being the sandbox's live order: they change it to play the colleague and
 * read from it what the app has stored. It takes the first order whose road begins with the text,
 * and one has to exist.
 */
const stored = (road: string) => allOrders().find(({ record }) => record.roadName?.startsWith(road))!

async function open(page: Page, road: string) {
  await card(page, road).click()
  await expect(form(page)).toContainText(road)
}

/** Nothing was sent, and the form shows the order as a colleague has left it. */
async function seesAnew(page: Page, state: string) {
  await said(page, '工单已更新，请重新确认')
  await expect(form(page)).toContainText(state)
}

test('leader and crew fill in one order, and undo nothing of each other', async ({ page: leader, anotherPhone }) => {
  const order = stored('员村二横路')
  await openAs(leader, 'qsbanzhang', '清疏管理')
  order.workerId = findAccount('qsduiyuan')!.id
  const crew = await openAs(await anotherPhone(), 'qsduiyuan', '清疏管理')
  // Both open the order before either saves, so the two forms start from the same state, which is
  // soon outdated.
  for (const page of [leader, crew]) await open(page, '员村二横路')

  await press(form(leader), '选择管线')
  await press(rangeCard(leader), '范围全选')
  await press(rangeCard(leader), '保存')
  await press(rangeCard(leader), '提交')
  await expect(rangeCard(leader)).toContainText('请点击地图中的设施')
  await press(rangeCard(leader), '关闭')
  await fill(leader, '清疏：出动人次', '6')
  await press(form(leader), '清疏结果反馈（选填）')
  await fill(leader, '清疏前', '车辆进不去')
  await addPhoto(leader, form(leader).getByRole('group', { name: '清疏前反馈' }), '拍照')
  await press(form(leader), '保存')
  await said(leader, '保存成功')

  await press(form(crew), '清疏结果反馈（选填）')
  await fill(crew, '清疏后', '已清')
  await addPhoto(crew, form(crew).getByRole('group', { name: '清疏后反馈' }), '拍照')
  await press(form(crew), '保存')
  // The crew has not typed this 6. Saving has brought in the leader's number.
  await expect(form(crew).getByLabel('清疏：出动人次')).toHaveValue('6')
  await fill(crew, '清疏：清疏淤泥量(m³)', '3')
  await press(form(crew), '保存')
  await expect.poll(() => order.record.actualDesiltNum).toBe('3')

  await press(form(leader), '提交')
  await answer(leader)
  await expect(list(leader)).toBeVisible()
  // The 6 is the leader's, while the 3 was saved by the crew after the leader's last save.
  // Submitting from the leader's older form must not wipe it out.
  const both = { actualclLength: 159.26, actualPersonNum: '6', actualDesiltNum: '3' }
  expect(order.record).toMatchObject({ statue: 4, ...both, befortRemark: '车辆进不去', afterRemark: '已清' })
  expect(storedFiles.value.filter(({ bizId }) => bizId === order.record.id)).toHaveLength(2)

  // The order now waits for approval, so this late 9 must be turned down and the stored 3 remain.
  await fill(crew, '清疏：清疏淤泥量(m³)', '9')
  await press(form(crew), '保存')
  await seesAnew(crew, '清疏-待审核')
  expect(order.record).toMatchObject({ statue: 4, ...both })
})

test('a draft takes over the range of a colleague, and what he has emptied', async ({ page }) => {
  const order = stored('石牌西路')
  const { record } = order
  record.remark = '夜间作业'
  await openAs(page, 'qsxuncha', '清疏管理')
  await card(page, '石牌西路').click()
  const map = region(page, '选择清疏范围')
  // Opens the range, checks the number of pipes and saves it unchanged. Waiting for the count
  // makes sure that the pipes are there before they are saved.
  async function lookAtRange(pipes: number) {
    await press(form(page), '选择管线')
    await said(page, `已选：管线${pipes}条`)
    await press(map, '保存')
  }
  await lookAtRange(4)

  order.lines.pop()
  // null and the empty string are a colleague's changes like any other value. The form was opened
  // with the old ones and must not write them back.
  const changes = { planclLength: 94.96, department: null, remark: '' }
  Object.assign(record, changes)
  await fill(page, '道路终点', '桥头')
  await press(form(page), '保存')
  await expect.poll(() => record.roadEndName).toBe('桥头')
  expect(record).toMatchObject(changes)

  // The line removed above takes the range from 4 pipes to 3. Saving it again from the form must
  // not bring the fourth back.
  await lookAtRange(3)
  await fill(page, '道路终点', '泵站')
  await press(form(page), '保存')
  await expect.poll(() => record.roadEndName).toBe('泵站')
  expect([order.lines.length, record.planclLength]).toEqual([3, 94.96])
})

test('a decision is about the order that was on the screen', async ({ page }) => {
  findAccount('qsdiaodu')!.roles.push('cleanup-handle-officer', 'cleanup-handle')
  await openAs(page, 'qsdiaodu', '清疏管理')
  const reviewed = stored('员村四横路').record
  await open(page, '员村四横路')
  reviewed.actualDesiltNum = 99 // It was sent back meanwhile, and submitted anew.
  await press(form(page), '同意')
  await answer(page)
  await seesAnew(page, '99')
  expect(reviewed.statue).toBe(4)

  await press(form(page), '不同意')
  await page.locator('[role=alertdialog], [role=dialog]').getByRole('textbox').fill('淤泥量请复核')
  // Changed while the reason is already written, so a comparison made when the dialog opened would
  // come too early to notice it.
  reviewed.statue = 6
  await answer(page)
  await seesAnew(page, '待验收')
  // The name matches as part of a label, so this covers 不同意 as well.
  await expect(form(page).getByRole('button', { name: '同意' })).toBeHidden()
  await press(form(page), '返回')

  const assigned = stored('石牌东路').record
  await open(page, '石牌东路')
  await choose(form(page), '清疏队伍', '自营')
  await choose(form(page), '负责班长', '冯大勇')
  Object.assign(assigned, { statue: 2, team: '外包', teamLeaderId: '3', teamLeader: '周强' })
  await press(form(page), '转派')
  await seesAnew(page, '周强')
  expect(assigned.team).toBe('外包')
})

test('an acceptance is handed on by its verifier, whom only the list may tell', async ({ page }) => {
  const { record } = stored('猎德大道')
  const { verfyPersonId } = record
  await openAs(page, 'qspianzhang', '清疏管理')
  async function choosePerson() {
    await press(list(page), '转派验收工单')
    await card(page, '猎德大道').click()
    await press(list(page), '下一步')
    await choose(page, '请选择验收负责人：', '罗海')
  }
  await choosePerson()
  record.verfyPersonId = findAccount('qsduiyuan')!.id
  await answer(page, '确认')
  await said(page, '工单已更新，请重新确认')
  expect(record.verfyPerson).toBe('谭志明')

  record.verfyPersonId = verfyPersonId
  await list(page).getByRole('tab', { name: '待处理' }).click()
  await choosePerson()
  // Without the id in the order's details, the app has just the list's entry to go by. A missing
  // id must not pass for a changed verifier.
  await leavesOut<Partial<ClearDredgeOrder>>(page, /getOrderDetailAction/, (order) => delete order.verfyPersonId)
  await answer(page, '确认')
  await said(page, '转派成功')
  expect(record.verfyPerson).toBe('罗海')
})

test('an earth risk keeps what each of two has changed, and takes nothing once it is closed', async ({
  page,
  anotherPhone,
}) => {
  const { reportCode, reportTime } = risks.value[0]!.record
  // Reads the record afresh each time, as a save may put a new object in its place.
  const now = () => risks.value[0]!.record
  now().reportTime = risks.value[1]!.record.reportTime
  const colleague = await openAs(await anotherPhone(), 'qspianzhang', '地陷风险')
  await openAs(page, 'dxbianji', '地陷风险')
  const store = async (phone: Page) => {
    await press(phone, '提交')
    await expect(card(phone, reportCode)).toBeVisible()
  }

  await card(colleague, reportCode).click()
  await card(page, reportCode).click()
  await tick(page, '已派单')
  await page.getByLabel('备注').fill('路面下沉')
  await store(page)
  await colleague.getByPlaceholder('道路终点').fill('桥底')
  await store(colleague)
  // The colleague's form was opened before the status and remark were stored, yet its save adds
  // the road end and leaves those two alone.
  expect(now()).toMatchObject({ status: 2, remark: '路面下沉', roadEnd: '桥底' })

  // The list on this phone is old by now, and the server may give a record another time with each save.
  now().reportTime = reportTime
  await card(page, reportCode).click()
  await expect(page.getByPlaceholder('道路终点')).toHaveValue('桥底')
  // Closed after the form was opened, so the new remark is refused and the first one stays.
  now().status = 0
  await page.getByLabel('备注').fill('待复测')
  await press(page, '提交')
  await said(page, '记录已更新，请重新确认')
  await expect(page.getByLabel('备注')).toBeDisabled()
  expect(now()).toMatchObject({ status: 0, remark: '路面下沉' })
})

test('a wash keeps what a colleague has added, and is not deleted unseen', async ({ page }) => {
  await openAs(page, 'dxbianji', '洗管洗井')
  const { record } = washes.value[1]!
  await card(page, record.workOrderNo!).click()
  await expect(page.getByRole('table', { name: '已选管渠' })).toBeVisible()
  Object.assign(record, { reformStatus: 'complete', workAfter: '已复查', workAfterImg: `${record.workAfterImg},new` })
  await page.getByLabel('备注').fill('夜间作业')
  await press(page, '提交')
  await said(page, '工单提交成功')
  const stored = washes.value[1]!.record
  expect(stored).toMatchObject({ reformStatus: 'complete', workAfter: '已复查', remark: '夜间作业' })
  expect(stored.workAfterImg).toMatch(/,new$/)

  stored.remark = '已通知业主'
  await page.getByRole('button', { name: '删除记录' }).click()
  await answer(page)
  await said(page, '记录已更新，请重新确认')
  await expect(page.getByLabel('备注')).toHaveValue('已通知业主')
  // The server writes the time in its own way, which is no colleague's change.
  stored.operateTime += ':00'
  // The answer to the deletion is lost. The app still has to find out that the record is gone and
  // go back to the list, with 7 records left.
  orderTrouble({ path: '/vrek/workOrder/delete', calls: 1, lost: true })
  await page.getByRole('button', { name: '删除记录' }).click()
  await answer(page)
  await expect(region(page, '洗管洗井列表')).toBeVisible()
  expect(washes.value).toHaveLength(7)
})
