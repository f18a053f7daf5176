/*
 * Turns a share of the free balance into an order amount and shows what the order comes to. The
 * slider and a tap on the available balance both end in sizeBy, which writes the amount into the
 * form's draft; the figures are then worked out from that draft and the latest price. Buying draws
 * on the quote coin and selling on the base coin, so the side decides which balance counts.
 * LiveFigure calls the read functions again as the market moves, without a render of the whole
 * component.
 */
import Big from 'big.js'
import type { ReactNode } from 'react'
import { Keyboard, Pressable, StyleSheet, View } from 'react-native'
import { fmtSpendable } from '#/core/format/amount'
import { fmtCoins } from '#/core/format/numbers'
import { sumDecimals } from '#/core/format/text'
import { PercentSlider } from '#/core/inputs/PercentSlider'
import { FormFigure } from '#/core/order-form/FormFigure'
import type { OrderSide } from '#/core/order-form/SideSwitch'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { FloatingOutcome } from '#/core/ui/FloatingOutcome'
import { LiveFigure } from '#/market-data/orderFigures'
import { latestPrice } from '#/market-data/spotPrices'
import { useFees, useSpotBalance } from './orderQueries'
import {
  effectivePrice,
  isMarketLike,
  orderTotal,
  reserveFeeRate,
  shownFeeRate,
  type OrderDraft,
} from './orderRules'
import { sizeMobileSpotByPercent } from './sizing'
import type { OrderFormState } from './useOrderForm'

const nothing = new Big(0)

interface OrderSizingProps {
  symbol: string
  form: OrderFormState
  signedIn: boolean
  /** The button, below the figures. */
  children: ReactNode
}

/** Sizes an order by a share of the balance, and tells what it comes to. */
export function OrderSizing({ symbol, form, signedIn, children }: OrderSizingProps) {
  const { t } = useTranslation()
  const [base = '', quote = ''] = symbol.split('/')
  const { draft } = form
  const { side, orderType } = draft
  const fees = useFees(base, quote)
  const quoteFunds = useSpotBalance(quote, signedIn).data
  const baseFunds = useSpotBalance(base, signedIn).data
  // Zero stands in for a balance not yet read, so that the sums below work. Whether it was read at
  // all is kept in known, which shows '--' in place of a false zero.
  const quoteBalance = quoteFunds ?? nothing
  const baseBalance = baseFunds ?? nothing
  const freeFor = (to: OrderSide) => (to === 'buy' ? quoteBalance : baseBalance)
  // After a change of the free balance the amount is another share of it.
  const isOtherShare = draft.sizedFrom?.eq(freeFor(side)) === false
  const known = signedIn && (side === 'buy' ? quoteFunds : baseFunds) !== undefined
  // One rate serves both the percentage in the label and the fee itself: 0.001 is shown as 0.100.
  const shownRate = shownFeeRate(fees, orderType)

  // Takes the draft and the price as arguments, because sizeBy needs the newest draft and most the
  // drawn one. With 12,230.55 USDT, a price of 41,000 and a fee of 0.1%, 100% gives 12,230.55 /
  // 41,041, cut to 0.298008.
  const sizeOf = (pct: number, order: OrderDraft, last: number) =>
    sizeMobileSpotByPercent({
      pct,
      side: order.side,
      quoteBalance,
      baseBalance,
      effectivePrice: effectivePrice(order, last),
      reserveFeeRate: reserveFeeRate(fees),
      quoteDecimals: sumDecimals(quote),
    })

  function sizeBy(pct: number) {
    if (!signedIn) return
    const last = latestPrice(symbol)
    // The draft comes from the form at the moment of the change. A price typed just before the tap
    // therefore counts even if it hasn't been rendered.
    form.size((now) => {
      const { amount, pctActive: percent } = sizeOf(pct, now, last)
      // The balance used is stored with the share: once it differs from the free one, isOtherShare
      // sets the slider to 0 and leaves the amount alone.
      return { amount, percent, sizedFrom: freeFor(now.side), sizedAt: last }
    })
  }

  // A sale needs no price here, since the coins held are themselves the limit.
  const most = (last: number) => {
    // Without a price nobody can say how much the money buys.
    if (!known || (side === 'buy' && !(effectivePrice(draft, last) > 0))) return '--'
    return `${fmtSpendable(sizeOf(100, draft, last).amount || 0, 4)} ${base}`
  }
  // Shows at least the decimals asked for, and more if the quote coin has more. Zero, negative and
  // NaN values become '--'.
  const money = (value: number, decimals: number) =>
    value > 0 ? `${fmtCoins(value, Math.max(decimals, sumDecimals(quote)))} ${quote}` : '--'
  // Without maker and taker rates for the pair the fee is called an estimate; with them,
  // market-like orders are labelled taker and the rest maker.
  const feeKey = !fees.makerTaker ? 'estFee' : isMarketLike(orderType) ? 'takerFee' : 'makerFee'
  const available =
    side === 'buy'
      ? `${fmtSpendable(quoteBalance, sumDecimals(quote))} ${quote}`
      : `${fmtSpendable(baseBalance, 6)} ${base}`

  return (
    // The outcome covers none of the figures that it is about.
    <FloatingOutcome
      problem={form.problem}
      success={form.success}
      onClose={form.clearOutcome}
      over={
        <PercentSlider
          value={isOtherShare ? 0 : (draft.percent ?? 0)}
          onChange={sizeBy}
          tone={side === 'buy' ? 'up' : 'down'}
        />
      }
    >
      <View style={styles.figures}>
        <Pressable
          // A tap just below the fields is also how people put the keyboard away.
          onPress={() => (Keyboard.isVisible() ? Keyboard.dismiss() : sizeBy(100))}
          disabled={!signedIn}
          hitSlop={{ bottom: 6 }}
          role="button"
          style={fades()}
        >
          <FormFigure label={t('common.available')} value={known ? available : '--'} />
        </Pressable>
        <LiveFigure
          symbol={symbol}
          label={t(side === 'buy' ? 'mobile.trade.maxBuy' : 'mobile.trade.maxSell')}
          read={most}
        />
        <LiveFigure
          symbol={symbol}
          label={t('trading.orderForm.total')}
          read={(last) => money(orderTotal(draft, last), 2)}
        />
        <LiveFigure
          symbol={symbol}
          label={t(`trading.orderForm.${feeKey}`, { pct: (shownRate * 100).toFixed(3) })}
          read={(last) => money(orderTotal(draft, last) * shownRate, 4)}
        />
      </View>
      {children}
    </FloatingOutcome>
  )
}

const styles = StyleSheet.create({
  figures: { gap: 5, marginBottom: spacing.sm },
})
