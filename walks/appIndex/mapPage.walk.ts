/*
 * Checks what the map page shows for different modules and users, and how it behaves when the map
 * is late, fails or is opened from elsewhere. Modules are opened from the start screen and left
 * with the back button, so a walk can visit several in a row. Where the map itself matters, its
 * position is read through `centre`, which has no value until there is a map. Troubles are ordered
 * on the `projects` request before a module is opened, because the map waits for it.
 */
import type { Page } from '@playwright/test'
import { readArea } from '../../sandbox/city/shapes'
import { doubts } from '../../sandbox/services/appIndex/dataCheck'
import { orderTrouble } from '../../sandbox/trouble'
import { expect, test } from '../support/fixtures'
import { title } from '../support/locators'
import { openModule, tool, placeInView } from '../support/mapPage'
import { backToSignIn, enter, signIn } from '../support/signIn'

// Otherwise the page asks at its start whether to go where the phone is.
test.beforeEach(({ phone }) => phone.answers({ position: { answer: 'silent' } }))

const mapTools = (page: Page) => page.getByRole('toolbar', { name: '地图工具' }).getByRole('button')
const moduleTools = (page: Page) => page.getByRole('toolbar', { name: '业务工具' }).getByRole('button')
const back = (page: Page) => page.getByRole('button', { name: '返回' })

/** The first map takes its time on a busy machine. */
const patiently = { timeout: 20_000 }

/**
 * The order counts: `toHaveText` with a list compares text by text and also expects the same
 * number of buttons.
 */
const reading = ['追溯', '笔记', '地图', '定位', '核查', '关注']
const editing = ['修改', '新增', '关联', '删除', ...reading]
const standard = ['地图', '定位', '核查', '关注']

test('module after module shows its own title, tools and layers', async ({ page }) => {
  test.slow()
  await signIn(page, 'chenjing')
  // The tile and the title may differ, as with 管网接收, which opens under the title 管网标准库. Without
  // `own` a module must show no tools of its own.
  const visits = [
    { entry: '管网标准库', title: '管网标准库', tools: ['查询', ...standard], layer: '标准库管网' },
    {
      entry: '监测检测',
      title: '监测检测',
      tools: ['查询', '地图', '定位', '核查', '设备', '关注'],
      layer: '运行监测',
    },
    { entry: '管网运行图', title: '管网运行图', tools: editing, own: ['核查工单'], layer: '管网运行图' },
    { entry: '管网接收', title: '管网标准库', tools: ['接收', ...standard], layer: '接收管线' },
    {
      entry: '排水管理',
      title: '排水单元核查',
      layer: '排水单元',
      tools: editing.filter((name) => !['核查', '关注'].includes(name)),
      own: ['备案列表', '监管列表', '排水户'],
    },
    { entry: '地陷风险', title: '地陷风险专题', tools: ['查询', ...reading], own: ['地陷风险'], layer: '管网运行图' },
    { entry: '工地监管', title: '工地监管', tools: editing, own: ['工地监管'], layer: '工地监管' },
  ]
  for (const { entry, title: name, tools, own = [], layer } of visits) {
    await openModule(page, entry)
    await expect(title(page, name)).toBeVisible()
    await expect(mapTools(page)).toHaveText(tools)
    // A number behind it tells how much waits there.
    const labels = moduleTools(page).evaluateAll((buttons) => buttons.map((button) => button.ariaLabel?.split(' ')[0]))
    // The label is cut at its first space, so "核查工单 3" counts as "核查工单". The labels are read once,
    // without waiting, which is why the title and the map tools are checked first.
    expect(await labels).toEqual(own)
    await expect(tool(page, '地图')).toBeEnabled(patiently)
    await tool(page, '地图').click()
    await expect(page.getByRole('checkbox', { name: layer, exact: true })).toBeChecked()
    await page.getByRole('button', { name: '关闭' }).click()
    // Back to the start screen, where the next round looks for its tile.
    await back(page).click()
  }
})

const projects = '/tolmar/project/getUserProjects'

test('a map that could not be loaded says so, and is there at the next visit', async ({ page }) => {
  await signIn(page, 'chenjing')
  // One call fails, so the next module is free to load the map again.
  orderTrouble({ path: projects, calls: 1, msg: '专题服务维护中' })
  await openModule(page, '管网运行图')
  await expect(page.getByText('专题服务维护中')).toBeVisible()
  // A tool that needs the map must not be usable without one.
  await expect(tool(page, '定位')).toBeDisabled()

  await back(page).click()
  await openModule(page, '监测检测')
  await expect(title(page, '监测检测')).toBeVisible()
  await expect(tool(page, '设备')).toBeEnabled(patiently)
  // The message of the failed visit must not follow the user into the next module.
  await expect(page.getByText('专题服务维护中')).toBeHidden()
})

/**
 * The first number of the place in view, its x. Before the map is there the result is undefined,
 * so it can be polled from the start.
 */
const centre = async (page: Page) => (await placeInView(page))?.[0]

test('the page opens with the area that another screen sends it to', async ({ page }) => {
  await signIn(page, 'chenjing')
  // No tile leads there.
  await page.evaluate(() => void (location.hash = '#/appReviewLog'))
  const [doubt] = doubts.value
  await page.getByRole('button', { name: `查看${doubt!.orderNo}` }).click()
  await page.getByRole('button', { name: '定位' }).click()
  await expect(title(page, '管网运行图')).toBeVisible()
  // The map goes to the middle of the doubt's area. The value is rounded because the two are
  // compared exactly.
  await expect.poll(() => centre(page), patiently).toBe(Math.round(readArea(doubt!.wkt!)!.extent.center.x))
})

test('a record that comes while the map is loading is shown on it', async ({ page }) => {
  await signIn(page, 'chenjing')
  orderTrouble({ path: projects, calls: 1, delay: 1000 })
  await openModule(page, '管网运行图')
  await expect(title(page, '管网运行图')).toBeVisible()
  // Makes sure that the record really comes before the map. Otherwise the walk would pass without
  // testing the wait.
  expect(await centre(page)).toBeUndefined()
  // In the point x comes first, so 40320 is what the centre must reach.
  await page.evaluate(() => window.eventHelper.emit('go-map', { type: 'yxtrz', wkt: 'POINT (40320 30196)' }))
  await expect.poll(() => centre(page), patiently).toBeCloseTo(40320)
})

test('who works for another company sees the standard library, and nothing of the user before', async ({ page }) => {
  test.slow()
  await signIn(page, 'chenjing')
  await openModule(page, '管网运行图')
  // The first user's editing tools must have been there, or their absence later would prove
  // nothing.
  await expect(tool(page, '修改')).toBeEnabled(patiently)
  await back(page).click()
  await backToSignIn(page)

  await enter(page, 'jianli')
  await openModule(page, '管网标准库')
  await expect(tool(page, '定位')).toBeEnabled(patiently)
  // A list of one: any tool left over from the user before would fail here.
  await expect(mapTools(page)).toHaveText(['定位'])
  // The only function of all: there is nothing to go back to.
  await expect(back(page)).toBeHidden()
})

test('the screens inside the page come and go with their mode', async ({ page }) => {
  await signIn(page, 'chenjing')
  await openModule(page, '排水管理')
  const households = tool(page, '户')
  await expect(households).toBeEnabled(patiently)
  await households.click()
  await expect(page).toHaveURL(/sewerageList$/)
  await expect(page.getByRole('region', { name: '排水户列表' })).toBeVisible()
  // Going back in the browser has to close the list and release its tool as well, not just change
  // the address.
  await page.goBack()
  await expect(page.getByRole('region', { name: '排水户列表' })).toBeHidden()
  await expect(households).toHaveAttribute('aria-pressed', 'false')
  await households.click()
  await expect(page.getByRole('region', { name: '排水户列表' })).toBeVisible()
  // Pressing the active tool is the other way out, and it must lead back to the page's own
  // address.
  await households.click()
  await expect(page).toHaveURL(/appIndex$/)
  await back(page).click()

  await openModule(page, '井盖维修')
  // This module opens its inner screen at once, so a step back leads to the map with the tool
  // released, not to the start screen.
  await expect(page).toHaveURL(/wellLidMaintain$/, patiently)
  await page.goBack()
  const covers = tool(page, '井盖')
  await expect(covers).toHaveAttribute('aria-pressed', 'false')
  await covers.click()
  await expect(page).toHaveURL(/wellLidMaintain$/)
  await page.goBack()
  await back(page).click()
  await expect(page.getByRole('button', { name: '井盖维修', exact: true })).toBeVisible()
})
