import { useRef } from 'react'
import { useAction } from '#/core/actions/useAction'
import { useQuestion } from '#/core/actions/useQuestion'
import { apiPost } from '#/core/api/client'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { plain, positive } from '#/core/format/amount'
import { fmtExactPrice } from '#/core/format/numbers'
import { amountReason } from '#/core/inputs/amountReason'
import { showAlert } from '#/core/overlays/alert'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { inSentence, ofSubject } from '#/core/texts/words'
import { notifyError } from '#/core/ui/toast'
import { statusQuery } from '#/features/margin/marginQueries'
import { changeMargin, noteSent, useMargin, type OrderDraft } from '#/features/margin/marginState'
import { modeText } from '#/features/margin/marginWords'
import type { MarginPair } from '#/features/margin/rules/records'
import { balanceIn } from '#/features/margin/rules/wallets'
import { useAccount } from '#/features/margin/selection'
import { latestPrice } from '#/market-data/spotPrices'
import { checkOrder, MARGIN_MIN_ORDER_NOTIONAL, orderFields, sizeByPercent } from './orderRules'

/** The order as it was checked and confirmed. Exactly this is sent. */
interface Order {
  pair: MarginPair
  draft: OrderDraft
  fields: Record<string, string>
}

export function usePlaceOrder(pair: MarginPair) {
  const { t } = useTranslation()
  const ask = useQuestion({ about: pair.symbol })
  const activated = useAccountQuery(statusQuery).data
  const account = useAccount().data
  /** What was held when the last order was confirmed. */
  const heldBefore = useRef(account?.wallets)
  const buyOrSell = ({ side }: OrderDraft) =>
    t(side === 'BUY' ? 'trading.orderForm.buy' : 'trading.orderForm.sell')

  const { busy, run, mayHaveGoneThrough } = useAction({
    name: `margin-order ${pair.symbol}`,
    // Each pair has an isolated account of its own beside the cross account.
    about: `${useMargin((margin) => margin.walletType)} ${pair.symbol}`,
    typed: [useMargin((margin) => margin.amount), useMargin((margin) => margin.side)],
    send: ({ fields }: Order) => apiPost('/uc/margin/trade/order', fields),
    refresh: moneyMoved,
    failureText: t('markets.margin.toasts.orderFailed'),
    asToast: true,
    title: ({ draft, pair: { symbol } }) =>
      ofSubject(buyOrSell(draft), `${plain(positive(draft.amount)!)} ${symbol}`, t),
    successText: (_answer, { draft }) =>
      t(draft.orderType === 'limit' ? 'margin.limitPlacedDesc' : 'margin.marketPlacedDesc'),
    // Not `clearForm`: the typed amount outlives the form, which the user may have left for another section.
    onSuccess(_answer, { pair: { symbol } }) {
      const { typedFor, sent } = useMargin.getState()
      if (typedFor === symbol && sent.includes('amount')) changeMargin({ amount: '', percent: undefined })
    },
  })

  function doPlaceOrder(order: Order) {
    // Until the account status has been read the order goes out: the exchange decides.
    if (activated === false) return notifyError(t('margin.activate.required'))
    noteSent('amount')
    run(order)
  }

  function handlePercent(percent: number) {
    const draft = useMargin.getState()
    const coin = draft.side === 'BUY' ? pair.quoteCoin : pair.baseCoin
    const balance = balanceIn(account?.wallets, coin)
    const amount = sizeByPercent(draft, percent, balance, latestPrice(pair.symbol))
    changeMargin({ percent, ...(amount !== undefined && { amount, sized: amount }) })
  }

  function confirmPlaceOrder() {
    const { percent } = useMargin.getState()
    // Sized again: the price may have risen, or a cancelled order given coins back.
    if (percent === 100 && account && !mayHaveGoneThrough) handlePercent(percent)
    const { side, orderType, price, amount, leverage, walletType } = useMargin.getState()
    const draft = { side, orderType, price, amount, leverage }
    const error = t('common.error')
    const problem = checkOrder(draft, pair, latestPrice(pair.symbol))
    if (problem === 'minimum') {
      const least = { min: MARGIN_MIN_ORDER_NOTIONAL, quote: pair.quoteCoin }
      return showAlert(error, t('margin.minOrder', least))
    }
    if (problem) {
      const words = t(
        problem === 'amount'
          ? 'trading.orders.adjustMargin.amountTooSmall'
          : 'markets.margin.toasts.enterValidPrice',
      )
      return showAlert(error, amountReason(draft[problem], words, t))
    }
    const isLimit = orderType === 'limit'
    const question = t('margin.confirmOrderDesc', {
      side: buyOrSell(draft),
      amount: plain(positive(amount)!),
      base: pair.baseCoin,
      type: t(isLimit ? 'markets.gold.limit' : 'markets.gold.market'),
      price: isLimit ? fmtExactPrice(plain(positive(price)!)) : t('margin.atMarket'),
      lev: leverage,
      mode: inSentence(modeText(walletType, t)),
    })
    return ask({
      title: t('margin.confirmOrderTitle'),
      message: question,
      confirm: buyOrSell(draft),
      danger: side === 'SELL',
      onConfirm() {
        // A sale whose answer was lost may have sold all that was held: tried again, it must not sell borrowed coins.
        if (!mayHaveGoneThrough) heldBefore.current = account?.wallets
        doPlaceOrder({ pair, draft, fields: orderFields(draft, pair, walletType, heldBefore.current) })
      },
    })
  }

  return { busy, confirmPlaceOrder, handlePercent }
}
