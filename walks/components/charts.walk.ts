import type { Page } from '@playwright/test'
import { expect, test } from '../support/fixtures'

const open = async (page: Page) => {
  await page.goto('/sandbox/widgets/index.html')
  return page.getByRole('region', { name: 'Charts' })
}

test('a tap on a chart tells the values there, and the page still scrolls under the thumb', async ({ page }) => {
  const samples = await open(page)
  const chart = samples.getByRole('img', { name: '压力', exact: true })
  await chart.evaluate((element) => element.scrollIntoView({ block: 'center' }))
  const { x, y } = (await chart.boundingBox())!
  await page.touchscreen.tap(x + 150, y + 120)
  await expect(chart.getByText(/^2024-05-03 \d\d:\d\d:00$/)).toBeVisible()

  const screen = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: { x: number; y: number }[]) =>
    screen.send('Input.dispatchTouchEvent', { type, touchPoints })
  await touch('touchStart', { x: x + 150, y: y + 180 })
  for (let step = 1; step <= 10; step++) await touch('touchMove', { x: x + 150, y: y + 180 - 12 * step })
  await touch('touchEnd')
  await expect.poll(async () => (await chart.boundingBox())!.y).toBeLessThan(y - 50)
})

test('each chart takes the place of the one before, also of one that changes while it is hidden', async ({ page }) => {
  const samples = await open(page)
  const chart = samples.getByRole('img', { name: '换数据' })
  const press = (name: string) => samples.getByRole('button', { name }).tap()
  await expect(chart).toHaveText('暂无数据')
  await press('三天')
  await expect(chart.getByText('7 管顶')).toBeVisible()

  await press('隐藏或显示')
  await press('降雨')
  await press('隐藏或显示')
  await expect(chart.getByText('降雨量(mm)', { exact: true })).toBeVisible()
  await expect(chart.getByText('7 管顶')).toHaveCount(0)

  await press('清空')
  await expect(chart).toHaveText('暂无数据')
})
