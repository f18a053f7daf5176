import Big from 'big.js'
import { placeOnce } from '#/core/actions/placeOnce'
import type { Press } from '#/core/actions/unconfirmed'
import { asRecord, readText } from '#/core/answers/readAnswer'
import { apiPost } from '#/core/api/client'
import type { StyleId } from '#/features/gift-cards/giftCardDesigns'
import { findCard, newestCards } from '#/features/gift-cards/giftCardQueries'
import type { SharedCard } from '#/features/gift-cards/my-cards/useShareCard'

/** What the user confirms, and what is sent. */
export interface CardOrder {
  style: StyleId
  coin: string
  amount: string
  quantity: number
  total: string
  message: string
}

/** Makes the cards and returns one of them. The request carries no id: `placeOnce` keeps a retry from paying twice. */
export async function createCards(
  press: Press,
  order: CardOrder,
  codes: Record<string, string>,
): Promise<SharedCard> {
  const { style, coin, amount, quantity, message } = order
  const made = await placeOnce(press, {
    kind: 'gift cards',
    sent: order,
    // `placeOnce` compares ids. A card may come without one, so its code stands in.
    read: async () => (await newestCards(quantity)).map((card) => ({ ...card, id: card.code })),
    isSame: (card) =>
      card.coin === coin &&
      new Big(card.amount).eq(amount) &&
      card.message === message &&
      [style, ''].includes(card.style) &&
      ['draft', ''].includes(card.status) &&
      !card.isShared,
    async place() {
      const fields = { style, coin, amount, quantity, type: 'fixed', message }
      const answer = asRecord(await apiPost('/uc/giftcard/create', { ...fields, ...codes }))
      return { code: readText(answer.code), secretKey: readText(answer.secretKey) }
    },
  })
  const { code, secretKey } = made
  const listed = await findCard(code, quantity)
  return { id: listed?.id ?? '', code, secretKey: secretKey || (listed?.secretKey ?? ''), coin, amount }
}
