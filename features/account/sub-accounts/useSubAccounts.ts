/*
 * Holds the state and requests behind the list of sub-accounts: the open dialog, the typed label,
 * the transfer form, and one shared action through which each change is posted. An operation hands
 * `change.run` a `Change` with its path, fields, texts and callbacks, and the options of the
 * action read what they need from it. `busy`, `problem` and `success` are therefore common to all
 * the operations. After a change the queries under `familyKey` are invalidated, and the balances
 * as well when money has moved. Removing a sub-account and changing a right pass through a
 * question first.
 */
import { useQueryClient } from '@tanstack/react-query'
import { useState } from 'react'
import { withRequestId } from '#/core/actions/requestId'
import { useAction } from '#/core/actions/useAction'
import { useQuestion } from '#/core/actions/useQuestion'
import { ApiError, apiPost } from '#/core/api/client'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { plain, positive } from '#/core/format/amount'
import { useTranslation } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import { familyKey, subAccountsQuery, turnTo } from './subQueries'
import { SUB_RIGHTS, type SubAccount, type SubRight, type SubTransfer } from './subRules'

/** The dialog that is open over the list. */
export type SubDialog =
  | { kind: 'create' }
  | { kind: 'transfer' | 'sweep' | 'keys'; sub: SubAccount; name: string }

/**
 * What one run of the shared action has to know. The options given to `useAction` are the same for
 * all operations, so whatever differs between them must travel in here.
 */
interface Change {
  /** Names the change in messages outside its form. */
  title: string
  path: string
  /**
   * The body of the request. With `movesMoneyOf` set, `reqId` is spread in last and would replace
   * a field of that name.
   */
  fields: object
  /** The sub-account whose money moves. The request then carries an id, `reqId`. */
  movesMoneyOf?: SubAccount
  /** As in `useAction`. */
  onSuccess?: (answer: unknown) => void
  /**
   * `switchTo` gives none, and the action's `successText` then returns undefined.
   */
  successText?: string
  /** Shown for any failure but an `ApiError`, which brings its own words. */
  failureText: string
}

export const LONGEST_LABEL = 40

export type SubAccountsForm = ReturnType<typeof useSubAccounts>

/** Everything that a master does with sub-accounts, one thing at a time. */
export function useSubAccounts() {
  const { t } = useTranslation()
  const ask = useQuestion()
  const cache = useQueryClient()
  const [dialog, setDialog] = useState<SubDialog>()
  const [label, setLabel] = useState('')
  const [transfer, setTransfer] = useState<SubTransfer>({
    direction: 'MASTER_TO_SUB',
    coin: 'USDT',
    typed: '',
  })
  const change = useAction<Change, unknown>({
    name: 'sub-accounts',
    // Setting rights, freezing or revoking a key names the end state, so a second request asks for
    // nothing new. A second create could make another sub-account, and a second transfer could
    // move the amount twice. So `/uc/sub/set-perms` gives true here, while `/uc/sub/create` and
    // `/uc/sub/transfer` give false.
    safeToRepeat: ({ path, movesMoneyOf }) => !movesMoneyOf && path !== '/uc/sub/create',
    // Another account's dialog may be open by the time of the answer.
    typed: [dialog ? `${dialog.kind} ${'sub' in dialog ? dialog.sub.id : ''}` : '', transfer.typed],
    // `movesMoneyOf` alone decides the way: with it the request goes through `withRequestId`,
    // without it the fields are posted as they are. A new operation that moves money must set it,
    // or it gets neither an id nor a refresh of the balances.
    send: ({ path, fields, movesMoneyOf: sub }, press) =>
      sub
        ? withRequestId(
            press,
            {
              kind: 'sub',
              sent: [path, fields],
              // The id is added only to the body; `sent` above describes the request by path and
              // fields without it.
              send: (reqId) => apiPost(path, { ...fields, reqId }),
            },
            // A sub-account trades by itself, so its balances show the user what happened but prove nothing.
            sub.balances && {
              list: subAccountsQuery,
              // Spreads the map into pairs, so that balances of 5 USDT and 1 BTC become a list of
              // two [coin, amount] entries. A sub-account that has left the list, or whose
              // balances are unknown, gives an empty list.
              trace: (subs) => [...(subs.find(({ id }) => id === sub.id)?.balances ?? [])],
            },
          )
        : apiPost(path, fields),
    onSuccess: (answer, { onSuccess }) => onSuccess?.(answer),
    busyUntilRefreshed: true,
    // Returns the promise of both refreshes, so that `busyUntilRefreshed` has something to wait
    // for. For a change without money the second entry is undefined, which `Promise.all` takes as
    // already done.
    refresh: (_cache, { movesMoneyOf }) =>
      Promise.all([cache.invalidateQueries({ queryKey: familyKey }), movesMoneyOf && moneyMoved(cache)]),
    failureText: 'Failed',
    successMs: 3500,
    title: ({ title }) => title,
    successText: (_answer, { successText }) => successText,
    onFailure: (failure, { failureText }) => (failure instanceof ApiError ? undefined : failureText),
  })

  // The last outcome is cleared when a dialog opens or closes, so it doesn't appear under another
  // one. A change that is still running is left alone, as its outcome is yet to come.
  const show = (next: SubDialog | undefined) => {
    if (!change.busy) change.clear()
    setDialog(next)
  }
  /** Another dialog may have been opened meanwhile, and stays. */
  const close = (done: SubDialog | undefined) => setDialog((now) => (now === done ? undefined : now))

  // Flips one right and leaves the other two as `sub` had them. If only canTrade is allowed,
  // flipping canWithdraw sends canTrade 1, canWithdraw 1 and canDeposit 0.
  function setPerm({ id, rights: old }: SubAccount, title: string, right: SubRight) {
    const rights = { ...old, [right]: !old[right] }
    const flags = SUB_RIGHTS.map(({ key }) => [key, rights[key] ? 1 : 0])
    change.run({
      title,
      path: '/uc/sub/set-perms',
      fields: { subId: id, ...Object.fromEntries(flags) },
      // Each request sends all three rights: one taken away must not come back if the list can't be read in between.
      onSuccess: () =>
        void cache.setQueryData(subAccountsQuery.queryKey, (subs) =>
          subs?.map((sub) => (sub.id === id ? { ...sub, rights } : sub)),
        ),
      successText: t('subaccount.permUpdated'),
      failureText: 'Failed',
    })
  }

  return {
    dialog,
    show,
    busy: change.busy,
    problem: change.problem,
    success: change.success,

    label,
    typeLabel: setLabel,
    // A label of nothing but spaces is sent as undefined, not as an empty name.
    create: () =>
      change.run({
        title: t('subaccount.createTitle'),
        path: '/uc/sub/create',
        fields: { label: label.trim() || undefined },
        // `dialog` is the value from the render in which the button was pressed, and `close`
        // compares it by reference. After a failure none of this runs, so the dialog and the typed
        // label stay for another try.
        onSuccess() {
          close(dialog)
          setLabel('')
        },
        successText: t('subaccount.created'),
        failureText: 'Create failed',
      }),
    remove({ id }: SubAccount, name: string) {
      const title = ofSubject(t('subaccount.remove'), name, t)
      ask({
        title,
        message: t('wallet.withdraw.cannotBeReversed'),
        confirm: t('subaccount.remove'),
        danger: true,
        // Nothing is sent before the user confirms.
        onConfirm: () =>
          change.run({
            title,
            path: '/uc/sub/remove',
            fields: { subId: id },
            successText: t('subaccount.removed'),
            failureText: 'Remove failed',
          }),
      })
    },

    // The present value of the right picks the wording. For a sub-account 7 named Bot that may
    // trade, the title is "Restrict Trade?" and the message speaks of "trade for Bot (#7)". Only
    // taking a right away is marked as dangerous.
    confirmPerm(sub: SubAccount, name: string, { key, name: right }: (typeof SUB_RIGHTS)[number]) {
      const isAllowed = sub.rights[key]
      const what = `${right.toLowerCase()} for ${name} (#${sub.id})`
      ask({
        title: `${isAllowed ? 'Restrict' : 'Allow'} ${right}?`,
        message: isAllowed
          ? `This immediately blocks ${what}, including its own session and API keys. You can re-enable it any time.`
          : `This re-enables ${what}.`,
        confirm: isAllowed ? 'Restrict' : 'Allow',
        danger: isAllowed,
        onConfirm: () => setPerm(sub, `${isAllowed ? 'Restrict' : 'Allow'} ${what}`, key),
      })
    },
    // `frozen` is the state to reach, not the present one.
    freeze: ({ id }: SubAccount, name: string, frozen: boolean) =>
      change.run({
        title: ofSubject(t(frozen ? 'subaccount.freeze' : 'subaccount.unfreeze'), name, t),
        path: '/uc/sub/freeze',
        fields: { subId: id, frozen },
        successText: t(frozen ? 'subaccount.frozen' : 'subaccount.unfrozen'),
        failureText: 'Failed',
      }),

    transfer,
    canSend: positive(transfer.typed) !== undefined,
    // Merges into the latest state, so a new coin keeps the direction and the typed amount.
    changeTransfer: (changed: Partial<SubTransfer>) => setTransfer((now) => ({ ...now, ...changed })),
    // Only the direction starts afresh; the coin and an amount that was typed but not sent are
    // kept.
    openTransfer(sub: SubAccount, name: string) {
      setTransfer((now) => ({ ...now, direction: 'MASTER_TO_SUB' }))
      show({ kind: 'transfer', sub, name })
    },
    // Does nothing unless the typed text is a positive amount, the same test as `canSend`. The
    // title and the body both use `plain(amount)`, so the message names the amount that was sent.
    // On success only the typed amount is emptied.
    send(sub: SubAccount, name: string) {
      const amount = positive(transfer.typed)
      if (!amount) return
      const { direction, coin } = transfer
      const fields = { subId: sub.id, direction, coin, amount: plain(amount) }
      change.run({
        title: `${t(direction === 'SUB_TO_MASTER' ? 'subaccount.toMaster' : 'subaccount.toSub')}: ${plain(amount)} ${coin} · ${name}`,
        path: '/uc/sub/transfer',
        fields,
        onSuccess() {
          close(dialog)
          setTransfer((now) => ({ ...now, typed: '' }))
        },
        successText: t('subaccount.transferred'),
        failureText: 'Transfer failed',
        movesMoneyOf: sub,
      })
    },
    // Sends neither coin nor amount, only the id. `movesMoneyOf` still gives the request its own
    // id and refreshes the balances.
    sweep(sub: SubAccount, name: string) {
      change.run({
        title: `${t('subaccount.pushTitle')}: ${name}`,
        path: '/uc/sub/push',
        fields: { subId: sub.id },
        onSuccess: () => close(dialog),
        successText: t('subaccount.swept'),
        failureText: 'Failed',
        movesMoneyOf: sub,
      })
    },
    // No `onSuccess` here, so the dialog with the keys stays open.
    revokeKey: ({ id }: SubAccount, keyId: string) =>
      change.run({
        title: `${t('subaccount.revokeKey')}: ${keyId}`,
        path: '/uc/sub/api-key-revoke',
        fields: { subId: id, keyId },
        successText: t('subaccount.keyRevoked'),
        failureText: 'Failed',
      }),
    // `turnTo` gets the answer to the request as it came.
    switchTo: ({ id }: SubAccount, name: string) =>
      change.run({
        title: ofSubject(t('subaccount.switch'), name, t),
        path: '/uc/sub/switch',
        fields: { subId: id },
        onSuccess: turnTo,
        failureText: 'Switch failed',
      }),
  }
}
