import { useState } from 'react'
import { useAction } from '#/core/actions/useAction'
import { useQuestion } from '#/core/actions/useQuestion'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { plain, positive } from '#/core/format/amount'
import { fmtAmount, fmtPrice } from '#/core/format/numbers'
import { isDollar, usdtPair } from '#/core/format/text'
import { amountReason } from '#/core/inputs/amountReason'
import type { OrderSide } from '#/core/order-form/SideSwitch'
import { useStartingPrice } from '#/core/order-form/useStartingPrice'
import { useSession } from '#/core/session/session'
import { useTranslation, type TextKey } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import { latestPrice, useHasFreshPrice } from '#/market-data/spotPrices'
import { sendOrder } from './orderQueries'
import {
  affordable,
  checkOrder,
  marketValue,
  orderFields,
  priceText,
  type OrderDraft,
  type OrderProblem,
  type OrderType,
} from './orderRules'

const sideKeys = { buy: 'trading.orderForm.buy', sell: 'trading.orderForm.sell' } as const
const problemKeys: Record<OrderProblem, TextKey> = {
  amount: 'trading.orders.adjustMargin.amountTooSmall',
  price: 'markets.margin.toasts.enterValidPrice',
  noMarketPrice: 'trading.orderForm.noMarketPrice',
  stopPrice: 'trading.orderForm.errors.enterValidStopPrice',
  callbackRate: 'trading.orderForm.errors.callbackRateRange',
}

/** An order that has been checked and is ready to be sent. */
interface Order {
  symbol: string
  draft: OrderDraft
  fields: Record<string, string>
}

const untouched = { price: '', stopPrice: '', callbackRate: '', amount: '', percent: undefined }

/**
 * The order form's state and what its controls do. The fields' handlers stay the same functions from one keystroke to
 * the next, so that only the field that was typed into renders. (Hence arrows below, not methods: React Compiler keeps
 * only those.)
 */
export function useOrderForm(symbol: string) {
  const { t } = useTranslation()
  const ask = useQuestion({ about: symbol })
  const [draft, setDraft] = useState<OrderDraft>({
    side: 'buy',
    orderType: 'limit',
    timeInForce: 'GTC',
    ...untouched,
  })
  const change = (changes: Partial<OrderDraft>) => setDraft((before) => ({ ...before, ...changes }))

  /** "Buy 0.05 BTC/USDT" */
  const nameOf = ({ side, amount }: OrderDraft, pair: string) =>
    ofSubject(t(sideKeys[side]), `${plain(positive(amount)!)} ${pair}`, t)
  const { busy, problem, success, run, refuse, clear } = useAction({
    name: `spot-order ${symbol}`,
    about: symbol,
    typed: [draft.amount],
    send: ({ fields }: Order) => sendOrder(fields),
    refresh: moneyMoved,
    failureText: t('trading.orderForm.networkError'),
    title: (order) => nameOf(order.draft, order.symbol),
    successMs: 3000,
    successText: (filled) => t(filled ? 'home.appBlock.trader.orderFilled' : 'trading.orderForm.placed'),
    clearForm: () => change({ amount: '', percent: undefined }),
  })

  // What was typed for one pair means nothing for the next: a BTC price must not stand in the form of a small coin.
  const [typedFor, setTypedFor] = useState(symbol)
  const [pricedAt, setPricedAt] = useState('')
  // What was typed must not stay for the user who signs in next, either.
  const token = useSession((session) => session.token)
  const [owner, setOwner] = useState(token)
  const isOthers = owner !== null && owner !== token
  if (owner !== token) setOwner(token)
  if (typedFor !== symbol || isOthers) {
    setTypedFor(symbol)
    setPricedAt('')
    change(untouched)
  }
  useStartingPrice({
    about: `${symbol} ${draft.orderType}`,
    isPriced: useHasFreshPrice(symbol),
    latest: () => (latestPrice(symbol) > 0 ? priceText(latestPrice(symbol)) : ''),
    pricedAt,
    draft: () => draft,
    begin(price) {
      setPricedAt(price)
      change({ price })
    },
  })

  /** Also clears the outcome of the last order, and the percentage that the amount was sized by. */
  const retype = (changes: Partial<OrderDraft>) => {
    clear()
    change({ ...changes, percent: undefined })
  }

  /** Names the order's value in dollars, or in the quote coin while nobody knows what that is worth. */
  function marketQuestion({ side, amount }: OrderDraft, lastPrice: number): string {
    const [, quote = ''] = symbol.split('/')
    const value = marketValue(quote, amount, lastPrice)
    const dollars = Number(value) * (isDollar(quote) ? 1 : latestPrice(usdtPair(quote)))
    const inQuote = lastPrice > 0 ? `${fmtAmount(value)} ${quote}` : '--'
    const total = dollars > 0 ? fmtPrice(dollars, 2) : inQuote
    const question = t('trading.orderForm.confirmMarket', { side: t(sideKeys[side]), total })
    // Some languages write the dollar sign behind the sum, after a blank.
    return dollars > 0 ? question : question.replace(' $ ', ' ').replace('$', '')
  }

  function handleSubmit() {
    const lastPrice = latestPrice(symbol)
    const wrong = checkOrder(draft, lastPrice)
    if (wrong) {
      const words = t(problemKeys[wrong])
      return refuse(wrong === 'noMarketPrice' ? words : amountReason(draft[wrong], words, t))
    }
    const ordered = affordable(draft, lastPrice)
    const checked: Order = { symbol, draft, fields: orderFields(symbol, ordered, lastPrice) }
    if (draft.orderType !== 'market') return run(checked)
    return ask({
      title: t('trading.orderForm.confirmTitle'),
      // The pair's name has often been scrolled away, and the question covers the button.
      message: `${marketQuestion(ordered, lastPrice)}\n\n${nameOf(ordered, symbol)}`,
      onConfirm: () => run(checked),
    })
  }

  return {
    draft,
    submitting: busy,
    problem,
    success,
    clearOutcome: clear,
    handleSubmit,
    typePrice: (price: string) => retype({ price }),
    typeAmount: (amount: string) => retype({ amount }),
    typeStopPrice: (stopPrice: string) => change({ stopPrice }),
    typeCallbackRate: (callbackRate: string) => change({ callbackRate }),
    /** Sizes the order by what was typed just before, even if that isn't rendered yet. */
    size: (by: (now: OrderDraft) => Partial<OrderDraft>) =>
      setDraft((before) => ({ ...before, ...by(before) })),
    tapPrice: (price: number) => change({ price: priceText(price), percent: undefined }),
    chooseSide: (side: OrderSide) => retype({ side }),
    chooseType: (orderType: OrderType) => retype({ orderType }),
    chooseTimeInForce: (timeInForce: OrderDraft['timeInForce']) => change({ timeInForce }),
  }
}
export type OrderFormState = ReturnType<typeof useOrderForm>
