/*
 * Serves the P2P market: its coins, currencies and payment types, the list of ads, and orders on
 * them. Ads and orders belong to the engine from p2pOf, and adViews shapes what is sent. A new
 * order is checked against the ad, the amount, the taker and the payment method before the engine
 * opens it. The control at the end changes the engine's ads directly, so the next request sees the
 * change.
 */
import Big from 'big.js'
import { refuse, type Exchange } from '../../exchange.ts'
import { pageOf } from '../../paging.ts'
import type { Person } from '../../people.ts'
import { adViews } from './adViews.ts'
import { p2pOf } from './p2pEngine.ts'
import type { Ad } from './p2pRecords.ts'
import { p2pCoins } from './p2pTraders.ts'

const currencies = [
  { code: 'USD', name: 'US Dollar', symbol: '$' },
  { code: 'EUR', name: 'Euro', symbol: '€' },
  { code: 'GBP', name: 'British Pound', symbol: '£' },
  { code: 'CNY', name: 'Chinese Yuan', symbol: '¥' },
  { code: 'INR', name: 'Indian Rupee', symbol: '₹' },
  { code: 'TRY', name: 'Turkish Lira', symbol: '₺' },
]
const everywhere = ['BANK_TRANSFER', 'PAYPAL', 'WISE', 'REVOLUT']
/**
 * USD adds to the common types, while CNY and INR replace them. A fiat that isn't listed here gets
 * the common ones.
 */
const paymentTypes: Record<string, string[]> = {
  USD: [...everywhere, 'ZELLE', 'CASH_APP', 'VENMO'],
  CNY: ['BANK_TRANSFER', 'ALIPAY', 'WECHAT'],
  INR: ['BANK_TRANSFER', 'UPI', 'IMPS'],
}
/**
 * Makes spellings comparable: ' Bank transfer' and 'BANK-TRANSFER' both become BANK_TRANSFER. Both
 * sides of a comparison must pass through it.
 */
const canon = (type: string) =>
  type
    .trim()
    .toUpperCase()
    .replace(/[\s-]+/g, '_')

/** The list of ads, and new orders on them. */
export default function market(exchange: Exchange): void {
  const p2p = p2pOf(exchange)
  const views = adViews(exchange)

  // Coins come in two shapes by turns: the first as an object with a lower-case currency, the
  // second as a plain text.
  exchange.get('/uc/p2p/crypto-currencies', { session: 'optional' }, () =>
    p2pCoins.map((coin, index) => (index % 2 ? coin : { currency: coin.toLowerCase() })),
  )
  exchange.get('/uc/p2p/fiat-currencies', { session: 'none' }, () => ({ records: currencies }))
  exchange.get('/uc/p2p/supported-payments', { session: 'none', query: ['fiatCode'] }, ({ query }) =>
    (paymentTypes[query.fiatCode ?? ''] ?? everywhere).map((methodType) => ({
      methodType,
      displayName: methodType === 'BANK_TRANSFER' ? 'Bank Transfer' : null,
    })),
  )

  exchange.post(
    '/uc/p2p/advertisement-list',
    {
      session: 'optional',
      form: [
        'pageNo',
        'pageSize',
        'direction',
        'currencyName',
        'fiatCurrency',
        'paymentMethodType?',
        'minTradeAmount?',
      ],
    },
    ({ person, form }) => {
      // A missing amount becomes 0, which switches the limit filter off.
      const wanted = Number(form.minTradeAmount ?? 0)
      if (Number.isNaN(wanted)) throw refuse(400, 'minTradeAmount is no number')
      // Direction 1 asks for ads that sell and puts the cheapest first; otherwise ads that buy
      // come, the highest price first. A max of 0 means no upper limit: for an amount of 600, an
      // ad from 10 to 500 drops out and one from 10 to 0 stays. Prices are compared through
      // priceOf, since floating ads have no fixed one.
      const found = p2p.ads
        .filter((ad) => ad.isOnline && !ad.isDeleted && ad.surplus.gt(0) && views.isFor(person, ad))
        .filter(({ sells, coin, fiat }) =>
          [sells === (form.direction === '1'), coin === form.currencyName, fiat === form.fiatCurrency].every(
            Boolean,
          ),
        )
        .filter(
          ({ methods }) =>
            !form.paymentMethodType ||
            methods.some(({ methodType }) => canon(methodType) === canon(form.paymentMethodType!)),
        )
        .filter(({ min, max }) => !wanted || (min.lte(wanted) && (max.eq(0) || max.gte(wanted))))
        .sort((one, other) => p2p.priceOf(one).cmp(p2p.priceOf(other)) * (form.direction === '1' ? 1 : -1))
      return { records: pageOf(found, form).map(views.offer), total: String(found.length) }
    },
  )

  // Takes either the number or the public id. Deleted ads count as absent, but one that is offline
  // or sold out is still found, unlike in the list.
  const find = (id: string | undefined) =>
    p2p.ads.find((ad) => !ad.isDeleted && (String(ad.id) === id || ad.publicId === id))
  exchange.get(
    '/uc/p2p/advertisement-detail',
    { session: 'optional', query: ['id'] },
    ({ person, query }) => {
      const ad = find(query.id)
      if (!ad) return null
      // The owner's view is laid over the offer and adds the automatic reply, which others don't
      // get.
      return { ...views.offer(ad), ...(ad.owner === person && views.ownAd(ad)) }
    },
  )

  // Throws at the first condition that the taker fails and returns nothing when all are met.
  // Conditions of 0 days or 0 trades let everybody through.
  function checkRequirements(ad: Ad, taker: Person): void {
    const { registeredDays } = p2p.traderOf(taker)
    if (ad.requireKyc && taker.record.realNameStatus !== 2)
      throw refuse(500, 'This trader only trades with verified users')
    if (registeredDays < ad.requireRegisteredDays)
      throw refuse(500, `This trader asks for ${ad.requireRegisteredDays} days since registration`)
    if (p2p.tradesOf(taker) < ad.requireMinTrades)
      throw refuse(500, `This trader asks for ${ad.requireMinTrades} completed trades`)
  }

  // Registers two routes that differ in the name of the amount field and in the side of the ad:
  // buying needs an ad that sells, and selling one that buys.
  for (const [side, field] of [
    ['buy', 'buyAmount'],
    ['sell', 'sellAmount'],
  ] as const)
    exchange.post(
      `/uc/p2p/submit-${side}-order`,
      { session: 'needed', form: ['advertisementId', field, 'paymentMethodId?', 'expectedPrice?'] },
      ({ person, form }) => {
        const ad = p2p.ads.find(({ id }) => String(id) === form.advertisementId)
        // An ad on the wrong side gets the same answer as an unknown one.
        if (!ad || ad.sells !== (side === 'buy')) throw refuse(404, 'Advertisement not found')
        // Plain digits with up to eight decimals pass, such as '1.5'; '.5', '-1' and '1e3' don't.
        // new Big() below can rely on this form.
        if (!/^\d+(\.\d{1,8})?$/.test(form[field]!))
          throw refuse(400, `${field} "${form[field]}" is no amount`)
        checkRequirements(ad, person)
        // Without a paymentMethodId nothing is found, the status check is skipped, and the engine
        // gets an undefined method.
        const method = p2p.methods.find(({ id }) => String(id) === form.paymentMethodId)
        if (method && ['REJECTED', 'BLOCKED'].includes(method.adminStatus))
          throw refuse(500, 'This payment method cannot be used')
        const { id, number } = p2p.openOrder({
          ad,
          taker: person,
          amount: new Big(form[field]!),
          method,
          expectedPrice: form.expectedPrice ? new Big(form.expectedPrice) : undefined,
        })
        return { orderId: id, orderNo: number }
      },
    )

  /** For tests: changes an ad as its owner would, on another phone. */
  exchange.control(
    'p2p-ad',
    ({ trader, ad: wanted, coin = 'USDT', fiat = 'USD', sells = true, ...changes }) => {
      // An ad is found by its id, or by its trader's name along with coin, fiat and side. The
      // first match is taken.
      const ad = p2p.ads.find(
        (one) =>
          String(one.id) === String(wanted) ||
          (p2p.traderOf(one.owner).name === trader &&
            one.coin === coin &&
            one.fiat === fiat &&
            one.sells === sells),
      )
      if (!ad) throw new Error(`no such ad: ${JSON.stringify({ trader, wanted, coin, fiat, sells })}`)
      const { percent = 0, surplus, isOnline = ad.isOnline } = changes
      // The percentage applies to the present price, so repeated calls add up: 10 takes 0.92 to
      // 1.012. Left out, it is 0.
      ad.price = ad.price.times(1 + Number(percent) / 100).round(4)
      // Compared with undefined so that a surplus of 0 can be set, which takes the ad off the
      // list.
      if (surplus !== undefined) ad.surplus = new Big(Number(surplus))
      // Left out, isOnline keeps its state; a value other than true takes the ad offline.
      ad.isOnline = isOnline === true
      return ad.id
    },
  )
}
