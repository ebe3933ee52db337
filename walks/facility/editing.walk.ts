/*
 * Corrects, moves, adds, joins, deletes and restores wells and pipes by tapping on the network
 * map, and checks the outcome both in the page's texts and in the sandbox's own data. Places are
 * given in map coordinates. A step that makes the app draw the network anew usually runs inside
 * saving, and inChart, edits and connections then show what the server has stored. orderTrouble
 * arranges the coming failures of one path, so it has to be called before the step that sends the
 * request. Pushing into edits directly plays a colleague whose work the page has not yet seen.
 */
import type { Page } from '@playwright/test'
import { connections } from '../../sandbox/city/units'
import { edits } from '../../sandbox/city/editLog'
import { orderTrouble } from '../../sandbox/trouble'
import { choose, chooseSeveral } from '../support/controls'
import { expect, test } from '../support/fixtures'
import { answer, tab } from '../support/locators'
import { leadsToMap, openModule, tapMap, tool } from '../support/mapPage'
import { button, card, inChart, openDetail, openMap, panel, row, saving, startEditing, tapAt } from './steps'

/**
 * Case matters in these names: S5 is a well, s7 a pipe, and s5 is another feature than S5. The x
 * of s7 keeps 15 away from 42880, where a tap finds more than one pipe.
 */
const S5 = { x: 42820, y: 30184 }
const s7 = { x: 42895, y: 30184 }
const JS1 = { x: 42790, y: 30216 }

test.beforeEach(({ phone }) => phone.answers({ position: { answer: 'silent' } }))

test('corrections are seen in the list and in the log, which shows them on the map and approves them', async ({
  page,
}) => {
  await startEditing(page)
  await tapAt(page, S5)
  // Without exact, Playwright would match part of a name and ignore its case, so a longer label
  // that contains 污水 would be found as well.
  const chip = (title: string, name: string) => card(page, title).getByRole('checkbox', { name, exact: true })
  await expect(chip('CU-S5', '污水')).toBeChecked()
  // The click is handed over as a function because saving has to listen for the new picture and
  // the recheck before the click happens. A click made earlier could have its requests missed.
  await saving(page, () => chip('CU-S5', '雨水').click())
  await expect(chip('CU-S5', '雨水')).toBeChecked()

  await openDetail(page, s7, 'ZY-s7')
  await button(page, '管径（毫米）').click()
  await row(page, '管径（毫米）').getByRole('textbox').fill('800')
  // The new diameter is not yet sent, so turning to a second field only brings the demand to save
  // or give up the first.
  await button(page, '管线等级').click()
  await expect(page.getByText('请先保存或放弃已修改数据!')).toBeVisible()
  // Just the first submission is refused. The typed 800 has to survive that, and the same button
  // then sends it without anything being entered again.
  orderTrouble({ path: '/vrek/pipe2Update/editLineAttribute', calls: 1, msg: '该管线正在被他人编辑' })
  await button(page, '提 交').click()
  await expect(page.getByText('该管线正在被他人编辑')).toBeVisible()
  await expect(row(page, '管径（毫米）').getByRole('textbox')).toHaveValue('800')
  await saving(page, () => button(page, '提 交').click())

  await tapAt(page, s7)
  await button(card(page, 'ZY-s7'), '修改设施类型').click()
  // The pipe's 800 millimetres are offered as the canal's width in metres: 800 / 1000 = 0.8. This
  // also shows that the diameter saved before has arrived.
  await expect(page.getByRole('textbox', { name: '管径宽（米）' })).toHaveValue('0.8')
  await expect(page.getByRole('dialog').getByRole('radio', { name: '污水', exact: true })).toBeChecked()
  await saving(page, () => button(page.getByRole('dialog'), '提交').click())
  // As a canal the feature is listed under another tab, which has to be opened before its card can
  // be used. The card's title stays ZY-s7.
  await page.getByRole('tab', { name: '沟渠' }).click()
  await chip('ZY-s7', '流向').click()
  await saving(page, () => answer(page, '您确定要修改管线【编号：ZY-s7】的流向？', '确定修改'))
  // The change of type moves the feature to another table but keeps its usid, so inChart still
  // finds it. S8 was the far end until the flow was turned, and is the start now.
  expect(inChart('s7')).toMatchObject({ table: 'PS_CANAL_ZY', fields: { width: '0.8', start_usid: 'S8' } })

  await button(panel(page, '查询结果'), '关闭').click()
  await expect(panel(page, '查询结果')).toBeHidden()
  await button(page, '返回').click()
  await openModule(page, '运行图日志')
  await expect(page.getByRole('group', { name: '修改量' })).toContainText('7')
  // A list given to toContainText has to be met in this order, but rows in between are allowed.
  // The expected texts run from the newest correction to the oldest.
  await expect(page.getByRole('row')).toContainText(['流向反转', '改为沟渠', '由600改为800', '管类由污水改为雨水'])
  await button(page, '审核通过').click()
  await answer(page, '7条运行图操作是否通过审批？', '确定')
  await expect(page.getByText('审批成功')).toBeVisible()
  // The message alone would not show that the approval covered the whole log, so the sandbox is
  // asked for every entry.
  expect(edits.value.every(({ approved }) => approved)).toBe(true)
  await button(page.getByRole('row').filter({ hasText: '窨井S5' }), '定位').click()
  await expect(panel(page, '修改记录')).toContainText('管类由污水改为雨水')
  // To close it later would end the tool.
  await tool(page, '删除').click()
  await expect(panel(page, '已选中管线')).toBeVisible()
  await expect(panel(page, '修改记录')).toBeHidden()

  // What he corrects there he has seen himself. What a colleague does after that he has not.
  await tool(page, '修改').click()
  await tapAt(page, S5)
  await saving(page, () => chip('CU-S5', '污水').click())
  // The first step back only closes the result panel, and the second one leaves the map for the
  // log.
  await page.goBack()
  await expect(panel(page, '查询结果')).toBeHidden()
  await page.goBack()
  await button(page, '审核通过').click()
  await answer(page, '8条运行图操作是否通过审批？', '确定')
  // The click on 确定 does not wait for the server. The entry pushed next must come after this
  // approval, or it could be approved along with the others.
  await expect.poll(() => edits.value.every(({ approved }) => approved)).toBe(true)
  // The copy of the last entry makes nine on the server while the page still counts eight.
  // Approving eight must therefore be refused, the count must rise to 9, and the unseen entry must
  // stay unapproved.
  edits.value.push({ ...edits.value.at(-1)!, approved: false })
  await button(page, '审核通过').click()
  await answer(page, '8条运行图操作是否通过审批？', '确定')
  await expect(page.getByText('运行图日志已更新，请重新确认')).toBeVisible()
  await expect(page.getByRole('group', { name: '修改量' })).toContainText('9')
  expect(edits.value.at(-1)!.approved).toBe(false)
})

test('a well is moved, and brought back to the standard version; one that has none is deleted', async ({ page }) => {
  await startEditing(page)
  await openDetail(page, S5, 'CU-S5')
  await button(page, '坐标').click()
  await expect(button(page, '确定')).toBeVisible()
  await tapMap(page, { x: 42820.5, y: 30184.5 })
  // The map moves to the tapped place, and that takes a moment. Confirming before its centre has
  // passed 42820.4 could take a position on the way.
  await expect.poll(() => page.evaluate(() => window.mapStore.map!.baseView.center.x)).toBeGreaterThan(42820.4)
  await button(page, '确定').click()
  // A tap lands on a whole pixel, so the field may be slightly off: anything from 42820.40 to
  // 42820.59 is accepted for x, and likewise for y.
  await expect(row(page, '坐标')).toContainText(/42820\.[45]\d , 30184\.[45]\d/)
  await saving(page, () => button(page, '提 交').click())
  // Looks at s5, not at the well S5: its first point has to follow the well that was moved. With
  // one digit, toBeCloseTo allows a difference of less than 0.05.
  expect(inChart('s5')!.path[0]![0]).toBeCloseTo(42820.5, 1)

  await button(card(page, 'CU-S5'), '还原').click()
  await saving(page, () => answer(page, '系统将还原该设施至标准库状态', '确定操作'))
  // A well's path is a single point, and after the restoration it has to be exactly the old one,
  // without the tolerance used above.
  expect(inChart('S5')!.path).toEqual([[42820, 30184]])

  await tapAt(page, { x: 42805, y: 30202 }, 15)
  await button(card(page, 'ZY-C4'), '还原').click()
  await expect(page.getByText('设施无法还原至标准库版本，请手动修改属性。')).toBeVisible()

  await openDetail(page, { x: 42820, y: 30334 }, 'CU-M3')
  await button(page, '还 原').click()
  // Only the second answer deletes the well and has the network drawn anew. This first one merely
  // leads on to the next question, so it stays outside saving.
  await answer(page, '该设施为运行图新增设施', '确定操作')
  await saving(page, () => answer(page, '确认删除该窨井？', '确定'))
  await expect(card(page, 'ZY-m3')).toBeVisible()
  await expect(card(page, 'CU-M3')).toBeHidden()
})

test('a gate keeps nothing that was cancelled, and a connection well warns before it loses its unit', async ({
  page,
}) => {
  await startEditing(page)
  await openDetail(page, { x: 43100, y: 30050 }, 'ZY-G1')
  await button(page, '闸门名称').click()
  await row(page, '闸门名称').getByRole('textbox').fill('写错了')
  await button(page, '取 消').click()
  // Cancelling leaves the detail, so it is opened again from the card to see which name is held
  // now.
  await button(card(page, 'ZY-G1'), '详情').click()
  await expect(row(page, '闸门名称')).toContainText('猎德涌一号闸')
  await button(page, '闸门用途').click()
  await chooseSeveral(page, '闸门用途', '其他')
  await button(page, '提 交').click()
  await expect(page.getByText('闸门用途-其他不能为空')).toBeVisible()
  // The blanks are there to be trimmed. The text takes the place of 其他 in the stored list, so 泄洪
  // and 防潮, which were chosen already, and " 排涝 " become 泄洪,防潮,排涝.
  await row(page, '闸门用途-其他').getByRole('textbox').fill(' 排涝 ')
  await saving(page, () => button(page, '提 交').click())
  expect(inChart('G1')!.fields).toMatchObject({ name: '猎德涌一号闸', gate_property: '泄洪,防潮,排涝' })

  await tapAt(page, JS1)
  await card(page, 'CU-JS1').getByRole('checkbox', { name: '检查井' }).click()
  // Turning the well into a 检查井 would cancel its connections. The warning is declined here, which
  // is why subtype is still 接驳井 at the end.
  await answer(page, '其对应的接驳关系将会全部取消', '暂不')
  await button(card(page, 'CU-JS1'), '详情').click()
  await button(page, '点击展开').click()
  await leadsToMap(page, () => button(page, '甲单元').click())
  await button(page, '取消关联').click()
  await answer(page, '取消该接驳井与甲单元的关联', '确定操作')
  await expect(button(page, '新增关联')).toBeVisible()
  await button(page, '是否错混接').click()
  await choose(page, '是否错混接', '是')
  await saving(page, () => button(page, '提 交').click())
  // The well has been saved without a unit, so the app asks for one and leads straight to the map
  // to pick it.
  await answer(page, '请为该接驳井关联排水单元', '开始挂接')
  await expect(page.getByText('请点击地图上的排水单元')).toBeVisible()
  expect(inChart('JS1')!.fields).toMatchObject({ subtype: '接驳井', error_mixed: '是' })
  // A connection that is taken away stays in the list and is only marked as cancelled.
  expect(connections.value.find(({ well }) => well === 'JS1')!.cancelled).toBe(true)
})

test('a new well is joined to the sewer against the order of the taps', async ({ page }) => {
  const place = { x: 42820, y: 30166 }
  await openMap(page, 'guanwangyuan', '管网运行图')
  await tool(page, '新增').click()
  await page.getByRole('radio', { name: '检查井 雨水' }).click()
  await tapMap(page, place)
  // The place has to be near the middle of the map before the well is submitted: 30168 leaves a
  // margin of 2 above the tapped 30166.
  await expect.poll(() => page.evaluate(() => window.mapStore.map!.baseView.center.y)).toBeLessThan(30168)
  await button(page, '提交').click()
  await page.getByRole('textbox', { name: '井底高程' }).fill('5.5')
  orderTrouble({ path: '/vrek/pipe2Update/increatePoint', calls: 1, msg: '图层被锁定' })
  await button(page, '确认').click()
  await expect(page.getByText('提交失败，error:图层被锁定')).toBeVisible()
  // After the refusal the place is tapped anew, but the 5.5 typed before must still be in the
  // form.
  await tapMap(page, place)
  await button(page, '提交').click()
  await expect(page.getByRole('textbox', { name: '井底高程' })).toHaveValue('5.5')
  await button(page, '确认').click()
  await expect(page.getByText('提交成功')).toBeVisible()
  await button(panel(page, '新增设施'), '取消').click()
  // The new well's usid is not known beforehand. It is read from the newest log entry, which
  // stands last, and is needed to recognise the well as an end of the new pipe.
  const { usid } = edits.value.at(-1)!.changes[0]!.after!.fields

  await tool(page, '关联').click()
  await tapAt(page, place, 12)
  // The new well lies 30184 - 30166 = 18 from S5, so a radius of 25m reaches it.
  await page.getByRole('radio', { name: '25m' }).click()
  await expect(page.getByRole('radio', { name: 'ZY-S5' })).toBeChecked()
  // The new well was tapped first and would be the start. Reversed, S5 becomes start_usid and the
  // new well end_usid, so its 5.5 is expected in end_h.
  await page.getByRole('radio', { name: '反向' }).click()
  await button(page, '下一步').click()
  await page.getByRole('switch', { name: '是否与井底平齐' }).click()
  await button(page, '提交').click()
  await expect(page.getByText('请补充管理单位')).toBeVisible()
  await choose(page, '管理单位', '区水务权属')
  await saving(page, () => button(page, '提交').click())
  await expect(panel(page, '选择关联设施')).toContainText('请在地图上点击下一条管线的起点')
  expect(edits.value.at(-1)!.changes[0]!.after!.fields).toMatchObject({
    start_usid: 'S5',
    end_usid: usid,
    beg_h: '4.75',
    end_h: '5.5',
    d_s: '300',
    managedept: '区水务权属',
  })
})

test('pipes are deleted in a batch, and one comes back from the recycle bin', async ({ page }) => {
  await openMap(page, 'guanwangyuan', '管网运行图')
  await tool(page, '删除').click()
  await expect(button(page, '回收站')).toBeVisible()
  // At x 42880 more than one pipe is hit, and the tap selects nothing. The next tap, 15 further
  // along, is unambiguous.
  await tapAt(page, { x: 42880, y: 30184 })
  await expect(page.getByText('选中多于1条管线，请点击准确位置。')).toBeVisible()
  await tapAt(page, s7)
  await expect(card(page, 'ZY-s7')).toBeVisible()
  await tapAt(page, { x: 43100, y: 30270 })
  // The locator carries the count in its name, so it only finds the panel while exactly two are
  // selected.
  const picks = panel(page, '已选中管线（2条）')
  await expect(picks).toBeVisible()
  await button(picks, '删除').click()
  await saving(page, () => answer(page, '你将删除 1 条管线;1 条沟渠', '确认'))
  expect([inChart('s7'), inChart('k1')]).toEqual([undefined, undefined])

  await button(page, '回收站').click()
  // toHaveText with a list demands exactly these two items in this order, although the heading
  // counts three deleted facilities.
  await expect(panel(page, '已删除设施（3条）').getByRole('listitem')).toHaveText([/x1/, /s7/])
  // x1 was deleted longer ago than a day and drops out, while s7, deleted just now, stays.
  await choose(page, '删除时间', '过去24小时')
  await expect(card(page, 'x1')).toBeHidden()
  await button(card(page, 's7'), '还原').click()
  await answer(page, '你将回还原该设施', '确定操作')
  await expect(panel(page, '已删除设施')).toContainText('暂无数据')
  expect(inChart('s7')).toBeDefined()
  await button(page, '取消').click()
  await expect(page.getByText('批量删除管线功能关闭')).toBeVisible()
})

test('who has no right to edit reads the record and is led there', async ({ page, phone }) => {
  await openMap(page, 'guanwangkan', '管网运行图')
  await expect(tool(page, '新增')).toBeHidden()
  await tool(page, '查询').click()
  await tapAt(page, S5)
  // The list is complete: any further button on the card, such as one for restoring, would fail
  // the check.
  await expect(card(page, 'CU-S5').getByRole('button')).toHaveText(['详情'])
  await button(card(page, 'CU-S5'), '详情').click()
  await expect(row(page, '管类')).toContainText('污水')
  await expect(panel(page, '设施详情').getByRole('button')).toHaveText(['', '导 航'])
  // The phone's own back button closes the detail and leaves the card in place, from which the
  // detail is opened again.
  await phone.happens('backbutton')
  await button(card(page, 'CU-S5'), '详情').click()
  await button(page, '导 航').click()
  await expect(page.getByText('高德地图')).toBeVisible()
})

test('two correct one pipe, and neither takes back what the other has done', async ({ page, anotherPhone }) => {
  const chip = (phone: Page, name: string) => card(phone, 'ZY-s7').getByRole('checkbox', { name, exact: true })
  await startEditing(page)
  await tapAt(page, s7)
  // Makes sure that this page has read the pipe before the colleague changes it. Otherwise it
  // might start from the new state, and nothing would be tested.
  await expect(chip(page, '污水')).toBeChecked()

  const colleague = await anotherPhone()
  await openMap(colleague, 'guanwangyuan', '管网运行图')
  // beforeEach silences the position of the first phone. This one asks whether to jump to its
  // position, and the question has to go before the map can be used.
  await answer(colleague, '是否跳转到当前位置', '取消')
  await tool(colleague, '修改').click()
  await openDetail(colleague, s7, 'ZY-s7')
  await button(colleague, '管径（毫米）').click()
  await row(colleague, '管径（毫米）').getByRole('textbox').fill('800')
  await saving(colleague, () => button(colleague, '提 交').click())
  await tab(colleague, '管线').click()
  await saving(colleague, () => chip(colleague, '涌边管').click())

  await saving(page, () => chip(page, '倒虹管').click())
  // The first page still knew the old diameter and no 涌边管. Its own change must keep the 800 and
  // join both kinds: 涌边管 and 倒虹管 give 涌边倒虹管.
  expect(inChart('s7')!.fields).toMatchObject({ d_s: '800', pipeType: '涌边倒虹管' })

  // Both want to turn it. Once is enough.
  await tab(colleague, '管线').click()
  await chip(colleague, '流向').click()
  await saving(colleague, () => answer(colleague, '您确定要修改管线【编号：ZY-s7】的流向？', '确定修改'))
  await tab(page, '管线').click()
  await chip(page, '流向').click()
  // Turning the pipe a second time would undo the colleague's turn. The app has to notice that the
  // pipe has changed, and S8 stays the start.
  await answer(page, '您确定要修改管线【编号：ZY-s7】的流向？', '确定修改')
  await expect(page.getByText('设施已更新，请重新确认')).toBeVisible()
  expect(inChart('s7')!.fields.start_usid).toBe('S8')
})
