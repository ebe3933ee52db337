/*
 * Follows cover repair orders and cover receipts through the hands of dispatcher, approver,
 * receiver, crew and storekeeper, with a phone for each role that takes part. What one phone sends
 * is seen on the next, and the sandbox's orders, receipts and bindings are checked in between.
 * Troubles are set for a single path shortly before the tap that calls it; a lost answer must not
 * stop the work, and a refusal must leave everything ready for another try. A phone that has been
 * waiting loads its list again before it opens an order that others have moved on.
 */
import type { Page } from '@playwright/test'
import { bindings, receipts } from '../../sandbox/services/wellLidMaintain/covers'
import { orders } from '../../sandbox/services/wellLidMaintain/orders'
import { seedOrder } from '../../sandbox/services/wellLidMaintain/seeds'
import { orderTrouble, troubles } from '../../sandbox/trouble'
import type { GraphicsLayer } from '../../src/map/contract'
import { photosIn, replacePhoto } from '../support/addPhoto'
import { choose, picker } from '../support/controls'
import { expect, test } from '../support/fixtures'
import { radio } from '../support/locators'
import { tapMap } from '../support/mapPage'
import { resultUnknown } from '../support/resultUnknown'
import { answer, back, button, card, openOrder, openTile, photograph, said, screen, sign, submit, tab } from './covers'

/** The server does what it is asked, and its answer is lost on the way: the errand has to go on all the same. */
const lose = (path: string) => orderTrouble({ path: `/vrek/${path}`, calls: 1, lost: true })

async function pickWell(page: Page, cuuid: string, place: { x: number; y: number }) {
  // The prompt shows that the map is ready for a choice; a tap before it might not count. The
  // radio then settles which facility is meant, as the tap gives only a place.
  await said(page, '请在地图上选择问题设施')
  await tapMap(page, place)
  await radio(page, cuuid).click()
}

async function handOn(receiver: Page, id: number) {
  await button(receiver, '转派工单').click()
  await card(receiver, id).click()
  await button(receiver, '下一步').click()
  await choose(receiver, '转派人', '曾国平')
  await button(receiver, '确认').click()
  // A missing card could also mean that another screen is showing. The button proves that the list
  // is back and ready for another round.
  await expect(card(receiver, id)).toBeHidden()
  await expect(button(receiver, '转派工单')).toBeVisible()
}

test('an outsourced order goes from the well to a failed and then a passed acceptance', async ({
  page,
  anotherPhone,
}) => {
  // Four phones sign in and the order passes through two repairs, so the usual time limit is
  // tripled.
  test.slow()
  await openTile(page, 'jgpaidan', '新增工单')
  await pickWell(page, 'CU-S4', { x: 42790, y: 30184 })
  await said(page, '已选：CU-S4')
  await button(page, '下一步').click()
  await expect(tab(page, '基本信息')).toBeVisible()
  await button(page, '提交').click()
  await said(page, '工单类型-问题描述不能为空')
  await choose(page, '问题描述', '其他')
  await page.getByPlaceholder('请输入其他问题描述').fill('井盖被车压裂')
  await radio(page, '计划工单').click()
  // 2.5 is stored as 60 below, which is 2.5 × 24.
  await page.getByLabel('处理时限').fill('2.5')
  await radio(page, '外委').click()
  await choose(page, '任务来源', '市民热线')

  // A look at the map loses nothing.
  await tab(page, '基本信息').click()
  // The address leads to the map. The tab must still hold what was typed when the map is closed
  // again.
  await page.getByRole('button', { name: /天河区/ }).click()
  await page.getByRole('region', { name: '已选设施' }).getByRole('button', { name: '关闭' }).click()
  await tab(page, '工单类型').click()
  await expect(page.getByPlaceholder('请输入其他问题描述')).toHaveValue('井盖被车压裂')

  await tab(page, '处理意见').click()
  await choose(page, '井盖类型', '球墨铸铁井盖')
  await radio(page, '沥青路面').click()
  await choose(page, '维修内容', '更换井盖')
  await choose(page, '超标准需求或维修量', '修复周边路面___平方米')
  // The quantity takes the place of the blank in the chosen text, between single underscores: ___
  // becomes _1.5_.
  await page.getByRole('textbox', { name: '维修量' }).fill('1.5')
  await choose(page, '派单标段', '一标段')
  await tab(page, '拍照').click()
  await photograph(page, '维修前照片')
  await photograph(page, '维修前照片')
  await button(page, '提交').click()
  await button(page, '已派工单').click()
  // A new order stands first in the list. The object is kept, and its later status is read from it
  // without another search.
  const order = orders.value[0]!
  const { id } = order
  expect(order).toMatchObject({
    status: '3',
    wellUsid: 'S4',
    problemDescribe: '井盖被车压裂',
    timeLimit: 60,
    describe: '修复周边路面_1.5_平方米',
  })
  expect(order.fileIds).toHaveLength(2)

  const approver = await openTile(await anotherPhone(), 'jgshenpi', '已派工单')
  await card(approver, id).click()
  lose('coverRepair/orderAudit')
  await button(approver, '通过').click()
  await answer(approver, '确定')
  await expect(tab(approver, '待处理')).toBeVisible()
  // Approval has left the order with someone else, so it must vanish from the approver's open work
  // although the answer was lost.
  await expect(card(approver, id)).toBeHidden()
  await approver.close()

  const receiver = await openTile(await anotherPhone(), 'jgjiedan', '已派工单')
  await handOn(receiver, id)
  const crew = await openTile(await anotherPhone(), 'jgwaiwei', '已派工单')
  await card(crew, id).click()
  lose('coverRepair/wwzzDisposeOrder')
  await button(crew, '开始维修').click()
  // Cancelling leaves the form but not the repair: it has begun with 开始维修, and the card says so.
  await button(crew, '取消').click()
  await expect(card(crew, id)).toContainText('维修中')
  await card(crew, id).click()
  await photograph(crew, '维修后照片')
  lose('coverRepair/saveAcceptanceData')
  await submit(crew)

  await openOrder(page, id)
  // The switch has not been touched, which counts as not passed, and for that a reason is
  // required.
  await button(page, '提交').click()
  await said(page, '验收-不合格理由不能为空')
  await page.getByLabel('不合格理由').fill('井盖仍有异响')
  await photograph(page, '验收照片')
  await submit(page)
  expect(order.status).toBe('-9')

  // After a failed acceptance the order returns to the receiver, who has to hand it on again
  // before the crew can start.
  await tab(receiver, '待处理').click()
  await handOn(receiver, id)
  await openOrder(crew, id)
  await button(crew, '开始维修').click()
  // No photo is added in the second round, and the repair can still be sent.
  await submit(crew)

  await openOrder(page, id)
  await expect(page.getByRole('region', { name: '上次维修验收' })).toContainText('井盖仍有异响')
  await page.getByRole('switch', { name: '是否合格' }).click()
  await submit(page)
  await tab(page, '全部').click()
  await expect(card(page, id)).toContainText('已验收')

  // Contractors do without the map's tools while the module is open.
  const tools = crew.getByRole('toolbar', { name: '地图工具' })
  await expect(tools).toHaveCount(0)
  // The first step back leads to the module's tiles, the second out of the module to the map,
  // where the tools return.
  await back(crew)
  await expect(button(crew, '已派工单')).toBeVisible()
  await back(crew)
  await expect(tools).toBeVisible()
})

test('a crew changes the opinion, and the change is approved', async ({ page, anotherPhone }) => {
  const { id } = seedOrder('S2', 'own handed')
  await openTile(page, 'jgbanzu', '已派工单')
  await expect(card(page, id)).toBeVisible()
  // Whoever only reads needs no answer, and keeps his place when the order is read anew.
  lose('coverRepair/getWellCoverOrders')
  await card(page, id).click()
  const photos = page.getByRole('region', { name: '施工拍照' })
  await photos.scrollIntoViewIfNeeded()
  await button(page, '申请变更处理意见').click()
  await expect(button(page, '提交')).toBeVisible()
  await page.goBack()
  // The change form covered the order for a moment. Coming back must not throw the reader to the
  // top again.
  await expect(photos).toBeInViewport()
  await button(page, '申请变更处理意见').click()
  // An unchanged opinion is not worth an approval, so it is stopped on the phone before a photo is
  // even asked for.
  await button(page, '提交').click()
  await said(page, '未检测到内容有改动')
  await choose(page, '维修内容', '加装防坠网')
  await button(page, '提交').click()
  await said(page, '拍照-井内现状不能为空')
  await photograph(page, '井内现状')
  await submit(page)

  const approver = await openTile(await anotherPhone(), 'jgadmin', '已派工单')
  await card(approver, id).click()
  await expect(approver.getByRole('region', { name: '申请变更的处理意见' })).toContainText('加装防坠网')
  await expect(approver.getByRole('term').filter({ hasText: '井内现状' })).toBeVisible()
  await button(approver, '通过').click()
  await answer(approver, '确定')
  await expect(tab(approver, '待处理')).toBeVisible()

  await openOrder(page, id)
  await expect(page.getByRole('region', { name: '变更后的处理意见' })).toContainText('加装防坠网')
  await expect(page.getByRole('region', { name: '变更前的处理意见' })).toContainText('更换井盖')
  // Exactly one photo was taken, so a second here would mean that it was stored twice.
  await expect(page.getByRole('group', { name: '井内现状' }).getByRole('button', { name: /^查看照片/ })).toHaveCount(1)
})

test('an order is sent back with a reason, and the warranty keeps it from a contractor', async ({
  page,
  anotherPhone,
}) => {
  const order = seedOrder('S5', 'outsourced', { address: '待查' })
  // With no address stored, the one checked at the end has to come from the dispatcher's phone.
  order.address = ''
  const approver = await openTile(await anotherPhone(), 'jgshenpi', '已派工单')
  await card(approver, order.id).click()
  await button(approver, '不通过').click()
  await answer(approver, '确定')
  await approver.getByRole('textbox', { name: '不通过原因' }).fill('请核对保修期')
  await answer(approver, '确认')
  await expect(tab(approver, '待处理')).toBeVisible()

  await openTile(page, 'jgpaidan', '已派工单')
  await card(page, order.id).click()
  await said(page, '请核对保修期')
  // The address has to be there before saving, because it is part of what is stored.
  await expect(page.getByRole('button', { name: /天河区/ })).toBeVisible()
  await button(page, '保存').click()
  await said(page, '该井盖处于质保期中（工单编号：10002)')
  await answer(page, '确定')
  await tab(page, '工单类型').click()
  // The warranty stands in the way of a contractor only. With the order given to an own crew, the
  // section is emptied and the submit leads straight to 4, the status that an outsourced order has
  // after its approval.
  await radio(page, '自有班组').click()
  await submit(page)
  expect(order).toMatchObject({ status: '4', section: '', address: expect.stringContaining('天河区') })
})

test('a cover is received, bound to an order and found by its code', async ({ page, phone, anotherPhone }) => {
  // The scanner's answer is laid down now and used at the very end, when the bound cover is looked
  // up by its code.
  await phone.answers({ scanner: { code: 'JG-0007' } })
  await openTile(page, 'jgcangguan', '甲供井盖-新增施工单位接收井盖单')
  await choose(page, '生产厂家', '南岭铸造厂')
  const count = page.getByRole('textbox', { name: '本单井盖规格型号数量' })
  await count.fill('999999999')
  // A huge number must not bring up as many pickers; the form stops at three.
  await expect(picker(page, '规格型号')).toHaveCount(3)
  await count.fill('1')
  await choose(page, '规格型号', '重型 D400 φ700')
  await choose(page, '接收单位', '安渠市政工程有限公司')
  const before = receipts.value.length
  await photograph(page, '上传签收单')
  await sign(page, '施工单位签名')
  // The server has taken it, and then the line is dead for a while.
  lose('wellReceiveRecord/saveOrUpdateReceiveRecord')
  // With the list failing as well, the phone cannot find out whether the lost save arrived, and
  // has to say that the result is unknown.
  orderTrouble({ path: '/vrek/wellReceiveRecord/listPage', calls: 100, status: 504 })
  await button(page, '保存').click()
  await resultUnknown(page)
  // Zero calls lifts the trouble, so the next save and the list work again.
  orderTrouble({ path: '/vrek/wellReceiveRecord/listPage', calls: 0 })
  const copies = page.getByRole('group', { name: '上传签收单', exact: true })
  await replacePhoto(page, copies)
  await button(page, '保存').click()

  await button(page, '甲供井盖-接收井盖工单列表').click()
  // Two saves, one receipt: the second must update the one already stored, which the phone has not
  // heard of.
  expect(receipts.value).toHaveLength(before + 1)
  expect(receipts.value[0]!.receiveCode).not.toBe('')
  await page.getByRole('article').first().click()
  await expect(picker(page, '规格型号')).toContainText('重型')
  await expect(page.getByLabel('接收地址')).toHaveValue(/天河区/)
  // The photo was replaced between the saves, so the first one must not be left beside it.
  await expect(photosIn(copies)).toHaveCount(1)
  for (const line of ['施工单位签名', '排水公司验收人员签名1', '排水公司验收人员签名2']) await sign(page, line)
  await button(page, '提交').click()
  await expect(page.getByRole('article').first()).toContainText('已入库')
  // No amount was entered in this walk, so 500 is what a chosen model gets without one.
  expect(receipts.value[0]).toMatchObject({ wellReceiveModelRltList: [{ modelType: 'D400-700', modelSum: 500 }] })
  lose('wellReceiveRecord/listPage')
  await page.getByRole('article').first().click()
  // A receipt that has been taken into stock can still be opened, but no longer signed.
  await expect(button(page, '施工单位签名')).toBeDisabled()
  await back(page)

  const { id } = seedOrder('S3', 'outsourced approved handed started', { coverType: 'coverType002' })
  const crew = await openTile(await anotherPhone(), 'jgwaiwei', '已派工单')
  await card(crew, id).click()
  await photograph(crew, '维修后照片')
  await photograph(crew, '甲供井盖二维码照片')
  // It counts without "确认".
  await crew.getByLabel('井盖二维码信息录入').fill(' JG-0007 ')
  await button(crew, '提交').click()
  await said(crew, '甲供井盖-生产厂家不能为空')
  await choose(crew, '生产厂家', '南岭铸造厂')
  await choose(crew, '批次号', 'PC-2501')
  await choose(crew, '规格型号', '重型 D400 φ700')
  await choose(crew, '施工单位', '安渠市政工程有限公司')
  await submit(crew)
  // The blanks around the typed code are gone, and the cover has received the x of its well, S3.
  expect(bindings.value[0]).toMatchObject({ coverrepairId: id, codeNo: 'JG-0007', x: 42760 })

  await back(page)
  await button(page, '甲供井盖-扫一扫').click()
  // A code that is bound to no order must end in a message. The scan after it gives JG-0007, which
  // was bound just now, and so leads to the order.
  await page.getByPlaceholder('请输入流水号').fill('JG-0008')
  await button(page, '通过流水号查询').click()
  await said(page, '未找到对应工单')
  await button(page, '通过扫一扫查询').click()
  await expect(page.getByRole('region', { name: '基本信息' })).toContainText('CU-S3')
  await expect(page.getByRole('region', { name: '甲供井盖信息' })).toContainText('南岭铸造厂')
})

test('the map leads to the orders of a well, and failures lose nothing', async ({ page }) => {
  const order = seedOrder('S4', 'outsourced approved handed started repaired', { coverType: 'coverType002' })
  const { id, fileIds } = order
  // Copies a seeded binding, so at least one must exist. The order thus starts with an old cover,
  // which the new code has to replace.
  bindings.value.push({ ...bindings.value[0]!, id: 2, coverrepairId: id, codeNo: 'JG-0009' })
  await openTile(page, 'jgpaidan', '井盖维修地图查看')
  const bubbles = () =>
    page.evaluate(async () => {
      const { currentMap, baseView } = await window.mapStore.getUpArcgis()
      // The poll runs this again and again. Setting the zoom only when it differs keeps it from
      // disturbing the view while the bubbles are being drawn.
      if (baseView.zoom !== 11) baseView.zoom = 11
      return (currentMap.findLayerById('aggregationLayer') as GraphicsLayer).graphics.length
    })
  await expect.poll(bubbles).toBeGreaterThan(1)
  await pickWell(page, 'CU-S4', { x: 42790, y: 30184 })
  await button(page, '下一步').click()
  await said(page, '【井盖CU-S4】工单列表')

  // One call fails with the given message and the next one goes through, so repeating the same tap
  // is enough to recover.
  const fail = (path: string, msg: string) => troubles.value.push({ path: `/vrek/${path}`, calls: 1, msg })
  fail('coverRepairDict/getDictRltByProject', '字典服务繁忙')
  await card(page, id).click()
  await said(page, '字典服务繁忙')
  // Without its dictionary the form is incomplete, so it must not offer to send anything until it
  // has been loaded again.
  await expect(button(page, '提交')).toBeHidden()
  await button(page, '重新加载').click()
  await expect(screen(page)).toContainText('JG-0009')
  await page.getByRole('switch', { name: '是否合格' }).click()
  // A photo that could not be stored goes out with the order.
  fail('uploadFile/batchUploadFile', '存储繁忙')
  await button(page, '添加照片').click()
  await button(page, '拍照').click()
  // This button appears once the upload has failed, so the submit below surely starts with a photo
  // that is not stored.
  await button(page, '重新上传照片1').waitFor()
  fail('coverRepair/saveAcceptanceData', '系统维护中')
  await button(page, '提交').click()
  await said(page, '系统维护中')
  // The acceptance closes the order, so its cover goes first.
  await page.getByLabel('新二维码流水号').fill('JG-0010')
  fail('codeInfo/saveOrUpdateCodeInfo', '流水号已停用')
  await button(page, '提交').click()
  await said(page, '关联甲供井盖信息失败：流水号已停用')
  // Had the acceptance gone out before the cover, the order would be closed by now without its new
  // code.
  expect(order.status).toBe('9')
  lose('codeInfo/saveOrUpdateCodeInfo')
  lose('coverRepair/saveAcceptanceData')
  await button(page, '提交').click()
  await expect(card(page, id)).toContainText('已验收')
  // Three submits, one photo more: a repeated try must not attach it again.
  expect(order.fileIds).toHaveLength(fileIds.length + 1)
  // The new code has taken the place of JG-0009; a binding added beside it would make the list too
  // long.
  expect(bindings.value.filter(({ coverrepairId }) => coverrepairId === id)).toMatchObject([{ codeNo: 'JG-0010' }])
})
