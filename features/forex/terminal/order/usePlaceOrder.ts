import { router } from 'expo-router'
import { useAction } from '#/core/actions/useAction'
import { getToken } from '#/core/api/token'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { plain, positive } from '#/core/format/amount'
import { amountReason } from '#/core/inputs/amountReason'
import { showAlert } from '#/core/overlays/alert'
import { useTranslation } from '#/core/texts/i18n'
import { forexApi, latestQuote, type ForexOrder } from '#/features/forex/forexQueries'
import { fmtFx, isForexMarketOpen, lotsText, readLevel, readLevels } from '#/features/forex/forexRules'
import type { Instrument } from '#/features/forex/terminal/terminalRules'
import { useLevels, type Terminal } from '#/features/forex/terminal/terminalState'

/** What was checked and, with one-tap off, confirmed. */
interface Order {
  fields: ForexOrder
  /** "BUY 0.10 Lot GOLD" */
  name: string
  /** The price that was shown, as text. */
  price: string
}

/** A press of SELL or BUY: refused in words, asked about, or sent at once. */
export function usePlaceOrder(terminal: Terminal, { symbol, digits, leverage }: Instrument) {
  const { t } = useTranslation()
  const { stopLoss, takeProfit } = useLevels(terminal, symbol)
  const action = useAction({
    name: 'forex-order',
    send: ({ fields }: Order) => forexApi.marketOrder(fields),
    refresh: moneyMoved,
    failed: t('markets.margin.toasts.orderFailed'),
    asToast: true,
    title: ({ name }) => name,
    told: (_answer, { name, price }) => t('markets.forex.orderPlaced', { order: name, price }),
  })

  function executeMarketOrder(side: ForexOrder['side']): void {
    if (!getToken())
      return showAlert(t('markets.forex.loginRequired'), t('markets.forex.loginToTrade'), [
        { text: t('common.cancel'), style: 'cancel' },
        { text: t('common.login'), onPress: () => router.push('/(auth)/login') },
      ])
    const { lotText, oneTap } = terminal.getState()
    const lots = positive(lotText)
    const levels = readLevels(stopLoss, takeProfit)
    const priceNow = () => (isForexMarketOpen() ? latestQuote(symbol, side) : undefined)
    const price = priceNow()
    const refuseUnpriced = () =>
      action.refuse(
        t(isForexMarketOpen() ? 'trading.orderForm.noMarketPrice' : 'markets.forex.marketClosedMarketOrders'),
      )
    if (!isForexMarketOpen()) return refuseUnpriced()
    if (!lots) return action.refuse(amountReason(lotText, t('markets.forex.enterValidVolume'), t))
    if (!levels) {
      const wrong = readLevel(stopLoss) === undefined ? stopLoss : takeProfit
      return action.refuse(amountReason(wrong, t('markets.margin.toasts.enterValidPrice'), t))
    }
    if (price === undefined) return refuseUnpriced()
    const words = { side: t(sideKeys[side]), lots: lotsText(lots), symbol }
    const order: Order = {
      fields: { symbol, side, volume: plain(lots), leverage, sl: levels.sl, tp: levels.tp },
      name: t('markets.forex.orderName', words),
      price: fmtFx(price, digits),
    }
    if (oneTap) return action.run(order)
    return showAlert(
      `${words.side} ${symbol}`,
      t('markets.forex.confirmOrder', { ...words, price: order.price }),
      [
        { text: t('common.cancel'), style: 'cancel' },
        {
          text: t('markets.forex.confirm'),
          // The market may have closed, or fallen silent, while the question stood there.
          onPress: () => (priceNow() === undefined ? refuseUnpriced() : action.run(order)),
        },
      ],
    )
  }
  return { executeMarketOrder, placingOrder: action.busy }
}

const sideKeys = { BUY: 'markets.forex.buy', SELL: 'markets.forex.sell' }
