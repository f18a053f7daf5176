import { useQueryClient } from '@tanstack/react-query'
import { useState } from 'react'
import { withRequestId } from '#/core/actions/requestId'
import { useAction } from '#/core/actions/useAction'
import { ApiError, apiPost } from '#/core/api/client'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { plain, positive } from '#/core/format/amount'
import { showAlert } from '#/core/overlays/alert'
import { useTranslation } from '#/core/texts/i18n'
import { familyKey, subAccountsQuery, switchAccount } from './subQueries'
import { SUB_RIGHTS, type SubAccount, type SubRight, type SubTransfer } from './subRules'

/** What lies over the list. */
export type SubDialog =
  | { kind: 'create' }
  | { kind: 'transfer' | 'sweep' | 'keys'; sub: SubAccount; name: string }

interface Change {
  /** Names it where the screen can't be seen any more. */
  title: string
  send: () => Promise<unknown>
  told?: string
  /** When the exchange gave no reason. */
  failed: string
  movesMoney?: boolean
}

const LONGEST_LABEL = 40

export type SubAccountsForm = ReturnType<typeof useSubAccounts>

/** Everything that a master does with sub-accounts, one thing at a time. */
export function useSubAccounts() {
  const { t } = useTranslation()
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
    send: ({ send }) => send(),
    refresh: (_cache, { movesMoney }) =>
      Promise.all([cache.invalidateQueries({ queryKey: familyKey }), movesMoney && moneyMoved(cache)]),
    failed: 'Failed',
    toldMs: 3500,
    title: ({ title }) => title,
    told: (_answer, { title, told }, isHere) => (told && !isHere ? `${title}: ${told}` : told),
    onFailed: (failure, { failed }) => (failure instanceof ApiError ? undefined : failed),
  })

  const show = (next: SubDialog | undefined) => {
    if (!change.busy) change.clear()
    setDialog(next)
  }
  /** Another one may have been opened meanwhile. */
  const close = (done: SubDialog | undefined) => setDialog((now) => (now === done ? undefined : now))

  function setPerm({ id, rights }: SubAccount, name: string, right: SubRight) {
    const next = { ...rights, [right]: !rights[right] }
    change.run({
      title: name,
      async send() {
        const flags = SUB_RIGHTS.map(({ key }) => [key, next[key] ? 1 : 0])
        await apiPost('/uc/sub/set-perms', { subId: id, ...Object.fromEntries(flags) })
        // The next change sends all three again: it must not bring back what was just taken away.
        cache.setQueryData(subAccountsQuery.queryKey, (subs) =>
          subs?.map((sub) => (sub.id === id ? { ...sub, rights: next } : sub)),
        )
      },
      told: t('subaccount.permUpdated'),
      failed: 'Failed',
    })
  }

  return {
    dialog,
    show,
    busy: change.busy,
    problem: change.problem,
    success: change.success,

    label,
    typeLabel: (typed: string) => setLabel(typed.slice(0, LONGEST_LABEL)),
    create: () =>
      change.run({
        title: t('subaccount.createTitle'),
        async send() {
          await apiPost('/uc/sub/create', { label: label.trim() || undefined })
          close(dialog)
          setLabel('')
        },
        told: t('subaccount.created'),
        failed: 'Create failed',
      }),
    remove: ({ id }: SubAccount, name: string) =>
      change.run({
        title: name,
        send: () => apiPost('/uc/sub/remove', { subId: id }),
        told: t('subaccount.removed'),
        failed: 'Remove failed',
      }),

    confirmPerm(sub: SubAccount, name: string, { key, name: right }: (typeof SUB_RIGHTS)[number]) {
      const isAllowed = sub.rights[key]
      const what = `${right.toLowerCase()} for ${name} (#${sub.id})`
      showAlert(
        `${isAllowed ? 'Restrict' : 'Allow'} ${right}?`,
        isAllowed
          ? `This immediately blocks ${what}, including its own session and API keys. You can re-enable it any time.`
          : `This re-enables ${what}.`,
        [
          { text: t('common.cancel'), style: 'cancel' },
          {
            text: isAllowed ? 'Restrict' : 'Allow',
            ...(isAllowed && { style: 'destructive' }),
            onPress: () => setPerm(sub, name, key),
          },
        ],
      )
    },
    freeze: ({ id }: SubAccount, name: string, frozen: boolean) =>
      change.run({
        title: name,
        send: () => apiPost('/uc/sub/freeze', { subId: id, frozen }),
        told: t(frozen ? 'subaccount.frozen' : 'subaccount.unfrozen'),
        failed: 'Failed',
      }),

    transfer,
    canSend: positive(transfer.typed) !== undefined,
    changeTransfer: (changed: Partial<SubTransfer>) => setTransfer((now) => ({ ...now, ...changed })),
    openTransfer(sub: SubAccount, name: string) {
      setTransfer((now) => ({ ...now, direction: 'MASTER_TO_SUB' }))
      show({ kind: 'transfer', sub, name })
    },
    send(sub: SubAccount) {
      const amount = positive(transfer.typed)
      if (!amount) return
      const { direction, coin, typed } = transfer
      change.run({
        title: `${t('subaccount.transferTitle')} ${plain(amount)} ${coin}`,
        async send() {
          const sent = { subId: sub.id, direction, coin, amount: plain(amount) }
          const operation = `xfer:${Object.values(sent).join(':')}`
          await withRequestId('sub', operation, (reqId) => apiPost('/uc/sub/transfer', { ...sent, reqId }))
          // Also when another screen lies above by now: what was moved must not stand there to be moved again.
          close(dialog)
          setTransfer((now) => (now.typed === typed ? { ...now, typed: '' } : now))
        },
        told: t('subaccount.transferred'),
        failed: 'Transfer failed',
        movesMoney: true,
      })
    },
    sweep({ id }: SubAccount) {
      change.run({
        title: t('subaccount.pushTitle'),
        async send() {
          await withRequestId('sub', `push:${id}`, (reqId) => apiPost('/uc/sub/push', { subId: id, reqId }))
          close(dialog)
        },
        told: t('subaccount.swept'),
        failed: 'Failed',
        movesMoney: true,
      })
    },
    revokeKey: ({ id }: SubAccount, keyId: string) =>
      change.run({
        title: t('subaccount.apiKeysTitle'),
        send: () => apiPost('/uc/sub/api-key-revoke', { subId: id, keyId }),
        told: t('subaccount.keyRevoked'),
        failed: 'Failed',
      }),
    switchTo: ({ id }: SubAccount, name: string) =>
      change.run({
        title: name,
        send: () => switchAccount(id),
        failed: 'Switch failed',
      }),
  }
}
