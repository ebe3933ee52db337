import type { Page } from '@playwright/test'
import { addPhoto } from '../support/addPhoto'
import { press, region } from '../support/locators'
import { tool } from '../support/mapPage'

/** Fills in a new note, with a photo, in the middle of the map. */
export async function writeNote(page: Page) {
  await tool(page, '笔记').click()
  await press(page, '下一步')
  await page.getByLabel('问题地址').fill('东门口')
  await page.getByLabel('其他：').fill('井盖')
  // The camera would ask for a photo in landscape.
  await addPhoto(page, region(page, '上报图片'), '从相册里选取')
}
