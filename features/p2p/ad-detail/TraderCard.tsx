/*
 * Shows who is behind an offer: name and avatar with a button to the profile, then the trading
 * figures, then the counts of good and bad feedback. The figures come ready from `AdTrader`; here
 * they are only rounded and put into words, with a dash where there is nothing to state.
 */
import { router } from 'expo-router'
import { StyleSheet } from 'react-native'
import { fmtAmount } from '#/core/format/numbers'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { LabelValueTable } from '#/core/ui/LabelValueTable'
import { Card, Divider, Row } from '#/core/ui/layout'
import { Body, Label, Span, Text } from '#/core/ui/text'
import { TraderAvatar } from '#/core/ui/TraderAvatar'
import { minutesOf, wholePercent } from '#/features/p2p/trader/traderFigures'
import type { AdTrader } from './adDetail'

export function TraderCard({ trader }: { trader: AdTrader }) {
  const { t } = useTranslation()
  // With no trades there is no completion rate to speak of, so the table shows a dash instead of a
  // percentage that would look like a verdict. `reference` is encoded for the URL, since it goes
  // in as one segment of the path.
  const { reference, name, totalTrades, completionRate, positiveFeedback, negativeFeedback } = trader
  // Undefined when there is no release time to show, which becomes a dash in the table.
  const minutes = minutesOf(trader.releaseSeconds)
  return (
    <Card style={styles.card}>
      <Row style={styles.head}>
        <TraderAvatar nickname={name.trim()} size={40} />
        <Body numberOfLines={2} style={styles.name}>
          {name}
        </Body>
        <Button
          size="sm"
          variant="outline"
          title={t('p2p.adDetail.profile')}
          onPress={() => router.push(`/p2p/trader/${encodeURIComponent(reference)}`)}
        />
      </Row>
      <Divider />
      <LabelValueTable
        rows={[
          { label: t('p2p.adDetail.trades'), value: fmtAmount(totalTrades) },
          {
            label: t('p2p.adDetail.completion'),
            value: totalTrades === 0 ? '—' : `${wholePercent(completionRate)}%`,
          },
          {
            label: t('p2p.adDetail.avgRelease'),
            value: minutes === undefined ? '—' : t('p2p.adDetail.minutes', { count: minutes }),
          },
        ]}
      />
      <Divider />
      <Row between>
        <Label style={styles.label}>{t('p2p.adDetail.feedback')}</Label>
        <Text style={styles.feedback}>
          <Span style={styles.positive}>+{positiveFeedback}</Span>
          {'  '}
          <Span style={styles.negative}>-{negativeFeedback}</Span>
        </Text>
      </Row>
    </Card>
  )
}

/**
 * `flex: 1` gives the name the room left by the avatar and the button, so that a long one wraps to
 * a second line and does not push the button out.
 */
const styles = StyleSheet.create({
  card: { gap: spacing.md },
  head: { gap: spacing.md },
  name: { flex: 1, fontFamily: type.sansBold, fontSize: 15 },
  label: { fontSize: 13 },
  feedback: { fontFamily: type.monoBold, fontSize: 13 },
  positive: { color: colors.green },
  negative: { color: colors.red },
})
