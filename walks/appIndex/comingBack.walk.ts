/*
 * Interrupts unfinished work on the map and elsewhere with a look at a message, and checks that it
 * can be finished afterwards. A table holds the errands, each split into a part before and a part
 * after the interruption, and one test is made from each entry. The second part picks up what the
 * first left on the screen, then reads the sandbox's records to see what was really saved. Further
 * tests follow lists instead: fresh data after a message, the way of the back key, and the scroll
 * position.
 */
import type { Page } from '@playwright/test'
import { mapNotes } from '../../sandbox/mapServer/notes'
import { allOrders } from '../../sandbox/services/appClearDredge/orders'
import { outfallReports } from '../../sandbox/services/appClearDredge/outfalls'
import { risks, washes } from '../../sandbox/services/appClearDredge/pipeRecords'
import { doubts, questions } from '../../sandbox/services/appIndex/dataCheck'
import { uploads } from '../../sandbox/services/common/files'
import { focusPoints } from '../../sandbox/services/concernManage'
import { applications } from '../../sandbox/services/designConsultation'
import { checkIns, sites } from '../../sandbox/services/siteSupervision/sites'
import { fixOrders } from '../../sandbox/services/structuralDefects'
import { households } from '../../sandbox/city/households'
import { edits } from '../../sandbox/city/editLog'
import { regulationsOf } from '../../sandbox/services/regulatoryLedger/regulations'
import { filings } from '../../sandbox/services/unitList/filings'
import { orders as coverOrders } from '../../sandbox/services/wellLidMaintain/orders'
import { seedOrder } from '../../sandbox/services/wellLidMaintain/seeds'
import { describeRisk, pickSewer, tick } from '../appClearDredge/onMap'
import { inChart, openDetail, row, saving, tapAt } from '../facility/steps'
import * as ledger from '../regulatoryLedger/steps'
import { field, tick as tickHousehold, photosOf } from '../sewerage/steps'
import { addPhoto } from '../support/addPhoto'
import { choose, chooseSeveral, picker } from '../support/controls'
import { expect, test } from '../support/fixtures'
import { answer, button, card, dialog, press, region, said } from '../support/locators'
import { lookAtMessage } from '../support/lookAtMessage'
import { mapPage, openModule, tapMap, tool } from '../support/mapPage'
import { dock, enterModule, moveMapTo } from '../support/reviewSteps'
import { signIn } from '../support/signIn'
import { goHome } from '../support/tour'
import { writeNote } from './steps'

/** Messages pop up all day long. Whoever reads one finds the work on the map as it was, and finishes it. */

interface Work {
  /**
   * The login name; it also tells whose message is opened in the middle of the errand.
   */
  account: string
  module: string
  /** Up to a point where something would be lost. */
  begin: (page: Page) => Promise<unknown>
  /** The rest of the errand, and what has come of it. */
  finish: (page: Page) => Promise<unknown>
}

/**
 * A spot on the pipe ZY-s7. Several errands tap it, and some expect the pipe by name afterwards,
 * so moving this point breaks them together.
 */
const s7 = { x: 42895, y: 30184 }

/**
 * The key ends the title of the test, so it has to read well there. The two halves share no
 * variables, only the page and the sandbox; what the second needs to know it reads again.
 */
const works: Record<string, Work> = {
  'a note with a photo': {
    account: 'chenjing',
    module: '管网运行图',
    begin: writeNote,
    async finish(page) {
      await press(page, '提交')
      await said(page, '增加标注成功')
      expect(mapNotes.value.at(-1)).toMatchObject({ address: '东门口', mark: '井盖' })
      // Exactly one upload: the photo taken before the message is neither lost nor sent twice.
      expect(uploads()).toHaveLength(1)
    },
  },
  'a half-typed diameter': {
    account: 'guanwangyuan',
    module: '管网运行图',
    async begin(page) {
      await tool(page, '修改').click()
      await openDetail(page, s7, 'ZY-s7')
      await press(page, '管径（毫米）')
      // The number is typed and not yet submitted, so at this point it exists nowhere but in the
      // open row.
      await row(page, '管径（毫米）').getByRole('textbox').fill('800')
    },
    async finish(page) {
      // Looked at before saving, so that a lost entry fails here and not as a wrong value in the
      // chart.
      await expect(row(page, '管径（毫米）').getByRole('textbox')).toHaveValue('800')
      await saving(page, () => press(page, '提 交'))
      expect(inChart('s7')!.fields.d_s).toBe('800')
    },
  },
  'a point that is being moved': {
    account: 'guanwangyuan',
    module: '管网运行图',
    async begin(page) {
      await tool(page, '修改').click()
      await openDetail(page, { x: 42820, y: 30184 }, 'CU-S5')
      await press(page, '坐标')
      await expect(button(page, '确定')).toBeVisible()
      await tapMap(page, { x: 42820.5, y: 30184.5 })
      // The tap brings the map's centre from 42820 towards 42820.5. Passing 42820.4 means the
      // movement is practically over; interrupted earlier, the point would be somewhere on the
      // way.
      await expect.poll(() => page.evaluate(() => window.mapStore.map!.baseView.center.x)).toBeGreaterThan(42820.4)
    },
    async finish(page) {
      await press(page, '确定')
      await saving(page, () => press(page, '提 交'))
      // One decimal accepts a deviation below 0.05. The old place, 42820, is half a unit off and
      // fails.
      expect(inChart('s5')!.path[0]![0]).toBeCloseTo(42820.5, 1)
    },
  },
  'a new relation': {
    account: 'guanwangyuan',
    module: '管网运行图',
    async begin(page) {
      await tool(page, '关联').click()
      await tapAt(page, { x: 42820, y: 30184 }, 12)
      await page.getByRole('radio', { name: '25m' }).click()
      await page
        .getByRole('radio', { name: /^(ZY|CU)-/ })
        .first()
        .click()
      // Stops on the second step, with the partner already chosen, so that both the pair and the
      // chosen unit have to survive.
      await press(page, '下一步')
      await choose(page, '管理单位', '区水务权属')
    },
    async finish(page) {
      // The log may already hold edits, so it is the growth that counts. The last entry is then
      // read as the new one.
      const before = edits.value.length
      await saving(page, () => press(page, '提交'))
      expect(edits.value.length).toBeGreaterThan(before)
      expect(edits.value.at(-1)!.changes[0]!.after!.fields).toMatchObject({ managedept: '区水务权属' })
    },
  },
  'picks to be deleted': {
    account: 'guanwangyuan',
    module: '管网运行图',
    async begin(page) {
      await tool(page, '删除').click()
      await tapAt(page, s7)
      await expect(page.getByRole('listitem', { name: 'ZY-s7', exact: true })).toBeVisible()
    },
    async finish(page) {
      await tapAt(page, { x: 43100, y: 30270 })
      // Only one more facility was tapped after the message, so a count of two proves that the
      // earlier pick is still held.
      const picks = page.getByRole('region', { name: '已选中管线（2条）' })
      await press(picks, '删除')
      await saving(page, () => answer(page, '你将删除 1 条管线;1 条沟渠', '确认'))
      // A facility that is gone from the chart is looked up as undefined; both the pipe from
      // before the message and the channel from after it have to be.
      expect([inChart('s7'), inChart('k1')]).toEqual([undefined, undefined])
    },
  },
  'a facility that is being added': {
    account: 'guanwangyuan',
    module: '管网运行图',
    async begin(page) {
      await tool(page, '新增').click()
      await page.getByRole('radio', { name: '检查井 雨水' }).click()
      await tapMap(page, { x: 42820, y: 30166 })
      // The tap aims at 30166, and anything under 30168 counts as arrived. Submitting sooner could
      // place the facility where the map still was.
      await expect.poll(() => page.evaluate(() => window.mapStore.map!.baseView.center.y)).toBeLessThan(30168)
      await press(page, '提交')
      await page.getByRole('textbox', { name: '井底高程' }).fill('5.5')
    },
    async finish(page) {
      await press(page, '确认')
      await said(page, '提交成功')
      // The kind was chosen before the message, so its value in the record shows that the first
      // choice lasted too.
      expect(edits.value.at(-1)!.changes[0]!.after!.fields).toMatchObject({ sort: '雨水' })
    },
  },
  'pipes to be received': {
    account: 'guanwangyuan',
    module: '管网接收',
    async begin(page) {
      await tool(page, '接收').click()
      await said(page, '市出资管养')
      await tapAt(page, s7)
      await expect(page.getByRole('listitem', { name: 'ZY-s7', exact: true })).toBeVisible()
    },
    async finish(page) {
      await press(page, '提交')
      // The question names one pipe although none was tapped after the message, so the pick comes
      // from the first half.
      await answer(page, '你将接收 1 条 市出资 管线:', '确认')
      await expect(page.getByRole('button', { name: '市出资管养' })).toContainText('0.03KM')
    },
  },
  'an answer to a question about the data': {
    account: 'pianzhang',
    module: '管网运行图',
    async begin(page) {
      await tool(page, '工单').click()
      // The order number is read from the sandbox when the test runs. The second half looks at the
      // same first question again, so both must go by the same index.
      await press(page, `待处理，查看${questions.value[0]!.orderNo}`)
      await page.getByLabel('反馈内容').fill('管径600')
    },
    async finish(page) {
      await press(page, '提交反馈')
      await said(page, '批复提交成功')
      // The reply was typed before the message and sent after it; a list with this one entry also
      // rules out a double reply.
      expect(questions.value[0]).toMatchObject({ alternate: [{ replys: '管径600' }] })
    },
  },
  'a doubt about the data': {
    account: 'bianjiyuan',
    module: '管网运行图',
    async begin(page) {
      await button(page, '核查').click()
      await press(page, '提交')
      await choose(dialog(page, '问题描述'), '问题类型', '管网数据与现状不符')
      await dialog(page, '问题描述').getByLabel('问题描述').fill('新铺管段未入图')
    },
    async finish(page) {
      await press(page, '确 定')
      await said(page, '提交成功')
      expect(doubts.value[0]).toMatchObject({ description: '新铺管段未入图' })
    },
  },
  'the report of an area': {
    account: 'bianjiyuan',
    module: '管网运行图',
    async begin(page) {
      await (await mapPage(page)).evaluate((map) => map.drawReportArea())
      // Three corners, two of them 30 apart from west to east and the third 30 north of the
      // second, enclose the area of the report.
      await tapMap(page, { x: 42780, y: 30170 })
      await tapMap(page, { x: 42810, y: 30170 })
      await tapMap(page, { x: 42810, y: 30200 }, 2)
      await page.getByLabel('问题设施').fill('井')
      await addPhoto(page, region(page, '周边环境照片'), '从相册里选取')
    },
    async finish(page) {
      await press(page, '提交')
      await answer(page, '是否上报工单', '确定')
      await said(page, '数据提交成功')
      expect(uploads()).toHaveLength(1)
      // The upload and the doubt have to carry the same id, or the photo would hang on no report.
      expect(doubts.value[0]).toMatchObject({ id: uploads()[0]!.bizId })
    },
  },
  'a concern point': {
    account: 'guanzhudian',
    module: '管网运行图',
    async begin(page) {
      await tool(page, '关注').click()
      await press(dock(page), '新增')
      await expect(region(page, '添加关注点')).toBeVisible()
      // The point is taken where the map stands, so the map is moved between the two presses of
      // the same button: the first opens the form, the second sets the point.
      await moveMapTo(page, { x: 42865, y: 30184 }, 11)
      await press(dock(page), '新增')
      await press(page, '编辑详情')
      await dialog(page, '关注点详情').getByRole('textbox', { name: '名称' }).fill('六号井下游')
    },
    async finish(page) {
      const detail = dialog(page, '关注点详情')
      // The range traced from the point has to be there still; it was worked out before the
      // message and not typed by the user.
      await expect(detail.getByRole('table', { name: '追溯范围' })).toContainText('甲单元')
      await choose(detail, '状态', '可疑')
      await press(detail, '保存')
      await said(page, '保存关注点成功')
      expect(focusPoints.value[0]).toMatchObject({ fpName: '六号井下游' })
    },
  },
  'the check-in at a site': {
    account: 'gongdi',
    module: '工地监管',
    async begin(page) {
      await card(page, '泰城路地下车库工程').click()
      await press(page, '工地打卡巡检')
      // The group's name completes the attribute, for instance siteWorkInside. One photo in each
      // of the four groups gives the four uploads counted at the end.
      for (const group of ['Appearance', 'Inside', 'WellRltOutside', 'WellRltInside'])
        await addPhoto(page, page.locator(`[data-photos=siteWork${group}]`), '拍照')
    },
    async finish(page) {
      // Other visits may be on record, so the new one shows as a growth by one.
      const before = checkIns.value.length
      await press(dialog(page, '工地巡检'), '提交')
      await expect.poll(() => checkIns.value.length).toBe(before + 1)
      await expect(dialog(page, '工地巡检')).toBeHidden()
      expect(uploads()).toHaveLength(4)
    },
  },
  'a new entry of the ledger of defects': {
    account: 'quexianxc',
    module: '结构性缺陷',
    async begin(page) {
      await tool(page, '巡检').click()
      await press(dock(page), '新增')
      await press(page, '下一步')
      await expect(region(page, '已选设施明细')).toBeVisible()
      await moveMapTo(page, s7, 14)
      // The map is brought to the pipe first, since a tap can only hit what is in view.
      await tapMap(page, s7)
      await expect(page.getByRole('table', { name: '管渠' })).toBeVisible()
      await press(page, '下一步')
      await choose(page, '缺陷名称', '渗漏')
    },
    async finish(page) {
      await press(page, '提交')
      await said(page, '关联')
      await expect.poll(() => fixOrders.value[0]).toMatchObject({ pipeId: 's7', riskName: '渗漏' })
      // Waited for on its own, as the order can be on record a moment before its link is.
      await expect.poll(() => fixOrders.value[0]!.links).toHaveLength(1)
    },
  },
  'the review of a problem': {
    account: 'fuhepz',
    module: '问题点复核',
    async begin(page) {
      await page.getByPlaceholder('id查询').fill('WT1002')
      // The search has to have narrowed the list to one before the card is clicked, or the list
      // could still change under the click.
      await expect(dock(page).getByRole('article')).toHaveCount(1)
      await card(page, 'WT1002').click()
      await press(page, '问题点复核')
      await press(page, '下一步')
      // Exact, because the shorter text is also the beginning of other labels, such as the one for
      // the other reason.
      for (const text of ['其他', '工程性修复']) await dock(page).getByText(text, { exact: true }).click()
      await page.getByPlaceholder('请输入其他原因').fill('老村未改造')
    },
    async finish(page) {
      await press(page, '提交')
      await press(page, '通过')
      await expect(dock(page)).toContainText('已复核')
      // Read from the finished record and not from the form, so the reason typed before the
      // message has really been submitted.
      await expect(page.getByRole('textbox', { name: '其他原因' })).toHaveValue('老村未改造')
    },
  },
  'the handling of an outfall': {
    account: 'pkchuli',
    module: '排口问题管理',
    async begin(page) {
      await press(page, '筛选')
      await page.getByPlaceholder('请输入关键字查询').fill('PK1001')
      await expect(page.getByRole('article')).toHaveCount(1)
      await page.getByRole('article').click()
      await press(region(page, '排口问题详情'), '处理上报')
      await page.getByRole('tab', { name: '处理意见' }).click()
      await page.getByLabel('处理结果描述').fill('已封堵错接管')
      // The dialog is left with a tab chosen, a text typed and a photo added: three kinds of state
      // that could be lost separately.
      await addPhoto(page, dialog(page, '排口问题'), '拍照')
    },
    async finish(page) {
      await press(dialog(page, '排口问题'), '提交')
      await expect(region(page, '排口问题详情')).toContainText('待调度部审核')
      // The newest report is expected at the front of the list, unlike the notes and edits, which
      // are read from the end.
      expect(outfallReports.value[0]).toMatchObject({ dueResultDescription: '已封堵错接管' })
    },
  },
  'the picks of an earth risk': {
    account: 'dxbianji',
    module: '地陷风险',
    async begin(page) {
      await press(page, '新增')
      await pickSewer(page, 3)
    },
    async finish(page) {
      // The number has to match the three picked before the message; the 90 metres on the card
      // below are the length of the same three.
      await said(page, '已选：管线3条')
      await press(page, '下一步')
      await describeRisk(page)
      await press(page, '提交')
      await expect(card(page, '滨江东路')).toContainText('管渠总长: 90米')
      expect(risks.value[0]!.record).toMatchObject({ roadStart: '滨江东路' })
    },
  },
  'a dredging order': {
    account: 'qsxuncha',
    module: '清疏管理',
    async begin(page) {
      await press(region(page, '清疏工单列表'), '新增工单')
      await pickSewer(page, 2)
      await page.getByRole('button', { name: /^已选：/ }).click()
      await press(page, '保存')
      // The road name is the one field filled in before the message. The second half fills in the
      // others and never this one, so the title of the card shows whether it was kept.
      await region(page, '工单上报详情页').getByLabel('路段名称').fill('滨江东路')
    },
    async finish(page) {
      const form = region(page, '工单上报详情页')
      await chooseSeveral(form, '管径(mm)', 'DN500')
      await chooseSeveral(form, '管道属性', '污水')
      await form.getByLabel('道路起点').fill('桥头')
      await form.getByLabel('道路终点').fill('泵站')
      await tick(page, '满管')
      await press(form, '设施问题详情')
      await form.getByRole('checkbox', { name: '树根' }).click()
      await press(form, '提交')
      await expect(card(page, '滨江东路(桥头~泵站)')).toBeVisible()
      // Exactly one order with this road: coming back to the form must not have sent it a second
      // time.
      expect(allOrders().filter(({ record }) => record.roadName?.startsWith('滨江东路'))).toHaveLength(1)
    },
  },
  'a record of supervision': {
    account: 'jianguanyuan',
    module: '排水管理',
    async begin(page) {
      await tool(page, '监管').click()
      // The list has to be there before a unit is looked for in it.
      await expect(ledger.list(page).getByRole('article').first()).toBeVisible()
      await ledger.openUnit(page, '员村商业广场')
      await press(page, '新增监管信息')
      await ledger.input(ledger.form(page), '权属人').fill('新业主')
    },
    async finish(page) {
      await ledger.send(page, '保存')
      // One record for this unit, so the interrupted form was saved once.
      expect(regulationsOf('YC-unit2')).toHaveLength(1)
    },
  },
  'a correction of a filing': {
    account: 'beianyuan',
    module: '排水管理',
    async begin(page) {
      await page.getByRole('article').filter({ hasText: '乙单元' }).click()
      await press(region(page, '单元信息'), '修改')
      await page.getByRole('textbox', { name: '联系人' }).fill('林经理')
    },
    async finish(page) {
      await press(page, '提 交')
      await expect(region(page, '单元信息')).toContainText('林经理')
      // The name is searched for in the whole of the filings as text, wherever the record keeps
      // its contact.
      expect(JSON.stringify(filings.value)).toContain('林经理')
    },
  },
  'a new household': {
    account: 'huxuncha',
    module: '排水管理',
    async begin(page) {
      await tool(page, '户').click()
      await press(page, '新增')
      await expect(button(page, '下一步')).toBeVisible()
      await moveMapTo(page, { x: 42785, y: 30242 })
      await press(page, '下一步')
      // Nobody chose this unit: it follows from the place the map was moved to, so it also shows
      // that the move has been taken in.
      await expect(picker(page, '所在排水单元')).toHaveText('甲单元')
      await field(page, '排水户名称').fill('阿婆牛杂')
      await choose(page, '排水户类别', '餐饮类')
      await tickHousehold(page, '排水户级别', '一级排水户')
      // Leaves the form for the map to pick a well, so the message comes while the form itself is
      // out of sight and half filled.
      await press(page, '挂接接驳（户）井')
    },
    async finish(page) {
      await tapAt(page, { x: 42790, y: 30216 }, 15)
      await expect(page.getByRole('region', { name: '设施挂接' })).toContainText('接驳井 CU-JS1')
      await press(page, '提交')
      await expect(page.getByRole('region', { name: '接驳井信息' })).toContainText('接驳井 CU-JS1')
      await field(page, '门牌号').fill('18号')
      for (const facility of ['隔油池', '格栅', '沉淀池', '其他预处理设施']) await tickHousehold(page, facility, '无')
      await addPhoto(page, photosOf(page, '现场照片'), '拍照')
      await press(page, '提交')
      // The name was typed before the trip to the map and the message, and the last step finds it
      // on exactly one household.
      await expect.poll(() => households.value.filter(({ name }) => name === '阿婆牛杂')).toHaveLength(1)
    },
  },
  'the change of a cover order': {
    account: 'jgbanzu',
    module: '井盖维修',
    async begin(page) {
      // The order is made inside the test and not while the table is built, so it belongs to the
      // sandbox as this test finds it. Its id leads to the card.
      const { id } = seedOrder('S2', 'own handed')
      await press(page, '已派工单')
      await card(page, `工单编号：${id}`).click()
      await press(page, '申请变更处理意见')
      await choose(page, '维修内容', '加装防坠网')
    },
    async finish(page) {
      await press(page, '提交')
      // The first attempt is refused for want of a photo. That shows the form is still checked
      // after the message, and it must remain open for the second attempt.
      await said(page, '拍照-井内现状不能为空')
      await addPhoto(page, page.getByRole('group', { name: '井内现状', exact: true }), '拍照')
      // The status is taken out as a plain value before the second attempt, so a later change of
      // the order cannot change it too.
      const { status } = coverOrders.value[0]!
      await press(page, '提交')
      await expect.poll(() => coverOrders.value[0]!.status).not.toBe(status)
    },
  },
}

for (const [what, { account, module, begin, finish }] of Object.entries(works)) {
  test(`a look at a message costs nothing of ${what}`, async ({ page }) => {
    // This module is opened in two steps, by a plain sign-in and then its entry, where the others
    // share one helper.
    if (module === '井盖维修') {
      await signIn(page, account)
      await openModule(page, module)
    } else await enterModule(page, account, module)
    await begin(page)
    await lookAtMessage(page, account)
    await finish(page)
  })
}

/** What a colleague changes in each list, while the user looks at something else. */
const changes: Record<string, (text: string) => void> = {
  // The changes go straight into the sandbox, past the app, so the page learns of them only by
  // asking again. All records get the same text, so whichever card comes first has to show it.
  排水管理: (text) => filings.value.forEach((filing) => (filing.unitName = text)),
  清疏管理: (text) => allOrders().forEach(({ record }) => (record.roadName = text)),
  洗管洗井: (text) => washes.value.forEach(({ record }) => (record.workAddress = text)),
  地陷风险: (text) => risks.value.forEach(({ record }) => (record.roadStart = text)),
  工地监管: (text) => sites.value.forEach((site) => (site.projectName = text)),
  排水咨询: (text) => applications.value.forEach((application) => (application.projectName = text)),
  排口问题管理: (text) => outfallReports.value.forEach((report) => (report.address = text)),
}

test('what others have changed meanwhile shows in the list that the user comes back to', async ({ page, phone }) => {
  test.slow()
  // Otherwise the page asks at its start whether to go where the phone is.
  await phone.answers({ position: { answer: 'failed' } })
  await signIn(page, 'chenjing')
  for (const [module, change] of Object.entries(changes)) {
    await openModule(page, module)
    // Restricted to visible cards, since a card that is in the page but hidden would say nothing
    // about what the user sees.
    const records = page.locator('.recordCard:visible')
    await expect(records.first()).toBeVisible({ timeout: 30_000 })
    // Holds the name of the module, as in 地陷风险已更新, so the text of one list cannot pass for that of
    // another.
    const text = `${module}已更新`
    // Comes after the first cards have shown. Changed earlier, the text would arrive with the
    // first load and prove nothing about coming back.
    change(text)
    await lookAtMessage(page, 'chenjing')
    await expect(records.filter({ hasText: text }).first()).toBeVisible()
    // The next round starts from the home screen, where the modules are opened.
    await goHome(page)
  }
})

test('the back key leads from a record on the map to its page, and on to the list', async ({ page }) => {
  await enterModule(page, 'dxbianji', '地陷风险')
  const records = dock(page).getByRole('article')
  await records.first().click()
  await press(page, '地图显示')
  await expect(button(page, '返回工单')).toBeVisible()
  // Each step back is checked before the next one is taken: first the record's page, then the
  // list. A key press that skipped the page would fail at the first check.
  await page.goBack()
  await expect(button(page, '地图显示')).toBeVisible()
  await page.goBack()
  await expect(records.first()).toBeVisible()
})

test('a list on the map stays where it was, past a record and a message', async ({ page }) => {
  await enterModule(page, 'dxbianji', '地陷风险')
  const records = dock(page).getByRole('article')
  const list = dock(page).locator('.listView')
  await records.nth(6).scrollIntoViewIfNeeded()
  const place = await list.evaluate(({ scrollTop }) => scrollTop)
  // Makes sure that the list has really scrolled. At zero, a list that jumps back to its top would
  // pass the comparison at the end.
  expect(place).toBeGreaterThan(100)

  await records.nth(6).click()
  await expect(button(page, '地图显示')).toBeVisible()
  await page.goBack()
  // The record is opened from the scrolled list, so this covers the first of two ways to lose the
  // place; the message covers the second.
  await expect(records.nth(6)).toBeInViewport()
  await lookAtMessage(page, 'dxbianji')
  await expect(records.nth(6)).toBeInViewport()
  // The card could be in view with the list shifted a little, so the exact position is compared
  // last.
  expect(await list.evaluate(({ scrollTop }) => scrollTop)).toBe(place)
})
