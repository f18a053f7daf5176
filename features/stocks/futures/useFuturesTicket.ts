/*
 * A press on the ticket checks the draft, asks a question and, once confirmed, posts the order.
 * The checks and the arithmetic come from the futures rules, so the question and the order count
 * shares in the same way. Both steps read the stock's price for themselves, so a market order may
 * go out with a slightly different number of shares than the question showed. Refusals and sending
 * share one action, whose state is returned along with the draft.
 */
import { useAction } from '#/core/actions/useAction'
import { useQuestion } from '#/core/actions/useQuestion'
import { apiPost } from '#/core/api/client'
import { ORDER_SOURCE_MOBILE } from '#/core/api/send'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { positive } from '#/core/format/amount'
import { amountReason } from '#/core/inputs/amountReason'
import { useTranslation } from '#/core/texts/i18n'
import { stakeText } from '#/features/options/ticket/ticketRules'
import type { useDraft } from '#/features/options/useDraft'
import { latestStockPrice } from '#/features/stocks/stockQueries'
import {
  checkFutures,
  futuresFields,
  referencePrice,
  sharesFor,
  type FuturesProblem,
  untouched,
  type usual,
} from './futuresRules'

export type FuturesDraftState = ReturnType<typeof useDraft<typeof untouched, typeof usual>>

interface Order {
  fields: Record<string, string>
  /** "Long AAPL · 1000.00 USDT @ 10x" */
  name: string
}

/** Opens a leveraged position on a stock after a question, or says why it can't. */
export function useFuturesTicket(stock: { id: number; code: string }, state: FuturesDraftState) {
  const { t } = useTranslation()
  const { code } = stock
  // What remains of the state after these two functions is the draft, in the shape that the
  // futures rules take.
  const { change, forget, ...draft } = state

  const action = useAction({
    name: `stock-futures ${code}`,
    about: code,
    typed: [draft.notional, draft.takeProfit, draft.stopLoss],
    send: ({ fields }: Order) => apiPost('/tx/stock-futures/open', fields, { headers: ORDER_SOURCE_MOBILE }),
    refresh: moneyMoved,
    failureText: t('markets.futures.toasts.networkError'),
    title: ({ name }) => name,
    // '0' is the type that futuresFields gives a market order, which opens a position; a limit
    // order is only placed.
    successText: (_answer, { fields }) =>
      t(fields.type === '0' ? 'markets.futures.positionOpened' : 'trading.orderForm.placed'),
    // The limit price stays: the next order is often placed at the same one.
    onSuccess: () => forget('notional', 'takeProfit', 'stopLoss'),
  })
  const ask = useQuestion({ about: code })

  // Functions, so that only the reason needed is worked out, and so that they can use
  // `wrongPrice`, which is declared below them.
  const reasons: Record<FuturesProblem, () => string> = {
    notional: () => amountReason(draft.notional, t('stocks.enterNotional'), t),
    limitPrice: () => wrongPrice(draft.limitPrice),
    takeProfit: () => wrongPrice(draft.takeProfit),
    stopLoss: () => wrongPrice(draft.stopLoss),
    noPrice: () => t('stocks.noPrice'),
  }
  const wrongPrice = (typed: string) => amountReason(typed, t('markets.margin.toasts.enterValidPrice'), t)

  function onFuturesPress(): void {
    if (action.busy) return
    if (!action.mayHaveGoneThrough) action.clear()
    // One reading serves both the check and the share count below; the `!` marks rely on that.
    const price = latestStockPrice(code)
    const problem = checkFutures(draft, price)
    if (problem) return action.refuse(reasons[problem]())
    const notional = positive(draft.notional)!
    const name = t('stocks.position', {
      side: t(draft.side === 'long' ? 'markets.futures.long' : 'markets.futures.short'),
      code,
      notional: stakeText(notional),
      lev: draft.leverage,
    })
    // checkFutures has already made this very calculation, so there is a result: 1000 USDT at
    // 181.5 is 5.50964187 shares, shown as 5.5096.
    const shares = sharesFor(notional, referencePrice(draft, price))!
    ask({
      title: t('stocks.openPosition'),
      message: `${name}\n${t('stocks.shares', { shares: shares.toFixed(4) })}`,
      // This closure keeps the draft of the render in which the button was pressed, so what is
      // sent is what the question described.
      onConfirm: () => submitFutures(name),
    })
  }

  /** Sends the order. For a market order the price is read again: the question may have been open for a while. */
  function submitFutures(name: string): void {
    // A limit order brings its own price, checked at the press, so only a market order can end up
    // without fields here.
    const fields = futuresFields(draft, stock, latestStockPrice(code))
    if (fields) action.run({ fields, name })
    else action.refuse(t('stocks.noPrice'))
  }

  // `problem` has to follow the spread, or the action's own text would replace it and stay after
  // the user has typed on.
  return { draft, change, onFuturesPress, ...action, problem: action.hasTypedOn ? '' : action.problem }
}
export type FuturesTicketForm = ReturnType<typeof useFuturesTicket>
