/*
 * Lets answers of the server get lost after the work is done, and checks that the app neither
 * repeats the work nor reports a wrong outcome. In some tests the app can still find out what
 * happened and goes on as usual. In others the requests by which it could find out fail too, and
 * it has to admit that the result is unknown. Such a test then clears troubles, tries again and
 * compares the sandbox's data with what one single execution would leave.
 */
import type { Page } from '@playwright/test'
import { edits } from '../../sandbox/city/editLog'
import { receptions } from '../../sandbox/city/receptions'
import { orderTrouble, troubles } from '../../sandbox/trouble'
import { choose } from '../support/controls'
import { expect, test } from '../support/fixtures'
import { answer, tab } from '../support/locators'
import { tool } from '../support/mapPage'
import { resultUnknown } from '../support/resultUnknown'
import { button, card, inChart, openDetail, openMap, panel, row, saving, startEditing, tapAt } from './steps'

/** The line breaks after the server has done what it was asked. */

const s7 = { x: 42895, y: 30184 }
/**
 * Good for one call only, so it is placed close before the step whose answer is to be lost.
 */
const lose = (path: string) => orderTrouble({ path: `/vrek/${path}`, calls: 1, lost: true })
/**
 * Reads the newest log entry, which stands last. It may only be called once the new feature has
 * been stored, or it returns the one before.
 */
const lastAdded = () => edits.value.at(-1)!.changes[0]!.after!

test.beforeEach(({ phone }) => phone.answers({ position: { answer: 'silent' } }))

/** The answer is lost, and for as long as the app asks for it, there is no line at all. */
async function loseTheLine(page: Page, path: string, step: () => Promise<unknown>) {
  // The feature is read before it is corrected, too.
  orderTrouble({ path: `/vrek/${path}`, calls: 1, lost: true, delay: 1000 })
  // The wait is set up before the step, since a request sent in the meantime would be missed.
  const sent = page.waitForRequest(new RegExp(path))
  await step()
  await sent
  // Ordered only now, because the correction itself needs one successful reading of the feature.
  // The delay of 1000 keeps the answer open long enough for this order to be in place when the app
  // begins to ask. The 100 calls are meant to outlast its repeated attempts.
  orderTrouble({ path: '/vrek/pipeQuery/queryPipeLayerFeatureByPoint', calls: 100, status: 504 })
  await resultUnknown(page)
  // Removes what is left of the 100 failures, so that the steps after this can read the feature
  // again.
  troubles.value = []
}

test('nobody knows what became of a correction, and the next one begins with what the server holds', async ({
  page,
}) => {
  await startEditing(page)
  const chip = (name: string) => card(page, 'ZY-s7').getByRole('checkbox', { name, exact: true })

  await openDetail(page, s7, 'ZY-s7')
  await button(page, '管径（毫米）').click()
  await row(page, '管径（毫米）').getByRole('textbox').fill('800')
  // The server has stored the 800, but the page cannot know it. It has to keep the typed value and
  // must not claim success or failure.
  await loseTheLine(page, 'pipe2Update/editLineAttribute', () => button(page, '提 交').click())
  await expect(row(page, '管径（毫米）').getByRole('textbox')).toHaveValue('800')
  // Whoever leaves a correction in doubt sees the network as it is now.
  await saving(page, () => button(page, '取 消').click())
  await tab(page, '管线').click()
  await saving(page, () => chip('倒虹管').click())
  // The second correction names only the kind of pipe. That d_s is 800 shows that it was built on
  // the server's state and not on the diameter read at the start.
  expect(inChart('s7')!.fields).toMatchObject({ d_s: '800', pipeType: '倒虹管' })

  await tapAt(page, s7)
  await expect(chip('污水')).toBeChecked()
  // Here the correction is sent straight from the card. saving stands outside, as the network is
  // also drawn anew when the result remains unknown.
  await saving(page, () => loseTheLine(page, 'pipe2Update/editLineAttribute', () => chip('雨水').click()))
  await tapAt(page, s7)
  await expect(chip('雨水')).toBeChecked()
  await saving(page, () => chip('涌边管').click())
  // Three corrections have to be found together, two of them with a lost answer. 涌边管 is added to
  // the 倒虹管 from before and gives 涌边倒虹管.
  expect(inChart('s7')!.fields).toMatchObject({ d_s: '800', pipeType: '涌边倒虹管', sort: '雨水' })
})

test('what was corrected, added, joined and deleted goes on as after an answer', async ({ page }) => {
  await startEditing(page)
  await tapAt(page, s7)
  await card(page, 'ZY-s7').getByRole('checkbox', { name: '流向' }).click()
  // Ordered after the tap on 流向 and before the confirmation, which is what sends the correction.
  lose('pipe2Update/editLineAttribute')
  await saving(page, () => answer(page, '您确定要修改管线【编号：ZY-s7】的流向？', '确定修改'))
  expect(inChart('s7')!.fields.start_usid).toBe('S8')

  const place = { x: 42820, y: 30166 }
  await tool(page, '新增').click()
  await page.getByRole('radio', { name: '接驳井 雨水' }).click()
  await tapAt(page, place)
  await expect.poll(() => page.evaluate(() => window.mapStore.map!.baseView.center.y)).toBeLessThan(30168)
  await button(page, '提交').click()
  lose('pipe2Update/increatePoint')
  await button(page, '确认').click()
  // This question follows a stored well, so its appearance shows that the app has found out about
  // the success by itself.
  await answer(page, '请为该接驳井挂接排水单元', '开始挂接')
  await expect(panel(page, '请点击地图上的排水单元')).toBeVisible()
  const { usid } = lastAdded().fields

  await tool(page, '关联').click()
  await tapAt(page, place, 12)
  await page.getByRole('radio', { name: '25m' }).click()
  await expect(page.getByRole('radio', { name: 'ZY-S5' })).toBeChecked()
  await button(page, '下一步').click()
  await choose(page, '管理单位', '区水务权属')
  lose('pipe2Update/increateLine')
  await saving(page, () => button(page, '提交').click())
  // Without 反向 the line follows the taps: it starts at the new well and ends at S5, which lies 18
  // away and thus within the 25m.
  expect(lastAdded().fields).toMatchObject({ start_usid: usid, end_usid: 'S5' })

  await tool(page, '删除').click()
  await tapAt(page, s7)
  await expect(card(page, 'ZY-s7')).toBeVisible()
  lose('pipe3Update/batchDeleteData')
  await button(panel(page, '已选中管线'), '删除').click()
  await saving(page, () => answer(page, '你将删除 1 条管线', '确认'))
  // The selection has to be emptied as after a normal answer, or the deleted pipe could be
  // submitted again.
  await expect(panel(page, '已选中管线').getByRole('listitem')).toHaveCount(0)
  expect(inChart('s7')).toBeUndefined()
})

test('a pipe that was deleted, brought back and then not deleted is not said to be gone', async ({ page }) => {
  await openMap(page, 'guanwangyuan', '管网运行图')
  // Left without saving because it is used in two ways: the first call deletes and has the network
  // drawn anew, the second one fails.
  const remove = async () => {
    await tool(page, '删除').click()
    await tapAt(page, s7)
    await button(panel(page, '已选中管线'), '删除').click()
    await answer(page, '你将删除 1 条管线', '确认')
  }
  await saving(page, remove)
  await button(page, '回收站').click()
  await button(card(page, 's7'), '还原').click()
  await answer(page, '你将回还原该设施', '确定操作')
  // The restoration must have reached the server before the next attempt, which would otherwise
  // find no pipe to select.
  await expect.poll(() => inChart('s7')).toBeDefined()
  await button(page, '取消').click()

  // This time the deletion is not carried out. The earlier deletion of the same pipe must not be
  // taken as proof that this one succeeded, so the pipe stays selected.
  orderTrouble({ path: '/vrek/pipe3Update/batchDeleteData', calls: 1, status: 504 })
  await remove()
  await resultUnknown(page)
  await expect(card(page, 'ZY-s7')).toBeVisible()
})

test('a new line is stored once, though its answer was lost and nobody could tell', async ({ page }) => {
  await startEditing(page)
  await tool(page, '关联').click()
  await tapAt(page, { x: 42820, y: 30184 }, 12)
  await page.getByRole('radio', { name: '50m' }).click()
  await button(page, '下一步').click()
  await choose(page, '管理单位', '区水务权属')
  const before = edits.value.length
  lose('pipe2Update/increateLine')
  // Two troubles work together: the line is stored without an answer, and the log that could tell
  // of it cannot be read either.
  orderTrouble({ path: '/vrek/pipeEditLog/getOwnerOperateLogsInfo', calls: 100, status: 504 })
  await button(page, '提交').click()
  await resultUnknown(page)
  troubles.value = []
  await saving(page, () => button(page, '提交').click())
  // The user has submitted twice, but the log may have grown by one entry only. The second attempt
  // has to discover the line that is already there.
  expect(edits.value).toHaveLength(before + 1)
})

test('a reception counts, though its answer was lost', async ({ page }) => {
  await openMap(page, 'guanwangyuan', '管网接收')
  await tool(page, '接收').click()
  await tapAt(page, s7)
  await expect(card(page, 'ZY-s7')).toBeVisible()
  lose('pipeReception/submitPipeReception')
  await button(page, '提交').click()
  await answer(page, '你将接收 1 条 市出资 管线:', '确认')
  // One pipe of 30 metres makes 0.03KM, so the total includes the reception whose answer was lost.
  await expect(page.getByRole('button', { name: '市出资管养' })).toContainText('0.03KM')
  await expect(card(page, 'ZY-s7')).toBeHidden()
})

test('a reception is sent once while nobody can tell, and may rightfully be repeated', async ({ page }) => {
  await openMap(page, 'guanwangyuan', '管网接收')
  await tool(page, '接收').click()
  await tapAt(page, s7)
  await expect(card(page, 'ZY-s7')).toBeVisible()
  const before = receptions.value.length
  orderTrouble({ path: '/vrek/pipeReception/submitPipeReception', calls: 1, lost: true })
  orderTrouble({ path: '/vrek/receiveLog/pipeReceiveLogList', calls: 100, status: 504 })
  await button(page, '提交').click()
  await answer(page, '你将接收 1 条 市出资 管线:', '确认')
  await resultUnknown(page)
  troubles.value = []
  // After the failed attempt the payer has to be chosen again, while a first submission goes out
  // with 市出资 unasked.
  await page.getByRole('radio', { name: '市出资' }).click()
  await button(page, '提交').click()
  await answer(page, '你将接收 1 条 市出资 管线:', '确认')
  await expect(page.getByText('已成功接收1条管线。')).toBeVisible()
  await expect(card(page, 'ZY-s7')).toBeHidden()
  // Both attempts together count as one reception, though the second is reported as a success.
  expect(receptions.value.length).toBe(before + 1)

  await tapAt(page, s7)
  await button(page, '取消接收').click()
  await answer(page, '取消接收管线 s7', '确定操作')
  // Cancelling brings the number back to before. Receiving the same pipe now is a new act, and the
  // app must not mistake the earlier reception for its result.
  await expect.poll(() => receptions.value.length).toBe(before)
  await tapAt(page, s7)
  await button(page, '提交').click()
  await answer(page, '你将接收 1 条 市出资 管线:', '确认')
  await expect.poll(() => receptions.value.length).toBe(before + 1)
})
