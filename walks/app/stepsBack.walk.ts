/*
 * Tries the back key when several things compete for it: a save under way, a pushed message, an
 * open document, a question that must be answered, and a screen that is just opening. In the first
 * three tests pushTo lays a message over what is already there, and back is pressed to see what
 * closes and what stays beneath.
 */
import type { Page } from '@playwright/test'
import { findAccount } from '../../sandbox/accounts'
import { pushMessage } from '../../sandbox/services/appHome/messages'
import { plans } from '../../sandbox/services/dailyDuty/plans'
import { startWarning } from '../../sandbox/services/appEmergencyCommand/command'
import type { SafeProdPushMessage } from '../../src/areas/appHome/messages/pushFrame'
import { openCommand } from '../appEmergencyCommand/duty'
import { button, card, enterSafeProduction, fill, openTile } from '../safeProduction/safeProduction'
import { expect, test } from '../support/fixtures'
import { holdRequest } from '../support/holdRequest'
import { title } from '../support/locators'
import { signIn } from '../support/signIn'

const message = (page: Page) => page.getByRole('dialog', { name: '待办-隐患整改' })

/**
 * Makes the message in the sandbox and passes it into the page as an argument, because code inside
 * evaluate runs in the browser and cannot see the variables here. Waiting for the dialog fixes the
 * order: the message is open before the next key press.
 */
async function pushTo(page: Page, loginName: string) {
  const frame = pushMessage(findAccount(loginName)!, 2) as SafeProdPushMessage
  await page.evaluate((news) => window.eventHelper.emit('messagePush', news), frame)
  await expect(message(page)).toBeVisible()
}

test('a form that was stored is left, though a message has come meanwhile', async ({ page, phone }) => {
  await enterSafeProduction(page, 'sbshenbao')
  await openTile(page, '次日计划')
  await card(page, '沙基涌水闸').click()
  await page.getByRole('checkbox', { name: '有限空间作业', exact: true }).click()
  await page.getByRole('checkbox', { name: '井下作业', exact: true }).click()
  await fill(page, { 本单位: '4', 外委单位: '0' })

  const letThrough = await holdRequest(page, /saveNextDayPlan/)
  const before = plans.value.length
  await button(page, '提交').click()
  await pushTo(page, 'sbshenbao')
  // Pressed while the save is held, so it must not close the message. Once the answer is in, the
  // form goes by itself, and the message needs a back of its own.
  await phone.happens('backbutton')
  letThrough()

  await expect(button(page, '提交')).toBeHidden()
  await expect(message(page)).toBeVisible()
  expect(plans.value).toHaveLength(before + 1)
  await phone.happens('backbutton')
  await expect(message(page)).toBeHidden()
  await expect(title(page, '次日计划')).toBeVisible()
})

test('the back key closes what the user sees first', async ({ page, phone }) => {
  await signIn(page, 'liwei')
  await page.evaluate(() => {
    window.eventHelper.emit('showPdfViewer', { title: '手册.pdf', url: '/missing.pdf' })
  })
  const file = page.getByRole('dialog', { name: '手册.pdf' })
  await expect(file).toBeVisible()
  await pushTo(page, 'liwei')
  await phone.happens('backbutton')
  await expect(message(page)).toBeHidden()
  await expect(file).toBeVisible()
  await phone.happens('backbutton')
  await expect(file).toBeHidden()
  await expect(page).toHaveURL(/appHome/)
})

test('a question that needs its answer stays, and so does what lies beneath it', async ({ page, phone }) => {
  await openCommand(page, 'biaozhunzu')
  startWarning()
  const question = page.getByRole('alertdialog').filter({ hasText: '启动暴雨黄色预警' })
  await expect(question).toBeVisible()
  // Back is pressed once before and once after the message comes, and the question has to survive
  // both. That a later back closes the message shows that it was left open too.
  await phone.happens('backbutton')
  await pushTo(page, 'biaozhunzu')
  await phone.happens('backbutton')
  await expect(question).toBeVisible()
  await expect(page).toHaveURL(/emergencyCommand/)
  await question.getByRole('button').first().click()
  await expect(question).toBeHidden()
  await phone.happens('backbutton')
  await expect(message(page)).toBeHidden()
  await expect(page).toHaveURL(/emergencyCommand/)
})

for (const moment of ['before', 'after']) {
  test(`the back key leads to the home when it is pressed right ${moment} another screen opens`, async ({
    page,
    phone,
  }) => {
    await phone.used()
    await signIn(page, 'chenjing')
    await page.evaluate((when) => {
      const push = history.pushState.bind(history)
      history.pushState = (...entry) => {
        // Puts the real pushState back first, so that just the next navigation is disturbed.
        history.pushState = push
        // history.back() only queues its step, so even here the push is made before the step is
        // taken.
        if (when === 'before') history.back()
        push(...entry)
        if (when === 'after') history.back()
      }
    }, moment)
    const tile = page.getByRole('button', { name: '接收统计' })
    await tile.click()
    await expect(title(page, '接收统计')).toBeHidden()
    await expect(tile).toBeVisible()
    await expect(page).toHaveURL(/appHome/)
    await expect(page.getByRole('alertdialog')).toBeHidden()
  })
}
