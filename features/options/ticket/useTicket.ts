import { useQueryClient, type QueryClient } from '@tanstack/react-query'
import type Big from 'big.js'
import { useAction } from '#/core/actions/useAction'
import { useQuestion } from '#/core/actions/useQuestion'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { asSent, positive } from '#/core/format/amount'
import { amountReason } from '#/core/inputs/amountReason'
import { notifySuccess } from '#/core/overlays/toast'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { optionBalanceQuery } from '#/features/options/optionQueries'
import type { useDraft } from '#/features/options/useDraft'
import { checkTicket, fmtDuration, stakeText, type Offer, type TicketProblem } from './ticketRules'

/** What is common to the orders of all markets. */
export interface PlacedOrder {
  id: string
  isUp: boolean
  stake: number
  seconds: number
}

export interface Stake {
  /** BTC or AAPL, as the exchange calls it. */
  symbol: string
  isUp: boolean
  seconds: number
  /** As typed. */
  amount: string
}
interface SentStake extends Stake {
  typed: string
  /** "Up BTC/USDT · 25.00 USDT · 30s" */
  name: string
  /** The orders that there were before; undefined while nobody knows. */
  before: string[] | undefined
}

export type StakeDraft = ReturnType<typeof useDraft<{ amount: string }, { seconds: number }>>
export const emptyStake = { amount: '' }
export const noDuration = { seconds: 0 }

interface TicketMarket {
  draft: StakeDraft
  /** As people read it: BTC/USDT. */
  name: string
  offer: Offer
  onlyListed?: boolean
  /** Asks for the durations again, when they are what is missing. */
  retryDurations: () => unknown
  send: (stake: Stake) => Promise<unknown>
  /** Everything placed so far, as far as it is known for sure. */
  placed: (cache: QueryClient) => PlacedOrder[] | undefined
  /** The last line of the question. */
  promise?: string
  insufficient: string
  failed: string
  /** A success also comes as a toast. */
  cheers?: boolean
}

/** A stake on up or down, on a coin or a stock: refused in words, asked about, and sent once. */
export function useTicket(market: TicketMarket) {
  const { t } = useTranslation()
  const cache = useQueryClient()
  const { draft, name, offer, onlyListed = false } = market
  const { about: symbol, amount: typed } = draft
  const balance: Big | undefined = useAccountQuery(optionBalanceQuery).data

  const side = (isUp: boolean) => t(isUp ? 'wallet.orders.side.up' : 'wallet.orders.side.down')
  const placed = (isUp: boolean) => t('options.placed', { dir: side(isUp) })
  const action = useAction({
    name: `option-order ${symbol}`,
    about: symbol,
    typed: [typed],
    send: (stake: SentStake) => market.send(stake),
    refresh: moneyMoved,
    lookUp: (_cache, stake) => findNew(market.placed(cache), stake),
    failed: market.failed,
    title: (stake) => stake.name,
    told: (_answer, { isUp }, isHere) => (isHere ? placed(isUp) : `${name}: ${placed(isUp)}`),
    onDone: (_answer, stake) => draft.forget({ about: stake.symbol, amount: stake.typed }),
    moveOn: (_answer, { isUp }) => {
      if (market.cheers) notifySuccess(placed(isUp))
    },
  })
  const ask = useQuestion({ about: symbol })

  const reasons: Record<TicketProblem, () => string> = {
    amount: () => amountReason(typed, t('markets.margin.toasts.enterValidAmount'), t),
    duration: () => t('options.selectDuration'),
    unlisted: () => t('stocks.noDurations'),
    balance: () => market.insufficient,
  }

  function press(isUp: boolean): void {
    if (action.busy) return
    action.clear()
    const problem = checkTicket({ typed, offer, balance, onlyListed })
    if (!offer.listed) market.retryDurations()
    if (problem) return action.refuse(reasons[problem]())
    const { seconds } = offer.chosen!
    const order = t('options.order', {
      dir: side(isUp),
      name,
      amount: stakeText(positive(typed)!),
      dur: fmtDuration(seconds),
    })
    ask({
      title: side(isUp),
      message: market.promise ? `${order}\n${market.promise}` : order,
      onConfirm: () =>
        action.run({
          ...{ symbol, isUp, seconds, typed, name: order },
          amount: asSent(typed),
          before: market.placed(cache)?.map(({ id }) => id),
        }),
    })
  }

  return {
    symbol,
    balance,
    offer,
    stake: positive(typed),
    typed,
    type: (amount: string) => draft.change({ amount }),
    chooseDuration: (seconds: number) => draft.change({ seconds }),
    press,
    /** Which of the two buttons waits for its answer. */
    sending: action.busy ? (action.sending()?.isUp ? 'up' : 'down') : undefined,
    problem: action.problem,
    success: action.success,
    clear: action.clear,
  }
}
export type OptionTicketForm = ReturnType<typeof useTicket>

/** An order carries no number of its own: after a lost answer, a new one like it is the one that was sent. */
function findNew(orders: PlacedOrder[] | undefined, sent: SentStake): true | undefined {
  const isIt = ({ id, isUp, stake, seconds }: PlacedOrder) =>
    !sent.before?.includes(id) &&
    isUp === sent.isUp &&
    stake === Number(sent.amount) &&
    seconds === sent.seconds
  return sent.before && orders?.some(isIt) ? true : undefined
}
