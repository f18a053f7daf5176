/** What a coin is worth in USDT at this moment, for everything that the exchange works out. */
export interface Prices {
  /** 0 for a coin that is not traded. */
  of(coin: string): number
  coins(): string[]
  /** One step of the market. */
  drift(): void
}

const start: Record<string, number> = {
  BTC: 64250,
  ETH: 3120,
  BNB: 585,
  SOL: 148,
  XRP: 0.52,
  USDC: 1,
  USDT: 1,
}

export function openPrices(random: () => number): Prices {
  const prices = new Map(Object.entries(start))
  return {
    of: (coin) => prices.get(coin) ?? 0,
    coins: () => [...prices.keys()],
    drift() {
      for (const [coin, price] of prices)
        if (coin !== 'USDT' && coin !== 'USDC') prices.set(coin, price * (1 + (random() - 0.5) * 0.001))
    },
  }
}
