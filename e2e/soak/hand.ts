import type { Locator, Request } from 'playwright-core'
import { balanceOf, type Person } from '../../exchange/people.ts'
import type { Phone } from '../phone.ts'
import type { Deed, Step } from './deed.ts'
import type { Diary } from './diary.ts'
import { openLine, type Line } from './line.ts'
import { weigh } from './weigh.ts'

export const wait = (milliseconds: number) => new Promise((wake) => setTimeout(wake, milliseconds))

/** A screen that no deed is done on. */
export const ELSEWHERE = '/price-alerts'

const ODD = /\bNaN\b|undefined|\bInfinity\b|\[object |Invalid Date|\bnull\b|\{\w+\}/

export interface Chance {
  random(): number
  /** Every deed is done once, and the soak says how each has gone. */
  once: boolean
  /** Nothing goes wrong. */
  calm: boolean
}

declare global {
  function openAbove(address: string): void
}

/** A person with a phone: impatient, on a bad line, and sure of what they meant. */
export class Hand {
  private sums = 10
  /** The amount of this deed. */
  meant = ''
  /** Requests that move money: as they reached the exchange, as the phone sent them, and how many still wait. */
  arrived: string[] = []
  sent: string[] = []
  pending = 0
  /** The last code that was mailed before this deed. */
  private code = ''
  /** How often the exchange has done what the user wants now. */
  came = () => Promise.resolve(0)
  readonly phone: Phone
  readonly line: Line
  readonly name: string
  readonly chance: Chance
  readonly diary: Diary

  constructor(phone: Phone, name: string, deeds: readonly Deed[], chance: Chance, diary: Diary) {
    this.phone = phone
    this.line = openLine(phone)
    this.name = name
    this.chance = chance
    this.diary = diary
    const { page, exchange } = phone
    const { take } = exchange.faults
    const isMoney = (method: string, path: string) =>
      method === 'POST' && deeds.some((deed) => path.startsWith(deed.sends))
    exchange.faults.take = (method, url) => {
      if (isMoney(method, url)) this.arrived.push(url)
      return take(method, url)
    }
    const isSent = (request: Request) => isMoney(request.method(), new URL(request.url()).pathname)
    page.on('request', (request) => {
      if (!isSent(request)) return
      this.pending++
      this.sent.push(decodeURIComponent(`${request.url()} ${request.postData() ?? ''}`))
    })
    const settle = (request: Request) => {
      if (isSent(request)) this.pending--
    }
    page.on('requestfinished', settle).on('requestfailed', settle)
    page.on(
      'pageerror',
      (error) => void this.report('page error', (error.stack ?? error.message).slice(0, 400)),
    )
    page.setDefaultTimeout(12_000)
  }

  report(kind: string, text: string): Promise<void> {
    return this.diary.report(`${this.name} ${kind}: ${text}`, kind, this.phone.page)
  }

  /** `kind` is what went wrong, if anything did. */
  async judge(kind: string | undefined, story: string): Promise<void> {
    if (kind) await this.report(kind, story.slice(0, 500))
    else if (this.chance.once) console.log(story.slice(0, 250))
  }

  find(step: string | RegExp): Locator {
    const { page } = this.phone
    const [, role = 'button', name = step] =
      (typeof step === 'string' && /^(tab|radio|checkbox|link|in front): (.*)$/.exec(step)) || []
    if (role === 'in front') return page.getByRole('dialog').last().getByRole('button', { name, exact: true })
    const isWhole = role !== 'radio' && role !== 'link' && !String(name).endsWith('…')
    const called = page.getByRole(
      role as 'button',
      name === '' ? {} : { name: typeof name === 'string' ? name.replace(/…$/, '') : name, exact: isWhole },
    )
    return page.locator(':not([inert] *)').filter({ visible: true }).and(called).first()
  }

  /**
   * Waits for a control. A notice (such as the result of an earlier option) or a question may lie above it, or its data
   * could not be read.
   */
  async reach(step: string | RegExp | Locator): Promise<Locator> {
    const wanted = typeof step === 'string' || step instanceof RegExp ? this.find(step) : step
    const isThere = () =>
      wanted.waitFor({ timeout: 1500 }).then(
        () => true,
        () => false,
      )
    if (!(await isThere()))
      if ((await this.closeNews()) || (await this.answerDoubt()) || (await this.tapIfOpen('Retry')))
        await wait(400)
    await wanted.waitFor()
    return wanted
  }
  async closeNews(): Promise<boolean> {
    const buttons = this.phone.page.getByRole('dialog').last().getByRole('button')
    const names = await buttons.allInnerTexts()
    if (names.join() !== 'Done') return false
    await buttons.tap()
    return true
  }

  /**
   * The app asks before it does again what may have been done. The user takes a while to look in the records, and goes
   * on only when the deed isn't there.
   */
  async answerDoubt(): Promise<boolean> {
    const question = this.phone.page.getByRole('dialog').last().filter({ hasText: 'may have gone through' })
    const button = (name: string) => question.getByRole('button', { name, exact: true })
    if (!(await button('Continue').isVisible())) return false
    await wait(3000)
    const answer = this.line.isDead() || (await this.came()) > 0 ? 'Cancel' : 'Continue'
    this.diary.count('troubles', `asked first: ${answer}`)
    await this.tap(button(answer), false)
    await button('Continue').waitFor({ state: 'hidden' })
    return true
  }

  field(name: string): Locator {
    const box = this.phone.page.getByRole('textbox', name === '' ? {} : { name, exact: true })
    return box.filter({ visible: true }).last()
  }

  /** Fills in the form for a new deed, with a new sum or this one. Returns the button that moves the money. */
  async fillIn(deed: Deed, sum?: string): Promise<Locator> {
    // The deed before may have ended on the same screen, at a later step, such as that for the codes.
    await this.go(ELSEWHERE)
    await this.wantAnother(deed)
    return this.openForm(deed, sum)
  }
  /** Counts anew from here on: what was done and sent so far belongs to an earlier deed. */
  async wantAnother(deed: Deed): Promise<void> {
    const { exchange } = this.phone
    const before = await deed.done(exchange)
    this.came = async () => (await deed.done(exchange)) - before
    Object.assign(this, { arrived: [], sent: [], code: this.mailedCode() })
  }
  async openForm({ at, steps }: Deed, sum?: string): Promise<Locator> {
    Object.assign(this, { meant: '', arrived: [], sent: [], code: this.mailedCode() })
    await this.go(at)
    for (const step of steps.slice(0, -1)) await this.take(step, sum)
    return this.reach(steps.at(-1) as string)
  }

  /** Presses again in the form as it stands, and confirms its question if it asks one. False when it takes no press. */
  async pressAgain({ steps }: Deed): Promise<boolean> {
    const [opener, last] = [steps.at(-2), steps.at(-1) as string | RegExp]
    await this.tapIfOpen('in front: OK', 600)
    await this.tapIfOpen('Retry')
    if (String(last).startsWith('in front') && (typeof opener === 'string' || opener instanceof RegExp))
      await this.tapIfOpen(opener, 1500)
    if (!(await this.tapIfOpen(last, 3000))) return false
    this.diary.count('troubles', 'pressed again')
    // What the form said before takes a moment to go.
    await wait(300)
    return true
  }

  /** Whether a button that people see is still at work. */
  async isBusy(): Promise<boolean> {
    return (await this.phone.page.locator('button[aria-busy=true]').filter({ visible: true }).count()) > 0
  }

  private mailedCode(): string {
    const { demo, tell } = this.phone.exchange
    return String(tell('mailed-code', { email: demo.email }))
  }

  async take(step: Step, sum?: string): Promise<void> {
    const { page } = this.phone
    if (Array.isArray(step)) {
      let [name, text] = step
      // A question may come before the field for the code, which is mailed only after that.
      const field = await this.reach(this.field(name))
      if (text === 'the code') {
        // A new code may take a moment, or be refused so soon after the last one.
        for (const until = Date.now() + 2000; this.code === this.mailedCode() && Date.now() < until;)
          await wait(100)
        text = this.mailedCode()
        // The requests that asked for the code have moved no money.
        Object.assign(this, { arrived: [], sent: [] })
      } else if (text.endsWith('#')) this.meant = text = sum ?? this.newSum(text)
      await field.fill(text)
      return
    }
    const isText = typeof step === 'object' && 'see' in step
    const found = await this.reach(isText ? page.getByText(step.see).first() : step)
    if (isText || (/^checkbox/.test(String(step)) && (await found.isChecked()))) return
    const mayTwice = !/^(tab|radio|checkbox|link)/.test(String(step))
    await this.tap(found, mayTwice && this.happens(0.3))
  }

  /** Every amount is unlike the last ones, and ends in no 0. */
  newSum(text: string): string {
    this.sums = this.sums > 97 ? 11 : this.sums + (this.sums % 10 === 9 ? 2 : 1)
    return text.replace('#', String(this.sums))
  }

  happens = (share: number): boolean => !this.chance.calm && this.chance.random() < share

  /** Picks one by chance. The shares are percentages. */
  draw<Name>(shares: [Name, number][]): Name {
    let left = this.chance.random() * 100
    return (shares.find(([, share]) => (left -= share) <= 0) ?? shares[0]!)[0]
  }

  /**
   * Waits until the button is open and nothing lies over it. The app takes no touch for a moment after a screen or a
   * sheet has changed, and on a busy machine that moment is long.
   */
  private async takesTouch(button: Locator, patience: number): Promise<boolean> {
    const isFree = (elements: Element[]) =>
      elements.some((element) => {
        element.scrollIntoView({ block: 'nearest' })
        const { x, y, width, height } = element.getBoundingClientRect()
        const isClosed = element.matches(':disabled, [aria-disabled=true], [aria-busy=true]')
        return !isClosed && element.contains(document.elementFromPoint(x + width / 2, y + height / 2))
      })
    for (const until = Date.now() + patience; !(await button.evaluateAll(isFree)); await wait(100))
      if (Date.now() >= until) return false
    return true
  }

  /** Taps if the button is open. `locator.tap` with a short timeout could leave the page deaf to every later touch. */
  async tapIfOpen(step: string | RegExp, patience = 0): Promise<boolean> {
    const button = this.find(step)
    if (!(await this.takesTouch(button, patience))) return false
    try {
      await this.tap(button, false)
      return true
    } catch (failure) {
      // "Retry" goes by itself when what it reads has come.
      if (await button.isVisible()) throw failure
      return false
    }
  }

  /** Taps once, or `twice`: then the second tap hits whatever lies there now. Returns the tap, to be repeated. */
  async tap(button: Locator, twice: boolean): Promise<() => Promise<void>> {
    await button.scrollIntoViewIfNeeded()
    await wait(650)
    await this.takesTouch(button, 4000)
    const { x, y, width, height } = (await button.boundingBox())!
    const spot = { left: x + width / 2, top: y + height / 2, after: 80 + this.chance.random() * 70 }
    const { page } = this.phone
    const tap = () => page.touchscreen.tap(spot.left, spot.top)
    // The page itself times the second tap: sent from here, it would come too late on a busy machine.
    const second = twice && page.evaluate(tapAgain, spot)
    await tap()
    if (await second) this.diary.count('troubles', 'double tap')
    return tap
  }

  /** Opens another screen without a reload, once all dialogs are closed. `hear` may read each before that. */
  async go(path: string, hear = () => Promise.resolve()): Promise<void> {
    const { page } = this.phone
    for (let turn = 0; turn < 4 && (await page.getByRole('dialog').count()); turn++) {
      // A notice is confirmed with OK, a question is cancelled.
      const ok = this.find('in front: OK')
      const isOpen = await this.takesTouch(ok, 600)
      await hear()
      if (isOpen) await this.tap(ok, false)
      else await page.keyboard.press('Escape')
      await wait(400)
    }
    // The outcome may have come just now, with the screen that is left.
    await hear()
    await page.evaluate((to) => {
      history.pushState(history.state, '', to)
      dispatchEvent(new PopStateEvent('popstate', { state: history.state }))
    }, path)
    await wait(500)
  }

  /** Another screen opens above this one, as when a notification is tapped. */
  async cover(path: string): Promise<void> {
    await this.phone.page.evaluate((address) => openAbove(address), path)
    await wait(500)
  }

  /** Whether a field that people see has this in it. */
  async holds(text: string): Promise<boolean> {
    const boxes = await this.phone.page.getByRole('textbox').filter({ visible: true }).all()
    const texts = await Promise.all(boxes.map((box) => box.inputValue({ timeout: 300 }).catch(() => '')))
    return text !== '' && texts.includes(text)
  }

  /** Reports memory that screens leave behind. A page that has seen each of them once holds half of these limits. */
  async checkWeight(): Promise<void> {
    await this.go('/')
    await wait(2000)
    const { megabytes, elements } = await weigh(this.phone.page)
    this.diary.count('megabytes at the end', `${megabytes}`)
    if (megabytes > 60 || elements > 4000)
      await this.report('heavy', `${megabytes} MB and ${elements} elements at home`)
  }

  /** Compares the Spot wallet in the app with the exchange's. */
  async checkBalance(person: Person): Promise<void> {
    await this.go('/wallet/transfer')
    // On a busy machine the first answer takes its time. Until then there is no figure.
    const figure = this.phone.page.getByText(/Available: \d/).filter({ visible: true })
    await figure
      .first()
      .waitFor()
      .catch(() => {})
    await wait(2500)
    const { available } = balanceOf(person, 'spot', 'USDT')
    const shown = /Available: ([\d.]+)/.exec((await this.read()).join(' '))?.[1]
    if (!shown || available.minus(shown).abs().gt('0.000001'))
      await this.report('balance', `${shown ?? 'nothing'} is shown, the exchange has ${available.toString()}`)
  }

  async read(): Promise<string[]> {
    const lines = (await this.phone.page.evaluate(() => document.body.innerText)).split('\n')
    for (const line of lines.filter((one) => ODD.test(one)))
      if (this.diary.count('odd texts', line) === 1)
        await this.report('odd text', `${this.phone.page.url()} "${line}"`)
    return lines
  }
}

/** Runs in the page: after the next click, clicks whatever lies there a moment later. False when no click came. */
async function tapAgain({
  left,
  top,
  after,
}: {
  left: number
  top: number
  after: number
}): Promise<boolean> {
  const wake = (milliseconds: number) => new Promise<undefined>((go) => setTimeout(go, milliseconds))
  const pressed = new Promise((go) => addEventListener('click', go, { once: true, capture: true }))
  if (!(await Promise.race([pressed, wake(3000)]))) return false
  await wake(after)
  document.elementFromPoint(left, top)?.dispatchEvent(new MouseEvent('click', { bubbles: true }))
  return true
}
