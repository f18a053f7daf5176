/*
 * Shows a secret key in full, with a button that copies it. One flag from `useCopied` drives both
 * signs of success, the green icon and the line below the key. The card takes the key as a prop
 * and keeps no state of its own for it.
 */
import { Pressable, StyleSheet, View } from 'react-native'
import { IconCopy } from '#/core/icons/icons'
import { useTranslation } from '#/core/texts/i18n'
import { colors, font, radius, spacing, type } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Row } from '#/core/ui/layout'
import { Label, Text } from '#/core/ui/text'
import { useCopied } from '#/core/ui/useCopied'

/** The authenticator's key. Whoever has it can make the codes, so Android's clipboard preview must not show it. */
export function SecretCard({ secret, heading }: { secret: string; heading: string }) {
  const { t } = useTranslation()
  const { copied, copy } = useCopied(1500)
  // The button holds only an icon, so its label joins the word for copying with the heading and
  // tells a screen reader what will be copied.
  return (
    <View style={styles.card}>
      <Label>{heading}</Label>
      <Row style={styles.line}>
        <Text style={styles.secret}>{secret}</Text>
        <Pressable
          role="button"
          aria-label={`${t('common.copy')}: ${heading}`}
          onPress={() => copy(secret, { sensitive: true })}
          style={fades(styles.copy)}
        >
          <IconCopy color={copied ? colors.green : colors.textSecondary} />
        </Pressable>
      </Row>
      {copied && <Label style={styles.copied}>{t('common.copied')}</Label>}
    </View>
  )
}

/**
 * In `copy`, the margins of -12 above and below take 24 from the height of 44, so the button
 * counts for only 20 in the row.
 */
const styles = StyleSheet.create({
  card: { gap: 6, padding: spacing.md, borderRadius: radius.md, backgroundColor: colors.surface },
  line: { gap: spacing.sm },
  secret: {
    ...font.mono,
    flex: 1,
    minWidth: 0,
    color: colors.green,
    fontFamily: type.monoBold,
    fontSize: 15,
    letterSpacing: 1,
  },
  // High enough for a finger, without making the key's line higher.
  copy: {
    width: 44,
    height: 44,
    marginVertical: -12,
    marginEnd: -spacing.sm,
    alignItems: 'center',
    justifyContent: 'center',
  },
  copied: { color: colors.green },
})
