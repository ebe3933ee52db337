/*
 * Plays whole orders through with two people on two phones, who take turns on the same order.
 * `staff` signs somebody in and returns their basic moves, from which `reportFault`, `start` and
 * `repair` build longer steps. These steps begin at the home and end there through `succeeds`, so
 * they can follow one another in any order the state of the work order allows. The people find an
 * order by the words typed into it, and at the end the stored order and its trail are compared
 * with what they did.
 */
import type { Page } from '@playwright/test'
import { trailOf } from '../../sandbox/services/workOrderList/orderTrail'
import { workOrders } from '../../sandbox/services/workOrderList/workOrders'
import { orderTrouble } from '../../sandbox/trouble'
import { choose } from '../support/controls'
import { expect, test } from '../support/fixtures'
import { takePhotos } from './orderForms'
import { signIn } from '../support/signIn'

/**
 * Serves both as the search text and as the name of the button to press, so it has to match a
 * single device.
 */
const facility = '滨江1号井'

/**
 * The second phone is set up only for a walk that asks for `colleaguePage`.
 */
const walk = test.extend<{ colleaguePage: Page }>({
  /** The phone of somebody else, who works at the same time. */
  colleaguePage: async ({ anotherPhone }, use) => use(await anotherPhone()),
})

/** Signs somebody in who raises orders and brings them on. */
async function staff(page: Page, name: string) {
  await signIn(page, name)
  // Exact names keep buttons apart that begin alike: 提交 would otherwise match 提交评价 too.
  const press = (button: string) => page.getByRole('button', { name: button, exact: true }).click()
  const sees = (title: string) => expect(page.getByRole('heading', { level: 1, name: title })).toBeVisible()

  return {
    page,
    press,
    /** Is told that it went well, and is back in the list. */
    async succeeds(words: string) {
      // The words have to be seen before the clock is moved on, since only then is the timer that
      // ends them sure to run.
      await expect(page.getByText(words, { exact: true })).toBeVisible()
      // As long as the words stand.
      await page.clock.runFor(1500)
      await sees('监测设备工单')
      // Leaves the list for the home, where `raise` and `open` look for their first button.
      await press('返回')
    },
    async raise(type: string) {
      await press('监测设备工单')
      await press('上报工单')
      await page.getByLabel('搜索设备').fill(facility)
      await page.getByRole('dialog', { name: '选择设备' }).getByRole('button', { name: facility }).click()
      await press(type)
    },
    /** Opens the order that says so among those in a state. */
    async open(state: string, description: string) {
      await press('监测设备工单')
      await page.getByRole('tab', { name: state }).click()
      // The words must occur in one order of the tab only, or the click fails on several matches.
      // That is why a fault and the order to take its device down need different descriptions.
      await page.getByRole('article').filter({ hasText: description }).getByRole('button').click()
      await sees('工单详情')
    },
  }
}
type Staff = Awaited<ReturnType<typeof staff>>

/**
 * Puts the trail into the order of events, as `trailOf` gives the newest entry first. Both steps
 * make new arrays, so the stored trail stays as it is.
 */
const trail = ({ workNo }: { workNo: unknown }) =>
  trailOf(workNo)
    .map(({ description }) => description)
    .toReversed()

async function reportFault({ page, press, raise, succeeds }: Staff, description: string) {
  await raise('设备故障')
  await choose(page, '故障类型', '探头故障')
  await page.getByLabel('备注').fill(description)
  await takePhotos(page, '周边环境', '实测图片', '井内图片')
  await press('提交')
  await succeeds('上报成功')
  // New orders stand at the front, so this has to be read before anybody raises another one.
  // Callers keep the object and see later changes in it.
  return workOrders.value[0]!
}

async function start({ press, open, succeeds }: Staff, fault: string) {
  await open('未处理', fault)
  await press('开始处理')
  await succeeds('提交成功')
}

/**
 * Needs an order that is in 处理中, either after `start` or after a review has sent it back, so it
 * can be used twice for the same fault.
 */
async function repair({ page, press, open, succeeds }: Staff, fault: string, description: string) {
  await open('处理中', fault)
  await press('处理完成')
  await choose(page, '故障原因', '探头故障')
  await choose(page, '处置方式', '清理垃圾')
  await page.getByLabel('处理详情').fill(description)
  await takePhotos(page, '现场照片')
  await press('提交')
  await succeeds('提交成功')
}

walk.beforeEach(async ({ phone }) => {
  // Two people sign in.
  walk.slow()
  // No position comes from the phone, so reporting has to work by searching for the device alone.
  await phone.answers({ position: { answer: 'silent' } })
})

walk('a fault is reported, sent back once, repaired and rated', async ({ page, colleaguePage }) => {
  const branch = await staff(page, 'fengongsi')
  const maintainer = await staff(colleaguePage, 'yunwei')
  const fault = '读数三天不变'
  const order = await reportFault(branch, fault)

  await start(maintainer, fault)
  await repair(maintainer, fault, '已清理探头')

  await branch.open('待审核', fault)
  // Sending back needs an opinion. The first press only brings up the request for one, and the
  // order stays open for the second.
  await branch.press('工单退回')
  await expect(page.getByText('请填写审批意见')).toBeVisible()
  await page.getByLabel('审核意见').fill('读数仍不变')
  await branch.press('工单退回')
  await branch.succeeds('审核成功')
  await repair(maintainer, fault, '已校准探头')

  await branch.open('待审核', fault)
  await branch.press('审核通过')
  await expect(page.getByText('审核成功,请继续完成工单评分!')).toBeVisible()
  // Leaving before the rating brings up a dialog, and after 确定 the rating can still be submitted.
  // No score is chosen here, so the 5 expected below is what the form sends by itself.
  await branch.press('返回')
  await page.getByRole('alertdialog').getByRole('button', { name: '确定' }).click()
  await branch.press('提交评价')
  await branch.succeeds('评分成功')

  expect(order).toMatchObject({ state: 4, content: { _subState: '已完成', score: 5, handleDescription: '已校准探头' } })
  // 处理完成 stands here twice, once for each repair, while `handleDescription` keeps only the words
  // of the second.
  expect(trail(order)).toEqual(['工单上报', '开始处理', '处理完成', '审核意见: 读数仍不变', '处理完成', '已完成'])
})

walk('a fault whose device is taken down ends with it', async ({ page, colleaguePage }) => {
  const maintainer = await staff(page, 'yunwei')
  const information = await staff(colleaguePage, 'xinxibu')
  const description = '探头被水冲走'
  const fault = await reportFault(maintainer, description)
  await start(maintainer, description)

  await maintainer.open('处理中', description)
  await maintainer.press('申请下线')
  await page.getByLabel('描述').fill('等待新探头')
  await takePhotos(page, '现场照片')
  await maintainer.press('提交')
  // `succeeds` does not fit here, as it expects the list after the message. The fault's own page
  // comes back instead, now without the button, and it takes two steps back to reach the home.
  await expect(page.getByText('上报成功')).toBeVisible()
  await expect(page.getByText('申请下线中')).toBeVisible()
  await expect(page.getByRole('button', { name: '申请下线' })).toHaveCount(0)
  await maintainer.press('返回')
  await maintainer.press('返回')
  const takeDown = workOrders.value[0]!

  // In the branch's place, and then for themselves.
  for (let reviews = 0; reviews < 2; reviews++) {
    // After the first approval the order still waits in 待审核, so the same person finds it there
    // again.
    await information.open('待审核', '等待新探头')
    await information.press('同意拆除')
    await information.succeeds('审核成功')
  }
  await maintainer.open('处理中', '等待新探头')
  await takePhotos(page, '设备拆除图片', '设备存放图片')
  // The answer is lost, and the work goes on all the same.
  orderTrouble({ path: '/iot/workOrder/update', calls: 1, lost: true })
  await maintainer.press('拆除完成')
  await maintainer.succeeds('处理成功')

  // Handled work stays in 处理中 until the removal is confirmed. The photo seen on the other phone
  // shows that it was stored although the answer was lost.
  await information.open('处理中', '等待新探头')
  await expect(
    colleaguePage.getByRole('region', { name: '设备存放图片' }).getByRole('button', { name: '查看照片1' }),
  ).toBeVisible()
  await information.press('确认拆除')
  await information.succeeds('审核成功')

  expect(takeDown).toMatchObject({ state: 4, content: { _relate: fault.orderSeq } })
  // Nobody repairs or rates the fault in this walk. Confirming the removal closes it with a score
  // of 5 and the same finishing time as the order that took the device down.
  expect(fault).toMatchObject({ state: 4, content: { _subState: '已完成', score: 5 } })
  expect(fault.content.finishiTime).toBe(takeDown.content.finishiTime)
  // The two approvals leave a single 审核通过 in the trail.
  expect(trail(takeDown)).toEqual(['工单上报', '审核通过', '处理完成', '已完成'])
})
