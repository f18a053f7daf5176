import { useQueryClient } from '@tanstack/react-query'
import { useEffect, useRef, useState } from 'react'
import { useTask } from '#/core/actions/useTask'
import { ApiError } from '#/core/api/client'
import { actionFailure, outcomeUnknown } from '#/core/api/failure'
import { showAlert } from '#/core/overlays/alert'
import { useTranslation } from '#/core/texts/i18n'
import { refreshSpotOrders } from '#/features/spot/orders/orderListQueries'
import { latestPrice, usePair } from '#/market-data/spotPrices'
import { sendOrder } from './orderQueries'
import {
  checkOrder,
  marketValue,
  orderFields,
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

/**
 * The order form's state and what its controls do. Everything it hands out stays the same function from one
 * keystroke to the next, so that only the field that was typed into redraws. (Hence arrows below, not methods: the
 * compiler keeps only those.)
 */
export function useOrderForm(symbol: string) {
  const { t } = useTranslation()
  const cache = useQueryClient()
  const [draft, setDraft] = useState<OrderDraft>({
    side: 'buy',
    orderType: 'limit',
    timeInForce: 'GTC',
    ...untouched,
  })
  const [percent, setPercent] = useState<number>()
  const [sizedAt, setSizedAt] = useState(0)
  const { busy: submitting, run } = useTask()
  const [result, setResult] = useState<FormResult>()
  const change = (changes: Partial<OrderDraft>) => setDraft((before) => ({ ...before, ...changes }))

  // What was typed for one pair means nothing for the next: a BTC price must not stand in the form of a small coin.
  const [typedFor, setTypedFor] = useState(symbol)
  const [prefilled, setPrefilled] = useState(false)
  const priced = usePair(symbol, (pair) => pair.close > 0) === true
  if (typedFor !== symbol) {
    setTypedFor(symbol)
    setPrefilled(false)
    change(untouched)
    setPercent(undefined)
    setResult(undefined)
  } else if (priced && !prefilled) {
    setPrefilled(true)
    // Prices may come late; a price that somebody has typed by then is theirs.
    if (draft.price === '') change({ price: priceText(latestPrice(symbol)) })
  }

  useEffect(() => {
    if (!result?.ok) return undefined
    const fade = setTimeout(() => setResult(undefined), 3000)
    return () => clearTimeout(fade)
  }, [result])

  const shownSymbol = useRef(symbol)
  useEffect(() => {
    shownSymbol.current = symbol
  }, [symbol])

  async function placeOrder(lastPrice: number) {
    setResult(undefined)
    const outcome = await sendOrder(orderFields(symbol, draft, lastPrice))
    if ('failure' in outcome) {
      const { failure } = outcome
      const fallback = t('trading.orderForm.networkError')
      const message = failure instanceof ApiError ? actionFailure(failure, fallback, t) : fallback
      setResult({ ok: false, message })
      // The order may stand all the same: the lists have to show it before somebody presses again.
      if (outcomeUnknown(failure)) void refreshSpotOrders(cache)
      return
    }
    const message = t(outcome.filled ? 'home.appBlock.trader.orderFilled' : 'trading.orderForm.placed')
    setResult({ ok: true, message })
    // Somebody may have gone on to another pair: what is typed there stays.
    if (shownSymbol.current === symbol) {
      change({ amount: '' })
      setPercent(undefined)
    }
    void refreshSpotOrders(cache)
  }

  function handleSubmit() {
    setResult(undefined)
    const now = latestPrice(symbol)
    // All the money there is buys at market price also when that has risen since: a larger sum would be refused.
    const lastPrice = percent === 100 && draft.side === 'buy' ? Math.min(now, sizedAt) : now
    const problem = checkOrder(draft, lastPrice)
    if (problem) return setResult({ ok: false, message: t(problemKeys[problem]) })
    const place = () => void run(() => placeOrder(lastPrice))
    if (draft.orderType !== 'market') return place()
    const side = t(draft.side === 'buy' ? 'trading.orderForm.buy' : 'trading.orderForm.sell')
    const total = marketValue(draft.amount, lastPrice)
    return showAlert(
      t('trading.orderForm.confirmTitle'),
      t('trading.orderForm.confirmMarket', { side, total }),
      [
        { text: t('common.cancel'), style: 'cancel' },
        { text: t('common.confirm'), onPress: place },
      ],
    )
  }

  return {
    draft,
    percent,
    submitting,
    result,
    showResult: setResult,
    handleSubmit,
    typePrice: (price: string) => {
      change({ price })
      setPercent(undefined)
    },
    typeAmount: (amount: string) => {
      change({ amount })
      setPercent(undefined)
    },
    typeStopPrice: (stopPrice: string) => change({ stopPrice }),
    typeCallbackRate: (callbackRate: string) => change({ callbackRate }),
    size: (amount: string, active: number | undefined) => {
      change({ amount })
      setPercent(active)
      setSizedAt(latestPrice(symbol))
    },
    tapPrice: (price: number) => {
      change({ price: priceText(price) })
      setPercent(undefined)
    },
    chooseSide: (side: OrderSide) => {
      change({ side })
      setResult(undefined)
      setPercent(undefined)
    },
    chooseType: (orderType: OrderType) => {
      change({ orderType })
      setResult(undefined)
      setPercent(undefined)
    },
    chooseTimeInForce: (timeInForce: OrderDraft['timeInForce']) => change({ timeInForce }),
  }
}
export type OrderFormState = ReturnType<typeof useOrderForm>
