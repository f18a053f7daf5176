import type { ReactNode } from 'react'
import { I18nManager, StyleSheet, View, type StyleProp, type TextStyle, type ViewProps } from 'react-native'
import { secureStore } from './secureStore'

const STORED = 'phone.rightToLeft'
const isRTL = secureStore.readNow(STORED) === 'true'

// In a browser `I18nManager` does nothing. This imitates the phone's: `forceRTL` takes effect at the next start, and
// then left and right change places in every style. It has to run before any style is made.
Object.assign(I18nManager, {
  isRTL,
  getConstants: () => ({ isRTL }),
  forceRTL: (wish: boolean) => secureStore.writeNow(STORED, String(wish)),
})

type Style = Record<string, unknown>

const mirroredName = (name: string): string =>
  name
    .replace(/^left$/, 'start')
    .replace(/^right$/, 'end')
    .replace('Left', 'Start')
    .replace('Right', 'End')
const mirroredAlign: Style = { left: 'start', right: 'end' }

/** `match-parent` has no prefix in Firefox, and needs one in some other browsers. */
const matchParent = CSS.supports('text-align', 'match-parent') ? 'match-parent' : '-webkit-match-parent'

function mirrored(style: Style): Style {
  // The base style of every text. In a mirrored app Latin texts, too, begin at the right.
  if (style.textAlign === 'start') return { ...style, textAlign: matchParent }
  const named = Object.fromEntries(Object.entries(style).map(([name, value]) => [mirroredName(name), value]))
  return { ...named, textAlign: mirroredAlign[String(style.textAlign)] ?? style.textAlign }
}

if (isRTL) {
  document.documentElement.dir = 'rtl'
  // A browser centers what stands in a button, and `match-parent` would take that over.
  const textContent = 'input, textarea { text-align: right } button { text-align: start }'
  document.head.append(Object.assign(document.createElement('style'), { textContent }))
}

/**
 * react-native-web gives a pointer as cursor to what can be pressed. That can't be selected: as soon as a moving mouse
 * selects a letter, react-native-web gives up the press.
 */
const pressable = (style: Style): Style =>
  style.cursor === 'pointer' ? { ...style, userSelect: 'none' } : style

const { create } = StyleSheet as unknown as { create: (styles: Record<string, Style>) => object }
Object.assign(StyleSheet, {
  create: (styles: Record<string, Style>) =>
    create(
      Object.fromEntries(
        Object.entries(styles).map(([name, style]) => [name, pressable(isRTL ? mirrored(style) : style)]),
      ),
    ),
})

/** react-native-web mirrors styles by this prop, not by the direction of the page. */
const directed = (dir: 'ltr' | 'rtl') => ({ dir }) as object

export const ReadingDirection = ({ children }: { children: ReactNode }) => (
  <View {...(isRTL && directed('rtl'))} style={fill}>
    {children}
  </View>
)
const fill = { flex: 1 }

export const LeftToRight = (view: ViewProps) => <View {...view} {...(isRTL && directed('ltr'))} />

/** A browser reads texts without letters from the left anyway. */
export const digitsFromLeft = (style: StyleProp<TextStyle>): StyleProp<TextStyle> => style

/** A browser counts a mirrored row's offset from its right end, into the negative. */
export const leftmostOffset = (hiddenWidth: number): number => (isRTL ? -hiddenWidth : 0)
