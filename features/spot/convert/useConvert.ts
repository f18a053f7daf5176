/*
 * Runs the convert form. Only the two coins and the typed amount are stored; balance, quote and
 * check are worked out from them on each render. Asking checks the form, puts the question, and on
 * confirmation sends the conversion.
 */
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { useAction } from '#/core/actions/useAction'
import { useQuestion } from '#/core/actions/useQuestion'
import { noAnswerCame, readFailure } from '#/core/api/failure'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { availableOf, spotBalancesQuery } from '#/core/balances/wallets'
import { maxAmount, plain } from '#/core/format/amount'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import { useClock } from '#/core/ui/useClock'
import { rateQuery, sendConversion } from './convertQueries'
import { checkConversion, eightDecimals, isQuoteGood, secondsLeft, type Conversion } from './convertRules'

export function useConvert() {
  const { t } = useTranslation()
  const [coins, setCoins] = useState({ from: 'BTC', to: 'USDT' })
  const [typed, setTyped] = useState('')
  const now = useClock((time) => time)
  const { from, to } = coins

  const balances = useAccountQuery(spotBalancesQuery)
  const available = balances.data && availableOf(balances.data, from)
  const reading = useQuery(rateQuery(from, to))
  // A failed refetch leaves the last rate and its time in place, so the quote goes on ageing.
  // After a minute it is dropped, the check turns "unknown" and the button closes.
  const held = reading.data && { rate: reading.data, at: reading.dataUpdatedAt }
  const quote = isQuoteGood(held, now) ? held : undefined
  const check = checkConversion({ from, to, typed, available, rate: quote?.rate })

  const figures = (conversion: Conversion) => ({
    from: conversion.from,
    to: conversion.to,
    fromAmount: plain(conversion.amount),
    toAmount: eightDecimals(conversion.estimate),
  })
  const ask = useQuestion({ about: `${from} ${to}` })
  const action = useAction({
    name: 'convert',
    about: `${from} ${to}`,
    typed: [typed],
    send: sendConversion,
    refresh: moneyMoved,
    failureText: t('wallet.convert.errConversionFailed'),
    title: ({ from: given, to: got, amount }) =>
      ofSubject(t('wallet.convert.title'), `${plain(amount)} ${given} → ${got}`, t),
    // The price may have moved since; the history shows what really came.
    successText: (_answer, conversion) => {
      const told = figures(conversion)
      return t('wallet.convert.successConverted', { ...told, toAmount: `≈${told.toAmount}` })
    },
    successMs: Infinity,
    successTextStandsAlone: true,
    clearForm: () => setTyped(''),
  })

  function review() {
    const { conversion, problem } = check
    if (problem || !conversion) return
    // A warning that the last conversion may have gone through stays visible while the user is
    // asked again; other outcomes are cleared.
    if (!action.mayHaveGoneThrough) action.clear()
    ask({
      title: t('wallet.convert.title'),
      message: t('wallet.convert.confirmMsg', figures(conversion)),
      // Runs the conversion that the question described, even if a newer quote has come in
      // meanwhile.
      onConfirm: () => action.run(conversion),
    })
  }

  const choose = (next: typeof coins) => {
    setCoins(next)
    // The amount is counted in the source coin, so 0.5 BTC must not turn into 0.5 ETH. A new
    // target coin leaves it alone.
    if (next.from !== from) setTyped('')
    action.clear()
  }
  // An edit makes the last outcome outdated, so it is cleared along with each change.
  const type = (text: string) => {
    setTyped(text)
    action.clear()
  }
  return {
    from,
    to,
    typed,
    check,
    available,
    balances,
    action,
    rate: quote?.rate,
    seconds: quote && secondsLeft(quote, now),
    // Shown from the first failure on: the query tries again several times, and nobody should wait for the last.
    quoteFailure:
      reading.failureReason &&
      (noAnswerCame(reading.failureReason)
        ? t('wallet.convert.errNetwork')
        : readFailure(reading.failureReason, t('wallet.convert.errNetwork'))),
    refreshQuote: () => void reading.refetch(),
    type,
    // Goes through type, so filling in the maximum also clears the last outcome.
    fillMax: () => type(maxAmount(available ?? 0)),
    chooseFrom: (coin: string) => choose({ from: coin, to }),
    chooseTo: (coin: string) => choose({ from, to: coin }),
    // Swapping two different coins changes the source, which empties the amount as well.
    swap: () => choose({ from: to, to: from }),
    ask: review,
  }
}
