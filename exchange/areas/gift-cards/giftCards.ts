/*
 * Keeps gift cards in memory and moves their coins between spot wallets. Creating a batch takes
 * the whole sum from the sender at once and leaves drafts; a draft is then either shared, which
 * makes it claimable, or refunded. Claiming pays the coins to whoever presents the secret key. The
 * listing calls read the same array of cards, and a card's status alone decides which step is
 * still allowed. Some past cards are set up first, without touching balances.
 */
import Big from 'big.js'
import { randomBytes, randomInt } from 'node:crypto'
import { refuse, type Exchange } from '../../exchange.ts'
import { pageOf } from '../../paging.ts'
import { move, type Person } from '../../people.ts'
import { demandOutflowCodes } from '../wallet/outflow.ts'

const DAY = 86_400_000
const COINS = ['USDT', 'BTC', 'ETH', 'BNB', 'SOL', 'XRP']
const STYLES = ['birthday', 'thankyou', 'holiday', 'congrats', 'lucky', 'custom']
/**
 * A limit per call of create, not per person.
 */
const MOST_AT_ONCE = 100
const LONGEST_PAGE = 100

/**
 * Status goes from draft to active to redeemed, or from draft to refunded. The code serves to look
 * a card up, the secretKey to claim it. closedAt is set once a card is redeemed, refunded or
 * expired.
 */
interface GiftCard {
  id: number
  code: string
  secretKey: string
  coin: string
  amount: Big
  style: string
  message: string
  status: 'draft' | 'active' | 'redeemed' | 'refunded' | 'expired'
  sender: Person
  /** Whom it was addressed to on the web site, or who has claimed it. */
  recipient?: Person
  createdAt: number
  closedAt?: number
}

/** Coins out of one spot wallet that wait in a card until somebody claims them into another. */
export default function giftCards(exchange: Exchange): void {
  const { demo, people } = exchange
  // Cards are only ever appended. Ids are counted from the length of this array, so removing an
  // entry would make a later id repeat.
  const cards: GiftCard[] = []

  // Only records the card; taking the coins from the sender is up to the caller. The key is padded
  // because claim insists on exactly 12 digits: a draw of 42 becomes 000000000042.
  function issue(sender: Person, card: Pick<GiftCard, 'coin' | 'amount' | 'style' | 'message'>): GiftCard {
    const issued: GiftCard = {
      ...card,
      id: 880_001 + cards.length,
      code: randomBytes(16).toString('hex').toUpperCase(),
      secretKey: String(randomInt(1_000_000_000_000)).padStart(12, '0'),
      status: 'draft',
      sender,
      createdAt: exchange.now(),
    }
    cards.push(issued)
    return issued
  }

  const friend = people.add('mira@norvanta.example', 'Friend1234', { nickname: 'Mira', realNameStatus: 2 })
  // Issues a card and then overwrites it in place. `rest` comes last, so it can replace the draft
  // status.
  const past = (
    daysAgo: number,
    sender: Person,
    amount: number,
    coin: string,
    style: string,
    message: string,
    rest: Partial<GiftCard>,
  ) =>
    Object.assign(issue(sender, { coin, amount: new Big(amount), style, message }), {
      createdAt: exchange.now() - daysAgo * DAY,
      ...rest,
    })
  const closed = (daysAgo: number) => ({ closedAt: exchange.now() - daysAgo * DAY })
  past(41, demo, 50, 'USDT', 'birthday', 'Happy birthday!', {
    ...closed(40),
    ...{ status: 'redeemed', recipient: friend },
  })
  // A style that create would refuse, so lists can hold styles outside STYLES.
  past(33, demo, 0.002, 'BTC', 'snowflakes', '', { ...closed(3), status: 'expired' })
  past(20, demo, 15, 'USDT', 'lucky', '', { ...closed(19), status: 'refunded' })
  past(6, friend, 30, 'USDT', 'thankyou', 'For the great weekend', {
    ...closed(5),
    ...{ status: 'redeemed', recipient: demo },
  })
  // Already shared and addressed to the demo account, so it can be claimed from the start.
  past(1, friend, 12.5, 'USDT', 'congrats', 'Well done!', { status: 'active', recipient: demo })

  // Cards of one batch can share a creation time; the higher id then comes first, which keeps
  // pages stable. Filtering copies, so the order of `cards` itself is untouched.
  const newestFirst = (mine: (card: GiftCard) => boolean) =>
    cards.filter(mine).sort((one, other) => other.createdAt - one.createdAt || other.id - one.id)
  // A greater page size is lowered rather than refused: 500 gives pages of 100.
  const page = <Row>(rows: Row[], { pageNo, pageSize }: Record<string, string>): Row[] =>
    pageOf(rows, { pageNo, pageSize: String(Math.min(Number(pageSize), LONGEST_PAGE)) })
  const time = (at: number | undefined) => (at === undefined ? null : new Date(at).toISOString())
  // Falls back to the id only when the nickname is null or undefined; an empty one is kept.
  const nameOf = ({ id, record }: Person) => record.nickname ?? `User #${id}`
  const isOpen = (card: GiftCard | undefined): card is GiftCard => card?.status === 'active'

  exchange.post(
    '/uc/giftcard/create',
    {
      session: 'needed',
      form: ['style', 'coin', 'amount', 'quantity', 'type', 'message', 'emailCode?', 'totpCode?'],
    },
    ({ person, form }) => {
      const { style = '', coin = '', amount = '', type, message = '' } = form
      const quantity = Number(form.quantity)
      if (!STYLES.includes(style) || !COINS.includes(coin) || type !== 'fixed')
        throw refuse(400, `no such card: ${style} ${coin} ${type}`)
      // The pattern runs first, so Big only gets plain digits with at most eight decimals, without
      // sign or exponent. A text such as "0.00" passes it and is caught by the second test.
      if (!/^\d+(\.\d{1,8})?$/.test(amount) || new Big(amount).lte(0))
        throw refuse(400, `amount "${amount}" is not a plain sum`)
      // A missing or unreadable quantity becomes NaN, which the integer test refuses along with
      // 2.5.
      if (!Number.isInteger(quantity) || quantity < 1 || quantity > MOST_AT_ONCE)
        throw refuse(400, `${form.quantity} cards at once`)
      if (message.length > 100) throw refuse(400, 'The message is too long')

      // The whole batch has to be covered: four cards of 12.5 need 50 available. A coin the person
      // has no spot entry for counts as zero.
      const total = new Big(amount).times(quantity)
      const held = person.balances.spot.get(coin)?.available ?? 0
      if (total.gt(held)) throw refuse(500, 'Insufficient balance')
      // Comes after the checks and before the first change, so a refusal here leaves no card and
      // no movement behind.
      demandOutflowCodes(exchange, person, { purpose: 'giftcard_create', coin, amount }, form)

      const batch = Array.from({ length: quantity }, () =>
        issue(person, { coin, amount: new Big(amount), style, message }),
      )
      const [first] = batch
      // One movement covers the batch and is numbered after its first card. Quantity is at least 1
      // here, so that card exists.
      move(person, 'spot', coin, total.times(-1), { kind: 'GIFT_CARD_CREATE', number: `G${first!.id}` })
      // Only the first card's code and key are returned; the sender finds the others through
      // my-sent.
      return { code: first!.code, secretKey: first!.secretKey, quantity }
    },
  )

  // Row shape depends on the id. An odd one such as 880001 has `coin` and a text amount like
  // "50.00000000", an even one has `currency` and a number. isShared is the number 0 for drafts
  // and the text "1" otherwise, so readers must accept both forms.
  exchange.post(
    '/uc/giftcard/my-sent',
    { session: 'needed', form: ['pageNo', 'pageSize'] },
    ({ person, form }) => ({
      records: page(
        newestFirst(({ sender }) => sender === person),
        form,
      ).map((card) => ({
        id: card.id,
        code: card.code,
        secretKey: card.secretKey,
        // Rows were written by two services.
        ...(card.id % 2 ? { coin: card.coin } : { currency: card.coin }),
        amount: card.id % 2 ? card.amount.toFixed(8) : card.amount.toNumber(),
        style: card.style,
        message: card.message || null,
        status: card.status,
        isShared: card.status === 'draft' ? 0 : '1',
        recipientEmail: card.recipient?.email ?? null,
        createdAt: time(card.createdAt),
      })),
    }),
  )

  // Lists cards addressed to the person as well as those already claimed. The key is shown only
  // while the card is active, since that is when it can still be used; claimTime is null until the
  // card is closed.
  exchange.post(
    '/uc/giftcard/my-received',
    { session: 'needed', form: ['pageNo', 'pageSize'] },
    ({ person, form }) =>
      page(
        newestFirst(({ recipient }) => recipient === person),
        form,
      ).map((card) => ({
        id: String(card.id),
        senderNickname: nameOf(card.sender),
        coin: card.coin,
        amount: card.amount.toFixed(),
        message: card.message,
        style: card.style,
        claimTime: time(card.closedAt),
        secretKey: card.status === 'active' ? card.secretKey : null,
        claimed: card.status === 'redeemed' ? 1 : 0,
      })),
  )

  exchange.post(
    '/uc/giftcard/history',
    { session: 'needed', form: ['pageNo', 'pageSize'] },
    ({ person, form }) => {
      // Each card the person made is listed at its creation time, drafts included.
      const sent = newestFirst(({ sender }) => sender === person).map((card) => ({
        type: card.status === 'expired' ? 'expired' : 'sent',
        coin: card.coin,
        amount: card.amount.toFixed(),
        counterpartyName: card.recipient?.email ?? null,
        time: time(card.createdAt),
        status: card.status,
        at: card.createdAt,
      }))
      // Only claimed cards count as received, and they stand at their claim time. The field names
      // differ from those of sent rows.
      const received = newestFirst(
        ({ recipient, status }) => recipient === person && status === 'redeemed',
      ).map((card) => ({
        id: `R${card.id}`,
        type: 'received',
        currency: card.coin,
        amount: card.amount.toNumber(),
        senderName: nameOf(card.sender),
        createdAt: time(card.closedAt),
        status: 'completed',
        at: card.closedAt ?? 0,
      }))
      // Sorting again is needed because the received rows came ordered by creation, not by claim.
      // `at` exists for this step alone and is removed after paging.
      const all = [...sent, ...received].sort((one, other) => other.at - one.at)
      return { content: page(all, form).map(({ at: _at, ...row }) => row) }
    },
  )

  // Somebody else's card gets the same 404 as one that does not exist. Ids are compared as text,
  // so a missing id matches nothing.
  const ownDraft = (person: Person, id: string | undefined): GiftCard => {
    const card = cards.find((one) => String(one.id) === id && one.sender === person)
    if (!card) throw refuse(404, 'Gift card not found')
    if (card.status === 'draft') return card
    throw refuse(500, card.status === 'active' ? 'This gift card is already shared' : 'This card is closed')
  }
  exchange.post(
    '/uc/giftcard/share',
    { session: 'needed', form: ['id', 'emailCode?', 'totpCode?'] },
    ({ person, form }) => {
      // The draft is checked before the codes, so a closed or shared card is refused without
      // asking for them. The codes are tied to this card's id, coin and amount.
      const card = ownDraft(person, form.id)
      const bound = { cardId: form.id, coin: card.coin, amount: card.amount.toFixed() }
      demandOutflowCodes(exchange, person, { purpose: 'giftcard_release', ...bound }, form)
      // No coins move here; they left the sender's wallet when the card was created.
      card.status = 'active'
    },
  )
  exchange.post('/uc/giftcard/refund', { session: 'needed', form: ['id'] }, ({ person, form }) => {
    // Only drafts pass, so a card that has been shared can no longer be taken back by its sender.
    const card = ownDraft(person, form.id)
    // With the status changed, a second refund fails in ownDraft. What returns is this card's own
    // amount, not that of its batch.
    card.status = 'refunded'
    card.closedAt = exchange.now()
    move(person, 'spot', card.coin, card.amount, { kind: 'GIFT_CARD_REFUND', number: `G${card.id}` })
  })

  // Needs the code, not the key, and never gives the key away. Drafts are found too, with isShared
  // 0; an unknown code yields undefined rather than an error.
  exchange.post('/uc/giftcard/lookup', { session: 'optional', form: ['code'] }, ({ form }) => {
    const card = cards.find(({ code }) => code === form.code)
    return (
      card && {
        amount: card.amount.toFixed(),
        coin: card.coin,
        senderNickname: nameOf(card.sender),
        message: card.message,
        status: card.status,
        isShared: card.status === 'draft' ? 0 : 1,
      }
    )
  })

  // The form field is called `code` but carries the secret key. Unknown, draft, redeemed, refunded
  // and expired cards all get the same refusal.
  exchange.post('/uc/giftcard/claim', { session: 'needed', form: ['code'] }, ({ person, form }) => {
    if (!/^\d{12}$/.test(form.code!)) throw refuse(400, 'a secret key has 12 digits')
    const card = cards.find(({ secretKey }) => secretKey === form.code)
    // What is still a draft is nobody's yet: its key must not even be known to exist.
    if (!isOpen(card)) throw refuse(500, 'This secret key is not valid, or the card was claimed already')
    // Leaving the active status is what stops the key from working twice. The claimant replaces
    // whoever the card was addressed to.
    card.status = 'redeemed'
    card.recipient = person
    card.closedAt = exchange.now()
    move(person, 'spot', card.coin, card.amount, { kind: 'GIFT_CARD_CLAIM', number: `G${card.id}` })
    return { amount: card.amount.toFixed(), currency: card.coin }
  })

  /** Makes sure that the demo account has a draft, or, with `received`, a card to claim. */
  exchange.control('gift-card', ({ amount = '10', received = false }) => {
    const waits = ({ sender, recipient, status }: GiftCard) =>
      received ? recipient === demo && status === 'active' : sender === demo && status === 'draft'
    // Calling this again while such a card still waits adds nothing, and the amount asked for is
    // then ignored.
    if (cards.some(waits)) return
    const terms = { coin: 'USDT', amount: new Big(String(amount)), style: 'lucky', message: '' }
    // Issued directly, so unlike create it takes nothing from the sender's balance.
    const card = issue(received ? friend : demo, terms)
    if (received) Object.assign(card, { status: 'active', recipient: demo })
  })
}
