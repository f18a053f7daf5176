import { Fragment } from 'react'
import { I18nManager, StyleSheet, View, type StyleProp, type TextStyle, type ViewProps } from 'react-native'

/** Stands around the whole app. On a phone it does nothing: `I18nManager` mirrors the layout by itself. */
export const ReadingDirection = Fragment

const leftToRight = { direction: 'ltr' } as const
/** For what runs from the left in every language: order books, keypads. */
export const LeftToRight = ({ style, ...view }: ViewProps) => <View {...view} style={[leftToRight, style]} />

/** React Native mirrors no `textAlign` inside `leftToRight`, so `digitsFromLeft` does. */
const otherSide: Record<string, 'left' | 'right'> = { auto: 'right', left: 'right', right: 'left' }
/**
 * For texts that people type or copy, which must hold no invisible direction marks. In a mirrored layout the phone
 * would turn "4401 7782" round, since a text without letters follows the layout. Arabic and Hebrew words still read
 * from the right.
 */
export function digitsFromLeft(style: StyleProp<TextStyle>): StyleProp<TextStyle> {
  if (!I18nManager.isRTL) return style
  const { textAlign = 'auto' } = StyleSheet.flatten(style) ?? {}
  return [style, leftToRight, { textAlign: otherSide[textAlign] ?? textAlign }]
}

/** The scroll offset at which a horizontal row shows its left end. Android counts from there in every language. */
export const leftmostOffset = (_hiddenWidth: number): number => 0
