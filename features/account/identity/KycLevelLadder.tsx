/*
 * Lists the verification levels with their daily limits and the user's status in each. The levels
 * come from the exchange, or from a built-in list while there is no answer, and levelStatus works
 * out the status of each from the two audit states. A retry for a failed read is offered below the
 * list.
 */
import { useQuery } from '@tanstack/react-query'
import { StyleSheet, View } from 'react-native'
import { useTranslation, type TextKey } from '#/core/texts/i18n'
import { spacing, type } from '#/core/theme/theme'
import { Card, Divider, Row } from '#/core/ui/layout'
import { RetryUnread } from '#/core/ui/QueryView'
import { Body, Label, Pill, type NumTone } from '#/core/ui/text'
import { kycLevelsQuery, type KycLevelInfo } from './identityQueries'
import { BUILT_IN_LEVELS, levelStatus, levelTitles, shortDollars, type LevelStatus } from './identityRules'

/**
 * The Record type demands a look for each LevelStatus, so a new status doesn't compile until it
 * has one.
 */
const looks: Record<LevelStatus, { text: TextKey; tone: NumTone }> = {
  completed: { text: 'auth.kyc.statusVerified', tone: 'up' },
  reviewing: { text: 'auth.kyc.statusPendingReview', tone: 'gold' },
  rejected: { text: 'auth.kyc.statusRejected', tone: 'down' },
  pending: { text: 'auth.kyc.statusNotVerified', tone: 'plain' },
}

interface KycLevelLadderProps {
  auditStatus: unknown
  l3AuditStatus: unknown
}

/** All levels, what each allows, and how far the user has come. */
export function KycLevelLadder({ auditStatus, l3AuditStatus }: KycLevelLadderProps) {
  const query = useQuery(kycLevelsQuery)
  // An empty list counts as no answer, too, so the card is never without levels as long as the
  // built-in list has some.
  const levels = query.data?.length ? query.data : BUILT_IN_LEVELS
  return (
    <Card style={styles.card}>
      {levels.map((info, index) => (
        <View key={info.level}>
          {index > 0 && <Divider />}
          <Level info={info} status={levelStatus(info.level, auditStatus, l3AuditStatus)} />
        </View>
      ))}
      <RetryUnread queries={[query]} />
    </Card>
  )
}

/**
 * A missing dailyLimit leaves the line out, because an unknown limit must not read as unlimited. A
 * positive one gives a text such as "Withdraw: up to $50K/day"; zero or less means that there is
 * no limit.
 */
function Level({ info, status }: { info: KycLevelInfo; status: LevelStatus }) {
  const { t } = useTranslation()
  const { level, title, dailyLimit } = info
  // Used just when the exchange sends no title. A level without a built-in title gets an empty
  // one.
  const builtIn = levelTitles[level]
  const { text, tone } = looks[status]
  return (
    <Row between style={styles.level}>
      <View style={styles.words}>
        <Body style={styles.title}>
          {t('auth.kyc.levelTitle', { level, title: title || (builtIn ? t(builtIn) : '') })}
        </Body>
        {dailyLimit !== undefined && (
          <Label>
            {dailyLimit > 0
              ? t('auth.kyc.levelLimits', { amount: shortDollars(dailyLimit) })
              : t('auth.kyc.levelLimitsUnlimited')}
          </Label>
        )}
      </View>
      <Pill text={t(text)} tone={tone} style={styles.pill} />
    </Row>
  )
}

const styles = StyleSheet.create({
  card: { paddingVertical: spacing.xs },
  level: { gap: spacing.md, minHeight: 60, paddingVertical: spacing.sm },
  words: { flex: 1, minWidth: 0, gap: 2 },
  title: { fontFamily: type.sansBold },
  pill: { alignSelf: 'center' },
})
