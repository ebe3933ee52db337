/*
 * Times two kinds of statistics, from the answer with their data to the drawn charts: the
 * full-pipe rate of 2,000 gauges and the hazard analysis.
 */
import { gauges, meanGauges } from '../../sandbox/services/reportCenter/fullPipe'
import { choose } from '../../walks/support/controls'
import { atMost, timeUntil, type Measurement } from '../bench'

export default (async ({ signedIn }) => {
  // Replaces the whole list before anybody signs in, with one owner for all 2,000.
  gauges.value = meanGauges(2000).map((gauge) => ({ ...gauge, ownership: '排水公司' }))
  const page = await signedIn('baobiaobenbu')
  const tap = (name: string) => page.getByRole('button', { name, exact: true }).click()
  await tap('报表中心')
  await tap('满管率统计')
  await page.getByRole('img', { name: '分区统计' }).locator('svg').waitFor()
  await choose(page, '统计类型', '按月统计')
  await choose(page, '统计范围', '行政区', '中心城区')
  // Charts stood here before the query too; the name of a district tells the new one from them.
  const byDistrict = { shown: 'figure svg', text: '天河区', answer: 'getWaterLine' }
  atMost('Full-pipe rate of 2,000 gauges after its answers', await timeUntil(page, byDistrict, () => tap('查询')), 500)

  await page.goBack()
  await page.goBack()
  await tap('安全生产')
  const lastChart = { shown: 'figure[aria-label=近一年隐患上报数] svg', text: '月', answer: 'riskEliminateStatistic?' }
  atMost(
    'Seven charts of the hazard analysis after their answer',
    await timeUntil(page, lastChart, () => tap('隐患分析')),
    500,
  )
}) satisfies Measurement
