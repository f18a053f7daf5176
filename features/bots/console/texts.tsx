/*
 * Defines the text styles of the console as thin layers over the shared `Text`. Order matters in
 * each: the limit on letter growth stands before the spread, so a caller can change it, while the
 * caller's `style` is merged last, so one value can be replaced without losing the others.
 */
import type { ComponentProps } from 'react'
import { StyleSheet } from 'react-native'
import { Text } from '#/core/ui/text'
import { cc, ccFont, ccTab, LARGEST } from './palette'

type TextProps = ComponentProps<typeof Text>
interface ColoredProps extends TextProps {
  color?: string
}
interface WeightedProps extends ColoredProps {
  size?: number
  weight?: 'reg' | 'med' | 'semi' | 'bold'
}

/** For labels, in small capitals. */
export const MicroLabel = ({ color = cc.faint, style, ...text }: ColoredProps) => (
  <Text fits maxFontSizeMultiplier={LARGEST} {...text} style={[styles.label, { color }, style]} />
)

/**
 * Four weights but two faces: `reg` and `med` look the same here, and so do `semi` and `bold`.
 */
const monoFaces = { reg: ccFont.mono, med: ccFont.monoMed, semi: ccFont.monoSemi, bold: ccFont.monoBold }
/** For figures and codes, with digits of one width. */
export const Mono = ({ size = 14, color = cc.text, weight = 'med', style, ...text }: WeightedProps) => (
  <Text
    maxFontSizeMultiplier={LARGEST}
    {...text}
    style={[ccTab, { color, fontSize: size, fontFamily: monoFaces[weight] }, style]}
  />
)

/**
 * The line height follows `size`, as 13 gives 18.85. A `fontSize` passed through `style` would
 * leave it unchanged, so set `size` instead.
 */
const sansFaces = { reg: ccFont.sans, med: ccFont.sansMed, semi: ccFont.sansSemi, bold: ccFont.sansBold }
/** For sentences. */
export const Prose = ({ size = 13, color = cc.text, weight = 'reg', style, ...text }: WeightedProps) => (
  <Text
    maxFontSizeMultiplier={LARGEST}
    {...text}
    style={[{ color, fontSize: size, lineHeight: size * 1.45, fontFamily: sansFaces[weight] }, style]}
  />
)

/**
 * Takes no `color` prop of its own; another colour has to come through `style`.
 */
export const Heading = ({ size = 24, style, ...text }: TextProps & { size?: number }) => (
  <Text
    role="heading"
    maxFontSizeMultiplier={LARGEST}
    {...text}
    style={[styles.heading, { fontSize: size }, style]}
  />
)

const styles = StyleSheet.create({
  label: { fontFamily: ccFont.sansMed, fontSize: 11, letterSpacing: 0.5, textTransform: 'uppercase' },
  heading: { color: cc.text, fontFamily: ccFont.display, letterSpacing: 0.2 },
})
