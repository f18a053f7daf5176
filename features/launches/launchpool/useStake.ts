import { useQueryClient, type QueryClient } from '@tanstack/react-query'
import Big from 'big.js'
import { useState } from 'react'
import { isUnconfirmed, withRequestId } from '#/core/actions/requestId'
import { useAction } from '#/core/actions/useAction'
import { apiPost } from '#/core/api/client'
import { spotAvailableQuery } from '#/core/balances/balances'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { plain, positive } from '#/core/format/amount'
import { amountReason } from '#/core/inputs/amountReason'
import { notifySuccess } from '#/core/overlays/toast'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import { standingIn } from './poolQueries'
import { checkStake, statusOf, type LaunchpoolPool } from './poolRules'

export type StakeForm = ReturnType<typeof useStake>

interface Stake {
  pool: LaunchpoolPool
  amount: Big
  /** How things stood before. */
  standing: string | undefined
}
const operation = ({ pool, amount, standing }: Stake) => `stake:${pool.id}:${plain(amount)}:${standing}`

/** The lists show that the stake was made, although its answer was lost. */
function hasMoved(cache: QueryClient, { pool, standing }: Stake): boolean {
  const now = standingIn(cache, pool.id)
  return standing !== undefined && now !== undefined && now !== standing
}

/** The dialog's form belongs to the screen: what is on its way when the dialog closes still tells its outcome. */
export function useStake() {
  const { t } = useTranslation()
  const cache = useQueryClient()
  const [pool, setPool] = useState<LaunchpoolPool>()
  const [typed, setTyped] = useState('')
  const wallet = useAccountQuery(spotAvailableQuery)
  const available = pool && wallet.data && (wallet.data.exact.get(pool.stakeCoin.toUpperCase()) ?? new Big(0))

  const action = useAction<Stake, unknown>({
    name: 'launchpool-stake',
    about: pool && String(pool.id),
    typed: [typed],
    send: (stake: Stake) =>
      withRequestId('lp', operation(stake), (reqId) =>
        apiPost('/uc/launchpool/stake', { projectId: stake.pool.id, amount: plain(stake.amount), reqId }),
      ),
    refresh: moneyMoved,
    lookUp: hasMoved,
    failed: t('launchpool.actionFailed'),
    title: (stake) => ofSubject(t('launchpool.opStake'), `${plain(stake.amount)} ${stake.pool.stakeCoin}`, t),
    told: (_answer, _stake, isHere) => (isHere ? undefined : t('launchpool.stakedToast')),
    onDone: (_answer, stake) => setPool((now) => (now?.id === stake.pool.id ? undefined : now)),
    // The dialog that could show it is gone.
    moveOn: () => notifySuccess(t('launchpool.stakedToast')),
  })

  function close() {
    action.clear()
    setPool(undefined)
  }

  function confirmPoolStake() {
    const amount = positive(typed)
    const stake = pool && amount && { pool, amount, standing: standingIn(cache, pool.id) }
    const isRetry = stake && isUnconfirmed('lp', operation(stake))
    if (stake && checkStake(typed, isRetry ? undefined : available)) action.run(stake)
    else action.refuse(amountReason(typed, t('launchpool.invalidAmount'), t))
  }

  return {
    pool,
    open(next: LaunchpoolPool) {
      // What is drawn may be a second old.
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
