import { AWHILE_MS, hearOutcome } from './deadLine.ts'
import type { Deed } from './deed.ts'
import { openEar } from './ear.ts'
import { ELSEWHERE, type Hand } from './hand.ts'

/** What comes between a lost answer and the next press. */
export type Between = 'a refusal' | 'another screen' | 'a form opened anew'

/**
 * The answer is lost, then something else happens, and the user presses again for the same. The deed has to be done
 * once: whatever is in sight by then, the app may not repeat it without asking.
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
    // Instead of sending it again, the app may have found in its lists that it was done.
    if (ear.success()) return judge()
  }
  if (between !== 'a form opened anew') await press('pressed again')
  else {
    // The user visits another screen first, or opens the form again at once.
    const isAway = hand.happens(0.5)
    if (isAway) await hand.go(ELSEWHERE)
    // What is already done may not be offered again, such as copying a trader.
    const anew = await hand.openForm(deed, meant).catch(() => undefined)
    if (anew) await press(isAway ? 'opened anew after a look around' : 'opened anew', anew)
  }
  return judge()
}
