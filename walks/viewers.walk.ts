/*
 * Drives the picture preview with real touch input and measures where the picture ends up.
 * Gestures are built from lists of points, one list per finger, which are sent to the browser step
 * by step through a CDP session. The fingers stay down until the returned function is called, so a
 * walk can measure in the middle of a gesture. The steps of the test share one preview, and each
 * starts from the zoom and position the last one left.
 */
import type { CDPSession, Locator, Page } from '@playwright/test'
import { expect, test } from './fixtures'

interface Point {
  x: number
  y: number
}

/** Fingers on the screen: each list is where one of them goes, step by step. */
async function touch(page: Page, ...ways: Point[][]) {
  const screen: CDPSession = await page.context().newCDPSession(page)
  // The index of a way serves as the finger's id, which keeps the fingers apart from one event to
  // the next. The first way sets the number of steps, so the others must be at least as long.
  const at = (step: number) => ways.map((way, id) => ({ ...way[step]!, id }))
  await screen.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: at(0) })
  for (let step = 1; step < ways[0]!.length; step++) {
    await screen.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: at(step) })
  }
  const lift = () => screen.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  return lift
}

const line = (from: Point, to: Point, steps = 10): Point[] =>
  Array.from({ length: steps + 1 }, (_, step) => ({
    x: from.x + ((to.x - from.x) * step) / steps,
    y: from.y + ((to.y - from.y) * step) / steps,
  }))

const swipe = async (page: Page, from: Point, to: Point) => (await touch(page, line(from, to)))()

const open = async (page: Page, sample: string) => {
  await page.goto('/sandbox/widgets/index.html')
  await page.getByRole('button', { name: sample, exact: true }).tap()
}

const preview = (page: Page) => page.getByRole('dialog', { name: '图片预览' })
const box = async (locator: Locator) => (await locator.boundingBox())!

test('pictures are leafed through without end, enlarged with two fingers, and closed by the back key', async ({ page, phone }) => {
  await open(page, '三张图片')
  const picture = (number: number) => preview(page).getByRole('img', { name: `第${number}张图片` })
  await expect(preview(page)).toContainText('1/3')
  await expect(picture(1)).toBeInViewport({ ratio: 1 })

  // Dragging to the right asks for the picture before the first, which is the third.
  await swipe(page, { x: 80, y: 400 }, { x: 300, y: 400 })
  await expect(preview(page)).toContainText('3/3')
  await preview(page).getByRole('button', { name: '下一张' }).tap()
  await expect(preview(page)).toContainText('1/3')
  await expect(picture(1)).toBeInViewport({ ratio: 1 })
  const first = await box(picture(1))
  expect(first).toMatchObject({ x: 0, width: 375 })

  await test.step('two fingers keep the point between them', async () => {
    // The fingers go from 100 to 200 apart, so 375 becomes 750. Their middle stays at x = 110, and
    // the left edge moves to 110 - 2 × 110 = -110.
    const lift = await touch(page, line({ x: 60, y: 406 }, { x: 10, y: 406 }), line({ x: 160, y: 406 }, { x: 210, y: 406 }))
    const { x, y, width, height } = await box(picture(1))
    expect(width).toBeCloseTo(750, 0)
    expect(x).toBeCloseTo(-110, 0)
    expect(y + height / 2).toBeCloseTo(406, 0)
    await lift()
  })
  await test.step('past its edge it springs back', async () => {
    const lift = await touch(page, line({ x: 50, y: 300 }, { x: 250, y: 300 }))
    // From -110 a drag of 200 would lead to 90. Beyond the edge at 0 the picture follows by a
    // third, so it stands at 30 until the finger is lifted.
    expect((await box(picture(1))).x).toBeCloseTo(30, 0)
    await lift()
    await expect.poll(async () => (await box(picture(1))).x).toBe(0)
    await expect(preview(page)).toContainText('1/3')
  })
  await test.step('it never becomes smaller than at first', async () => {
    // The distance shrinks from 340 to 20, far more than is needed to undo the doubling, so the
    // size has to be caught at its lower limit.
    const lift = await touch(page, line({ x: 10, y: 406 }, { x: 170, y: 406 }), line({ x: 350, y: 406 }, { x: 190, y: 406 }))
    await lift()
    await expect.poll(() => box(picture(1))).toEqual(first)
  })

  await phone.happens('backbutton')
  await expect(preview(page)).toBeHidden()
  const main = page.getByRole('main')
  // A low main area has something to scroll, which shows that the closed preview no longer holds
  // back touches.
  await main.evaluate((element) => (element.style.height = '300px'))
  await swipe(page, { x: 180, y: 280 }, { x: 180, y: 80 })
  await expect.poll(() => main.evaluate((element) => element.scrollTop)).toBeGreaterThan(50)
})
