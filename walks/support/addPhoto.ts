import { expect, type Locator, type Page } from '@playwright/test'
import { answer } from './locators'

export const photosIn = (group: Locator | Page) => group.getByRole('button', { name: /^查看照片/ })

/** Adds a photo to a group, and waits until it is there. */
export async function addPhoto(page: Page, group: Locator, source: '拍照' | '从相册里选取') {
  const before = await photosIn(group).count()
  await group.getByRole('button', { name: '添加照片' }).click()
  await page.getByRole('dialog', { name: '照片来源' }).getByRole('button', { name: source }).click()
  await expect(photosIn(group)).toHaveCount(before + 1)
}

/** Takes another photo in place of the first of a group. */
export async function replacePhoto(page: Page, group: Locator) {
  await photosIn(group).first().waitFor()
  const before = await photosIn(group).count()
  await addPhoto(page, group, '拍照')
  await group.getByRole('button', { name: '删除照片1' }).click()
  await answer(page, '删除照片', '确认删除')
  await expect(photosIn(group)).toHaveCount(before)
}
