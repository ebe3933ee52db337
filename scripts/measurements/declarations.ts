/*
 * Measures how soon lists and rings of charts appear after the server's answers, and how smoothly
 * 1,000 check-ins scroll. A first page goes through the lists of one user. Then check-ins and
 * declarations are seeded straight into the sandbox, and a second page, signed in as another user,
 * opens the ledgers and the check-ins.
 */
import { findAccount } from '../../sandbox/accounts'
import { now } from '../../sandbox/clock'
import { readAll } from '../../sandbox/services/appHome/messages'
import { workplacesOf } from '../../sandbox/services/dailyDuty/record'
import { seedCheck } from '../../sandbox/services/dailyDuty/seeds'
import { seedDeclaration } from '../../sandbox/services/declarations/seeds'
import { ownCompanies } from '../../sandbox/services/safeProduction/companies'
import { back, backHome, button, cards, openTile } from '../../walks/safeProduction/safeProduction'
import { atLeast, atMost, rest, timeUntil, type Bench, type Measurement } from '../bench'
import { framesWhileFlinging } from '../fling'

/**
 * Seeded check-ins, the page size asked for and the card waited for all depend on this number, so
 * they stay in step.
 */
const count = 1000

/** The area's other lists, as one who declares and plans finds them. */
async function firstPages({ signedIn }: Bench) {
  readAll(findAccount('sbshenbao')!)
  const page = await signedIn('sbshenbao')
  await button(page, '安全生产').click()
  for (const { tile, list, answer } of [
    { list: '我的申报', answer: 'getMyDeclareList' },
    { list: '每日小结', answer: 'getCheckHistory' },
    { list: '日报台账', answer: 'dailyReport/list' },
    { tile: '次日计划', list: '历史记录', answer: 'getScreenNextDayPlan' },
    { tile: '项目台账', list: '开工中', answer: 'getInfoPageList' },
  ]) {
    // Only some lists lie behind a tile. Opening it stays outside the timed action.
    if (tile) await openTile(page, tile)
    await rest(page)
    const open = () => page.getByRole('button', { name: list }).click()
    atMost(
      `First page after the answer: ${tile ?? list}`,
      await timeUntil(page, { shown: '.bundle', answer }, open),
      100,
    )
    await (tile === '次日计划' ? backHome(page, tile) : backHome(page))
  }
  await page.close()
}

export default (async (bench) => {
  await firstPages(bench)

  const user = findAccount('sbtongshi')!
  const [workplace] = workplacesOf(findAccount('sbshenbao')!)
  // One check-in a minute, going back from now: the last one lies 999 minutes back, more than 16
  // hours.
  for (let at = 0; at < count; at++) seedCheck(workplace!, user, now() - at * 60_000)
  const addedCompanies = ['甲', '乙', '丙', '丁'].map((name, at) => ({ id: 800 + at * 100, name: `${name}区分公司` }))
  for (const { id, name } of addedCompanies) seedDeclaration({ name: `${name}泵站`, kind: 5 }).companyId = id

  const page = await bench.signedIn(user.loginName)
  await button(page, '安全生产').click()

  // The code for charts comes with the first one of a run, and is not counted here.
  await openTile(page, '项目台账')
  await page.locator('.appChart .centre').waitFor()
  await back(page)

  // The companies are there only while the rings are drawn. The splice takes four from the end, so
  // nothing else may be added in between.
  ownCompanies.push(...addedCompanies)
  const ninthRing = { shown: '.rings > :nth-child(9) .centre', answer: 'pumpStationStatistic' }
  const drawn = await timeUntil(page, ninthRing, () => openTile(page, '运营台账'))
  ownCompanies.splice(-addedCompanies.length)
  atMost('Operation ledger: nine rings after the answer', drawn, 300)

  const showGates = () => page.getByRole('tab', { name: '闸站运营' }).click()
  const gates = await timeUntil(page, { shown: '.recordCard', answer: 'getInfoPageList' }, showGates)
  atMost('Operation ledger: first page after the answer', gates, 100)
  await back(page)

  await openTile(page, '日常履职')
  const showChecks = () => button(page, '打卡记录').click()
  const checks = await timeUntil(page, { shown: '.recordCard', answer: 'getCheckHistory' }, showChecks)
  atMost('Check-ins: first page after the answer', checks, 100)
  await back(page)

  // In pages of ten the loading alone would take minutes.
  await page.route('**/getCheckHistory?*', (route) =>
    route.continue({ url: route.request().url().replace('pageSize=10', `pageSize=${count}`) }),
  )
  // This second opening goes through the route above. The timing before it still had the usual
  // pages of ten.
  await showChecks()
  // Counting starts at 0, so this is the thousandth card. It only has to be in the document, not
  // visible.
  await cards(page)
    .nth(count - 1)
    .waitFor({ state: 'attached', timeout: 120_000 })
  atLeast('Check-ins: frames a second among 1,000', await framesWhileFlinging(page, 12_000), 50)
}) satisfies Measurement
