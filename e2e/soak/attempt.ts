import type { Deed } from './deed.ts'
import { wait, type Hand } from './hand.ts'
import { handOver } from './handOver.ts'
import { drawTrouble, UNANSWERED } from './troubles.ts'

const TOLD_UNKNOWN = /may have gone through|No answer from the server|Check your recent records/i

/** Does one deed while something goes wrong, and compares what was meant, done and told. */
export async function attempt(hand: Hand, deed: Deed): Promise<void> {
  const { phone, chance, diary } = hand
  const { page, exchange } = phone
  const { calm, random } = chance
  Object.assign(hand, { meant: '', arrived: [], sent: [] })
  const before = await deed.done(exchange)
  await hand.go(deed.at)
  for (const step of deed.steps.slice(0, -1)) await hand.take(step)
  const button = await hand.reach(deed.steps.at(-1) as string)

  const { name: trouble, done: wanted, fault, pastime } = drawTrouble(random, calm)
  diary.count('deeds', deed.name)
  diary.count('troubles', trouble)
  if (trouble === 'another user') return handOver(hand, deed, button, before)
  if (fault) exchange.faults.add({ path: deed.sends, method: 'POST', ...fault })
  const twice = hand.happens(0.4)
  const cut = hand.happens(0.15)
  const again = trouble === 'none' && hand.happens(0.3)
  const next = pastime === 'typed on' ? nextSum(hand, deed) : undefined

  const old = new Set(await hand.read())
  const news = new Set<string>()
  const pressedAt = Date.now()
  /** Until nothing has been on its way for so long. */
  const listen = async (quiet: number) => {
    const until = pressedAt + 25_000
    for (let since = Date.now(); Date.now() - since < quiet && Date.now() < until; await wait(120)) {
      for (const line of await hand.read()) if (!old.has(line) && /[a-z]{3}/.test(line)) news.add(line)
      if (hand.pending > 0) since = Date.now()
    }
  }
  const tap = await hand.tap(button, twice)
  if (cut) for (const what of ['cut-sockets', 'stream-cut']) exchange.tell(what)
  let typed: Awaited<ReturnType<typeof typeOn>>
  let thrown = ''
  if (pastime === 'screen left') {
    await hand.go('/price-alerts')
    for (const line of await hand.read()) old.add(line)
  } else if (pastime === 'another screen above') {
    const address = page.url()
    await hand.cover('/price-alerts')
    for (const line of await hand.read()) old.add(line)
    // Back before the answer, or after it.
    if (random() < 0.5) await listen(1000)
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
    await listen(300)
    await tap()
  }
  await listen(1600)

  const isUnknown = UNANSWERED.has(trouble)
  const presses = hand.arrived.length
  // With another sum in the form it would be another deed.
  if (isUnknown && deed.numbered && !typed) {
    await hand
      .find('in front: OK')
      .tap({ timeout: 500 })
      .catch(() => {})
    await button.tap({ timeout: 3000 }).then(
      () => diary.count('troubles', 'pressed again'),
      () => {},
    )
  }
  if (trouble === 'too late')
    while ((await deed.done(exchange)) === before && Date.now() < pressedAt + 30_000) await wait(300)
  if (isUnknown && deed.numbered) await wait(2000)
  const repeated = hand.arrived.length > presses

  const came = (await deed.done(exchange)) - before
  const words = [...news].join(' | ')
  const how = [
    deed.name,
    trouble,
    ...Object.entries(alsoHappened).flatMap(([what, is]) => (is ? what : [])),
    twice && 'tapped twice',
    repeated && 'pressed again',
  ]
  const report = (kind: string) =>
    hand.report(
      kind,
      `${how.filter(Boolean).join(', ')}: meant ${hand.meant}, arrived ${hand.arrived.join(' ')}, done ${came}; read: ${words.slice(0, 300)}`,
    )
  const told = isUnknown ? TOLD_UNKNOWN : trouble === 'refused' ? /Refused by the soak/ : deed.told
  // After a lost answer the app may have found out by itself that it was done.
  const isTold = told.test(words) || (isUnknown && came > 0 && deed.told.test(words))
  if (calm) console.log(`${deed.name}: done ${came}; read: ${words.slice(0, 200)}`)
  if (presses > 1 || came > 1) await report('doubled')
  else if (presses === 0) {
    // News that opened under the finger have taken the tap.
    if (!(await hand.closeNews())) await report('not sent')
  } else if (came !== (repeated ? 1 : wanted)) await report(came ? 'done all the same' : 'lost')
  else if (hand.arrived.some((url) => !url.startsWith(deed.sends))) await report('another deed')
  else if (!hand.sent.every((body) => body.includes(hand.meant)))
    await report(`another sum ${hand.sent.join(' ')}`)
  else if (!isTold) await report('told wrongly')
  else if (thrown) await report(`thrown elsewhere (${thrown})`)
  else if (typed && (await typed.box.inputValue().catch(() => typed.text)) !== typed.text)
    await report(`what was typed meanwhile is gone (${typed.text})`)
  else if (!isUnknown && !deed.keeps && came === 1 && (await hand.holds(hand.meant)))
    await report('what was done still stands there')
  if ((await hand.read()).join('').trim().length < 40) await report('blank')
}

/** The amount for the next one, while the first is on its way; nothing where the form asks for none. */
function nextSum(hand: Hand, deed: Deed): { name: string; text: string } | undefined {
  const step = deed.steps.findLast((one) => Array.isArray(one) && one[1].endsWith('#'))
  return Array.isArray(step) ? { name: step[0], text: hand.newSum(step[1]) } : undefined
}
async function typeOn(hand: Hand, { name, text }: { name: string; text: string }) {
  const box = hand.field(name)
  // What was just confirmed still fades out.
  await wait(400)
  const isOpen = await box.isEditable({ timeout: 300 }).catch(() => false)
  if (!isOpen || (await hand.phone.page.getByRole('dialog').count())) return undefined
  await box.fill(text)
  return { box, text }
}
