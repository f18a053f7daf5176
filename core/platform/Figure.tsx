import type { ReactNode } from 'react'
import { Text, type TextStyle } from 'react-native'

interface FigureProps {
  children: ReactNode
  style: TextStyle | (TextStyle | undefined)[]
  /** How far it grows with the system's text size. */
  maxFontSizeMultiplier?: number
  /** Shrinks to its line instead of being cut off. */
  fits?: boolean
  /** Goes on in the line of the figure around it. */
  inline?: boolean
}

/** One line of text that changes all the time, in rows of which there are many. */
export const Figure = ({ fits = false, inline = false, ...props }: FigureProps) =>
  inline ? (
    <Text {...props} />
  ) : (
    <Text
      numberOfLines={1}
      // Rows of figures have a fixed height.
      maxFontSizeMultiplier={1.2}
      adjustsFontSizeToFit={fits}
      minimumFontScale={0.8}
      {...props}
    />
  )
