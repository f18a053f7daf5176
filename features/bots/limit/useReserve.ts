import { useState } from 'react'
import { outcomeUnknown } from '#/core/api/failure'
import { amountReason } from '#/core/inputs/amountReason'
import { useTranslation } from '#/core/texts/i18n'
import { useFailureAlert, useRestartBot, useStartBot } from '#/features/bots/botActions'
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
  const [before] = useState(() => prefillRestartReserve(instance, strategy))
  const [coin, setCoin] = useState(before.reserveCoin)
  const [amount, setAmount] = useState(mode === 'restart' ? before.reserveAmount : '')

  const isRestart = mode === 'restart'
  const failed = t(isRestart ? 'bots.actions.restartFailed' : 'bots.actions.startFailed')
  const heading = t(isRestart ? 'bots.actions.restartBot' : 'bots.actions.startBot')
  const alert = useFailureAlert(heading, failed, heading)
  const outcome = {
    onDone: onClose,
    onFailed(failure: unknown) {
      if (!outcomeUnknown(failure)) return undefined
      // It may run by now. Pressed again, a restart could begin a second bot: the list behind tells.
      onClose()
      return alert(failure)
    },
  }
  const start = useStartBot(instance.id, outcome)
  const restart = useRestartBot(row, {
    ...outcome,
    // Not `moveOn`: the notice of the restart may close the sheet before the answer comes.
    onDone(botId) {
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
    confirm() {
      const limit = checkSpendingLimit(strategy?.type, coin, amount)
      if (!limit) return action.refuse(amountReason(amount, t('bots.errors.reserveRequired'), t))
      return action.run(limit)
    },
  }
}
