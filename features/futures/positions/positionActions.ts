import type Big from 'big.js'
import { withRequestId } from '#/core/actions/requestId'
import { useAction } from '#/core/actions/useAction'
import { asRecord, readNumber } from '#/core/answers/readAnswer'
import { apiFetch, apiPost, dataOf } from '#/core/api/client'
import { mayHaveBeenDone } from '#/core/api/failure'
import { ORDER_SOURCE_MOBILE } from '#/core/api/send'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { plain } from '#/core/format/amount'
import { showAlert } from '#/core/overlays/alert'
import { randomBytes } from '#/core/platform/random'
import { useTranslation, type TFunction } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import { positionsQuery, readPositions, showPositions } from '#/features/futures/futuresQueries'
import { positionKey, type FuturesPosition } from '#/features/futures/rules/positions'
import { REVERSE_PATH, reverseOutcome, reverseParams } from '#/features/futures/rules/reverse'
import { closeRequest } from './closeRules'
import type { MarginChange } from './marginRules'
import { isCoinM, settleCoinOf } from './positionFigures'

/** Each position is changed on its own: one that is being closed keeps nobody from closing another. */
export const closeAction = (position: FuturesPosition): string => `close-position ${positionKey(position)}`
export const reverseAction = (position: FuturesPosition): string =>
  `reverse-position ${positionKey(position)}`

/** Closes the position, or a part of it. True when the exchange could fill only some of that. */
async function doClose(position: FuturesPosition, size: Big | 'all'): Promise<boolean> {
  const { path, fields } = closeRequest(position, size)
  return readNumber(asRecord(await apiPost(path, fields)).fillsFailed) > 0
}

/** A dialog and no toast, wherever the user is now: what they believe to be closed is still at risk. */
function tellPartlyClosed(t: TFunction): undefined {
  showAlert(t('markets.futures.positions.partlyClosedTitle'), t('markets.futures.positions.partlyClosed'))
}

// The titles below name a position by its `symbol`. `pairSymbol` may come later, with the list of contracts, and under
// another title a retry would pass for something new.

export function useClosePosition(position: FuturesPosition, typed: string | undefined, onClosed: () => void) {
  const { t } = useTranslation()
  const unit = isCoinM(position) ? `${t('markets.futures.positions.contracts')} ` : ''
  return useAction({
    name: closeAction(position),
    about: positionKey(position),
    typed: [typed ?? 'all'],
    send: (size: Big | 'all') => doClose(position, size),
    refresh: moneyMoved,
    // The sheet works out its 50% from the size that was read last.
    busyUntilRead: readPositions,
    failureText: t('markets.futures.toasts.networkError'),
    title: (size) => {
      const amount = plain(size === 'all' ? position.volume : size)
      return ofSubject(t('markets.futures.positions.closePosition'), `${amount} ${unit}${position.symbol}`, t)
    },
    // A toast for users who have left the sheet. For all others it closes, which says enough.
    successText: (partly) => (partly ? tellPartlyClosed(t) : t('markets.stocks.closed')),
    failureTitle: () => t('markets.futures.positions.closeFailed'),
    clearForm: (partly) => {
      if (!partly) onClosed()
    },
  })
}

export function useCloseAll(noneStays: boolean, onClosed: () => void) {
  const { t } = useTranslation()
  const closed = t(noneStays ? 'markets.forex.closedAll' : 'markets.stocks.closed')
  return useAction({
    name: 'close-all-positions',
    send: async (positions: readonly FuturesPosition[]) => {
      const results = await Promise.allSettled(positions.map((position) => doClose(position, 'all')))
      const failures = results.filter((result) => result.status === 'rejected')
      // One refusal must not hide that another position may have been closed.
      const failure = failures.find(({ reason }) => mayHaveBeenDone(reason)) ?? failures[0]
      if (!failure) return results.some((result) => result.status === 'fulfilled' && result.value)
      throw failure.reason
    },
    refresh: moneyMoved,
    failureText: t('markets.futures.positions.closeAllFailed'),
    asToast: true,
    title: () => t('markets.futures.positions.closeAllTitle'),
    successText: (partly) => (partly ? tellPartlyClosed(t) : closed),
    typed: [],
    clearForm: (partly) => {
      if (!partly) onClosed()
    },
  })
}

/** The exchange answered, and said no. */
class Refused extends Error {}

export function useReversePosition(position: FuturesPosition | undefined, onEnd: () => void) {
  const { t } = useTranslation()
  return useAction({
    name: position ? reverseAction(position) : 'reverse-position',
    about: position && positionKey(position),
    send: async (target: FuturesPosition) => {
      const answer = await apiFetch(REVERSE_PATH, {
        method: 'POST',
        headers: ORDER_SOURCE_MOBILE,
        body: new URLSearchParams(reverseParams(target)).toString(),
        retries: 0,
      })
      // Without a `code` a gateway has answered, not the exchange: `dataOf` throws that as an unknown outcome.
      if (typeof answer.code !== 'number') dataOf(answer)
      const outcome = reverseOutcome(answer)
      if (outcome.kind === 'refused') throw new Refused(outcome.message)
      return outcome
    },
    refresh: moneyMoved,
    failureText: t('markets.futures.positions.reverseFailed'),
    asToast: true,
    title: (target) => ofSubject(t('markets.futures.positions.reversePosition'), target.symbol, t),
    successText: (outcome) => {
      if (outcome.kind === 'reversed') return t('markets.futures.positions.reversed')
      showAlert(
        t('markets.futures.positions.reversePosition'),
        `${t('markets.futures.positions.closedNotReversed')}\n\n${outcome.message}`.trim(),
      )
      return undefined
    },
    typed: [],
    clearForm: onEnd,
    onFailure: (failure) => {
      if (failure instanceof Refused) onEnd()
      return undefined
    },
  })
}

const dice = () => new DataView(randomBytes(4).buffer).getUint32(0) % 1_000_000_001

export function useMarginChange(
  position: FuturesPosition,
  typed: readonly string[],
  { onChanged, clearForm }: { onChanged: (change: MarginChange) => void; clearForm: () => void },
) {
  const { t } = useTranslation()
  const title = t('markets.futures.positions.adjustMargin')
  return useAction({
    name: `adjust-margin ${position.id}`,
    about: position.id,
    send: ({ position: orderId, mode, amount }: MarginChange, press) =>
      withRequestId(
        press,
        {
          kind: 'adj',
          sent: [orderId, mode, plain(amount)],
          newId: () => `adj-${orderId}-${Date.now()}-${dice()}`,
          newIdAfterRefusal: true,
          send: (reqId) => apiPost(`/tx/futures/${mode}-margin`, { orderId, amount: plain(amount), reqId }),
        },
        // Without `proves`: this list keeps its old rows while it can't be read.
        {
          list: positionsQuery,
          trace: (parts) => showPositions(parts).find(({ id }) => id === orderId)?.addedMargin ?? 0,
        },
      ),
    refresh: moneyMoved,
    failureText: t('markets.futures.toasts.networkError'),
    title: ({ mode, amount }) => {
      const sum = `${mode === 'add' ? '+' : '-'}${plain(amount)} ${settleCoinOf(position)}`
      return ofSubject(title, `${position.symbol} ${sum}`, t)
    },
    successText: (_answer, { mode }) =>
      t(mode === 'add' ? 'markets.futures.positions.marginAdded' : 'markets.futures.positions.marginReduced'),
    successTitle: () => title,
    failureTitle: () => title,
    onSuccess: (_answer, change) => onChanged(change),
    typed,
    clearForm,
  })
}
