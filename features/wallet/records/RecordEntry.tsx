import { StyleSheet, View } from 'react-native'
import { fmtAmount } from '#/core/format/numbers'
import { shortAddr } from '#/core/format/text'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { Body, Label, Num, Pill } from '#/core/ui/text'
import { longTime } from '#/features/wallet/recordTime'
import type { RecordRow } from './recordRules'

export function RecordEntry({ row }: { row: RecordRow }) {
  const { t } = useTranslation()
  const { key, text, tone } = row.status
  return (
    <View style={styles.entry}>
      <View style={styles.what}>
        <Row style={styles.names}>
          <Body numberOfLines={1} style={styles.coin}>
            {row.coin}
          </Body>
          {row.network !== '' && <Pill text={row.network} />}
        </Row>
        {row.ref !== '' && <Label>{shortAddr(row.ref)}</Label>}
        <Label>{row.time === '' ? '—' : longTime(row.time)}</Label>
      </View>
      <View style={styles.figures}>
        <Num tone={row.sign === '+' ? 'up' : 'down'}>
          {row.sign}
          {fmtAmount(row.amount)} {row.coin}
        </Num>
        <Pill
          tone={tone}
          style={styles.status}
          text={key === undefined ? text : t(`wallet.records.status.${key}`)}
        />
        {row.fee > 0 && (
          <Label style={styles.fee}>
            {t('wallet.convert.fee')} {fmtAmount(row.fee)} {row.coin}
          </Label>
        )}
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
  what: { flex: 1, gap: 3 },
  names: { gap: spacing.sm },
  coin: { fontFamily: type.sansBold, fontSize: 15 },
  figures: { alignItems: 'flex-end', gap: 4 },
  status: { alignSelf: 'flex-end' },
  fee: { fontSize: 11 },
})
