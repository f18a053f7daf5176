import Big from 'big.js'
import { checkPayAmount, readPayCode, readPayCoin, readPayEntry } from './payRules'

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

test('which amounts can be sent, and how untidy rows are read', () => {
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
