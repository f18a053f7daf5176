import type { TFunction } from '#/core/texts/i18n'

export interface GiftCardStyle {
  id: string
  name: string
  /** Colours from the upper left to the lower right. */
  gradient: readonly [string, string]
  emoji: string
  ink: string
}

/** The designs in the order in which they are offered. */
export const GIFT_CARD_STYLES = [
  { id: 'birthday', name: 'Birthday', gradient: ['#ec4899', '#f97316'], emoji: '🎂', ink: '#ffffff' },
  { id: 'thankyou', name: 'Thank You', gradient: ['#10b981', '#06b6d4'], emoji: '💚', ink: '#ffffff' },
  { id: 'holiday', name: 'Holiday', gradient: ['#dc2626', '#f59e0b'], emoji: '🎄', ink: '#ffffff' },
  { id: 'congrats', name: 'Congrats', gradient: ['#7c3aed', '#3b82f6'], emoji: '🎉', ink: '#ffffff' },
  { id: 'lucky', name: 'Lucky', gradient: ['#f59e0b', '#fde047'], emoji: '🧧', ink: '#7f1d1d' },
  { id: 'custom', name: 'Custom', gradient: ['#475569', '#94a3b8'], emoji: '✨', ink: '#ffffff' },
] as const satisfies readonly GiftCardStyle[]
export type StyleId = (typeof GIFT_CARD_STYLES)[number]['id']

/** Cards made elsewhere may have a design that this app doesn't know. */
export const styleOf = (id: string, otherwise: StyleId): GiftCardStyle =>
  GIFT_CARD_STYLES.find((style) => style.id === id) ??
  GIFT_CARD_STYLES.find((style) => style.id === otherwise)!

export const styleName = ({ id, name }: GiftCardStyle, t: TFunction): string =>
  t(`giftCards.styles.${id}`, name)
