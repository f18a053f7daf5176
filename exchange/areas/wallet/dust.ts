/*
 * Lists a person's small spot balances, converts chosen ones to USDT and tells what was converted.
 * Listing and converting use the same valuation and the same test for what counts as small, so
 * both follow one threshold and one fee. Conversions are kept in a list shared by everybody and
 * filtered by person when read. A control can switch converting off, which the listing then
 * reports.
 */
import Big from 'big.js'
import { refuse, type Exchange } from '../../exchange.ts'
import { balanceOf, move, type Person } from '../../people.ts'
import { written } from './ledgerRows.ts'

const THRESHOLD_USD = 10
const FEE_RATE = 0.02
const TARGET = 'USDT'

interface Conversion {
  person: Person
  number: string
  coin: string
  amount: Big
  net: Big
  fee: Big
  at: number
}

/** Balances too small to trade, turned into one coin. */
export default function dust(exchange: Exchange): void {
  const { prices, demo } = exchange
  const done: Conversion[] = []
  let enabled = true
  for (const [coin, amount] of Object.entries({ DOGE: '14.2', ADA: '3.41', LINK: '0.052', TRX: '6.118' }))
    move(demo, 'spot', coin, amount)

  // Values the available part alone. A balance worth 5 dollars nets 5 × 0.98 = 4.9, cut off after
  // eight decimals so that rounding doesn't pay out more.
  const valueOf = (person: Person, coin: string) => {
    const { available } = balanceOf(person, 'spot', coin)
    const usd = available.times(prices.of(coin))
    return { available, usd, net: usd.times(1 - FEE_RATE).round(8, Big.roundDown) }
  }
  // Both limits are strict: a coin worth exactly 10 dollars stays out, and so does one worth
  // nothing. The target coin is left out because it can't be turned into itself.
  const dustOf = (person: Person) =>
    [...person.balances.spot.keys()].filter((coin) => {
      const { usd } = valueOf(person, coin)
      return coin !== TARGET && usd.gt(0) && usd.lt(THRESHOLD_USD)
    })

  exchange.post('/uc/dust/list', { session: 'needed' }, ({ person }) => ({
    enabled: enabled ? 1 : 0,
    targetCoin: TARGET.toLowerCase(),
    thresholdUsd: String(THRESHOLD_USD),
    feeRate: String(FEE_RATE),
    items: dustOf(person).map((coin) => {
      const { available, usd, net } = valueOf(person, coin)
      return { coin, available: available.toFixed(), usdValue: usd.toNumber(), estTargetOut: net.toFixed() }
    }),
  }))

  exchange.post('/uc/dust/convert', { session: 'needed', form: ['coins'] }, ({ person, form }) => {
    const asked = form.coins!.split(',')
    // One malformed coin name refuses the whole request, before any money moves. A well-formed
    // coin that isn't dust is just counted as skipped.
    if (!enabled || asked.some((coin) => !/^[A-Z0-9]+$/.test(coin))) throw refuse(400, 'No such conversion')
    const small = asked.filter((coin) => dustOf(person).includes(coin))
    // Made once before the loop, so all coins of one request share a number. If the first request
    // converts two coins as D30001, the next one gets D30003.
    const reason = { kind: 'DUST_CONVERT', number: `D${30_001 + done.length}` }
    for (const coin of small) {
      // Has to be read before the first move, which changes the balance it is worked out from.
      const { available: amount, usd, net } = valueOf(person, coin)
      move(person, 'spot', coin, amount.times(-1), reason)
      move(person, 'spot', TARGET, net, reason)
      // Added at the front, so history reads newest first. The fee is the value minus the net sum
      // and so includes what rounding cut off.
      done.unshift({
        person,
        number: reason.number,
        coin,
        amount,
        net,
        fee: usd.minus(net),
        at: exchange.now(),
      })
    }
    return { convertedCount: small.length, skipped: String(asked.length - small.length) }
  })

  exchange.post('/uc/dust/history', { session: 'needed' }, ({ person }) =>
    done
      .filter((one) => one.person === person)
      .map(({ number, coin, amount, net, fee, at }) => ({
        order_no: number,
        from_coin: coin,
        from_amount: amount.toFixed(),
        target_coin: TARGET,
        net_out: net.toNumber(),
        fee: fee.toFixed(8),
        created_at: written(at),
      })),
  )

  // Called without `on` it enables; any value other than the boolean true disables, even the text
  // 'true'.
  exchange.control('dust', ({ on = true }) => void (enabled = on === true))
}
