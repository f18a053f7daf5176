/*
 * Draws a collapsible card of four first steps from the session's user record. One array of steps
 * feeds the dots in the bar, the count beside them and the rows below, so the three agree. The
 * card asks for the user record again on mount and when the token changes, so that progress made
 * elsewhere can show. Dismissing goes through the preferences store, whose flag the card also
 * reads.
 */
import { router } from 'expo-router'
import type { Href } from 'expo-router'
import { useEffect, useState } from 'react'
import { Pressable, StyleSheet } from 'react-native'
import { IconChevronDown, IconChevronRight } from '#/core/icons/icons'
import { usePrefs } from '#/core/session/prefs'
import { hasTwoFactor, useSession } from '#/core/session/session'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Card, Disc, Divider, Row } from '#/core/ui/layout'
import { PressableRow } from '#/core/ui/PressableRow'
import { Body, Num, Pill, Text } from '#/core/ui/text'

interface Step {
  label: string
  href: Href & string
  /**
   * Left out for the deposit and trade steps, whose completion is not tracked here; they keep
   * their number and never get a tick.
   */
  done?: boolean
  pending?: boolean
}

/** First steps for a new account. Hidden once the user is verified and has two-factor, or has dismissed the card. */
export function ActivationCard() {
  const { t } = useTranslation()
  const { token, user, refreshUser } = useSession()
  const dismissed = usePrefs((prefs) => prefs.activationDismissed)
  const [open, setOpen] = useState(false)
  // Stands above the early return because React needs the same hooks on every render. It also has
  // to run while the user record is still missing and the card draws nothing.
  useEffect(() => {
    if (token !== null) void refreshUser()
  }, [token, refreshUser])

  // A status of 2 counts as verified and 1 as in review, see pending below. With any other value
  // the step is simply open.
  const verified = user?.realNameStatus === 2
  const secured = hasTwoFactor(user)
  // Without the user record, nobody knows which steps are done.
  if (token === null || !user || dismissed || (verified && secured)) return null
  // While the card shows, at most one step is done: a verified user without two-factor sees 1/4,
  // and with both the card is already gone.
  const steps: Step[] = [
    {
      label: t('account.kyc.verifyTitle'),
      href: '/profile/kyc',
      done: verified,
      pending: user?.realNameStatus === 1,
    },
    { label: t('activation.secure'), href: '/profile/twofa', done: secured },
    { label: t('activation.fund'), href: '/wallet/deposit' },
    { label: t('activation.trade'), href: '/(tabs)/trade' },
  ]
  // The 4 in the count is written out, so it has to follow the number of steps. Labels serve as
  // React keys in both lists and must differ from each other.
  return (
    <Card style={styles.card}>
      <PressableRow role="button" aria-expanded={open} onPress={() => setOpen(!open)} style={styles.bar}>
        <Body style={styles.title}>{t('activation.title')}</Body>
        <Row style={styles.dots}>
          {steps.map((step, index) => (
            <StepDot key={step.label} step={step} number={index + 1} />
          ))}
        </Row>
        <Num size={12} tone="muted">
          {steps.filter((step) => step.done).length}/4
        </Num>
        {open ? <IconChevronDown size={16} /> : <IconChevronRight size={16} />}
      </PressableRow>
      {open && (
        <>
          <Divider />
          {steps.map((step, index) => (
            <PressableRow
              key={step.label}
              role="link"
              onPress={() => router.push(step.href)}
              style={styles.step}
            >
              <StepDot step={step} number={index + 1} />
              <Body style={[styles.label, step.done && styles.doneLabel]}>{step.label}</Body>
              {step.pending && <Pill tone="gold" text={t('activation.inReview')} style={styles.tag} />}
              {!step.done && <IconChevronRight size={16} />}
            </PressableRow>
          ))}
          <Pressable
            role="button"
            hitSlop={{ bottom: 10 }}
            onPress={() => usePrefs.getState().dismissActivation()}
            style={fades(styles.dismiss)}
          >
            <Text style={styles.dismissLabel}>{t('activation.dismiss')}</Text>
          </Pressable>
        </>
      )}
    </Card>
  )
}

function StepDot({ step, number }: { step: Step; number: number }) {
  // Done wins over pending. When neither holds, filled stays undefined, which leaves the plain
  // outline and also keeps the number in its muted colour.
  const filled = step.done ? styles.done : step.pending ? styles.pending : undefined
  return (
    <Disc size={20} color="transparent" style={[styles.dot, filled]}>
      <Text fixed style={[styles.number, filled && styles.filledNumber]}>
        {step.done ? '✓' : number}
      </Text>
    </Disc>
  )
}

/**
 * The entries done and pending set the border colour too, and StepDot lists them after dot, so the
 * grey outline disappears under the fill.
 */
const styles = StyleSheet.create({
  card: { paddingVertical: spacing.xs, paddingHorizontal: spacing.md },
  bar: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm, minHeight: 44 },
  title: { flex: 1, fontFamily: type.sansBold },
  dots: { gap: spacing.xs },
  step: { flexDirection: 'row', alignItems: 'center', gap: spacing.md, minHeight: 48 },
  label: { flex: 1 },
  doneLabel: { color: colors.textMuted, textDecorationLine: 'line-through' },
  tag: { alignSelf: 'center' },
  dot: { borderWidth: 1, borderColor: colors.textMuted },
  done: { backgroundColor: colors.green, borderColor: colors.green },
  pending: { backgroundColor: colors.gold, borderColor: colors.gold },
  number: { color: colors.textMuted, fontFamily: type.sansBold, fontSize: 11 },
  filledNumber: { color: colors.onBrand },
  dismiss: { alignSelf: 'flex-end', justifyContent: 'center', minHeight: 40 },
  dismissLabel: { color: colors.textSecondary, fontSize: 12 },
})
