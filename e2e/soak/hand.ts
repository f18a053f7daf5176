import type { Locator, Request } from 'playwright-core'
import type { Phone } from '../phone.ts'
import type { Deed, Step } from './deed.ts'
import type { Diary } from './diary.ts'

export const wait = (milliseconds: number) => new Promise((wake) => setTimeout(wake, milliseconds))

/** What goes wrong with the request that moves the money, how often, and whether it is done all the same. */
const troubles = {
  none: { share: 0.39, done: 1, fault: undefined },
  'answer lost': { share: 0.13, done: 1, fault: { lose: 'answer' } },
  'request lost': { share: 0.06, done: 0, fault: { lose: 'request' } },
  refused: { share: 0.1, done: 0, fault: { code: 500, message: 'Refused by the soak.' } },
  'gateway page': { share: 0.04, done: 0, fault: { status: 502, body: '<html>oops', type: 'text/html' } },
  // The app has given up by then, and a second press is quicker than the first.
  'too late': { share: 0.03, done: 1, fault: { delay: 18_000 } },
  delayed: { share: 0.25, done: 1, fault: { delay: 3000 } },
} as const
type Trouble = keyof typeof troubles
const unanswered = new Set<Trouble>(['answer lost', 'request lost', 'gateway page', 'too late'])

const TOLD_UNKNOWN = /may have gone through|No answer from the server|Check your recent records/i
const ODD = /\bNaN\b|undefined|\bInfinity\b|\[object |Invalid Date|\bnull\b|\{\w+\}/

export interface Chance {
  random(): number
  /** One phone, every deed once, and nothing goes wrong. */
  calm: boolean
}

/** A person with a phone: impatient, on a bad line, and sure of what they meant. */
export class Hand {
  private sums = 10
  private meant = ''
  /** Requests that move money: as they reached the exchange, as the phone sent them, and how many still wait. */
  private arrived: string[] = []
  private sent: string[] = []
  private pending = 0
  readonly phone: Phone
  readonly name: string
  private readonly chance: Chance
  private readonly diary: Diary

  constructor(phone: Phone, name: string, deeds: readonly Deed[], chance: Chance, diary: Diary) {
    this.phone = phone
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
    page.on('crash', () => void this.report('page error', 'crashed'))
    page.setDefaultTimeout(12_000)
  }

  report(kind: string, text: string): Promise<void> {
    return this.diary.report(`${this.name} ${kind}: ${text}`, kind, this.phone.page)
  }

  private find(step: string | RegExp): Locator {
    const { page } = this.phone
    const [, role = 'button', name = step] =
      (typeof step === 'string' && /^(tab|radio|checkbox|link|in front): (.*)$/.exec(step)) || []
    if (role === 'in front') return page.getByRole('dialog').last().getByRole('button', { name, exact: true })
    const called = page.getByRole(
      role as 'button',
      name === '' ? {} : { name, exact: role !== 'radio' && role !== 'link' },
    )
    return page.locator(':not([inert] *)').filter({ visible: true }).and(called).first()
  }

  private field(name: string): Locator {
    const box = this.phone.page.getByRole('textbox', name === '' ? {} : { name, exact: true })
    return box.filter({ visible: true }).last()
  }

  private async take(step: Step): Promise<void> {
    const { page, exchange } = this.phone
    if (Array.isArray(step)) {
      let [name, text] = step
      if (text === 'the code') {
        await wait(500)
        text = String(exchange.tell('mailed-code', { email: exchange.demo.email }))
        // What was sent to get it has moved nothing.
        Object.assign(this, { arrived: [], sent: [] })
      } else if (text.endsWith('#')) this.meant = text = this.newSum(text)
      return this.field(name).fill(text)
    }
    if (typeof step === 'object' && 'see' in step) return page.getByText(step.see).first().waitFor()
    const mayTwice = !/^(tab|radio|checkbox|link)/.test(String(step))
    await this.tap(this.find(step), mayTwice && this.happens(0.3))
  }

  /** Every amount is unlike the last ones, and ends in no 0. */
  private newSum(text: string): string {
    this.sums = this.sums > 97 ? 11 : this.sums + (this.sums % 10 === 9 ? 2 : 1)
    return text.replace('#', String(this.sums))
  }

  private happens = (share: number): boolean => !this.chance.calm && this.chance.random() < share

  /** An impatient finger comes down twice, on whatever lies there by then. */
  private async tap(button: Locator, twice: boolean): Promise<() => Promise<void>> {
    await button.scrollIntoViewIfNeeded()
    await wait(650)
    const { x, y, width, height } = (await button.boundingBox())!
    const { touchscreen } = this.phone.page
    const tap = () => touchscreen.tap(x + width / 2, y + height / 2)
    await tap()
    if (!twice) return tap
    this.diary.count('troubles', 'double tap')
    await wait(80 + this.chance.random() * 70).then(tap)
    return tap
  }

  /** To another screen in the same run of the app. */
  async go(path: string): Promise<void> {
    const { page } = this.phone
    for (let turn = 0; turn < 4 && (await page.getByRole('dialog').count()); turn++) {
      // What has happened is read and confirmed, a question is left.
      await this.find('in front: OK')
        .tap({ timeout: 300 })
        .catch(() => page.keyboard.press('Escape'))
      await wait(400)
    }
    await page.evaluate((to) => {
      history.pushState(history.state, '', to)
      dispatchEvent(new PopStateEvent('popstate', { state: history.state }))
    }, path)
    await wait(500)
  }

  async read(): Promise<string[]> {
    const lines = (await this.phone.page.evaluate(() => document.body.innerText)).split('\n')
    for (const line of lines.filter((one) => ODD.test(one)))
      if (this.diary.count('odd texts', line) === 1)
        await this.report('odd text', `${this.phone.page.url()} "${line}"`)
    return lines
  }

  async act(deed: Deed): Promise<void> {
    const { exchange } = this.phone
    const { calm, random } = this.chance
    Object.assign(this, { meant: '', arrived: [], sent: [] })
    const before = await deed.done(exchange)
    await this.go(deed.at)
    for (const step of deed.steps.slice(0, -1)) await this.take(step)
    const button = this.find(deed.steps.at(-1) as string)
    await button.waitFor()

    let luck = calm ? 0 : random()
    const names = Object.keys(troubles) as Trouble[]
    const trouble = names.find((one) => (luck -= troubles[one].share) <= 0) ?? 'none'
    const { fault, done: wanted } = troubles[trouble]
    const delay = trouble === 'delayed' ? { delay: 3000 + random() * 5000 } : {}
    if (fault) exchange.faults.add({ path: deed.sends, method: 'POST', ...fault, ...delay })
    const twice = this.happens(0.4)
    const cut = this.happens(0.15)
    const leaves = trouble === 'delayed' && this.happens(0.3)
    const next = trouble === 'delayed' && !leaves && this.happens(0.5) ? await this.nextSum(deed) : undefined
    const again = trouble === 'none' && this.happens(0.3)

    const old = new Set(await this.read())
    const tap = await this.tap(button, twice)
    const pressedAt = Date.now()
    if (cut) for (const what of ['cut-sockets', 'stream-cut']) exchange.tell(what)
    if (leaves) for (const line of await this.go('/price-alerts').then(() => this.read())) old.add(line)
    const typed = next && (await this.typeOn(next))
    this.diary.count('deeds', deed.name)
    const alsoHappened = {
      [trouble]: true,
      'sockets cut': cut,
      'screen left': leaves,
      'typed on': typed !== undefined,
      'tapped after the answer': again,
    }
    for (const [what, is] of Object.entries(alsoHappened)) if (is) this.diary.count('troubles', what)

    const news = new Set<string>()
    const listen = async (quiet: number) => {
      const until = pressedAt + 25_000
      for (let since = Date.now(); Date.now() - since < quiet && Date.now() < until; await wait(120)) {
        for (const line of await this.read()) if (!old.has(line) && /[a-z]{3}/.test(line)) news.add(line)
        if (this.pending > 0) since = Date.now()
      }
    }
    if (again) {
      await listen(300)
      await tap()
    }
    await listen(1600)

    const isUnknown = unanswered.has(trouble)
    const presses = this.arrived.length
    if (isUnknown && deed.numbered) {
      await this.find('in front: OK')
        .tap({ timeout: 500 })
        .catch(() => {})
      await button.tap({ timeout: 3000 }).then(
        () => this.diary.count('troubles', 'pressed again'),
        () => {},
      )
    }
    if (trouble === 'too late') await wait(Math.max(0, pressedAt + 19_000 - Date.now()))
    else if (isUnknown && deed.numbered) await wait(2000)
    const repeated = this.arrived.length > presses

    const came = (await deed.done(exchange)) - before
    const words = [...news].join(' | ')
    const how = [
      deed.name,
      ...Object.entries(alsoHappened).flatMap(([what, is]) => (is ? what : [])),
      twice && 'tapped twice',
      repeated && 'pressed again',
    ]
    const report = (kind: string) =>
      this.report(
        kind,
        `${how.filter(Boolean).join(', ')}: meant ${this.meant}, arrived ${this.arrived.join(' ')}, done ${came}; read: ${words.slice(0, 300)}`,
      )
    const told = isUnknown ? TOLD_UNKNOWN : trouble === 'refused' ? /Refused by the soak/ : deed.told
    // After a lost answer the app may have found out by itself that it was done.
    const isTold = told.test(words) || (isUnknown && came > 0 && deed.told.test(words))
    if (calm) console.log(`${deed.name}: done ${came}; read: ${words.slice(0, 200)}`)
    if (presses > 1 || came > 1) await report('doubled')
    else if (presses === 0) await report('not sent')
    else if (came !== (repeated ? 1 : wanted)) await report(came ? 'done all the same' : 'lost')
    else if (this.arrived.some((url) => !url.startsWith(deed.sends))) await report('another deed')
    else if (!this.sent.every((body) => body.includes(this.meant)))
      await report(`another sum ${this.sent.join(' ')}`)
    else if (!isTold) await report('told wrongly')
    else if (typed && (await typed.box.inputValue().catch(() => typed.text)) !== typed.text)
      await report(`what was typed meanwhile is gone (${typed.text})`)
    if ((await this.read()).join('').trim().length < 40) await report('blank')
  }

  /** The amount for the next one, while the first is on its way; nothing where the form asks for none. */
  private async nextSum(deed: Deed): Promise<{ name: string; text: string } | undefined> {
    const step = deed.steps.findLast((one) => Array.isArray(one) && one[1].endsWith('#'))
    return Array.isArray(step) ? { name: step[0], text: this.newSum(step[1]) } : undefined
  }
  private async typeOn({ name, text }: { name: string; text: string }) {
    const box = this.field(name)
    const isOpen = await box.isEditable({ timeout: 300 }).catch(() => false)
    if (!isOpen || (await this.phone.page.getByRole('dialog').count())) return undefined
    await box.fill(text)
    return { box, text }
  }
}
