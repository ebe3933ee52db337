/*
 * Follows one concern point from the map to its closing: placed, traced, described, sampled,
 * saved, opened again and closed. Control moves between the dock beside the map and the detail
 * dialog, with a sample dialog on top of that. The order matters, because later steps look the
 * point up by the name given earlier and expect the samples entered before.
 */
import { focusPoints } from '../../sandbox/services/concernManage'
import { orderTrouble } from '../../sandbox/trouble'
import { answersSlowly } from '../support/answers'
import { choose } from '../support/controls'
import { expect, test } from '../support/fixtures'
import { tool } from '../support/mapPage'
import { dock, enterModule, moveMapTo, press, said } from '../support/reviewSteps'

test('a concern point is marked, traced, sampled and closed', async ({ page }) => {
  await enterModule(page, 'guanzhudian', '管网运行图')
  await tool(page, '关注').click()
  await dock(page).getByText('泰城路合流管接入点').click()
  await press(dock(page), '新增')
  await expect(page.getByRole('region', { name: '添加关注点' })).toBeVisible()
  await moveMapTo(page, { x: 42700, y: 30100 })
  // There is no pipe near this place, so adding is refused and the marking goes on.
  await press(dock(page), '新增')
  await said(page, '该点附近没有管线')
  // The trace of a place that was marked by mistake is not waited for.
  orderTrouble({ path: '/vrek/focusPoint/flowConnectAnalysisBF', calls: 1, status: 0 })
  await press(dock(page), '新增')
  await moveMapTo(page, { x: 42865, y: 30184 }, 11)
  await press(dock(page), '新增')
  await press(page, '编辑详情')

  const detail = page.getByRole('dialog', { name: '关注点详情' })
  // The trouble above was ordered for one trace call, so this table has to come from the second
  // place.
  await expect(detail.getByRole('table', { name: '追溯范围' })).toContainText('甲单元')
  // Saving without a name is refused and the dialog stays open, so the missing fields can be
  // filled in next.
  await press(detail, '保存')
  await said(page, '名称不能为空')
  await detail.getByRole('textbox', { name: '名称' }).fill('六号井下游')
  await choose(detail, '状态', '可疑')
  await press(detail, '录入')
  const sample = page.getByRole('dialog', { name: '分析点详情' })
  await press(page, '新增本地址')
  await sample.getByRole('textbox', { name: 'COD' }).fill('210')
  await press(sample, '确认')
  await press(page, '再次抽样 +')
  // The second sample has the same name and day as the first, so it is refused. Cancelling it
  // leaves the first one, whose COD of 210 is checked after saving.
  await press(sample, '确认')
  await said(page, '录入失败，当天已存在同名的水质分析点')
  await press(sample, '取消')
  await press(page, '暂存')
  await press(detail, '保存')
  await said(page, '保存关注点成功')

  // Looks the point up by its row in the dock. It is used after each of the two saves, so both
  // times the detail is opened anew.
  const openDetail = () => press(dock(page).getByRole('row', { name: '六号井下游' }), '查看详情')
  await openDetail()
  await expect(detail).toContainText('COD：210mg/L')
  await expect(detail.getByRole('img', { name: '监测点液位' })).toBeVisible()
  await expect(detail.getByRole('button', { name: '后一天' })).toBeDisabled()
  await press(detail, '前一天')
  await press(detail, '录入')
  await press(dock(page), '新增')
  await sample.getByRole('textbox', { name: '分析点名称' }).fill('上游井')
  await press(sample, '确认')
  await said(page, '新增分析点成功')
  // Reads the sandbox's own data: the sample at the point itself has the code +, and the one added
  // upstream has A.
  expect(focusPoints.value[0]!.samples.map(({ codeNo }) => codeNo)).toEqual(['+', 'A'])
  await press(page, '暂存')
  await choose(detail, '状态', '关闭')
  // Slowed down before saving, so the row and the reopened detail have to be right even when this
  // answer comes late.
  await answersSlowly(page, /getFocusPointById/)
  await press(detail, '保存')

  await expect(dock(page).getByRole('row', { name: '六号井下游' })).toContainText('关闭')
  await openDetail()
  await expect(detail.getByRole('textbox', { name: '工作情况' })).toHaveValue(/状态修改为关闭：/)
  // A closed point can still be read, but no button whose name begins with one of these words may
  // be left.
  await expect(detail.getByRole('button', { name: /^(保存|录入|再次抽样)/ })).toHaveCount(0)
})
