import Big from 'big.js'
import { useIsRunning } from '#/core/actions/running'
import { useAction } from '#/core/actions/useAction'
import { useQuestion } from '#/core/actions/useQuestion'
import { apiPost } from '#/core/api/client'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { notifyError } from '#/core/overlays/toast'
import { useTranslation } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import { changeMargin, useMargin } from '#/features/margin/marginState'
import type { MarginWallet } from '#/features/margin/rules/records'
import { isSamePosition, positionsIn } from '#/features/margin/rules/wallets'
import { useWallets } from '#/features/margin/selection'
import { checkLevels, closeFields, levelFields, type Levels } from './closeRules'

/** A position is closed or given its levels, one at a time. */
const POSITION_ACTION = 'margin-position'
export const usePositionBusy = (): boolean => useIsRunning(POSITION_ACTION)

/**
 * As it is now: a part of it may be gone since its card was opened. Undefined when all of it is, as after a closing whose
 * answer was lost: a short that is closed twice would buy coins that nobody wanted.
 */
export function useCurrent(position: MarginWallet): MarginWallet | undefined {
  const wallets = useWallets().data
  return wallets ? positionsIn(wallets).find((one) => isSamePosition(one, position)) : position
}

/** Closes the sheet, unless it has been opened for another position meanwhile. */
function closeSheetOf(position: MarginWallet): void {
  if (useMargin.getState().managing === position) changeMargin({ managing: undefined })
}

export function useClosePosition(position: MarginWallet) {
  const { t } = useTranslation()
  const ask = useQuestion()
  const walletType = useMargin((margin) => margin.walletType)
  const current = useCurrent(position)
  const { run } = useAction({
    name: POSITION_ACTION,
    send: (fields: Record<string, string>) => apiPost('/uc/margin/trade/order', fields),
    refresh: moneyMoved,
    failed: t('margin.close.failed'),
    asToast: true,
    title: () => ofSubject(t('margin.confirmCloseTitle'), position.coin, t),
    told: () => t('margin.close.done'),
    onDone: () => closeSheetOf(position),
  })

  function doClosePosition(fraction: number) {
    const fields = current ? closeFields(current, fraction, walletType) : 'nothing'
    if (typeof fields === 'string')
      return notifyError(t(fields === 'nothing' ? 'margin.close.noQty' : 'margin.close.failed'))
    return run(fields)
  }

  return function confirmClosePosition(fraction: number) {
    const what = { pct: new Big(fraction).times(100).toFixed(), coin: position.coin }
    ask({
      title: t('margin.confirmCloseTitle'),
      message: t('margin.confirmCloseDesc', what),
      confirm: t('markets.futures.form.close'),
      danger: true,
      onConfirm: () => doClosePosition(fraction),
    })
  }
}

/** `onStanding` gets back the levels that stand, where one of them was emptied: the exchange can't take them away. */
export function useLevels(position: MarginWallet, onStanding: (levels: Levels) => void) {
  const { t } = useTranslation()
  const walletType = useMargin((margin) => margin.walletType)
  const { run } = useAction({
    name: POSITION_ACTION,
    send: (fields: Record<string, string>) => apiPost('/uc/margin/trade/sl-tp', fields),
    refresh: moneyMoved,
    failed: t('margin.sltp.failed'),
    asToast: true,
    title: () => ofSubject(t('margin.tpSl'), position.coin, t),
    told: () => t('margin.sltp.done'),
    onDone: () => closeSheetOf(position),
  })

  return function doSetSlTp(levels: Levels) {
    const check = checkLevels(levels, position)
    if (check.kind === 'ready') return run(levelFields(levels, position, walletType))
    if (check.kind === 'emptied') onStanding(check.standing)
    return notifyError(
      t(check.kind === 'emptied' ? 'margin.sltp.empty' : 'markets.margin.toasts.enterValidPrice'),
    )
  }
}
