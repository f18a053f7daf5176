/*
 * Checks the exchange from a client's side. Each test starts its own, gets a token through the
 * control `sign-in`, then sends requests with `fetch` and looks mostly at the envelope's code,
 * while further controls set up faults or a suspension.
 */
import { startExchange } from './testing'

/**
 * Routes that are not `open` answer 400 when either header is absent.
 */
const headers = { 'X-App-Key': 'key', 'X-App-Version': '1' }

test('signs a person in, loses an answer when told to, and says which field it does not know', async () => {
  const exchange = await startExchange()
  const token = String(exchange.tell('sign-in'))
  const ask = (path: string, init?: RequestInit) => fetch('https://exchange.test' + path, init)

  const user = await ask('/uc/user-info', { headers: { ...headers, Authorization: token } })
  expect(await user.json()).toMatchObject({ code: 0, data: { email: 'demo@norvanta.example' } })
  expect(await (await ask('/uc/user-info', { headers })).json()).toMatchObject({ code: 4000 })

  const logout = {
    method: 'POST',
    headers: { ...headers, Authorization: token, 'Content-Type': 'application/x-www-form-urlencoded' },
  }
  // The unknown field is refused before the handler runs, so the session is still there for the
  // next step.
  const strange = await ask('/uc/logout', { ...logout, body: 'why=bored' })
  expect((await strange.json()).message).toContain('"why" is not known')

  // With `lose: 'answer'` the handler runs first. The caller sees a network error, yet the session
  // has ended.
  exchange.tell('fault', { path: '/uc/logout', lose: 'answer' })
  await expect(ask('/uc/logout', { ...logout, body: '' })).rejects.toThrow('java.io.IOException')
  expect(exchange.people.bySession(token)).toBeUndefined()
})

test('a suspended account ends what is open, and does nothing new but what its restriction allows', async () => {
  const exchange = await startExchange()
  const signedIn = { ...headers, Authorization: String(exchange.tell('sign-in')) }
  exchange.tell('user', { suspended: true, suspendedAllows: ['REPAY', 'REDEEM'] })
  // True only for code 4031. A request that fails for another reason, such as an unknown loan,
  // counts as not blocked.
  const isOff = async (path: string, form: Record<string, string> = {}) => {
    const type = { 'Content-Type': 'application/x-www-form-urlencoded' }
    const body = new URLSearchParams(form).toString()
    const init = { method: 'POST', headers: { ...signedIn, ...type }, body }
    return (await (await fetch('https://exchange.test' + path, init)).json()).code === 4031
  }
  const transfer = { currency_id: 'USDT', currency_name: 'USDT', amount: '1' }

  // Empty forms are enough here, because the suspension is checked before the fields. The path
  // sits in the comparison so that a failure names it.
  for (const path of ['/tx/spot/add', '/tx/bot/start', '/uc/pay/send', '/uc/update-password', '/uc/p2p/pay'])
    expect([path, await isOff(path)]).toEqual([path, true])
  expect(await isOff('/uc/v2/asset/changev3', { ...transfer, from_field: 'spot', to_field: 'earn' })).toBe(
    true,
  )

  // Same path, opposite direction: the decision depends on the form, not on the path alone.
  expect(await isOff('/uc/v2/asset/changev3', { ...transfer, from_field: 'earn', to_field: 'spot' })).toBe(
    false,
  )
  expect(await isOff('/uc/margin/repay', { loanId: '1', amount: '1' })).toBe(false)
  expect(await isOff('/tx/spot/cancel', { orderId: '1' })).toBe(false)
  // Only GET skips the suspension check, so a history asked for by POST has to be let through by
  // it.
  expect(await isOff('/uc/giftcard/history', { pageNo: '1', pageSize: '1' })).toBe(false)
})
