import { expect, type Locator, type Page } from '@playwright/test'

/** Adds a photo to a group, and waits until it is there. */
export async function addPhoto(page: Page, group: Locator, source: '拍照' | '从相册里选取') {
  const photos = group.getByRole('button', { name: /^查看照片/ })
  const before = await photos.count()
  await group.getByRole('button', { name: '添加照片' }).click()
  await page.getByRole('dialog', { name: '照片来源' }).getByRole('button', { name: source }).click()
  await expect(photos).toHaveCount(before + 1)
}
