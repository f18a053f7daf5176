/*
 * Holds the state behind a form that adds or edits a saved withdrawal address and posts it to the
 * server. Both ways in pass through `openWith`, which replaces the draft and clears the last
 * outcome before the form shows. The pick, type and scan callbacks merge into that draft, and
 * `submit` checks the address before the save runs. A successful save closes the form and
 * invalidates the address book query.
 */
import { useState } from 'react'
import { useAction } from '#/core/actions/useAction'
import { apiPost } from '#/core/api/client'
import { readNow } from '#/core/api/queryClient'
import { addressFromScan, shortAddr } from '#/core/format/text'
import { useTranslation, type TextKey } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import { addressProblem } from '#/features/account/addressEntry'
import { addressBookQuery, type AddressBookEntry } from '#/features/wallet/addressBook'
import { addressToSave, editOf, newAddress, type SavedAddress } from './addressRules'

export const saveWithdrawAddress = (saved: SavedAddress) => apiPost('/uc/v2/save-withdraw-wallet', saved)

const problemKeys: Record<'missing' | 'invalid', TextKey> = {
  missing: 'account.addresses.addressRequired',
  invalid: 'account.addresses.invalidAddress',
}

export type AddressForm = ReturnType<typeof useAddressForm>

export function useAddressForm() {
  const { t } = useTranslation()
  const [open, setOpen] = useState(false)
  const [draft, setDraft] = useState(newAddress)
  // Merges into the latest draft rather than the rendered one, so two changes made before the next
  // render both survive.
  const change = (changed: Partial<typeof draft>) => setDraft((now) => ({ ...now, ...changed }))
  const save = useAction({
    name: 'save-address',
    send: saveWithdrawAddress,
    refresh: (cache) => cache.invalidateQueries({ queryKey: addressBookQuery().queryKey }),
    // Looks in the address book for the entry that was sent. Notes left out of the request count
    // as '', so they match an entry whose notes are empty.
    lookUp: async ({ address, coin, notes = '' }) =>
      (await readNow(addressBookQuery())).some(
        (entry) => entry.address === address && entry.coin === coin && entry.notes === notes,
      ),
    failureText: t('account.addresses.failedSave'),
    title: ({ address }) => ofSubject(t('account.addresses.walletAddress'), shortAddr(address), t),
    onSuccess: () => setOpen(false),
  })
  const openWith = (next: typeof draft) => {
    setDraft(next)
    save.clear()
    setOpen(true)
  }
  return {
    open,
    draft,
    busy: save.busy,
    problem: save.problem,
    add: () => openWith(newAddress),
    edit: (entry: AddressBookEntry) => openWith(editOf(entry)),
    close: () => {
      // The form stays open while a save is under way; `onSuccess` closes it then.
      if (!save.busy) setOpen(false)
    },
    // Picking a coin or a network also sets `chosen`, which typing and scanning leave as it was.
    pickCoin: (coin: string) => change({ coin, chosen: true }),
    pickNetwork: (network: string) => change({ network, chosen: true }),
    typeAddress: (address: string) => change({ address }),
    typeNotes: (notes: string) => change({ notes }),
    scanned: (text: string) => change({ address: addressFromScan(text) }),
    submit: () => {
      const problem = addressProblem(draft.address)
      if (problem) save.refuse(t(problemKeys[problem]))
      else save.run(addressToSave(draft))
    },
  }
}
