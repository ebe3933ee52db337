/*
 * Sets two phones on the same order or receipt and checks what becomes of the one that acts on an
 * outdated copy. Where a step has already been taken, the late phone is told so and the record
 * stays as it was; where both edit a draft, their changes are merged. Both phones must have opened
 * the record before either sends, since otherwise the second would simply read the new state. The
 * seeded objects are the sandbox's own records, so checks on them show what was stored.
 */
import type { Page } from '@playwright/test'
import { findAccount } from '../../sandbox/accounts'
import { bindings, receipts } from '../../sandbox/services/wellLidMaintain/covers'
import { seedOrder } from '../../sandbox/services/wellLidMaintain/seeds'
import { storedFiles } from '../../sandbox/services/common/files'
import { seedPhotos } from '../../sandbox/services/common/seedPhotos'
import { orderTrouble } from '../../sandbox/trouble'
import { photosIn, replacePhoto } from '../support/addPhoto'
import { choose } from '../support/controls'
import { expect, test } from '../support/fixtures'
import { radio } from '../support/locators'
import { answer, button, card, openTile, photograph, said, sign, submit, tab } from './covers'

const updated = '工单已更新，请重新确认'

/** Two phones with the same order before them. */
async function openOnBoth(phones: Page[], loginName: string, id: number) {
  // Both phones sign in with the same account, so a later refusal comes from the state of the
  // order and not from a difference in rights.
  for (const phone of phones) {
    await openTile(phone, loginName, '已派工单')
    await card(phone, id).click()
  }
}

test('who accepts an order that a colleague has accepted changes neither it nor its cover', async ({
  page,
  anotherPhone,
}) => {
  const { id } = seedOrder('S3', 'outsourced approved handed started repaired', { coverType: 'coverType002' })
  const late = await anotherPhone()
  await openOnBoth([page, late], 'jgpaidan', id)
  // Both forms are filled before the first is sent, with different serials, so that the stored
  // binding tells whose acceptance counted.
  for (const [phone, serial] of [
    [page, 'JG-0001'],
    [late, 'JG-0002'],
  ] as const) {
    await phone.getByRole('switch', { name: '是否合格' }).click()
    await photograph(phone, '验收照片')
    await phone.getByLabel('井盖二维码信息录入').fill(serial)
    await choose(phone, '生产厂家', '南岭铸造厂')
    await choose(phone, '批次号', 'PC-2501')
    await choose(phone, '规格型号', '重型 D400 φ700')
    await choose(phone, '施工单位', '安渠市政工程有限公司')
  }
  // submit waits for the list to return, so the first acceptance is finished before the second is
  // sent.
  await submit(page)
  await button(late, '提交').click()
  await said(late, updated)
  await expect(tab(late, '待处理')).toBeVisible()
  // The array must match in length too: a second binding for this order would fail the check, as
  // would JG-0002.
  expect(bindings.value.filter(({ coverrepairId }) => coverrepairId === id)).toMatchObject([{ codeNo: 'JG-0001' }])
})

test('an order that has been given to a dispatcher since he read the list waits there for him', async ({ page }) => {
  const dispatcher = findAccount('jgpaidan')!
  const { id } = seedOrder('S3', 'outsourced approved handed started repaired')
  await openTile(page, dispatcher.loginName, '已派工单')
  const { roles } = dispatcher
  await expect(card(page, id)).toBeVisible()
  // Without roles the account does not count among the handlers, so the list loaded next describes
  // the order as not his.
  dispatcher.roles = []
  // The wait is set up before the tap, because a quick answer could otherwise be missed. The roles
  // may return only after that answer, or the list would already name him.
  const answered = page.waitForResponse(/coverRepairList/)
  await tab(page, '全部').click()
  await answered
  dispatcher.roles = roles
  const listed = (await card(page, id).textContent())!
  await card(page, id).click()
  // No colon may stand between the label and the name, which keeps the match from running on into
  // a later field.
  const handlers = new RegExp(`当前待办人:[^:]*${dispatcher.name}`)
  await expect(page.getByRole('region', { name: '基本信息' })).toContainText(handlers)
  await page.goBack()
  // The card names only the first of those who handle it.
  await expect(card(page, id)).not.toHaveText(listed)
  await card(page, id).click()
  await expect(tab(page, '验收')).toBeVisible()
})

test('two who edit a draft keep what the other has changed, until one of them submits it', async ({
  page,
  anotherPhone,
}) => {
  const order = seedOrder('S2', 'saved')
  // Both ids are taken now, as the order's own list changes when photos are deleted.
  const [first, second] = order.fileIds
  const colleague = await anotherPhone()
  await openOnBoth([page, colleague], 'jgpaidan', order.id)
  await tab(colleague, '工单类型').click()
  await choose(colleague, '问题描述', '其他')
  await colleague.getByPlaceholder('请输入其他问题描述').fill('井盖被车压裂')
  await submitDraft(colleague, '保存')

  await tab(page, '处理意见').click()
  await radio(page, '人行道').click()
  await tab(page, '拍照').click()
  await button(page, '删除照片1').click()
  await button(page, '确认删除').click()
  await submitDraft(page, '保存')
  // The second save comes from a form opened before the first. It must bring its road type and its
  // deletion without putting the old problem description back.
  expect(order).toMatchObject({ problemDescribe: '井盖被车压裂', roadType: 'roadType003', fileIds: [second] })
  expect(storedFiles.value.some(({ id }) => id === first)).toBe(false)

  // The saves led both phones back to the list. They open the draft again, so that both hold the
  // same state before one of them submits it.
  for (const phone of [page, colleague]) await card(phone, order.id).click()
  await tab(page, '拍照').click()
  await photograph(page, '维修前照片')
  await submitDraft(page, '提交')
  await tab(colleague, '拍照').click()
  await button(colleague, '删除照片1').click()
  await button(colleague, '确认删除').click()
  await button(colleague, '保存').click()
  await said(colleague, updated)
  expect(order).toMatchObject({ status: '4', fileIds: [second, expect.any(String)] })
  // The refused save must not have deleted the file beforehand, since the submitted order still
  // refers to it.
  expect(storedFiles.value.some(({ id }) => id === second)).toBe(true)
})

async function submitDraft(page: Page, name: string) {
  // Suits only a save that succeeds; the refused one above is tapped directly and judged by its
  // message.
  await button(page, name).click()
  await expect(tab(page, '待处理')).toBeVisible()
}

test('an order that a colleague has handed on does not go to another crew', async ({ page, anotherPhone }) => {
  const [moved, own] = ['S3', 'S2'].map((well) => seedOrder(well, 'outsourced approved'))
  const colleague = await anotherPhone()
  for (const phone of [page, colleague]) {
    await openTile(phone, 'jgjiedan', '已派工单')
    await button(phone, '转派工单').click()
    await card(phone, moved!.id).click()
  }
  await card(page, own!.id).click()
  // The colleague goes first, and his list must be back before the other phone confirms. By then
  // that phone has chosen two orders, one of which has moved on.
  for (const phone of [colleague, page]) {
    await button(phone, '下一步').click()
    await choose(phone, '转派人', '曾国平')
    await button(phone, '确认').click()
    if (phone === colleague) await expect(button(phone, '转派工单')).toBeVisible()
  }
  await said(page, `工单${moved!.id}已更新，请重新确认`)
  // One outdated order holds up the whole choice: the other one is still at 4 and has not been
  // handed on either.
  expect(own!.status).toBe('4')
  await button(page, '确认').click()
  await expect(button(page, '转派工单')).toBeVisible()
  // One step to 6 for each: the colleague's for the first order, and the second 确认 for the other.
  // A 2 would mean that an order was handed on twice.
  expect(
    [moved!, own!].map(({ processList }) => processList.filter(({ nextStatus }) => nextStatus === '6').length),
  ).toEqual([1, 1])
})

test('a change of opinion is judged as it is on the screen', async ({ page, anotherPhone }) => {
  const { id } = seedOrder('S2', 'outsourced approved handed changed')
  const late = await anotherPhone()
  await openOnBoth([page, late], 'jgadmin', id)
  for (const phone of [page, late]) {
    // The refusal is finished before the approval is sent. The late phone returns to its list as
    // well, but with the message that its view was outdated.
    await button(phone, phone === page ? '不通过' : '通过').click()
    await answer(phone, '确定')
    await expect(tab(phone, '待处理')).toBeVisible()
  }
  await said(late, updated)
})

test('two who edit a receipt keep what the other has changed', async ({ page, anotherPhone }) => {
  const draft = receipts.value.find(({ logstate }) => logstate === '暂存')!
  const [copy] = seedPhotos({ server: 'vrek', bizId: 0, bizType: 'uploadReceiveFile' })
  const [signed] = seedPhotos({ server: 'vrek', bizId: 0, bizType: 'constructionSign' })
  // The draft gets one photo and one signature before a phone opens it, so both begin with the
  // same files.
  Object.assign(draft, { uploadReceiveFileIds: [copy!.id], constructionSignIds: [signed!.id] })
  const colleague = await anotherPhone()
  const open = (phone: Page) => phone.getByRole('article').filter({ hasText: draft.receiveCode }).click()
  for (const phone of [page, colleague]) {
    await openTile(phone, 'jgcangguan', '甲供井盖-接收井盖工单列表')
    await open(phone)
  }
  await colleague.getByLabel('接收地址').fill('二号仓库')
  await photograph(colleague, '上传签收单')
  await button(colleague, '保存').click()
  await expect(colleague.getByRole('article').first()).toBeVisible()
  await choose(page, '生产厂家', '南岭铸造厂')
  const copies = page.getByRole('group', { name: '上传签收单', exact: true })
  await replacePhoto(page, copies)
  await sign(page, '施工单位签名')
  // Merging has to survive a lost answer too: the save is carried out, but the phone does not hear
  // of it.
  orderTrouble({ path: '/vrek/wellReceiveRecord/saveOrUpdateReceiveRecord', calls: 1, lost: true })
  await button(page, '保存').click()
  await expect(page.getByRole('article').first()).toBeVisible()
  expect(draft).toMatchObject({ receiveAddress: '二号仓库', productCompany: 'maker1' })
  await open(page)
  // One photo at first, a second from the colleague, then one replaced on this phone: 1 + 1 - 1 +
  // 1 = 2. Had the late save sent its own list alone, the colleague's photo would be gone.
  await expect(photosIn(copies)).toHaveCount(2)
  const signature = button(page, '施工单位签名').getByRole('img')
  // The last id belongs to the newest signature, and that is the one the form must show.
  await expect(signature).toHaveAttribute('src', new RegExp(`id=${draft.constructionSignIds.at(-1)}`))
})
