import { Fragment } from 'react'
import { View, type ViewProps } from 'react-native'

/** Around the whole app. A phone needs nothing to lay it out from the right, once `I18nManager` was told to. */
export const ReadingDirection = Fragment

const leftToRight = { direction: 'ltr' } as const
/** For what runs this way in every language: order books, keypads, phone numbers. */
export const LeftToRight = ({ style, ...view }: ViewProps) => <View {...view} style={[leftToRight, style]} />

/** The offset of a row that scrolls sideways when it shows its left end. Android counts from there in every language. */
export const leftmostOffset = (_hiddenWidth: number): number => 0
