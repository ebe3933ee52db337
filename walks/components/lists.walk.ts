/*
 * Narrows a ledger through its filter drawer and search field, then checks that a chart shows
 * markup in a name as plain text. In the ledger test the steps build on each other: a draft is
 * thrown away, another is confirmed, and the keyword is applied on top of that filter.
 */
import { expect, test } from '../support/fixtures'

test('a ledger is narrowed by keyword and filters, and what was not confirmed does not count', async ({ page }) => {
  await page.goto('/sandbox/widgets/index.html')
  const ledger = page.getByRole('region', { name: 'Lists', exact: true })
  const drawer = page.getByRole('dialog', { name: '请选择筛选' })
  const filter = ledger.getByRole('button', { name: '筛选', exact: true })
  const cards = ledger.getByRole('article')

  await filter.tap()
  await drawer.getByLabel('分公司').fill('西')
  // Closing the drawer drops what was typed, so the field has to be empty when it opens again.
  await drawer.getByRole('button', { name: '关闭' }).tap()
  await expect(drawer).toBeHidden()
  await filter.tap()
  await expect(drawer.getByLabel('分公司')).toHaveValue('')
  await drawer.getByLabel('分公司').fill('南')
  await drawer.getByRole('button', { name: '确认' }).tap()
  await expect(ledger.getByText('已筛选，共16条')).toBeVisible()

  await ledger.getByRole('searchbox').fill('文化街')
  await expect(cards).toHaveCount(5)
  await ledger.getByRole('button', { name: '清除筛选' }).tap()
  // Clearing the filters asks first. The question is looked up on the page and not inside the
  // ledger.
  await page.getByRole('button', { name: '确定' }).tap()
  await expect(cards.first()).toContainText('文化街3号井')
  await ledger.getByRole('searchbox').fill('没有这条路')
  await expect(ledger.getByText('暂无数据')).toBeVisible()
})

test('a name from a server is never markup in a chart', async ({ page }) => {
  await page.goto('/sandbox/widgets/index.html')
  const pie = page.getByRole('img', { name: '饼图' })
  await expect(pie.getByText('11%')).toBeAttached()
  await pie.getByText('11%').hover({ force: true })
  // Seeing the tags themselves as text proves that they were escaped. Parsed as HTML, they would
  // leave just the word between them.
  await expect(pie.getByText('<b>名称</b>')).toBeVisible()
})
