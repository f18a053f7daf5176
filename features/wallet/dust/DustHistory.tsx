/*
 * Lists past conversions of small balances below the converter, each with what was given, what was
 * received and the fee. The card removes itself when there is no history to show, but a failed
 * read gets a retry in its place.
 */
import { StyleSheet, View } from 'react-native'
import { fmtAmount } from '#/core/format/numbers'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Card, Divider } from '#/core/ui/layout'
import { isUnread } from '#/core/ui/QueryView'
import { LoadFailed } from '#/core/ui/states'
import { Label, Num, Span, Title } from '#/core/ui/text'
import { dustHistoryQuery } from './dustQueries'
import type { DustConversion } from './dustRules'

export function DustHistory() {
  const { t } = useTranslation()
  const query = useAccountQuery(dustHistoryQuery)
  const { data = [], isFetching, refetch } = query
  // `data` defaults to an empty list, so emptiness alone doesn't prove that there is no history:
  // the error and `isUnread` checks must both be negative before the card is hidden. If a refresh
  // fails while rows are at hand, the rows stay and no failure is shown.
  if (data.length === 0 && !query.isError && !isUnread(query)) return null
  return (
    <Card style={styles.history}>
      <Title>{t('dust.conversionHistory')}</Title>
      {data.length === 0 && <LoadFailed retrying={isFetching} onRetry={() => void refetch()} />}
      {data.map((conversion, index) => (
        <View key={`${index} ${conversion.orderNo}`} style={styles.entry}>
          {index > 0 && <Divider style={styles.line} />}
          <Conversion conversion={conversion} />
        </View>
      ))}
    </Card>
  )
}

function Conversion({ conversion }: { conversion: DustConversion }) {
  const { t } = useTranslation()
  // The time is cut to 16 characters, which drops the seconds from a stamp that starts with a full
  // year. A fee of 0 is still printed; only an undefined one is left out. The fee is given in the
  // target coin, like `netOut`.
  const { fromCoin, fromAmount, targetCoin, netOut, fee, time } = conversion
  return (
    <>
      <Num>
        {fmtAmount(fromAmount)} {fromCoin} →{' '}
        <Span style={styles.got}>
          {fmtAmount(netOut)} {targetCoin}
        </Span>
      </Num>
      <Label>
        {time.slice(0, 16)}
        {fee !== undefined && ` · ${t('dust.fee')} ${fmtAmount(fee)} ${targetCoin}`}
      </Label>
    </>
  )
}

const styles = StyleSheet.create({
  history: { gap: spacing.md },
  entry: { gap: spacing.xs },
  line: { marginBottom: spacing.sm },
  got: { color: colors.green },
})
