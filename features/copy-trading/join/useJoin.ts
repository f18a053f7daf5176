/*
 * Takes the joining of a trader from typed text to the sent request. The typed strings are state
 * here; checkBudget judges the budget on each render, while review reads the limit per trade and
 * asks the user, and only a confirmed question runs the join action. Balance and follows together
 * decide whether the form is ready. After a problem it isn't ready as long as the follows are
 * being fetched or have failed.
 */
import { useState } from 'react'
import { useAction } from '#/core/actions/useAction'
import { useQuestion } from '#/core/actions/useQuestion'
import { apiPost } from '#/core/api/client'
import { readNow } from '#/core/api/queryClient'
import { ORDER_SOURCE_MOBILE } from '#/core/api/send'
import { plain } from '#/core/format/amount'
import { amountReason } from '#/core/inputs/amountReason'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { isUnread } from '#/core/ui/QueryView'
import { nameOf, twoDecimals } from '#/features/copy-trading/copyFigures'
import {
  copyingChanged,
  followingQuery,
  futuresUsdtQuery,
  useFollowing,
} from '#/features/copy-trading/copyQueries'
import { isCopying, type CopyFollow, type CopyTrader } from '#/features/copy-trading/copyRows'
import { checkBudget, readPerTrade, type CopyOrderSize } from './joinRules'

/**
 * JoinModal looks up the running request by this string, and the id keeps the attempts for
 * different traders apart.
 */
export const joinAction = (trader: CopyTrader | undefined) => `copy-trader ${trader?.id}`

export function useJoin(trader: CopyTrader, onClose: () => void) {
  const { t } = useTranslation()
  // A row for this trader isn't enough: one that isCopying rejects must not block a new join.
  const isFollow = (follow: CopyFollow) => follow.traderId === trader.id && isCopying(follow)
  const [typedBudget, setTypedBudget] = useState('')
  const [typedPerTrade, setTypedPerTrade] = useState('')
  const balance = useAccountQuery(futuresUsdtQuery)
  const following = useFollowing()
  // A list that isn't there yet counts as not followed here; knowsFollows is what holds back
  // sending until it is known.
  const followed = following.data?.some(isFollow) === true
  // The question closes when an earlier attempt turns out to have arrived.
  const ask = useQuestion({ about: String(followed) })
  const check = checkBudget(typedBudget, balance.data)
  const name = nameOf(trader.nickname, trader.id, t)

  const join = useAction({
    name: joinAction(trader),
    about: trader.id,
    typed: [typedBudget, typedPerTrade],
    send: ({ budget, perTrade }: CopyOrderSize) =>
      apiPost(
        '/uc/copy-trader/join',
        {
          traderId: trader.id,
          followerCategory: 0,
          allInvestAmount: plain(budget),
          amountPerOrder: plain(perTrade),
          sl: 0,
          tp: 0,
        },
        { headers: ORDER_SOURCE_MOBILE },
      ),
    refresh: copyingChanged,
    // Looks for proof that the join arrived: a current follow of this trader whose invested sum
    // equals the budget sent. Big compares by value, so 1000 and 1000.00 match, while a follow
    // with another sum doesn't count as this attempt.
    lookUp: async ({ budget }) =>
      (await readNow(followingQuery)).some((follow) => isFollow(follow) && budget.eq(follow.invested)),
    busyUntilRefreshed: true,
    failureText: t('copyTrading.join.failed'),
    title: ({ budget, perTrade }) =>
      `${t('social.copyTrading.followModal.title', { name })} · ${plain(budget)} / ${plain(perTrade)} USDT`,
    successText: () => t('copyTrading.join.successBody'),
    successTitle: () => t('copyTrading.join.successTitle'),
    clearForm: onClose,
  })

  // After a lost answer a second press might set money aside twice, also with another sum: the list has to tell first.
  const isUnsure = join.problem !== '' && (following.isFetching || following.isError)
  // Data from an earlier read stays in place during a refetch and after a failed one, so having
  // data isn't enough once there has been a problem.
  const knowsFollows = following.data !== undefined && !isUnsure
  // After a problem, a query that holds old data but failed its last read is listed too, so the
  // user gets a retry that can make the form ready again.
  const unread = [balance, following].filter(
    (query) => isUnread(query) || (query.isError && join.problem !== ''),
  )

  function review() {
    const { budget } = check
    if (!budget) return
    // The result is an amount or the name of a problem. With a budget of 333, '400' gives
    // 'perOrderExceedsCap', and the form refuses before any question appears.
    const perTrade = readPerTrade(typedPerTrade, budget)
    if (typeof perTrade === 'string')
      return join.refuse(amountReason(typedPerTrade, t(`copyTrading.join.${perTrade}`), t))
    // An earlier problem is wiped only when that attempt can't have gone through. Otherwise it
    // stays, and the check in isUnsure with it.
    if (!join.mayHaveGoneThrough) join.clear()
    // Numbers with two decimals are for the question only; the action gets the Big values
    // themselves.
    const [total, per] = [budget, perTrade].map((amount) => twoDecimals(amount.toNumber()))
    ask({
      title: t('copyTrading.join.confirmTitle'),
      message: t('copyTrading.join.confirmBody', { total, per, name }),
      onConfirm: () => join.run({ budget, perTrade }),
    })
  }

  return {
    budgetField: { value: typedBudget, onChangeText: setTypedBudget },
    perTradeField: { value: typedPerTrade, onChangeText: setTypedPerTrade },
    balance: balance.data,
    check,
    followed,
    /** The queries to try again before anything can be sent. */
    unread,
    ready: check.ready && knowsFollows && !followed,
    busy: join.busy,
    problem: join.problem,
    review,
  }
}
