import { expect, type Locator, type Page } from '@playwright/test'

/** The page, or a part of it. */
type Scope = Page | Locator

export const button = (scope: Scope, name: string | RegExp) => scope.getByRole('button', { name, exact: true })
export const radio = (scope: Scope, name: string | RegExp) => scope.getByRole('radio', { name, exact: true })
export const region = (scope: Scope, name: string) => scope.getByRole('region', { name, exact: true })
export const dialog = (scope: Scope, name: string) => scope.getByRole('dialog', { name, exact: true })
export const tab = (scope: Scope, name: string) => scope.getByRole('tab', { name })
export const title = (page: Page, name: string) => page.getByRole('heading', { level: 1, name, exact: true })
export const card = (scope: Scope, text: string) => scope.getByRole('article').filter({ hasText: text })

export const press = (scope: Scope, name: string) => button(scope, name).click()

/** Waits for the question that says something, and presses one of its buttons. */
export const answer = (page: Page, says: string, name: string) =>
  press(page.getByRole('alertdialog').filter({ hasText: says }), name)

export const toast = (page: Page, text: string) => expect(page.locator('.toast', { hasText: text })).toBeVisible()

/** Waits until the text shows anywhere. */
export const said = (page: Page, text: string) => expect(page.getByText(text).first()).toBeVisible()
