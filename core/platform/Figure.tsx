import { Text, type TextStyle } from 'react-native'

interface FigureProps {
  children: string
  style: TextStyle | (TextStyle | undefined)[]
  /** How far it grows with the system's text size. */
  maxFontSizeMultiplier?: number
  /** Shrinks to its line instead of being cut off. */
  fits?: boolean
}

/** One line of text that changes all the time, in rows of which there are many. */
export const Figure = ({ fits = false, ...props }: FigureProps) => (
  <Text numberOfLines={1} adjustsFontSizeToFit={fits} minimumFontScale={0.8} {...props} />
)
