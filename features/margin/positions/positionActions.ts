import Big from 'big.js'
import { useIsRunning } from '#/core/actions/running'
import { ifReadable } from '#/core/actions/unconfirmed'
import { useAction } from '#/core/actions/useAction'
import { useQuestion } from '#/core/actions/useQuestion'
import { apiPost, holdSession } from '#/core/api/client'
import { REQUEST_TIMEOUT_MS } from '#/core/api/send'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { useTranslation } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import { notifyError } from '#/core/ui/toast'
import { changeMargin, useMargin } from '#/features/margin/marginState'
import type { MarginWallet } from '#/features/margin/rules/records'
import { isSamePosition, positionsIn } from '#/features/margin/rules/wallets'
import { useWallets } from '#/features/margin/selection'
import {
  checkLevels,
  closableShare,
  closeFields,
  closesOnce,
  levelFields,
  type TypedLevels,
} from './closeRules'

/** Closing a position and setting its levels share a name: only one runs at a time. */
function useActionName({ coin, pairSymbol }: MarginWallet): string {
  const walletType = useMargin((margin) => margin.walletType)
  return ['margin-position', walletType, coin, pairSymbol].join(' ')
}
export const usePositionBusy = (position: MarginWallet): boolean => useIsRunning(useActionName(position))

/**
 * The position as last read: a part may have been closed since its sheet was opened. Undefined when it is gone, as
 * after a closing whose answer was lost: a short that is closed twice would buy coins that nobody wanted.
 */
export function useCurrent(position: MarginWallet): MarginWallet | undefined {
  const wallets = useWallets().data
  return wallets ? positionsIn(wallets).find((one) => isSamePosition(one, position)) : position
}

/**
 * Reads the position from the exchange. When that fails, the one on screen has to do. `isInDoubt`: some of the position may
 * have been closed since. Then a failure throws, unless this share of it can't be closed twice.
 */
function useReading(position: MarginWallet) {
  const { t } = useTranslation()
  const wallets = useWallets()
  const shown = useCurrent(position)
  return async function read(fraction: number, isInDoubt: boolean): Promise<MarginWallet | undefined> {
    const needSameSession = holdSession()
    // A read that is under way since the last closing is new enough.
    const reading = wallets.refetch({ throwOnError: true, cancelRefetch: false })
    const now = (await ifReadable(reading, isInDoubt ? REQUEST_TIMEOUT_MS : undefined))?.data
    needSameSession()
    if (!now && isInDoubt && !(shown && closesOnce(shown, fraction))) throw new Error(t('common.loadError'))
    return now ? positionsIn(now).find((one) => isSamePosition(one, position)) : shown
  }
}

export const closeSheet = () => changeMargin({ managing: undefined })

/** When each position was last closed, even in part: the list shows it unchanged until it has been read again. */
const closedAt = new Map<string, number>()

export function useClosePosition(position: MarginWallet) {
  const { t } = useTranslation()
  const ask = useQuestion()
  const walletType = useMargin((margin) => margin.walletType)
  const readAt = useWallets().dataUpdatedAt
  const read = useReading(position)
  const shown = useCurrent(position) ?? position
  const name = useActionName(position)
  const { run: doClosePosition } = useAction({
    name,
    async send(fraction: number, press) {
      // A short that is closed twice would buy coins that nobody wanted: what counts is what is left of it.
      const current = await read(fraction, press.isRepeat || (closedAt.get(name) ?? 0) > readAt)
      const fields = current ? closeFields(current, fraction, walletType) : 'nothing'
      if (typeof fields === 'string')
        throw new Error(t(fields === 'nothing' ? 'margin.close.noQty' : 'margin.close.failed'))
      return apiPost('/uc/margin/trade/order', fields)
    },
    refresh: moneyMoved,
    failureText: t('margin.close.failed'),
    asToast: true,
    // The title doesn't name the share: after a lost 50 %, 100 % is a repeat, too, and has to read what is left.
    title: () => ofSubject(t('margin.confirmCloseTitle'), position.coin, t),
    successText: () => t('margin.close.done'),
    onSuccess: () => void closedAt.set(name, Date.now()),
    typed: [],
    clearForm: closeSheet,
  })

  return function confirmClosePosition(wanted: number) {
    const share = new Big(closableShare(shown, wanted))
    const what = { pct: share.times(100).round(0, Big.roundDown).toFixed(), coin: position.coin }
    ask({
      title: t('margin.confirmCloseTitle'),
      message: t('margin.confirmCloseDesc', what),
      confirm: t('markets.futures.form.close'),
      danger: true,
      // Not `share`: an order that fills while the question is open leaves a smaller position, all of it free.
      onConfirm: () => doClosePosition(wanted),
    })
  }
}

/** `onEmptied` shows the standing level again in a field that was emptied: the exchange can't take levels away. */
export function useLevels(position: MarginWallet, onEmptied: () => void) {
  const { t } = useTranslation()
  const walletType = useMargin((margin) => margin.walletType)
  const { run } = useAction({
    name: useActionName(position),
    safeToRepeat: true,
    send: (fields: Record<string, string>) => apiPost('/uc/margin/trade/sl-tp', fields),
    refresh: moneyMoved,
    failureText: t('margin.sltp.failed'),
    asToast: true,
    title: () => ofSubject(t('margin.tpSl'), position.coin, t),
    successText: () => t('margin.sltp.done'),
    typed: [],
    clearForm: closeSheet,
  })

  return function doSetSlTp(typed: TypedLevels) {
    const check = checkLevels(typed, position)
    if (check === 'ready') return run(levelFields(typed, position, walletType))
    if (check === 'unchanged') return closeSheet()
    if (check === 'emptied') onEmptied()
    return notifyError(t(check === 'emptied' ? 'margin.sltp.empty' : 'markets.margin.toasts.enterValidPrice'))
  }
}
