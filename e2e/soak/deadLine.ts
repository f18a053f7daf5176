import type { Deed } from './deed.ts'
import { openEar, type Ear } from './ear.ts'
import { wait, type Hand } from './hand.ts'
import type { Moment } from './line.ts'

/** Longer than a toast stays, and than a failed read waits before it tries again. */
export const AWHILE_MS = 4500

/**
 * The line dies, reads included, and is back some seconds later. The user presses again in the same form, sometimes
 * also while the line is still dead. The deed has to be done once, and the app may claim nothing that it can't know.
 */
export async function deadLine(hand: Hand, deed: Deed, moment: Moment): Promise<void> {
  const { line } = hand
  const button = await hand.fillIn(deed)
  const ear = await openEar(hand, deed)
  const story = [`line dead before the ${moment}`]
  const judge = (kind: string | undefined) =>
    hand.judge(kind, `${deed.name}, ${story.join(', ')}: meant ${hand.meant}; read: ${ear.words()}`)
  const hasArrived = moment === 'answer'
  const mayPress = !hasArrived || !deed.oneOfMany

  async function pressAgain(): Promise<boolean> {
    if (!(await hand.pressAgain(deed))) return false
    story.push('pressed again')
    ear.forget()
    await ear.listen(2500, () => hand.isBusy())
    return true
  }

  line.dieBefore(moment, deed)
  await hand.tap(button, hand.happens(0.3))
  await hearOutcome(hand, ear)
  // A form that reads before it sends finds the line dead, and sends nothing.
  const isSent = hand.sent.length > 0
  if (!isSent && moment !== 'press')
    return judge((await hand.closeNews()) ? undefined : ear.undone('not sent'))
  /** Without a line the app can't know whether the deed was done: once it is sent, only a warning is true. */
  const isFalse = () => ear.success() || (isSent && !ear.warning())
  if (isFalse()) return judge('told falsely')

  if (mayPress && hand.happens(0.4) && (await hand.pressAgain(deed))) {
    story.push('pressed again while dead')
    ear.forget()
    await hearOutcome(hand, ear)
    if (isFalse()) return judge('told falsely')
  }
  await ear.listen(AWHILE_MS)
  const isInForm = await ear.warningStands()

  const isNoticed = !hand.happens(0.3)
  story.push(isNoticed ? 'line back' : 'line back unnoticed')
  await line.comeBack(isNoticed)
  await ear.listen(AWHILE_MS)
  // The app may have found out by itself that it was done.
  const isOpen = !ear.success()
  if (isOpen && isInForm && !(await ear.warningStands())) return judge('warning gone')
  // Once the toast has gone, a user who sees the deed in the lists and presses again wants another one.
  const isPressed = isOpen && mayPress && (isInForm || !hasArrived) && (await pressAgain())
  // Prices come back later than the line, and until then a form may ask the user to try again shortly.
  for (
    let turn = 0;
    turn < 3 && isPressed && /try again shortly/.test(ear.words()) && !ear.success();
    turn++
  ) {
    await wait(AWHILE_MS)
    await pressAgain()
  }

  const came = await hand.came()
  story.push(`done ${came}`)
  if (came > 1) return judge('doubled')
  if (came === 0) return judge(ear.undone())
  // The deed was done: a second press that is merely refused would make the user believe that it wasn't.
  return judge(isPressed && deed.told && !ear.success() && !ear.warning() ? 'told falsely' : undefined)
}

/** Waits until the app says something. It looks in its lists first, which takes a while on a dead line. */
export function hearOutcome(hand: Hand, ear: Ear): Promise<void> {
  const pressedAt = Date.now()
  const isToCome = () => hand.sent.length > 0 || Date.now() - pressedAt < AWHILE_MS
  return ear.listen(1000, () => (isToCome() && !ear.success() && !ear.warning()) || hand.isBusy())
}
