import Constants from 'expo-constants'
import { router, Stack } from 'expo-router'
import { Children, useEffect, useState, type ComponentType, type ReactNode } from 'react'
import { Pressable, ScrollView, StyleSheet, View } from 'react-native'
import { apiGet } from '#/core/api/client'
import { APP_VERSION, BRAND } from '#/core/api/config'
import { IconBell, IconChevronRight, IconShield, IconUser, IconUsers } from '#/core/icons/icons'
import { requestOrOpenNotificationSettings } from '#/core/session/push'
import { useSignedIn } from '#/core/session/session'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing } from '#/core/theme/theme'
import { Divider } from '#/core/ui/layout'
import { Screen } from '#/core/ui/Screen'
import { Body, Label, Pill } from '#/core/ui/text'

/** What the server has switched on; until it says so, off. */
function useSwitchedOn(path: string, { skipAuth = false } = {}): boolean {
  const [on, setOn] = useState(false)
  useEffect(() => {
    let open = true
    apiGet<unknown>(path, { skipAuth })
      .then((answer) => open && setOn(!!answer))
      .catch(() => {})
    return () => {
      open = false
    }
  }, [path, skipAuth])
  return on
}

export function MoreScreen() {
  const { t } = useTranslation()
  const signedOut = !useSignedIn()
  const priceAlerts = useSwitchedOn('/uc/price-alert/enabled')
  const reserves = useSwitchedOn('/uc/por/enabled', { skipAuth: true })

  const page = (key: string, label: string) => (
    <MenuRow
      label={label}
      onPress={() => router.push({ pathname: '/cms/[key]', params: { key, title: label } })}
    />
  )
  return (
    <Screen edges={['bottom']}>
      <Stack.Screen options={{ title: t('home.default.more', 'More') }} />
      <ScrollView contentContainerStyle={styles.content}>
        {(priceAlerts || reserves) && (
          <Section icon={IconBell} title={t('more.section.tools', 'Tools')}>
            {priceAlerts && (
              <MenuRow
                label={t('priceAlerts.title', 'Price alerts')}
                onPress={() => router.push('/price-alerts')}
              />
            )}
            {reserves && (
              <MenuRow
                label={t('por.title', 'Proof of Reserves')}
                onPress={() => router.push('/proof-of-reserves')}
              />
            )}
          </Section>
        )}
        <Section icon={IconShield} title={t('misc.announcements.categories.legal', 'Legal')}>
          {page('terms', t('content.legal.termsTitle', 'Terms of Service'))}
          {page('privacy', t('nav.footer.privacyPolicy', 'Privacy Policy'))}
          {page('risk-disclosure', t('nav.footer.riskDisclosure', 'Risk Disclosure'))}
          {page('cookie-policy', t('nav.footer.cookiePolicy', 'Cookie Policy'))}
          {page('p2p_terms', t('more.legal.p2p', 'P2P Terms'))}
        </Section>
        <Section icon={IconUsers} title={t('home.default.pageFooter.company', 'Company')}>
          {page('about', t('nav.footer.about', 'About'))}
          {page('security', t('more.company.securityOverview', 'Security Overview'))}
          <MenuRow
            label={t('home.default.pageFooter.links.compliance', 'Compliance')}
            onPress={() => router.push('/compliance')}
          />
          {page('fees', t('nav.footer.fees', 'Fees'))}
          {page('status', t('common.status', 'Status'))}
        </Section>
        {signedOut && (
          <Section icon={IconBell} title={t('nav.footer.support', 'Support')}>
            <MenuRow label={t('account.help.title', 'Help Center')} onPress={() => router.push('/help')} />
            <MenuRow
              label={t('misc.announcements.title', 'Announcements')}
              onPress={() => router.push('/announcements')}
            />
          </Section>
        )}
        <Section icon={IconUser} title={t('more.section.app', 'App')}>
          {signedOut && (
            <MenuRow
              label={t('account.profile.language', 'Language')}
              onPress={() => router.push('/profile/language')}
            />
          )}
          <MenuRow
            label={t('account.notifications.turnOn', 'Turn on notifications')}
            onPress={() => void requestOrOpenNotificationSettings()}
          />
          <MenuRow
            label={t('more.app.version', 'Version')}
            badge={`${BRAND} ${Constants.expoConfig?.version ?? APP_VERSION}`}
          />
        </Section>
      </ScrollView>
    </Screen>
  )
}

interface SectionProps {
  icon: ComponentType<{ size?: number; color?: string }>
  title: string
  children: ReactNode
}

function Section({ icon: Icon, title, children }: SectionProps) {
  const rows = Children.toArray(children)
  return (
    <View style={styles.section}>
      <View style={styles.sectionHead}>
        <Icon size={16} color={colors.textSecondary} />
        <Label style={styles.sectionTitle}>{title}</Label>
      </View>
      <View style={styles.box}>
        {rows.map((row, index) => (
          <View key={index}>
            {index > 0 && <Divider />}
            {row}
          </View>
        ))}
      </View>
    </View>
  )
}

/** Without something to do it only tells. */
function MenuRow({ label, badge, onPress }: { label: string; badge?: string; onPress?: () => void }) {
  const content = (
    <>
      <Body style={styles.label}>{label}</Body>
      {badge && <Pill text={badge} />}
      {onPress && <IconChevronRight />}
    </>
  )
  if (!onPress) return <View style={styles.row}>{content}</View>
  return (
    <Pressable
      role="button"
      onPress={onPress}
      style={({ pressed }) => [styles.row, pressed && { backgroundColor: colors.hover }]}
    >
      {content}
    </Pressable>
  )
}

const styles = StyleSheet.create({
  content: { padding: spacing.lg, paddingBottom: 40, gap: spacing.xl },
  section: { gap: spacing.sm },
  sectionHead: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.sm,
    paddingHorizontal: spacing.xs,
  },
  sectionTitle: { textTransform: 'uppercase', letterSpacing: 0.6 },
  box: {
    overflow: 'hidden',
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: radius.lg,
    backgroundColor: colors.card,
  },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    paddingHorizontal: spacing.lg,
    paddingVertical: 14,
  },
  label: { flex: 1, fontWeight: '600' },
})
