import { fmtAmount } from '#/core/format/numbers'
import { twoDigits } from '#/core/format/time'
import type { TFunction } from '#/core/texts/i18n'
import type { NumTone } from '#/core/ui/text'
import type { P2POrder } from './orderRecord'

export const isClosed = ({ status }: Pick<P2POrder, 'status'>): boolean => status === 7 || status === 8

/** Whether the order is not frozen and has no open request to cancel: either has to be settled first. */
export const isFree = ({ isFrozen, request }: P2POrder): boolean => !isFrozen && request === undefined

/** What questions and errors are about. When any of it changes, the answer may be another one, and the error is old. */
export const subjectOf = ({ status, isFrozen, hasOpenAppeal, request, payTo }: P2POrder): string =>
  JSON.stringify([status, isFrozen, hasOpenAppeal, request, payTo])

const POLL_MS = 5000
const SLOW_POLL_MS = 15_000

/** A closed order changes no more, unless an appeal may still change it. */
export function orderPoll(order: P2POrder | undefined): number | false {
  if (!order || !isClosed(order)) return POLL_MS
  return order.hasOpenAppeal ? SLOW_POLL_MS : false
}
export const chatPoll = (order: P2POrder): number => (isClosed(order) ? SLOW_POLL_MS : POLL_MS)

/** "1,250.5 EUR": what the buyer pays. */
export const fiatText = ({ fiatAmount, fiat }: P2POrder): string => `${fmtAmount(fiatAmount, 2)} ${fiat}`

/**
 * "Counterparty: Harbour Desk · P2P-20864": tells the order from another one over the same sum. A long name is cut, or a
 * swindler's could put a whole sentence into the question before a release.
 */
export function whichOrder({ counterparty, number }: P2POrder, t: TFunction): string {
  // An emoji is two characters to JavaScript, and one here.
  const letters = Array.from(counterparty.name)
  const name = letters.length > 20 ? `${letters.slice(0, 17).join('')}…` : counterparty.name
  return `${t('p2p.orderDetail.counterparty')}: ${name || t('p2p.myOrders.trader')} · ${number}`
}

export function statusPill(order: P2POrder, t: TFunction): { text: string; tone: NumTone } {
  const { status, statusLabel } = order
  if (order.isFrozen) return { text: t('markets.margin.frozen'), tone: 'down' }
  if (order.hasOpenAppeal || statusLabel === 'DISPUTED')
    return { text: t('p2p.orderDetail.underAppeal'), tone: 'down' }
  if (statusLabel === 'REFUNDED') return { text: t('p2p.orderDetail.statusRefunded'), tone: 'plain' }
  if (statusLabel === 'EXPIRED') return { text: t('p2p.orderDetail.statusExpired'), tone: 'plain' }
  switch (status) {
    case 0:
      return { text: t('p2p.orderDetail.statusPendingPayment'), tone: 'gold' }
    case 1:
      return { text: t('p2p.status.awaitingRelease'), tone: 'gold' }
    case 7:
      return { text: t('p2p.myOrders.tab.cancelled'), tone: 'plain' }
    case 8:
      return { text: t('p2p.myOrders.tab.completed'), tone: 'up' }
    case undefined:
    default:
      return { text: t('earn.page.statusUnknown', { status: status ?? '--' }), tone: 'plain' }
  }
}

const HURRY_SECONDS = 300

/** What is left of the time to pay: 04:59, and 75:00 for more than an hour. */
export function timeToPay(payUntil: number, now: number): { text: string; isOver: boolean; hurry: boolean } {
  const seconds = Math.max(0, Math.floor((payUntil - now) / 1000))
  return {
    text: `${twoDigits(Math.floor(seconds / 60))}:${twoDigits(seconds % 60)}`,
    isOver: seconds === 0,
    hurry: seconds < HURRY_SECONDS,
  }
}

/** What the user can do about the order now. */
export type Stage = 'pay' | 'awaitPayment' | 'release' | 'awaitRelease' | 'appeal'

export function stageOf(order: P2POrder): Stage | undefined {
  const { status, isBuyer } = order
  if (!isFree(order)) return undefined
  if (status === 0) return isBuyer ? 'pay' : 'awaitPayment'
  if (order.hasOpenAppeal) return undefined
  if (status === 1) return isBuyer ? 'awaitRelease' : 'release'
  return isClosed(order) ? 'appeal' : undefined
}
