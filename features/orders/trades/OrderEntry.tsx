/*
 * Draws one order of a core market: a heading, price and amounts, a line with the time, and for
 * some orders a panel with its closes. The optional parts `futures`, `spot` and `margin` of the
 * row decide which extras appear, while `market` is only passed on to the cancel button. The entry
 * holds no state of its own: the parent says whether it is unfolded and reacts to the toggle.
 */
import { Pressable, StyleSheet, View } from 'react-native'
import { fmtAmount, fmtExactPrice, pnlTone } from '#/core/format/numbers'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { Cell, Cells } from '#/core/ui/Cells'
import { fades } from '#/core/ui/fades'
import { Row } from '#/core/ui/layout'
import { Body, Label, Num, Pill, Text } from '#/core/ui/text'
import { Entry } from '#/features/orders/Entry'
import type { CoreMarket, OrderScope } from '#/features/orders/orderMarkets'
import { SYSTEM_CANCEL_LINE_KEY } from '#/features/spot/orders/systemCancels'
import { CancelButton } from './CancelButton'
import { CloseHistoryPanel } from './CloseHistoryPanel'
import { hasCloses, statusLook, type OrderRow } from './orderRow'
import { formatCoinQty, formatMobileSpotFee, formatPnl, futuresPnlDp } from './tradeFigures'

interface OrderEntryProps {
  market: CoreMarket
  scope: OrderScope
  order: OrderRow
  /** Shows how the order was closed. */
  expanded: boolean
  /**
   * Called for both directions; the parent works out whether to open or close.
   */
  onToggle: () => void
}

export function OrderEntry({ market, scope, order, expanded, onToggle }: OrderEntryProps) {
  const { t } = useTranslation()
  // Each part is set only for orders of its kind, so testing for it replaces a switch over the
  // market.
  const { futures, spot } = order
  // Tested against undefined rather than for truth, so a quantity of 0 still gets its note.
  const amountNote =
    futures?.coinQty === undefined ? undefined : `≈ ${formatCoinQty(futures.coinQty)} ${futures.baseCoin}`
  // Profit is also tested against undefined: an order closed at exactly 0 shows that 0, while one
  // that has no profit yet shows nothing. The cancel button depends on the scope alone.
  // `hasCloses` decides on the toggle, but the panel itself also needs the `futures` part, which
  // tells it whether the contract is inverse.
  return (
    <Entry>
      <Heading order={order} />
      <Cells>
        <Cell label={t('common.price')}>{order.price > 0 ? fmtExactPrice(order.price) : '—'}</Cell>
        <Cell label={t('trading.orders.cols.amount')} note={amountNote}>
          {fmtAmount(order.amount, 6)}
        </Cell>
        <Cell label={t('trading.orders.cols.filled')}>{fmtAmount(order.filled, 6)}</Cell>
      </Cells>
      <Row between style={styles.last}>
        <Label>{order.time}</Label>
        {spot && (
          <Label style={styles.figure}>
            {t('common.fee')}: {formatMobileSpotFee(spot.feeShown, spot.feeShownCoin)}
          </Label>
        )}
        {futures?.pnl !== undefined && <Profit futures={futures} pnl={futures.pnl} />}
        {scope === 'open' && <CancelButton market={market} order={order} />}
      </Row>
      {hasCloses(order) && (
        <Pressable
          role="button"
          aria-expanded={expanded}
          hitSlop={{ top: 4, bottom: 8 }}
          onPress={onToggle}
          style={fades(styles.toggle)}
        >
          <Text style={styles.toggleText}>
            {t(expanded ? 'orders.closeHistory.hide' : 'orders.closeHistory.show')}
          </Text>
        </Pressable>
      )}
      {expanded && futures && <CloseHistoryPanel orderId={order.id} inverse={futures.isInverse} />}
    </Entry>
  )
}

/**
 * Names the order on the left and its state on the right. The pills wrap when they run out of
 * room. An OCO pill appears only for a margin order with a group id that isn't empty.
 */
function Heading({ order }: { order: OrderRow }) {
  const { t } = useTranslation()
  const { side, futures, margin, spot } = order
  // May come back empty; the status is then "--" in the muted colour of the base style.
  const status = statusLook(order)
  // For futures, `patterns` 1 is isolated and any other value, such as 0 or 2, is shown as cross.
  // Margin orders bring the mode as a word, possibly undefined, and then there is no pill, just as
  // for spot orders.
  const mode = futures ? (futures.patterns === 1 ? 'isolated' : 'cross') : margin?.marginMode
  // Only spot orders can carry a reason for a cancellation by the system; it goes in small print
  // below the status.
  const reason = spot?.systemCancelReason
  return (
    <View style={styles.heading}>
      <Row style={styles.names}>
        <Body style={styles.pair}>{order.pair}</Body>
        <Pill
          text={t(`wallet.orders.side.${side}`)}
          tone={side === 'buy' || side === 'long' ? 'up' : 'down'}
        />
        <Label>{order.type}</Label>
        {mode && <Pill text={t(`markets.futures.${mode}`)} />}
        {margin && margin.ocoGroupId !== '' && <Pill text={`OCO #${margin.ocoGroupId}`} />}
      </Row>
      <View style={styles.status}>
        <Text style={[styles.statusText, status && { color: colors[status.color] }]}>
          {status ? t(status.key) : '--'}
        </Text>
        {reason && <Label style={styles.reason}>{t(`common.${SYSTEM_CANCEL_LINE_KEY[reason]}`)}</Label>}
      </View>
    </View>
  )
}

/**
 * `pnl` comes separately because the caller has already ruled out undefined, which the type of
 * `futures` can't express.
 */
function Profit({ futures, pnl }: { futures: NonNullable<OrderRow['futures']>; pnl: number }) {
  // Decimals and unit both follow `isInverse` and must change together: the profit is in the base
  // coin for inverse contracts and in USDT for the others.
  const { text, sign } = formatPnl(pnl, futuresPnlDp(futures.isInverse))
  return (
    <Num size={13} tone={pnlTone(sign) ?? 'plain'} style={styles.figure}>
      {text} {futures.isInverse ? futures.baseCoin : 'USDT'}
    </Num>
  )
}

const styles = StyleSheet.create({
  heading: { flexDirection: 'row', alignItems: 'flex-start', gap: spacing.sm },
  names: { flex: 1, flexWrap: 'wrap', gap: 6 },
  pair: { fontFamily: type.sansBold, fontSize: 15 },
  status: { maxWidth: '45%', alignItems: 'flex-end', gap: 2 },
  statusText: { color: colors.textMuted, fontSize: 13, lineHeight: 20, fontFamily: type.sansBold },
  reason: { fontSize: 11, color: colors.textMuted, textAlign: 'right' },
  last: { gap: spacing.sm, minHeight: 20 },
  figure: { flexShrink: 1, marginStart: 'auto', textAlign: 'right' },
  toggle: { alignSelf: 'flex-start', minHeight: 28, justifyContent: 'center' },
  toggleText: { color: colors.gold, fontSize: 13, fontFamily: type.displayMedium },
})
