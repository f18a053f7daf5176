import type { ReactNode } from 'react'
import { StyleSheet, type StyleProp, type TextStyle } from 'react-native'
import { Text } from '#/core/ui/text'
import { cc, ccFont, ccTab, LARGEST } from './palette'

type Weight = 'reg' | 'med' | 'semi' | 'bold'

interface TextProps {
  children?: ReactNode
  color?: string
  style?: StyleProp<TextStyle>
}
interface WeightedProps extends TextProps {
  size?: number
  weight?: Weight
  numberOfLines?: number
}

/** For labels, in small capitals. */
export function MicroLabel({
  id,
  children,
  color = cc.faint,
  style,
}: TextProps & { id?: string | undefined }) {
  return (
    <Text id={id} maxFontSizeMultiplier={LARGEST} style={[styles.label, { color }, style]}>
      {children}
    </Text>
  )
}

const monoFaces = { reg: ccFont.mono, med: ccFont.monoMed, semi: ccFont.monoSemi, bold: ccFont.monoBold }
/** For figures and codes, with digits of one width. */
export function Mono({ size = 14, color = cc.text, weight = 'med', ...text }: WeightedProps) {
  return (
    <Text
      maxFontSizeMultiplier={LARGEST}
      numberOfLines={text.numberOfLines}
      style={[ccTab, { color, fontSize: size, fontFamily: monoFaces[weight] }, text.style]}
    >
      {text.children}
    </Text>
  )
}

const sansFaces = { reg: ccFont.sans, med: ccFont.sansMed, semi: ccFont.sansSemi, bold: ccFont.sansBold }
/** For sentences. */
export function Prose({ size = 13, color = cc.text, weight = 'reg', ...text }: WeightedProps) {
  return (
    <Text
      maxFontSizeMultiplier={LARGEST}
      numberOfLines={text.numberOfLines}
      style={[{ color, fontSize: size, lineHeight: size * 1.45, fontFamily: sansFaces[weight] }, text.style]}
    >
      {text.children}
    </Text>
  )
}

export function Heading({ children, size = 24, style }: Omit<TextProps, 'color'> & { size?: number }) {
  return (
    <Text role="heading" maxFontSizeMultiplier={LARGEST} style={[styles.heading, { fontSize: size }, style]}>
      {children}
    </Text>
  )
}

const styles = StyleSheet.create({
  label: { fontFamily: ccFont.sansMed, fontSize: 11, letterSpacing: 0.5, textTransform: 'uppercase' },
  heading: { color: cc.text, fontFamily: ccFont.display, letterSpacing: 0.2 },
})
