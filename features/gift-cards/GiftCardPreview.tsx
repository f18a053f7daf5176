/*
 * Draws a gift card: a gradient with the kind of card, an emoji and the amount, all taken from the
 * props. It keeps no state and does no arithmetic or number formatting. The small size leaves out
 * the message and the count even when they are given.
 */
import { LinearGradient } from 'expo-linear-gradient'
import { StyleSheet } from 'react-native'
import { useTranslation } from '#/core/texts/i18n'
import { font, radius, spacing, type } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { Text } from '#/core/ui/text'
import type { GiftCardStyle } from './giftCardDesigns'

interface GiftCardPreviewProps {
  design: GiftCardStyle
  coin: string
  /** Shown as it is; "" shows 0. */
  amount: string
  message?: string
  /**
   * From 2 on, a line tells the number of cards. `amount` is passed to that text as it is, not
   * multiplied.
   */
  quantity?: number
  size?: 'normal' | 'small'
}

export function GiftCardPreview(props: GiftCardPreviewProps) {
  const { design, coin, amount, message = '', quantity = 1, size = 'normal' } = props
  const { t } = useTranslation()
  const small = size === 'small'
  // The design brings the text colour that belongs to its gradient. It stands last in each style
  // list, so that no other style overrides it.
  const ink = { color: design.ink }
  return (
    <LinearGradient
      colors={design.gradient}
      start={{ x: 0, y: 0 }}
      end={{ x: 1, y: 1 }}
      style={[styles.card, small && styles.smallCard]}
    >
      <Row between style={styles.top}>
        <Text tight numberOfLines={1} style={[styles.kind, ink]}>
          🎁 {t('giftCards.cryptoGiftCard')}
        </Text>
        <Text aria-hidden tight style={small ? styles.smallEmoji : styles.emoji}>
          {design.emoji}
        </Text>
      </Row>
      <Text numberOfLines={1} fits tight style={[font.mono, styles.amount, small && styles.smallAmount, ink]}>
        {amount || '0'} {coin}
      </Text>
      {!small && message !== '' && (
        <Text numberOfLines={1} style={[styles.message, ink]}>
          “{message}”
        </Text>
      )}
      {!small && quantity > 1 && (
        <Text numberOfLines={1} style={[styles.count, ink]}>
          {t('giftCards.cardsCountFixed', { quantity, amount: amount || '0', coin })}
        </Text>
      )}
    </LinearGradient>
  )
}

/**
 * The small styles are laid over the normal ones and name only what differs: `smallAmount` changes
 * the size and keeps the bold font of `amount`.
 */
const styles = StyleSheet.create({
  card: { minHeight: 150, justifyContent: 'center', gap: 6, padding: spacing.lg, borderRadius: radius.xl },
  smallCard: { minHeight: 92, padding: spacing.md, borderRadius: radius.lg },
  top: { gap: spacing.sm },
  kind: { flexShrink: 1, fontFamily: type.sansBold, fontSize: 11, letterSpacing: 1.2 },
  emoji: { fontSize: 30 },
  smallEmoji: { fontSize: 20 },
  amount: { fontFamily: type.monoBold, fontSize: 30 },
  smallAmount: { fontSize: 20 },
  message: { fontSize: 13, fontStyle: 'italic' },
  count: { fontSize: 12 },
})
