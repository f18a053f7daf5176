import { startExchange } from './testing'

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
  const strange = await ask('/uc/logout', { ...logout, body: 'why=bored' })
  expect((await strange.json()).message).toContain('"why" is not known')

  exchange.tell('fault', { path: '/uc/logout', lose: 'answer' })
  await expect(ask('/uc/logout', { ...logout, body: '' })).rejects.toThrow('java.io.IOException')
  expect(exchange.people.bySession(token)).toBeUndefined()
})
