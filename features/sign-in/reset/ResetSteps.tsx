/*
 * Draws the progress of the password reset as three numbered discs joined by lines. The place of
 * the given step in `steps` decides the look: entries before it are done, the entry itself is
 * current, later ones are still to come. That state is then the key into the tables for disc,
 * number and label colours.
 */
import { Fragment } from 'react'
import { StyleSheet, View } from 'react-native'
import { useTranslation, type TextKey } from '#/core/texts/i18n'
import { colors, font, spacing, type } from '#/core/theme/theme'
import { Disc } from '#/core/ui/layout'
import { Text } from '#/core/ui/text'
import type { ResetStep } from './usePasswordReset'

/**
 * The order counts, since progress is judged by index. `done` has no entry: the reset screen shows
 * its closing page then, without this row.
 */
const steps: { step: ResetStep; label: TextKey }[] = [
  { step: 'email', label: 'auth.forgotPassword.stepEmail' },
  { step: 'code', label: 'auth.forgotPassword.stepVerify' },
  { step: 'password', label: 'auth.forgotPassword.stepPassword' },
]

/** Which step of the password reset the user has reached. */
export function ResetSteps({ step }: { step: ResetStep }) {
  const { t } = useTranslation()
  const current = steps.findIndex((candidate) => candidate.step === step)
  return (
    <View style={styles.steps}>
      {steps.map(({ label }, index) => {
        // For `code`, `current` is 1: the first disc shows a tick, the second a highlighted 2, the
        // third a muted 3. The line before the second disc is green, the one before the third is
        // not.
        const state = index < current ? 'done' : index === current ? 'current' : 'toCome'
        return (
          <Fragment key={label}>
            {index > 0 && <View style={[styles.connector, index <= current && styles.reached]} />}
            <View aria-current={state === 'current' ? 'step' : undefined} style={styles.step}>
              <Disc size={28} style={[styles.dot, dots[state]]}>
                <Text tight style={[styles.number, { color: numbers[state] }]}>
                  {state === 'done' ? '✓' : index + 1}
                </Text>
              </Disc>
              <Text fits style={[styles.label, { color: labels[state] }]}>
                {t(label)}
              </Text>
            </View>
          </Fragment>
        )
      })}
    </View>
  )
}

/**
 * The keys here and in `dots` must cover the three states that the loop derives.
 */
const numbers = { done: colors.green, current: colors.black, toCome: colors.textMuted }
const labels = { done: colors.textSecondary, current: colors.green, toCome: colors.textMuted }

const styles = StyleSheet.create({
  steps: { flexDirection: 'row', alignItems: 'flex-start', justifyContent: 'center' },
  step: { width: 76, alignItems: 'center', gap: 6 },
  connector: {
    width: 36,
    flexShrink: 1,
    height: 2,
    marginTop: 13,
    borderRadius: 1,
    backgroundColor: colors.border,
  },
  reached: { backgroundColor: colors.green },
  dot: { borderWidth: 1 },
  number: { ...font.mono, fontFamily: type.monoBold, fontSize: 13 },
  label: { fontSize: 12, marginHorizontal: spacing.xs, textAlign: 'center' },
})
const dots = StyleSheet.create({
  done: { backgroundColor: colors.greenMuted, borderColor: colors.green },
  current: { backgroundColor: colors.green, borderColor: colors.green },
  toCome: { backgroundColor: colors.surface, borderColor: colors.border },
})
