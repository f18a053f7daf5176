/*
 * Puts the profile page together: header, verification card, contacts and security overview from
 * the user record, then shortcut tiles, the menu and logging out. The first group reads one
 * `Profile` derived from the session's user and sits inside `WithUser`. The rest needs no user
 * record and is drawn beside it. Rows and tiles navigate on press, and logging out asks for
 * confirmation first.
 */
import { router } from 'expo-router'
import { StyleSheet, View } from 'react-native'
import { useQuestion } from '#/core/actions/useQuestion'
import { useTask } from '#/core/actions/useTask'
import { IconCandles, IconDeposit, IconTrade, IconUser, IconWithdraw } from '#/core/icons/icons'
import { useSession } from '#/core/session/session'
import { WithUser } from '#/core/session/WithUser'
import { useTranslation, type TextKey } from '#/core/texts/i18n'
import { spacing, themeMode } from '#/core/theme/theme'
import { Card } from '#/core/ui/layout'
import { MenuRow, SettingsGroup, SettingsRow } from '#/core/ui/SettingsRow'
import { TextLink } from '#/core/ui/TextLink'
import { AccountPage } from '#/features/account/AccountPage'
import { ActionTiles, type ActionTile } from '#/features/account/ActionTiles'
import { themeNames } from '#/features/account/themeNames'
import { KycCard } from './KycCard'
import { ProfileHeader } from './ProfileHeader'
import { profileMenu } from './profileMenu'
import { readProfile, type Profile } from './profileRules'

/**
 * `readsUser={false}` goes with the `WithUser` inside: the wait for the user is limited to the
 * part that needs it, and the page around it is shown at once.
 */
export function ProfileScreen() {
  const { t } = useTranslation()
  return (
    <AccountPage
      title={t('account.profile.tabs.profile')}
      signedOut={t('account.profile.loginTitle')}
      signedOutMessage={t('account.profile.loginSubtitle')}
      readsUser={false}
    >
      <WithUser>
        <ProfileContent />
      </WithUser>
      {/* Outside `WithUser`, since logging out must not wait for the user record. */}
      <Tiles />
      <Menu />
      <LogOut />
    </AccountPage>
  )
}

function ProfileContent() {
  // The record is read in one place and handed down, so the four parts below show the same state
  // of the user.
  const profile = readProfile(useSession((session) => session.user))
  return (
    <>
      <ProfileHeader profile={profile} />
      <KycCard kyc={profile.kyc} />
      <Contacts profile={profile} />
      <SecurityOverview profile={profile} />
    </>
  )
}

function Contacts({ profile: { email, phone } }: { profile: Profile }) {
  const { t } = useTranslation()
  // An empty value changes both texts: the label ends in the "not set" text and the status offers
  // to bind. With a value, the label ends in that value and the status offers to change it.
  const row = (label: TextKey, value: string) => ({
    label: `${t(label)} · ${value || t('account.profile.notSet')}`,
    status: t(value ? 'account.profile.change' : 'account.profile.bind'),
    icon: IconUser,
  })
  return (
    <SettingsGroup title={t('account.profile.contactInformation')}>
      <MenuRow {...row('account.profile.email', email)} href="/profile/bind-email" />
      <MenuRow {...row('account.profile.phone', phone)} href="/profile/phone" />
    </SettingsGroup>
  )
}

function SecurityOverview({ profile }: { profile: Profile }) {
  const { t } = useTranslation()
  const { tradePin, twoFactor, kyc, badge } = profile
  // Gives a row its status text and tone: 'up' when the protection holds, 'plain' when not. The
  // password row passes a fixed true, while the others pass what the profile says. `as const`
  // keeps the tone a literal type that the row accepts.
  const status = (holds: boolean, label: TextKey) =>
    ({ status: t(label), tone: holds ? 'up' : 'plain' }) as const
  return (
    <SettingsGroup
      title={t('account.profile.securityOverview')}
      action={
        <TextLink title={t('account.profile.manage')} onPress={() => router.push('/profile/security')} />
      }
    >
      <MenuRow
        label={t('account.profile.password')}
        {...status(true, 'account.profile.set')}
        href="/profile/security"
      />
      <MenuRow
        label={t('account.profile.tradePin')}
        {...status(tradePin, tradePin ? 'account.profile.active' : 'account.profile.notSetStatus')}
        href="/profile/payment-password"
      />
      <MenuRow
        label={t('account.profile.twoFa')}
        {...status(twoFactor, twoFactor ? 'account.profile.enabled' : 'account.profile.disabled')}
        href="/profile/twofa"
      />
      <MenuRow label={t('account.profile.kyc')} {...status(kyc.verified, badge.label)} href="/profile/kyc" />
    </SettingsGroup>
  )
}

/**
 * Defined once outside the components, so the labels are translation keys and not finished texts;
 * `t` exists only while rendering.
 */
const tiles: ActionTile[] = [
  { label: 'account.profile.deposit', icon: IconDeposit, open: () => router.push('/wallet/deposit') },
  { label: 'account.profile.withdraw', icon: IconWithdraw, open: () => router.push('/wallet/withdraw') },
  { label: 'account.profile.trade', icon: IconTrade, open: () => router.push('/trade') },
  { label: 'account.profile.tabs.dashboard', icon: IconCandles, open: () => router.push('/dashboard') },
]

const Tiles = () => (
  <Card style={styles.tiles}>
    <ActionTiles tiles={tiles} />
  </Card>
)

function Menu() {
  const { t, language } = useTranslation()
  // The keys must match the badge names used in `profileMenu`. A language of 'en' shows as 'EN'.
  const badges = {
    language: language.toUpperCase(),
    theme: t(themeNames[themeMode]),
  }
  // Titles and labels serve as React keys, so a title must be unique in the menu and a label
  // within its group. A row without a badge gets an undefined status.
  return profileMenu.map(({ title, rows }) => (
    <SettingsGroup key={title} title={t(title)}>
      {rows.map(({ label, icon, href, badge }) => (
        <MenuRow key={label} icon={icon} label={t(label)} status={badge && badges[badge]} href={href} />
      ))}
    </SettingsGroup>
  ))
}

function LogOut() {
  const { t } = useTranslation()
  const ask = useQuestion()
  const { busy, run } = useTask()
  const logout = useSession((session) => session.logout)
  // Home is opened after the logout has finished. If `logout` rejects, the navigation is skipped
  // and the user stays on this page.
  const leave = async () => {
    await logout()
    router.push('/')
  }
  const confirmLogout = () =>
    ask({
      title: t('common.logout'),
      message: t('account.profile.logoutConfirm'),
      confirm: t('common.logout'),
      danger: true,
      // Running through the task sets `busy` for as long as `leave` takes; `void` marks the
      // promise as deliberately not awaited.
      onConfirm: () => void run(leave),
    })
  // While busy the row has no press handler, so a second logout cannot be started during the wait,
  // and the status shows '…' in the meantime.
  return (
    <View aria-busy={busy}>
      <SettingsGroup>
        {/* Logging out takes some seconds without a connection. */}
        <SettingsRow
          danger
          icon={IconUser}
          label={t('common.logout')}
          status={busy ? '…' : undefined}
          onPress={busy ? undefined : confirmLogout}
        />
      </SettingsGroup>
    </View>
  )
}

const styles = StyleSheet.create({
  tiles: { paddingHorizontal: spacing.sm, paddingVertical: spacing.md },
})
