/*
 * Adds one person to the given `People` and fills the wallets from a fixed table. The balances go
 * in first and the frozen parts follow, so what is frozen is already there.
 */
import { freeze, move, type People, type Person, type Wallet } from './people.ts'

const portfolio: Partial<Record<Wallet, Record<string, string>>> = {
  spot: {
    USDT: '12480.55',
    BTC: '0.28415062',
    ETH: '3.1042',
    SOL: '42.5',
    BNB: '6.75',
    XRP: '1850',
    USDC: '500',
  },
  funding: { USDT: '2150', BTC: '0.015', ETH: '0' },
  futures: { USDT: '3600.25', BTC: '0.05' },
  options: { USDT: '120' },
  earn: { USDT: '5000', ETH: '1.5' },
  margin: { USDT: '800', BTC: '0.01' },
  forex: { USDT: '1500' },
}

/** A verified person with something in every wallet. */
export function addDemo(people: People): Person {
  const demo = people.add('demo@norvanta.example', 'Demo1234', {
    googleState: 0,
    realNameStatus: 2,
    achievedLevel: '2',
    memberLevel: 0,
    registrationTime: '2024-03-05 14:30:00',
    suspended: false,
  })
  // `Object.entries` gives plain string keys, hence the cast back to `Wallet`. The zero for ETH in
  // funding is moved as well.
  for (const [wallet, coins] of Object.entries(portfolio))
    for (const [coin, amount] of Object.entries(coins)) move(demo, wallet as Wallet, coin, amount)
  // Both frozen amounts stay below what the loop moved in: 250 of 12480.55 USDT and 2.5 of 42.5
  // SOL.
  freeze(demo, 'spot', 'USDT', '250')
  freeze(demo, 'spot', 'SOL', '2.5')
  return demo
}
