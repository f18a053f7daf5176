import { useState } from 'react'
import { Pressable, StyleSheet, useWindowDimensions, View } from 'react-native'
import { digitsFromLeft } from '#/core/platform/direction'
import { useTranslation } from '#/core/texts/i18n'
import { colors, font, radius, spacing, type } from '#/core/theme/theme'
import { useNameId } from '#/core/ui/layout'
import { Text } from '#/core/ui/text'
import { useTyped } from '#/core/ui/useAfterRender'
import { BareField } from './BareField'
import { stepped } from './numberRules'

interface StepperProps {
  label?: string
  value: string
  onChangeText: (text: string) => void
  /** 0 hides both buttons. A function is asked at each press what the text in the field is moved by. */
  step?: number | ((value: string) => number)
  suffix?: string
  placeholder?: string
  /** An order with this number is being sent: what is typed now is for the next one. */
  isSent?: boolean
}

const LARGEST_TYPE = 1.2
/** Cheap coins are ordered by the billion: a long number is shown smaller, so that all digits fit. */
function fittingSize(digits: number, room: number, fontScale: number): number {
  const digitWidth = 0.57 * Math.min(fontScale, LARGEST_TYPE)
  return Math.min(13, Math.max(10, room / (digits * digitWidth)))
}

/** A number field that − and + move by a step. Prices have a `PriceStepper`. */
export function Stepper({
  label,
  value,
  onChangeText,
  step = 0,
  suffix,
  placeholder = '0',
  isSent = false,
}: StepperProps) {
  const { t } = useTranslation()
  const { fontScale } = useWindowDimensions()
  const nameId = useNameId()
  const [room, setRoom] = useState(Infinity)
  const { latest, change } = useTyped(value, onChangeText)
  const button = (sign: '−' | '+', name: string) => (
    <Pressable
      role="button"
      aria-label={label ? `${name}: ${label}` : name}
      hitSlop={6}
      onPress={() => {
        const size = typeof step === 'number' ? step : step(latest())
        change(stepped(latest(), size, sign === '+' ? 1 : -1))
      }}
      style={({ pressed }) => [styles.button, pressed && styles.pressed]}
    >
      <Text tight style={styles.sign}>
        {sign}
      </Text>
    </Pressable>
  )
  return (
    <View style={styles.frame}>
      {step !== 0 && button('−', t('common.decrease'))}
      <View style={styles.middle}>
        {label ? (
          // The unit stands up here, so that the number below has the whole width: no digit may be out of sight.
          <View style={styles.caption}>
            <Text id={nameId} tight numberOfLines={1} style={[styles.label, styles.grows]}>
              {label}
            </Text>
            {suffix ? (
              <Text tight style={styles.label}>
                {suffix}
              </Text>
            ) : null}
          </View>
        ) : null}
        <View onLayout={(event) => setRoom(event.nativeEvent.layout.width)} style={styles.number}>
          <BareField
            aria-label={label || placeholder}
            aria-labelledby={label ? nameId : undefined}
            value={value}
            onChangeText={change}
            isAmount
            isSent={isSent}
            placeholder={placeholder}
            // Whole numbers need no decimal key.
            keyboardType={typeof step === 'number' && step >= 1 ? 'number-pad' : 'decimal-pad'}
            maxFontSizeMultiplier={LARGEST_TYPE}
            style={digitsFromLeft([
              font.mono,
              styles.field,
              { fontSize: fittingSize(value.length, room, fontScale) },
            ])}
          />
          {suffix && !label ? (
            <Text tight style={styles.suffix}>
              {suffix}
            </Text>
          ) : null}
        </View>
      </View>
      {step !== 0 && button('+', t('common.increase'))}
    </View>
  )
}

const styles = StyleSheet.create({
  frame: {
    flexDirection: 'row',
    alignItems: 'stretch',
    height: 36,
    backgroundColor: colors.surface,
    borderRadius: radius.sm,
    borderWidth: 1,
    borderColor: colors.border,
  },
  // Rounded by itself: a frame that cuts off its corners would also cut off the touches beside it.
  button: { width: 32, alignItems: 'center', justifyContent: 'center', borderRadius: radius.sm - 1 },
  pressed: { backgroundColor: colors.hover },
  sign: { color: colors.textSecondary, fontSize: 17, fontWeight: '600' },
  middle: { flex: 1, justifyContent: 'center', paddingHorizontal: spacing.sm },
  caption: { flexDirection: 'row', gap: spacing.xs },
  grows: { flex: 1 },
  label: { color: colors.textMuted, fontSize: 9, lineHeight: 11 },
  number: { flexDirection: 'row', alignItems: 'center', gap: spacing.xs },
  field: {
    flex: 1,
    padding: 0,
    // The same height at every font size.
    minHeight: 18,
    fontFamily: type.monoBold,
  },
  suffix: { color: colors.textSecondary, fontSize: 11 },
})
