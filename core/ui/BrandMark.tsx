/*
 * Draws the brand's mark as an SVG, and a logo that sets the brand's name beside it. `BrandLogo`
 * passes its `size` on to `BrandMark` and derives the word's font size from it, so one number
 * scales both. At 28 the word gets 18.48.
 */
import { I18nManager, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native'
import { Rect, Svg } from 'react-native-svg'
import { BRAND } from '#/core/api/config'
import { colors, type } from '#/core/theme/theme'
import { Span, Text } from './text'

interface BrandMarkProps {
  size?: number
  color?: string
  accent?: string
  /** The colour of the frame around the letter; "transparent" draws none. */
  frame?: string
}

/** The brand's first letter, built of rounded bars. */
export function BrandMark({
  size = 28,
  color = colors.text,
  accent = colors.green,
  frame = colors.border,
}: BrandMarkProps) {
  // All measures are hundredths of `size`. The slanting bar is centred on 50, 50 before it turns
  // (46.7 + 3.3 and 26.6 + 23.4), so another width or height needs a new `x` or `y` to keep it in
  // the middle. Drawn last, it lies over the uprights.
  return (
    <Svg width={size} height={size} viewBox="0 0 100 100">
      {frame !== 'transparent' && (
        <Rect x="20" y="20" width="60" height="60" rx="18" fill="none" stroke={frame} strokeWidth="1.6" />
      )}
      <Rect x="33" y="32" width="6.6" height="36" rx="3.3" fill={color} />
      <Rect x="60.4" y="32" width="6.6" height="36" rx="3.3" fill={color} />
      <Rect
        x="46.7"
        y="26.6"
        width="6.6"
        height="46.8"
        rx="3.3"
        fill={accent}
        transform="rotate(-43 50 50)"
      />
    </Svg>
  )
}

interface BrandLogoProps {
  size?: number
  markOnly?: boolean
  style?: StyleProp<ViewStyle>
}

export function BrandLogo({ size = 28, markOnly = false, style }: BrandLogoProps) {
  // One element for screen readers, named by the whole brand: the word is cut in three for its
  // colours, and with `markOnly` it isn't there at all.
  return (
    <View accessible role="img" aria-label={BRAND} style={[styles.logo, style]}>
      <BrandMark size={size} />
      {!markOnly && (
        <Text fixed style={[styles.word, { fontSize: size * 0.66 }]}>
          {BRAND.slice(0, 1)}
          <Span style={styles.accent}>{BRAND.slice(1, 3)}</Span>
          {BRAND.slice(3)}
        </Text>
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  // The mark stands before the word, which runs from left to right in every language.
  logo: { flexDirection: I18nManager.isRTL ? 'row-reverse' : 'row', alignItems: 'center', gap: 8 },
  word: { color: colors.text, fontFamily: type.display, letterSpacing: 0.3 },
  accent: { color: colors.green },
})
