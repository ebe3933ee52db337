import { expect, type Locator, type Page } from '@playwright/test'

/** The page, or the part of it that holds the field. */
type Scope = Page | Locator

const pageOf = (scope: Scope) => ('page' in scope ? scope.page() : scope)

/** A select or a date field. Its text is what is chosen. */
export const picker = (scope: Scope, name: string) => scope.getByRole('combobox', { name, exact: true })

/** Steps inside a sheet are clicks: taps that follow each other on one spot would be dropped as hasty. */
async function inSheet(scope: Scope, name: string, steps: (sheet: Locator) => Promise<void>) {
  await picker(scope, name).click()
  const sheet = pageOf(scope).locator('[role=dialog]:is(.optionSheet, .dateSheet)')
  await steps(sheet)
  await expect(sheet).toBeHidden()
}

async function tapOptions(sheet: Locator, labels: string[]) {
  for (const label of labels) {
    const firstLine = new RegExp(`^${label.replace(/[.*+?^${}()|[\]\\]/g, '\\$&')}( |$)`)
    await sheet.getByRole('option', { name: firstLine }).first().click()
  }
}

const confirm = (sheet: Locator) => sheet.getByRole('button', { name: '确定' }).click()

/** Chooses one option; by levels, with the label of each level. */
export const choose = (scope: Scope, name: string, ...labels: string[]) =>
  inSheet(scope, name, async (sheet) => {
    const top = sheet.getByRole('navigation').getByRole('button').first()
    await expect(sheet).toBeVisible()
    if (labels.length > 1 && (await top.count())) await top.click()
    await tapOptions(sheet, labels)
  })

/** Toggles these options of a multiple choice. */
export const chooseSeveral = (scope: Scope, name: string, ...labels: string[]) =>
  inSheet(scope, name, async (sheet) => {
    await tapOptions(sheet, labels)
    await confirm(sheet)
  })

/** `value` is written as the field shows it; '' empties the field. */
export const setDate = (scope: Scope, name: string, value: string) =>
  inSheet(scope, name, async (sheet) => {
    if (!value) return sheet.getByRole('button', { name: '清空' }).click()
    await sheet.getByRole('textbox').fill(value)
    await confirm(sheet)
  })
