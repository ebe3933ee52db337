/*
 * Two people work on the same filings, each with a phone of his own or with the colleague's part
 * played by writing to `filings`. One side always opens or selects a filing before the other
 * changes it, so the app acts on something outdated. Edits have to be merged with the colleague's,
 * while decisions and hand-overs have to be refused if the filing has moved on.
 */
import { filings } from '../../sandbox/services/unitList/filings'
import { button, panel } from '../facility/steps'
import { choose } from '../support/controls'
import { expect, test } from '../support/fixtures'
import { entry, openFilings, told } from './steps'

/**
 * Finds the live record, not a copy: call it again after a step, or keep the result and see later
 * changes in it.
 */
const stored = (name: string) => filings.value.find(({ unitName }) => unitName === name)!

test('an edit and a decision undo nothing that a colleague has done to the filing meanwhile', async ({
  page,
  anotherPhone,
}) => {
  const manager = await anotherPhone()
  // What the server leaves out of one filing stands in the list.
  await page.route('**/uploadUnitFileLogDetail?*', async (route) => {
    // The real answer is passed on without `ownerUser`, and on this phone only. The manager's
    // phone gets it whole.
    const response = await route.fetch()
    const reply = await response.json()
    delete reply.data.ownerUser
    await route.fulfill({ response, json: reply })
  })
  await openFilings(page, 'beianyuan')
  await openFilings(manager, 'beianjingli')

  await entry(page, '丙单元').click()
  await button(panel(page, '单元信息'), '修改').click()
  await page.getByRole('textbox', { name: '联系人' }).fill('林经理')

  // The filing's panel has to be open on `phone` already.
  async function refuse(name: string, opinion: string, phone = manager) {
    await button(panel(phone, name), '运行图不通过').click()
    await phone.getByRole('textbox', { name: '整改意见' }).fill(opinion)
    await button(phone, '提 交').click()
  }
  await entry(manager, '丙单元').click()
  await button(manager, '四人信息').click()
  await button(manager, '编辑').click()
  await manager.getByRole('textbox', { name: '管理人', exact: true }).fill('新管理人')
  await button(manager, '提 交').click()
  await expect(panel(manager, '备案信息')).toContainText('新管理人')
  await refuse('丙单元', '管网有误')
  await expect(panel(manager, '丙单元')).toContainText('拒绝备案')

  // Listening starts before the click, as the request could otherwise be gone before anybody waits
  // for it.
  const edited = page.waitForRequest(/uploadUnitFileLog\/save/)
  await button(page, '提 交').click()
  const sent = new URLSearchParams((await edited).postData()!)
  // The form was opened before the refusal, yet it sends the refusal's status, and the owner that
  // the detail left out.
  expect([sent.get('auditStatus'), sent.get('ownerUser')]).toEqual(['-2', stored('丙单元').ownerUser])
  await expect(panel(page, '单元信息')).toContainText('林经理')
  expect(stored('丙单元')).toMatchObject({ linkman: '林经理', manager: '新管理人' })

  // A decision about a filing that is decided already is not sent.
  for (const phone of [page, manager]) {
    // Both phones show 丁单元 as undecided before either decides, so the second decision rests on an
    // outdated view.
    await button(phone, '上一步').click()
    await entry(phone, '丁单元').click()
    await expect(button(phone, '运行图不通过')).toBeVisible()
  }
  await refuse('丁单元', '缺少立管')
  await expect(panel(manager, '丁单元')).toContainText('拒绝备案')
  await refuse('丁单元', '缺少化粪池', page)
  await told(page, '备案已更新，请重新确认')
  await expect(panel(page, '丁单元')).toContainText('拒绝备案')
  // The first opinion stands: 缺少化粪池 never reached the record.
  expect(stored('丁单元')).toMatchObject({ auditStatus: '-2', auditOpinion: '缺少立管' })
})

test('filings are handed over though new ones push them out of the list, but not when a colleague has one', async ({
  page,
}) => {
  await openFilings(page, 'beianjingli')
  await page.getByRole('tab', { name: '待现场复核' }).click()
  const like = stored('丙单元')
  // `meanwhile` runs between selecting and confirming, which is when a colleague's change goes
  // unnoticed by the list on the screen.
  async function handOver(meanwhile: () => unknown) {
    await button(page, '转派任务').click()
    await button(page, '全选').click()
    meanwhile()
    await button(page, '确认转派').click()
    await choose(page, '处置人', '陆平')
    await button(page.getByRole('dialog', { name: '任务转派' }), '确认转派').click()
  }
  // Copies differ from 丙单元 in `id` and name only, so they belong under the same tab. They are made
  // before the hand-over and keep its old handler.
  const added = Array.from({ length: 100 }, (_, at) => ({ ...like, id: `new${at}`, unitName: `新单元${at}` }))
  await handOver(() => filings.value.push(...added))
  await told(page, '备案转派成功')
  expect(like.handlerName).toBe('陆平')

  await expect(entry(page, '新单元0')).toBeVisible()
  // One filing that has gone to somebody else stops the whole hand-over: 新单元0, which nobody
  // touched, stays with 谢安.
  await handOver(() => (stored('新单元50').handler = 'beianjingli'))
  await told(page, '备案已更新，请重新确认')
  expect(stored('新单元0').handlerName).toBe('谢安')
})
