/*
 * Draws two cards of the account dashboard from the user in the session: one for the progress of
 * the security steps, one for the last login and the length of membership. Neither loads anything;
 * they follow the session and leave the rules to `securitySteps`, `accountAgeDays` and
 * `fmtServerDate`. Taps lead on to the pages where things are changed.
 */
import { router } from 'expo-router'
import { Pressable, StyleSheet, View } from 'react-native'
import { useSession } from '#/core/session/session'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Card, Row } from '#/core/ui/layout'
import { Body, Label, Text } from '#/core/ui/text'
import { accountAgeDays, fmtServerDate } from '#/features/account/accountTime'
import { SectionHeader } from '#/features/account/SectionHeader'
import { securitySteps } from './dashboardRules'

export function SecurityCard() {
  const { t } = useTranslation()
  const steps = securitySteps(useSession((session) => session.user))
  // Counted from the same list that is drawn below, so number and ticks can't disagree: with two
  // of three steps done, the label gets `done: 2, total: 3`, and at three of three it changes to
  // the text for a fully secured account.
  const done = steps.filter((step) => step.done).length
  // A finished step remains a link, so it can be opened again. `step.label` serves as text key and
  // as React key, so no two steps may share one.
  return (
    <Card style={styles.card}>
      <SectionHeader
        title={t('account.profile.security')}
        action={t('account.profile.manage')}
        onAction={() => router.push('/profile/security')}
      />
      <Label>
        {done === steps.length
          ? t('account.profile.fullySecured')
          : t('account.profile.completeCount', { done, total: steps.length })}
      </Label>
      <View style={styles.steps}>
        {steps.map((step) => (
          <Pressable
            key={step.label}
            role="link"
            hitSlop={6}
            onPress={() => router.push(step.href)}
            style={fades([styles.step, step.done && styles.doneStep])}
          >
            <Text style={[styles.stepText, step.done && styles.doneText]}>
              {step.done ? '✓' : '+'} {t(step.label)}
            </Text>
          </Pressable>
        ))}
      </View>
    </Card>
  )
}

export function AccountCard() {
  const { t } = useTranslation()
  const user = useSession((session) => session.user)
  const age = accountAgeDays(user)
  // An unknown age gives the "not available" text. Exactly 1 has a sentence of its own for the
  // singular, and other numbers, 0 included, go through the counted text.
  const member =
    age === undefined
      ? t('account.profile.na')
      : age === 1
        ? t('account.profile.memberDay')
        : t('account.profile.memberDays', { count: age })
  // `??` steps in when no date could be formatted, so the column shows the same "not available"
  // text as an unknown age.
  return (
    <Card style={styles.card}>
      <SectionHeader
        title={t('account.profile.account')}
        action={t('account.profile.manage')}
        onAction={() => router.push('/profile')}
      />
      <Row style={styles.columns}>
        <Fact
          label={t('account.profile.lastLogin')}
          value={fmtServerDate(user?.lastLoginTime, true) ?? t('account.profile.na')}
        />
        <Fact label={t('account.profile.member')} value={member} />
      </Row>
    </Card>
  )
}

/**
 * Expects a finished text: the fallback for a missing value is up to the caller.
 */
const Fact = ({ label, value }: { label: string; value: string }) => (
  <View style={styles.fact}>
    <Label>{label}</Label>
    <Body style={styles.value}>{value}</Body>
  </View>
)

/**
 * `doneStep` makes the border transparent instead of removing it, so a step keeps its size when it
 * is completed.
 */
const styles = StyleSheet.create({
  card: { gap: spacing.md },
  steps: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
  step: {
    height: 32,
    justifyContent: 'center',
    paddingHorizontal: spacing.md,
    borderRadius: radius.full,
    borderWidth: 1,
    borderColor: colors.border,
  },
  doneStep: { borderColor: 'transparent', backgroundColor: colors.greenMuted },
  stepText: { color: colors.textSecondary, fontFamily: type.sansBold, fontSize: 12 },
  doneText: { color: colors.green },
  columns: { gap: spacing.lg, alignItems: 'flex-start' },
  fact: { flex: 1, gap: 4 },
  value: { fontFamily: type.sansBold },
})
