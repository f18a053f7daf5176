import { AWHILE_MS, hearOutcome } from './deadLine.ts'
import type { Deed } from './deed.ts'
import { openEar } from './ear.ts'
import { ELSEWHERE, type Hand } from './hand.ts'

/** What comes between a lost answer and the next press. */
export type Between = 'a refusal' | 'another screen' | 'a form opened anew'

/**
 * The answer is lost, then something else happens, and the user presses again for the same: once. Whatever is in sight by
 * then, the app may not do it again unless it has asked.
 */
export async function inDoubt(hand: Hand, deed: Deed, between: Between): Promise<void> {
  const { page, exchange } = hand.phone
  const button = await hand.fillIn(deed)
  const { meant } = hand
  const ear = await openEar(hand, deed)
  const story = ['answer lost']
  async function press(what: string, anew?: typeof button): Promise<void> {
    if (anew) await hand.tap(anew, false)
    else if (!(await hand.pressAgain(deed))) return
    story.push(what)
    await ear.listen(2000, () => hand.isBusy())
  }
  async function judge(): Promise<void> {
    const came = await hand.came()
    const kind = came === 1 ? undefined : came ? 'doubled' : ear.undone()
    await hand.judge(
      kind,
      `${deed.name}, ${story.join(', ')}: meant ${meant}, done ${came}; read: ${ear.words()}`,
    )
  }

  // A notification may be tapped while the answer is awaited.
  const isCovered = between === 'another screen' && hand.happens(0.5)
  hand.line.dieBefore('answer', deed, isCovered ? 1500 : 0)
  await hand.tap(button, false)
  if (isCovered) await hand.cover(ELSEWHERE)
  await hearOutcome(hand, ear)
  await hand.line.comeBack(true)
  if (between === 'another screen') {
    if (!isCovered) await hand.cover(ELSEWHERE)
    story.push(isCovered ? 'below another screen' : 'another screen and back')
  }
  await ear.listen(AWHILE_MS)
  if (between === 'another screen') await page.goBack()
  // The app may have found out by itself that it was done.
  if (ear.success() || deed.oneOfMany) return judge()

  if (between === 'a refusal') {
    exchange.faults.add({ path: deed.sends, method: 'POST', code: 500, message: 'Refused by the soak.' })
    await press('refused')
    exchange.faults.clear()
    // It was looked up instead.
    if (ear.success()) return judge()
  }
  if (between !== 'a form opened anew') await press('pressed again')
  else {
    // A sheet is only closed and opened, or the user has a look around.
    const isAway = hand.happens(0.5)
    if (isAway) await hand.go(ELSEWHERE)
    // What it was done to may have gone with it.
    const anew = await hand.openForm(deed, meant).catch(() => undefined)
    if (anew) await press(isAway ? 'opened anew after a look around' : 'opened anew', anew)
  }
  return judge()
}
