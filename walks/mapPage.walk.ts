/*
 * Opens modules from the home screen and checks what the map page offers in them: title, toolbars
 * and ticked layers. Two further tests order trouble for the request that the map needs at its
 * start, once as a failure and once as a delay, to see that the page recovers and that nothing
 * sent meanwhile is lost. The last one signs in with an account that may do far less. The locators
 * at the top are shared, and the orders must be placed before a module is opened.
 */
import type { Page } from '@playwright/test'
import { orderTrouble } from '../sandbox/trouble'
import { expect, test } from './fixtures'
import { signIn } from './signIn'

const title = (page: Page, name: string) => page.getByRole('heading', { level: 1, name, exact: true })
const tools = (page: Page) => page.getByRole('toolbar', { name: '地图工具' }).getByRole('button')
const moduleTools = (page: Page) => page.getByRole('toolbar', { name: '业务工具' }).getByRole('button')
const tool = (page: Page, name: string) => tools(page).filter({ hasText: name })
const back = (page: Page) => page.getByRole('button', { name: '返回' })

/** From the home; the themes stand behind a tile of their own. */
async function open(page: Page, entry: string) {
  const tile = page.getByRole('button', { name: entry, exact: true })
  if (!(await tile.isVisible())) await page.getByRole('button', { name: '专题工作' }).click()
  await tile.click()
}

const reading = ['追溯', '笔记', '地图', '定位', '核查', '关注']
/**
 * The order matters in both lists, as they are compared with the toolbar from left to right.
 */
const editing = ['修改', '新增', '关联', '删除', ...reading]

test('module after module shows its own title, tools and layers', async ({ page }) => {
  test.slow()
  await signIn(page, 'chenjing')
  // The entry on the home screen and the title may differ: 管网接收 opens under the title 管网标准库.
  const visits = [
    { entry: '管网标准库', shows: '管网标准库', has: ['查询', '地图', '定位', '核查', '关注'], own: [], ticked: '标准库管网' },
    { entry: '监测检测', shows: '监测检测', has: ['查询', '地图', '定位', '核查', '设备', '关注'], own: [], ticked: '运行监测' },
    { entry: '管网运行图', shows: '管网运行图', has: editing, own: ['核查工单'], ticked: '管网运行图' },
    { entry: '管网接收', shows: '管网标准库', has: ['接收', '地图', '定位', '核查', '关注'], own: [], ticked: '接收管线' },
    {
      entry: '排水管理', shows: '排水单元核查', ticked: '排水单元',
      has: editing.filter((name) => !['核查', '关注'].includes(name)), own: ['备案列表', '监管列表', '排水户'],
    },
    { entry: '地陷风险', shows: '地陷风险专题', has: ['查询', ...reading], own: ['地陷风险'], ticked: '管网运行图' },
    { entry: '工地监管', shows: '工地监管', has: editing, own: ['工地监管'], ticked: '工地监管' },
  ]
  for (const { entry, shows, has, own, ticked } of visits) {
    await open(page, entry)
    await expect(title(page, shows)).toBeVisible()
    // A list demands the same number, order and full text, so a tool too many fails as well as one
    // missing.
    await expect(tools(page)).toHaveText(has)
    // White space may break a label between any two characters: 设备 would be looked for as 设\s*备.
    // An empty list demands that there are no buttons at all.
    await expect(moduleTools(page)).toHaveText(own.map((name) => new RegExp([...name].join('\\s*'))))
    // This tool stays disabled without a map, so its being enabled tells that the map has come.
    await expect(tool(page, '定位')).toBeEnabled()
    await tool(page, '地图').click()
    await expect(page.getByRole('checkbox', { name: ticked, exact: true })).toBeChecked()
    await page.getByRole('button', { name: '关闭' }).click()
    await back(page).click()
  }
})

const projects = '/tolmar/project/getUserProjects'
const loadMap = (page: Page) => page.getByRole('button', { name: '重新加载' })

test('a map that could not be loaded says so, and is there at the next visit', async ({ page }) => {
  await signIn(page, 'chenjing')
  // Just one call fails, so the next visit gets its answer without a reload by hand.
  orderTrouble({ path: projects, calls: 1, msg: '专题服务维护中' })
  await open(page, '管网运行图')
  await expect(page.getByText('专题服务维护中')).toBeVisible()
  await expect(loadMap(page)).toBeVisible()
  await expect(tool(page, '定位')).toBeDisabled()

  await back(page).click()
  await open(page, '监测检测')
  await expect(title(page, '监测检测')).toBeVisible()
  await expect(tool(page, '设备')).toBeEnabled()
  await expect(loadMap(page)).toBeHidden()
})

test('a record that comes while the map is loading is shown on it', async ({ page }) => {
  await signIn(page, 'chenjing')
  orderTrouble({ path: projects, calls: 1, delay: 1000 })
  await open(page, '管网运行图')
  await expect(title(page, '管网运行图')).toBeVisible()
  // Undefined as long as there is no map, which the check below relies on: the record has to
  // arrive before the map does.
  const centre = () => page.evaluate(() => window.mapStore?.map?.baseView.center.x)
  expect(await centre()).toBeUndefined()
  await page.evaluate(() => window.eventHelper.emit('go-map', { type: 'yxtrz', wkt: 'POINT (40320 30196)' }))
  // Close means within 0.005, so the map must have gone to the record's own point.
  await expect.poll(centre).toBeCloseTo(40320)
})

test('who works for another company sees the standard library and what can be done there', async ({ page }) => {
  await signIn(page, 'jianli')
  await open(page, '管网标准库')
  await expect(tool(page, '定位')).toBeEnabled()
  await expect(tools(page)).toHaveText(['定位'])
  // The only function of all: there is nothing to go back to.
  await expect(back(page)).toBeHidden()
})
