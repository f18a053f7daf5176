import type { Page } from 'playwright-core'

/** What people find on a screen by its name. */
export const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true })
export const field = (page: Page, name: string | RegExp) => page.getByRole('textbox', { name, exact: true })
export const tab = (page: Page, name: string | RegExp) => page.getByRole('tab', { name, exact: true })

/** The last visible button of this name: what opened last lies on top. */
export const visibleButton = (page: Page, name: string | RegExp) =>
  button(page, name).locator('visible=true').last()
export const press = (page: Page, name: string | RegExp) => visibleButton(page, name).tap()

/** What lies on top: a sheet, or a question over it. */
export const front = (page: Page) => page.getByRole('dialog').last()
export const answer = (page: Page, name: string) =>
  front(page).getByRole('button', { name, exact: true }).tap()
export const allClosed = (page: Page) => page.getByRole('dialog').first().waitFor({ state: 'detached' })
