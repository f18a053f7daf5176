import { hearOutcome } from './deadLine.ts'
import type { Deed } from './deed.ts'
import { openEar } from './ear.ts'
import { ELSEWHERE, wait, type Hand } from './hand.ts'

/** How the first one ended. It was done in each case. */
export type First = 'a success' | 'a lost answer' | 'a dead line'

/**
 * The user sees in the lists that it was done, opens the form anew and does the very same again, on purpose. It has to be
 * done a second time, and not be taken for the first.
 */
export async function onceMore(hand: Hand, deed: Deed, first: First): Promise<void> {
  const { line, phone } = hand
  const { exchange } = phone
  async function press(trouble?: () => void) {
    const button = await hand.fillIn(deed, trouble ? undefined : hand.meant)
    const ear = await openEar(hand, deed)
    trouble?.()
    await hand.tap(button, false)
    if (trouble && first !== 'a success') await hearOutcome(hand, ear)
    else await ear.listen(2000, () => hand.isBusy())
    await line.comeBack()
    const came = await hand.came()
    const judge = (kind: string | undefined) =>
      hand.judge(
        kind,
        `${deed.name}, ${trouble ? 'the first of two, with' : 'once more after'} ${first}: meant ${hand.meant}, done ${came}; read: ${ear.words()}`,
      )
    if (hand.sent.length === 0 && (await hand.closeNews())) return false
    const isTold = ear.success() || !deed.told || (trouble && first !== 'a success' && ear.warning())
    if (came > 1) await judge('doubled')
    else if (came === 0) await judge(ear.success() ? 'told falsely' : 'lost')
    else if (!isTold) await judge('told falsely')
    else if (!trouble) await judge(undefined)
    return came === 1
  }

  const isDone = await press(() => {
    if (first === 'a dead line') line.dieBefore('answer', deed)
    if (first === 'a lost answer') exchange.faults.add({ path: deed.sends, method: 'POST', lose: 'answer' })
  })
  if (!isDone) return

  const [list = deed.at, ...steps] = deed.listed ?? []
  await hand.go(ELSEWHERE)
  await hand.go(list)
  for (const step of steps) await hand.take(step)
  await wait(2500)
  await hand.go(ELSEWHERE)
  if (deed.possible?.(exchange) === false) return
  // Until the last toast has gone, and the lists count as old.
  await wait(2500)
  await press()
}
