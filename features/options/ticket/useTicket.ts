/*
 * Takes an option from the press of a direction button to the exchange. `checkTicket` looks at the
 * press first; a problem ends in a refusal, otherwise a question is asked, and only its
 * confirmation runs the action that calls `placeStake`. The typed sum and the chosen duration live
 * in the caller's draft, which this hook reads and changes.
 */
import { useAction } from '#/core/actions/useAction'
import { useQuestion } from '#/core/actions/useQuestion'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { asSent, positive } from '#/core/format/amount'
import { amountReason } from '#/core/inputs/amountReason'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { notifySuccess } from '#/core/ui/toast'
import { optionBalanceQuery, type OptionMarket } from '#/features/options/optionQueries'
import type { useDraft } from '#/features/options/useDraft'
import { placeStake, type Stake } from './placeStake'
import { checkTicket, fmtDuration, stakeText, type Offer, type TicketProblem } from './ticketRules'

interface SentStake extends Stake {
  /** "Up BTC/USDT · 25.00 USDT · 30s" */
  name: string
}

export type StakeDraft = ReturnType<typeof useDraft<{ amount: string }, { seconds: number }>>
export const emptyStake = { amount: '' }
/**
 * As long as no duration lasts 0 seconds, this matches none, so `offerOf` takes the first listed
 * one, or none while only the usual ones are known.
 */
export const noDuration = { seconds: 0 }

interface TicketMarket {
  market: OptionMarket
  draft: StakeDraft
  /** As people read it: BTC/USDT. */
  name: string
  offer: Offer
  onlyListed?: boolean
  /** Asks for the durations again, when they are what is missing. */
  retryDurations: () => unknown
  send: (stake: Stake) => Promise<unknown>
  /** The last line of the question. */
  promise?: string
  insufficient: string
  failureText: string
  /** A success also comes as a toast. */
  cheers?: boolean
}

/** Places an option on a coin or a stock after a question, or says why it can't. */
export function useTicket(ticket: TicketMarket) {
  const { t } = useTranslation()
  const { draft, name, offer, onlyListed = false } = ticket
  const { about: symbol, amount: typed } = draft
  const balance = useAccountQuery(optionBalanceQuery).data

  const side = (isUp: boolean) => t(isUp ? 'wallet.orders.side.up' : 'wallet.orders.side.down')
  const placed = (isUp: boolean) => t('options.placed', { dir: side(isUp) })
  const action = useAction({
    name: `option-order ${symbol}`,
    about: symbol,
    typed: [typed],
    // `name` only words the order for people, so it is taken off before the stake goes on.
    send: ({ name: _name, ...stake }: SentStake, press) => placeStake(press, stake, ticket.send),
    refresh: moneyMoved,
    failureText: ticket.failureText,
    title: (stake) => stake.name,
    successText: (_answer, { isUp }) => placed(isUp),
    // Names the sum alone, so the duration stays chosen for the next order.
    onSuccess: () => draft.forget('amount'),
    moveOn: (_answer, { isUp }) => {
      if (ticket.cheers) notifySuccess(placed(isUp))
    },
  })
  // The question closes when the payout changes, also that of a stock, which stands beside it.
  const ask = useQuestion({ about: `${symbol} ${ticket.promise ?? offer.chosen?.profitRatio}` })

  // Functions, so that only the reason at hand is worded.
  const reasons: Record<TicketProblem, () => string> = {
    amount: () => amountReason(typed, t('markets.margin.toasts.enterValidAmount'), t),
    duration: () => t('options.selectDuration'),
    unlisted: () => t('stocks.noDurations'),
    balance: () => ticket.insufficient,
  }

  function onOptionPress(isUp: boolean): void {
    if (action.busy) return
    if (!action.mayHaveGoneThrough) action.clear()
    // While an earlier order may have gone through, its stake may already be off the balance. With
    // 30 USDT and 25 staked, 5 are left, and trying the same 25 again would end at 'balance'
    // before `placeStake` could look for the first order.
    const problem = checkTicket({
      typed,
      offer,
      balance: action.mayHaveGoneThrough ? undefined : balance,
      onlyListed,
    })
    // Comes before the refusal, and also when the press goes on: without `onlyListed` the usual
    // durations can be staked.
    if (!offer.listed) ticket.retryDurations()
    if (problem) return action.refuse(reasons[problem]())
    // `checkTicket` found no problem, so there is a chosen duration and a positive stake: both `!`
    // rest on that.
    const { seconds } = offer.chosen!
    const order = t('options.order', {
      dir: side(isUp),
      name,
      amount: stakeText(positive(typed)!),
      dur: fmtDuration(seconds, t),
    })
    ask({
      title: side(isUp),
      message: ticket.promise ? `${order}\n${ticket.promise}` : order,
      // Uses the values of the press that asked, so an edit made while the question is open
      // doesn't change what is sent.
      onConfirm: () =>
        action.run({ market: ticket.market, symbol, isUp, seconds, name: order, amount: asSent(typed) }),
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
    onOptionPress,
    /** Which of the two buttons waits for its answer. */
    sending: action.busy ? (action.sending()?.isUp ? 'up' : 'down') : undefined,
    problem: action.hasTypedOn ? '' : action.problem,
    success: action.success,
    clear: action.clear,
  }
}
export type OptionTicketForm = ReturnType<typeof useTicket>
