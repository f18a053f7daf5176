import { AWHILE_MS, hearOutcome } from './deadLine.ts'
import type { Deed } from './deed.ts'
import { openEar } from './ear.ts'
import { ELSEWHERE, wait, type Hand } from './hand.ts'

/** How the first of two equal deeds ended. It was done in each case. */
export type First = 'a success' | 'a lost answer' | 'a dead line'

/**
 * The user sees in the lists that a deed was done, and does the same again, on purpose: in the form opened anew, or
 * `inPlace`, once its warning has gone. It has to be done a second time, and not be taken for the first.
 */
export async function onceMore(hand: Hand, deed: Deed, first: First, inPlace = false): Promise<void> {
  const { line, phone } = hand
  const { exchange } = phone
  async function press(trouble?: () => void) {
    const button = trouble || !inPlace ? await hand.fillIn(deed, trouble ? undefined : hand.meant) : undefined
    const ear = await openEar(hand, deed)
    trouble?.()
    if (button) await hand.tap(button, false)
    else {
      for (const step of deed.again ?? []) {
        // The app may have taken one of these steps for a retry, and found the first.
        if (ear.success()) break
        await hand.take(step)
        await ear.listen(1000)
      }
      if (!ear.success() && !(await hand.pressAgain(deed))) return undefined
    }
    if (trouble && first !== 'a success') await hearOutcome(hand, ear)
    else await ear.listen(2000, () => hand.isBusy())
    await line.comeBack()
    const came = await hand.came()
    const judge = (kind: string | undefined) =>
      hand.judge(
        kind,
        `${deed.name}, ${trouble ? 'the first of two, with' : 'once more after'} ${first}${inPlace ? ', in the same form' : ''}: meant ${hand.meant}, done ${came}; read: ${ear.words()}`,
      )
    if (hand.sent.length === 0 && (await hand.closeNews())) return undefined
    const isTold = ear.success() || !deed.told || (trouble && first !== 'a success' && ear.warning())
    // A form that asks to try again tells the truth: nothing was done.
    const isHonest = inPlace && !trouble && !ear.success() && /try again/i.test(ear.words())
    if (came > 1) await judge('doubled')
    else if (came === 0) await judge(isHonest ? undefined : ear.undone())
    else if (!isTold) await judge('told falsely')
    else if (!trouble) await judge(undefined)
    return came === 1 ? ear : undefined
  }

  const ear = await press(() => {
    if (first === 'a dead line') line.dieBefore('answer', deed)
    if (first === 'a lost answer') exchange.faults.add({ path: deed.sends, method: 'POST', lose: 'answer' })
  })
  if (!ear) return

  if (inPlace) {
    await line.comeBack(true)
    await ear.listen(AWHILE_MS)
    if (deed.keeps || deed.oneOfMany || ear.success() || deed.possible?.(exchange) === false) return
    // As long as the warning stands, a press is a retry.
    if (!(await ear.closeWarning()) && !deed.again) return hand.judge(undefined, `${deed.name}: still warned`)
    await hand.wantAnother(deed)
    await press()
    return
  }
  const [list = deed.at, ...steps] = deed.listed ?? []
  await hand.go(ELSEWHERE)
  await hand.go(list)
  for (const step of steps) await hand.take(step)
  await wait(2500)
  await hand.go(ELSEWHERE)
  if (deed.possible?.(exchange) === false) return
  // Lets the last toast go, and the lists grow stale.
  await wait(2500)
  await press()
}
