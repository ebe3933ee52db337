/*
 * Sends one account a message of each push type from 1 to 32 and follows it to its screen. The
 * table destinations maps types to a screen title and a check, and declared builds the entries for
 * the four kinds of declaration, which share one pattern. The frame returned by pushMessage gives
 * the pop-up's title and the names that the screen must then show, so nothing is looked up a
 * second time.
 */
import type { Locator, Page } from '@playwright/test'
import { findAccount } from '../../sandbox/accounts'
import { pushMessage } from '../../sandbox/services/appHome/messages'
import { expect, test } from '../support/fixtures'
import { title } from '../support/locators'
import { backHome, button, cards, enterSafeProduction } from './safeProduction'

type Frame = ReturnType<typeof pushMessage>['data']

interface Destination {
  types: number[]
  screen: string
  /** Waits for what the message is about. */
  shows: (page: Page, message: Frame) => Promise<void>
}

/**
 * Accepts undefined so that fields of a frame can be passed on as they are, but the message must
 * really carry the field.
 */
const text = (page: Page, wanted?: string) => page.getByText(wanted!, { exact: true })
const allVisible = async (...locators: Locator[]) => {
  for (const locator of locators) await expect(locator).toBeVisible()
}

/**
 * The position of a number in types decides what is expected. For 项目信息 with 13, 14, 15 and 22,
 * type 13 opens 信息申报 for changes, 14 and 15 open the record without a decision to make, and 22
 * opens it with 审核通过.
 */
const declared = (screen: string, nameField: string, types: [number, number, number, number]): Destination[] => [
  {
    types: [types[0]],
    screen: '信息申报',
    async shows(page, { infoName }) {
      // Here the name stands in an input, where a search by text would not find it.
      await expect(page.getByRole('textbox', { name: nameField, exact: true })).toHaveValue(infoName!)
      await allVisible(button(page, '修改信息'))
    },
  },
  {
    types: [types[1], types[2]],
    screen,
    async shows(page, { infoName }) {
      await allVisible(text(page, infoName), page.getByRole('list', { name: '审批流程' }))
      // Comes after the record is visible, because a hidden button proves nothing while the screen
      // is still loading.
      await expect(button(page, '审核通过')).toBeHidden()
    },
  },
  {
    types: [types[3]],
    screen,
    shows: (page, { infoName }) => allVisible(text(page, infoName), button(page, '审核通过')),
  },
]

/**
 * Each number from 1 to 32 must stand in one entry. The loop takes the first entry that has it and
 * breaks off if there is none.
 */
const destinations: Destination[] = [
  {
    types: [1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12],
    screen: '隐患排查治理',
    shows: (page, { projectName, riskDescribe }) => allVisible(text(page, projectName), text(page, riskDescribe)),
  },
  ...declared('项目信息', '工程名称', [13, 14, 15, 22]),
  ...declared('泵站信息', '泵站名称', [16, 17, 18, 23]),
  ...declared('闸站信息', '闸站名称', [26, 27, 28, 24]),
  ...declared('管网信息', '作业班组', [29, 30, 31, 25]),
  {
    types: [19, 20, 21],
    screen: '在线学习',
    shows: (page) => allVisible(page.getByRole('tab', { name: '学习报表', selected: true })),
  },
  {
    types: [32],
    screen: '竞赛抢答',
    shows: (page, { contestName }) => allVisible(cards(page).filter({ hasText: contestName! })),
  },
]

test('a message of each of the 32 types opens its screen with its record', async ({ page }) => {
  test.slow()
  await enterSafeProduction(page, 'liwei')

  for (let pushType = 1; pushType <= 32; pushType++) {
    await test.step(`type ${pushType}`, async () => {
      const { screen, shows } = destinations.find(({ types }) => types.includes(pushType))!
      const { data } = pushMessage(findAccount('liwei')!, pushType)
      const popUp = page.getByRole('dialog', { name: data.title })
      await popUp.getByRole('button', { name: '查看详情' }).click()
      await expect(popUp).toBeHidden()
      await expect(title(page, screen)).toBeVisible()
      await shows(page, data)
      // Every round starts from the home, so a screen left open by one type cannot pass for the
      // next.
      await backHome(page)
    })
  }
})
