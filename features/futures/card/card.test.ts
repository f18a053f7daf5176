/*
 * Checks the rules that turn a position and a user into card data and texts. Positions go through
 * normalizePosition first, so raw rows are the starting point.
 */
import { API_BASE } from '#/core/api/config'
import { normalizePosition } from '#/features/futures/rules/positions'
import { displayName, pnlCardOf, profitAmount, registrationLink, shareMessage } from './cardRules'

/**
 * Fields in row replace the defaults, as they are spread last.
 */
const position = (row: object) =>
  normalizePosition({ symbol: 'ETH', volume: 2, openPrice: 100, principalAmount: 20, leverage: 20, ...row })

test('a card holds the position as it is at this moment, with its profit in percent of the initial margin', () => {
  const user = { email: 'satoshi@norvanta.example', invitationCode: 'NRV7' }
  // (101.25 - 100) * 2 = 2.5, and 2.5 / 20 = 12.5 %. Counting the added 5 as margin would give 10
  // %.
  const card = pnlCardOf(position({ addedMargin: 5 }), undefined, 101.25, user)
  expect(card).toMatchObject({ symbol: 'ETH/USDT', pnl: 2.5, pnlPct: 12.5, settleCoin: 'USDT' })
  expect(shareMessage(card)).toBe('Norvanta Futures: ETHUSDT Long 20X | PnL: +12.50%! Join with ref: NRV7')
  expect(registrationLink(card)).toBe(`${API_BASE}/register?ref=NRV7`)
  expect(displayName(card)).toBe('sa***@norvanta.example')
})

test('a card without a name, a code or a margin', () => {
  // Without a mark price the reported profit of 4 is taken, and a margin of 0 gives 0 % instead of
  // a division by zero.
  const card = pnlCardOf(position({ principalAmount: 0, unrealizedPnl: 4 }), undefined, 0, null)
  expect(card).toMatchObject({ pnl: 4, pnlPct: 0, markPrice: 0 })
  expect([displayName(card), registrationLink(card)]).toEqual(['Norvanta Trader', `${API_BASE}/register`])
})

test.each([
  [0, 'USDT', '+0 USDT'],
  [-12.345, 'USDT', '-12.35 USDT'],
  [0.004, 'BTC', '+0.004 BTC'],
  [-0.004, 'BTC', '-0.004 BTC'],
])('%d %s is shared as %s', (pnl, settleCoin, text) => {
  const card = pnlCardOf(position({ contractType: 1, settleCoin, unrealizedPnl: pnl }), undefined, 0, null)
  expect(profitAmount(card)).toBe(text)
})
