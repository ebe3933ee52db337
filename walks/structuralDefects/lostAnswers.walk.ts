/*
 * Saves defects whose answer gets lost on the way back, so that the app cannot tell at once
 * whether the server has them. `lose` spoils one call and has to come right before the submit it
 * is meant for. What counts is read from `fixOrders`: the lost save took effect, and nothing was
 * stored twice.
 */
import { fixOrders } from '../../sandbox/services/structuralDefects'
import { orderTrouble } from '../../sandbox/trouble'
import { choose } from '../support/controls'
import { expect, test } from '../support/fixtures'
import { answer, dialog } from '../support/locators'
import { tapMap, tool } from '../support/mapPage'
import { card, dock, enterModule, moveMapTo, press, said } from '../support/reviewSteps'

const lose = () => orderTrouble({ path: '/vrek/projectFixOrder/save', calls: 1, lost: true })

test('a defect is edited from what the server holds after an answer was lost, wherever the list has it', async ({
  page,
}) => {
  await enterModule(page, 'quexiandd', '结构性缺陷')
  await tool(page, '交办').click()
  await press(page, '筛选')
  const filters = dialog(page, '请选择筛选')
  // With a filter on, a defect's place in the list need not be its place in `fixOrders`, where
  // this one is second.
  await filters.getByRole('radio', { name: '日常巡查' }).click()
  await press(filters, '查询')
  await card(page, 'QX2002').click()
  await press(page, '编辑')
  await choose(page, '处理方式', '小修')
  lose()
  await press(page, '提交')
  await answer(page, '请先查看确认', '确定')
  await press(page, '取消')
  // The form opened anew has to hold 小修 from the lost save. Filled from the older list, it would
  // overwrite that when 等级 is submitted.
  await press(page, '编辑')
  await choose(page, '等级', '4')
  await press(page, '提交')
  await said(page, '保存成功')
  expect(fixOrders.value[1]).toMatchObject({ handleMode: '小修', riskLevel: '4' })
})

test('a new defect is linked to its pipe, though its answer was lost', async ({ page }) => {
  await enterModule(page, 'quexianxc', '结构性缺陷')
  await tool(page, '巡检').click()
  await press(dock(page), '新增')
  await expect(page.getByRole('region', { name: '已选设施明细' })).toBeVisible()
  await moveMapTo(page, { x: 42895, y: 30184 }, 14)
  await tapMap(page, { x: 42895, y: 30184 })
  await expect(page.getByRole('table', { name: '管渠' })).toBeVisible()
  await press(page, '下一步')
  await choose(page, '缺陷名称', '渗漏')
  const before = fixOrders.value.length
  lose()
  await press(page, '提交')
  await expect(page.getByRole('button', { name: '修改关联管网' })).toBeVisible()
  // One more than before, not two: the app found the stored defect instead of saving it again.
  expect(fixOrders.value).toHaveLength(before + 1)
  expect(fixOrders.value[0]!.links).toEqual([{ layer: 'PS_PIPE_ZY', cuuid: 'CU-s7' }])
})
