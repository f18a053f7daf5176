import { useQuery } from '@tanstack/react-query'
import { StyleSheet, View } from 'react-native'
import { fmtPct } from '#/core/format/numbers'
import { showTermInfo } from '#/core/overlays/explainers'
import { useTranslation } from '#/core/texts/i18n'
import { bothInReadingOrder } from '#/core/texts/readingOrder'
import { colors } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { InfoDot, Label, Num } from '#/core/ui/text'
import { useClock } from '#/core/ui/useClock'
import { fundingQuery } from '#/features/futures/tabQueries'
import { useFuturesTab } from '#/features/futures/tabState'
import { untilFunding } from './fundingRules'

/** The funding rate that longs and shorts pay each other, and the time until the next payment. */
export function FundingCountdown() {
  const { t } = useTranslation()
  const pair = useFuturesTab((tab) => tab.pair)
  const { rate = NaN, intervalHours = 8 } = useQuery(fundingQuery(pair)).data ?? {}
  const left = useClock((now) => untilFunding(now, intervalHours))
  return (
    <View style={styles.funding}>
      <Row>
        <Label style={styles.caption}>{t('markets.futures.form.funding')}</Label>
        <InfoDot onPress={() => showTermInfo('funding', t)} />
      </Row>
      <Num fits size={11} weight="700" style={styles.figures}>
        {bothInReadingOrder(fmtPct(rate * 100, 4), left)}
      </Num>
    </View>
  )
}

const styles = StyleSheet.create({
  funding: { flex: 45, gap: 1 },
  caption: { fontSize: 10.5, letterSpacing: 0 },
  figures: { color: colors.gold },
})
