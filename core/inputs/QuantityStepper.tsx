/*
 * Lets the user move a whole number up or down by one between two limits, with the number standing
 * between the two buttons. A press goes through `step`, which works out the next value and hands
 * it to `change` from `useTyped`, the hook that is given the caller's `value` and `onChange`. What
 * is drawn, and which button is disabled at a limit, depends on `shown`.
 */
import { Pressable, StyleSheet } from 'react-native'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Row } from '#/core/ui/layout'
import { Num, Text } from '#/core/ui/text'
import { useTyped } from '#/core/ui/useAfterRender'

interface QuantityStepperProps {
  value: number
  onChange: (value: number) => void
  least: number
  most: number
  disabled?: boolean
}

/** How many of a thing, where that is a small whole number. */
export function QuantityStepper(props: QuantityStepperProps) {
  const { value, onChange, least, most, disabled = false } = props
  const { t } = useTranslation()
  const { shown, latest, change } = useTyped(value, onChange)
  // Counts from `latest()` at the time of the press, not from the `shown` of the last render. The
  // result is held within the limits: with `most` 5, a step up from 5 gives 6 and then 5, and a
  // step down from 9 gives 8 and then 5.
  const step = (by: 1 | -1) => change(Math.min(Math.max(latest() + by, least), most))
  return (
    <Row style={styles.row}>
      <Step
        sign="−"
        name={t('common.decrease')}
        disabled={disabled || shown <= least}
        onPress={() => step(-1)}
      />
      <Num size={16} style={styles.value}>
        {String(shown)}
      </Num>
      <Step
        sign="+"
        name={t('common.increase')}
        disabled={disabled || shown >= most}
        onPress={() => step(1)}
      />
    </Row>
  )
}

interface StepProps {
  sign: string
  name: string
  disabled: boolean
  onPress: () => void
}

const Step = ({ sign, name, disabled, onPress }: StepProps) => (
  <Pressable
    role="button"
    aria-label={name}
    disabled={disabled}
    onPress={onPress}
    style={fades([styles.step, disabled && styles.disabled])}
  >
    <Text tight style={styles.sign}>
      {sign}
    </Text>
  </Pressable>
)

const styles = StyleSheet.create({
  row: { gap: spacing.sm },
  value: { minWidth: 36, textAlign: 'center' },
  step: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surface,
  },
  disabled: { opacity: 0.4 },
  sign: { color: colors.text, fontFamily: type.sansBold, fontSize: 20, lineHeight: 24 },
})
