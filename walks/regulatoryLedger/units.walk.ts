/*
 * Walks through the units themselves: what can be done with one that has no wells, what happens
 * when answers come late, and what an account without rights may see. The walks act on the page
 * and then read the sandbox's records, or change them behind the page's back. Troubles ordered for
 * a path hold for the calls that follow, so each is placed right before the step it is meant for.
 */
import type { Route } from '@playwright/test'
import { orderTrouble } from '../../sandbox/trouble'
import { regulationsOf } from '../../sandbox/services/regulatoryLedger/regulations'
import { yearUnit } from '../../sandbox/services/regulatoryLedger/yearUnits'
import { choose, picker } from '../support/controls'
import { expect, test } from '../support/fixtures'
import { tapMap, tool } from '../support/mapPage'
import { resultUnknown } from '../support/resultUnknown'
import { signIn } from '../support/signIn'
import {
  button,
  detail,
  form,
  input,
  list,
  openList,
  openRecord,
  openUnit,
  openUnitsMap,
  region,
  reply,
  said,
  send,
  toggle,
} from './steps'

test('a unit without wells is supervised, marked, hooked up and related to its filing', async ({ page }) => {
  await openList(page, 'jianguanyuan')
  await openUnit(page, '乙单元')
  // As long as the unit has no wells, a new record has to be confirmed first. Later on the same
  // question is answered with 去挂接 instead.
  const add = async () => {
    await button(page, '新增监管信息').click()
    await reply(page, '继续新增')
  }
  await add()
  await expect(form(page)).toContainText('单元与市政管网无直接或间接挂接关系')
  await toggle(form(page), '运行图是否上墙').click()

  // What is left unsaved is offered again.
  await page.goBack()
  await reply(page, '离开')
  await add()
  await reply(page, '恢复')
  await expect(toggle(form(page), '运行图是否上墙')).toBeChecked()
  for (const who of ['权属人', '管理人', '养护人']) await toggle(form(page), `${who}信息是否与备案一致`).click()
  await toggle(form(page), '排水运行图是否与现场一致').click()

  orderTrouble({ path: '/vrek/unitRegulation/save', calls: 1, msg: '服务器繁忙' })
  // The form must stay open after the server's refusal, so send would not do here.
  await button(form(page), '提交').click()
  await said(page, '服务器繁忙')

  // One attempt never arrives. Of the next the phone does not hear, and goes on all the same.
  orderTrouble({ path: '/vrek/unitRegulation/save', calls: 1, status: 504 })
  await button(form(page), '保存').click()
  await resultUnknown(page)
  // The failed call must have stored nothing, or the next attempt would make a second record.
  expect(regulationsOf('unit2')).toEqual([])
  orderTrouble({ path: '/vrek/unitRegulation/save', calls: 1, lost: true })
  await send(page, '提交')
  // One record in spite of three earlier or lost attempts. Submitted it stands at 3, where a saved
  // one stands at 2.
  expect(regulationsOf('unit2')).toMatchObject([{ reportStstus: 3, advice: '无' }])

  await button(page, '新增监管信息').click()
  await reply(page, '去挂接')
  await button(page, '无接驳井标记').click()
  for (const mark of ['雨水散排', '污水外运']) await page.getByRole('checkbox', { name: mark }).click()
  await reply(page, '确认')
  // The marks are stored in an order of their own, not in that of the ticking, which was 雨水散排
  // first.
  expect(yearUnit('unit2').mark).toBe('污水外运,雨水散排')

  await button(page, '关联备案').click()
  await button(page.getByRole('article').filter({ hasText: '乙单元（达标创建）' }), '关联备案').click()
  await reply(page, '确定')
  await expect(button(page, 'PDF下载')).toBeVisible()
  // The unit is read once more when the first answer about it gets lost.
  await page.route(/cancelRelateUnit/, (route) => {
    // Ordered while the cancelling request is on its way, so that the loss falls on the reading
    // that follows it and not on an earlier one.
    orderTrouble({ path: '/vrek/unitRegulationYear/unitReYearList', calls: 1, lost: true })
    return route.continue()
  })
  await button(page, '取消备案挂接').click()
  await reply(page, '确定')
  await expect(button(page, '关联备案')).toBeVisible()

  await button(page, '新增接驳').click()
  await button(page, '下一个井').click()
  await expect(region(page, '设施挂接')).toContainText('2/')
  orderTrouble({ path: '/vrek/recipientsRlt/saveBothRlt', calls: 1, lost: true })
  await button(region(page, '设施挂接'), '提交').click()

  // With a well hooked up the unit may be supervised, but this further record needs a reason, and
  // an empty one is refused.
  await button(page, '新增监管信息').click()
  await button(page, '开始监管').click()
  await said(page, '理由不能为空')
  await input(page, '监管理由').fill('新挂接了检测井')
  await reply(page, '开始监管')
  await expect(form(page).getByRole('region', { name: /检测井1$/ })).toHaveCount(1)
  await expect(form(page)).toContainText('新挂接了检测井')

  // From the well's place on the map the other tools are within reach.
  await input(form(page), '权属人').fill('新业主')
  // The form gives way to the map without being closed. 继续填写 turns down the other tool, and what
  // was typed must still be there on return.
  await button(form(page), /^定位/).click()
  await tool(page, '备案').click()
  await reply(page, '继续填写')
  await button(page, '返回监管信息').click()
  await expect(input(form(page), '权属人')).toHaveValue('新业主')
})

test('what is read late of a unit undoes nothing', async ({ page }) => {
  const name = '石牌商业广场'
  const url = /unitReYearList.*unitCuuid=/
  /** Keeps the next answer from the phone until the returned function is called, and waits for what follows it. */
  async function holdAnswer() {
    // The promise runs its function at once, so letThrough is the real one before holdAnswer
    // returns.
    let letThrough = () => {}
    const held = new Promise<void>((done) => (letThrough = done))
    const answer = async (route: Route) => {
      // The answer is fetched before the wait. It therefore shows the unit as it was then, and is
      // out of date when it is let through.
      const response = await route.fetch()
      await held
      await route.fulfill({ response })
    }
    // Holds one request; those after it pass freely and can overtake it.
    await page.route(url, answer, { times: 1 })
    return async () => {
      // The waiting must begin before the answer is let through, or the response could slip by
      // unseen.
      const through = page.waitForResponse(url)
      letThrough()
      await (await through).finished()
      // Two frames give the page time to draw what it makes of the answer. Without them the checks
      // that nothing changed could pass too early.
      await page.evaluate(() => new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(done))))
    }
  }
  await openList(page, 'jianguanyuan')
  // Holds the reading of the first opening. The second opening gets its own answer, and the name
  // is changed after that.
  const early = await holdAnswer()
  await openUnit(page, name)
  await page.goBack()
  await openUnit(page, name)
  await button(page, '修改挂牌名称').click()
  await input(page, '挂牌名称').fill('新牌')
  await reply(page, '保存')
  await expect(region(page, name)).toContainText('新牌')
  await early()
  await expect(region(page, name)).toContainText('新牌')

  // A form that is still waited for does not open behind somebody who has gone back.
  await openRecord(page, '已保存')
  const awaited = await holdAnswer()
  await button(detail(page), '编辑').click()
  await page.goBack()
  await expect(region(page, name)).toBeVisible()
  await awaited()
  await expect(region(page, name)).toBeVisible()

  // What a unit's page has learnt stands on its card, too.
  await page.goBack()
  yearUnit('SP-unit2').standardStatus = '未达标'
  // The card is tapped directly, because openUnit would search again and the list could then fetch
  // the new state by itself.
  await list(page).getByRole('button', { name }).click()
  await expect(button(page, '关联备案')).toBeVisible()
  await page.goBack()
  await expect(list(page).getByRole('article')).toContainText('未达标')
})

test('a viewer finds units on the map and in the list, and can change nothing', async ({ page }) => {
  const units = list(page).getByRole('article')
  // The same point as the centre set below, so that the taps fall in the middle of the view.
  const middle = { x: 40280, y: 30240 }
  await signIn(page, 'jianguanck')
  await openUnitsMap(page)
  // A viewer begins without a tool, so the map offers to go where the phone is.
  await reply(page, '取消')
  await page.evaluate(async () => (await window.mapStore.getUpArcgis()).mapEntity.setCenter(40280, 30240, 9))
  await tapMap(page, middle)
  await button(region(page, '丙单元(排水单元)'), /丙单元/).click()
  await expect(region(page, '丙单元')).toContainText('数量：12')
  // The count of 12 was waited for first: a button also counts as absent while the page is still
  // loading.
  for (const name of ['新增接驳', '新增监管信息', '修改挂牌名称', '取消备案挂接'])
    await expect(button(page, name)).toHaveCount(0)
  await button(page, '修改两无小区').click()
  await page.getByRole('option', { name: '是' }).click()
  await said(page, '当前用户没有修改权限')
  await page.goBack()
  await expect(units).toHaveCount(1)

  // To read on, nobody needs the newest.
  const path = '/vrek/unitRegulationYear/unitReYearList'
  // Each reading of the unit fails until the order for 0 calls, and the owner must be shown
  // nevertheless.
  orderTrouble({ path, calls: 99, status: 500 })
  await button(list(page), /丙单元/).click()
  await button(page, '备案信息').click()
  await expect(input(page, '权属人')).toHaveValue(yearUnit('YX-unit1').ownerPerson!)
  orderTrouble({ path, calls: 0 })
  await button(page.getByRole('dialog'), '关闭').click()
  await button(region(page, '丙单元'), '关闭').click()
  await button(list(page), '返回').first().click()

  // The jump does not narrow a later opening.
  await tool(page, '监管').click()
  await expect(units).toHaveCount(20)
  // Each round scrolls to the end once more, because newly loaded units push it down. The short
  // timeout keeps a round from waiting long: the list grows from 20 units to 44.
  await expect(async () => {
    await list(page).locator('.listEnd').scrollIntoViewIfNeeded()
    await expect(list(page)).toContainText('无更多数据', { timeout: 500 })
  }).toPass()
  await expect(units).toHaveCount(44)
  await choose(list(page), '审核状态', '待片长审核')
  await expect(units).toHaveText([/石牌小学/, /三元里商业广场/])
  await choose(list(page), '监管状态', '未监管')
  // Choosing 未监管 sets the audit state back to all, as the two filters do not stand together.
  await expect(picker(list(page), '审核状态')).toHaveText('全部审核状态')
  await tapMap(page, middle)
  await expect(list(page).getByRole('searchbox')).toHaveValue('丙单元')
  await expect(units).toHaveCount(1)
})
