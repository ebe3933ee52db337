import { expect, type Page } from '@playwright/test'
import { findAccount } from '../../sandbox/accounts'
import { pushMessage, pushSockets } from '../../sandbox/services/appHome/messages'
import type { SafeProdPushMessage } from '../../src/areas/appHome/messages/pushFrame'
import { button, title } from './locators'

/** A message pops up over whatever the user does. He reads what it is about, and comes back. */
export async function lookAtMessage(page: Page, loginName: string) {
  const frame = pushMessage(findAccount(loginName)!, 14)
  // The socket opens with safe production.
  if (!pushSockets.listeners().some(({ name }) => name === loginName))
    await page.evaluate((pushed) => window.eventHelper.emit('messagePush', pushed as SafeProdPushMessage), frame)
  // Lists have buttons of the same name.
  const look = button(page.getByRole('dialog').last(), '查看详情')
  await look.click()
  await expect(look).toBeHidden()
  await expect(title(page, '项目信息')).toBeVisible()
  await page.goBack()
  await expect(title(page, '项目信息')).toBeHidden()
}
