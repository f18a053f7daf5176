/*
 * Holds a stake from the choice of a pool to the booked amount. `open` picks the pool and empties
 * the field, `confirmPoolStake` checks the text and hands pool and amount to the action, and the
 * action sends them under a request id. The chosen pool doubles as the dialog's open flag, so
 * `close` and `clearForm` both clear it.
 */
import Big from 'big.js'
import { useState } from 'react'
import { withRequestId } from '#/core/actions/requestId'
import { useAction } from '#/core/actions/useAction'
import { apiPost } from '#/core/api/client'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { availableOf, spotBalancesQuery } from '#/core/balances/wallets'
import { plain } from '#/core/format/amount'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import { notifySuccess } from '#/core/ui/toast'
import { figureOf, positionsQuery } from './poolQueries'
import { checkStake, statusOf, type LaunchpoolPool } from './poolRules'

export type StakeForm = ReturnType<typeof useStake>

interface Stake {
  pool: LaunchpoolPool
  amount: Big
}

/** The form of `StakeDialog`. The screen holds it, since the cards of the pools open it. */
export function useStake() {
  const { t } = useTranslation()
  const [pool, setPool] = useState<LaunchpoolPool>()
  const [typed, setTyped] = useState('')
  const wallet = useAccountQuery(spotBalancesQuery)
  const available = pool && wallet.data && availableOf(wallet.data, pool.stakeCoin)

  const action = useAction<Stake, unknown>({
    name: `launchpool-stake ${pool?.id}`,
    about: pool && String(pool.id),
    typed: [typed],
    send: ({ pool: { id: projectId }, amount }, press) =>
      withRequestId(
        press,
        {
          kind: 'lp',
          sent: ['stake', projectId, plain(amount)],
          send: (reqId) => apiPost('/uc/launchpool/stake', { projectId, amount: plain(amount), reqId }),
        },
        {
          list: positionsQuery,
          trace: figureOf(projectId, 'stakedAmount'),
          // Booked means that the position grew by exactly this amount: 50 before and 70 staked
          // must read 120 now. `Big` does the sum, since plain numbers make 0.1 + 0.2 something
          // other than 0.3.
          proves: (now, before) => amount.plus(before).eq(now),
        },
      ),
    refresh: moneyMoved,
    failureText: t('launchpool.actionFailed'),
    title: (stake) => ofSubject(t('launchpool.opStake'), `${plain(stake.amount)} ${stake.pool.stakeCoin}`, t),
    successText: (_answer, _stake, isHere) => (isHere ? undefined : t('launchpool.stakedToast')),
    clearForm: () => setPool(undefined),
    // The dialog that could show the success is gone.
    moveOn: () => notifySuccess(t('launchpool.stakedToast')),
  })

  function close() {
    action.clear()
    setPool(undefined)
  }

  function confirmPoolStake() {
    // Once a send may have gone through, the balance is left out of the check. A stake of 7000 out
    // of 12,230.55 may already have left 5,230.55, and the same 7000 would then be refused when it
    // is repeated.
    const amount = checkStake(typed, action.mayHaveGoneThrough ? undefined : available)
    if (pool && amount) action.run({ pool, amount })
    else action.refuse(t('launchpool.invalidAmount'))
  }

  return {
    pool,
    open(next: LaunchpoolPool) {
      // The button may have been rendered a second ago.
      if (statusOf(next, Date.now()) !== 'ACTIVE') return
      action.clear()
      setTyped('')
      setPool(next)
      void wallet.refetch()
    },
    close,
    typed,
    setTyped,
    available,
    busy: action.busy,
    problem: action.problem,
    confirmPoolStake,
  }
}
