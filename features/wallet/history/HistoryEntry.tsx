import { StyleSheet, View } from 'react-native'
import { fmtAmount, pnlTone } from '#/core/format/numbers'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { Body, Label, Num, Pill } from '#/core/ui/text'
import { walletLabel } from './historyQueries'
import type { HistoryRow } from './historyRows'
import { historyTime } from './historyTime'
import { describeWalletLogType } from './walletLog'

/** Rows of P2P orders are called what they are; everything else has a code of the exchange. */
const typeLabel = (row: HistoryRow) =>
  row.key?.startsWith('p|') ? row.type : describeWalletLogType(row.type)

export function HistoryEntry({ row }: { row: HistoryRow }) {
  const { t } = useTranslation()
  const { amount, signless, statusKey } = row
  const tone = signless ? 'muted' : (pnlTone(amount) ?? 'muted')
  return (
    <View style={styles.entry}>
      <View style={styles.what}>
        <Row style={styles.names}>
          <Body numberOfLines={1} style={styles.type}>
            {typeLabel(row)}
          </Body>
          {row.walletKey !== '' && <Pill text={walletLabel(row.walletKey)} />}
        </Row>
        {row.memo !== '' && <Label numberOfLines={2}>{row.memo}</Label>}
        <Label>{historyTime(row.createTime)}</Label>
      </View>
      <View style={styles.figures}>
        <Num fits tone={tone} style={styles.amount}>
          {!signless && amount > 0 ? '+' : ''}
          {fmtAmount(amount)} {row.coin}
        </Num>
        <Pill
          tone={statusKey ? (row.statusTone ?? 'plain') : 'up'}
          style={styles.status}
          text={
            statusKey
              ? t(`wallet.records.status.${statusKey}`, row.statusLabel ?? statusKey)
              : t('wallet.history.status.completed')
          }
        />
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  entry: {
    flexDirection: 'row',
    gap: spacing.md,
    marginHorizontal: spacing.lg,
    paddingVertical: spacing.md,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colors.border,
  },
  what: { flex: 1, minWidth: 0, gap: 3 },
  names: { flexWrap: 'wrap', columnGap: spacing.sm, rowGap: 2 },
  type: { flexShrink: 1, fontFamily: type.sansBold, fontSize: 15 },
  figures: { alignItems: 'flex-end', gap: 6, maxWidth: '50%' },
  amount: { textAlign: 'right' },
  status: { alignSelf: 'flex-end' },
})
