/*
 * Holds the pair, coin and typed amount of a transfer and works out the balance and the check anew
 * on each render, so these can't go stale. A new pair or coin empties the amount and clears the
 * last outcome; submitting hands the checked values to useAction, which sends them through
 * sendTransfer.
 */
import Big from 'big.js'
import { useState } from 'react'
import { useAction } from '#/core/actions/useAction'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { plain } from '#/core/format/amount'
import { useTranslation } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import { notifySuccess } from '#/core/ui/toast'
import { sendTransfer, type Transfer } from './sendTransfer'
import { useMovable } from './transferQueries'
import {
  checkTransfer,
  choose,
  coinsToMove,
  isForexPair,
  startCoin,
  startPair,
  type TransferKind,
  type TransferPair,
} from './transferRules'

export function useTransfer(link: { from?: unknown; to?: unknown; coin?: unknown }) {
  const { t } = useTranslation()
  const [pair, setPair] = useState(() => startPair(link.from, link.to))
  // A forex pair overrules the link: with to=forex and coin=btc the form starts with USDT.
  const [coin, setCoin] = useState(() => (isForexPair(pair) ? 'USDT' : startCoin(link.coin)))
  const [typed, setTyped] = useState('')

  const held = useMovable(pair.from, coin)
  const balance = held.data ?? new Big(0)
  // Takes `held.data` and not the zero from above, so an unknown balance is not judged as an empty
  // wallet.
  const check = checkTransfer(typed, held.data, pair)

  const successText = (pending: boolean, { amount, coin: moved }: Transfer) =>
    pending
      ? t('mobile.transfer.forexPendingReview')
      : t('wallet.transfer.successTransferred', { amount, coin: moved })
  const transfer = useAction({
    name: 'transfer',
    about: `${pair.from} ${pair.to} ${coin}`,
    typed: [typed],
    send: sendTransfer,
    refresh: moneyMoved,
    failureText: t('wallet.transfer.errTransferFailed'),
    // Built from what was sent, not from the fields, which may have changed since.
    title: (sent) => ofSubject(t('wallet.transfer.summaryTransfer'), `${sent.amount} ${sent.coin}`, t),
    successText,
    successTextStandsAlone: true,
    clearForm: () => setTyped(''),
    moveOn: (pending, sent) => notifySuccess(successText(pending, sent)),
  })

  const restart = () => {
    setTyped('')
    transfer.clear()
  }
  const change = (next: TransferPair) => {
    setPair(next)
    // Forex takes only USDT, which stays chosen when another wallet follows.
    if (isForexPair(next)) setCoin('USDT')
    restart()
  }

  return {
    pair,
    coin,
    typed,
    sending: transfer.busy,
    problem: transfer.problem,
    success: transfer.success,
    coins: coinsToMove(held.coins, pair),
    balance,
    held,
    check,
    onPickFrom: (kind: TransferKind) => change(choose(pair, 'from', kind)),
    onPickTo: (kind: TransferKind) => change(choose(pair, 'to', kind)),
    // Needs no choose(): two wallets that allow a transfer one way allow it the other way too.
    handleSwap: () => change({ from: pair.to, to: pair.from }),
    pickCoin: (next: string) => {
      setCoin(next)
      restart()
    },
    type: setTyped,
    // An invalid amount has no `check.amount`, so nothing runs. For the other problems the caller
    // must keep its button disabled.
    submit: () => check.amount && transfer.run({ pair, coin, amount: plain(check.amount) }),
  }
}
