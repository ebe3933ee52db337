/*
 * Drives the sandbox's map page and judges it from outside, by the status text over the map and by
 * counting pixels of a legend colour in a screenshot. Three of the tests start through openMap,
 * which pins the place and level that they go on from. The last one loads the page itself, because
 * the ground has to fail before the map asks for it. Counts are polled where the picture has yet
 * to catch up with a tap, and those taken once serve as a measure for later ones.
 */
import type { Page } from '@playwright/test'
import { accounts } from '../../sandbox/accounts'
import { addLine } from '../../sandbox/city/edits'
import { startSession } from '../../sandbox/sessions'
import { unitColours, waterColours } from '../../src/map/legend/planSymbols'
import { expect, test } from '../support/fixtures'

const map = (page: Page) => page.getByRole('tabpanel')
const place = (page: Page) => map(page).getByRole('status')
const press = (page: Page, name: string) => map(page).getByRole('button', { name, exact: true }).tap()

/** Everything that the map shows has come. */
const complete = (page: Page, timeout?: number) =>
  expect(map(page).locator('[aria-busy]').first()).toHaveAttribute('aria-busy', 'false', { timeout })

async function openMap(page: Page) {
  // The session goes along in the address, so no sign-in screen has to be walked through first.
  await page.goto(`/sandbox/map/index.html?token=${startSession(accounts.value[0]!)}`)
  await complete(page, 15_000)
  await expect(place(page)).toHaveText('11 级 · 42795, 30184')
}

/** How many pixels of the map have just this colour, once nothing is on its way any more. */
async function pixels(page: Page, colour: string) {
  await complete(page)
  const picture = (await map(page).screenshot()).toString('base64')
  // Arguments of evaluate are serialised, so the picture travels as base64 text. The browser
  // decodes it, and just the count comes back.
  return page.evaluate(
    async ([png, hex]) => {
      const image = await createImageBitmap(await (await fetch(`data:image/png;base64,${png}`)).blob())
      const pen = new OffscreenCanvas(image.width, image.height).getContext('2d')!
      pen.drawImage(image, 0, 0)
      const { data } = pen.getImageData(0, 0, image.width, image.height)
      // Needs the form #rrggbb: '#ff8000' becomes 16744448, which is also 255 * 65536 + 128 * 256
      // + 0.
      const wanted = Number.parseInt(hex!.slice(1), 16)
      let count = 0
      // Four bytes make a pixel, and the fourth, its opacity, is left out. A soft edge blended
      // with the ground misses the exact match and does not count.
      for (let at = 0; at < data.length; at += 4) {
        if (data[at]! * 65536 + data[at + 1]! * 256 + data[at + 2]! === wanted) count++
      }
      return count
    },
    [picture, colour],
  )
}

test('the picture follows what is ticked, filtered and edited', async ({ page }) => {
  test.slow()
  await openMap(page)
  const { 雨水: rain, 污水: sewage, 雨污合流: mixed } = waterColours
  const seen = (colour: string) => expect.poll(() => pixels(page, colour))
  for (const colour of [rain, sewage, mixed]) await seen(colour).toBeGreaterThan(300)
  await seen(unitColours.住宅).toBe(0)

  const sheet = page.getByRole('dialog', { name: '地图' })
  const layer = (name: string) => sheet.getByRole('checkbox', { name, exact: true })
  await test.step('a type of pipe, a folder, another layer', async () => {
    await press(page, '地图')
    await sheet.getByRole('button', { name: '管网运行图的图层' }).tap()
    await layer('运行库-雨水管').tap()
    await layer('排水单元').tap()
    // One type of pipe is off now, so the box above it is neither ticked nor empty. Tapping that
    // box further down brings the rain pipes back.
    await expect(layer('管网运行图')).toBeChecked({ indeterminate: true })
    await sheet.getByRole('button', { name: '关闭' }).tap()
    await seen(rain).toBe(0)
    await seen(sewage).toBeGreaterThan(300)
    await seen(unitColours.住宅).toBeGreaterThan(0)

    await press(page, '地图')
    await layer('管网运行图').tap()
    await layer('排水单元').tap()
    await sheet.getByRole('button', { name: '关闭' }).tap()
    await seen(rain).toBeGreaterThan(300)
    await seen(unitColours.住宅).toBe(0)
  })

  await test.step('only the main pipes', async () => {
    const all = await pixels(page, mixed)
    await press(page, '主干管')
    await seen(mixed).toBeLessThan(all / 2)
    await press(page, '主干管')
    // The very same count is asked for, so the map must not move between the two presses.
    await seen(mixed).toBe(all)
  })

  await test.step('a pipe that somebody has added, where the map stands', async () => {
    const before = await pixels(page, sewage)
    const pipe = { tableName: 'PS_PIPE_ZY', schame: 'default' as const, request: { sort: '污水', d_s: '800' } }
    // The page knows nothing of this new pipe until the refresh, which must leave the map where it
    // stands.
    addLine(accounts.value[0]!, pipe, { from: 'S1', to: 'I1' })
    await press(page, '刷新')
    await seen(sewage).toBeGreaterThan(before + 300)
    await expect(place(page)).toHaveText('11 级 · 42795, 30184')
  })
})

test('an area and a length are drawn by taps', async ({ page }) => {
  await openMap(page)
  /** The last one twice. */
  const taps = async (...spots: [number, number][]) => {
    // Four corners take five taps here: the repeated one ends the drawing and must not count as a
    // fifth corner.
    for (const [x, y] of [...spots, spots.at(-1)!]) await page.touchscreen.tap(x, y)
  }
  await press(page, '范围')
  await taps([60, 240], [200, 240], [200, 330], [60, 330])
  await expect(place(page)).toHaveText('范围：4 个角')
  await press(page, '测距')
  await taps([60, 500], [160, 500], [160, 600])
  // 200 pixels at the eleventh level.
  await expect(place(page)).toHaveText(/^长度：119\.\d\d米$/)
})

test('two maps live side by side, and each is found where it was left', async ({ page }) => {
  await openMap(page)
  // The comma is the full-width one of a Chinese keyboard, which the field has to accept too.
  await page.getByLabel('坐标').fill('42940，30154')
  await press(page, '查询')
  await expect(place(page)).toHaveText('12 级 · 42940, 30154')
  await press(page, '换成影像图')

  await page.getByRole('tab', { name: '地图二' }).tap()
  await expect(place(page)).toHaveText('11 级 · 42795, 30184')
  // The button names the ground it would change to. The old name shows that the first map's change
  // has not reached the second.
  await expect(map(page).getByRole('button', { name: '换成影像图' })).toBeVisible()

  await page.getByRole('tab', { name: '地图一' }).tap()
  await expect(place(page)).toHaveText('12 级 · 42940, 30154')
  await expect(map(page).getByRole('button', { name: '换成广州地形图' })).toBeVisible()
  await expect.poll(() => pixels(page, waterColours.污水)).toBeGreaterThan(300)
})

test('ground that did not come is there once the network is back, though nobody moves the map', async ({ page }) => {
  const tiles = /MapServer\/tile/
  await page.route(tiles, (route) => route.fulfill({ status: 503 }))
  await page.goto(`/sandbox/map/index.html?token=${startSession(accounts.value[0]!)}`)
  await complete(page, 15_000)
  await page.unroute(tiles)
  // Listening starts before the clock jumps, or the answer could slip by unnoticed.
  const ground = page.waitForResponse((response) => tiles.test(response.url()) && response.ok())
  await page.clock.fastForward(5000)
  await ground
})
