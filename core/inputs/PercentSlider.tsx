/*
 * Draws a track from 0 to 100 with a thumb, five marks and a row of labels to tap. It keeps no
 * percentage itself: a touch on the track goes through `useSlide` to `onChange`, and the thumb
 * moves once the caller passes the new `value`. The label of 0 tells `useSlide` whether the row is
 * mirrored: it begins at x = 0 unless the layout runs from the right.
 */
import { Pressable, StyleSheet, View } from 'react-native'
import { useTranslation } from '#/core/texts/i18n'
import { colors, font, radius } from '#/core/theme/theme'
import { Text } from '#/core/ui/text'
import { percentAt } from './numberRules'
import { useSlide } from './useSlide'

/**
 * Used for notches and labels alike. 0 and 100 must stay in, as the label of 0 finds the direction
 * and both have styles of their own.
 */
const MARKS = [0, 25, 50, 75, 100]

interface PercentSliderProps {
  /** 0 to 100. */
  value: number
  /** Also called when the percentage stays the same. */
  onChange: (percent: number) => void
  tone?: 'up' | 'down'
}

/** Picks a percentage of what is available, with a drag or a tap. */
export function PercentSlider({ value, onChange, tone = 'up' }: PercentSliderProps) {
  const { t } = useTranslation()
  // A value of 130 is drawn as 100. The labels compare the unclamped `value`, so none lights up
  // then.
  const shown = Math.min(100, Math.max(0, value))
  // The second function moves by steps of 5 from a whole number: 33.4 goes up to 38, and 98 stops
  // at 100.
  const { width, setMirrored, track, drawing } = useSlide(
    (x, length) => onChange(percentAt(x, length)),
    (direction) => onChange(Math.min(100, Math.max(0, Math.round(shown) + 5 * direction))),
  )
  const color = tone === 'down' ? colors.red : colors.green

  // Fill and thumb wait until the width is known. At 25 on a track 200 wide, the fill is 50 long
  // and the thumb starts at 41, since 9 is half its size.
  return (
    <View>
      <View
        accessible
        role="slider"
        aria-label={t('priceAlerts.modePercent')}
        aria-valuemin={0}
        aria-valuemax={100}
        aria-valuenow={Math.round(shown)}
        {...track}
        style={styles.area}
      >
        <View {...drawing} hitSlop={{ top: 4 }}>
          <View style={styles.track} />
          {width > 0 && (
            <View style={[styles.track, { width: (shown / 100) * width, backgroundColor: color }]} />
          )}
          {MARKS.map((mark) => (
            <View
              key={mark}
              style={[
                styles.notch,
                { start: `${mark}%`, backgroundColor: shown >= mark ? color : colors.muted },
              ]}
            />
          ))}
          {width > 0 && (
            <View style={[styles.thumb, { start: (shown / 100) * width - 9, borderColor: color }]} />
          )}
        </View>
      </View>
      <View style={styles.labels}>
        {MARKS.map((mark) => (
          <Pressable
            key={mark}
            role="button"
            aria-label={`${mark}%`}
            hitSlop={{ bottom: 8 }}
            onLayout={mark === 0 ? (event) => setMirrored(event.nativeEvent.layout.x > 0) : undefined}
            onPress={() => onChange(mark)}
            style={[styles.labelBox, mark === 0 && styles.firstLabel, mark === 100 && styles.lastLabel]}
          >
            <Text tight style={[font.mono, styles.label, value === mark && { color }]}>
              {mark === 0 ? '0' : `${mark}%`}
            </Text>
          </Pressable>
        ))}
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  area: { height: 22 },
  track: {
    position: 'absolute',
    start: 0,
    width: '100%',
    height: 3,
    borderRadius: radius.full,
    backgroundColor: colors.muted,
  },
  notch: {
    position: 'absolute',
    width: 10,
    height: 10,
    marginStart: -5,
    borderWidth: 1.5,
    borderColor: colors.bg,
    transform: [{ rotate: '45deg' }],
  },
  thumb: {
    position: 'absolute',
    width: 18,
    height: 18,
    borderRadius: 9,
    borderWidth: 3,
    backgroundColor: colors.text,
  },
  // The outer two are half as wide, so that the others stand right under their marks.
  labels: { flexDirection: 'row' },
  labelBox: { flex: 2, minWidth: 24, minHeight: 24, alignItems: 'center', justifyContent: 'center' },
  firstLabel: { flex: 1, alignItems: 'flex-start' },
  lastLabel: { flex: 1, alignItems: 'flex-end' },
  label: { color: colors.textMuted, fontSize: 10 },
})
