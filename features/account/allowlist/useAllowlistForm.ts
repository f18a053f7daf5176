/*
 * Runs the form that adds an address to the withdrawal allowlist. It joins two requests, one that
 * mails a code and one that adds the address, with a draft, a second factor and a countdown
 * between mails. `begin` has to come first, since it resets all of these but the countdown and
 * opens the sheet. `submit` then checks the address and the codes before it sends, and both
 * requests report into one `problem`.
 */
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { allProblems } from '#/core/actions/problems'
import { useAction } from '#/core/actions/useAction'
import { RESEND_WAIT, useCountdown } from '#/core/actions/useCountdown'
import { readText } from '#/core/answers/readAnswer'
import { apiFetch, dataOf } from '#/core/api/client'
import { readAddress, shortAddr } from '#/core/format/text'
import { useTranslation, type TextKey } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import { addressProblem } from '#/features/account/addressEntry'
import { useSecondFactor } from '#/features/account/useSecondFactor'
import { networkLabel } from '#/features/wallet/networks'
import { withdrawNetworksQuery } from '#/features/wallet/withdraw/withdrawQueries'
import { isTooOften } from '#/features/wallet/withdraw/withdrawRules'
import { allowAddress, allowlistQuery } from './allowlistQueries'

/**
 * Covers what `addressProblem` and `factor.missing` can report, so `submit` can look up either
 * result in one table.
 */
const problemKeys = {
  missing: 'account.allowlist.errAddressRequired',
  invalid: 'account.allowlist.errInvalidAddress',
  email: 'account.allowlist.errEmailCodeRequired',
  authenticator: 'account.allowlist.err2faRequired',
} satisfies Record<string, TextKey>
/** An empty `networkId` stands for any network. */
const nothingTyped = { coin: 'USDT', networkId: '', address: '', label: '' }

export type AllowlistForm = ReturnType<typeof useAllowlistForm>

/** `tell` shows on the page that an address was added; with '' it takes away what an earlier press has left there. */
export function useAllowlistForm(tell: (success: string) => void) {
  const { t } = useTranslation()
  const [open, setOpen] = useState(false)
  const [draft, setDraft] = useState(nothingTyped)
  const change = (changed: Partial<typeof draft>) => setDraft((now) => ({ ...now, ...changed }))
  const factor = useSecondFactor('allowlist')
  const countdown = useCountdown()
  // Networks are fetched for the coin in the draft, and only while the sheet is open. An answer
  // counts as fresh for 300,000 ms, so reopening within five minutes can reuse it.
  const networks = useQuery({ ...withdrawNetworksQuery(draft.coin), enabled: open, staleTime: 5 * 60_000 })

  const sendCode = useAction({
    name: 'send-action-code',
    safeToRepeat: true,
    // A refusal without words reads `failureText`.
    send: async () => dataOf(await apiFetch('/uc/send-action-code', { method: 'POST', body: '' }), ''),
    failureText: t('account.allowlist.errSendCode'),
    onSuccess: () => countdown.start(RESEND_WAIT),
    // Being refused for asking too often starts the same wait as a success, which keeps the send
    // button disabled until the countdown ends.
    onFailure(failure) {
      // A code was mailed a moment ago, and is still good.
      if (isTooOften(failure)) {
        countdown.start(RESEND_WAIT)
        return ''
      }
      return undefined
    },
  })
  const add = useAction({
    name: 'allow-address',
    send: allowAddress,
    refresh: (cache) => cache.invalidateQueries(allowlistQuery),
    failureText: t('account.allowlist.errAddFailed'),
    title: ({ address }) => ofSubject(t('account.allowlist.addNewAddress'), shortAddr(address), t),
    // With `isHere` true no text comes from here; `moveOn` hands the same words to `tell`.
    successText: (_answer, _allowed, isHere) => (isHere ? undefined : t('account.allowlist.toastAdded')),
    onFailure: factor.askAnew,
    onSuccess: () => setOpen(false),
    moveOn: () => tell(t('account.allowlist.toastAdded')),
  })

  return {
    open,
    draft,
    factor,
    networks: (networks.data ?? [])
      .map((option) => ({ value: readText(option.network?.id), label: networkLabel(option) }))
      .filter(({ value }) => value !== ''),
    seconds: countdown.seconds,
    sending: sendCode.busy,
    busy: add.busy,
    problem: allProblems(sendCode.problem, add.problem),
    // Codes and messages of an earlier round are dropped before the sheet shows, so an old error
    // can't greet a new draft.
    begin() {
      tell('')
      setDraft(nothingTyped)
      factor.forget()
      sendCode.clear()
      add.clear()
      setOpen(true)
    },
    close: () => {
      if (!add.busy) setOpen(false)
    },
    // The network options depend on the coin, so a new coin puts the network back to any;
    // otherwise the id of another coin's network could be sent.
    pickCoin: (coin: string) => change({ coin, networkId: '' }),
    pickNetwork: (networkId: string) => change({ networkId }),
    typeAddress: (address: string) => change({ address }),
    typeLabel: (label: string) => change({ label }),
    // Clears what `add` has reported before mailing a code, because both problems appear in the
    // same place.
    handleSendEmailCode() {
      add.clearUnlessWarning()
      sendCode.run(undefined)
    },
    submit() {
      sendCode.clear()
      // The address is judged first. With no address and no code typed, the user reads only about
      // the address.
      const problem = addressProblem(draft.address) ?? factor.missing
      if (problem) return add.refuse(t(problemKeys[problem]))
      // Empty optional values go as undefined: a label of two spaces is trimmed to '' and then
      // left out.
      return add.run({
        coin: draft.coin,
        address: readAddress(draft.address),
        networkId: draft.networkId || undefined,
        label: draft.label.trim() || undefined,
        ...factor.fields,
      })
    },
  }
}
