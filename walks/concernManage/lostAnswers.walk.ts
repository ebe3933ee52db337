/*
 * Drives the concern points on the map through requests whose answer is lost or comes back as a
 * 504, and compares what the page says with what the sandbox holds in focusPoints. Trouble is
 * ordered just before the press that is to run into it; the page then reports an unknown result,
 * and the same press is repeated. Emptying troubles.value ends what is left of an order. The
 * stored values then show whether the repeat wrote anything twice.
 */
import { focusPoints } from '../../sandbox/services/concernManage'
import { orderTrouble, troubles } from '../../sandbox/trouble'
import { choose } from '../support/controls'
import { expect, test } from '../support/fixtures'
import { dialog } from '../support/locators'
import { tool } from '../support/mapPage'
import { resultUnknown } from '../support/resultUnknown'
import { dock, enterModule, moveMapTo, press, said } from '../support/reviewSteps'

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
  // One call is troubled, so the first 确认 ends in an unknown result and the second gets through
  // with the same form.
  orderTrouble({ path: '/vrek/analaysisPoint/save', calls: 1, status: 504 })
  await press(sample, '确认')
  await resultUnknown(page)
  await press(sample, '确认')
  await said(page, '修改分析点成功')

  await row.click()
  await sample.getByRole('textbox', { name: '流量' }).fill('77')
  await press(sample, '确认')
  // This check waits for the page, whereas the one on focusPoints reads once; without it the store
  // could be read before the second save is in.
  await expect(row).toContainText('流量：77m³/h')
  expect(JSON.parse(focusPoints.value[0]!.samples[1]!.itemInfo)).toMatchObject({ COD: '999', waterYield: '77' })

  await row.click()
  await press(sample, '删除')
  // The order stands between 删除 and 确定 because the request goes out on the confirmation. Both are
  // pressed again afterwards.
  orderTrouble({ path: '/vrek/analaysisPoint/delAnalysisPoint', calls: 1, status: 504 })
  await press(page, '确定')
  await resultUnknown(page)
  await press(sample, '删除')
  await press(page, '确定')
  await expect(row).toBeHidden()
})

test('a new concern point and its sample are stored once, though nobody could tell at first', async ({ page }) => {
  await enterModule(page, 'guanzhudian', '管网运行图')
  await tool(page, '关注').click()
  await press(dock(page), '新增')
  await expect(page.getByRole('region', { name: '添加关注点' })).toBeVisible()
  await moveMapTo(page, { x: 42865, y: 30184 }, 11)
  await press(dock(page), '新增')
  await press(page, '编辑详情')
  const detail = page.getByRole('dialog', { name: '关注点详情' })
  await detail.getByRole('textbox', { name: '名称' }).fill('六号井下游')
  await choose(detail, '状态', '可疑')
  const before = focusPoints.value.length
  orderTrouble({ path: '/vrek/focusPoint/save', calls: 1, lost: true })
  // With the list failing too, the page cannot look up whether the lost save arrived. The hundred
  // calls are more than it uses up, so they have to be cleared before the second try.
  orderTrouble({ path: '/vrek/focusPoint/list', calls: 100, status: 504 })
  await press(detail, '保存')
  await resultUnknown(page)
  troubles.value = []
  await press(detail, '保存')
  await said(page, '保存关注点成功')
  expect(focusPoints.value.length).toBe(before + 1)

  await press(dock(page).getByRole('row', { name: '六号井下游' }), '查看详情')
  await press(detail, '录入')
  await press(page, '新增本地址')
  const sample = page.getByRole('dialog', { name: '分析点详情' })
  await sample.getByRole('textbox', { name: 'COD' }).fill('210')
  orderTrouble({ path: '/vrek/analaysisPoint/save', calls: 1, lost: true })
  // The point can be read before the sample is sent, and no more after that.
  const unread = { path: '/vrek/focusPoint/getFocusPointById', calls: 100, status: 504 }
  // The comma runs orderTrouble first and then returns the promise of continue(). With times: 1
  // the second 确认 does not order the trouble again after it has been cleared.
  await page.route('**/analaysisPoint/save*', (route) => (orderTrouble(unread), route.continue()), { times: 1 })
  await press(sample, '确认')
  await resultUnknown(page)
  troubles.value = []
  await press(sample, '确认')
  await said(page, '录入失败，当天已存在同名的水质分析点')
  expect(focusPoints.value[0]!.samples).toHaveLength(1)
})

test('notes are written on behind those of a colleague, and once, though an answer was lost', async ({ page }) => {
  const [point] = focusPoints.value
  const remark = () => JSON.parse(point!.workInfo!).remark
  const first = remark()
  // The server need not repeat what the list tells of a point, or sends null for it, nor what it has told before.
  let isTold = false
  await page.route('**/getFocusPointById*', async (route) => {
    const response = await route.fetch()
    const json = await response.json()
    const { x, y, fpName, stateText, workInfo } = json.data.focusPoint
    // Spreading false adds nothing, so id and flPointUsid are absent at first and null once isTold
    // is set. The save must carry the values from the list in both cases.
    json.data.focusPoint = { x, y, fpName, stateText, workInfo, ...(isTold && { id: null, flPointUsid: null }) }
    if (isTold) delete json.data.flowAreaList
    await route.fulfill({ response, json })
  })
  await enterModule(page, 'guanzhudian', '管网运行图')
  await tool(page, '关注').click()
  const open = () => press(dock(page).getByRole('row', { name: point!.fpName }), '查看详情')
  await open()
  const detail = dialog(page, '关注点详情')
  const notes = detail.getByRole('textbox', { name: '工作情况' })
  await expect(notes).toHaveValue(first)
  // This writes to the store behind the page's back, so it must come after the notes have loaded:
  // the page then knows the old text alone.
  point!.workInfo = JSON.stringify({ remark: `${first}\n已取样两次` })
  await notes.fill(`${first}\n已取样`)
  orderTrouble({ path: '/vrek/focusPoint/save', calls: 1, lost: true })
  await press(detail, '保存')
  await resultUnknown(page)
  await notes.fill(`${first}\n已取样，待化验`)
  isTold = true
  const request = page.waitForRequest(/focusPoint\/save/)
  await press(detail, '保存')
  await said(page, '保存关注点成功')
  // The user's 已取样 from the lost save gives way to 已取样，待化验, while the colleague's 已取样两次, which
  // begins with the same characters, stays.
  expect(remark()).toBe(`${first}\n已取样两次\n已取样，待化验`)
  const sent = new URLSearchParams((await request).postData()!)
  expect([sent.get('id'), sent.get('flPointUsid')]).toEqual([String(point!.id), point!.flPointUsid])
  expect(sent.get('flowAreaList')).toContain('甲单元')

  // A sample has the point read anew, and the state is noted behind what is there by then.
  await open()
  await expect(notes).toHaveValue(remark())
  const second = `${remark()}\n已联系街道`
  point!.workInfo = JSON.stringify({ remark: second })
  await press(detail, '录入')
  await dock(page).getByRole('row', { name: '上游检查井' }).click()
  await press(dialog(page, '分析点详情'), '取消')
  await press(page, '暂存')
  await choose(detail, '状态', '已处理')
  await press(detail, '保存')
  await expect.poll(() => point!.stateText).toBe('已处理')
  // Cuts the time off the end, as it differs from run to run: 已处理：08:05 becomes 已处理.
  expect(remark().replace(/：[\d :-]+$/, '')).toBe(`${second}\n状态修改为已处理`)
})
