/*
 * Checks that a form is stored once although the answer to its save is an error that comes before
 * the server is done. A table describes how each form is reached, filled in and counted, and one
 * loop turns its entries into walks. The last walk covers the opposite case, where a save that
 * looks like an earlier one never arrived and has to be sent again.
 */
import type { Page } from '@playwright/test'
import { mapNotes } from '../../sandbox/mapServer/notes'
import { risks, washes } from '../../sandbox/services/appClearDredge/pipeRecords'
import { uploads } from '../../sandbox/services/common/files'
import { orderTrouble } from '../../sandbox/trouble'
import { describeRisk, pickSewer, tick } from '../appClearDredge/onMap'
import { addPhoto } from '../support/addPhoto'
import { expect, test } from '../support/fixtures'
import { card, press, said } from '../support/locators'
import { resultUnknown } from '../support/resultUnknown'
import { enterModule } from '../support/reviewSteps'
import { writeNote } from './steps'

/** A gateway gives up long before a busy server does. What was sent is there once, with all that belongs to it. */

interface Form {
  account: string
  module: string
  save: string
  fill: (page: Page) => Promise<unknown>
  /**
   * The beginning of the success message is enough here, since the page may add punctuation after
   * it.
   */
  done: string
  /**
   * A function, because the list has to be read afresh before and after the save.
   */
  records: () => object[]
  /**
   * The total of uploads expected at the end, not an increase: a walk starts with none.
   */
  photos: number
}

const forms: Record<string, Form> = {
  'a map note': {
    account: 'chenjing',
    module: '管网运行图',
    save: '/vrek/pipe2Update/addMarkInChart',
    fill: writeNote,
    done: '增加标注成功',
    records: () => mapNotes.value,
    photos: 1,
  },
  'an earth risk': {
    account: 'dxbianji',
    module: '地陷风险',
    save: '/vrek/sunkenRisk/save',
    async fill(page) {
      await press(page, '新增')
      await pickSewer(page, 2)
      await press(page, '下一步')
      await describeRisk(page)
    },
    done: '工单提交成功',
    records: () => risks.value,
    photos: 0,
  },
  'a wash': {
    account: 'dxbianji',
    module: '洗管洗井',
    save: '/vrek/workOrder/saveWorkOrder',
    async fill(page) {
      await press(page, '新增')
      await pickSewer(page, 2)
      await press(page, '下一步')
      await tick(page, '运行正常')
      await addPhoto(page, page.getByRole('group', { name: '作业后情况' }), '拍照')
    },
    done: '工单提交成功',
    records: () => washes.value,
    photos: 1,
  },
}

for (const [what, { account, module, save, fill, done, records, photos }] of Object.entries(forms)) {
  test(`${what} is stored once by a server that is late`, async ({ page }) => {
    await enterModule(page, account, module)
    await fill(page)
    const before = records().length
    // The 504 reaches the page while the record is still to come, so a lookup made at once may
    // find nothing. The page has to arrive at the success message without a second press.
    orderTrouble({ path: save, calls: 1, status: 504, late: 5000 })
    await press(page, '提交')
    await said(page, done)
    // Compared as a pair, so a record without its photo, or a photo stored twice, fails too.
    expect([records().length, uploads().length]).toEqual([before + 1, photos])
  })
}

test('another risk of the same pipes, which never got through, is not taken for the first', async ({ page }) => {
  const { account, module, fill, save } = forms['an earth risk']!
  await enterModule(page, account, module)
  const before = risks.value.length
  await fill(page)
  await press(page, '提交')
  await expect(card(page, '滨江东路')).toBeVisible()

  // The same two pipes as before, and just the start of the road differs. If the page went by the
  // pipes alone, it would take the first risk for this one.
  await fill(page)
  await page.getByPlaceholder('道路起点').fill('桥头')
  // Without `late` nothing is stored, so the first press leaves the count as it was and the second
  // one has to save.
  orderTrouble({ path: save, calls: 1, status: 504 })
  await press(page, '提交')
  await resultUnknown(page)
  await press(page, '提交')
  await expect(card(page, '桥头')).toBeVisible()
  // One record from the first form and one from the second.
  expect(risks.value).toHaveLength(before + 2)
})
