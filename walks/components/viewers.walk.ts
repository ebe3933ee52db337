/*
 * Opens the picture, PDF and signature viewers from the widgets page and works them with simulated
 * fingers. Paths made by line() go to touch(), which leaves the fingers on the screen and hands
 * back a function to lift them, so a test can measure in the middle of a gesture. swipe() does
 * both at once. The steps inside a test build on each other, as each starts from the zoom, page or
 * signature the last one left.
 */
import type { CDPSession, Locator, Page } from '@playwright/test'
import { makePdf } from '../../sandbox/widgets/samplePdf'
import { expect, test } from '../support/fixtures'

interface Point {
  x: number
  y: number
}

/** Fingers on the screen: each list is where one of them goes, step by step. */
async function touch(page: Page, ...ways: Point[][]) {
  // Playwright's touchscreen can tap but not drag or pinch, so the touches go through the DevTools
  // protocol, which ties these tests to Chromium.
  const screen: CDPSession = await page.context().newCDPSession(page)
  // Each finger keeps its index as its id, so the browser can follow it from one step to the next.
  const at = (step: number) => ways.map((way, id) => ({ ...way[step]!, id }))
  await screen.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: at(0) })
  // The first way sets the number of steps. The others need at least as many points, and points
  // beyond that number are not used.
  for (let step = 1; step < ways[0]!.length; step++) {
    await screen.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: at(step) })
  }
  // An empty list of points lifts all fingers. The function is returned uncalled, so the gesture
  // stays open until the caller ends it.
  const lift = () => screen.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  return lift
}

const line = (from: Point, to: Point, steps = 10): Point[] =>
  Array.from({ length: steps + 1 }, (_, step) => ({
    x: from.x + ((to.x - from.x) * step) / steps,
    y: from.y + ((to.y - from.y) * step) / steps,
  }))

/**
 * The inner await gives the lift function, and the last pair of brackets calls it.
 */
const swipe = async (page: Page, from: Point, to: Point) => (await touch(page, line(from, to)))()

const open = async (page: Page, sample: string) => {
  await page.goto('/sandbox/widgets/index.html')
  await page.getByRole('button', { name: sample, exact: true }).tap()
}

const preview = (page: Page) => page.getByRole('dialog', { name: '图片预览' })
const box = async (locator: Locator) => (await locator.boundingBox())!

test('pictures are leafed through without end, enlarged with two fingers, and closed by the back key', async ({
  page,
  phone,
}) => {
  await open(page, '三张图片')
  const picture = (number: number) => preview(page).getByRole('img', { name: `第${number}张图片` })
  await expect(preview(page)).toContainText('1/3')
  await expect(picture(1)).toBeInViewport({ ratio: 1 })

  // A swipe to the right on the first picture leads to the last one, and the next button leads
  // from there back to the first.
  await swipe(page, { x: 80, y: 400 }, { x: 300, y: 400 })
  await expect(preview(page)).toContainText('3/3')
  await preview(page).getByRole('button', { name: '下一张' }).tap()
  await expect(preview(page)).toContainText('1/3')
  await expect(picture(1)).toBeInViewport({ ratio: 1 })
  const first = await box(picture(1))
  expect(first).toMatchObject({ x: 0, width: 375 })

  await test.step('two fingers keep the point between them', async () => {
    // The fingers start 100 pixels apart and end 200 apart, both times around x = 110, so the
    // picture doubles from 375 to 750. The point at 110 stays where it is, which puts the left
    // edge at 110 - 2 × 110 = -110.
    const lift = await touch(
      page,
      line({ x: 60, y: 406 }, { x: 10, y: 406 }),
      line({ x: 160, y: 406 }, { x: 210, y: 406 }),
    )
    // Measured while the fingers are still down, before letting go can change anything.
    const { x, y, width, height } = await box(picture(1))
    expect(width).toBeCloseTo(750, 0)
    expect(x).toBeCloseTo(-110, 0)
    expect(y + height / 2).toBeCloseTo(406, 0)
    await lift()
  })
  await test.step('past its edge it springs back', async () => {
    // The left edge starts at -110, and 200 pixels to the right would bring it to 90. Past the
    // screen's edge the picture follows by a third, so it stands at 30 until the finger lifts.
    const lift = await touch(page, line({ x: 50, y: 300 }, { x: 250, y: 300 }))
    expect((await box(picture(1))).x).toBeCloseTo(30, 0)
    await lift()
    await expect.poll(async () => (await box(picture(1))).x).toBe(0)
    await expect(preview(page)).toContainText('1/3')
  })
  await test.step('it never becomes smaller than at first', async () => {
    // The fingers close from 340 pixels to 20, far below the first size. After lifting, the
    // picture has to return to exactly the box measured at the beginning.
    const lift = await touch(
      page,
      line({ x: 10, y: 406 }, { x: 170, y: 406 }),
      line({ x: 350, y: 406 }, { x: 190, y: 406 }),
    )
    await lift()
    await expect.poll(() => box(picture(1))).toEqual(first)
  })

  await test.step('on a short phone a high picture fits too', async () => {
    await page.setViewportSize({ width: 375, height: 560 })
    await preview(page).getByRole('button', { name: '下一张' }).tap()
    // A ratio of 1 asks for the whole picture to be in view, with none of its height cut off.
    await expect(picture(2)).toBeInViewport({ ratio: 1 })
  })

  await phone.happens('backbutton')
  await expect(preview(page)).toBeHidden()
  const main = page.getByRole('main').first()
  // The page is made low enough to overflow. The swipe then shows that the closed viewer no longer
  // holds back scrolling.
  await main.evaluate((element) => (element.style.height = '300px'))
  await swipe(page, { x: 180, y: 280 }, { x: 180, y: 80 })
  await expect.poll(() => main.evaluate((element) => element.scrollTop)).toBeGreaterThan(50)
})

test('a picture that does not come says so, and comes at the next try', async ({ page }) => {
  await open(page, '丢失的图片')
  const failed = preview(page).getByRole('alert')
  await expect(failed).toContainText('图片没有加载成功，请检查网络后重试')
  // From here on the same address answers with a real picture, so the retry succeeds where the
  // first load failed.
  await page.route('**/missing.jpg', (route) => route.fulfill({ path: 'docs/velmora.png' }))
  await failed.getByRole('button', { name: '重新加载' }).tap()
  await expect(preview(page).getByRole('img', { name: '第2张图片' })).toBeInViewport()
  await expect(failed).toBeHidden()
})

/** How many dark dots there are in the upper part of a drawing. */
const inkOf = (canvas: Locator, part: number) =>
  canvas.evaluate((drawing: HTMLCanvasElement, share) => {
    // The part is a share of the height, counted from the top, so 0.18 reads the upper 18% and 1
    // the whole drawing.
    const { data } = drawing.getContext('2d')!.getImageData(0, 0, drawing.width, drawing.height * share)
    // Counts pixels with a low red value that are also fairly opaque. An untouched canvas is
    // transparent black and would count as ink without the second condition.
    return data.filter((light, at) => at % 4 === 0 && light < 100 && data[at + 3]! > 100).length
  }, part)

test('a thick PDF file is read on any page, in Chinese, without all of it in the memory', async ({ page }) => {
  await open(page, '300页的PDF文件')
  const viewer = page.getByRole('dialog', { name: '排水管网巡查手册.pdf' })
  const pdfPage = (number: number) => viewer.getByRole('img', { name: `第${number}页`, exact: true })
  // The line of text, and not what is drawn beneath it.
  expect(await inkOf(pdfPage(1).locator('canvas'), 0.18)).toBeGreaterThan(500)

  const field = viewer.getByRole('textbox', { name: '页码' })
  await field.fill('250')
  await field.press('Enter')
  // Waits until page 250 has been drawn, since a jump can show the empty page first.
  await pdfPage(250).locator('canvas').waitFor()
  await expect(pdfPage(250)).toBeInViewport()
  await viewer.getByRole('button', { name: '下一页' }).tap()
  await expect(field).toHaveValue('251')

  const { width } = await box(pdfPage(251))
  await viewer.getByRole('button', { name: '放大' }).tap()
  await expect.poll(async () => (await box(pdfPage(251))).width).toBeGreaterThan(width)
  await expect(field).toHaveValue('251')
  // After a jump, a step and a zoom, fewer than six of the 300 pages may hold a canvas. This is
  // what keeps the memory small.
  expect(await viewer.locator('canvas').count()).toBeLessThan(6)

  await viewer.getByRole('button', { name: '返回' }).tap()
  await expect(viewer).toBeHidden()
})

test('a PDF file that does not open says why, and can be tried again', async ({ page }) => {
  await open(page, '丢失的PDF文件')
  const failed = page.getByRole('alert')
  const tryAgain = failed.getByRole('button', { name: '重新加载' })
  await expect(failed).toContainText('文件没有打开，请检查网络后重试')
  // The request succeeds now, but its content is no PDF, so the message has to change from the
  // network to the file.
  await page.route('**/missing.pdf', (route) => route.fulfill({ body: '<html>404</html>' }))
  await tryAgain.tap()
  await expect(failed).toContainText('文件已损坏，或不是PDF文件')
  // Playwright asks the route added last first, so this one takes over from the HTML answer.
  await page.route('**/missing.pdf', (route) => route.fulfill({ body: makePdf(['防汛预案']) }))
  await tryAgain.tap()
  await page.getByRole('img', { name: '第1页' }).locator('canvas').waitFor()
})

test('a signature is written, turned with the pad, handed over, and wiped away', async ({ page, phone }) => {
  await open(page, '签名')
  const pad = page.getByRole('dialog', { name: '电子签名' })
  const signature = page.getByRole('img', { name: '签名', exact: true })
  const submit = () => pad.getByRole('button', { name: '提交签名' }).tap()
  // Nothing is written yet and no signature exists, so submitting gives a hint.
  await submit()
  await expect(page.getByText('请先签名')).toBeVisible()

  await swipe(page, { x: 100, y: 300 }, { x: 260, y: 420 })
  const written = () => inkOf(pad.getByRole('img', { name: '签名区' }), 1)
  const before = await written()
  await pad.getByRole('button', { name: '横屏' }).tap()
  await expect(pad.getByRole('button', { name: '竖屏' })).toBeVisible()
  // Turning the pad redraws the strokes, and their dots can differ in number. Half of the earlier
  // ink is enough to show that the writing survived.
  await expect.poll(written).toBeGreaterThan(before / 2)
  await swipe(page, { x: 240, y: 200 }, { x: 240, y: 600 })
  await submit()
  await expect(pad).toBeHidden()
  const { width, height } = await box(signature)
  // The pad was turned sideways before submitting, so the picture has to come out wider than high.
  expect(width).toBeGreaterThan(height)

  await page.getByRole('button', { name: '重新签名' }).tap()
  // Leaving the pad with the back key has to keep the signature handed over before.
  await phone.happens('backbutton')
  await expect(pad).toBeHidden()
  await expect(signature).toBeVisible()

  await page.getByRole('button', { name: '重新签名' }).tap()
  // With a signature already there, submitting the wiped pad removes it, whereas the empty pad at
  // the beginning was refused.
  await pad.getByRole('button', { name: '重写' }).tap()
  await submit()
  await expect(signature).toBeHidden()
})
