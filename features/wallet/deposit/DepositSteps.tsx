/*
 * Draws the progress of a deposit as three numbered discs joined by lines, worked out from the
 * current step alone.
 */
import { StyleSheet, View } from 'react-native'
import { colors, spacing, type } from '#/core/theme/theme'
import { Disc, Row } from '#/core/ui/layout'
import { Text } from '#/core/ui/text'

/** Coin, network, address: the first is always chosen already. */
export function DepositSteps({ current }: { current: 2 | 3 }) {
  // With `current` 2, disc 1 is filled and ticked, disc 2 has a green rim and number, and disc 3
  // stays grey; the line before 2 is green and the one before 3 isn't. Each line belongs to the
  // disc on its right, so the first row has none and doesn't grow. Screen readers get one image
  // named "2 / 3" instead of the separate parts.
  return (
    <View accessible style={styles.row} role="img" aria-label={`${current} / 3`}>
      {[1, 2, 3].map((step) => (
        <Row key={step} style={step > 1 && styles.grows}>
          {step > 1 && <View style={[styles.line, current >= step && styles.reached]} />}
          <Disc
            size={26}
            color="transparent"
            style={[styles.dot, step < current && styles.done, step === current && styles.current]}
          >
            <Text
              fixed
              style={[styles.number, step < current && styles.tick, step === current && styles.now]}
            >
              {step < current ? '✓' : step}
            </Text>
          </Disc>
        </Row>
      ))}
    </View>
  )
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', paddingHorizontal: spacing.xxl, paddingVertical: spacing.xs },
  grows: { flex: 1 },
  line: { flex: 1, height: 2, marginHorizontal: spacing.sm, borderRadius: 1, backgroundColor: colors.border },
  reached: { backgroundColor: colors.green },
  dot: { borderWidth: 1.5, borderColor: colors.border },
  done: { backgroundColor: colors.green, borderColor: colors.green },
  current: { borderColor: colors.green },
  number: { color: colors.textMuted, fontFamily: type.sansBold, fontSize: 12 },
  tick: { color: colors.onBrand },
  now: { color: colors.green },
})
