import { useQuery, useQueryClient } from '@tanstack/react-query'
import Big from 'big.js'
import { useEffect, useState } from 'react'
import { useTask } from '#/core/actions/useTask'
import { apiPost } from '#/core/api/client'
import { actionFailure, outcomeUnknown } from '#/core/api/failure'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { maxAmount, plain } from '#/core/format/amount'
import { asRecord, readText } from '#/core/format/lenient'
import { notifySuccess } from '#/core/overlays/toast'
import { useSignedIn } from '#/core/session/session'
import { useTranslation } from '#/core/texts/i18n'
import { transferBalanceQuery, transferCoinsQuery } from '#/features/wallet/overview/walletQueries'
import {
  checkTransfer,
  choose,
  isForexPair,
  startCoin,
  startPair,
  type TransferKind,
  type TransferPair,
} from './transferRules'

const errorKeys = {
  invalid: 'wallet.transfer.errEnterValidAmount',
  overBalance: 'wallet.transfer.errInsufficientBalance',
  sameWallet: 'wallet.transfer.errSameWallet',
}

export function useTransfer(link: { from?: unknown; to?: unknown; coin?: unknown }) {
  const { t } = useTranslation()
  const cache = useQueryClient()
  const signedIn = useSignedIn()
  const [pair, setPair] = useState(() => startPair(link.from, link.to))
  const [coin, setCoin] = useState(() => (isForexPair(pair) ? 'USDT' : startCoin(link.coin)))
  const [typed, setTyped] = useState('')
  const { busy: sending, run } = useTask()
  const [error, setError] = useState('')
  const [success, setSuccess] = useState('')

  const coins = useQuery({ ...transferCoinsQuery, enabled: signedIn })
  const held = useQuery({ ...transferBalanceQuery(pair.from, coin), enabled: signedIn && coin !== '' })
  const balance = held.data ?? new Big(0)
  const check = checkTransfer(typed, balance, pair)

  useEffect(() => {
    if (!success) return undefined
    const fade = setTimeout(() => setSuccess(''), 4000)
    return () => clearTimeout(fade)
  }, [success])

  const restart = () => {
    setTyped('')
    setError('')
    setSuccess('')
  }
  const change = (next: TransferPair) => {
    setPair(next)
    // Once the forex wallet was chosen, its coin stays.
    if (isForexPair(next)) setCoin('USDT')
    restart()
  }

  async function submit() {
    setError('')
    setSuccess('')
    if (check.problem || !check.amount) return setError(t(errorKeys[check.problem ?? 'invalid']))
    const amount = plain(check.amount)
    const forex = isForexPair(pair)
    try {
      const answer = forex
        ? await apiPost('/uc/forex/transfer', {
            direction: pair.to === 'forex' ? 'TO_FOREX' : 'FROM_FOREX',
            coin: 'USDT',
            amount,
          })
        : await apiPost('/uc/v2/asset/changev3', {
            currency_id: '0',
            currency_name: coin,
            from_field: pair.from,
            to_field: pair.to,
            amount,
          })
      const pending = forex && readText(asRecord(answer).status).toUpperCase() === 'PENDING'
      const message = pending
        ? t('mobile.transfer.forexPendingReview')
        : t('wallet.transfer.successTransferred', { amount, coin })
      setSuccess(message)
      notifySuccess(message)
      // An amount typed meanwhile is for the next transfer.
      setTyped((now) => (now === typed ? '' : now))
      refresh(forex)
    } catch (failure) {
      setError(actionFailure(failure, t('wallet.transfer.errTransferFailed'), t))
      if (outcomeUnknown(failure)) refresh(forex)
    }
  }

  function refresh(forex: boolean) {
    moneyMoved(cache)
    for (const key of [
      'transfer-balance',
      'transfer-coins',
      'withdraw-balances',
      ...(forex ? ['forex-account'] : []),
    ])
      void cache.invalidateQueries({ queryKey: [key] })
  }

  return {
    pair,
    coin,
    typed,
    sending,
    error,
    success,
    coins: coins.data ?? [],
    balance,
    balanceLoading: held.isFetching,
    check,
    balanceFailed: held.isError && !held.data,
    reloadBalance: () => void held.refetch(),
    onPickFrom: (kind: TransferKind) => change(choose(pair, 'from', kind)),
    onPickTo: (kind: TransferKind) => change(choose(pair, 'to', kind)),
    handleSwap: () => change({ from: pair.to, to: pair.from }),
    pickCoin: (next: string) => {
      setCoin(next)
      restart()
    },
    type: setTyped,
    handleMax: () => setTyped(maxAmount(balance)),
    submit: () => void run(submit),
  }
}
