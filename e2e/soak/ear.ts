import type { Deed } from './deed.ts'
import { wait, type Hand } from './hand.ts'

const WARNING = /may have gone through|No answer from the server|Check your recent records/i
const PATIENCE_MS = 25_000

/** Collects what the app says from now on: every line that was not on the screen before. */
export async function openEar(hand: Hand, deed: Deed) {
  const old = new Set(await hand.read())
  const news = new Set<string>()
  const words = () => [...news].join(' | ')
  return {
    words,
    /** The app has said that it was done. */
    success: () => deed.told?.test(words()) ?? false,
    /** It has said that it doesn't know. */
    warning: () => WARNING.test(words()),
    warningStands: async () => WARNING.test((await hand.read()).join()),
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
