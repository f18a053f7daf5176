/*
 * Lays out the trading page of one option coin: the chart, the running orders and the ticket. The
 * draft holds the coin and the chosen seconds and is passed on to the ticket. There the durations
 * from the server become an offer, the offer gives the payout, and `useTicket` joins these with
 * `send` to place the stake.
 */
import { useState } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'
import { apiPost } from '#/core/api/client'
import { fmtKnownPrice } from '#/core/format/numbers'
import { FormFigure } from '#/core/order-form/FormFigure'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { isFirstRead } from '#/core/ui/QueryView'
import { coinDurationsQuery, coinOrdersQuery } from '#/features/options/optionQueries'
import { OptionTicket } from '#/features/options/ticket/OptionTicket'
import type { Stake } from '#/features/options/ticket/placeStake'
import { offerOf, profitOf } from '#/features/options/ticket/ticketRules'
import { useTicket, type StakeDraft } from '#/features/options/ticket/useTicket'
import { CandleChart } from '#/market-data/CandleChart'
import { LiveFigure } from '#/market-data/orderFigures'
import { OPTION_AMOUNT_PRESETS, OPTION_FALLBACK_DURATIONS, USUAL_PAYOUT } from './optionCoins'
import { RUNNING_ORDER, RunningOrders } from './RunningOrders'

/** The chart takes the height that the ticket leaves; on a small phone the page scrolls. */
export function CoinTrade({ draft }: { draft: StakeDraft }) {
  const coin = draft.about
  // Until the orders are read they count as none, so the page shows without waiting for them.
  const orders = useAccountQuery(coinOrdersQuery(coin)).data?.active ?? []
  return (
    <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.page}>
      <View style={styles.market}>
        <FittingChart pair={`${coin}/USDT`} />
        {orders.length > 0 && <RunningOrders orders={orders} />}
      </View>
      <CoinTicket draft={draft} />
    </ScrollView>
  )
}

/** The height of the row of intervals above the candles. */
const INTERVALS = 40
/**
 * The least height of the candles alone. The chart's box is at least 150 high with the intervals,
 * which leaves exactly these 110.
 */
const LEAST = 110

function FittingChart({ pair }: { pair: string }) {
  const [height, setHeight] = useState(LEAST)
  return (
    <View
      style={styles.chart}
      onLayout={({ nativeEvent }) => {
        // A box of 300 gives candles of 260. If it then grows to 304, the result of 264 is within
        // 6 of the old height and is ignored. A box of 130 would leave 90, so the least height is
        // used.
        const room = Math.max(LEAST, Math.floor(nativeEvent.layout.height) - INTERVALS)
        // Each new height draws the candles anew.
        if (Math.abs(room - height) > 6) setHeight(room)
      }}
    >
      <View style={styles.candles}>
        <CandleChart symbol={pair} height={height} />
      </View>
    </View>
  )
}

/**
 * The direction travels as a number, 1 for up and 0 for down, and the pair is sent under two
 * names.
 */
const send = ({ symbol, isUp, seconds, amount }: Stake) =>
  apiPost('/tx/v2/options/submit', {
    coinUnit: 'USDT',
    category: 0,
    currencyName: symbol,
    type: isUp ? 1 : 0,
    seconds,
    amount,
    code: symbol,
    lang: 'en',
  })

function CoinTicket({ draft }: { draft: StakeDraft }) {
  const { t } = useTranslation()
  const coin = draft.about
  const pair = `${coin}/USDT`
  const durations = useAccountQuery(coinDurationsQuery)
  // While the durations are missing an empty list goes in, with the fallback durations beside it.
  const offer = offerOf(durations.data ?? [], OPTION_FALLBACK_DURATIONS, draft.seconds)
  // `||` and not `??`: a ratio of 0 is replaced by the usual payout, just as a missing one is.
  const payout = offer.chosen?.profitRatio || USUAL_PAYOUT
  const ticket = useTicket({
    market: 'coin',
    draft,
    name: pair,
    offer,
    retryDurations: durations.refetch,
    send,
    promise: t('options.promise', { payout: payout.toFixed(0) }),
    insufficient: t('options.insufficient'),
    failureText: t('options.failed'),
    cheers: true,
  })
  // Takes the payout that the promise and the ticket show as well, so the figures agree. Without a
  // stake or a profit the form shows dashes.
  const profit = profitOf(ticket.stake, payout)
  return (
    <OptionTicket
      full
      ticket={ticket}
      loading={isFirstRead(durations)}
      amountLabel={t('options.amount')}
      presets={OPTION_AMOUNT_PRESETS}
      payout={payout}
    >
      <FormFigure
        label={t('options.investment')}
        value={ticket.stake ? `${ticket.stake.toFixed(2)} USDT` : '--'}
      />
      <FormFigure
        label={t('options.profit')}
        value={profit ? `+${profit.toFixed(2)} USDT` : '--'}
        tone={profit ? 'up' : 'plain'}
      />
      <LiveFigure symbol={pair} label={t('options.entryPrice')} read={fmtKnownPrice} />
    </OptionTicket>
  )
}

const styles = StyleSheet.create({
  page: { flexGrow: 1, gap: spacing.md, padding: spacing.lg, paddingTop: spacing.sm },
  // Has room for running orders, so that "Up" and "Down" stay in their place when one begins or ends.
  market: { flexGrow: 1, gap: spacing.md, minHeight: LEAST + INTERVALS + spacing.md + RUNNING_ORDER },
  chart: { flexGrow: 1, minHeight: LEAST + INTERVALS },
  // Absolute, or the chart's own height would keep its place from getting smaller again.
  candles: { position: 'absolute', top: 0, left: 0, right: 0 },
})
