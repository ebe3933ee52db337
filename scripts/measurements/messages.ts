import type { Page } from '@playwright/test'
import { findAccount, type Account } from '../../sandbox/accounts'
import { messagesOf } from '../../sandbox/services/appHome/messages'
import { effort } from '../effort'
import { atMost, type Measurement } from '../bench'
import { framesWhileFlinging } from '../fling'

const count = 2000

/**
 * Flings through the message centre with 2,000 messages loaded. Answers the milliseconds of work that each frame
 * makes; whatever else this machine does is not counted. The user is signed in on the page, and the home screen
 * is free.
 */
async function measureMessages(page: Page, user: Account): Promise<number> {
  const mailbox = messagesOf(user)
  const notices = mailbox.filter(({ pushType }) => pushType > 25)
  const many = Array.from({ length: count }, (_, id) => ({ ...notices[id % notices.length]!, id, hasRead: 0 as const }))
  mailbox.splice(0, mailbox.length, ...many)
  // In pages of ten the loading alone would take minutes.
  await page.route('**/getPushInfoByUserId?*', (route) =>
    route.continue({
      url: route
        .request()
        .url()
        .replace('pageSize=10', `pageSize=${count / 4}`),
    }),
  )

  await page.evaluate(() => (location.hash = '#/messageCenter'))
  await page.getByRole('radio', { name: '通知类' }).click()
  const messages = page.getByRole('list', { name: '未读' }).getByRole('listitem')
  for (let loaded = 0; loaded < count; loaded = await messages.count()) {
    await messages.last().scrollIntoViewIfNeeded()
    await page.waitForTimeout(100)
  }

  const phone = await page.context().newCDPSession(page)
  // The fling takes three seconds.
  return (await effort(phone, () => framesWhileFlinging(page, -12_000))) / (3 * 60)
}

export default (async (bench) => {
  const page = await bench.signedIn('chenjing')
  atMost('Messages: work for each frame among 2,000', await measureMessages(page, findAccount('chenjing')!), 16)
}) satisfies Measurement
