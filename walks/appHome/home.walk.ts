/*
 * Walks through the home screen: which tiles an account gets, where they lead, how often the menu
 * is fetched and what shows when it fails or is empty. The tests change accounts or order failures
 * in the sandbox first, then sign in and read the tiles through one set of locators. The expected
 * tiles come from the app's own menu table or from the lists of grants. Request counts are taken
 * in the page, tap logs in the sandbox.
 */
import type { Locator, Page } from '@playwright/test'
import { findAccount } from '../../sandbox/accounts'
import { readAll } from '../../sandbox/services/appHome/messages'
import { systemLog } from '../../sandbox/services/signin/start'
import { orderTrouble } from '../../sandbox/trouble'
import { menuTable } from '../../src/areas/appHome/menuTable'
import { expect, test } from '../support/fixtures'
import { backToSignIn, enter, signIn, submit } from '../support/signIn'

const menuPath = '/tolmar/sysUser/getUserMenuByRootNodeClassify'
const grid = (page: Page) => page.getByRole('navigation', { name: '功能' })
const tiles = (page: Page) => grid(page).getByRole('listitem')
/**
 * The exact match keeps a name from also finding a tile whose longer name contains it.
 */
const tile = (page: Page, name: string) => grid(page).getByRole('button', { name, exact: true })

/**
 * Order matters here: the lists are compared with the tiles one by one, so the themes entry has to
 * come last.
 */
const everything = [...menuTable.map(({ text }) => text), '专题工作']
const granted: Record<string, string[]> = {
  chenjing: everything,
  liwei: [
    '管网标准库',
    '管网运行图',
    '监测检测',
    '监测设备工单',
    '安全生产',
    '排水管理',
    '井盖维修',
    '管网巡查',
    '专题工作',
  ],
  waibao: ['安全生产', '清疏管理'],
  ruomima: ['管网标准库', '安全生产'],
  wuhaoma: ['管网标准库', '设备列表'],
  dakazuzhang: ['监测检测', '设备列表', '污水系统监测', '打卡日志'],
}
for (const [loginName, entries] of Object.entries(granted)) {
  test(`${loginName} sees what was granted, and nothing else`, async ({ page }) => {
    await signIn(page, loginName)
    // With an array the number and the order of tiles count too, so one tile too many fails as
    // well.
    await expect(tiles(page)).toHaveText(entries)
  })
}

/**
 * Waits for the grid to go before it looks for the new screen, then goes back until the grid is
 * there again. It has to start from the home screen, where the button can be seen.
 */
async function openAndReturn(page: Page, button: Locator) {
  await button.click()
  await expect(grid(page)).toBeHidden()
  // The command map has a search field in place of a title.
  const commandMap = page.getByRole('application', { name: '应急地图' })
  // A screen passes with either a level-one heading or the map, and its name must hold at least
  // one visible character. Taking the first match avoids the error Playwright raises when both are
  // present.
  await expect(page.getByRole('heading', { level: 1 }).or(commandMap).first()).toHaveAccessibleName(/\S/)
  // Some modules of the map begin on a screen inside the map page.
  do {
    await page.goBack()
    // A step that only closes a panel shows the home's address for a moment, until the app takes it back.
    await expect.poll(async () => !page.url().endsWith('#/appHome') || (await grid(page).isVisible())).toBe(true)
  } while (!(await grid(page).isVisible()))
}

test('every tile leads to its screen, and back', async ({ page, phone }) => {
  test.slow()
  // The map would ask whether to go where the phone is, and the way back would answer that.
  await phone.answers({ position: { answer: 'silent' } })
  readAll(findAccount('chenjing')!)
  await signIn(page, 'chenjing')
  const briefing = page.getByRole('dialog', { name: '安全交底' })
  const briefedFirst = ['管网巡查', '清疏养护']
  // The one opens other tiles, the other a screen inside the map, from which the way leads over the map.
  const others = ['专题工作', '井盖维修']
  // Neither group goes through the plain round trip, so neither may turn up in the log that is
  // compared below.
  const opened = everything.filter((text) => !others.includes(text) && !briefedFirst.includes(text))
  for (const text of briefedFirst) {
    await tile(page, text).click()
    await briefing.getByRole('button', { name: '取消' }).click()
    await expect(briefing).toBeHidden()
  }
  for (const text of opened) await openAndReturn(page, tile(page, text))

  const taps = () => systemLog.value.filter(({ type }) => type === '3').reverse()
  // The log is filtered into a new array before it is reversed, so the sandbox's own order stays
  // as it is. Reversed, the taps run in the order of opening, and a cancelled briefing must not
  // have added one.
  await expect.poll(() => taps().map(({ funName }) => funName)).toEqual(opened)
  expect(taps()[0]).toMatchObject({ loginName: 'chenjing', clientVersion: expect.stringMatching(/^Android-\d/) })
})

test('who comes back from a theme finds the themes again', async ({ page }) => {
  await signIn(page, 'chenjing')
  await tile(page, '专题工作').click()
  await expect(tiles(page)).toHaveText(['地陷风险', '问题点复核', '工地监管', '排水咨询', '排口问题管理'])
  await tile(page, '工地监管').click()
  await expect(page).toHaveURL(/#\/appIndex$/)
  await page.goBack()
  // Five again, as before the theme was opened: one step back leads to the themes and not past
  // them to the full menu.
  await expect(tiles(page)).toHaveCount(5)
  // The back key does what the button does.
  await page.goBack()
  await expect(tiles(page)).toHaveText(everything)
  await tile(page, '专题工作').click()
  await tile(page, '返回').click()
  await expect(tiles(page)).toHaveText(everything)
})

/** Counts how often the app asks for the menu. */
function countMenus(page: Page) {
  let count = 0
  // A matching address adds 1 and another adds 0. The listener hears nothing from before it was
  // set, so it has to be in place before the sign-in.
  page.on('request', (request) => (count += Number(request.url().includes(menuPath))))
  return () => count
}

test('each sign-in asks for the menu once, whoever comes', async ({ page }) => {
  const asked = countMenus(page)
  await signIn(page, 'liwei')
  await expect(tiles(page)).toHaveText(granted.liwei!)
  // The tiles are awaited first; this check does not wait and would otherwise read the count too
  // early.
  expect(asked()).toBe(1)

  await backToSignIn(page)
  // The grant changes between two sign-ins of the same account, so tiles kept from the first one
  // would show up as a mismatch.
  findAccount('liwei')!.menus = ['gwdt']
  await submit(page, 'liwei')
  await expect(tiles(page)).toHaveText(['管网标准库'])
  await expect(page.getByRole('button', { name: '同意' })).toBeHidden()
  expect(asked()).toBe(2)

  await backToSignIn(page)
  await enter(page, 'waibao')
  await expect(tiles(page)).toHaveText(granted.waibao!)
  expect(asked()).toBe(3)
})

test('a menu that did not come is asked for again', async ({ page }) => {
  const asked = countMenus(page)
  // Two calls fail: the one at sign-in and the one from the reload button. The third, made on the
  // way back from the help page, brings the tiles.
  orderTrouble({ path: menuPath, calls: 2, msg: '菜单服务维护中' })
  await signIn(page, 'waibao')
  await expect(page.getByText('菜单服务维护中')).toBeVisible()
  await expect(grid(page)).toContainText('功能没有加载成功，请检查网络后重试。')

  await tile(page, '重新加载').click()
  await expect.poll(asked).toBe(2)
  await expect(tile(page, '重新加载')).toBeVisible()

  await openAndReturn(page, page.getByRole('button', { name: '帮助文档' }))
  await expect(tiles(page)).toHaveText(['安全生产', '清疏管理'])
  readAll(findAccount('waibao')!)
  await openAndReturn(page, tile(page, '安全生产'))
  // Still three after another round trip: once the menu is there, coming home does not fetch it
  // again.
  expect(asked()).toBe(3)
})

test('who holds nothing is told so', async ({ page }) => {
  findAccount('waibao')!.menus = []
  await signIn(page, 'waibao')
  await expect(grid(page)).toContainText('当前账号还没有可用的功能')
})

test('on iOS there is safe production alone', async ({ page, phone }) => {
  await phone.answers({ device: { platform: 'iOS' } })
  await signIn(page, 'chenjing')
  await expect(tiles(page)).toHaveText(['安全生产'])
})

test('the notices: the legal one can be read again, the news turn by themselves', async ({ page }) => {
  await signIn(page, 'waibao')
  const news = page.getByRole('region', { name: '快讯' })
  await expect(news).toContainText('本次更新')
  const before = await news.innerText()
  // Moves the page's clock three seconds on and fires the timers due in that time, without a real
  // wait.
  await page.clock.runFor(3000)
  // The earlier text was read as inner text, so it is compared as such. Against the raw text
  // content the two could differ without any turn of the news.
  await expect(news).not.toHaveText(before, { useInnerText: true })

  const agree = page.getByRole('button', { name: '同意' })
  await expect(agree).toBeHidden()
  await page.getByRole('button', { name: '您已接受' }).click()
  await agree.click()
  await expect(agree).toBeHidden()
})
