/*
 * Walks through two kinds of pipe records, earth risks and pipe washes, from picking on the map to
 * what is stored. Pipes are picked on the map and described in a form, and the tests go back and
 * forth between the two to see what is kept and what is dropped. The record in question is the
 * first of its list in the sandbox. Pipes are 30 m long here, so the lengths on the screen tell
 * how many were saved.
 */
import { risks, washes } from '../../sandbox/services/appClearDredge/pipeRecords'
import { orderTrouble } from '../../sandbox/trouble'
import { addPhoto } from '../support/addPhoto'
import { expect, test } from '../support/fixtures'
import { holdRequest } from '../support/holdRequest'
import { answer, card, describeRisk, openAs, pickSewer, press, said, tapAt, tick } from './onMap'

test('an earth risk is recorded, shown on the map, picked anew and deleted', async ({ page, phone }) => {
  await openAs(page, 'dxbianji', '地陷风险')
  await press(page, '新增')
  await pickSewer(page, 3)
  await press(page, '下一步')
  await press(page, '提交')
  await said(page, '请填写完整信息后提交')

  // Leaving the form with the phone's back button asks first. What was typed is given up, but the
  // three picks on the map remain.
  await phone.happens('backbutton')
  await said(page, '您未保存的信息将会丢失')
  await answer(page, '确定操作')
  await said(page, '已选：管线3条')
  await press(page, '下一步')
  await describeRisk(page)
  await press(page, '提交')
  await expect(card(page, '滨江东路')).toContainText('管渠总长: 90米')

  await card(page, '滨江东路').click()
  await page.getByLabel('备注').fill('路面下沉')
  // Goes from the form to the map and back with one of the three pipes taken off: 90 - 30 = 60.
  // Nothing is saved yet, so the second call finds three pipes again after the first was given up.
  const pickTwo = async () => {
    await press(page, '地图显示')
    await press(page, '修改设施')
    await press(page, '反选')
    await tapAt(page, 42715, 30184)
    await said(page, '已选：管线2条')
    await press(page, '下一步')
    await expect(page.getByRole('table', { name: '已选设施' })).toContainText('60.00')
  }
  await pickTwo()
  await press(page.getByRole('banner'), '返回')
  await press(page.getByRole('region', { name: '请选择作业范围' }), '返回')
  await press(page, '返回工单')
  // Picks that were given up on the map are not saved.
  await expect(page.getByRole('table', { name: '已选设施' })).toContainText('90.00')
  await expect(page.getByRole('button', { name: '删除', exact: true })).toBeVisible()
  await pickTwo()
  await press(page, '提交')
  await expect(card(page, '滨江东路')).toContainText('管渠总长: 60米')
  // The remark was typed before both trips to the map, so it had to outlast them.
  expect(risks.value[0]!.record).toMatchObject({ remark: '路面下沉', riskLevel: 2 })

  await card(page, '滨江东路').click()
  await press(page, '删除')
  await answer(page)
  await expect(card(page, '石牌东路').first()).toBeVisible()
  await expect(card(page, '滨江东路')).toBeHidden()
})

/**
 * Functions, because the loop below runs while the tests are being declared; the record is to be
 * read only when a test runs.
 */
const firstWash = () => washes.value[0]!.record
const firstRisk = () => risks.value[0]!.record
for (const [entry, list, find, number] of [
  ['洗管洗井', /workOrderPageList/, firstWash, () => firstWash().workOrderNo!],
  ['地陷风险', /sunkenRiskPageList/, firstRisk, () => firstRisk().reportCode],
] as const)
  test(`${entry}: who only reads opens a record at once, and then sees what is newer`, async ({ page }) => {
    await openAs(page, 'dxchakan', entry)
    await expect(card(page, number())).toBeVisible()
    // Changed after the list has loaded, so the page holds an older copy than the server.
    find().remark = '已复查'
    // Held back before the card is opened: the form must first show the old copy with its empty
    // remark, and take the new one when the request is let through.
    const letThrough = await holdRequest(page, list)
    await card(page, number()).click()
    await expect(page.getByLabel('备注')).toHaveValue('')
    letThrough()
    await expect(page.getByLabel('备注')).toHaveValue('已复查')
  })

test('a wash keeps new picks and waiting photos over its trips to the map', async ({ page }) => {
  await openAs(page, 'dxbianji', '洗管洗井')
  await press(page, '筛选')
  await press(page, '新增')
  await pickSewer(page, 2)
  await press(page, '下一步')
  await expect(page.getByLabel('作业地点')).toHaveValue(/^广州市/)
  await tick(page, '存在异常')
  await tick(page, '未修复')
  await tick(page.getByRole('radiogroup', { name: '设施类型' }), '管渠')
  await page.getByRole('checkbox', { name: '树根(SG)' }).click()
  await press(page, '提交')
  await said(page, '工单提交成功')

  // The photo is added after the first submission and waits, unsent, through two trips to the map.
  await addPhoto(page, page.getByRole('group', { name: '作业后情况' }), '拍照')
  await press(page, '地图显示')
  await said(page, '管线长度：60.00米')
  await press(page, '修改')
  // Adds a third pipe to the two: 60 m become 90.
  await tapAt(page, 42775, 30184)
  await said(page, '已选：管线3条')
  await press(page, '下一步')
  await press(page, '地图显示')
  await said(page, '管线长度：90.00米')
  await press(page, '返回工单')
  await press(page, '提交')
  await expect.poll(() => washes.value[0]!.lines.length).toBe(3)
  // The second submission has to change the same wash and not create another one, which would make
  // ten.
  expect(washes.value).toHaveLength(9)
  expect(washes.value[0]!.record.workAfterImg).not.toBe('')

  await press(page.getByRole('banner'), '返回')
  // The wash was marked 存在异常 and 未修复, which puts it under this tab.
  await page.getByRole('tab', { name: '异常待修复' }).click()
  await card(page, washes.value[0]!.record.workOrderNo!).click()
  await expect(page.getByRole('table', { name: '已选管渠' })).toContainText('90.00')
  await expect(page.getByRole('checkbox', { name: '树根(SG)' })).toBeChecked()

  // What has not loaded is left as it is.
  await press(page.getByRole('banner'), '返回')
  orderTrouble({ path: '/vrek/workOrder/getLinePointById', calls: 1, msg: '数据库繁忙' })
  await card(page, washes.value[0]!.record.workOrderNo!).click()
  await said(page, '数据库繁忙')
  await page.getByLabel('备注').fill('夜间作业')
  await press(page, '提交')
  await expect.poll(() => washes.value[0]!.record.remark).toBe('夜间作业')
  // Only the remark was sent on purpose. Had the form saved the pipes it could not load, the three
  // lines would be gone.
  expect(washes.value[0]!.lines).toHaveLength(3)
})
