/*
 * Holds the coin and amount typed for a bot and sends them as its spending limit, through either
 * the start or the restart action. Both actions are set up on every render, because hooks can't be
 * called conditionally; `mode` then picks the one that is run and reported on.
 */
import { useState } from 'react'
import { amountReason } from '#/core/inputs/amountReason'
import { useTranslation } from '#/core/texts/i18n'
import { useRestartBot, useStartBot } from '#/features/bots/botActions'
import type { BotListRow } from '#/features/bots/botRecords'
import { checkSpendingLimit, prefillRestartReserve } from '#/features/bots/botRules'

export type ReserveMode = 'start' | 'restart'

export function useReserve(
  row: BotListRow,
  mode: ReserveMode,
  onClose: () => void,
  onRestarted: ((botId: string) => void) | undefined,
) {
  const { t } = useTranslation()
  const { instance, strategy } = row
  // Worked out on the first render only, so a newer row from a poll leaves the typed values alone.
  const [before] = useState(() => prefillRestartReserve(instance, strategy))
  const [coin, setCoin] = useState(before.reserveCoin)
  // A start keeps the prefilled coin but leaves the amount empty; a restart offers both.
  const [amount, setAmount] = useState(mode === 'restart' ? before.reserveAmount : '')

  const isRestart = mode === 'restart'
  const start = useStartBot(instance.id, { onSuccess: onClose })
  const restart = useRestartBot(row, {
    // Not `moveOn`: the socket may tell of the restart, and so close the sheet, before the answer comes.
    onSuccess(botId) {
      onClose()
      if (botId) onRestarted?.(botId)
    },
  })
  const action = isRestart ? restart : start

  return {
    coin,
    setCoin,
    amount,
    setAmount,
    busy: action.busy,
    problem: action.problem,
    confirmStartOrRestart() {
      const limit = checkSpendingLimit(strategy?.type, coin, amount)
      // Without a limit nothing is sent: the action is given a reason worked out from the amount
      // instead.
      if (!limit) return action.refuse(amountReason(amount, t('bots.errors.reserveRequired'), t))
      return action.run(limit)
    },
  }
}
