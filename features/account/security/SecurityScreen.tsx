/*
 * Builds the security centre: a score, then groups of rows that show the state of each protection
 * and lead to the page where it is changed. The state comes from two sources, the user record in
 * the session and separate queries for what that record does not settle. `SecurityContent` passes
 * the query results on to the score card, to `Authentication` and to `telegramStatus`. The rule
 * throughout is that an answer not yet read is not shown as "not set": the row shows dots or no
 * status at all.
 */
import { useQuery } from '@tanstack/react-query'
import type { ComponentProps } from 'react'
import { readText } from '#/core/answers/readAnswer'
import { maskEmail } from '#/core/format/text'
import {
  IconCheckCircle,
  IconCopy,
  IconFingerprint,
  IconShield,
  IconUser,
  IconUsers,
} from '#/core/icons/icons'
import { hasTwoFactor, useSession } from '#/core/session/session'
import { useTranslation, type TFunction } from '#/core/texts/i18n'
import { Gathered } from '#/core/ui/Gathered'
import { RetryUnread } from '#/core/ui/QueryView'
import { MenuRow, SettingsGroup } from '#/core/ui/SettingsRow'
import { AccountPage } from '#/features/account/AccountPage'
import {
  countLinked,
  linkedAccountsQuery,
  payPasswordSetQuery,
  sessionsQuery,
  telegramStatusQuery,
  type TelegramLinkStatus,
} from '#/features/account/accountQueries'
import { antiPhishingCode } from '#/features/account/antiPhishingCode'
import { IN_REVIEW, VERIFIED } from '#/features/account/kycState'
import { passkeysEnabledQuery, passkeysSupported } from '#/features/sign-in/passkeys'
import { LoginActivity } from './LoginActivity'
import { ScoreCard } from './ScoreCard'
import { securityChecks } from './securityRules'

/**
 * The queries sit in `SecurityContent` and not here, so they start only once `AccountPage` renders
 * its children.
 */
export function SecurityScreen() {
  const { t } = useTranslation()
  return (
    <AccountPage title={t('account.security.title')} signedOut={t('account.security.loginTitle')}>
      <SecurityContent />
    </AccountPage>
  )
}

/**
 * Passes `pin.data` on as it is, `undefined` included, so that the score card and the row can tell
 * "not read" from "not set". The rows for linked accounts and devices get no status until their
 * data is there; after that even an empty list of sessions shows as 0.
 */
function SecurityContent() {
  const { t } = useTranslation()
  const user = useSession((session) => session.user)
  // The payment password is asked for by its own query and not taken from the session's user
  // record.
  const pin = useQuery(payPasswordSetQuery)
  // Left out of `RetryUnread` below: when this cannot be read, `Authentication` leaves out its
  // row, and no dots are left to explain.
  const passkeys = useQuery(passkeysEnabledQuery)
  const telegram = useQuery(telegramStatusQuery)
  const accounts = useQuery(linkedAccountsQuery)
  const sessions = useQuery(sessionsQuery)
  return (
    <Gathered queries={[passkeys, pin]}>
      <ScoreCard checks={securityChecks(user, pin.data)} />
      <RetryUnread queries={[pin, telegram, accounts, sessions]} />
      <Authentication pinSet={pin.data} />
      <SettingsGroup title={t('account.profile.protection')}>
        <MenuRow
          icon={IconShield}
          label={t('account.profile.antiPhishingCode')}
          sub={t('account.profile.verifyEmailAuthenticity')}
          {...(antiPhishingCode(user)
            ? { status: t('account.profile.set'), tone: 'up' }
            : { status: t('account.profile.notSetStatus') })}
          href="/profile/anti-phishing"
        />
        <MenuRow
          icon={IconUsers}
          label={t('account.profile.telegramBot')}
          sub={t('account.profile.telegramSubtitle')}
          {...telegramStatus(telegram.data, t)}
          href="/profile/telegram"
        />
        <MenuRow
          icon={IconUsers}
          label={t('account.profile.connectedAccounts.title')}
          sub={t('account.profile.connectedAccounts.subtitle')}
          {...(accounts.data && {
            status: t('account.profile.connectedAccounts.linkedCount', { count: countLinked(accounts.data) }),
            tone: countLinked(accounts.data) > 0 ? 'up' : 'plain',
          })}
          href="/profile/connected-accounts"
        />
        <MenuRow
          icon={IconUser}
          label={t('account.devices.title')}
          sub={t('account.devices.subtitle')}
          status={sessions.data && String(sessions.data.length)}
          href="/profile/devices"
        />
      </SettingsGroup>
      <QuickLinks />
      <LoginActivity />
      <SettingsGroup>
        <MenuRow
          icon={IconShield}
          label={t('account.profile.withdrawalAllowlist')}
          sub={t('account.profile.withdrawalAllowlistDesc')}
          href="/profile/withdrawal-allowlist"
        />
      </SettingsGroup>
      <SettingsGroup>
        <MenuRow
          danger
          icon={IconUser}
          label={t('account.closeAccount.title')}
          sub={t('account.closeAccount.subtitle')}
          href="/profile/close-account"
        />
      </SettingsGroup>
    </Gathered>
  )
}

/**
 * `pinSet` has three states: `true` and `false` are answers of the exchange, `undefined` means
 * that there is none yet and shows as dots in a plain tone.
 */
function Authentication({ pinSet }: { pinSet: boolean | undefined }) {
  const { t } = useTranslation()
  // Selects just the flag, so other changes to the user record do not by themselves render this
  // group again.
  const twoFactor = useSession((session) => hasTwoFactor(session.user))
  // The row needs both a clear yes from the exchange and a device that can use passkeys. The hook
  // comes first in the expression, so it runs on every render; it shares its cache entry with the
  // same query in `SecurityContent`.
  const passkeys = useQuery(passkeysEnabledQuery).data === true && passkeysSupported()
  return (
    <SettingsGroup title={t('account.profile.authentication')}>
      <MenuRow
        icon={IconShield}
        label={t('account.profile.twoFactorAuthentication')}
        sub={t('account.profile.googleAuthenticator')}
        status={t(twoFactor ? 'account.profile.enabled' : 'account.profile.disabled')}
        tone={twoFactor ? 'up' : 'down'}
        href="/profile/twofa"
      />
      <MenuRow
        icon={IconUser}
        label={t('account.profile.loginPassword')}
        sub={t('account.profile.changeAccountPassword')}
        status={t('account.profile.change')}
        href="/profile/password"
      />
      <MenuRow
        icon={IconCopy}
        label={t('account.profile.tradePin')}
        sub={t(pinSet ? 'account.profile.tradePin6DigitActive' : 'account.profile.tradePinSetPrompt')}
        status={
          pinSet === undefined ? '…' : t(pinSet ? 'account.profile.active' : 'account.profile.notSetStatus')
        }
        tone={pinSet ? 'up' : 'plain'}
        href="/profile/payment-password"
      />
      {passkeys && (
        <MenuRow
          icon={IconFingerprint}
          label={t('account.security.passkeys')}
          status={t('account.devices.manage')}
          href="/profile/passkeys"
        />
      )}
    </SettingsGroup>
  )
}

/**
 * Rows for contacts, bank cards and identity. All their states come from the session's user
 * record, so this group has no query to wait for.
 */
function QuickLinks() {
  const { t } = useTranslation()
  const user = useSession((session) => session.user)
  // The text itself decides whether a contact counts as bound: an empty one gets the "not bound"
  // wording and the invitation to bind. The address is masked for display only after that, while
  // the phone number is shown as the record has it.
  const [email, phone] = [readText(user?.email), readText(user?.mobilePhone)]
  // Has no `tone`, so an unbound contact gets the row's default look.
  const bind = { status: t('account.profile.bind') }
  return (
    <SettingsGroup title={t('account.profile.quickLinks')}>
      <MenuRow
        icon={IconUser}
        label={t('account.profile.email')}
        sub={maskEmail(email) || t('account.profile.notBound')}
        {...(email ? { status: t('account.profile.verified'), tone: 'up' } : bind)}
        href="/profile/bind-email"
      />
      <MenuRow
        icon={IconUser}
        label={t('account.profile.phone')}
        sub={phone || t('account.profile.notSet')}
        {...(phone ? { status: t('account.security.bound'), tone: 'up' } : bind)}
        href="/profile/phone"
      />
      <MenuRow
        icon={IconCopy}
        label={t('account.profile.bankCards')}
        sub={t('account.profile.manageFiatAccounts')}
        href="/profile/bank-cards"
      />
      <MenuRow
        icon={IconCheckCircle}
        label={t('account.security.kyc')}
        {...(user?.realNameStatus === VERIFIED
          ? { status: t('account.profile.verified'), tone: 'up' }
          : user?.realNameStatus === IN_REVIEW
            ? { status: t('account.kyc.statusPending'), tone: 'gold' }
            : { status: t('account.kyc.statusUnverified') })}
        href="/profile/kyc"
      />
    </SettingsGroup>
  )
}

/**
 * Taken from the props of `MenuRow`, so the result can be spread into a row and a changed prop
 * type shows up when compiling.
 */
type Look = Pick<ComponentProps<typeof MenuRow>, 'status' | 'tone'>

/**
 * Goes from the least known to the most: no answer yet, not linked, linked. The order matters,
 * because `link.linked` can be read only once there is an answer.
 */
function telegramStatus(link: TelegramLinkStatus | undefined, t: TFunction): Look {
  if (!link) return { status: '…' }
  if (!link.linked) return { status: t('account.profile.notLinked') }
  const name = readText(link.telegramUsername)
  return { status: name ? `@${name}` : t('mobile.connectedAccounts.linked'), tone: 'up' }
}
