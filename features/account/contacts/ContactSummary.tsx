/*
 * Sums up which contacts are bound, in one card each for email and phone, with buttons that lead
 * to the pages for changing them. It keeps no state and sends nothing: both texts come from the
 * caller, and an empty one means not bound. The phone is masked before it reaches its card,
 * whereas the email is shown in full.
 */
import { router } from 'expo-router'
import type { ComponentType } from 'react'
import { StyleSheet, View } from 'react-native'
import { IconChat, IconCheckCircle, IconUser, type IconProps } from '#/core/icons/icons'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Card, Row } from '#/core/ui/layout'
import { Body, Label } from '#/core/ui/text'
import { maskPhone } from './contactRules'

/** How the exchange can reach the user. */
export function ContactSummary({ email, phone }: { email: string; phone: string }) {
  // The two buttons differ: a bound email leads to support, and an unbound one has no button here.
  // The phone button is there in both cases and changes only its title, as the same page binds and
  // replaces a number. When alone, it fills the row, because `half` is a flexible share and not a
  // fixed width.
  const { t } = useTranslation()
  return (
    <View style={styles.summary}>
      <Label style={styles.intro}>{t('account.bindEmail.headerDesc')}</Label>
      <View style={styles.pair}>
        <ContactStatusCard label={t('account.bindEmail.email')} value={email} icon={IconChat} />
        <ContactStatusCard label={t('account.bindEmail.phone')} value={maskPhone(phone)} icon={IconUser} />
      </View>
      <View style={styles.pair}>
        {email !== '' && (
          <Button
            size="sm"
            variant="outline"
            title={t('account.bindEmail.changeEmail')}
            onPress={() => router.push('/support')}
            style={styles.half}
          />
        )}
        <Button
          size="sm"
          variant="outline"
          title={t(phone ? 'account.bindEmail.changePhone' : 'account.bindEmail.bindPhone')}
          onPress={() => router.push('/profile/phone')}
          style={styles.half}
        />
      </View>
    </View>
  )
}

/**
 * The card knows nothing of emails or phones; what sets the two apart is passed in.
 */
interface ContactStatusCardProps {
  label: string
  /** Empty while nothing is bound. */
  value: string
  /**
   * The component itself, not a finished element, so that the card decides on size and colour.
   */
  icon: ComponentType<IconProps>
}

/**
 * `value` alone decides the style, the text and the "verified" row. Masking keeps this working:
 * `maskPhone` turns "12345678901" into "123****8901" but leaves an empty text empty, so an unbound
 * phone still reads as not bound. The prop is renamed to `Icon` because JSX takes a lower-case
 * name for a built-in element.
 */
function ContactStatusCard({ label, value, icon: Icon }: ContactStatusCardProps) {
  const { t } = useTranslation()
  return (
    <Card style={styles.status}>
      <Row style={styles.caption}>
        <Icon size={16} color={colors.textSecondary} />
        <Label style={styles.label}>{label}</Label>
      </Row>
      <Body style={value ? styles.value : styles.nothing} numberOfLines={1}>
        {value || t('account.bindEmail.notBound')}
      </Body>
      {value !== '' && (
        <Row style={styles.caption}>
          <IconCheckCircle size={14} color={colors.green} />
          <Label style={styles.verified}>{t('account.bindEmail.verified')}</Label>
        </Row>
      )}
    </Card>
  )
}

const styles = StyleSheet.create({
  summary: { gap: spacing.md },
  intro: { fontSize: 13, letterSpacing: 0 },
  pair: { flexDirection: 'row', gap: spacing.md },
  half: { flex: 1, paddingHorizontal: spacing.sm },
  status: { flex: 1, minWidth: 0, gap: spacing.sm, padding: spacing.md },
  caption: { gap: 6 },
  label: { flex: 1, textTransform: 'uppercase', letterSpacing: 0.6 },
  value: { fontFamily: type.sansBold },
  nothing: { color: colors.textMuted },
  verified: { color: colors.green },
})
