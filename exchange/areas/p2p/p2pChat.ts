/*
 * Carries the chat of an order and its proofs of payment, and opens uploaded pictures to both
 * parties. Messages and proofs are kept on the order itself, which the routes get through orderOf,
 * so outsiders are refused first. A picture must have been uploaded before: showToBoth finds it by
 * its path and enters it under a record name with buyer and seller as readers. Appeals share their
 * pictures the same way.
 */
import { refuse, type Exchange } from '../../exchange.ts'
import { filesOf } from '../../files.ts'
import type { Person } from '../../people.ts'
import { localTime } from '../../times.ts'
import { p2pOf } from './p2pEngine.ts'
import { orderFields } from './p2pOrders.ts'
import type { Message, Order } from './p2pRecords.ts'

const NEWEST = 50

/** What buyer and seller write to each other, and the pictures between them. */
export default function p2pChat(exchange: Exchange): void {
  const p2p = p2pOf(exchange)
  // A message without a sender comes from the exchange: it goes out as SYSTEM with 0 for both
  // uids.
  const row = ({ id, from, to, text, picture, isRead, at }: Message) => ({
    id,
    senderUid: from?.id ?? 0,
    receiverUid: to?.id ?? 0,
    isRead: isRead ? 1 : 0,
    msgType: from ? (picture ? 'IMAGE' : 'TEXT') : 'SYSTEM',
    content: text || null,
    imageUrl: picture ?? null,
    createdAt: localTime(at),
  })

  exchange.get(
    '/uc/p2p/chat/messages',
    { session: 'needed', query: [...orderFields, 'pageNo?', 'pageSize?'] },
    ({ person, query }) => {
      const { messages } = p2p.orderOf(person, query)
      const size = Number(query.pageSize ?? NEWEST)
      // Pages count back from the newest message. Of 120 with size 50, page 1 takes 70 to 119,
      // page 3 has end 20 and takes 0 to 19, and page 4 is empty; a negative end must not reach
      // slice, which would count it from the back.
      const end = messages.length - (Number(query.pageNo ?? 1) - 1) * size
      const page = end > 0 ? messages.slice(Math.max(0, end - size), end) : []
      return { currentUid: person.id, hasMore: end > size, messages: page.map(row).reverse() }
    },
  )

  exchange.post(
    '/uc/p2p/chat/send',
    { session: 'needed', form: [...orderFields, 'content?', 'imageUrl?', 'msgType'] },
    ({ person, form }) => {
      const order = p2p.orderOf(person, form)
      const { content = '', imageUrl, msgType } = form
      if (!p2p.isOpen(order)) throw refuse(500, 'This order is closed')
      if (msgType !== (imageUrl ? 'IMAGE' : 'TEXT')) throw refuse(400, `msgType "${msgType}" does not fit`)
      if (!imageUrl && content.trim() === '') throw refuse(400, 'Nothing to send')
      const { id } = p2p.say(order, content, person, imageUrl)
      if (imageUrl) showToBoth(exchange, order, person, imageUrl, `p2p-chat/${id}`)
      return { id }
    },
  )

  exchange.post(
    '/uc/p2p/upload-payment-proof',
    { session: 'needed', form: [...orderFields, 'proofUrl'] },
    ({ person, form }) => {
      const order = p2p.orderOf(person, form)
      const isBuyer = order.buyer === person
      if (order.frozen !== undefined) throw refuse(500, 'This order is frozen')
      // The buyer can add proof while the order is open; the seller, or anyone after it has
      // closed, needs an open appeal.
      if (!p2p.openAppeal(order) && !(isBuyer && p2p.isOpen(order)))
        throw refuse(500, 'No proof can be added to this order')
      // The buyer's new proof replaces the one before; what the seller adds gets a place of its own.
      const record = isBuyer ? `p2p-proof/${order.id}` : `p2p-proof/${order.id}/${order.proofs.length}`
      // Throws for a path that isn't the person's own upload, so such a path never gets into the
      // proofs.
      showToBoth(exchange, order, person, form.proofUrl!, record)
      order.proofs.push({ path: form.proofUrl!, by: person })
    },
  )
}

/** Lets buyer and seller, and nobody else, see what one of them has uploaded. */
export function showToBoth(
  exchange: Exchange,
  { buyer, seller }: Order,
  owner: Person,
  path: string,
  record: string,
): void {
  const { stored, records } = filesOf(exchange)
  const file = stored.get(path)
  // An unknown path and somebody else's file end in the same refusal.
  if (file?.owner !== owner) throw refuse(400, 'No such upload')
  records.set(record, { ...file, readers: [buyer, seller] })
}
