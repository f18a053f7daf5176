import Big from 'big.js'
import { placeOnce } from '#/core/actions/placeOnce'
import { asRecord, readText } from '#/core/answers/readAnswer'
import { apiPost } from '#/core/api/client'
import type { StyleId } from '#/features/gift-cards/giftCardDesigns'
import { findCard, newestCards } from '#/features/gift-cards/giftCardQueries'
import type { SharedCard } from '#/features/gift-cards/my-cards/useShareCard'

/** Exactly what was asked about before the money left. */
export interface CardOrder {
  style: StyleId
  coin: string
  amount: string
  quantity: number
  total: string
  message: string
}

/** Makes the cards and returns one of them. The request has no number of its own, and nobody wants to pay twice. */
export async function createCards(order: CardOrder, codes: Record<string, string>): Promise<SharedCard> {
  const { style, coin, amount, quantity, message } = order
  let secretKey = ''
  const code = await placeOnce({
    name: `gift cards ${JSON.stringify(order)}`,
    read: () => newestCards(quantity),
    nameOf: (card) => card.code,
    isSame: (card) => card.coin === coin && new Big(card.amount).eq(amount),
    async place() {
      const fields = { style, coin, amount, quantity, type: 'fixed', message }
      const answer = asRecord(await apiPost('/uc/giftcard/create', { ...fields, ...codes }))
      secretKey = readText(answer.secretKey)
      return readText(answer.code)
    },
  })
  const found = await findCard(code, quantity)
  return { id: found?.id ?? '', code, secretKey: secretKey || (found?.secretKey ?? ''), coin, amount }
}
