/*
 * Lists what withdrawing each coin costs and the least amount that can be withdrawn. QueryView
 * chooses between the failure text, the empty text and the rows, and FirstRows receives the rows
 * that were read. Amounts travel as text from the record to the screen.
 */
import { useQuery } from '@tanstack/react-query'
import { StyleSheet, View } from 'react-native'
import { FirstRows } from '#/core/lists/FirstRows'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { Card, Disc, Row } from '#/core/ui/layout'
import { QueryView } from '#/core/ui/QueryView'
import { Body, Label, Num, Title } from '#/core/ui/text'
import type { WithdrawFeeRow } from './tierRecords'
import { withdrawFeesQuery } from './vipQueries'

export function WithdrawFees() {
  const { t } = useTranslation()
  // The coin is the row's key, so each coin should come once. Rows without a coin name are dropped
  // by readWithdrawFees.
  return (
    <Card>
      <Row between style={styles.head}>
        <Title style={styles.title}>{t('vip.depositWithdrawal')}</Title>
        <Label style={styles.free}>{t('content.fees.depositsFree')}</Label>
      </Row>
      <QueryView
        query={useQuery(withdrawFeesQuery)}
        failedText={t('vip.couldNotLoad')}
        empty={t('vip.noWithdrawCoins')}
      >
        {(rows) => <FirstRows items={rows}>{(row) => <CoinFee key={row.coin} row={row} />}</FirstRows>}
      </QueryView>
    </Card>
  )
}

function CoinFee({ row: { coin, withdrawFee, minWithdraw } }: { row: WithdrawFeeRow }) {
  const { t } = useTranslation()
  // The amounts are printed as text because a number would turn 0.0000001 into 1e-7. They are
  // converted only for the comparison with zero: "0" reads as no minimum or as free, and so would
  // text that is no number. A minimum missing from the answer has been read as "0" before.
  return (
    <Row style={styles.row}>
      <Disc size={34}>
        <Body style={styles.letter}>{coin.charAt(0)}</Body>
      </Disc>
      <View style={styles.names}>
        <Body style={styles.coin}>{coin}</Body>
        <Label>
          {Number(minWithdraw) > 0
            ? t('content.fees.minWithdraw', { amount: minWithdraw, coin })
            : t('earn.page.noMinimum')}
        </Label>
      </View>
      <View style={styles.fee}>
        <Label style={styles.feeName}>{t('content.fees.withdrawFee')}</Label>
        <Num>{Number(withdrawFee) > 0 ? `${withdrawFee} ${coin}` : t('content.fees.free')}</Num>
      </View>
    </Row>
  )
}

/**
 * The names take the width that the disc and the fee leave over, and may shrink, so a long name
 * does not push the fee out of the row.
 */
const styles = StyleSheet.create({
  head: { gap: spacing.sm, flexWrap: 'wrap', paddingBottom: spacing.sm },
  title: { fontSize: 15 },
  free: { color: colors.green },
  row: {
    gap: spacing.md,
    paddingVertical: spacing.md,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: colors.border,
  },
  letter: { color: colors.green, fontFamily: type.sansBold },
  names: { flex: 1, minWidth: 0, gap: 2 },
  coin: { fontFamily: type.sansBold },
  fee: { alignItems: 'flex-end', gap: 2 },
  feeName: { fontSize: 10, textTransform: 'uppercase' },
})
