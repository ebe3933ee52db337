/*
 * Takes declarations of projects, pump stations, gates and teams from the form through the audit
 * to the ledgers. Author and auditor work on two phones at once, and each learns of the other's
 * step by a pushed dialog, which answerPush follows or closes. A rejection sends the declaration
 * back to its author, whose correction makes it pending again. The stored result is read through
 * newest(), after the page has shown the timeline.
 */
import type { Page } from '@playwright/test'
import { findAccount } from '../../sandbox/accounts'
import { pushMessage } from '../../sandbox/services/appHome/messages'
import { declarations } from '../../sandbox/services/declarations/record'
import { orderTrouble } from '../../sandbox/trouble'
import {
  back,
  backHome,
  button,
  card,
  cards,
  enterSafeProduction,
  fill,
  openTile,
} from '../safeProduction/safeProduction'
import { choose, chooseSeveral, picker } from '../support/controls'
import { expect, test } from '../support/fixtures'
import { radio, tab, title } from '../support/locators'
import { lookAtMessage } from '../support/lookAtMessage'

const newest = () => declarations.value.at(-1)!
/**
 * Matches a name with its count in front, such as "3 开工中" or "3开工中". The backslash is doubled
 * because the pattern is built from a string.
 */
const chip = (page: Page, name: string) => page.getByRole('button', { name: new RegExp(`^\\d+ ?${name}$`) })
const timeline = (page: Page) => page.getByRole('list', { name: '审批流程' })

async function answerPush(page: Page, heading: string, answer: '查看详情' | '关闭') {
  const popUp = page.getByRole('dialog', { name: heading })
  await popUp.getByRole('button', { name: answer }).click()
  // Waits until the dialog is gone, so that it does not cover what the next step clicks.
  await expect(popUp).toBeHidden()
}

async function reject(page: Page, opinion: string) {
  await button(page, '不通过').click()
  // Pressed once without an opinion on purpose: a rejection needs a reason, and the attempt must
  // leave the sheet open for it.
  await button(page, '确定').click()
  await expect(page.getByText('请输入审核意见')).toBeVisible()
  await fill(page, { 审核意见: opinion })
  await button(page, '确定').click()
}

test('a project is declared, rejected, completed, passed, found in the ledger and suspended', async ({
  page,
  anotherPhone,
}) => {
  const name = '沿江路倒虹管修复工程'
  const auditor = await anotherPhone()
  await enterSafeProduction(page, 'sbshenbao')
  // The auditor is signed in before anything is declared, so that the push finds the phone ready.
  await enterSafeProduction(auditor, 'sbshenhe')

  await openTile(page, '信息申报')
  await choose(page, '业主单位负责人', '清疏班', '韩梅')
  await choose(page, '当前状态', '开工中')
  await lookAtMessage(page, 'sbshenbao')
  await button(page, '提交').click()
  await expect(page.getByText('请填写工程名称')).toBeVisible()
  // The name belongs to a project already declared and is refused first. The short number 138
  // passes the form and gives the auditor a reason to reject.
  await fill(page, {
    工程名称: '解放路管网修复工程',
    项目地址: '沿江路8号',
    业主方负责人联系方式: '138',
    施工单位名称: '安渠市政',
    施工单位负责人: '周强',
    施工方负责人联系方式: '13800000003',
    监理单位名称: '正衡监理',
    监理单位负责人: '吴刚',
    监理方负责人联系方式: '13800000007',
  })
  await button(page, '提交').click()
  await expect(page.getByText('该名称已经申报')).toBeVisible()
  await fill(page, { 工程名称: name })
  await button(page, '提交').click()
  await expect(timeline(page)).toContainText('创建人：韩梅')
  // The author does not get to audit a declaration of his own.
  await expect(button(page, '审核通过')).toBeHidden()
  await backHome(page)

  await answerPush(auditor, '待办-项目申报审核', '关闭')
  await openTile(auditor, '申报处理')
  await tab(auditor, '待审批').click()
  await card(auditor, name).click()
  await reject(auditor, '电话不完整')
  await expect(tab(auditor, '待审批')).toHaveText('待审批 4')

  await answerPush(page, '通知-项目申报被退回', '关闭')
  await openTile(page, '申报处理')
  await card(page, name).click()
  await expect(picker(page, '业主单位负责人')).toHaveText('韩梅')
  // A correction cannot turn a project into another kind of declaration.
  await expect(tab(page, '生产运营')).toBeDisabled()
  await fill(page, { 业主方负责人联系方式: '13800002001' })
  // The wait begins before the press and is awaited after it; begun later, it could miss the
  // request.
  const update = page.waitForRequest(/updateProject/)
  await button(page, '修改信息').click()
  // Lists what was changed by its label: of the whole form, the phone number alone differs from
  // what was declared.
  expect(new URLSearchParams((await update).postData()!).get('updateContent')).toBe('业主方负责人联系方式')
  await expect(timeline(page)).toContainText('审批意见：电话不完整')
  await backHome(page, '申报处理')

  await answerPush(auditor, '待办-项目申报审核', '查看详情')
  await button(auditor, '审核通过').click()
  await answerPush(page, '通知-项目申报已通过', '关闭')

  await openTile(page, '项目管理')
  await expect(page.getByRole('img', { name: '项目状态' })).toBeVisible()
  await page.getByRole('checkbox', { name: '管网维修' }).click()
  await chip(page, '开工中').click()
  await card(page, name).click()
  await choose(page, '当前状态', '暂时停工')
  // The declaration was changed successfully, too.
  await expect(page.getByText('修改成功')).toBeHidden()
  await button(page, '提交').click()
  await expect(page.getByText('修改成功')).toBeVisible()
  await back(page)
  // The filter for 开工中 is still in force after the return. Seeing another project first proves
  // that the list has loaded, so the absence of this one means that its new state took it out.
  await expect(card(page, '解放路管网修复工程')).toBeVisible()
  await expect(card(page, name)).toBeHidden()
  await backHome(page)

  await openTile(page, '项目台账')
  await chip(page, '暂时停工').click()
  await expect(card(page, name)).toContainText('暂时停工')
  await card(page, name).click()
  await expect(timeline(page)).toContainText('审批结果：通过')
})

test('a pump station goes the same way by its messages', async ({ page, anotherPhone }) => {
  const auditor = await anotherPhone()
  await enterSafeProduction(page, 'sbshenbao')
  await enterSafeProduction(auditor, 'sbshenhe')

  await openTile(page, '信息申报')
  await tab(page, '生产运营').click()
  // Shifts are limited to 24, so 25 is refused when the form is submitted.
  await fill(page, { 泵站名称: '员村泵站', 泵站地址: '员村路1号', 值班班次: '25', 泵站站长联系方式: '13800002001' })
  await choose(page, '类型', '污水')
  await choose(page, '泵站站长', '清疏班', '韩梅')
  await chooseSeveral(page, '值班人员', '巡查班', '石一鸣', '李伟')
  await button(page, '提交').click()
  await expect(page.getByText('值班班次不能大于24')).toBeVisible()
  await fill(page, { 值班班次: '3' })
  await button(page, '提交').click()
  // The names come in another order than they were picked, 石一鸣 having been chosen first. The page
  // joins them with a comma, the picker with 、.
  await expect(page.getByText('李伟,石一鸣')).toBeVisible()

  await answerPush(auditor, '待办-泵站申报审核', '查看详情')
  await reject(auditor, '班次有误')
  await answerPush(page, '通知-泵站申报被退回', '查看详情')
  // The form is filled from the declaration sent back, so the author changes the shifts and
  // nothing else.
  await expect(picker(page, '值班人员')).toHaveText('李伟、石一鸣')
  await expect(picker(page, '类型')).toHaveText('污水')
  await fill(page, { 值班班次: '2' })
  await button(page, '修改信息').click()
  // What could not be read does not hold up its audit.
  orderTrouble({ path: '/safeProduction/pumpStationInfo/getOneInfo', calls: 2, status: 502 })
  await answerPush(auditor, '待办-泵站申报审核', '查看详情')
  // Ordered after the dialog is answered and before the audit is sent. The audit is stored though
  // its answer is lost, and the auditor is taken on to the start page all the same.
  orderTrouble({ path: '/safeProduction/projectPumpAudit/infoDeclareAudit', calls: 1, lost: true })
  await button(auditor, '审核通过').click()

  await expect(title(auditor, '安全生产')).toBeVisible()
  await openTile(auditor, '运营台账')
  await expect(auditor.getByRole('img', { name: /区泵站$/ })).toHaveCount(5)
  await button(auditor, '筛选').click()
  await radio(auditor, '中区分公司').click()
  await fill(auditor, { 泵站名: '员村' })
  await button(auditor, '确认').click()
  // Five charts without a filter and one with it: the choice of company narrows the charts as well
  // as the cards.
  await expect(auditor.getByRole('img', { name: /区泵站$/ })).toHaveCount(1)
  await chip(auditor, '污水').click()
  // One pattern in the array means exactly one card, so company, name and type must all have been
  // applied.
  await expect(cards(auditor)).toHaveText([/员村泵站.*污水/])

  // The company stays in force; the pump's name means nothing to gates.
  await tab(auditor, '闸站运营').click()
  await expect(cards(auditor)).toHaveText([/沙基涌水闸/])
  await cards(auditor).click()
  await expect(title(auditor, '闸站信息')).toBeVisible()
})

test('a gate station and a team are declared, and their author corrects them while they are fresh', async ({
  page,
}) => {
  await enterSafeProduction(page, 'sbshenbao')
  await openTile(page, '信息申报')
  await tab(page, '生产运营').click()
  await radio(page, '闸站运营').click()
  await fill(page, { 闸站名称: '棠下涌水闸', 闸站地址: '棠下路2号' })
  await choose(page, '分公司负责人', '清疏班', '韩梅')
  await button(page, '新增人员').click()
  const persons = page.getByRole('dialog', { name: '新增值班人员' })
  // The phone number is left out, so the row is incomplete and the sheet refuses to close with 确定.
  await choose(persons, '姓名', '石一鸣')
  await button(page, '确定').click()
  await expect(page.getByText('有部分内容未填写完成')).toBeVisible()
  // A sheet closed by mistake keeps its rows.
  await persons.getByRole('button', { name: '取消' }).click()
  await expect(persons).toBeHidden()
  await button(page, '新增人员').click()
  await fill(persons, { 联系方式: '13800002003' })
  await button(page, '确定').click()
  // This failure is reported, and the form keeps its contents for the next press. The trouble
  // ordered after it differs: there the declaration is stored.
  orderTrouble({ path: '/safeProduction/gateStationInfo/addGateSationInfo', calls: 1, status: 500 })
  await button(page, '提交').click()
  await expect(page.getByText(/服务暂时不可用|申报失败/)).toBeVisible()
  // The server takes it but its answer is lost: the user sees his declaration all the same.
  orderTrouble({ path: '/safeProduction/gateStationInfo/addGateSationInfo', calls: 1, lost: true })
  await button(page, '提交').click()
  await expect(timeline(page)).toBeVisible()
  // Persons are stored by number and not by name.
  expect(newest()).toMatchObject({ name: '棠下涌水闸', people: ['2001', '2003'] })
  await backHome(page)

  await openTile(page, '信息申报')
  await tab(page, '生产运营').click()
  await radio(page, '管网清淤').click()
  await fill(page, { 作业班组: '中区清疏五班', 作业地点: '康王路', 班组长联系方式: '13800002001' })
  await choose(page, '所属片区', '无')
  // Without an area there is nobody in charge of it, so the field goes away and is not asked for.
  await expect(picker(page, '片长')).toBeHidden()
  await choose(page, '班组长', '清疏班', '韩梅')
  await chooseSeveral(page, '班组成员', '巡查班', '石一鸣')
  await button(page, '提交').click()
  await expect(timeline(page)).toBeVisible()
  await backHome(page)

  await openTile(page, '我的申报')
  await card(page, '解放路管网修复工程').click()
  await expect(timeline(page)).toBeVisible()
  await back(page)
  await tab(page, '生产运营').click()
  await radio(page, '管网清淤').click()
  await card(page, '中区清疏五班').click()
  await expect(picker(page, '所属片区')).toHaveText('无')
  await fill(page, { 作业班组: '中区清疏六班' })
  orderTrouble({ path: '/safeProduction/pipeMaintInfo/updatePipeMainInfo', calls: 1, lost: true })
  await button(page, '修改信息').click()
  await expect(timeline(page)).toBeVisible()
  await back(page)
  await expect(card(page, '中区清疏六班')).toBeVisible()
  // Two steps stand for the declaration and its one correction. Had the update with the lost
  // answer been recorded twice, there would be three.
  expect(newest()).toMatchObject({ kind: 8, state: 'pending', steps: { length: 2 } })
})

test('a message from the desk opens a real declaration, also after a failed load', async ({ page }) => {
  await enterSafeProduction(page, 'liwei')
  // One call fails, so the declaration cannot be shown at first and 重新加载 brings it. The order has
  // to stand before the message is pushed and opened.
  orderTrouble({ path: '/safeProduction/gateStationInfo/getOneGateById', calls: 1, status: 502 })
  pushMessage(findAccount('liwei')!, 26)
  await answerPush(page, '通知-闸站申报被退回', '查看详情')
  await button(page, '重新加载').click()
  await expect(page.getByRole('list', { name: '闸站值班人员' })).toContainText('韩梅')
  await button(page, '修改信息').click()
  await expect(timeline(page)).toContainText('处理人：李伟')
})
