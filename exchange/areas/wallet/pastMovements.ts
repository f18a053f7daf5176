/*
 * Fills the wallet ledgers with back-dated lines. Spot orders that already exist become trade and
 * fee lines for the person on the order, while fixed transfers, interest, a commission and a
 * withdrawal line go to the demo person. A control registered at the end writes as many further
 * lines as it is asked for.
 */
import Big from 'big.js'
import type { Exchange } from '../../exchange.ts'
import { writeDown, type Wallet } from '../../people.ts'

const HOUR = 3_600_000

/** What the wallet log remembers of the time before the exchange was opened. */
export default function pastMovements(exchange: Exchange): void {
  const { demo, spot } = exchange
  const line = (
    hoursAgo: number,
    wallet: Wallet,
    coin: string,
    change: Big | string | number,
    kind: string,
    number = '',
    memo = '',
  ) => writeDown(demo, wallet, coin, change, { kind, number, memo, at: exchange.now() - hoursAgo * HOUR })

  for (const { person, id, pair, side, filled, cost, fee, createdAt } of spot.orders) {
    // An order with nothing filled moved no coins, so it leaves no lines.
    if (filled.eq(0)) continue
    const [base = '', quote = ''] = pair.split('/')
    const isBuy = side === 'buy'
    const trade = { kind: isBuy ? 'SPOT_BUY' : 'SPOT_SELL', number: id, at: createdAt }
    // Signs follow the side: a buy of 2 at a cost of 100 writes +2 base and -100 quote, a sell of
    // the same size -2 and +100.
    writeDown(person, 'spot', base, isBuy ? filled : filled.times(-1), trade)
    writeDown(person, 'spot', quote, isBuy ? cost.times(-1) : cost, trade)
    writeDown(person, 'spot', isBuy ? quote : base, fee.times(-1), { ...trade, kind: 'SPOT_FEE' })
  }

  const transfer = (
    hoursAgo: number,
    from: Wallet,
    to: Wallet,
    route: string,
    coin: string,
    amount: string,
  ) => {
    // Both lines share this number and their kind, which lets the unified history join them into
    // one item. The transfer of 300 hours ago gets transfer:spot2swap:1200.
    const number = `transfer:${route}:${900 + Math.round(hoursAgo)}`
    line(hoursAgo, from, coin, `-${amount}`, 'Transfer', number)
    line(hoursAgo, to, coin, amount, 'Transfer', number)
  }
  transfer(300, 'spot', 'futures', 'spot2swap', 'USDT', '3500')
  transfer(161, 'spot', 'earn', 'spot2earn', 'ETH', '1.5')
  transfer(49, 'funding', 'spot', 'fund2spot', 'USDT', '250')
  for (let day = 1; day <= 6; day++)
    line(
      day * 24 + 3,
      'earn',
      'USDT',
      '0.68493151',
      'FINANCIAL_INTEREST',
      `E${4100 + day}`,
      'Flexible savings',
    )
  line(120, 'spot', 'USDT', '12.5', 'REFERRAL_COMMISSION', 'R311')
  line(30, 'spot', 'USDT', 0, 'WITHDRAW_APPROVED', 'W100200')

  /** A long past: { rows }. One line every half hour, back from today. */
  exchange.control('past-movements', ({ rows = 5000 }) => {
    const kinds: [string, Wallet, string, number][] = [
      ['SWAP_OPEN_FEE', 'futures', 'USDT', -0.4],
      ['CONTRACT_PROFIT', 'futures', 'USDT', 18],
      ['SWAP_CLOSE_FEE', 'futures', 'USDT', -0.4],
      ['SPOT_SELL', 'spot', 'USDT', 240],
      ['CONTRACT_LOSS', 'futures', 'USDT', -11],
      ['STAKING_REWARD', 'earn', 'ETH', 0.0004],
      ['FOREX_SWAP', 'forex', 'USDT', -0.08],
    ]
    for (let index = 0; index < Number(rows); index++) {
      const [kind, wallet, coin, size] = kinds[index % kinds.length]!
      // Varies the sizes by a factor from 1 to 3.475 that repeats after 100 lines. Index 3 gives
      // 240 × (1 + 11 / 40) = 306, dated 1.8 hours ago.
      const change = new Big(size).times(1 + ((index * 37) % 100) / 40).round(8)
      line(index / 2 + 0.3, wallet, coin, change, kind, `N${700_000 + index}`)
    }
  })
}
