import type { Fault } from '../../exchange/faults.ts'
import type { Deed } from './deed.ts'
import { openEar } from './ear.ts'
import { ELSEWHERE, wait, type Hand } from './hand.ts'

/** What goes wrong with the request that moves the money. */
export interface Mishap {
  name: string
  fault?: Omit<Fault, 'path'>
  /** Whether the exchange does the deed all the same. */
  done: 0 | 1
  /** In which share of the attempts the request also takes seconds. */
  slow: number
  /** The app gets no answer from which it could know whether the deed was done. */
  unanswered?: boolean
}

/** What the user does while a late answer is on its way, and how often, in per cent. */
const pastimes = { waits: 10, 'screen left': 20, 'another screen above': 30, 'typed on': 40 }

/** Does one deed while something goes wrong with its request, and compares what was meant, done and told. */
export async function attempt(hand: Hand, deed: Deed, mishap: Mishap): Promise<void> {
  const { phone, chance, diary } = hand
  const { page, exchange } = phone
  const { random } = chance
  const { name: trouble, done: wanted, unanswered: isUnknown } = mishap
  const button = await hand.fillIn(deed)

  const isSlow = hand.happens(mishap.slow)
  const pastime = isSlow ? hand.draw(Object.entries(pastimes)) : 'waits'
  const fault = isSlow ? { ...mishap.fault, delay: 3000 + random() * 5000 } : mishap.fault
  if (fault) exchange.faults.add({ path: deed.sends, method: 'POST', ...fault })
  const twice = hand.happens(0.4)
  const cut = hand.happens(0.15)
  const again = trouble === 'none' && !deed.inSeries && hand.happens(0.3)
  const next = pastime === 'typed on' ? nextSum(hand, deed) : undefined

  const ear = await openEar(hand, deed)
  const tap = await hand.tap(button, twice)
  const pressedAt = Date.now()
  if (cut) hand.line.cutSockets()
  // The app asks first when it is in doubt about an earlier deed like this one.
  if (pastime !== 'waits') {
    await wait(200)
    await hand.answerDoubt()
  }
  let typed: Awaited<ReturnType<typeof typeOn>>
  let thrown = ''
  if (pastime === 'screen left') {
    await hand.go(ELSEWHERE, ear.ignoreScreen)
    await ear.ignoreScreen()
  } else if (pastime === 'another screen above') {
    const address = page.url()
    await hand.cover(ELSEWHERE)
    await ear.ignoreScreen()
    // The user comes back before the answer, or waits for it.
    if (random() < 0.5) await ear.listen(1000)
    await page.goBack()
    await wait(500)
    if (page.url() !== address) thrown = page.url()
  } else if (next) typed = await typeOn(hand, next)

  const alsoHappened = {
    [pastime]: pastime !== 'waits' && (!next || typed !== undefined),
    'sockets cut': cut,
    'tapped after the answer': again,
  }
  for (const [what, is] of Object.entries(alsoHappened)) if (is) diary.count('troubles', what)
  if (again) {
    await ear.listen(300)
    await tap()
  }
  await ear.listen(1600)

  const presses = hand.arrived.length
  // With another sum in the form, or after a success was told, a second press would be another deed.
  const isRetried = isUnknown && !deed.oneOfMany && !typed && !ear.success() && (await hand.pressAgain(deed))
  if (isRetried) await ear.listen(2000, () => hand.isBusy())
  // The exchange deals with the first request 18 seconds late.
  if (trouble === 'too late') await wait(Math.max(0, pressedAt + 24_000 - Date.now()))
  const repeated = hand.arrived.length > presses

  const came = await hand.came()
  const words = ear.words()
  const how = [
    deed.name,
    trouble,
    ...Object.entries(alsoHappened).flatMap(([what, is]) => (is ? what : [])),
    twice && 'tapped twice',
    isRetried && 'pressed again',
  ]
  const report = (kind: string) =>
    hand.report(
      kind,
      `${how.filter(Boolean).join(', ')}: meant ${hand.meant}, arrived ${hand.arrived.join(' ')}, done ${came}; read: ${words.slice(0, 300)}`,
    )
  const isSuccess = ear.success() || !deed.told
  // After a lost answer the app may have found out by itself that it was done.
  const isTold = isUnknown
    ? ear.warning() || ear.success()
    : wanted
      ? isSuccess
      : /Refused by the soak/.test(words)
  if (chance.once) console.log(`${deed.name}, ${trouble}: done ${came}; read: ${words.slice(0, 200)}`)
  if (presses > 1 || came > 1) await report('doubled')
  else if (presses === 0) {
    // A notice that opened under the finger may have taken the tap.
    if (!(await hand.closeNews())) await report(ear.undone('not sent'))
  } else if (came !== (repeated ? 1 : wanted)) await report(came ? 'done all the same' : 'lost')
  else if (hand.arrived.some((url) => !url.startsWith(deed.sends))) await report('another deed')
  else if (!hand.sent.every((body) => body.includes(hand.meant)))
    await report(`another sum ${hand.sent.join(' ')}`)
  else if (!isTold || (came === 0 && ear.success())) await report('told falsely')
  else if (thrown) await report(`thrown elsewhere (${thrown})`)
  else if (typed && (await typed.box.inputValue().catch(() => typed.text)) !== typed.text)
    await report(`what was typed meanwhile is gone (${typed.text})`)
  else if (!isUnknown && !deed.keeps && came === 1 && (await hand.holds(hand.meant)))
    await report('what was done still stands there')
  if ((await hand.read()).join('').trim().length < 40) await report('blank')
}

/** The amount that the user types next while the first is on its way; undefined for a form without one. */
function nextSum(hand: Hand, deed: Deed): { name: string; text: string } | undefined {
  const step = deed.steps.findLast((one) => Array.isArray(one) && one[1].endsWith('#'))
  return Array.isArray(step) ? { name: step[0], text: hand.newSum(step[1]) } : undefined
}
async function typeOn(hand: Hand, { name, text }: { name: string; text: string }) {
  const box = hand.field(name)
  // The confirmed question may still be fading out.
  await wait(400)
  // Most forms take nothing while they are sent.
  const isOpen = await box
    .and(hand.phone.page.locator(':not([inert] *)'))
    .isEditable({ timeout: 300 })
    .catch(() => false)
  if (!isOpen || (await hand.phone.page.getByRole('dialog').count())) return undefined
  await box.fill(text)
  return { box, text }
}
