import Big from 'big.js'
import { checkPayAmount, readPayCode, readPayCoin, readPayEntry, reqIdFor, type Payment } from './payRules'

test('whom a scanned code names', () => {
  expect(
    [
      'https://norvanta.example/p?payId=ABC123&x=1',
      'norvanta://pay?x=1&ID=ABC%40mail',
      'p?to=100%',
      ' 73700037 ',
      'p?idea=5',
    ].map(readPayCode),
  ).toEqual(['ABC123', 'ABC@mail', '100%', '73700037', 'p?idea=5'])
})

test('one payment keeps its id, another one gets its own', () => {
  const payment: Payment = { toIdentifier: 'ann', toUid: '7', coin: 'USDT', amount: '50', note: '' }
  const reqId = reqIdFor(payment, [], 0)
  expect(reqId).toMatch(/^pay-[\da-f-]{36}$/)
  const last = { reqId, payment, at: 0 }
  const other = { reqId: 'pay-other', payment: { ...payment, toUid: '9' }, at: 0 }
  const next = (change: Partial<Payment>, now = 60_000) =>
    reqIdFor({ ...payment, ...change }, [other, last], now)
  expect([next({}), next({ note: 'Rent', toIdentifier: 'ann@x.y', amount: '50.0' })]).toEqual([reqId, reqId])
  const others = [next({ toUid: '8' }), next({ coin: 'BTC' }), next({ amount: '20' }), next({}, 4_000_000)]
  expect(new Set([reqId, ...others]).size).toBe(5)
  // Still the one that waits for its codes.
  expect(reqIdFor(payment, [last], 4_000_000)).toBe(reqId)
})

test('what can be sent, and untidy rows', () => {
  const check = (typed: string) => checkPayAmount(typed, new Big('999'))
  expect([check('1,000'), check('0,5'), check(' 5 '), check('0')]).toEqual([
    { over: true },
    { over: false },
    { amount: '5', over: false },
    { over: false },
  ])
  expect(readPayCoin({ coinName: '', unit: 'usdt', balance: null })).toEqual({
    symbol: 'USDT',
    balance: new Big(0),
  })
  expect(readPayEntry({ direction: 'sent', createdAt: '2026-01-05 14:30:12', amount: 'x' }, 3)).toEqual({
    id: '3',
    sent: true,
    counterparty: '—',
    time: '2026-01-05 14:30',
    amount: 0,
    coin: '',
  })
})
