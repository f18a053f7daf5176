/*
 * Shows the security score as a ring with a count and a line of advice, and below it one chip for
 * each check. The checks come from the caller; `securityScore` boils them down to the numbers,
 * while the chips read each check directly. A check can hold, fail or be unknown, and the unknown
 * ones get a look of their own.
 */
import { StyleSheet, View } from 'react-native'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { Card, Row } from '#/core/ui/layout'
import { Label, Text, Title } from '#/core/ui/text'
import { ProgressRing } from './ProgressRing'
import { securityScore, type securityChecks } from './securityRules'

/** How well the account is protected, and what is missing. */
export function ScoreCard({ checks }: { checks: ReturnType<typeof securityChecks> }) {
  const { t } = useTranslation()
  // All three numbers come from one call on the same checks, so ring, count and advice agree.
  const { done, total, percent } = securityScore(checks)
  return (
    <Card style={styles.card}>
      <Row style={styles.top}>
        <ProgressRing percent={percent} />
        <View style={styles.words}>
          <Title>{t('account.profile.completeCount', { done, total })}</Title>
          <Label style={styles.advice}>
            {t(percent === 100 ? 'account.profile.fullySecured' : 'account.security.enableMore')}
          </Label>
        </View>
      </Row>
      <View style={styles.chips}>
        {checks.map(({ key, label, holds }) => {
          // `undefined` is sorted out first, because a plain truth test would show a check that
          // could not be read as failed.
          const { mark, ink, ground } = looks[holds === undefined ? 'unknown' : holds ? 'holds' : 'fails']
          return (
            <View key={key} style={[styles.chip, { backgroundColor: ground }]}>
              <Text style={[styles.chipText, { color: ink }]}>
                {mark} {t(label)}
              </Text>
            </View>
          )
        })}
      </View>
    </Card>
  )
}

/**
 * Read only when the card renders, by which time the module has loaded, so it may stand below the
 * component.
 */
const looks = {
  holds: { mark: '✓', ink: colors.green, ground: colors.greenMuted },
  fails: { mark: '✕', ink: colors.red, ground: colors.redMuted },
  unknown: { mark: '…', ink: colors.textSecondary, ground: colors.muted },
}

const styles = StyleSheet.create({
  card: { gap: spacing.lg },
  top: { gap: spacing.lg },
  words: { flex: 1, minWidth: 0, gap: 6 },
  advice: { fontSize: 13, lineHeight: 18, letterSpacing: 0 },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
  chip: { paddingHorizontal: 10, paddingVertical: 6, borderRadius: radius.full },
  chipText: { fontFamily: type.sansBold, fontSize: 12 },
})
