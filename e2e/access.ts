import { AxeBuilder } from '@axe-core/playwright'
import assert from 'node:assert/strict'
import type { Page } from 'playwright-core'

/** WCAG 2.2, levels A and AA. */
const RULES = ['wcag2a', 'wcag2aa', 'wcag21a', 'wcag21aa', 'wcag22aa']

/**
 * The palette is fixed, and these text colours miss the contrast of 4.5:1 on some of its backgrounds. Each has to keep
 * the ratio beside it, and none says anything by its colour alone. All other text has to reach the full contrast.
 */
const KNOWN_CONTRASTS: { text: string; atLeast: number; what: string }[] = [
  { text: '#6366f1', atLeast: 3.6, what: 'dark: blue words and badges' },
  { text: '#f5475d', atLeast: 4, what: 'dark: red in badges and on pressed or tinted rows' },
  { text: '#a855f7', atLeast: 3.7, what: 'dark: purple badges' },
  { text: '#0a9d6e', atLeast: 2.7, what: 'light: green figures, links, badges and good news' },
  { text: '#e0364b', atLeast: 3.2, what: 'light: red figures, badges and errors' },
  { text: '#a87900', atLeast: 3, what: 'light: gold badges' },
  { text: '#9333ea', atLeast: 4, what: 'light: purple badges' },
  { text: '#0a0a0a', atLeast: 4.4, what: 'dark: titles on blue buttons' },
  { text: '#ffffff', atLeast: 3.4, what: 'light: titles on green and red buttons' },
]

/** Touch areas lower than the required 24 pixels, as designed. Their screens offer another way to do the same. */
const KNOWN_TARGETS: { height: number; what: string }[] = [
  { height: 20, what: 'rows of an order book: a price can also be typed' },
  { height: 18, what: 'orders on a chart: they take touches around them, and are listed below' },
]

/** Fails with a list of what people with a screen reader, a keyboard or weak eyes would stumble over on this page. */
export async function checkAccess(page: Page): Promise<void> {
  let faults = await findBarriers(page)
  // A section that was still fading in may have looked too pale. A real fault is found again.
  if (faults.length) faults = await findBarriers(page)
  if (faults.length) assert.fail(`${faults.length} barriers:\n${faults.join('\n')}`)
  await checkKeyboard(page)
}

async function findBarriers(page: Page): Promise<string[]> {
  await page.waitForFunction(atRest)
  const restore = await unroll(page)
  const { violations, incomplete } = await new AxeBuilder({ page })
    .options({ resultTypes: ['violations', 'incomplete'] })
    .withTags(RULES)
    // Legacy mode is twice as fast, but doesn't look into sandboxed frames, such as a chart.
    .setLegacyMode(page.frames().length === 1)
    // The bundler's own error messages are no part of the app.
    .exclude('#error-toast')
    // Axe can't run in frames that allow no scripts, and would wait for them for ever.
    .exclude('iframe[sandbox=""]')
    // Toasts come and go by themselves, and would seem too pale while they fade.
    .exclude('[role=alert][tabindex]')
    .analyze()
  const unclear = [...(await page.evaluate(findNameless)), ...(await page.evaluate(findThieves))]
  await restore()
  const overlaid = (await page.locator('[aria-modal=true]').count()) > 0
  const found = [...violations, ...incomplete.filter(({ id }) => id !== 'color-contrast')]
  const barriers = found.flatMap(({ id, help, nodes }) =>
    nodes
      .filter((node) => !(id === 'color-contrast' && isKnownContrast(node.any[0]?.data)))
      .filter((node) => !(id === 'target-size' && isKnownTarget(node.any[0]?.data)))
      // `bypass` asks for a way past repeated content, which neither dialogs nor frames (such as a chart) have.
      .filter((node) => !(id === 'bypass' && (overlaid || node.target.length > 1)))
      .map(
        (node) =>
          `${help}\n    ${node.html.slice(0, 200)}\n    ${node.failureSummary?.split('\n')[1]?.trim()}`,
      ),
  )
  return [...unclear, ...barriers]
}

/** Focusable elements without a role. Lists need none: they take the focus so that keys can scroll them. */
function findNameless(): string[] {
  return [...document.querySelectorAll('[tabindex="0"]:not([role], a, button, input, textarea, iframe)')]
    .filter((control) => !/auto|scroll/.test(getComputedStyle(control).overflow))
    .map((control) => `takes touches without a role: ${control.outerHTML.slice(0, 200)}`)
}

/**
 * Controls whose `hitSlop` reaches into a neighbour: Android gives a touch to the last control whose surface or margin
 * it meets. Browsers ignore `hitSlop`, but React keeps it beside each element.
 */
function findThieves(): string[] {
  type Drawn = { return?: { memoizedProps?: { hitSlop?: number | Record<string, number> } } }
  const marginOf = (element: Element) => {
    const [, drawn] = Object.entries(element).find(([key]) => key.startsWith('__reactFiber$')) ?? []
    return (drawn as Drawn | undefined)?.return?.memoizedProps?.hitSlop
  }
  const nameOf = (control: Element) => control.getAttribute('aria-label') ?? control.textContent
  const controls = [...document.querySelectorAll('[tabindex], [role=slider], input, textarea, iframe')]
  return [...document.querySelectorAll('*')].flatMap((thief) => {
    const margin = marginOf(thief)
    if (!margin) return []
    const reach = (side: string) => (typeof margin === 'number' ? margin : (margin[side] ?? 0))
    let { top, bottom, left, right } = thief.getBoundingClientRect()
    top -= reach('top')
    bottom += reach('bottom')
    left -= reach('left')
    right += reach('right')
    // Margins end at the edge of a container that scrolls or clips.
    for (let around = thief.parentElement; around; around = around.parentElement) {
      if (getComputedStyle(around).overflow === 'visible') continue
      const edge = around.getBoundingClientRect()
      top = Math.max(top, edge.top)
      bottom = Math.min(bottom, edge.bottom)
      left = Math.max(left, edge.left)
      right = Math.min(right, edge.right)
    }
    const victims = controls.filter((control) => {
      const isEarlier = control.compareDocumentPosition(thief) === Node.DOCUMENT_POSITION_FOLLOWING
      // Controls of the same name do the same.
      if (!isEarlier || nameOf(control) === nameOf(thief)) return false
      const box = control.getBoundingClientRect()
      const [from, to] = [Math.max(left, box.left), Math.min(right, box.right)]
      const [above, below] = [Math.max(top, box.top), Math.min(bottom, box.bottom)]
      if (to - from < 1 || below - above < 1) return false
      return control.contains(document.elementFromPoint((from + to) / 2, (above + below) / 2))
    })
    return victims.map((victim) => `"${nameOf(thief)}" takes touches from "${nameOf(victim)}"`)
  })
}

/** Fails when there is a field for secrets that a phone's keyboard would remember, correct or offer again. */
export async function checkKeyboard(page: Page): Promise<void> {
  const taught = await page
    .locator('input:not([type=checkbox]), textarea')
    .evaluateAll((fields: HTMLInputElement[]) =>
      fields.flatMap((field) => {
        const name = field.getAttribute('aria-label') ?? ''
        // Numeric keyboards have no dictionary.
        if (field.inputMode === 'numeric' && field.getAttribute('autocomplete') === 'off') return []
        const kept = /password|secret/i.test(name)
          ? field.getAttribute('type') === 'password'
          : !/code|pin\b|email|key|address/i.test(name) || field.getAttribute('autocorrect') === 'off'
        return kept ? [] : [name]
      }),
    )
  if (taught.length) assert.fail(`the keyboard learns what is typed into ${taught.join(', ')}`)
}

/** Whether all dialogs and links have faded in: before that, their colours seem too pale. */
function atRest(): boolean {
  return [...document.querySelectorAll('[role=dialog], [role=link]')].every((control) => {
    let box = control.checkVisibility() ? control.parentElement : null
    while (box && getComputedStyle(box).opacity === '1') box = box.parentElement
    return box === null
  })
}

function isKnownContrast(data: { fgColor?: string; contrastRatio?: number } | null | undefined): boolean {
  const ratio = data?.contrastRatio ?? 0
  return KNOWN_CONTRASTS.some(({ text, atLeast }) => text === data?.fgColor && ratio >= atLeast)
}

const isKnownTarget = (data: { height?: number } | null | undefined): boolean =>
  KNOWN_TARGETS.some(({ height }) => height === data?.height)

/** Axe skips what is scrolled out of sight, so the window grows as long as the page while it looks. */
async function unroll(page: Page): Promise<() => Promise<void>> {
  const size = page.viewportSize()
  if (!size) return async () => {}
  const hidden = await page.evaluate(() =>
    Math.max(...[...document.querySelectorAll('*')].map((box) => box.scrollHeight - box.clientHeight)),
  )
  await page.setViewportSize({ ...size, height: size.height + Math.min(hidden, 3000) })
  return () => page.setViewportSize(size)
}
