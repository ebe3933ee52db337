/*
 * Checks who gets a tap when several parts of the map page could take it: the tool that is on, the
 * drainage unit under the finger or the sign at the user's position. The first walk follows a new
 * point through to the sandbox's edit log, the second lets two tools in turn receive a tap on the
 * user's own place.
 */
import type { Page } from '@playwright/test'
import { edits } from '../../sandbox/city/editLog'
import { button, openMap, panel, tapAt } from '../facility/steps'
import { expect, test } from '../support/fixtures'
import { answer, tab } from '../support/locators'
import { tapMap, tool } from '../support/mapPage'

/**
 * Runs in the page and returns the centre of that moment, so callers poll it while the map moves.
 * The map must be open already.
 */
const centre = (page: Page) => page.evaluate(() => window.mapStore.map!.baseView.center)

test('inside a drainage unit a new point lies where it was tapped', async ({ page, phone }) => {
  await phone.answers({ position: { answer: 'silent' } })
  await openMap(page, 'guanwangyuan', '排水管理')
  const place = { x: 42775, y: 30250 }
  const unit = panel(page, '甲单元')
  // What the list of units is narrowed to makes no difference.
  await tab(page, '已认定').click()
  await expect(panel(page, '备案列表')).not.toContainText('甲单元')
  // Shows that this place opens the unit while no new point is being set; the same place is tapped
  // again below with another outcome.
  await tapAt(page, place)
  await expect(unit).toBeVisible()

  await tool(page, '新增').click()
  await expect(unit).toBeHidden()
  await page.getByRole('radio', { name: '检查井 雨水' }).click()
  await tapMap(page, place)
  await expect.poll(async () => (await centre(page)).y).toBeCloseTo(place.y, 0)
  await expect(page.getByRole('status').filter({ hasText: '天河区' })).toBeVisible()
  await button(page, '提交').click()
  await button(page, '确认').click()
  await expect(page.getByText('提交成功')).toBeVisible()
  const { path, schame } = edits.value.at(-1)!.changes[0]!.after!
  // Zero digits allow a difference below 0.5, so 42774.6 would still pass for 42775.
  expect(path).toEqual([[expect.closeTo(place.x, 0), expect.closeTo(place.y, 0)]])
  expect(schame).toBe('gzgxchartTemp')
})

test('the sign of the user takes no tap from a tool', async ({ page }) => {
  test.slow()
  // A well stands where the phone is.
  const here = { x: 42795, y: 30184 }
  const findOneself = async () => {
    // Moves the map 95 metres west of the phone, so a centre beyond 42750 can only come from
    // locating.
    await page.evaluate(() => window.mapStore.map!.mapEntity.setCenter(42700, 30184))
    await tool(page, '定位').click()
    await expect.poll(async () => (await centre(page)).x).toBeGreaterThan(42750)
  }
  await openMap(page, 'guanwangyuan', '管网运行图')
  await answer(page, '是否跳转到当前位置？', '取消')
  await tool(page, '关联').click()
  await findOneself()
  await tapMap(page, here)
  await expect(page.getByText('已选中 [S4]')).toBeVisible()
  await expect(panel(page, '选择关联设施')).toContainText('可扩大范围或在地图上点击终点')
  await button(page, '取 消').click()

  await tool(page, '笔记').click()
  await findOneself()
  await tapMap(page, here)
  await button(page, '下一步').click()
  await expect(page.getByRole('dialog', { name: '新增标注' })).toBeVisible()
  await expect(panel(page, '附近设施')).toBeHidden()
})
