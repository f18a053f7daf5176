import { useQuery, useQueryClient } from '@tanstack/react-query'
import { useState } from 'react'
import { useTask } from '#/core/actions/useTask'
import { apiPost } from '#/core/api/client'
import { actionFailure, outcomeUnknown } from '#/core/api/failure'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { readText } from '#/core/format/lenient'
import { useTranslation } from '#/core/texts/i18n'
import { depositHistoryQuery, recoverHistoryQuery } from '#/features/wallet/deposit/depositQueries'
import { readRecoverResult, recoverNetworksQuery, type RecoverResult } from './recoverQueries'

export function useRecover(link: { coin?: unknown }) {
  const { t } = useTranslation()
  const cache = useQueryClient()
  const [coin, setCoin] = useState(() => readText(link.coin).toUpperCase() || 'ETH')
  const [selectedId, setSelectedId] = useState<number>()
  const [hash, setHash] = useState('')
  const [amount, setAmount] = useState('')
  const { busy, run } = useTask()
  const [error, setError] = useState('')
  const [success, setSuccess] = useState('')
  const [result, setResult] = useState<RecoverResult>()

  const networks = useQuery(recoverNetworksQuery(coin))
  const shown = networks.data ?? []
  const option =
    shown.find(({ network }) => network?.id !== undefined && network.id === selectedId) ?? shown[0]
  const networkId = option?.network?.id

  const clearOutcome = () => {
    setError('')
    setSuccess('')
    setResult(undefined)
  }

  async function doRecover() {
    clearOutcome()
    try {
      const found = await apiPost('/uc/deposit/recover', { txHash: hash.trim(), networkId: `${networkId}` })
      setResult(readRecoverResult(found, coin))
      setSuccess(t('wallet.recover.depositRecoveredMsg'))
      // What was typed meanwhile is for the next one.
      setHash((now) => (now === hash ? '' : now))
      setAmount((now) => (now === amount ? '' : now))
      refresh()
    } catch (failure) {
      setError(actionFailure(failure, t('wallet.recover.errRecoveryFailed'), t))
      if (outcomeUnknown(failure)) refresh()
    }
  }

  function refresh() {
    moneyMoved(cache)
    for (const { queryKey } of [recoverHistoryQuery, depositHistoryQuery])
      void cache.invalidateQueries({ queryKey })
  }

  return {
    coin,
    networks,
    shown,
    networkId,
    hash,
    amount,
    busy,
    error,
    success,
    result,
    ready: hash.trim() !== '' && networkId !== undefined,
    pickCoin: (next: string) => {
      if (!cache.getQueryData(recoverNetworksQuery(next).queryKey)) setSelectedId(undefined)
      setCoin(next)
      clearOutcome()
    },
    pickNetwork: setSelectedId,
    typeHash: setHash,
    typeAmount: setAmount,
    doRecover: () => void run(doRecover),
  }
}
