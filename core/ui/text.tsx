import { Children, createContext, use, type ComponentProps, type ReactNode } from 'react'
import {
  I18nManager,
  PixelRatio,
  Pressable,
  StyleSheet,
  Text as NativeText,
  View,
  type StyleProp,
  type TextStyle,
  type ViewStyle,
} from 'react-native'
import { IconInfo } from '#/core/icons/icons'
import { digitsFromLeft } from '#/core/platform/direction'
import i18n, { useTranslation } from '#/core/texts/i18n'
import { wordsInReadingOrder } from '#/core/texts/readingOrder'
import { inCapitals } from '#/core/texts/words'
import { colors, font, onCard, radius, type } from '#/core/theme/theme'
import { fades } from './fades'

interface WordsProps extends Omit<ComponentProps<typeof NativeText>, 'aria-live'> {
  /** React Native's `Text` ignores it: it has `accessibilityLiveRegion`. */
  'aria-live'?: never
  /** For rows of fixed height, which leave little room for larger letters. */
  tight?: boolean
  /** Doesn't scale at all: for a sign in a circle. */
  fixed?: boolean
  /** For narrow places: gets smaller before a word breaks. With `numberOfLines`, also before anything is cut off. */
  fits?: boolean
}

/**
 * The phone's own font, by name (see app.config.ts). React Native measures a text without a name in another font than
 * the one that the phone's owner has chosen, and the last letters would be missing.
 */
const phoneFace: TextStyle = { fontFamily: 'System' }

/** True inside another text, whose face and lines go on. */
const InText = createContext(false)

/** In Thai, Chinese and Japanese no blanks part the words. Up to seven letters count as one. */
const unspaced = /^(?=.{8}).*[\u0E00-\u0E7F\u3040-\u9FFF]/
/** Text with more lines than words has a broken one. */
const linesOf = (words: ReactNode) =>
  typeof words === 'string' && !unspaced.test(words) ? words.split(/[\s·-]+/).length : undefined

/** For figures: they need no higher lines in other scripts. */
function Digits({ tight = false, fixed = false, fits = false, style, ...words }: WordsProps) {
  // Letters grow with the phone's font size, up to where layouts would break.
  const { maxFontSizeMultiplier: most = tight ? 1.2 : 1.3 } = words
  const whole = [use(InText) ? undefined : phoneFace, style]
  const text = (
    <Span
      {...(fits && { adjustsFontSizeToFit: true, numberOfLines: linesOf(words.children) })}
      {...words}
      allowFontScaling={!fixed}
      maxFontSizeMultiplier={most}
      style={fixed ? whole : cappedLines(whole, most)}
    />
  )
  return typeof words.children === 'string' ? text : <InText value>{text}</InText>
}

/** Text with a style of its own. */
export function Text({ style, children, ...words }: WordsProps) {
  'use no memo' // The height of its lines and its capitals depend on the language, which React Compiler can't see.
  return (
    <Digits {...words} style={use(InText) ? style : evenLines(style)}>
      {capitalsOf(style, children)}
    </Digits>
  )
}

const tallLetters = new Set<string>(['zh', 'ja', 'hi', 'ko', 'th', 'ar', 'he'])
/**
 * Our typeface lacks the letters of these languages. The phone's own, which it takes instead, are taller. Latin words
 * get as much room there, so that all lines of a list are equally high.
 */
function evenLines(style: StyleProp<TextStyle>): StyleProp<TextStyle> {
  if (!tallLetters.has(i18n.language)) return style
  const { fontSize = 14, lineHeight } = StyleSheet.flatten(style) ?? {}
  return lineHeight ? style : [style, { lineHeight: Math.round(fontSize * 1.45) }]
}

/** React Native 0.88 lets lines grow with the phone's font size beyond their letters. 0.89 doesn't: this can go then. */
function cappedLines(style: StyleProp<TextStyle>, most: number | null): StyleProp<TextStyle> {
  const scale = PixelRatio.getFontScale()
  if (!most || scale <= most) return style
  const { lineHeight = 0 } = StyleSheet.flatten(style) ?? {}
  // Since Android 14 large text grows less than small text: capped, its lines would be too low for their letters.
  if (lineHeight === 0 || lineHeight >= 30) return style
  return [style, { lineHeight: (lineHeight * most) / scale }]
}

const isPhoneTurkish = 'i'.toLocaleUpperCase() !== 'I'
/** `textTransform` follows the phone's language: Turkish capitals would be wrong on other phones, and others on Turkish. */
function capitalsOf(style: StyleProp<TextStyle>, words: ReactNode): ReactNode {
  if ((i18n.language === 'tr') === isPhoneTurkish) return words
  if (StyleSheet.flatten(style)?.textTransform !== 'uppercase') return words
  // `Children.map` would make a list of it, in which `fits` finds no words to count.
  if (typeof words === 'string') return inCapitals(words)
  return Children.map(words, (word) => (typeof word === 'string' ? inCapitals(word) : word))
}

/** Words inside a `Text` that look different. They scale with it. */
export const Span = I18nManager.isRTL
  ? ({ children, style, ...words }: ComponentProps<typeof NativeText>) => (
      // Selectable text is there to be copied: the invisible marks of reading order would make another address of it.
      <NativeText {...words} style={words.selectable ? digitsFromLeft(style) : style}>
        {words.selectable ? children : wordsInReadingOrder(children)}
      </NativeText>
    )
  : NativeText

interface TextProps {
  children?: ReactNode
  style?: StyleProp<TextStyle>
  numberOfLines?: number
}

export function Title({ children, style, numberOfLines }: TextProps) {
  return (
    <Text role="heading" numberOfLines={numberOfLines} style={[styles.title, style]}>
      {children}
    </Text>
  )
}

export const Label = ({ style, ...words }: WordsProps) => <Text {...words} style={[styles.label, style]} />

export const Body = ({ style, ...words }: WordsProps) => <Text {...words} style={[styles.body, style]} />

interface FigureProps extends TextProps {
  /** Gets smaller before anything is cut off. */
  fits?: boolean
}

/** One line in a row of fixed height, which leaves little room for larger letters. */
export function Figure({ children, fits = false, style }: FigureProps) {
  return (
    <Digits numberOfLines={1} tight fits={fits} style={style}>
      {children}
    </Digits>
  )
}

export type NumTone = 'up' | 'down' | 'gold' | 'purple' | 'muted' | 'plain'

interface NumProps extends TextProps {
  tone?: NumTone
  size?: number
  /** "600", "700", "800" and "bold" choose the bold face. */
  weight?: TextStyle['fontWeight']
  /** Stays on one line and gets smaller before any digit is cut off. */
  fits?: boolean
}

export function Num({
  children,
  tone = 'plain',
  size = 14,
  weight = '600',
  fits = false,
  style,
  numberOfLines = fits ? 1 : undefined,
}: NumProps) {
  const face = ['600', '700', '800', 'bold'].includes(String(weight)) ? type.monoBold : type.mono
  return (
    <Digits
      numberOfLines={numberOfLines}
      fits={fits}
      style={[font.mono, { color: numColors[tone], fontFamily: face, fontSize: size }, style]}
    >
      {children}
    </Digits>
  )
}
const numColors: Record<NumTone, string> = {
  up: colors.green,
  down: colors.red,
  gold: colors.gold,
  purple: colors.purple,
  muted: colors.textSecondary,
  plain: colors.text,
}

export type PillTone = NumTone | 'blue'

interface PillProps {
  text: string
  tone?: PillTone
  style?: StyleProp<ViewStyle>
}

export function Pill({ text, tone = 'plain', style }: PillProps) {
  const { ground, ink } = pillColors[tone]
  return (
    <View style={[styles.pill, { backgroundColor: ground }, style]}>
      <Text tight style={[font.mono, styles.pillText, { color: ink }]}>
        {text}
      </Text>
    </View>
  )
}
const plainPill = { ground: colors.muted, ink: colors.textSecondary }
const pillColors: Record<PillTone, { ground: string; ink: string }> = {
  up: { ground: onCard(colors.greenMuted), ink: colors.green },
  down: { ground: onCard(colors.redMuted), ink: colors.red },
  gold: { ground: onCard(colors.goldMuted), ink: colors.gold },
  purple: { ground: onCard('rgba(168, 85, 247, 0.16)'), ink: colors.purple },
  blue: { ground: onCard('rgba(99, 102, 241, 0.08)'), ink: colors.blue },
  muted: plainPill,
  plain: plainPill,
}

interface InfoDotProps {
  onPress: () => void
  color?: string
  /** What it explains, for screen readers. */
  label?: string
}

export function InfoDot({ onPress, color = colors.textMuted, label }: InfoDotProps) {
  const { t } = useTranslation()
  return (
    <Pressable
      role="button"
      aria-label={label ?? t('common.learnMore')}
      hitSlop={10}
      onPress={onPress}
      style={fades(styles.infoDot)}
    >
      <IconInfo size={14} color={color} />
    </Pressable>
  )
}

const styles = StyleSheet.create({
  title: { color: colors.text, fontSize: 17, fontFamily: type.display, letterSpacing: 0.2 },
  label: { color: colors.textSecondary, fontSize: 12, letterSpacing: 0.3 },
  body: { color: colors.text, fontSize: 14 },
  pill: { alignSelf: 'flex-start', paddingHorizontal: 8, paddingVertical: 3, borderRadius: radius.sm },
  pillText: { fontSize: 11, fontFamily: type.monoBold },
  infoDot: { marginHorizontal: 2 },
})
