import { Fragment } from 'react'
import { I18nManager, StyleSheet, View, type StyleProp, type TextStyle, type ViewProps } from 'react-native'

/** Around the whole app. A phone needs nothing to lay it out from the right, once `I18nManager` was told to. */
export const ReadingDirection = Fragment

const leftToRight = { direction: 'ltr' } as const
/** For what runs this way in every language: order books, keypads. */
export const LeftToRight = ({ style, ...view }: ViewProps) => <View {...view} style={[leftToRight, style]} />

const otherSide: Record<string, 'left' | 'right'> = { auto: 'right', left: 'right', right: 'left' }
/**
 * For texts that people type or select, which can hold no signs of reading order. Where lines begin at the right, the
 * phone would turn "4401 7782" round: without any letter it goes by the side where the layout begins. Arabic and Hebrew
 * words are read from the right all the same.
 */
export function digitsFromLeft(style: StyleProp<TextStyle>): StyleProp<TextStyle> {
  if (!I18nManager.isRTL) return style
  const { textAlign = 'auto' } = StyleSheet.flatten(style) ?? {}
  return [style, leftToRight, { textAlign: otherSide[textAlign] ?? textAlign }]
}

/** The offset of a row that scrolls sideways when it shows its left end. Android counts from there in every language. */
export const leftmostOffset = (_hiddenWidth: number): number => 0
