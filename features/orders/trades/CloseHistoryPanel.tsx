/*
 * Shows the closes of one futures order in a framed panel. The panel runs its own query for the
 * order's id, and `QueryView` takes care of the failed and empty cases before the closes are drawn
 * one below the other. Whether the contract is inverse is passed down, because it sets the
 * decimals of profit and fee.
 */
import { StyleSheet, View } from 'react-native'
import { fmtAmount, fmtExactPrice, pnlTone } from '#/core/format/numbers'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation, type TextKey } from '#/core/texts/i18n'
import { colors, radius, spacing } from '#/core/theme/theme'
import { Cell, Cells } from '#/core/ui/Cells'
import { Divider, Row } from '#/core/ui/layout'
import { QueryView } from '#/core/ui/QueryView'
import { Label } from '#/core/ui/text'
import { closeHistoryQuery, type CloseRecord } from './orderQueries'
import { formatPnl, futuresPnlDp } from './tradeFigures'

/**
 * Typed as a full record, so a new kind of close won't compile until it has an entry here. It
 * holds keys, not words, because translating needs the hook inside the component.
 */
const kinds: Record<CloseRecord['kind'], { key: TextKey; color: string }> = {
  liquidated: { key: 'markets.margin.liquidated', color: colors.red },
  full: { key: 'markets.margin.liqFull', color: colors.textMuted },
  partial: { key: 'trading.orders.partial', color: colors.gold },
}

/** How a futures order was closed, piece by piece. */
export function CloseHistoryPanel({ orderId, inverse }: { orderId: string; inverse: boolean }) {
  const { t } = useTranslation()
  // Tied to the mounted panel: the order entry renders it only when unfolded, so a long list
  // doesn't ask for the closes of each order.
  const query = useAccountQuery(closeHistoryQuery(orderId))
  // The index is part of each close's key, which keeps the keys distinct even if ids are empty or
  // repeated. It also keeps the divider off the first close.
  return (
    <View style={styles.panel}>
      <Label style={styles.title}>{t('orders.closeHistory.title')}</Label>
      <QueryView
        query={query}
        failedText={t('orders.closeHistory.error')}
        empty={<Label>{t('orders.closeHistory.none')}</Label>}
      >
        {(closes) =>
          closes.map((close, index) => (
            <View key={`${close.id} ${index}`} style={styles.close}>
              {index > 0 && <Divider />}
              <Close close={close} inverse={inverse} />
            </View>
          ))
        }
      </QueryView>
    </View>
  )
}

/**
 * One close: its kind and time above, the figures below. A closing price of 0 becomes a dash.
 */
function Close({ close, inverse }: { close: CloseRecord; inverse: boolean }) {
  const { t } = useTranslation()
  const { key, color } = kinds[close.kind]
  // Inverse contracts count in the coin, where small amounts matter, so the fee gets 8 decimals
  // instead of 4 and the profit takes its own number from `futuresPnlDp`.
  const pnl = formatPnl(close.realizedPnl, futuresPnlDp(inverse))
  return (
    <>
      <Row between>
        <Label style={{ color }}>{t(key)}</Label>
        <Label>{close.time}</Label>
      </Row>
      <Cells>
        <Cell label={t('wallet.orders.col.closedAmount')}>{fmtAmount(close.closedVolume, 6)}</Cell>
        <Cell label={t('common.price')}>{close.closePrice > 0 ? fmtExactPrice(close.closePrice) : '—'}</Cell>
        <Cell label={t('trading.orders.mobile.pnl')} tone={pnlTone(pnl.sign)}>
          {pnl.text}
        </Cell>
        <Cell label={t('common.fee')}>{fmtAmount(close.closeFee, inverse ? 8 : 4)}</Cell>
      </Cells>
    </>
  )
}

const styles = StyleSheet.create({
  panel: {
    gap: spacing.sm,
    padding: spacing.md,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surface,
  },
  title: { textTransform: 'uppercase' },
  close: { gap: spacing.sm },
})
