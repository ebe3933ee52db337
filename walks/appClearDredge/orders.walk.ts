/*
 * Plays the sewer clearing screens in the browser and compares them with the orders the sandbox
 * holds. The first test takes one order through seven accounts, the second changes the pipes of a
 * draft, and the third hands orders on and lets loads fail. An order is reached through the list,
 * filled in on the form and, once it is being cleared or verified, given its range in a card of
 * its own. Screen and store are checked side by side, since a screen can look right while the
 * order was saved twice or not at all.
 */
import type { Page } from '@playwright/test'
import { allOrders } from '../../sandbox/services/appClearDredge/orders'
import { orderTrouble } from '../../sandbox/trouble'
import { addPhoto } from '../support/addPhoto'
import { choose, chooseSeveral } from '../support/controls'
import { expect, test } from '../support/fixtures'
import { leadsToMap, tool } from '../support/mapPage'
import { answer, card, openAs, pickSewer, press, region, said, tapAt, tick } from './onMap'

/** The server does what it is asked, and its answer is lost on the way: the errand has to go on all the same. */
const lose = (path: string) => orderTrouble({ path: `/vrek/${path}`, calls: 1, lost: true })

/**
 * These helpers only describe where to look. Playwright searches anew at each use, so they can be
 * called before the region has appeared.
 */
const list = (page: Page) => region(page, '清疏工单列表')
const form = (page: Page) => region(page, '工单上报详情页')
const rangeCard = (page: Page) => region(page, '编辑清疏范围')
/**
 * The label carries its stage: 清疏：清疏长度(m) is what the crew enters, 验收：清疏长度(m) what the verifier
 * accepts.
 */
const quantity = (page: Page, name: string) => form(page).getByLabel(name)
/**
 * Returns a list on purpose: toMatchObject compares the length of arrays too, so expecting one
 * entry also proves that no second order was made for the road. Orders without a road name are
 * passed over.
 */
const stored = (road: string) => allOrders().filter(({ record }) => record.roadName?.startsWith(road))

/**
 * Needs the list on the screen. It waits for the road in the form, so that the next step cannot
 * act before the right order has opened.
 */
async function open(page: Page, road: string) {
  await list(page).getByRole('tab', { name: '待处理' }).click()
  await card(page, road).click()
  await expect(form(page)).toContainText(road)
}

/** Presses a button of the form that asks first, and leads back to the list. */
async function handOn(page: Page, button: string) {
  await press(form(page), button)
  await answer(page)
  await expect(list(page)).toBeVisible()
}

/**
 * The order is looked for under 待处理 of this account, so an approval also shows that the stage
 * before has passed the order on.
 */
async function approve(page: Page, road: string) {
  await open(page, road)
  await handOn(page, '同意')
}

test('an order goes from the picked pipes to its closing, and is sent back once', async ({ page, anotherPhone }) => {
  // Triples the time limit, as seven accounts sign in one after another.
  test.slow()
  const road = '滨江东路'
  // Each account gets a phone of its own, so earlier ones stay signed in; the crew takes the order
  // up again after it was sent back.
  const colleague = async (account: string) => openAs(await anotherPhone(), account, '清疏管理')

  await openAs(page, 'qsxuncha', '清疏管理')
  await press(list(page), '新增工单')
  await pickSewer(page, 11)
  await page.getByRole('button', { name: /^已选：/ }).click()
  await press(page, '保存')
  await form(page).getByLabel('路段名称').fill(road)

  // Picking again keeps what was typed, and leaves one form in the history.
  await press(form(page), '选择管线')
  await page.getByRole('button', { name: /^已选：/ }).click()
  // The two clicks cancel each other, so the count below is still 11 pipes. The exact name keeps
  // ZY-S1 from also matching longer names such as ZY-S10.
  await page.getByRole('button', { name: 'ZY-S1', exact: true }).dblclick()
  await said(page, '已选：管线11条 管点11个')

  // Other tools lose neither the picks nor the form.
  await tool(page, '查询').click()
  await expect(region(page, '选择清疏范围')).toBeHidden()
  await tool(page, '返回').click()
  await said(page, '已选：管线11条 管点11个')
  await tool(page, '清疏').click()
  await expect(region(page, '选择清疏范围')).toBeHidden()
  await press(page, '返回')
  await press(region(page, '选择清疏范围'), '保存')
  // Sent with only the road filled in, the form has to refuse and name a field that is missing.
  await press(form(page), '提交')
  await said(page, '管径不能为空')
  await chooseSeveral(form(page), '管径(mm)', 'DN500')
  await chooseSeveral(form(page), '管道属性', '污水')
  await form(page).getByLabel('道路起点').fill('桥头')
  await form(page).getByLabel('道路终点').fill('泵站')
  await tick(form(page), '满管')
  await press(form(page), '设施问题详情')
  await form(page).getByRole('checkbox', { name: '树根' }).click()
  // The loss holds for one call, so it is set right before the press that is to meet it; set
  // earlier, another call to the same path could use it up.
  lose('qsProblem/save')
  await press(form(page), '提交')
  await expect(card(page, `${road}(桥头~泵站)`)).toBeVisible()
  // One entry means that the lost answer did not lead to a second order. Each pipe is 30 m long,
  // so 11 pipes give 330.
  expect(stored(road)).toMatchObject([
    { record: { planclLength: 330, planclWellNum: 11, qsProblemRltList: [{ detail: '树根' }] } },
  ])

  const assigner = await colleague('qspaidan')
  await expect.poll(() => stored(road)[0]!.record.statue).toBe(1)
  await open(assigner, road)
  await choose(form(assigner), '工单类型', '应急单')
  await choose(form(assigner), '清疏队伍', '外包')
  await choose(form(assigner), '负责班长', '周强')
  await chooseSeveral(form(assigner), '清疏方式', '吸污车')
  lose('qsProblem/qsProblemDispatch')
  await press(form(assigner), '转派')
  await expect(card(assigner, road)).toContainText('待清疏')

  const crew = await colleague('waibao')
  await open(crew, road)
  lose('qsProblem/updateProcessAction')
  await press(form(crew), '开始处理')
  // The quantities stay locked until a cleared range has been submitted; the fills further down
  // work only after that.
  await expect(quantity(crew, '清疏：出动人次')).toBeDisabled()
  await press(form(crew), '选择管线')
  // Takes over the whole planned range: 11 pipes of 30 m, hence the 330m below.
  await press(rangeCard(crew), '范围全选')
  await expect(rangeCard(crew)).toContainText('新增清疏管线 330m')
  await press(rangeCard(crew), '保存')
  // 保存 ends the picking and 提交 sends the range, so the loss is set between the two. The prompt to
  // tap the map shows that the card is ready for another change.
  lose('qsAreaEditLog/save')
  await press(rangeCard(crew), '提交')
  await expect(rangeCard(crew)).toContainText('请点击地图中的设施')
  await press(rangeCard(crew), '关闭')
  // The length cannot exceed the submitted range: 400 is typed, and 330 is left.
  await quantity(crew, '清疏：清疏长度(m)').fill('400')
  await expect(quantity(crew, '清疏：清疏长度(m)')).toHaveValue('330')
  // Nobody enters this number again, yet the closed order must show it as auditPersonNum.
  await quantity(crew, '清疏：出动人次').fill('6')
  await quantity(crew, '清疏：清疏淤泥量(m³)').fill('2.5')

  await form(crew)
    .getByRole('button', { name: /^清疏台账/ })
    .click()
  await press(region(crew, '清疏台账'), '新增')
  const entry = region(crew, '新增清疏记录日志')
  await entry.getByRole('checkbox', { name: '建筑废料' }).click()
  await entry.getByLabel('当时处理措施及结果').fill('已人工清除')
  await entry.getByRole('combobox', { name: '请选择设施所在位置' }).click()
  // The tap only brings up what lies there; the facility itself is ticked by name and confirmed.
  await tapAt(crew, 42730, 30184)
  await crew.getByRole('checkbox', { name: 'ZY-S2', exact: true }).click()
  await press(region(crew, '查询设施'), '确定')
  await addPhoto(crew, entry, '拍照')
  // Presses again until the entry closes, with 3 seconds for each try, so a single refused press
  // does not end the walk.
  await expect(async () => {
    await press(entry, '提交')
    await expect(entry).toBeHidden({ timeout: 3000 })
  }).toPass()
  await card(crew, '建筑废料').click()
  await expect(region(crew, '清疏台账详情')).toContainText('ZY-S2')
  await leadsToMap(crew, () => press(region(crew, '清疏台账详情'), '定位'))
  await crew.goBack()
  await press(region(crew, '清疏台账详情'), '返回')
  await press(region(crew, '清疏台账'), '返回')
  await handOn(crew, '提交')

  const officer = await colleague('qsweiguan')
  await open(officer, road)
  // Sending back needs a reason. The first answer leaves it out and is refused, and the loss is
  // set only for the second one, which is really sent.
  await press(form(officer), '不同意')
  await answer(officer)
  await said(officer, '理由不能为空')
  await officer.locator('[role=alertdialog], [role=dialog]').getByRole('textbox').fill('淤泥量请复核')
  lose('qsProblem/changOrderTypeAction')
  await answer(officer)
  await expect(card(officer, road)).toContainText('清疏-处理中')
  await open(crew, road)
  await expect(form(crew)).toContainText('淤泥量请复核')
  // The crew sends the order again without typing anything, so its earlier quantities must have
  // been kept.
  await handOn(crew, '提交')
  await approve(officer, road)

  const verifier = await colleague('qspianzhang')
  // All that the verifier does from here on has to work on a very small screen as well.
  await verifier.setViewportSize({ width: 320, height: 640 })
  // Only the list tells whose turn it is.
  await verifier.route(/getOrderDetailAction/, async (route) => {
    // The real answer is fetched and passed on without verfyPersonId: a property that is undefined
    // is left out of JSON.
    const { data, ...reply } = await (await route.fetch()).json()
    await route.fulfill({ json: { ...reply, data: { ...data, verfyPersonId: undefined } } })
  })
  await open(verifier, road)
  await press(form(verifier), '选择管线')
  await expect(rangeCard(verifier)).toContainText('请点击地图中的设施')
  await tapAt(verifier, 42715, 30184)
  // An exact name also respects upper and lower case, so ZY-s1 is not taken for the ZY-S1 picked
  // earlier.
  await rangeCard(verifier).getByRole('checkbox', { name: 'ZY-s1', exact: true }).click()
  await expect(rangeCard(verifier)).toContainText('取消清疏管线 30m')
  await press(rangeCard(verifier), '保存')
  // Taking a pipe out of the range asks for a reason. What remains is 330 - 30 = 300, which the
  // form then offers as the accepted length.
  await rangeCard(verifier).getByLabel('删除管线的理由').fill('首段未清')
  await press(rangeCard(verifier), '提交')
  await expect(rangeCard(verifier)).toContainText('请点击地图中的设施')
  await press(rangeCard(verifier), '关闭')
  await expect(quantity(verifier, '验收：清疏长度(m)')).toHaveValue('300')
  await handOn(verifier, '提交')

  await approve(await colleague('qsdiaodu'), road)
  await approve(await colleague('qsjingli'), road)
  // Both lengths are kept apart: 330 as cleared by the crew, 300 as accepted by the verifier.
  expect(stored(road)).toMatchObject([
    { record: { statue: 9, actualclLength: 330, auditLength: 300, auditPersonNum: '6' } },
  ])
})

test('a draft is saved with the pipes that were picked last, also with those that it had first', async ({ page }) => {
  await openAs(page, 'qsxuncha', '清疏管理')
  // The object itself is kept and read again after each save, so this relies on the sandbox
  // changing the order in place.
  const draft = stored('石牌西路')[0]!
  const range = region(page, '选择清疏范围')
  // Both calls tap the same spot. 反选 leaves 3 pipes, and 点选 brings the count to 4, so a pipe that
  // was dropped and saved can be taken back. The poll waits for the save before the next change
  // begins.
  async function pick(way: string, count: number) {
    await press(form(page), '选择管线')
    await press(range, way)
    await tapAt(page, 42192, 29688)
    await said(page, `已选：管线${count}条`)
    await press(range, '保存')
    await press(form(page), '保存')
    await expect.poll(() => draft.lines.length).toBe(count)
  }
  await card(page, '石牌西路').click()
  await pick('反选', 3)
  await press(form(page), '设施问题详情')
  await tick(form(page), '其他')
  await form(page).getByLabel('其他设施类型').fill('泵站')
  await form(page).getByLabel('道路终点').fill('桥头')
  await press(form(page), '保存')
  await expect.poll(() => draft.record.roadEndName).toBe('桥头')
  await pick('点选', 4)
  expect(draft.record.planclLength).toBe(126.7)
  // It has no problem yet, but will get one.
  await expect(form(page).getByLabel('其他设施类型')).toHaveValue('泵站')
})

test('a leader hands two orders on, and what has not loaded cannot be saved', async ({ page, request }) => {
  await openAs(page, 'qsbanzhang', '清疏管理')
  await press(list(page), '转派清疏工单')
  await card(page, '体育东路').click()
  await card(page, '员村一横路').click()
  await press(list(page), '下一步')
  await choose(page, '请选择清疏人员：', '黎小军')
  await answer(page, '确认')
  await said(page, '转派成功')
  // Counts over all orders, so exactly the two ticked ones may have changed hands.
  expect(allOrders().filter(({ record }) => record.actualHandleUser === '黎小军')).toHaveLength(2)
  // The selection must be empty after the hand-over, otherwise the same orders could be handed on
  // twice.
  await press(list(page), '下一步')
  await said(page, '请先选择需要转派的工单')
  await press(list(page), '取消')

  // Makes the next call to a path fail with a message, this time asked for over HTTP.
  const fail = (path: string) =>
    request.post('/desk/api/trouble', { data: { path: `/vrek/${path}`, calls: 1, msg: '数据库繁忙' } })
  await fail('qsProblem/getOrderDetailAction')
  await card(page, '员村二横路').click()
  await expect(form(page)).toContainText('数据库繁忙')
  // Without a loaded order there is nothing to save, and an empty form must not replace what is
  // stored.
  await expect(form(page).getByRole('button', { name: '保存' })).toBeHidden()

  // The order can be saved before its photos have come.
  orderTrouble({ path: '/vrek/uploadFile/getUploadFilesByBizId', calls: 2, delay: 2000 })
  // The photo lists take 2 seconds and the save 4, so the photos arrive while the save is still on
  // its way.
  orderTrouble({ path: '/vrek/qsProblem/saveOrderDetailAction', calls: 1, delay: 4000 })
  await press(form(page), '重新加载')
  await press(form(page), '保存')
  await said(page, '保存成功')

  await fail('qsAreaEditLog/getQsAreaEditLogByReportId')
  await press(form(page), '选择管线')
  await expect(rangeCard(page)).toContainText('数据库繁忙')
  await expect(rangeCard(page).getByRole('button', { name: '保存' })).toBeHidden()
  await press(rangeCard(page), '关闭')

  // Asking for a transfer saves what was typed.
  await press(form(page), '清疏结果反馈（选填）')
  await form(page).getByRole('textbox', { name: '清疏前' }).fill('车辆进不去')
  const photos = form(page).getByRole('group', { name: '清疏前反馈' })
  await expect(photos.getByRole('button', { name: '添加照片' })).toBeVisible()
  await press(form(page), '申请转单')
  await answer(page, '确定操作')
  await expect(list(page)).toBeVisible()
  expect(stored('员村二横路')[0]!.record.befortRemark).toBe('车辆进不去')

  // An order also opens by a tap on its place on the map, here one that was handed on above.
  await tapAt(page, 42820, 30334)
  await expect(form(page)).toContainText('体育东路')
})
