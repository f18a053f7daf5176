import type { TextStyle, ViewStyle } from 'react-native'
import { unstable_createElement } from 'react-native-web'

type Style = ViewStyle | TextStyle
interface Look {
  className?: string
  style?: object
}

/**
 * Turns styles laid over `base` into what an element of the browser takes. Working that out costs more than drawing the
 * element, so it is done once for each style.
 */
export function looksOver(base: object): (style: Style | (Style | undefined)[]) => Look {
  const known = new WeakMap<Style, Look>()
  const workOut = (style: unknown): Look => {
    const { className, style: inline } = unstable_createElement('div', { style: [base, style] }).props as Look
    return { className, style: inline }
  }
  return (style) => {
    const only = Array.isArray(style) ? onlyOne(style) : style
    if (!only) return workOut(style)
    let look = known.get(only)
    if (!look) known.set(only, (look = workOut(only)))
    return look
  }
}

/** The style of a list in which the others are left out. */
function onlyOne(styles: (Style | undefined)[]): Style | undefined {
  const [first, second] = styles.filter((style) => style !== undefined)
  return second ? undefined : first
}
