/*
 * Handles orders that trade fiat money for coins, all kept in one list in memory. A route opens an
 * order as PENDING; the checkout page, a report of payment or the timer moves it on, until the
 * timer completes it. Coins of a purchase arrive on completion, while coins of a sale leave
 * earlier: at once for a bank payout, at the checkout button for the partner. Rates come from
 * current prices at the time of the request and stay fixed in the order.
 */
import Big from 'big.js'
import type { FastifyRequest } from 'fastify'
import { isAuthenticatorCode } from '../../authenticator.ts'
import { refuse, type Exchange } from '../../exchange.ts'
import { pageOf } from '../../paging.ts'
import { move, type Person } from '../../people.ts'
import { checkoutPage } from './checkoutPage.ts'
import { payoutAccountOf } from './payoutAccounts.ts'

/**
 * The terms are fixed when the order is opened; afterwards only `status` and `steps` change.
 */
interface Order {
  number: string
  person: Person
  gateway: string
  direction: 'buy' | 'sell'
  fiat: string
  /**
   * What a buyer pays or a seller receives. For a bank payout the fee is already taken off.
   */
  fiatAmount: Big
  coin: string
  coinAmount: Big
  /**
   * Fiat units for one coin, with the spread included when the partner sells coins.
   */
  rate: Big
  fee: Big
  status: string
  at: number
  /** Timer steps until the status moves on by itself. */
  steps: number
}

/**
 * `perDollar` is text so that Big takes it exactly. A currency without a symbol is listed with
 * null.
 */
const currencies: Record<string, { name: string; symbol?: string; perDollar: string }> = {
  USD: { name: 'US Dollar', symbol: '$', perDollar: '1' },
  EUR: { name: 'Euro', symbol: '€', perDollar: '0.92' },
  GBP: { name: 'British Pound', symbol: '£', perDollar: '0.79' },
  INR: { name: 'Indian Rupee', symbol: '₹', perDollar: '84.1' },
  JPY: { name: 'Japanese Yen', symbol: '¥', perDollar: '156.4' },
  CHF: { name: 'Swiss Franc', perDollar: '0.89' },
}
/**
 * Having an entry here is what makes a purchase in that currency a bank transfer.
 */
const receiving: Record<string, Record<string, string | null>> = {
  USD: {
    bank_name: 'First Meridian Bank',
    account_holder: 'Norvanta Clearing Ltd',
    account_number: '8800412276',
    routing_number: '026009593',
    branch_name: 'New York',
    extra_info: 'Transfers without the reference are sent back.',
  },
  EUR: {
    bank_name: 'Rheinufer Bank',
    account_holder: 'Norvanta Clearing Ltd',
    account_number: 'DE89370400440532013000',
    routing_number: 'RHEIDEFF',
    branch_name: null,
  },
}
/**
 * Percentages as text, passed to `percent`; 1.5 means 1.5 of each 100.
 */
const FEES = { buy: '1.5', sell: '1', partner: '2.5' }
/**
 * A factor on the rate, not a percentage: a coin at 100 costs 100.4.
 */
const SPREAD = '1.004'
/**
 * Accepts plain positive decimals. With two decimals allowed, '12.50' passes, while '12.505',
 * '1e3', '-5', '0' and a missing value fail. The pattern runs first, so Big doesn't get text that
 * it would throw on.
 */
const isSum = (text: string | undefined, decimals: number) =>
  new RegExp(`^\\d+(\\.\\d{1,${decimals}})?$`).test(text ?? '') && new Big(text!).gt(0)

/** Fiat money for coins and back: through a payment partner, a card gateway, or from bank to bank. */
export default function fiat(exchange: Exchange): void {
  const orders: Order[] = []
  // The control changes this very object, so the status route and the check for new orders see the
  // change at once.
  const partner = {
    enabled: true as unknown,
    supportedFiat: ['EUR', 'USD', 'GBP', 'CHF'],
    supportedCrypto: ['USDT', 'BTC', 'ETH', 'SOL'],
  }
  /** { enabled?, supportedFiat?, supportedCrypto? } */
  exchange.control('payment-partner', (change) => Object.assign(partner, change))

  // A price in dollars times the currency's rate: a coin at 60,000 costs 55,200 in EUR. An unknown
  // currency or a price of 0 throws, so callers get a usable rate or none at all.
  function rateOf(coin = '', code = ''): Big {
    const price = exchange.prices.of(coin)
    const currency = currencies[code]
    if (!price || !currency) throw refuse(500, `No rate for ${coin} in ${code}`)
    return new Big(price).times(currency.perDollar)
  }
  // Gives the order its number and time and stores it without moving any money. Numbers follow the
  // length of the list, F700120 and then F700121, and stay unique because orders are not removed.
  function open(order: Omit<Order, 'number' | 'at' | 'steps'>): Order {
    const opened = { ...order, number: `F${700_120 + orders.length}`, at: exchange.now(), steps: 0 }
    orders.push(opened)
    return opened
  }
  // Another origin than the app's, so that the partner's page can't read what the app keeps.
  const checkoutOf = ({ headers }: FastifyRequest, { number }: Order) =>
    `http://${headers.host!.replace('localhost', '127.0.0.1')}/checkout/${number}`

  exchange.get('/uc/fiat/banxa/status', { session: 'optional' }, () => partner)
  exchange.get('/uc/fiat/supported-currencies', { session: 'needed' }, () =>
    Object.entries(currencies).map(([code, { name, symbol }]) => ({ code, name, symbol: symbol ?? null })),
  )
  exchange.get(
    '/uc/fiat/rates',
    { session: 'needed', query: ['cryptoCurrency', 'fiatCurrency'] },
    ({ query }) => ({
      rate: rateOf(query.cryptoCurrency, query.fiatCurrency).toFixed(),
      buyFeePercent: Number(FEES.buy),
      sellFeePercent: FEES.sell,
    }),
  )
  exchange.get(
    '/uc/fiat/banxa/prices',
    { session: 'needed', query: ['fiatCurrency', 'cryptoCurrency', 'type', 'fiatAmount'] },
    ({ query: { fiatCurrency, cryptoCurrency, fiatAmount = '' } }) => {
      // Refuses bad text before Big or Number sees it.
      if (!isSum(fiatAmount, 18)) throw refuse(400, `fiatAmount "${fiatAmount}" is not a plain sum`)
      // Uses the same spread, rounding and fee as a purchase through the partner, so the quote
      // matches the order while prices stand still. At a price of 1 dollar, 100 EUR are divided by
      // 0.92 × 1.004 = 0.92368, which gives about 108.26 coins. The fee of 2.50 is told separately
      // and not taken off the coins.
      return {
        fiatAmount: Number(fiatAmount),
        cryptoAmount: bought(fiatAmount, rateOf(cryptoCurrency, fiatCurrency).times(SPREAD)).toFixed(),
        processingFee: percent(fiatAmount, FEES.partner).toFixed(2),
      }
    },
  )

  exchange.post(
    '/uc/fiat/banxa/create-order',
    { session: 'needed', form: ['fiatCurrency', 'fiatAmount', 'cryptoCurrency', 'type'] },
    ({ person, form: { fiatCurrency = '', fiatAmount = '', cryptoCurrency = '', type }, request }) => {
      if (!partner.enabled) throw refuse(503, 'Banxa is not available at the moment')
      if (type !== 'buy' && type !== 'sell') throw refuse(400, `type "${type}" is not known`)
      // For a sale, this field holds the amount of coins.
      if (!isSum(fiatAmount, type === 'buy' ? 2 : 8)) throw refuse(400, `"${fiatAmount}" is not a sum`)
      if (new Big(fiatAmount).lt(10)) throw refuse(500, 'The amount is too small')
      // The spread makes coins dearer for a buyer; a sale uses the bare rate.
      const rate = rateOf(cryptoCurrency, fiatCurrency).times(type === 'buy' ? SPREAD : 1)
      // The entered sum is kept as it is and the other side is worked out from the rate. No coins
      // are taken yet for a sale; that happens when the checkout form is posted.
      const order = open({
        person,
        gateway: 'banxa',
        direction: type,
        fiat: fiatCurrency,
        fiatAmount: type === 'buy' ? new Big(fiatAmount) : rate.times(fiatAmount).round(2),
        coin: cryptoCurrency,
        coinAmount: type === 'buy' ? bought(fiatAmount, rate) : new Big(fiatAmount),
        rate,
        fee: percent(type === 'buy' ? fiatAmount : rate.times(fiatAmount), FEES.partner),
        status: 'PENDING',
      })
      return { checkoutUrl: checkoutOf(request, order), orderNo: order.number }
    },
  )

  /** Dollars and euros come by bank transfer, yen by card; for the rest somebody gets in touch. */
  exchange.post(
    '/uc/fiat/buy',
    { session: 'needed', form: ['fiatCurrency', 'fiatAmount', 'cryptoCurrency'] },
    ({ person, form: { fiatCurrency = '', fiatAmount = '', cryptoCurrency = '' }, request }) => {
      if (!isSum(fiatAmount, 2)) throw refuse(400, `fiatAmount "${fiatAmount}" is not a sum`)
      if (new Big(fiatAmount).lt(10)) throw refuse(500, 'The amount is too small')
      const rate = rateOf(cryptoCurrency, fiatCurrency)
      // Undefined for currencies without a receiving account, which sends the order to the card
      // gateway for JPY and to the manual desk for the others.
      const bankDetails = receiving[fiatCurrency]
      const order = open({
        person,
        gateway: bankDetails ? 'bank_transfer' : fiatCurrency === 'JPY' ? 'card_gateway' : 'manual_desk',
        direction: 'buy',
        fiat: fiatCurrency,
        fiatAmount: new Big(fiatAmount),
        coin: cryptoCurrency,
        coinAmount: bought(fiatAmount, rate),
        rate,
        fee: percent(fiatAmount, FEES.buy),
        status: 'PENDING',
      })
      if (bankDetails) return { orderNo: order.number, method: 'bank_transfer', bankDetails }
      // A card order adds the address of its checkout page. A manual order gets its number and
      // nothing more.
      return {
        orderNo: order.number,
        ...(order.gateway === 'card_gateway' && { paymentUrl: checkoutOf(request, order) }),
      }
    },
  )

  exchange.post(
    '/uc/fiat/sell',
    {
      session: 'needed',
      form: ['cryptoCurrency', 'cryptoAmount', 'fiatCurrency', 'bankAccountId', 'totpCode?'],
    },
    ({ person, form }) => {
      const { cryptoCurrency = '', cryptoAmount = '', fiatCurrency = '', bankAccountId, totpCode } = form
      if (!isSum(cryptoAmount, 18)) throw refuse(400, `cryptoAmount "${cryptoAmount}" is not a sum`)
      const { bank, usableFrom } = payoutAccountOf(person)
      // The id is a number and the form sends text. An account that has been replaced since has
      // another id and is refused.
      if (!bank || `${bank.id}` !== bankAccountId) throw refuse(500, 'This bank account is not yours')
      // At the exact moment of `usableFrom` the account can be used again.
      if (usableFrom > exchange.now())
        throw refuse(400, 'The account was changed', { reasonCode: 'PAYOUT_CARD_COOLING', usableFrom })
      // The code is demanded only from people who have an authenticator.
      if (person.authenticator && !isAuthenticatorCode(person.authenticator, exchange.now(), totpCode))
        throw refuse(500, 'Incorrect 2FA code')
      // Checked before the order is opened, so a refused sale leaves no order behind. A coin the
      // person doesn't hold counts as 0.
      if (new Big(cryptoAmount).gt(person.balances.spot.get(cryptoCurrency)?.available ?? 0))
        throw refuse(500, 'Insufficient balance')
      const rate = rateOf(cryptoCurrency, fiatCurrency)
      const gross = rate.times(cryptoAmount)
      // The fee comes out of the payout: 0.1 coins at 60,000 make 6000 gross, the fee is 60 and
      // the seller gets 5940.
      const order = open({
        person,
        gateway: 'bank_payout',
        direction: 'sell',
        fiat: fiatCurrency,
        fiatAmount: gross.minus(percent(gross, FEES.sell)).round(2),
        coin: cryptoCurrency,
        coinAmount: new Big(cryptoAmount),
        rate,
        fee: percent(gross, FEES.sell),
        status: 'PENDING',
      })
      // Coins leave the spot wallet now, not on completion, so they can't be spent while the
      // payout is on its way.
      take(order)
      return { orderNo: order.number }
    },
  )

  // Hands back the result of `move`, which the checkout form uses to tell whether the sale can go
  // on.
  const take = ({ person, coin, coinAmount, number }: Order) =>
    move(person, 'spot', coin, coinAmount.times(-1), { kind: 'FIAT_SELL', number })

  exchange.get('/uc/fiat/orders', { session: 'needed', query: ['page', 'pageSize'] }, ({ person, query }) => {
    // The filter makes a copy, so reversing it to newest first leaves the shared list alone.
    const own = orders.filter((order) => order.person === person).reverse()
    // `row` gets the position within the page, so each page starts with the same style of field
    // names.
    return pageOf(own, { pageNo: query.page, pageSize: query.pageSize }).map(row)
  })
  // A currency without a receiving account gives undefined, which the filter drops, leaving an
  // empty list.
  exchange.get('/uc/fiat/bank-accounts', { session: 'needed', query: ['currency'] }, ({ query }) =>
    [receiving[query.currency!]].filter(Boolean),
  )

  // Registers a route that changes the status of a person's own order if its present status is in
  // `from`. Partner orders answer as if they didn't exist, since the checkout page moves them.
  // After PAID, 20 steps of 3 seconds make about a minute until completion.
  function settle(path: string, from: string[], to: string): void {
    exchange.post(path, { session: 'needed', form: ['orderNo'] }, ({ person, form }) => {
      const order = orders.find((one) => one.person === person && one.number === form.orderNo)
      if (!order || order.gateway === 'banxa') throw refuse(404, 'No such order')
      if (!from.includes(order.status)) throw refuse(500, 'This order has moved on')
      Object.assign(order, { status: to, steps: 20 })
    })
  }
  settle('/uc/fiat/order/mark-paid', ['PENDING'], 'PAID')
  settle('/uc/fiat/order/cancel', ['PENDING', 'PAID'], 'CANCELLED')

  exchange.http.get<{ Params: { number: string } }>('/checkout/:number', ({ params }, reply) => {
    const order = orders.find(({ number }) => number === params.number)
    // An unknown number and an order that has moved on get the same page.
    if (order?.status !== 'PENDING')
      return page(reply, checkoutPage('Nothing to do', 'This order is closed.'))
    const [coins, money] = [
      `${order.coinAmount.toFixed()} ${order.coin}`,
      `${order.fiatAmount.toFixed(2)} ${order.fiat}`,
    ]
    return order.direction === 'buy'
      ? page(reply, checkoutPage(`Pay ${money}`, `You get ${coins}.`, 'Pay now'))
      : page(reply, checkoutPage(`Sell ${coins}`, `You get ${money}.`, 'Sell now'))
  })
  exchange.http.post<{ Params: { number: string } }>('/checkout/:number', ({ params }, reply) => {
    // Only a pending order is found, so posting the form twice can't take a seller's coins twice.
    const order = orders.find(({ number, status }) => number === params.number && status === 'PENDING')
    // For a sale, `take` runs inside this condition. If it reports failure, the order stays
    // PENDING and the form can be posted again.
    if (!order || (order.direction === 'sell' && !take(order)))
      return page(reply, checkoutPage('That did not work', 'Go back to Norvanta and start again.'))
    Object.assign(order, { status: 'PROCESSING', steps: 3 })
    return page(reply, checkoutPage('Thank you', 'You can close this page and go back to Norvanta.'))
  })
  const page = (reply: { type(type: string): { send(body: string): unknown } }, body: string) =>
    reply.type('text/html; charset=utf-8').send(body)

  // Moves orders on every 3 seconds, by at most one status each time.
  exchange.every(3000, () => {
    for (const order of orders) {
      // A bank payout runs through from PENDING without anybody's doing; other orders wait until
      // they are paid or processing.
      const moves = ['PAID', 'PROCESSING'].includes(order.status) || order.gateway === 'bank_payout'
      // The order of the tests matters: steps are counted down only for orders that move and are
      // not completed. An order set to 3 steps goes to 2, then 1, and completes at the third tick.
      if (!moves || order.status === 'COMPLETED' || --order.steps > 0) continue
      // Only a bank payout gets here while pending. It starts with 0 steps, so the first tick
      // makes it PROCESSING and the fourth completes it.
      if (order.status === 'PENDING') {
        Object.assign(order, { status: 'PROCESSING', steps: 3 })
        continue
      }
      // Set before the coins are credited; later ticks skip the order, so a purchase is paid out
      // once.
      order.status = 'COMPLETED'
      const { person, coin, coinAmount, number } = order
      // A sale needs nothing here, as its coins were taken earlier.
      if (order.direction === 'buy') move(person, 'spot', coin, coinAmount, { kind: 'FIAT_BUY', number })
    }
  })
}

/**
 * Mode 0 rounds down to eight decimals, so a buyer doesn't get more than the money covers.
 */
const bought = (money: string, rate: Big) => new Big(money).div(rate).round(8, 0)
/**
 * Rounded to cents: 1.5 percent of 99.99 is 1.49985 and becomes 1.5.
 */
const percent = (sum: Big | string, rate: string) => new Big(sum).times(rate).div(100).round(2)

/** Rows were written by two services: every other one names and types its fields differently. */
const row = (order: Order, index: number) => {
  // Even positions use underscores and give the fiat sum as text, such as '100.00'; odd ones use
  // camel case and the number 100. The fields after that are the same for both.
  const { number, gateway, direction, fiat, fiatAmount, coin, coinAmount, rate, fee, status, at } = order
  return {
    ...(index % 2
      ? { orderNo: number, gatewayName: gateway, fiatCurrency: fiat, fiatAmount: fiatAmount.toNumber() }
      : { order_no: number, gateway_name: gateway, fiat_currency: fiat, fiat_amount: fiatAmount.toFixed(2) }),
    direction,
    crypto_currency: coin,
    crypto_amount: coinAmount.toFixed(8),
    exchange_rate: rate.toFixed(),
    fee_amount: fee.toFixed(2),
    status,
    created_at: new Date(at).toISOString(),
  }
}
