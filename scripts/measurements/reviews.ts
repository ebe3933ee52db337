/*
 * Measures the problem points for a reviewer and the gauges for a second account. Answers of the
 * sandbox are enlarged on their way to the page, so each route has to stand before the step that
 * asks for the data. Timed are the narrowed picture after a change of tab, a profile of 100
 * segments and a day of five gauges.
 */
import type { Page } from '@playwright/test'
import { openModule, tool } from '../../walks/support/mapPage'
import { card, dock, press } from '../../walks/support/reviewSteps'
import { atMost, timeUntil, type Measurement } from '../bench'
import { nextPicture } from '../mapPictures'

/** Makes an answer of the sandbox as large as the measurement needs it. */
const enlarge = <T>(page: Page, path: RegExp, change: (data: T) => T) =>
  page.route(path, async (route) => {
    // The sandbox answers first; only `data` is exchanged, and the rest of the reply stays as it
    // came.
    const reply = await (await route.fetch()).json()
    await route.fulfill({ json: { ...reply, data: change(reply.data) } })
  })
/**
 * Goes round the list: two items at length 5 give the items 0, 1, 0, 1, 0. An empty list would
 * give nothing but undefined.
 */
const repeated = <T>(list: T[], length: number) => Array.from({ length }, (_, at) => list[at % list.length]!)

export default (async ({ signedIn }) => {
  const reviewer = await signedIn('fuhepz')
  // There is no list without a position.
  await reviewer.evaluate(() => localStorage.setItem('browserPhone', '{}'))
  await openModule(reviewer, '问题点复核')
  await press(reviewer, '取消')
  await card(reviewer, 'WT1002').waitFor()
  const showAll = () => reviewer.getByRole('tab', { name: '全部' }).click()
  // The picture does not wait for the list's answer, and may come before it.
  atMost('Narrowed picture of the problem points after a tap', await nextPicture(reviewer, 'problems', showAll), 500)

  await enlarge<{ pipeLineResult: object[] }>(reviewer, /getProblemData/, (problem) => ({
    ...problem,
    pipeLineResult: repeated(problem.pipeLineResult, 100),
  }))
  await card(reviewer, 'WT1002').click()
  // The first chart also loads the code that draws it.
  await press(reviewer, '剖面图')
  await reviewer.getByText('管线剖面').waitFor()
  // Closed and awaited as gone, or the title from the first opening would end the timing at once.
  await press(reviewer, '隐藏')
  await reviewer.getByText('管线剖面').waitFor({ state: 'hidden' })
  const profile = await timeUntil(reviewer, { shown: 'svg text', text: '管线剖面' }, () => press(reviewer, '剖面图'))
  atMost('Profile of 100 segments', profile, 200)
  await reviewer.close()

  const page = await signedIn('guanzhudian')
  await enlarge<{ name: string }[]>(page, /getFacilityMap/, (gauges) =>
    repeated(gauges, 5).map((gauge, at) => ({ ...gauge, name: `${at + 1}号井` })),
  )
  await openModule(page, '管网运行图')
  await page.waitForFunction(() => window.mapStore?.map)
  await tool(page, '关注').click()
  await press(dock(page).getByRole('row', { name: '合流管接入点' }), '查看详情')
  await page.getByRole('img', { name: '监测点液位' }).scrollIntoViewIfNeeded()
  await page.getByText('城建液位(m)').waitFor()
  const day = await timeUntil(page, { shown: 'svg text', text: '测量水深(m)', answer: 'getDataByEvenTime' }, () =>
    page.getByText('测量水深').click(),
  )
  atMost('A day of five gauges', day, 200)
}) satisfies Measurement
