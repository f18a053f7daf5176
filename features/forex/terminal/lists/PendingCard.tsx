/*
 * Draws one pending order as a card: its type, symbol and lots with a cancel button, then its
 * target price and two levels. The order comes in as a prop, and cancelling goes through
 * useCancelPending, so the card keeps no state of its own.
 */
import { StyleSheet } from 'react-native'
import { fmtAmount } from '#/core/format/numbers'
import { useTranslation } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import type { ForexPendingOrder } from '#/features/forex/forexRecords'
import { orderTypeText } from '#/features/forex/forexWords'
import { useCancelPending } from '#/features/forex/positionActions'
import { ink } from '#/features/forex/terminal/ink'
import { InkButton, Words } from '#/features/forex/terminal/InkParts'
import { usePriceText } from '#/features/forex/usePriceText'
import { CardLine, Cells, InkCard, SideBadge } from './CardParts'

export function PendingCard({ order }: { order: ForexPendingOrder }) {
  const { t } = useTranslation()
  const { symbol, side, volume, targetPrice, stopLoss, takeProfit } = order
  const price = usePriceText(symbol)
  // One cancelling flag drives both the '…' title and the disabled state, so the button can't be
  // pressed again while a cancellation is running.
  const { cancelling, askToCancel } = useCancelPending(order)
  // The badge gets the order type as its text but still takes its colour from side. All three
  // cells are passed whatever the order holds, so the columns stay in the same place from card to
  // card.
  return (
    <InkCard>
      <CardLine>
        <SideBadge side={side} text={orderTypeText(order, t)} />
        <Words bold size={14}>
          {symbol}
        </Words>
        <Words color={ink.textSecondary}>{t('markets.forex.lots', { volume: fmtAmount(volume) })}</Words>
        <InkButton
          title={cancelling ? '…' : t('trading.orders.cancel')}
          label={ofSubject(t('trading.orders.cancel'), symbol, t)}
          color={ink.down}
          disabled={cancelling}
          onPress={askToCancel}
          style={styles.end}
        />
      </CardLine>
      <Cells
        cells={[
          { name: t('markets.forex.targetPrice'), value: price(targetPrice) },
          { name: t('markets.forex.columns.sl'), value: price(stopLoss), muted: true },
          { name: t('markets.forex.columns.tp'), value: price(takeProfit), muted: true },
        ]}
      />
    </InkCard>
  )
}

/**
 * Pushes the cancel button to the far end of its line; if it wraps onto a line of its own, it
 * still sits at the end.
 */
const styles = StyleSheet.create({ end: { marginStart: 'auto' } })
