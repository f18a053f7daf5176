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
    /** What is wrong when the exchange has done nothing. */
    undone(silent = 'lost'): string {
      if (!success()) return silent
      return hand.sent.length ? 'told falsely' : 'told without a request'
    },
    /** It has said that it doesn't know. */
    warning: () => WARNING.test(words()),
    warningStands,
    /** OK takes some warnings away, a touch others, and toasts go by themselves. False where it stands. */
    async closeWarning(): Promise<boolean> {
      if (await hand.tapIfOpen('in front: OK', 600)) await wait(400)
      const warning = hand.phone.page.getByText(WARNING).filter({ visible: true }).last()
      if (await warning.isVisible()) await hand.tap(warning, false)
      await wait(400)
      return !(await warningStands())
    },
    /** What stands there now belongs to another screen, but for an outcome that was quicker. */
    async ignoreScreen(): Promise<void> {
      for (const line of await hand.read())
        if (deed.told?.test(line) || WARNING.test(line)) news.add(line)
        else old.add(line)
    },
    forget: () => news.clear(),
    /** Until nothing has been on its way, or still awaited, for `quiet` milliseconds. */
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
