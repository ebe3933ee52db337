/*
 * Shared steps and locators for the household walks. openHouseholds signs in and ends at the
 * loaded list, which openHousehold needs as its starting point.
 */
import type { Page } from '@playwright/test'
import { button, panel } from '../facility/steps'
import { expect } from '../support/fixtures'
import { tool } from '../support/mapPage'
import { entry, openFilings } from '../unitList/steps'

export async function openHouseholds(page: Page, account: string) {
  await openFilings(page, account)
  await tool(page, '户').click()
  await expect(panel(page, '排水户列表').getByRole('article').first()).toBeVisible()
}

/** From the list. */
export async function openHousehold(page: Page, name: string) {
  await entry(page, name).click()
  await expect(button(page, '接驳管理')).toBeVisible()
}

/**
 * Exact, so that a label that merely contains the name is not taken as well.
 */
export const field = (page: Page, name: string) => page.getByRole('textbox', { name, exact: true })
export const tick = (page: Page, question: string, choice: string) =>
  page.getByRole('radiogroup', { name: question, exact: true }).getByRole('radio', { name: choice }).click()
/**
 * Finds the form field by text it contains, so the label must occur in one field only.
 */
export const photosOf = (page: Page, label: string) => page.locator('.formField').filter({ hasText: label })
