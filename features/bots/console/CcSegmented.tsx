/*
 * Lets the user pick one of several options, built as a radio group. The choice lives with the
 * caller: a tap reports its value through onChange, and the highlight moves when the caller passes
 * that value back in. Each option can have its own tone, which shows once it is chosen.
 */
import { Pressable, StyleSheet } from 'react-native'
import { RadioGroup } from '#/core/inputs/RadioGroup'
import { cc, ccInk, ccRadius, ccToneColor, tint, type CcTone } from './palette'
import { Mono } from './texts'

interface CcSegmentedProps<Value extends string> {
  /** Names the group for screen readers: "Side". */
  label: string
  /**
   * The value is also the React key, so no two options may share one.
   */
  options: readonly { value: Value; label: string; glyph?: string }[]
  value: Value
  /**
   * Also called for a tap on the option that is already chosen.
   */
  onChange: (value: Value) => void
  toneFor?: (value: Value) => CcTone | undefined
}

/** Shows three options in a row at most; more begin a new one. */
export function CcSegmented<Value extends string>(props: CcSegmentedProps<Value>) {
  const { label, options, value: chosen, onChange, toneFor } = props
  return (
    <RadioGroup label={label} style={styles.track}>
      {options.map(({ value, label: words, glyph }) => {
        // A value that matches no option leaves them all unselected.
        const selected = value === chosen
        // Lime stands in both when toneFor is left out and when it returns undefined for this
        // value.
        const tone = toneFor?.(value) ?? 'lime'
        const color = ccToneColor(tone)
        const ink = ccInk(tone)
        return (
          <Pressable
            key={value}
            role="radio"
            aria-label={words}
            aria-checked={selected}
            onPress={() => onChange(value)}
            style={({ pressed }) => [
              styles.option,
              selected
                ? { backgroundColor: tint(color, 0x1a), borderColor: tint(color, 0x66) }
                : pressed && styles.pressed,
            ]}
          >
            {glyph !== undefined && (
              <Mono size={13} weight="bold" color={selected ? ink : cc.faint}>
                {glyph}
              </Mono>
            )}
            <Mono size={12} weight="semi" color={selected ? ink : cc.dim} fits style={styles.words}>
              {words}
            </Mono>
          </Pressable>
        )
      })}
    </RadioGroup>
  )
}

/**
 * The basis of 30% makes the rows: three options need 90% and the small gaps fit beside them,
 * while a fourth would need 120% and wraps. Growing then shares out what is left, so a lone fourth
 * option fills its row.
 */
const styles = StyleSheet.create({
  track: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: 3,
    padding: 3,
    borderRadius: ccRadius.md,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: cc.line,
    backgroundColor: cc.raisedAlt,
  },
  option: {
    flexGrow: 1,
    flexBasis: '30%',
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    paddingHorizontal: 4,
    borderRadius: ccRadius.sm,
    borderWidth: 1,
    borderColor: 'transparent',
  },
  pressed: { backgroundColor: cc.press },
  words: { flexShrink: 1, textAlign: 'center' },
})
