/*
 * Supplies the building blocks of the P2P market and fills it with its first traders. `seedMarket`
 * walks through the table of known people and gives each one a login, money, a trader record,
 * payment methods and ads, in that order, since the ads refer to the methods made just before.
 * Numbers are drawn from the one counter of the market. `newMethod` and `newAd` only build
 * records; whoever calls them has to add the result to the market's lists.
 */
import Big from 'big.js'
import type { Exchange } from '../../exchange.ts'
import { move, type Person } from '../../people.ts'
import type { Ad, PaymentMethod, Trader } from './p2pRecords.ts'

/** What one USDT costs in the currencies that people pay with. */
export const fiatRates: Record<string, number> = {
  USD: 1,
  EUR: 0.92,
  GBP: 0.79,
  CNY: 7.24,
  INR: 83.4,
  TRY: 32.6,
}
export const p2pCoins = ['USDT', 'BTC', 'ETH', 'USDC']

const DAY = 86_400_000
const bank = { methodType: 'Bank Transfer', bankName: 'Northgate Bank', accountNumber: '4401 7782 1903' }
const paypal = { methodType: 'PayPal', accountNumber: 'pay@harbourdesk.example' }
const revolut = { methodType: 'Revolut', accountNumber: '@trader' }

/** Name, merchant level, trades, share completed, above the market in per cent, accounts. Password: Trader1234. */
const known: [string, number, number, number, number, Partial<PaymentMethod>[]][] = [
  ['Harbour Desk', 3, 4120, 0.992, 0.4, [bank, paypal]],
  ['Kite & Sons', 2, 1310, 0.981, 0.7, [bank]],
  ['Marisol Vega', 0, 86, 0.954, 1.1, [revolut, paypal]],
  ['Blue Heron OTC', 3, 9020, 0.997, 0.2, [bank, revolut]],
  ['Tomasz W', 0, 14, 0.857, 1.9, [bank]],
  ['Aurelia Exchange', 2, 2245, 0.976, 0.9, [bank, paypal, revolut]],
  ['Sunday Trader', 1, 240, 0.93, 1.4, [paypal]],
  ['Okonjo', 1, 512, 0.968, 1.2, [revolut]],
  ['Fern & Field', 0, 31, 0.903, 1.7, [bank]],
  ['Pacific Lane', 2, 1874, 0.984, 0.6, [bank, paypal]],
  ['Mr. Lindgren', 0, 3, 1, 2.2, [bank]],
]

/**
 * The lists are added to in place, so whoever holds the same arrays sees what was seeded.
 */
export interface Market {
  traders: Trader[]
  methods: PaymentMethod[]
  ads: Ad[]
  number(): number
}

/**
 * `fields` is spread last and wins over every default, the number included. A number is drawn on
 * each call, even if the method is then never stored.
 */
export const newMethod = (
  market: Market,
  owner: Person,
  changedAt: number,
  fields: Partial<PaymentMethod>,
): PaymentMethod => ({
  id: market.number(),
  owner,
  methodType: 'Bank Transfer',
  accountName: '',
  accountNumber: '',
  bankName: '',
  bankBranch: '',
  swiftCode: '',
  routingNumber: '',
  qrCodeUrl: '',
  label: '',
  currency: 'USD',
  isDefault: false,
  adminStatus: 'PENDING',
  blockedReason: '',
  changedAt,
  ...fields,
})

/**
 * `total` is the one field that must be given, because `surplus` starts out equal to it: a new ad
 * has everything left to trade. `fields` comes last, so a `surplus` passed in replaces that.
 */
export function newAd(
  market: Market,
  owner: Person,
  at: number,
  fields: Partial<Ad> & Pick<Ad, 'total'>,
): Ad {
  const id = market.number()
  return {
    id,
    publicId: `AD${id}X`,
    owner,
    sells: true,
    coin: 'USDT',
    fiat: 'USD',
    price: new Big(0),
    surplus: fields.total,
    min: new Big(0),
    max: new Big(0),
    dealTime: 15,
    remark: '',
    autoReply: '',
    country: '',
    requireKyc: false,
    requireRegisteredDays: 0,
    requireMinTrades: 0,
    methods: [],
    isOnline: true,
    isDeleted: false,
    at,
    ...fields,
  }
}

/** People to trade with, each with money, accounts and ads in dollars and euros. */
export function seedMarket(exchange: Exchange, market: Market): void {
  const now = exchange.now()
  // `place`, the row in the table, varies online state, speeds, ages and limits without chance, so
  // moving a row changes the ads of those after it.
  known.forEach(([name, level, trades, share, margin, accounts], place) => {
    // Each run of other characters becomes one dot: "Kite & Sons" gives "kite.sons", not three
    // dots.
    const email = `${name.toLowerCase().replace(/\W+/g, '.')}@norvanta.example`
    const person = exchange.people.add(email, 'Trader1234', { realNameStatus: 2, googleState: 0 })
    for (const [coin, amount] of Object.entries({ USDT: 60_000, BTC: 2, ETH: 30, USDC: 5000 }))
      move(person, 'funding', coin, amount)
    // Places 2, 6 and 10 are offline. Completed trades are rounded to whole ones: 86 at 0.954 is
    // 82.04, so 82. At level 0 the spread of `false` adds no `merchant` key at all, which is how a
    // plain trader is told from a merchant.
    market.traders.push({
      person,
      publicId: `TR${person.id}Q`,
      name,
      avatar: '',
      isOnline: place % 4 !== 2,
      registeredDays: 60 + trades,
      past: {
        trades,
        completed: Math.round(trades * share),
        releaseSeconds: 95 + place * 61,
        paySeconds: 140 + place * 47,
      },
      ratings: [],
      blocked: [],
      ...(level > 0 && {
        merchant: {
          id: market.number(),
          name,
          bio: '',
          country: '',
          avatar: '',
          status: 1,
          bond: new Big(500),
          isReleased: false,
          level,
          isVerified: level > 1,
        },
      }),
    })
    // The first account in the row becomes the default. All of them count as unchanged for 90
    // days.
    const methods = accounts.map((account, index) =>
      newMethod(market, person, now - 90 * DAY, {
        accountName: name,
        adminStatus: 'APPROVED',
        isDefault: index === 0,
        ...account,
      }),
    )
    market.methods.push(...methods)
    const ad = (coin: string, fiat: string, sells: boolean, fields: Partial<Ad>) => {
      // A seller asks more than the market and a buyer offers less, by the same margin. With a
      // coin worth 1 USDT, a margin of 0.4 and euros, worth is 0.92: selling costs 0.92368, kept
      // as 0.924, and buying pays 0.91632, kept as 0.916.
      const worth = exchange.prices.of(coin) * fiatRates[fiat]!
      const above = sells ? margin : -margin
      // The total is worth about 4000 USDT, to three significant digits: at a coin price of 60,000
      // it is 0.0667. The trader's ads share one `methods` array, and `fields` can override any of
      // this.
      market.ads.push(
        newAd(market, person, now - (place + 1) * DAY, {
          coin,
          fiat,
          sells,
          methods,
          price: new Big((worth * (1 + above / 100)).toFixed(coin === 'USDT' ? 3 : 2)),
          total: new Big((4000 / exchange.prices.of(coin)).toPrecision(3)),
          min: new Big(20 + place * 5),
          max: new Big(1500 + place * 250),
          ...fields,
        }),
      )
    }
    // The first trader matches the USDT and both BTC lines, which makes four ads per currency and,
    // with the extra one below, nine.
    for (const fiat of ['USD', 'EUR']) {
      ad('USDT', fiat, true, { remark: place === 0 ? 'Only from an account in your own name, please.' : '' })
      ad('USDT', fiat, false, { dealTime: 30 })
      // Ads with a `floatRatio` follow the market.
      if (place % 2 === 0) ad('BTC', fiat, true, { floatRatio: margin })
      if (place % 3 === 0) ad('BTC', fiat, false, { floatRatio: -margin })
      if (place % 3 === 1) ad('ETH', fiat, true, {})
      if (place % 4 === 1) ad('ETH', fiat, false, {})
    }
    // Gives the busiest market more than one page of ads.
    ad('USDT', 'USD', true, { total: new Big(600 + place * 40), min: new Big(10), max: new Big(300) })
  })
}
