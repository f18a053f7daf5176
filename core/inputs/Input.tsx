import { use, type ComponentProps, type ReactNode } from 'react'
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native'
import { inLatin, inOwnDirection, rightToLeft } from '#/core/format/text'
import { digitsFromLeft } from '#/core/platform/direction'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing } from '#/core/theme/theme'
import { Announced } from '#/core/ui/Announced'
import { NameOfField, Row } from '#/core/ui/layout'
import { Text } from '#/core/ui/text'
import { useSettled } from '#/core/ui/useSettled'
import { writingProblem } from './amountReason'
import { BareField } from './BareField'

interface InputProps extends ComponentProps<typeof BareField> {
  /** Stands after the field, such as a unit or a clear button. */
  rightSlot?: ReactNode
  leftSlot?: ReactNode
  frameStyle?: StyleProp<ViewStyle>
  error?: string | null
  compact?: boolean
}

export function Input(props: InputProps) {
  const { rightSlot, leftSlot, frameStyle, error, compact, style, onChangeText, ...field } = props
  const isAmount = field.keyboardType === 'decimal-pad'
  const isKeypad = field.keyboardType?.endsWith('-pad')
  return (
    <View>
      <Row
        style={[
          styles.frame,
          compact && styles.compactFrame,
          frameStyle,
          Boolean(error) && styles.frameInError,
        ]}
      >
        {leftSlot}
        <BareField
          autoCapitalize="none"
          aria-label={field.placeholder}
          aria-labelledby={use(NameOfField)}
          {...field}
          placeholder={hintInReadingOrder(field.placeholder)}
          onChangeText={(text) => onChangeText?.(isKeypad && !isAmount ? inLatin(text) : text)}
          style={digitsFromLeft([styles.field, compact && styles.compactField, style])}
        />
        {rightSlot}
      </Row>
      {error ? <Reason text={error} /> : isAmount && <WritingReason typed={field.value ?? ''} />}
    </View>
  )
}

/**
 * Arabic and Hebrew hints are read from the right, also in a password field, which Android lays out from the left, and
 * when they begin with Latin letters. The first mark keeps the beginning of a long hint in sight, not its end.
 */
const hintInReadingOrder = (hint = ''): string =>
  rightToLeft.test(hint) ? `\u200F${inOwnDirection(hint)}` : hint

/** Its letters have no largest size, like those of the field. */
const Reason = ({ text }: { text: string }) => (
  <Announced role="alert">
    <Text maxFontSizeMultiplier={0} style={styles.error}>
      {text}
    </Text>
  </Announced>
)

/** Waits for a pause: while typing "60,000" the field holds "60,0" for a moment. */
function WritingReason({ typed }: { typed: string }) {
  const { t } = useTranslation()
  const settled = useSettled(typed, 800)
  const problem = settled === typed && writingProblem(typed, t)
  return problem ? <Reason text={problem} /> : null
}

const styles = StyleSheet.create({
  frame: {
    gap: spacing.sm,
    minHeight: 48,
    paddingHorizontal: spacing.md,
    backgroundColor: colors.surface,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.border,
  },
  compactFrame: { minHeight: 38, paddingHorizontal: spacing.sm },
  frameInError: { borderColor: colors.red },
  field: { flex: 1, paddingVertical: 12, fontSize: 15 },
  compactField: { paddingVertical: 6 },
  error: { marginTop: 4, color: colors.red, fontSize: 12 },
})
