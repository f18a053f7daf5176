import { useState } from 'react'
import { allProblems } from '#/core/actions/problems'
import { useAction } from '#/core/actions/useAction'
import { readNumber, readText } from '#/core/answers/readAnswer'
import { availableOf, spotBalancesQuery } from '#/core/balances/wallets'
import { fmtAmount } from '#/core/format/numbers'
import { keptFields, useKeptForm } from '#/core/session/keptForm'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import type { StepUpKind } from '#/core/step-up/stepUpRules'
import { useOutflowStepUp } from '#/core/step-up/useOutflowStepUp'
import { useTranslation } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import { GIFT_CARD_STYLES, type StyleId } from '#/features/gift-cards/giftCardDesigns'
import { cardsChanged } from '#/features/gift-cards/giftCardQueries'
import type { SharedCard } from '#/features/gift-cards/my-cards/useShareCard'
import { createCards, type CardOrder } from './createCards'
import { priceCards } from './createRules'

export interface CreatedGiftCard extends SharedCard, CardOrder {
  shared: boolean
}

export type CreateForm = ReturnType<typeof useCreateCard>

const PAGE = '/gift-cards'

/** Turns money of the spot wallet into gift cards. `showing`: whether the form is what people see. */
export function useCreateCard(showing: boolean) {
  const { t } = useTranslation()
  const [kept] = useState(() => keptFields(PAGE))
  const [style, setStyle] = useState((kept?.style as StyleId | undefined) ?? GIFT_CARD_STYLES[0].id)
  const [coin, setCoin] = useState(readText(kept?.coin) || 'USDT')
  const [typed, setTyped] = useState(readText(kept?.typed))
  const [quantity, setQuantity] = useState(readNumber(kept?.quantity) || 1)
  const [message, setMessage] = useState(readText(kept?.message))
  const [order, setOrder] = useState<CardOrder>()
  const [created, setCreated] = useState<CreatedGiftCard>()

  const balances = useAccountQuery(spotBalancesQuery, showing)
  const balance = balances.data && availableOf(balances.data, coin)

  const create = useAction<CardOrder & { codes: Record<string, string> }, CreatedGiftCard>({
    name: 'gift-card-create',
    about: coin,
    typed: [typed, String(quantity), message, style, String(showing)],
    async send({ codes, ...sent }, press) {
      return { ...sent, ...(await createCards(press, sent, codes)), shared: false }
    },
    refresh: cardsChanged,
    failureText: t('giftCards.create.createFailed'),
    title: ({ total, coin: paid }) =>
      ofSubject(t('giftCards.create.confirmTitle'), `${fmtAmount(total)} ${paid}`, t),
    // While the form is in sight, the new card itself shows the success.
    successText: (_answer, _sent, isHere) => (isHere ? undefined : t('giftCards.create.createSuccess')),
    onSuccess(card) {
      stepUp.reset()
      setCreated(card)
      setTyped('')
      setMessage('')
      setQuantity(1)
    },
    onFailure: (failure) => (stepUp.handleRefusal(failure) ? '' : undefined),
  })
  const price = priceCards(typed, quantity, create.mayHaveGoneThrough || create.busy ? undefined : balance)
  const stepUp = useOutflowStepUp(
    create,
    { purpose: 'giftcard_create', coin, amount: price.amount ?? typed.trim() },
    undefined,
    kept?.step as StepUpKind | undefined,
  )
  const fields = { style, coin, typed, quantity, message, step: stepUp.step }
  useKeptForm(showing && typed !== '' ? { page: PAGE, fields, action: create } : undefined)

  return {
    style,
    setStyle,
    coin,
    pickCoin(next: string) {
      setCoin(next)
      create.clear()
    },
    typed,
    type(text: string) {
      setTyped(text)
      create.clear()
    },
    quantity,
    setQuantity,
    message,
    setMessage,
    balance,
    price,
    stepUp,
    busy: create.busy,
    problem: allProblems(
      price.insufficient && t('giftCards.create.insufficientSpot', { coin }),
      create.problem,
    ),
    clear: create.clear,
    ready: price.amount !== undefined && !price.insufficient && stepUp.ready(),
    /** The order that the user has to confirm. */
    order,
    submitCreate() {
      if (price.amount === undefined) return
      setOrder({ style, coin, amount: price.amount, quantity, total: price.total, message: message.trim() })
    },
    callOff: () => setOrder(undefined),
    doCreate() {
      if (!order) return
      setOrder(undefined)
      setCreated(undefined)
      create.run({ ...order, codes: stepUp.params() })
    },
    /** The last new card; hidden once the next one is to be confirmed, since its key must not pass for that one's. */
    created: order ? undefined : created,
    markShared: (card: SharedCard) =>
      setCreated((now) => (now && now.code === card.code ? { ...now, id: card.id, shared: true } : now)),
  }
}
