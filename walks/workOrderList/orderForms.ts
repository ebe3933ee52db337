import type { Page } from '@playwright/test'
import { addPhoto } from '../support/addPhoto'

/** What walks do in forms about orders. */

export async function pick(page: Page, field: string, option: string) {
  // What is picked in one field may be the name of another.
  await page
    .getByRole('main')
    .getByRole('button', { name: new RegExp(`^${field}`) })
    .click()
  await page.getByRole('dialog', { name: field }).getByRole('button', { name: option, exact: true }).click()
}

/** One photo for each of the groups. */
export async function takePhotos(page: Page, ...groups: string[]) {
  for (const group of groups) await addPhoto(page, page.getByRole('region', { name: group }), '拍照')
}
