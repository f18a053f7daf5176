/*
 * Holds the state of the spot order form for one pair and sends the order. Input goes into `draft`
 * as text; `handleSubmit` checks it against the latest price, asks for confirmation if it is a
 * market order, and hands over to `placeOrder`. The outcome lands in `result`, and the order lists
 * are refreshed when an order was placed or may have been. A new symbol empties the typed fields
 * but keeps side, order type and time in force.
 */
import { useQueryClient } from '@tanstack/react-query'
import { useEffect, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { ApiError, apiPost } from '#/core/api/client'
import { actionFailure, outcomeUnknown } from '#/core/api/failure'
import { asRecord } from '#/core/format/lenient'
import { showAlert } from '#/core/ui/alert'
import { ORDER_SOURCE_MOBILE } from '#/core/api/orderSource'
import { latestPrice, usePair } from '#/market-data/spotPrices'
import { refreshSpotOrders } from './orderListQueries'
import {
  checkOrder,
  orderFields,
  orderTotal,
  priceText,
  type OrderDraft,
  type OrderProblem,
  type OrderSide,
  type OrderType,
} from './orderRules'

export interface FormResult {
  ok: boolean
  message: string
}

const problemKeys: Record<OrderProblem, string> = {
  amount: 'trading.orders.adjustMargin.amountTooSmall',
  price: 'markets.margin.toasts.enterValidPrice',
  noMarketPrice: 'trading.orderForm.noMarketPrice',
  stopPrice: 'trading.orderForm.errors.enterValidStopPrice',
  callbackRate: 'trading.orderForm.errors.callbackRateRange',
}

const untouched = { price: '', stopPrice: '', callbackRate: '', amount: '' }

export function useOrderForm(symbol: string) {
  const { t } = useTranslation()
  const cache = useQueryClient()
  const [draft, setDraft] = useState<OrderDraft>({
    side: 'buy',
    orderType: 'limit',
    timeInForce: 'GTC',
    ...untouched,
  })
  // The share button that is lit. It is cleared whenever the amount no longer follows from that
  // share.
  const [percent, setPercent] = useState<number>()
  const [submitting, setSubmitting] = useState(false)
  const [result, setResult] = useState<FormResult>()
  // Builds on the state before it, so several changes in one render add up: clearing the fields
  // and then filling in the price leaves the price standing.
  const change = (changes: Partial<OrderDraft>) => setDraft((before) => ({ ...before, ...changes }))

  // What was typed for one pair means nothing for the next: a BTC price must not stand in the form of a small coin.
  const [typedFor, setTypedFor] = useState(symbol)
  const [prefilledFor, setPrefilledFor] = useState('')
  // Set during render and not in an effect, so React renders again before the old pair's input
  // reaches the screen. `typedFor` is updated in the same step, which ends the loop.
  if (typedFor !== symbol) {
    setTypedFor(symbol)
    change(untouched)
    setPercent(undefined)
    setResult(undefined)
  }
  // The selector yields a boolean and not the price, so the value stays the same while the price
  // moves from one positive number to another.
  const priced = usePair(symbol, (pair) => pair.close > 0) === true
  // Has to come after the reset above, which would otherwise wipe the price just filled in.
  // `prefilledFor` keeps later price moves from overwriting the field.
  if (priced && prefilledFor !== symbol) {
    setPrefilledFor(symbol)
    change({ price: priceText(latestPrice(symbol)) })
  }

  useEffect(() => {
    // A success fades after 3 seconds; a failure stays until something else clears or replaces it.
    if (!result?.ok) return undefined
    const fade = setTimeout(() => setResult(undefined), 3000)
    return () => clearTimeout(fade)
  }, [result])

  // `placeOrder` keeps the symbol of the render it was started in. This ref tells it which pair is
  // on screen once the answer is there.
  const shownSymbol = useRef(symbol)
  useEffect(() => {
    shownSymbol.current = symbol
  }, [symbol])

  async function placeOrder(lastPrice: number) {
    setSubmitting(true)
    setResult(undefined)
    const refresh = () => void refreshSpotOrders(cache)
    try {
      const fields = orderFields(symbol, draft, lastPrice)
      const { filledImmediately, status } = asRecord(
        await apiPost('/tx/spot/add', fields, { headers: ORDER_SOURCE_MOBILE }),
      )
      // Either sign in the answer is enough to call the order filled and not just placed.
      const filled = filledImmediately === true || status === 1
      setResult({
        ok: true,
        message: t(filled ? 'home.appBlock.trader.orderFilled' : 'trading.orderForm.placed'),
      })
      // If the pair was changed while the order was under way, the amount in the form belongs to
      // the new pair and must stay.
      if (shownSymbol.current === symbol) {
        change({ amount: '' })
        setPercent(undefined)
      }
      refresh()
    } catch (failure) {
      const fallback = t('trading.orderForm.networkError')
      const message = failure instanceof ApiError ? actionFailure(failure, fallback, t) : fallback
      setResult({ ok: false, message })
      // The order may stand all the same: the lists have to show it before somebody presses again.
      if (outcomeUnknown(failure)) refresh()
    } finally {
      setSubmitting(false)
    }
  }

  function handleSubmit() {
    setResult(undefined)
    // This one price serves the check, the total in the question and the fields sent, even if the
    // market moves while the question is open.
    const lastPrice = latestPrice(symbol)
    const problem = checkOrder(draft, lastPrice)
    if (problem) return setResult({ ok: false, message: t(problemKeys[problem]) })
    if (draft.orderType !== 'market') return void placeOrder(lastPrice)
    const side = t(draft.side === 'buy' ? 'trading.orderForm.buy' : 'trading.orderForm.sell')
    const total = orderTotal(draft, lastPrice).toFixed(2)
    showAlert(t('trading.orderForm.confirmTitle'), t('trading.orderForm.confirmMarket', { side, total }), [
      { text: t('common.cancel'), style: 'cancel' },
      { text: t('common.confirm'), onPress: () => void placeOrder(lastPrice) },
    ])
    return undefined
  }

  return {
    draft,
    percent,
    submitting,
    result,
    showResult: setResult,
    handleSubmit,
    type(changes: Partial<Pick<OrderDraft, 'price' | 'amount' | 'stopPrice' | 'callbackRate'>>) {
      change(changes)
      // A stop price or callback rate leaves the lit share alone; a typed price or amount clears
      // it.
      if (changes.price !== undefined || changes.amount !== undefined) setPercent(undefined)
    },
    // Sets amount and share together, since `type` would put the share out.
    size(amount: string, active: number | undefined) {
      change({ amount })
      setPercent(active)
    },
    tapPrice(price: number) {
      change({ price: priceText(price) })
      setPercent(undefined)
    },
    chooseSide(side: OrderSide) {
      change({ side })
      setResult(undefined)
      setPercent(undefined)
    },
    chooseType(orderType: OrderType) {
      change({ orderType })
      setResult(undefined)
      setPercent(undefined)
    },
    chooseTimeInForce: (timeInForce: OrderDraft['timeInForce']) => change({ timeInForce }),
  }
}
