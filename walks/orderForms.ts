import { expect, type Page } from '@playwright/test'

/** What walks do in forms about orders. */

export async function pick(page: Page, field: string, option: string) {
  // What is picked in one field may be the name of another.
  await page.getByRole('main').getByRole('button', { name: new RegExp(`^${field}`) }).click()
  await page.getByRole('dialog', { name: field }).getByRole('button', { name: option, exact: true }).click()
}

/** One photo for each of the groups. */
export async function takePhotos(page: Page, ...groups: string[]) {
  for (const group of groups) {
    const photos = page.getByRole('region', { name: group })
    const taken = photos.getByRole('button', { name: /^查看照片/ })
    const before = await taken.count()
    await photos.getByRole('button', { name: '添加照片' }).click()
    await page.getByRole('dialog', { name: '照片来源' }).getByRole('button', { name: '拍照' }).click()
    await expect(taken).toHaveCount(before + 1)
  }
}
