import { focusPoints } from '../../sandbox/services/concernManage'
import { orderTrouble } from '../../sandbox/trouble'
import { expect, test } from '../support/fixtures'
import { dialog } from '../support/locators'
import { tool } from '../support/mapPage'
import { resultUnknown } from '../support/resultUnknown'
import { dock, enterModule, press, said } from '../support/reviewSteps'

test('a sample that was sent twice keeps its values when another one changes, and goes when it is deleted', async ({
  page,
}) => {
  await enterModule(page, 'guanzhudian', '管网运行图')
  await tool(page, '关注').click()
  await press(dock(page).getByRole('row', { name: '泰城路合流管接入点' }), '查看详情')
  await press(dialog(page, '关注点详情'), '录入')
  const sample = dialog(page, '分析点详情')
  const row = dock(page).getByRole('row', { name: '上游检查井' })
  await row.click()
  await sample.getByRole('textbox', { name: 'COD' }).fill('999')
  orderTrouble({ path: '/vrek/analaysisPoint/save', calls: 1, status: 504 })
  await press(sample, '确认')
  await resultUnknown(page)
  await press(sample, '确认')
  await said(page, '修改分析点成功')

  await row.click()
  await sample.getByRole('textbox', { name: '流量' }).fill('77')
  await press(sample, '确认')
  await expect(row).toContainText('流量：77m³/h')
  expect(JSON.parse(focusPoints.value[0]!.samples[1]!.itemInfo)).toMatchObject({ COD: '999', waterYield: '77' })

  await row.click()
  await press(sample, '删除')
  orderTrouble({ path: '/vrek/analaysisPoint/delAnalysisPoint', calls: 1, status: 504 })
  await press(page, '确定')
  await resultUnknown(page)
  await press(sample, '删除')
  await press(page, '确定')
  await expect(row).toBeHidden()
})
