/*
 * Lists the account's past conversions. The query delivers them already paired and sorted, newest
 * first, so this code only lays them out: QueryView hands over the rows once they are read, and
 * FirstRows passes them on to be drawn one by one.
 */
import { StyleSheet, View } from 'react-native'
import { fmtCoins } from '#/core/format/numbers'
import { FirstRows } from '#/core/lists/FirstRows'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Divider, Row } from '#/core/ui/layout'
import { QueryView } from '#/core/ui/QueryView'
import { Label, Num, Span, Title } from '#/core/ui/text'
import { orderTime } from '#/features/spot/orders/orderRows'
import { convertHistoryQuery } from './convertQueries'
import { rateText, type ConvertHistoryRow } from './convertRules'

export function ConvertHistory() {
  const { t } = useTranslation()
  const history = useAccountQuery(convertHistoryQuery)
  return (
    <View style={styles.history}>
      <Title>{t('wallet.convert.conversionHistory')}</Title>
      <Divider />
      <QueryView query={history} empty={t('wallet.convert.noConversionHistory')}>
        {(rows) => <FirstRows items={rows}>{(row) => <Entry key={row.orderNo} row={row} />}</FirstRows>}
      </QueryView>
    </View>
  )
}

/**
 * A row with only one of its two movements has rate 0, and "—" with amount 0 on the other side, so
 * its rate line is left out. Both movements of 0.1 BTC to 6000 USDT give a rate of 60000, and the
 * line is shown. The row's orderNo is the key it was grouped under, such as "o:C1", which makes it
 * unique within the list.
 */
function Entry({ row }: { row: ConvertHistoryRow }) {
  const { t } = useTranslation()
  const { createTime, fromCoin, fromAmount, toCoin, toAmount, rate } = row
  return (
    <View style={styles.entry}>
      <Row between style={styles.line}>
        <Label>{orderTime(createTime)}</Label>
        {rate > 0 && (
          <Label style={styles.rate}>
            {t('wallet.convert.rateLine', { from: fromCoin, rate: rateText(rate), to: toCoin })}
          </Label>
        )}
      </Row>
      <Num>
        {fmtCoins(fromAmount, 6)} {fromCoin} →{' '}
        <Span style={styles.got}>
          {fmtCoins(toAmount, 6)} {toCoin}
        </Span>
      </Num>
    </View>
  )
}

/**
 * The rate may shrink, so a long one wraps beside the time instead of pushing past the edge.
 */
const styles = StyleSheet.create({
  history: { gap: spacing.md, marginTop: spacing.sm },
  entry: {
    gap: 6,
    paddingBottom: spacing.md,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colors.border,
  },
  line: { gap: spacing.sm },
  rate: { flexShrink: 1, fontSize: 11, color: colors.textMuted, textAlign: 'right' },
  got: { color: colors.green },
})
