/*
 * Times a ledger of 1,000 past hazards when a chip narrows it, and then how long a new hazard
 * takes to reach the screen as a pushed message.
 */
import { seedHazard, seedPastHazards } from '../../sandbox/services/safeProduction/hazards/seeds'
import { isListening } from '../../walks/safeProduction/safeProduction'
import { atMost, median, rest, timeUntil, type Measurement } from '../bench'

export default (async ({ signedIn }) => {
  seedPastHazards(1000)
  // A leader: he is told of each new hazard, and no task sends him to the message centre first.
  const page = await signedIn('aqfenguan')
  await page.getByRole('button', { name: '安全生产' }).click()
  await page.getByRole('button', { name: '隐患台账' }).click()

  const tap = () => page.getByRole('button', { name: /^\d+ ?整改完成$/ }).click()
  const listed = await median(async () => {
    await page.getByRole('img', { name: '隐患整改' }).locator('svg').waitFor()
    await rest(page)
    const time = await timeUntil(page, { shown: '.recordCard', answer: 'getAllScreenReportInfo' }, tap)
    // Taps the chip again, so that the next round finds the chart it waits for at its start.
    await tap()
    return time
  })
  atMost('Ledger of 1,000 hazards after the answer for a chip', listed, 100)

  // The hazard comes only when this account listens, or the time would include the wait for the
  // connection.
  while (!isListening('aqfenguan')) await page.waitForTimeout(50)
  const stepTaken = performance.now()
  seedHazard({ hoursAgo: 0, object: 0 })
  await page.waitForFunction(() => document.body.textContent.includes('查看详情'))
  atMost('Pushed message on the screen after its step', performance.now() - stepTaken, 1000)
}) satisfies Measurement
