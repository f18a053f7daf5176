import type { Href } from 'expo-router'

export const ORDER_MARKETS = [
  'spot',
  'futures',
  'margin',
  'forex',
  'options',
  'stocks',
  'convert',
  'p2p',
] as const
export type OrderMarket = (typeof ORDER_MARKETS)[number]

/** Markets whose orders go into an order book, and can be cancelled from the list. */
export const CORE_ORDER_MARKETS = ['spot', 'futures', 'margin'] as const
export type CoreMarket = (typeof CORE_ORDER_MARKETS)[number]
export type ExtraMarket = Exclude<OrderMarket, CoreMarket>
export const isCore = (market: OrderMarket): market is CoreMarket =>
  (CORE_ORDER_MARKETS as readonly OrderMarket[]).includes(market)

export type OrderScope = 'open' | 'history'

export const ORDER_TRADE_ROUTES = {
  spot: '/(tabs)/trade',
  futures: '/(tabs)/futures',
  margin: '/margin',
  forex: '/forex',
  options: '/options',
  stocks: '/stocks',
  convert: '/convert',
  p2p: '/p2p',
} as const satisfies Record<OrderMarket, Href>

export const ORDERS_PAGE_SIZE = 20
/** How often open orders are asked for again. */
export const ORDERS_POLL_MS = 8000

/** Where a link opens the screen: anything unknown means spot orders, and conversions are never open. */
export function startView(link: { tab?: unknown; scope?: unknown }): {
  market: OrderMarket
  scope: OrderScope
} {
  const market = ORDER_MARKETS.find((one) => one === link.tab) ?? 'spot'
  return { market, scope: link.scope === 'history' || market === 'convert' ? 'history' : 'open' }
}
