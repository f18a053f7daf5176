/*
 * Shows a secret as dots until the eye button is pressed, and copies the real value whether it is
 * shown or not. Whether it is shown is known only to this component, so a newly mounted one starts
 * hidden.
 */
import { useState } from 'react'
import { Pressable, StyleSheet } from 'react-native'
import { IconCopy, IconEye } from '#/core/icons/icons'
import { pressedState } from '#/core/inputs/ToggleButton'
import { useTranslation } from '#/core/texts/i18n'
import { colors, font, spacing, type } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Row } from '#/core/ui/layout'
import { Text } from '#/core/ui/text'
import { useCopied } from '#/core/ui/useCopied'

/** A card's key, hidden from whoever looks over the shoulder: it is as good as the money. */
export function MaskedSecret({ secret, size = 'sm' }: { secret: string; size?: 'sm' | 'lg' }) {
  const { t } = useTranslation()
  const [shown, setShown] = useState(false)
  const { copied, copy } = useCopied(1500)
  const large = size === 'lg'
  // There is one dot for each character, and 12 for an empty secret, so the row never collapses.
  // While hidden, the text is announced as an image with a label; once shown, `!shown && …`
  // spreads false, which adds no props, and the secret itself is read.
  return (
    <Row style={styles.row}>
      <Text
        // Screen readers would read out the dots.
        {...(!shown && { role: 'img', 'aria-label': t('giftCards.myCards.secretKey') })}
        tight
        numberOfLines={1}
        fits
        style={[font.mono, styles.key, large && styles.largeKey]}
      >
        {shown ? secret : '•'.repeat(secret.length || 12)}
      </Text>
      <Pressable
        role="button"
        aria-label={t('giftCards.myCards.revealSecret')}
        {...pressedState(shown)}
        onPress={() => setShown(!shown)}
        style={fades(styles.button)}
      >
        <IconEye off={!shown} color={shown ? colors.gold : colors.textSecondary} />
      </Pressable>
      <Pressable
        role="button"
        aria-label={t('common.copy')}
        onPress={() => copy(secret, { sensitive: true })}
        style={fades(styles.button)}
      >
        <IconCopy size={20} color={copied ? colors.green : colors.textSecondary} />
      </Pressable>
    </Row>
  )
}

/**
 * `minWidth: 0` with `flex: 1` lets the key give way, so that a long one does not push the buttons
 * out of the row.
 */
const styles = StyleSheet.create({
  row: { gap: spacing.xs },
  key: {
    flex: 1,
    minWidth: 0,
    color: colors.gold,
    fontFamily: type.monoBold,
    fontSize: 15,
    letterSpacing: 1,
  },
  largeKey: { textAlign: 'center', fontSize: 20, letterSpacing: 3 },
  button: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
})
