/*
 * Builds a market order from the terminal state when a side is pressed, and hands it to
 * `placeForexOrder` through an action that reports the outcome. The checks run in a fixed order
 * and the first that fails ends the attempt with its own message. What is sent is settled at the
 * press: the question shown without one-tap confirms that same order, not a newer state.
 */
import { router } from 'expo-router'
import { useRef } from 'react'
import { useAction } from '#/core/actions/useAction'
import { useQuestion } from '#/core/actions/useQuestion'
import { getToken } from '#/core/api/token'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { plain, positive } from '#/core/format/amount'
import { amountReason } from '#/core/inputs/amountReason'
import { useTranslation } from '#/core/texts/i18n'
import { latestQuote, type ForexOrder } from '#/features/forex/forexQueries'
import { fmtFx, isForexMarketOpen, lotsText, readLevels } from '#/features/forex/forexRules'
import { sideText } from '#/features/forex/forexWords'
import { noticeTimes } from '#/features/forex/noticeTimes'
import { placeForexOrder } from '#/features/forex/terminal/placeOrder'
import type { Instrument } from '#/features/forex/terminal/terminalRules'
import { levelsFor, type Terminal } from '#/features/forex/terminal/terminalState'

/** An order that has been checked and is ready to be sent. */
interface Order {
  /**
   * Has no `targetPrice`: by that field `placeForexOrder` tells a pending order from a market one.
   */
  fields: ForexOrder
  /** "BUY 0.10 Lot GOLD" */
  name: string
}

/** Places a market order: at once with one-tap on, else after a question. Or says why it can't. */
export function usePlaceOrder(terminal: Terminal, { symbol, digits, leverage }: Instrument) {
  const { t } = useTranslation()
  /** Kept out of `Order`: after a price move, a repeated press would otherwise count as another order. */
  const shownPrice = useRef('')
  const action = useAction({
    name: 'forex-order',
    about: symbol,
    send: ({ fields }: Order, press) => placeForexOrder(fields, press),
    refresh: moneyMoved,
    failureText: t('markets.margin.toasts.orderFailed'),
    asToast: noticeTimes,
    pressedInSeries: true,
    title: ({ name }) => name,
    successTextStandsAlone: true,
    // `found` is a row only when the order was recovered after a lost answer; then its real open
    // price is shown. After a plain success it is undefined, and the price seen at the press
    // stands in.
    successText: (found, { name }) =>
      t('markets.forex.orderPlaced', {
        order: name,
        price: found && 'openPrice' in found ? fmtFx(found.openPrice, digits) : shownPrice.current,
      }),
  })

  const ask = useQuestion({ about: symbol })

  // Reads the terminal with `getState` at the press, so the hook doesn't render again for each
  // typed character.
  function executeMarketOrder(side: ForexOrder['side']): void {
    if (!getToken())
      return ask({
        title: t('markets.forex.loginRequired'),
        message: t('markets.forex.loginToTrade'),
        confirm: t('common.login'),
        onConfirm: () => router.push('/(auth)/login'),
      })
    if (!isForexMarketOpen()) return action.refuse(t('markets.forex.marketClosedMarketOrders'))
    const { lotText, oneTap } = terminal.getState()
    const lots = positive(lotText)
    // `amountReason` gets the raw text as well, to choose a message for what was typed.
    if (!lots) return action.refuse(amountReason(lotText, t('markets.forex.enterValidVolume'), t))
    const { stopLoss, takeProfit } = levelsFor(symbol, terminal.getState())
    const levels = readLevels(stopLoss, takeProfit)
    // `readLevels` answers with a string instead of levels when a text can't be used.
    if (typeof levels === 'string')
      return action.refuse(amountReason(levels, t('markets.margin.toasts.enterValidPrice'), t))
    // The price is only for the words shown to the user and isn't part of the order. Still,
    // without a quote nothing is sent.
    const price = latestQuote(symbol, side)
    if (price === undefined) return action.refuse(t('trading.orderForm.noMarketPrice'))
    const words = { side: sideText(side, t), lots: lotsText(lots), symbol }
    const order: Order = {
      fields: { symbol, side, volume: plain(lots), leverage, sl: levels.sl, tp: levels.tp },
      name: t('markets.forex.orderName', words),
    }
    const priceText = fmtFx(price, digits)
    // The price text is stored just before the run, so a question that is dismissed leaves the
    // last one untouched.
    const send = () => {
      shownPrice.current = priceText
      action.run(order)
    }
    if (oneTap) return send()
    return ask({
      title: `${words.side} ${symbol}`,
      message: t('markets.forex.confirmOrder', { ...words, price: priceText }),
      onConfirm: send,
    })
  }
  return { executeMarketOrder, placingOrder: action.busy }
}
