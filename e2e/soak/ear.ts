import type { Deed } from './deed.ts'
import { wait, type Hand } from './hand.ts'

const WARNING = /may have gone through|No answer from the server|Check your recent records/i
const PATIENCE_MS = 25_000

/** Collects what the app says from now on: every line that was not on the screen before. */
export async function openEar(hand: Hand, deed: Deed) {
  const old = new Set(await hand.read())
  const news = new Set<string>()
  const words = () => [...news].join(' | ')
  const success = () => deed.told?.test(words()) ?? false
  const warningStands = async () => WARNING.test((await hand.read()).join())
  return {
    words,
    /** The app has said that it was done. */
    success,
    /** The fault to report when the exchange has done nothing. */
    undone(silent = 'lost'): string {
      if (!success()) return silent
      return hand.sent.length ? 'told falsely' : 'told without a request'
    },
    /** The app has said that it doesn't know whether it was done. */
    warning: () => WARNING.test(words()),
    warningStands,
    /** Closes a warning with OK, or with a tap on it. False when it still stands. */
    async closeWarning(): Promise<boolean> {
      if (await hand.tapIfOpen('in front: OK', 600)) await wait(400)
      const warning = hand.phone.page.getByText(WARNING).filter({ visible: true }).last()
      if (await warning.isVisible()) await hand.tap(warning, false)
      await wait(400)
      return !(await warningStands())
    },
    /** Ignores the text now in sight, which is another screen's, except for an outcome that is already told. */
    async ignoreScreen(): Promise<void> {
      for (const line of await hand.read())
        if (deed.told?.test(line) || WARNING.test(line)) news.add(line)
        else old.add(line)
    },
    forget: () => news.clear(),
    /** Listens until no request has been pending, and nothing awaited, for `quiet` milliseconds. */
    async listen(quiet: number, isAwaited: () => boolean | Promise<boolean> = () => false): Promise<void> {
      const until = Date.now() + PATIENCE_MS
      for (let since = Date.now(); Date.now() - since < quiet && Date.now() < until; await wait(120)) {
        for (const line of await hand.read()) if (!old.has(line) && /[a-z]{3}/.test(line)) news.add(line)
        if ((await hand.answerDoubt()) || hand.pending > 0 || (await isAwaited())) since = Date.now()
      }
    },
  }
}
export type Ear = Awaited<ReturnType<typeof openEar>>
