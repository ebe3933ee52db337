/*
 * Takes structural defects through their life on the map: linked to pipes, edited, newly made, and
 * changed from two phones at once. The steps go through the page, while `fixOrders` is the
 * sandbox's own state in the same process, read to see what was really stored and once written to.
 * Requests are delayed, aborted or refused on the way, each time set up just before the step that
 * sends them. Within a walk every step builds on what the earlier ones stored, so their order
 * matters.
 */
import type { Page } from '@playwright/test'
import { fixOrders } from '../../sandbox/services/structuralDefects'
import { orderTrouble } from '../../sandbox/trouble'
import { addPhoto } from '../support/addPhoto'
import { answersSlowly } from '../support/answers'
import { choose, picker } from '../support/controls'
import { expect, test } from '../support/fixtures'
import { lookAtMessage } from '../support/lookAtMessage'
import { tapMap, tool } from '../support/mapPage'
import { card, dock, enterModule, moveMapTo, press, said } from '../support/reviewSteps'

/**
 * The sewers tapped here share one `y`, so `x` alone picks the pipe. The panel has to be open
 * first, and the place is centred because `tapMap` needs it in sight.
 */
async function tapSewer(page: Page, x: number) {
  await expect(page.getByRole('region', { name: '已选设施明细' })).toBeVisible()
  await moveMapTo(page, { x, y: 30184 }, 14)
  await tapMap(page, { x, y: 30184 })
}
const pipes = (page: Page) => page.getByRole('table', { name: '管渠' })

test('a defect is linked to pipes, linked anew and edited', async ({ page }) => {
  await enterModule(page, 'quexiangc', '结构性缺陷')
  await tool(page, '交办').click()
  await card(page, 'QX2001').click()
  await expect(dock(page).getByRole('button', { name: '编辑' })).toHaveCount(0)
  await press(page, '关联管网')
  await press(page, '提交')
  await said(page, '请选择关联的设施')
  await tapSewer(page, 42715)
  await expect(pipes(page)).toContainText('污水60030')
  await tapSewer(page, 42745)
  await expect(pipes(page)).toContainText('污水60060')
  // The request for the links goes on to the server only after the list has been answered, with 20
  // seconds gone on the phone's clock. Linking has to succeed all the same.
  await answersSlowly(page, /getRltDataByOrderId/, /pageLeger/)
  await press(page, '提交')
  await said(page, '关联成功')

  // While the present links cannot be read, nothing may be submitted: the user would be replacing
  // links he has not seen.
  await page.route(/getRltDataByOrderId/, (route) => route.abort())
  await press(page, '修改关联管网')
  await expect(dock(page).getByRole('button', { name: '重新加载' })).toBeVisible()
  await expect(page.getByRole('button', { name: '提交' })).toBeDisabled()
  await page.unroute(/getRltDataByOrderId/)
  await press(dock(page), '重新加载')
  await expect(pipes(page)).toContainText('污水60060')
  await tapSewer(page, 42715)
  await expect(pipes(page)).toContainText('污水60030')
  await press(page, '提交')

  await press(page, '编辑')
  // Exactly one link is left: the pipe tapped last took the place of 污水60060 instead of joining
  // it.
  expect(fixOrders.value[0]!.links).toEqual([{ layer: 'PS_PIPE_ZY', cuuid: 'CU-s2' }])
  await choose(page, '缺陷名称', '腐蚀')
  // Cancelling has to drop 腐蚀 for good: the save further down still stores 破裂.
  await press(page, '取消')
  await expect(dock(page)).toContainText('缺陷名称破裂')
  await press(page, '编辑')
  await choose(page, '是否已整改', '已整改')
  await picker(page, '项目名称').click()
  const projects = page.getByRole('dialog', { name: '项目名称' })
  await expect(projects.getByRole('option')).toHaveCount(3)
  // Only one query fails, so 重新加载 gets through. It has to ask with the text still typed: one
  // project is left of the three.
  orderTrouble({ path: '/vrek/projectFixOAForm/query', calls: 1, msg: '项目系统繁忙' })
  await projects.getByRole('searchbox').fill('天河')
  await said(page, '项目系统繁忙')
  await press(projects, '重新加载')
  await expect(projects.getByRole('option')).toHaveCount(1)
  await projects.getByRole('option', { name: '天河北片区管网修复工程' }).click()
  await said(page, '修复后照片')
  await press(page, '提交')
  await said(page, '保存成功')
  expect(fixOrders.value[0]).toMatchObject({ hasChange: 1, projectId: 'XM101', riskName: '破裂' })

  // The ledger need not tell how far the project is, and is read anew when the user comes back.
  Object.assign(fixOrders.value[0]!, { projectFixState: null })
  await lookAtMessage(page, 'quexiangc')
  await press(page, '修改关联管网')
  await press(page, '提交')
  // The click returns before the sandbox has dealt with the request, so the state is polled.
  await expect.poll(() => fixOrders.value[0]!.fixState).toBe('施工中')
  await press(dock(page), '返回')
  await expect(card(page, 'QX2001')).toContainText('已关联')
})

test('a new entry is made on the map, and says so when its links were not saved', async ({ page }) => {
  await enterModule(page, 'quexianxc', '结构性缺陷')
  await tool(page, '巡检').click()
  await press(dock(page), '新增')
  await press(page, '下一步')
  await said(page, '请选择关联的设施')
  await tapSewer(page, 42895)
  await expect(pipes(page)).toBeVisible()
  await press(page, '下一步')
  await choose(page, '缺陷名称', '渗漏')
  // An entry and its links are saved by separate requests. With this one aborted the entry is
  // stored and only the links are missing.
  await page.route(/saveRlt/, (route) => route.abort())
  await press(page, '提交')
  await said(page, '台账已保存，但关联管网失败')
  await press(page, '确定')
  // `exact` matters: 修改关联管网, the label once a defect is linked, contains this one.
  await expect(page.getByRole('button', { name: '关联管网', exact: true })).toBeVisible()
  expect(fixOrders.value[0]).toMatchObject({
    orderType: 2,
    pipeId: 's7',
    pipeSize: '600',
    company: '中区',
    riskName: '渗漏',
  })

  // The list was loaded again meanwhile: what happens to the entry now has to reach the record that it holds.
  await page.unroute(/saveRlt/)
  await press(page, '关联管网')
  await said(page, '请关联管网')
  await tapSewer(page, 42895)
  await expect(pipes(page)).toBeVisible()
  await press(page, '提交')
  await said(page, '关联成功')
  await press(dock(page), '返回')
  const { sn } = fixOrders.value[0]!
  await expect(card(page, sn!)).toContainText('已关联')
  // Two edits in a row, each from the card. The second has to start from what the first stored, or
  // choosing 等级 would put 缺陷名称 back to 渗漏.
  for (const [name, label] of Object.entries({ 缺陷名称: '腐蚀', 等级: '4' })) {
    await card(page, sn!).click()
    await press(page, '编辑')
    await choose(page, name, label)
    await press(page, '提交')
  }
  await expect(card(page, sn!)).toContainText('腐蚀')
  expect(fixOrders.value[0]).toMatchObject({ riskName: '腐蚀', riskLevel: '4' })
})

test('a patrol and the office change one defect, and each keeps what the other has done', async ({
  page,
  anotherPhone,
}) => {
  // Two people sign in.
  test.slow()
  const patrol = await anotherPhone()
  // This is the sandbox's live record, so the checks at the end see what both phones have saved.
  const entry = fixOrders.value.find(({ sn }) => sn === 'QX2002')!
  for (const [phone, account] of [
    [page, 'quexiandd'],
    [patrol, 'quexianxc'],
  ] as const) {
    // Both forms are open before either is submitted, so each is filled from the defect as it was
    // at first.
    await enterModule(phone, account, '结构性缺陷')
    await tool(phone, '交办').click()
    await card(phone, 'QX2002').click()
    await press(phone, '编辑')
  }
  await choose(page, '等级', '4')
  // The outer `div`s that begin with this text match as well. They come first in document order,
  // so `last()` is the innermost.
  await addPhoto(
    patrol,
    patrol
      .locator('div')
      .filter({ hasText: /^巡查照片\(未提交\)/ })
      .last(),
    '拍照',
  )
  await press(page, '提交')
  await said(page, '保存成功')
  // This form was opened before the office chose 4. Sending its older 等级 along would undo that
  // choice.
  await press(patrol, '提交')
  await said(patrol, '保存成功')
  expect(entry.riskLevel).toBe('4')
  expect(entry.patrolImgList!.map(({ auditStatus }) => auditStatus)).toEqual([0, 2, 1])
})
