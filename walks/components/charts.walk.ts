/*
 * Touches the chart samples of the widgets page the way a thumb would and checks what the charts
 * then show. The first two tests centre a chart, measure its box and reckon their taps and drags
 * from that corner, so measuring has to come after scrolling. The third works through buttons and
 * swaps the data under one chart.
 */
import type { Locator, Page } from '@playwright/test'
import { drag } from '../support/drag'
import { expect, test } from '../support/fixtures'

const open = async (page: Page) => {
  await page.goto('/sandbox/widgets/index.html')
  return page.getByRole('region', { name: 'Charts' })
}

test('a tap on a chart tells the values there, and the page still scrolls under the thumb', async ({ page }) => {
  const samples = await open(page)
  const chart = samples.getByRole('img', { name: '压力', exact: true })
  await chart.evaluate((element) => element.scrollIntoView({ block: 'center' }))
  // Read after the scroll, because the tap, the drag and the last comparison all start from this
  // place.
  const { x, y } = (await chart.boundingBox())!
  await page.touchscreen.tap(x + 150, y + 120)
  await expect(chart.getByText(/^2024-05-03 \d\d:\d\d:00$/)).toBeVisible()

  await drag(page, { x: x + 150, y: y + 180 }, { y: -120 })
  // The thumb moves up by 120 pixels and the chart has to follow by more than 50. It is polled
  // because scrolling can go on after the touch ends.
  await expect.poll(async () => (await chart.boundingBox())!.y).toBeLessThan(y - 50)
})

test('of a chart that is wider than the phone, axes and tapped values stay in sight', async ({ page }) => {
  await page.goto('/sandbox/widgets/index.html')
  const card = page.getByRole('region', { name: '柱线图' })
  const chart = card.getByRole('img', { name: '柱线图' })
  await expect(chart.getByText('100%')).toBeAttached()
  await chart.evaluate((element) => element.scrollIntoView({ block: 'center' }))
  const { x, y, width } = (await chart.boundingBox())!
  const isInSight = (text: Locator) =>
    expect
      .poll(async () => {
        const box = await text.boundingBox()
        // A text without a box counts as out of sight, so polling goes on. One pixel of slack on
        // either side allows for fractions.
        return box !== null && box.x >= x - 1 && box.x + box.width <= x + width + 1
      })
      .toBe(true)

  // Distance 0 looks at the chart as it opens and taps 60 pixels from its left edge. Distance -250
  // drags it to the left first and taps 60 pixels from its right edge.
  for (const distance of [0, -250]) {
    if (distance) await drag(page, { x: x + width - 50, y: y + 150 }, { x: distance })
    await isInSight(card.locator('svg.left').getByText('200'))
    await isInSight(card.locator('svg.right').getByText('100%'))
    await page.touchscreen.tap(x + (distance ? width - 60 : 60), y + 150)
    await isInSight(chart.getByText('应履职数'))
  }
  await expect(chart).toContainText('90.85%')
})

test('each chart takes the place of the one before, also of one that changes while it is hidden', async ({ page }) => {
  const samples = await open(page)
  const chart = samples.getByRole('img', { name: '换数据' })
  const press = (name: string) => samples.getByRole('button', { name }).tap()
  await expect(chart).toHaveText('暂无数据')
  await press('三天')
  await expect(chart.getByText('7 管顶')).toBeVisible()

  await press('隐藏或显示')
  // The data changes between the two presses that hide and show the chart. Afterwards the old
  // label has to be gone from the document, not just covered.
  await press('降雨')
  await press('隐藏或显示')
  await expect(chart.getByText('降雨量(mm)', { exact: true })).toBeVisible()
  await expect(chart.getByText('7 管顶')).toHaveCount(0)

  await press('清空')
  await expect(chart).toHaveText('暂无数据')
})
