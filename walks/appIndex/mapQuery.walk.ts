/*
 * Checks in a browser what taps on the map bring up: the facilities at the tapped place, a message
 * when the query fails, and what lies around the user. The walks in the group share a setup that
 * leaves the position request unanswered and ends with the query tool on, so they can tap at once.
 * The two below it stand outside because they start by answering the dialog that a found position
 * raises. Trouble is ordered on the query's path just before the tap that is to meet it.
 */
import { orderTrouble } from '../../sandbox/trouble'
import { expect, test } from '../support/fixtures'
import { openModule, tapMap, tool } from '../support/mapPage'
import { signIn } from '../support/signIn'

const well = { x: 42820, y: 30184 }
/**
 * Serves both to order trouble and to recognise the response in the browser, so the two stay tied
 * to the same request.
 */
const query = '/vrek/pipeQuery/queryPipeLayerFeatureByPoint'

test.describe('the query tool', () => {
  test.beforeEach(async ({ page, phone }) => {
    // Nobody asks whether the map should go there.
    await phone.answers({ position: { answer: 'silent' } })
    await signIn(page, 'chenjing')
    await openModule(page, '管网标准库')
    await expect(tool(page, '查询')).toHaveAttribute('aria-pressed', 'true')
  })

  test('a tap lists what lies there, and so does the next one', async ({ page }) => {
    const found = page.getByRole('region', { name: '查询结果' })
    await tapMap(page, well)
    await expect(found.getByRole('listitem')).toContainText(['S5'])
    await found.getByRole('tab', { name: '管线' }).click()
    // An array in toContainText wants these entries in this order but lets others stand between
    // them. Case counts, so the pipe s5 is not met by a point S5.
    await expect(found.getByRole('listitem')).toContainText(['s5', 's4'])
    await found.getByRole('button', { name: '关闭' }).click()
    await expect(found).toBeHidden()

    // One call fails, so the next tap gets the 503 and the one after it is answered again without
    // a reload.
    orderTrouble({ path: query, calls: 1, status: 503 })
    await tapMap(page, well)
    await expect(page.getByText('服务暂时不可用，请稍后再试')).toBeVisible()
    await tapMap(page, { x: 42880, y: 30130 })
    // Unlike toContainText, toHaveText with an array of one demands exactly one entry, so nothing
    // of the earlier well may remain.
    await expect(found.getByRole('listitem')).toHaveText([/I1/])
  })

  test('who goes on to another tool hears nothing of the query before', async ({ page }) => {
    orderTrouble({ path: query, calls: 1, delay: 3000 })
    // Registered before the tap and awaited much later, when the other tool is already on.
    const answer = page.waitForResponse((response) => response.url().includes(query))
    await tapMap(page, well)
    // Proves that the query is under way; going back sooner might leave no late answer to test.
    await expect(page.getByAltText('加载中')).toBeVisible()
    await page.goBack()
    await openModule(page, '管网运行图')
    await tool(page, '关联').click()
    await expect(page.getByText('关联管线功能已开启，请点击要关联管线')).toBeVisible()
    // The absence checks below would pass trivially before the delayed answer is in, so its body
    // is awaited first.
    await (await answer).finished()
    await expect(page.getByText('已选中')).toBeHidden()
    await expect(page.getByRole('region', { name: '查询结果' })).toBeHidden()
  })
})

test('a tap on oneself lists all within ten metres', async ({ page }) => {
  test.slow()
  await signIn(page, 'chenjing')
  await openModule(page, '管网运行图')
  await page.getByRole('alertdialog', { name: '定位成功' }).getByRole('button', { name: '取消' }).click()
  await tapMap(page, { x: 42795, y: 30184 })
  await expect(page.getByRole('heading', { name: '管线详情' })).toBeVisible()
  const found = page.getByRole('region', { name: '附近设施' }).getByRole('listitem')
  await expect(found).toHaveText([/S4/])
  await page.getByRole('tab', { name: '管线' }).click()
  await expect(found).toHaveText([/s3/, /s4/, /js1/, /js2/])
  // S5 lies at x 42820, 25 metres from the tap at 42795: outside the ten metres, inside the fifty.
  await page.getByRole('radio', { name: '50m' }).click()
  await expect(found.filter({ hasText: 'CU-S5' })).toBeVisible()
})

test('what lies around the user leaves room for the map where stations are listed too', async ({ page }) => {
  await page.setViewportSize({ width: 320, height: 640 })
  await signIn(page, 'chenjing')
  await openModule(page, '监测检测')
  await page.getByRole('alertdialog', { name: '定位成功' }).getByRole('button', { name: '确定' }).click()
  await expect(page.getByRole('region', { name: '附近设施' })).toBeVisible()
  const stations = page.getByRole('button', { name: '设备列表' })
  await expect(stations).toHaveAttribute('aria-expanded', 'false')
  await stations.click()
  await expect(stations).toHaveAttribute('aria-expanded', 'true')
  // It does not lie below the list.
  await page.getByRole('button', { name: '返回' }).click()
  await expect(page.getByRole('region', { name: '附近设施' })).toBeHidden()

  await tool(page, '查询').click()
  // Choosing the query tool folds the station list, and the station tool unfolds it again.
  await expect(stations).toHaveAttribute('aria-expanded', 'false')
  await tool(page, '设备').click()
  await expect(stations).toHaveAttribute('aria-expanded', 'true')
})
