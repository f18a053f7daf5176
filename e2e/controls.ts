import type { Page } from 'playwright-core'

/** What people find on a screen by its name. */
export const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true })
export const field = (page: Page, name: string | RegExp) => page.getByRole('textbox', { name, exact: true })
export const tab = (page: Page, name: string | RegExp) => page.getByRole('tab', { name, exact: true })

/** Presses the last visible button of this name: what opened last lies on top. */
export const press = (page: Page, name: string | RegExp) =>
  button(page, name).locator('visible=true').last().tap()
