/*
 * Takes orders through the forms that report a repair or ask for more time, and checks the result
 * both on the screen and in what the sandbox stores. Each test signs in, picks an order straight
 * out of `workOrders`, opens a form with `openOver`, fills it in and submits. Troubles are set
 * with `orderTrouble` just before the submit they should meet, so filling in the form is not
 * disturbed. A failed submit is repeated on the same form, and the stored files and trail then
 * show what the repetition did.
 */
import type { Page } from '@playwright/test'
import { findAccount } from '../../sandbox/accounts'
import { storedFiles, uploads } from '../../sandbox/services/common/files'
import { trailOf } from '../../sandbox/services/workOrderList/orderTrail'
import { workOrders } from '../../sandbox/services/workOrderList/workOrders'
import { orderTrouble } from '../../sandbox/trouble'
import type { DeviceWorkOrder } from '../../src/net/deviceIotService'
import { choose } from '../support/controls'
import { expect, test } from '../support/fixtures'
import { lookAtMessage } from '../support/lookAtMessage'
import { openScreen } from '../support/openScreen'
import { takePhotos } from './orderForms'
import { signIn } from '../support/signIn'

/** A fault on which the operations unit is at work. */
const faultAtWork = (type?: string) =>
  workOrders.value.find((order) => order.state === 2 && order.reportType === 5 && (!type || order.type === type))!

/** With one screen between it and the home, to which it goes back when all is done. */
async function openOver(page: Page, screen: string, { reportType, workNo }: DeviceWorkOrder, query: object) {
  await page.getByRole('button', { name: '监测设备工单' }).click()
  // The list has to be entered before `openScreen` runs, or the screen in between would be missing
  // when the form goes back. As `query` is spread last, a `workNo` in it would win over the
  // order's own.
  await expect(page).toHaveURL(/#\/workOrderList/)
  await openScreen(page, screen, { reportType, workNo, ...query })
}
const isHome = (page: Page) => expect(page).toHaveURL(/#\/appHome/)
const submit = (page: Page) => page.getByRole('button', { name: '提交' }).click()

test('a battery that was replaced is handled once, also when its approval fails at first', async ({ page }) => {
  await signIn(page, 'yunwei')
  const order = faultAtWork()
  await openOver(page, '/order/handleDone', order, { orderData: order })
  await submit(page)
  await expect(page.getByText('请选择故障原因', { exact: true }).last()).toBeVisible()

  await choose(page, '故障原因', '电池故障')
  await choose(page, '处置方式', '更换部件')
  await choose(page, '更换部件', '主机')
  await page.getByLabel('处理详情').fill('已更换电池和主机')
  // `takePhotos` adds one photo for each name it is given, so naming the group twice puts two
  // photos into it. The two owners expected among the uploads at the end are these.
  await takePhotos(page, '现场照片', '现场照片')
  await lookAtMessage(page, 'yunwei')
  // Each trouble lasts for one call. The first submit loses the answer to its update and has its
  // review refused, which ends in 处理失败; the second gets through.
  orderTrouble({ path: '/iot/workOrder/update', calls: 1, lost: true })
  orderTrouble({ path: '/iot/deviceError/review', calls: 1, msg: '系统繁忙' })
  await submit(page)
  await expect(page.getByText('处理失败')).toBeVisible()
  await submit(page)
  await expect(page.getByText('提交成功')).toBeVisible()
  await isHome(page)

  expect(order.content).toMatchObject({
    reason: '电池故障',
    handleDetail: '主机',
    handlePerson: '梁浩',
    _subState: '待评分',
  })
  // A repeated submit that handled the order afresh would leave two such entries. The uploads are
  // compared as a whole list, so photos sent again would show as well.
  expect(trailOf(order.workNo).filter(({ description }) => description === '处理完成')).toHaveLength(1)
  const owner = { bizId: order.orderSeq, bizType: 'deviceError_processCompleted_gz' }
  expect(uploads()).toMatchObject([owner, owner])
})

test('a silent device that came back by itself is approved while the user is somewhere else already', async ({
  page,
}) => {
  await signIn(page, 'yunwei')
  const order = faultAtWork('设备离线')
  await openOver(page, '/order/handleDone', order, { orderData: order })
  await page.getByRole('switch', { name: '已自动上线' }).check()
  await expect(page.getByLabel('处理详情')).toHaveValue('设备自动上线')
  await expect(page.getByRole('combobox', { name: '故障原因' })).toHaveCount(0)
  await takePhotos(page, '现场照片')
  await submit(page)
  await isHome(page)
  // The home appears without waiting for the approval, so the trail is polled until both entries
  // are there. Other entries may stand between them.
  await expect
    .poll(() => trailOf(order.workNo).map(({ description }) => description))
    .toEqual(expect.arrayContaining(['处理完成', expect.stringContaining('管理员自动通过审核')]))
  // The trail has its newest entry first. The approval bears the name of the administrator's
  // account, although yunwei is signed in.
  expect(trailOf(order.workNo)[0]!.userName).toBe(findAccount('shebeiguanli')!.name)
  await expect(page.locator('.loadingMask')).toBeHidden()
})

test('photos of an earlier request for more time go when the new one is filed, and not before', async ({ page }) => {
  await signIn(page, 'yunwei')
  const order = workOrders.value.find(({ workFlowState }) => workFlowState === '延期待审核')!
  const photos = () =>
    storedFiles.value
      .filter((file) => file.bizId === order.orderSeq && file.bizType === 'deviceError_delayApply')
      .map(({ id }) => id)
  const former = photos()
  // Without former photos the comparisons below would hold even if nothing were ever removed.
  expect(former.length).toBeGreaterThan(0)

  await openOver(page, '/order/extensionApply', order, { delayImgIds: former.join() })
  await choose(page, '延期原因', '恶劣天气')
  await takePhotos(page, '现场照片')
  orderTrouble({ path: '/iot/deviceError/delayApply', calls: 1, msg: '服务维护中' })
  await submit(page)
  await expect(page.getByText('服务维护中')).toBeVisible()
  // The refused request has neither removed a former photo nor filed the new one under this order.
  expect(photos()).toEqual(former)

  await submit(page)
  await expect(page.getByText('延期申请成功')).toBeVisible()
  await isHome(page)
  // Now only the new photo is left. A single upload after two submits means that the second one
  // used the photo already sent.
  expect(photos()).toEqual(uploads().map(({ id }) => id))
  expect(uploads()).toHaveLength(1)
  expect(order).toMatchObject({ delayReason: '恶劣天气', delayDate: '' })
})
