/*
 * Provides the actions on what a user already has in forex: closing one position, cancelling one
 * pending order and closing several positions together. Closing one position puts a question first
 * and sends only after the user confirms; closing several sends as soon as it is run, so any
 * question is up to the caller. The hooks share the same notice times, and the two that close
 * positions can leave out their success message.
 */
import { useAction } from '#/core/actions/useAction'
import { useQuestion } from '#/core/actions/useQuestion'
import { ApiError } from '#/core/api/client'
import { advised, mayHaveBeenDone } from '#/core/api/failure'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { fmtAmount } from '#/core/format/numbers'
import { useCancelOrder } from '#/core/order-form/useCancelOrder'
import { useTranslation } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import { forexApi } from './forexQueries'
import type { ForexPendingOrder, ForexPosition } from './forexRecords'
import { orderTypeText, sideText } from './forexWords'
import { noticeTimes } from './noticeTimes'
import { usePriceText } from './usePriceText'

interface Quiet {
  /** For the positions screen: without a success message while its list shows what was done. */
  quiet?: boolean
}

/** Asks, then closes the whole position at the price of that moment. */
export function useClosePosition(position: ForexPosition, { quiet = false }: Quiet = {}) {
  const { t } = useTranslation()
  const { id, volume, symbol } = position
  const side = sideText(position.side, t)
  const title = t('markets.futures.positions.closePosition')
  const action = useAction({
    name: `forex-close ${id}`,
    safeToRepeat: true,
    about: id,
    send: forexApi.closePosition,
    refresh: moneyMoved,
    busyUntilRefreshed: true,
    failureText: t('markets.forex.closeError'),
    asToast: noticeTimes,
    title: () => ofSubject(title, symbol, t),
    // The message is dropped only when both `quiet` and `isHere` hold; in any other case it is
    // still given.
    successText: (_answer, _input, isHere) =>
      quiet && isHere ? undefined : t('markets.forex.positionClosed', { side, symbol }),
    successTextStandsAlone: true,
    failureTitle: () => t('markets.futures.positions.closeFailed'),
  })
  const ask = useQuestion({ about: id })
  return {
    busy: action.busy,
    // The volume is only there for the question. The action gets the id alone, so no part of a
    // position can be chosen here.
    ask: () =>
      ask({
        title,
        message: t(quiet ? 'markets.forexPositions.closeQuestion' : 'markets.forex.closeQuestion', {
          side,
          volume: fmtAmount(volume),
          symbol,
        }),
        confirm: t('markets.futures.form.close'),
        danger: true,
        onConfirm: () => action.run(id),
      }),
  }
}

export function useCancelPending(order: ForexPendingOrder) {
  const { t } = useTranslation()
  const { id, symbol, targetPrice, volume } = order
  const priceText = usePriceText(symbol)
  // Asking and sending are left to the shared hook; what is specific to forex, such as the price
  // text and the order type in words, is handed in.
  return useCancelOrder({
    market: 'forex',
    id,
    pair: symbol,
    figures: {
      price: priceText(targetPrice),
      amount: t('markets.forex.lots', { volume: fmtAmount(volume) }),
    },
    question: {
      title: t('markets.forex.cancelTitle'),
      message: t('markets.forex.cancelQuestion', { type: orderTypeText(order, t), symbol }),
      cancel: t('markets.forex.keep'),
      confirm: t('trading.orders.cancel'),
    },
    send: () => forexApi.cancelOrder(id),
    failureText: t('markets.forex.cancelError'),
    failureTitle: t('markets.forex.cancelFailed'),
    asToast: noticeTimes,
    successText: () => t('markets.forex.orderCancelled'),
  })
}

/** Closes all the given positions at once, and says how many failed. */
export function useCloseAll({ quiet }: Required<Quiet>) {
  const { t } = useTranslation()
  const failureText = t('markets.futures.positions.closeFailed')
  return useAction({
    name: 'forex-close-all',
    safeToRepeat: true,
    async send(positions: readonly ForexPosition[]) {
      // The requests start together, and `allSettled` waits for each one: with `Promise.all` the
      // first failure would end the wait and the count would be lost. If 2 of 5 are rejected, the
      // text says 3 closed and 2 failed. An empty list has no failures and ends as a success.
      const results = await Promise.allSettled(positions.map(({ id }) => forexApi.closePosition(id)))
      const failures = results.filter((result) => result.status === 'rejected')
      if (failures.length === 0) return
      const count = t('markets.forex.closedSome', {
        closed: results.length - failures.length,
        failed: failures.length,
      })
      // One doubtful failure decides for the whole batch: if any closing may have been done after
      // all, the error carries the count alone. Otherwise it is built from the first failure's
      // message and the count; `failures` can't be empty at this point.
      if (failures.some(({ reason }) => mayHaveBeenDone(reason))) throw new ApiError(count, -1)
      throw new Error(advised((failures[0]!.reason as Error).message, count))
    },
    refresh: moneyMoved,
    busyUntilRefreshed: true,
    failureText,
    asToast: noticeTimes,
    title: () => t('markets.forex.closeAllTitle'),
    successText: (_answer, _input, isHere) => (quiet && isHere ? undefined : t('markets.forex.closedAll')),
    successTextStandsAlone: true,
    failureTitle: () => failureText,
  })
}
