/*
 * Interrupts unfinished work with a pushed message, follows it to another screen, comes back and
 * checks that photo, opinion or form is still there. Each test then finishes the work and looks
 * into the sandbox's record for the result. openTask ties the card on the screen to its hazard in
 * that record, and lookAside makes the detour. One test differs: its message leads to the same
 * hazard, which is then finished there.
 */
import type { Page } from '@playwright/test'
import { findAccount } from '../../sandbox/accounts'
import { pushMessage, sendMessage } from '../../sandbox/services/appHome/messages'
import { declarations } from '../../sandbox/services/declarations/record'
import { hazards, photoIds, type Hazard } from '../../sandbox/services/safeProduction/hazards/record'
import { addPhoto } from '../support/addPhoto'
import { choose, chooseSeveral, picker } from '../support/controls'
import { expect, test } from '../support/fixtures'
import { tab } from '../support/locators'
import { button, cards, enterSafeProduction, fill, openTile } from './safeProduction'

/** A message may open the very screen on which somebody is at work. He finds his own work again, and finishes it. */

const toRectify = 2
/**
 * These numbers are the push types of the sandbox. They decide which screen 查看详情 opens, so each
 * test picks one whose screen can be told from its own.
 */
const reported = 9
const filed = 14
const returned = 13

/** Follows a message to its screen, which shows something of its own, and comes back. */
async function lookAside(page: Page, loginName: string, pushType: number, shows: () => Promise<void>) {
  // The account has to be signed in on this page with its socket open, or no pop-up offers 查看详情.
  pushMessage(findAccount(loginName)!, pushType)
  await button(page, '查看详情').click()
  // Has to prove that the other screen is really there. Otherwise going back might leave the work
  // itself and not the detour.
  await shows()
  await page.goBack()
}

const timeline = (page: Page) => page.getByRole('list', { name: '整改审批' })
/**
 * Looks only inside a dialog, so it finds nothing on a screen where the audit sheet is closed.
 */
const opinion = (page: Page) => page.getByRole('dialog').getByLabel('审核意见')

async function openTask(page: Page, loginName: string, entry: string): Promise<Hazard> {
  await enterSafeProduction(page, loginName)
  await page.getByRole('button', { name: entry }).click()
  const first = cards(page).first()
  let hazard: Hazard | undefined
  // A card may show before its texts.
  await expect(async () => {
    // The hazard is recognised by its id within the card's text. Until the text has loaded nothing
    // is found, the expectation fails and toPass tries again.
    const text = await first.innerText()
    hazard = hazards.value.find(({ id }) => text.includes(String(id)))
    // The card's text goes along as the message, so a failure tells what was on the card.
    expect(hazard, text).toBeDefined()
  }).toPass()
  await first.click()
  await expect(timeline(page)).toBeVisible()
  return hazard!
}

test('a rectification keeps its photo', async ({ page }) => {
  const hazard = await openTask(page, 'aqzhenggai', '待整改隐患')
  await addPhoto(page, page.getByRole('group', { name: '整改图片' }), '拍照')
  await lookAside(page, 'aqzhenggai', reported, () => expect(button(page, '申请延期')).toBeHidden())
  await expect(page.getByRole('group', { name: '整改图片' }).locator('img')).toBeVisible()
  await button(page, '确定').click()
  // Reads the object found in openTask, so it relies on the sandbox changing that object in place.
  await expect.poll(() => Boolean(hazard.rectifiedAt)).toBe(true)
  expect(photoIds(hazard, 'riskEliminateDispose')).toHaveLength(1)
})

test('what is rectified on the screen of a message is done, and gets no second photo', async ({ page }) => {
  const hazard = await openTask(page, 'aqzhenggai', '待整改隐患')
  const photo = page.getByRole('group', { name: '整改图片' })
  await addPhoto(page, photo, '拍照')
  // Sent with the id of the open hazard, so that the message leads to a second screen of the very
  // same task.
  sendMessage(findAccount('aqzhenggai')!, { pushType: toRectify, reportId: hazard.id, waiting: true })
  await button(page, '查看详情').click()
  // The new screen starts without the photo taken on the first one, so another has to be taken
  // before it can be confirmed.
  await expect(photo.locator('img')).toBeHidden()
  await addPhoto(page, photo, '拍照')
  await button(page, '确定').click()
  await expect(page.getByText('隐患整改上报成功')).toBeVisible()
  await expect(button(page, '确定')).toBeHidden()
  await expect(photo.locator('img')).toBeVisible()
  // Two photos were taken, but only the one confirmed may be stored.
  expect(photoIds(hazard, 'riskEliminateDispose')).toHaveLength(1)
})

test('an audit keeps its opinion, and shows in the time line', async ({ page }) => {
  const hazard = await openTask(page, 'aqanquanbu', '待审批事项')
  await button(page, '不通过').click()
  await opinion(page).fill('照片看不清')
  await lookAside(page, 'aqanquanbu', reported, () => expect(opinion(page)).toBeHidden())
  await expect(opinion(page)).toHaveValue('照片看不清')
  await button(page, '确定').click()
  await expect(timeline(page)).toContainText('审批意见：照片看不清')
  await expect(button(page, '不通过')).toBeHidden()
  // The audit is the last step but one, because its decision adds a further step behind it.
  expect(hazard.steps.at(-2)).toMatchObject({ auditOpinion: '照片看不清' })
})

test('the audit of a declaration keeps its opinion', async ({ page }) => {
  await enterSafeProduction(page, 'sbshenhe')
  await openTile(page, '申报处理')
  await tab(page, '待审批').click()
  await cards(page).first().click()
  await button(page, '不通过').click()
  await opinion(page).fill('地址有误')
  await lookAside(page, 'sbshenhe', filed, () => expect(opinion(page)).toBeHidden())
  await expect(opinion(page)).toHaveValue('地址有误')
  await button(page, '确定').click()
  await expect(tab(page, '待审批')).toBeVisible()
  // Which declaration the first card stood for is not noted, so the opinion is looked for in all
  // of them.
  expect(declarations.value.some(({ steps }) => steps.at(-2)?.auditOpinion === '地址有误')).toBe(true)
})

test('a half-filled declaration is there after a look at a returned one', async ({ page }) => {
  await enterSafeProduction(page, 'sbshenbao')
  await openTile(page, '信息申报')
  await tab(page, '生产运营').click()
  await page.getByRole('radio', { name: '管网清淤' }).click()
  await fill(page, { 作业班组: '中区清疏七班', 作业地点: '康王路' })
  await choose(page, '班组长', '清疏班', '韩梅')
  await lookAside(page, 'sbshenbao', returned, () => expect(button(page, '修改信息')).toBeVisible())
  await expect(page.getByRole('textbox', { name: '作业班组' })).toHaveValue('中区清疏七班')
  await expect(picker(page, '班组长')).toHaveText('韩梅')
  // Only now come the fields left empty before the detour. The form can be sent only if old and
  // new entries are together.
  await fill(page, { 班组长联系方式: '13800002001' })
  await choose(page, '所属片区', '无')
  await chooseSeveral(page, '班组成员', '巡查班', '石一鸣')
  await button(page, '提交').click()
  await expect(page.getByRole('list', { name: '审批流程' })).toBeVisible()
  expect(declarations.value.at(-1)).toMatchObject({ name: '中区清疏七班' })
})
