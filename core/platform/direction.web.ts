import { createElement, type ReactNode } from 'react'
import { I18nManager, StyleSheet, View } from 'react-native'

const STORED = 'phone.rightToLeft'
const isRTL = localStorage.getItem(STORED) === 'true'

// In a browser every app reads from the left. This one does as the phone does: what it wishes for holds from its next
// start on, and then left and right change places in every style. It has to run before any style is made.
Object.assign(I18nManager, {
  isRTL,
  getConstants: () => ({ isRTL }),
  forceRTL: (wish: boolean) => localStorage.setItem(STORED, String(wish)),
})

type Style = Record<string, unknown>

const mirroredName = (name: string): string =>
  name
    .replace(/^left$/, 'start')
    .replace(/^right$/, 'end')
    .replace('Left', 'Start')
    .replace('Right', 'End')
// Latin texts, too, begin at the right.
const mirroredAlign: Style = { start: 'right', left: 'right', right: 'left', end: 'left' }

function mirrored(style: Style): Style {
  const named = Object.fromEntries(Object.entries(style).map(([name, value]) => [mirroredName(name), value]))
  const textAlign = mirroredAlign[String(style.textAlign)]
  return textAlign ? { ...named, textAlign } : named
}

if (isRTL) {
  document.documentElement.dir = 'rtl'
  const { create } = StyleSheet as unknown as { create: (styles: Record<string, Style>) => object }
  Object.assign(StyleSheet, {
    create: (styles: Record<string, Style>) =>
      create(Object.fromEntries(Object.entries(styles).map(([name, style]) => [name, mirrored(style)]))),
  })
}

export const ReadingDirection = ({ children }: { children: ReactNode }) =>
  createElement(View, { dir: isRTL ? 'rtl' : undefined, style: { flex: 1 } } as object, children)
