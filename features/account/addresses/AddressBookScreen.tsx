/*
 * Lists the saved withdrawal addresses, with buttons to add, edit and delete them. The outer
 * component sets up the page and its pull-to-refresh, the inner one reads the list and owns the
 * form. That one form object links the list and the sheet: the list's buttons call `form.add` or
 * `form.edit`, and `AddressSheet` shows the draft that results.
 */
import { useQuery } from '@tanstack/react-query'
import { useTranslation } from '#/core/texts/i18n'
import { usePullToRefresh } from '#/core/ui/pullToRefresh'
import { AccountPage } from '#/features/account/AccountPage'
import { ActionChip } from '#/features/account/ActionChip'
import { shownCoin } from '#/features/account/addressEntry'
import { AddressList } from '#/features/account/AddressList'
import { RemoveAddress } from '#/features/account/RemoveAddress'
import { addressBookQuery, entryNetwork } from '#/features/wallet/addressBook'
import { AddressSheet } from './AddressSheet'
import { useAddressForm } from './useAddressForm'

/**
 * Made once for the whole module, so that reading, pulling to refresh and deleting all work on the
 * same query key.
 */
const book = addressBookQuery()

export function AddressBookScreen() {
  const { t } = useTranslation()
  return (
    <AccountPage
      title={t('account.addresses.title')}
      signedOut={t('account.addresses.loginTitle')}
      readsUser={false}
      refreshControl={usePullToRefresh([book])}
    >
      <AddressBook />
    </AccountPage>
  )
}

/**
 * The query and the form live here and not in the screen, so they start only when `AccountPage`
 * renders its children.
 */
function AddressBook() {
  const { t } = useTranslation()
  const form = useAddressForm()
  // "USDT(TRC20)" appears as the coin USDT with its network in a pill; an entry without a network
  // gets no pill. `RemoveAddress` is given no `success`, as this page has no place for such a
  // sentence.
  return (
    <>
      <AddressList
        title={t('account.addresses.savedTitle')}
        query={useQuery(book)}
        addLabel={t('account.addresses.addAddress')}
        onAdd={form.add}
        empty={{
          title: t('account.addresses.noAddresses'),
          text: t('account.addresses.noAddressesDesc'),
          action: t('account.addresses.addFirstAddress'),
        }}
        lineOf={(entry) => ({
          coin: shownCoin(entry.coin),
          pills: entryNetwork(entry) ? [{ text: entryNetwork(entry) }] : [],
          address: entry.address,
          note: entry.notes,
        })}
        actionsFor={(entry) => (
          <>
            <ActionChip
              tone="green"
              text={t('common.edit')}
              label={`${t('common.edit')}: ${entry.address}`}
              onPress={() => form.edit(entry)}
            />
            <RemoveAddress
              entry={entry}
              path="/uc/v2/delete-withdraw-wallet"
              queryKey={book.queryKey}
              texts={{
                button: t('common.delete'),
                title: t('account.addresses.deleteTitle'),
                question: t('account.addresses.deleteConfirm'),
                failureText: t('account.addresses.failedRemove'),
              }}
            />
          </>
        )}
      />
      <AddressSheet form={form} />
    </>
  )
}
