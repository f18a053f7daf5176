import type { Phone } from '../phone.ts'
import type { Deed } from './deed.ts'

/** When the line dies: before the press, before the request has arrived, or before its answer has. */
export type Moment = 'press' | 'request' | 'answer'

/** What lies between a phone and its exchange. While it is dead nothing passes: no request, no read, no socket. */
export function openLine({ page, exchange }: Phone) {
  const { faults } = exchange
  const { take } = faults
  let isDead = false
  let last: { path: string; lose: 'request' | 'answer'; delay: number } | undefined

  function cutSockets(): void {
    for (const what of ['cut-sockets', 'stream-cut']) exchange.tell(what)
  }
  function die(): void {
    isDead = true
    last = undefined
    cutSockets()
  }
  exchange.http.server.prependListener('upgrade', (_request, socket) => isDead && socket.destroy())
  faults.take = (method, url) => {
    if (isDead) return { path: url, lose: 'request' }
    const fault = last
    if (!fault || method !== 'POST' || !url.startsWith(fault.path)) return take(method, url)
    die()
    return fault
  }

  return {
    cutSockets,
    isDead: () => isDead,
    dieBefore(moment: Moment, { sends }: Deed, delay = 0): void {
      if (moment === 'press') die()
      else last = { path: sends, lose: moment, delay }
    },
    /** `isNoticed`: the phone hears that it is online again, and reads its lists anew. */
    async comeBack(isNoticed = false): Promise<void> {
      if (isNoticed) await page.context().setOffline(true)
      isDead = false
      last = undefined
      if (isNoticed) await page.context().setOffline(false)
    },
  }
}
export type Line = ReturnType<typeof openLine>
