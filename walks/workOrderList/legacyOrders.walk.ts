/*
 * Leads orders of the earlier work flow from one role to the next, through the list of old orders
 * and its tabs. A test picks one seeded order, and each role signs in on the same page, finds it
 * under the tab its state belongs to, and acts. The order object in the sandbox carries the state
 * between the roles, so the sections of a test depend on their order. Failures are planted with
 * orderTrouble just before the press that is to meet them, and the stored order, trail and uploads
 * show what became of it.
 */
import type { Page } from '@playwright/test'
import type { LegacyWorkOrder } from '../../src/net/deviceIotService'
import { uploads } from '../../sandbox/services/common/files'
import { legacyOrders } from '../../sandbox/services/workOrderList/legacyOrders'
import { trailOf } from '../../sandbox/services/workOrderList/orderTrail'
import { orderTrouble } from '../../sandbox/trouble'
import { choose } from '../support/controls'
import { expect, test } from '../support/fixtures'
import { press } from '../support/locators'
import { takePhotos } from './orderForms'
import { signIn } from '../support/signIn'

const isAt = (page: Page, title: string) => expect(page.getByRole('heading', { level: 1, name: title })).toBeVisible()
const says = (page: Page, words: string | RegExp) => expect(page.getByText(words)).toBeVisible()

const seeded = (type: string, state: string) =>
  legacyOrders.value.find(({ workFlowType, workFlowState }) => workFlowType === type && workFlowState === state)!

/** Signs somebody in, who finds an order in the list. */
async function open(
  page: Page,
  loginName: string,
  tab: string,
  { facilityName, applyDate, reportDate }: LegacyWorkOrder,
) {
  await signIn(page, loginName)
  await press(page, '设备旧工单')
  await page.getByRole('tab', { name: tab }).click()
  // Name and date together have to single out one card, because a Playwright click fails when its
  // locator matches several. The application date is used where there is one, and the report date
  // only when it is null or undefined.
  const order = page
    .getByRole('article')
    .filter({ hasText: facilityName })
    .filter({ hasText: applyDate ?? reportDate })
  await order.getByRole('button').click()
  await isAt(page, '工单详情')
}

test('a take-down is done with a photo and passes the branch and the administrator', async ({ page }) => {
  // Triples the time limit, since three people sign in one after the other.
  test.slow()
  const order = seeded('设备拆除', '处理中')

  await open(page, 'yunwei', '处理中', order)
  await press(page, '拆除完成')
  await says(page, '请选择现场图片')
  await takePhotos(page, '现场照片')
  // The first upload is refused, and yet the same press ends in '处理成功' with one stored photo: the
  // app repeats the upload without asking the user.
  orderTrouble({ path: '/iot/sysUploadFile/uploadFile', calls: 1, msg: '磁盘已满' })
  await press(page, '拆除完成')
  await says(page, '处理成功')
  await isAt(page, '监测设备工单')
  expect(uploads()).toMatchObject([{ bizId: order.id, bizType: 'deviceTakeDown_handle' }])

  await open(page, 'fengongsitou', '待审核', order)
  await expect(
    page.getByRole('region', { name: '工单处理信息' }).getByRole('button', { name: '查看照片1' }),
  ).toBeVisible()
  // A refusal needs an opinion and leaves the state alone until there is one, while the approval
  // below goes through with the field empty.
  await press(page, '拒绝拆除')
  await says(page, '请填写审批意见')
  expect(order.workFlowState).toBe('分公司待审核')
  await press(page, '同意拆除')
  await says(page, '审核成功')
  await isAt(page, '监测设备工单')

  await open(page, 'shebeiguanli', '待审核', order)
  await press(page, '同意拆除')
  await says(page, '审核成功')
  expect(order.workFlowState).toBe('已完成')
})

test('who asked for more time is refused it, and mends the device', async ({ page }) => {
  test.slow()
  const order = seeded('设备故障', '延期待审核')

  await open(page, 'shebeiguanli', '待审核', order)
  await press(page, '发表评论')
  // An ampersand would cut the text short if it went into a query string or form body unencoded.
  await page.getByLabel('评论内容').fill('现场已通电 A&B')
  await press(page, '评论')
  await says(page, '现场已通电 A&B')

  await press(page, '拒绝延期')
  await says(page, '请填写审批意见')
  await page.getByLabel('审核意见').fill('三天内完成')
  // Two failures for one press: the refusal takes effect but its answer is lost, and the opinion
  // that follows is turned down.
  orderTrouble({ path: '/iot/deviceError/delayReview', calls: 1, lost: true })
  orderTrouble({ path: '/iot/workFlowComment/add', calls: 1, msg: '服务维护中' })
  await press(page, '拒绝延期')
  await says(page, /审核失败/)
  // The refusal stands already: only its opinion goes out once more.
  await expect(page.getByText(/审核失败/)).toBeHidden()
  // The opinion has to survive the failure, because the second press sends it from this field.
  await expect(page.getByLabel('审核意见')).toHaveValue('三天内完成')
  await press(page, '拒绝延期')
  await says(page, '审核成功')
  // The trail runs from newest to oldest. With the opinion first and the earlier comment right
  // behind it, the opinion was stored once; a second copy would have pushed the comment to the
  // third place.
  expect(
    trailOf(order.workNo)
      .slice(0, 2)
      .map(({ description }) => description),
  ).toEqual(['审核意见: 三天内完成', '现场已通电 A&B'])

  await open(page, 'yunwei', '处理中', order)
  await press(page, '处理完成')
  await isAt(page, '维修记录')
  await choose(page, '故障原因', '探头故障')
  await choose(page, '处置方式', '清理垃圾')
  await page.getByLabel('处理详情').fill('探头已清洗')
  await takePhotos(page, '现场照片')
  await press(page, '提交')
  await says(page, '提交成功')
  await isAt(page, '监测设备工单')
  expect(order).toMatchObject({ workFlowState: '分公司待审核', reason: '探头故障', handlePerson: '梁浩' })
  // toMatchObject compares the length of arrays too, so a photo stored twice would fail here.
  expect(uploads()).toMatchObject([{ bizId: order.id, bizType: 'deviceError_processCompleted' }])
})

test('whoever steps back to an order that was just handled is not offered it again', async ({ page }) => {
  const order = seeded('设备故障', '处理中')
  await open(page, 'yunwei', '处理中', order)
  await press(page, '处理完成')
  await choose(page, '故障原因', '电池故障')
  await choose(page, '处置方式', '其他')
  await page.getByLabel('处理详情').fill('已更换电池')
  await takePhotos(page, '现场照片')
  // The failing call is not the one that moves the order on: after '处理失败' the order nevertheless
  // waits for the branch.
  orderTrouble({ path: '/iot/deviceError/review', calls: 1, msg: '系统繁忙' })
  await press(page, '提交')
  await says(page, '处理失败')
  await press(page, '返回')
  await isAt(page, '工单详情')
  // The detail has to read the order again on the way back. With what it held before, it would
  // still offer '处理完成'.
  await says(page, '待分公司审核')
  await expect(page.getByRole('button', { name: '处理完成' })).toHaveCount(0)
})
