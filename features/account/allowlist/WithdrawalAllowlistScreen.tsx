/*
 * Shows the withdrawal allowlist with ways to add and remove addresses. The outer component
 * supplies the page, its pull to refresh and the introduction; the inner one holds the state. One
 * success text is shared by the form and the remove buttons, so whichever acted last decides what
 * the page says. The list, the refresh and the removal all refer to `allowlistQuery`.
 */
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { useTranslation } from '#/core/texts/i18n'
import { usePullToRefresh } from '#/core/ui/pullToRefresh'
import { AccountPage, PageOutcome } from '#/features/account/AccountPage'
import { shownCoin } from '#/features/account/addressEntry'
import { AddressList } from '#/features/account/AddressList'
import { CredentialCard } from '#/features/account/CredentialCard'
import { RemoveAddress } from '#/features/account/RemoveAddress'
import { entryNetwork } from '#/features/wallet/addressBook'
import { allowlistQuery, type AllowlistEntry } from './allowlistQueries'
import { AllowlistSheet } from './AllowlistSheet'
import { useAllowlistForm } from './useAllowlistForm'

export function WithdrawalAllowlistScreen() {
  const { t } = useTranslation()
  return (
    <AccountPage
      title={t('account.allowlist.title')}
      signedOut={t('account.allowlist.loginTitle')}
      refreshControl={usePullToRefresh([allowlistQuery])}
    >
      <CredentialCard title={t('account.allowlist.gateTitle')} intro={t('account.allowlist.gateDesc')} />
      <Allowlist />
    </AccountPage>
  )
}

function Allowlist() {
  const { t } = useTranslation()
  const [success, setSuccess] = useState('')
  // The form gets the setter itself: it empties the text when the sheet is opened and fills it
  // after an address was added.
  const form = useAllowlistForm(setSuccess)
  // Only an active entry gets a tone; a disabled one leaves it out.
  const status = ({ isActive }: AllowlistEntry) =>
    isActive
      ? { text: t('account.allowlist.statusActive'), tone: 'up' as const }
      : { text: t('account.allowlist.statusDisabled') }
  // Returns a list so that the caller can spread it into the pills, where an empty list adds
  // nothing.
  const network = (entry: AllowlistEntry) => {
    // The raw id stands in when no network can be named. With '' from `entryNetwork` and a
    // `networkId` of '7' the pill reads 7; with both empty there is no pill.
    const text = entryNetwork(entry) || entry.networkId
    return text === '' ? [] : [{ text }]
  }
  return (
    <>
      <PageOutcome problem="" success={success} />
      <AddressList
        title={t('account.allowlist.savedTitle')}
        query={useQuery(allowlistQuery)}
        addLabel={t('account.allowlist.addAddress')}
        onAdd={form.begin}
        empty={{
          title: t('account.allowlist.emptyTitle'),
          text: t('account.allowlist.emptyDesc'),
          action: t('account.allowlist.addFirstAddress'),
        }}
        lineOf={(entry) => ({
          coin: shownCoin(entry.coin),
          pills: [...network(entry), status(entry)],
          address: entry.address,
          note: entry.label,
        })}
        actionsFor={(entry) => (
          <RemoveAddress
            entry={entry}
            path="/uc/withdraw/whitelist/remove"
            queryKey={allowlistQuery.queryKey}
            texts={{
              button: t('auth.l3Upload.remove'),
              title: t('account.allowlist.removeTitle'),
              question: t('account.allowlist.removeConfirm'),
              failureText: t('account.allowlist.errRemoveFailed'),
            }}
            success={{ text: t('account.allowlist.toastRemoved'), show: setSuccess }}
          />
        )}
      />
      <AllowlistSheet form={form} />
    </>
  )
}
