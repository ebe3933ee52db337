import type { Page } from '@playwright/test'
import { addPhoto } from '../support/addPhoto'

/** What walks do in forms about orders. */

/** One photo for each of the groups. */
export async function takePhotos(page: Page, ...groups: string[]) {
  for (const group of groups) await addPhoto(page, page.getByRole('region', { name: group }), '拍照')
}
