import type { Locator, Page } from 'playwright-core'

/** What people see: not the screens below the one shown, which keep what they hold. */
const seen = (page: Page, found: Locator) =>
  found.and(page.locator(':not([inert] *)')).filter({ visible: true })

/** Takes the last of several with the same name: what opened last lies on top. */
const named = (role: 'button' | 'link' | 'tab' | 'textbox') => (page: Page, name: string | RegExp) =>
  seen(page, page.getByRole(role, { name, exact: true })).last()
export const button = named('button')
export const field = named('textbox')
export const link = named('link')
export const tab = named('tab')
export const press = (page: Page, name: string | RegExp) => button(page, name).tap()
/** Clicks as people do on a computer: the mouse moves meanwhile. */
export async function click(control: Locator): Promise<void> {
  const { mouse } = control.page()
  await control.hover({ position: { x: 10, y: 20 } })
  await mouse.down()
  await control.hover({ position: { x: 20, y: 20 } })
  await mouse.up()
}
/** Waits until this text is to be read. */
export const shows = (page: Page, text: string | RegExp) => seen(page, page.getByText(text)).first().waitFor()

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
