/*
 * Draws a leverage track with marks and turns touches on it into leverages. It keeps no value of
 * its own: each slide, step or tap on a label goes to `onChange`, and the drawing follows the
 * `value` that comes back. The marks set the scale both ways, from a touch to a leverage and from
 * a leverage to its place, so both must use the same list. Everything placed by measure waits
 * until the width is known.
 */
import { Pressable, StyleSheet, View } from 'react-native'
import { useSlide } from '#/core/inputs/useSlide'
import { useTranslation } from '#/core/texts/i18n'
import { colors, font, radius } from '#/core/theme/theme'
import { Text } from '#/core/ui/text'
import { stepLeverage } from '#/features/futures/rules/leverage'
import { leverageAt, leverageMarks, shareOf, TRACK_INSET } from './sliderRules'

interface LeverageSliderProps {
  value: number
  options: readonly number[]
  maxLeverage: number
  onChange: (leverage: number) => void
}

export function LeverageSlider({ value, options, maxLeverage, onChange }: LeverageSliderProps) {
  const { t } = useTranslation()
  const marks = leverageMarks(options, maxLeverage)
  // The first callback turns a position on the track into a leverage, the second moves one option
  // up or down from the current value. `setMirrored` is told the direction by measurement: if the
  // first mark's label lies beyond half the width, the layout runs from right to left.
  const { width, setMirrored, track, drawing } = useSlide(
    (x, length) => onChange(leverageAt(x, length, marks, options)),
    (direction) => onChange(stepLeverage(value, options, direction)),
  )
  // Before the first layout the width is 0, and the limit keeps the result from turning negative.
  const usable = Math.max(0, width - 2 * TRACK_INSET)
  // A share of 0 lies one inset from the start and a share of 1 one inset from the end. With a
  // width of 300, a share of 0.5 gives 150 whatever the inset.
  const placeOf = (leverage: number) => TRACK_INSET + shareOf(leverage, marks) * usable

  // The offsets centre each piece on its place: 3.5 is half of a dot's 7, and 24 half of a label's
  // 48. The fill begins at the inset, so its width leaves that out. The thumb is centred as long
  // as `TRACK_INSET` is half of its 18. Change a size in the styles and its offset must change
  // too.
  return (
    <View>
      <View
        accessible
        role="slider"
        aria-label={t('markets.futures.sheets.leverage')}
        aria-valuemin={1}
        aria-valuemax={maxLeverage}
        aria-valuenow={value}
        {...track}
        style={styles.area}
      >
        <View {...drawing} hitSlop={{ top: 8 }}>
          <View style={styles.track} />
          {width > 0 && (
            <>
              <View style={[styles.fill, { width: placeOf(value) - TRACK_INSET }]} />
              {marks.map((mark) => (
                <View
                  key={mark}
                  style={[styles.dot, value >= mark && styles.reached, { start: placeOf(mark) - 3.5 }]}
                />
              ))}
              <View style={[styles.thumb, { start: placeOf(value) - TRACK_INSET }]} />
            </>
          )}
        </View>
      </View>
      <View style={styles.labels}>
        {width > 0 &&
          marks.map((mark, index) => (
            <Pressable
              key={mark}
              role="button"
              aria-label={`${mark}X`}
              hitSlop={{ bottom: 8 }}
              onLayout={
                index === 0 ? ({ nativeEvent }) => setMirrored(nativeEvent.layout.x > width / 2) : undefined
              }
              onPress={() => onChange(mark)}
              style={[styles.label, { start: placeOf(mark) - 24 }]}
            >
              <Text tight style={[font.mono, styles.labelText]}>
                {mark}X
              </Text>
            </Pressable>
          ))}
      </View>
    </View>
  )
}

/**
 * Places use `start` and `end` instead of left and right, so the track turns round with the
 * layout's direction.
 */
const styles = StyleSheet.create({
  area: { height: 36 },
  track: {
    position: 'absolute',
    start: TRACK_INSET,
    end: TRACK_INSET,
    height: 2,
    borderRadius: radius.full,
    backgroundColor: colors.border,
  },
  fill: { position: 'absolute', start: TRACK_INSET, height: 2, backgroundColor: colors.brand },
  dot: {
    position: 'absolute',
    width: 7,
    height: 7,
    borderRadius: 4,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surface,
  },
  reached: { borderColor: colors.brand, backgroundColor: colors.brand },
  thumb: {
    position: 'absolute',
    width: 18,
    height: 18,
    borderRadius: 9,
    borderWidth: 3,
    borderColor: colors.brand,
    backgroundColor: colors.card,
  },
  labels: { height: 24 },
  label: { position: 'absolute', width: 48, minHeight: 24, alignItems: 'center' },
  labelText: { color: colors.textMuted, fontSize: 10 },
})
