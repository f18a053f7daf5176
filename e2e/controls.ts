import type { Page } from 'playwright-core'

/** The one of this name that people would touch: on the screen shown, not on those below, and what opened last lies on top. */
const shown = (role: 'button' | 'link' | 'tab' | 'textbox') => (page: Page, name: string | RegExp) =>
  page
    .getByRole(role, { name, exact: true })
    .and(page.locator(':not([inert] *)'))
    .filter({ visible: true })
    .last()

export const button = shown('button')
export const field = shown('textbox')
export const link = shown('link')
export const tab = shown('tab')
export const press = (page: Page, name: string | RegExp) => button(page, name).tap()

/** What lies on top: a sheet, or a question over it. */
export const front = (page: Page) => page.getByRole('dialog').last()
export const answer = (page: Page, name: string) =>
  front(page).getByRole('button', { name, exact: true }).tap()
export const allClosed = (page: Page) => page.getByRole('dialog').first().waitFor({ state: 'detached' })

/** Presses the button that opens the phone's file picker, and chooses a file there. */
export async function chooseFile(
  page: Page,
  opener: string | RegExp,
  name: string,
  buffer: Buffer,
): Promise<void> {
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), press(page, opener)])
  const mimeType = name.endsWith('.pdf') ? 'application/pdf' : `image/${name.split('.').pop()}`
  await chooser.setFiles({ name, mimeType, buffer })
}
