/*
 * Builds the More page out of grouped menu rows, most of which lead to other routes. Two server
 * switches decide about the tools, and the session decides about the rows for guests. Both are
 * read through hooks, so the page changes in place when an answer arrives or the user signs in.
 * Nothing is stored here.
 */
import { useQuery } from '@tanstack/react-query'
import { Stack } from 'expo-router'
import { ScrollView, StyleSheet } from 'react-native'
import { APP_VERSION, BRAND } from '#/core/api/config'
import { IconBell, IconShield, IconUser, IconUsers } from '#/core/icons/icons'
import { requestOrOpenNotificationSettings } from '#/core/session/push'
import { useSignedIn } from '#/core/session/session'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Screen } from '#/core/ui/Screen'
import { MenuRow, SettingsGroup, SettingsRow } from '#/core/ui/SettingsRow'
import { alertsEnabledQuery } from '#/features/markets/alerts/alertQueries'
import { reservesEnabledQuery } from '#/features/reserves/reserveQueries'

export function MoreScreen() {
  const { t } = useTranslation()
  // Guests get the support group and the language row; for a signed-in user both disappear.
  const signedOut = !useSignedIn()
  // While the query loads, or when it has failed without earlier data, data is undefined.
  // Comparing with true keeps the row hidden until the server has clearly said yes.
  const priceAlerts = useQuery(alertsEnabledQuery).data === true
  const reserves = useQuery(reservesEnabledQuery).data === true

  // Makes a row for a text page that is addressed by its key. The label travels along as the
  // title: page('fees', 'Fees') opens /cms/[key] with key 'fees' and title 'Fees'. The keys are
  // fixed identifiers and must not be translated, unlike the labels.
  const page = (key: string, label: string) => (
    <MenuRow label={label} href={{ pathname: '/cms/[key]', params: { key, title: label } }} />
  )
  // The tools group depends on either switch, so that its heading never stands without a row. The
  // version row has no onPress and only shows its status.
  return (
    <Screen edges={['bottom']}>
      <Stack.Screen options={{ title: t('home.default.more') }} />
      <ScrollView contentContainerStyle={styles.content}>
        {(priceAlerts || reserves) && (
          <SettingsGroup icon={IconBell} title={t('more.section.tools')}>
            {priceAlerts && <MenuRow label={t('priceAlerts.title')} href="/price-alerts" />}
            {reserves && <MenuRow label={t('por.title')} href="/proof-of-reserves" />}
          </SettingsGroup>
        )}
        <SettingsGroup icon={IconShield} title={t('misc.announcements.categories.legal')}>
          {page('terms', t('content.legal.termsTitle'))}
          {page('privacy', t('nav.footer.privacyPolicy'))}
          {page('risk-disclosure', t('nav.footer.riskDisclosure'))}
          {page('cookie-policy', t('nav.footer.cookiePolicy'))}
          {page('p2p_terms', t('more.legal.p2p'))}
        </SettingsGroup>
        <SettingsGroup icon={IconUsers} title={t('home.default.pageFooter.company')}>
          {page('about', t('nav.footer.about'))}
          {page('security', t('more.company.securityOverview'))}
          <MenuRow label={t('home.default.pageFooter.links.compliance')} href="/compliance" />
          {page('fees', t('nav.footer.fees'))}
          {page('status', t('common.status'))}
        </SettingsGroup>
        {signedOut && (
          <SettingsGroup icon={IconBell} title={t('nav.footer.support')}>
            <MenuRow label={t('account.help.title')} href="/help" />
            <MenuRow label={t('misc.announcements.title')} href="/announcements" />
          </SettingsGroup>
        )}
        <SettingsGroup icon={IconUser} title={t('more.section.app')}>
          {signedOut && <MenuRow label={t('account.profile.language')} href="/profile/language" />}
          <SettingsRow
            label={t('account.notifications.turnOn')}
            onPress={() => void requestOrOpenNotificationSettings()}
          />
          <SettingsRow label={t('more.app.version')} status={`${BRAND} ${APP_VERSION}`} />
        </SettingsGroup>
      </ScrollView>
    </Screen>
  )
}

/**
 * The more specific paddingBottom wins over padding at the lower edge, and the other three sides
 * keep spacing.lg.
 */
const styles = StyleSheet.create({
  content: { padding: spacing.lg, paddingBottom: 40, gap: spacing.xl },
})
