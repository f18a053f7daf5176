import { useQuery } from '@tanstack/react-query'
import { router } from 'expo-router'
import { useAction } from '#/core/actions/useAction'
import { useQuestion } from '#/core/actions/useQuestion'
import { asRecord, readNumber } from '#/core/answers/readAnswer'
import { apiPost } from '#/core/api/client'
import { actionFailure, adviceWhenUnknown, mayHaveBeenDone } from '#/core/api/failure'
import { ORDER_SOURCE_MOBILE } from '#/core/api/send'
import { getToken } from '#/core/api/token'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { positive } from '#/core/format/amount'
import { fmtAmount, fmtExactPrice } from '#/core/format/numbers'
import { amountReason } from '#/core/inputs/amountReason'
import { useTranslation, type TextKey } from '#/core/texts/i18n'
import { notifyError, notifySuccess } from '#/core/ui/toast'
import { contractsQuery, readPositions } from '#/features/futures/futuresQueries'
import { HIGH_LEVERAGE_THRESHOLD } from '#/features/futures/rules/leverage'
import { baseOf, streamSymbol } from '#/features/futures/rules/pairs'
import { useAssetModes } from '#/features/futures/tabQueries'
import { useFuturesTab } from '#/features/futures/tabState'
import { latestMark, latestTicker } from '#/market-data/futures/useFuturesStream'
import { changeDraft, orderAction, useOrderDraft } from './draft'
import { amountToSend, estimateOrder, type OrderInputs } from './estimates'
import {
  afterOrder,
  checkOrder,
  fitDraft,
  orderFields,
  wrongText,
  type OrderDraft,
  type OrderProblem,
  type Side,
} from './orderRules'

const problemKeys: Record<OrderProblem, TextKey> = {
  amount: 'trading.orders.adjustMargin.amountTooSmall',
  price: 'markets.margin.toasts.enterValidPrice',
  trigger: 'markets.futures.toasts.enterValidTrigger',
  noMarketPrice: 'trading.orderForm.noMarketPrice',
  tpAboveLong: 'markets.futures.toasts.tpMustBeAboveEntryLong',
  slBelowLong: 'markets.futures.toasts.slMustBeBelowEntryLong',
  tpBelowShort: 'markets.futures.toasts.tpMustBeBelowEntryShort',
  slAboveShort: 'markets.futures.toasts.slMustBeAboveEntryShort',
}

/** The order as it was checked, and confirmed if there was a question. Exactly this is sent. */
interface Order {
  draft: OrderDraft
  fields: Record<string, string>
  /** Names the order in toasts and dialogs. */
  title: string
}

/** Places the order in the form, after a question if it needs one, or says why it can't. */
export function usePlaceOrder(inputs: OrderInputs) {
  const { t } = useTranslation()
  const pair = useFuturesTab((tab) => tab.pair)
  const ask = useQuestion({ about: pair })
  const contracts = useQuery(contractsQuery)
  const assetMode = useAssetModes().mode

  const tellSuccess = (answer: unknown, { draft }: Order) => {
    const { reduceOnly, positionsReduced } = asRecord(answer)
    if (reduceOnly) return t('markets.futures.reducedPositions', { count: readNumber(positionsReduced) })
    return draft.closing || draft.orderType === 'market'
      ? t('markets.futures.positionOpened')
      : t('trading.orderForm.placed')
  }
  const action = useAction({
    name: orderAction(pair),
    about: pair,
    typed: [useOrderDraft((draft) => draft.amount)],
    send: ({ fields }: Order) => apiPost('/tx/futures-order/open', fields, { headers: ORDER_SOURCE_MOBILE }),
    refresh: moneyMoved,
    // Until the positions have been read again, 50% would be half of the old size.
    busyUntilRead: inputs.draft.closing && readPositions,
    failureText: t('markets.futures.openFailed'),
    title: ({ title }) => title,
    successText: tellSuccess,
    clearForm: (_answer, { draft }) => changeDraft(afterOrder(draft, useOrderDraft.getState())),
    moveOn: (answer, order) => notifySuccess(tellSuccess(answer, order)),
    onFailure: (failure, _order, isHere) => {
      if (!isHere) return undefined
      // The form is as narrow as a toast: after a lost answer it says what to do, not what the network said.
      const words = mayHaveBeenDone(failure)
        ? adviceWhenUnknown(t)
        : actionFailure(failure, t('markets.futures.openFailed'), t)
      notifyError(words)
      return words
    },
  })

  function validateAndSubmit(side: Side): void {
    if (!getToken()) return router.push('/(auth)/login')
    if (action.busy) return undefined
    const isRetry = action.mayHaveGoneThrough && inputs.draft.side === side
    changeDraft({ side })
    if (!action.mayHaveGoneThrough) action.clear()
    const contract = contracts.data?.[pair]
    if (!contract) {
      if (contracts.data) return action.refuse(t('markets.futures.pairNotConfigured'))
      if (contracts.isError) void contracts.refetch()
      return action.refuse(t('markets.futures.marketDataLoading'))
    }
    const symbol = streamSymbol(pair)
    const markPrice = latestMark(symbol)
    const typed = useOrderDraft.getState()
    const draft = { ...typed, ...fitDraft(typed, contract, assetMode) }
    if (!isRetry) draft.amount = amountToSend({ ...inputs, draft, contract }, markPrice)
    if (draft.amount !== typed.amount) changeDraft({ amount: draft.amount })
    const problem = checkOrder(draft, contract, {
      markPrice,
      lastPrice: latestTicker(symbol)?.close ?? 0,
    })
    if (problem === 'noMarketPrice') return action.refuse(t(problemKeys[problem]))
    if (problem) return action.refuse(amountReason(wrongText(problem, draft), t(problemKeys[problem]), t))
    const size = {
      side: t(side === 'long' ? 'markets.futures.long' : 'markets.futures.short'),
      amount: fmtAmount(positive(draft.amount)!.toNumber()),
      base: baseOf(pair),
    }
    const closes = t(`markets.futures.form.${side === 'short' ? 'closeLong' : 'closeShort'}`)
    const order = {
      draft,
      fields: orderFields(pair, draft, contract),
      title: `${draft.closing ? closes : size.side} ${size.amount} ${size.base}`,
    }
    if (draft.leverage < HIGH_LEVERAGE_THRESHOLD) return action.run(order)
    const liquidation = estimateOrder({ ...inputs, draft, contract }, markPrice).liquidation[side]
    const closeQuestion = {
      title: t('markets.futures.positions.closePosition'),
      message: t('markets.futures.positions.closeQuestion', {
        dir: t(side === 'short' ? 'markets.futures.long' : 'markets.futures.short'),
        size: size.amount,
        symbol: pair,
      }),
    }
    const openQuestion = {
      title: t('markets.futures.confirmOpenTitle'),
      message: t('markets.futures.confirmOpenBody', {
        ...size,
        leverage: draft.leverage,
        liq: liquidation === undefined ? '—' : fmtExactPrice(liquidation),
      }),
    }
    return ask({
      ...(draft.closing ? closeQuestion : openQuestion),
      onConfirm: () => action.run(order),
    })
  }

  const { busy, problem, success, hasTypedOn, clear } = action
  return { validateAndSubmit, busy, problem: hasTypedOn ? '' : problem, success, onClose: clear }
}
