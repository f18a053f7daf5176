import { refuse, type Exchange } from '../../exchange.ts'
import type { Person } from '../../people.ts'
import { chains } from '../wallet/chains.ts'
import { addressBookOf } from './savedAddresses.ts'
import { needAuthenticator, needMailedCode } from './secondFactor.ts'

interface AllowedAddress {
  id: number
  /** A bare coin, or a coin with its network behind it. */
  coin: string
  networkId?: number
  /** Missing in entries from before addresses could be disabled. */
  status?: number
  address: string
  label?: string
}

/** Where a person's coins may go: the address book and the allowlist. */
export default function addresses(exchange: Exchange): void {
  let lastId = 100
  const readAddress = (text = '') => {
    if (text !== text.trim() || text.length < 10) throw refuse(400, `"${text}" is no address`)
    return text
  }

  exchange.post(
    '/uc/v2/save-withdraw-wallet',
    { session: 'needed', form: ['address', 'coin', 'notes?', 'id?'] },
    ({ person, form: { id, coin = '', notes = '', address } }) => {
      if (!/^[A-Z0-9]+(\(\w+\))?$/.test(coin)) throw refuse(400, `coin "${coin}" can't be read`)
      const entry = { coin, notes, address: readAddress(address) }
      const book = addressBookOf(person)
      if (id === undefined) return void book.push({ id: ++lastId, ...entry })
      const old = book.find((one) => String(one.id) === id)
      if (!old) throw refuse(500, 'This address is no longer saved')
      return void Object.assign(old, entry)
    },
  )
  exchange.post('/uc/v2/delete-withdraw-wallet', { session: 'needed', form: ['id'] }, ({ person, form }) => {
    const book = addressBookOf(person)
    const at = book.findIndex(({ id }) => String(id) === form.id)
    if (at < 0) throw refuse(500, 'This address is no longer saved')
    book.splice(at, 1)
  })

  const lists = new Map<Person, AllowedAddress[]>([
    [
      exchange.demo,
      [
        { id: 1, coin: 'BTC', address: 'bc1q4c8m2x7k0w5t9s3r6d1h4j7n0p2v5y8z3f6g9a', label: 'Cold wallet' },
        { id: 2, coin: 'USDT(TRC20)', status: 0, address: 'TYs4qPx9Ld2Vn7Rk3Wm8Jb5Hf6Gc1Ze4Ut' },
      ],
    ],
  ])
  const listOf = (person: Person) => {
    const list = lists.get(person) ?? []
    lists.set(person, list)
    return list
  }
  exchange.post('/uc/withdraw/whitelist/list', { session: 'needed' }, ({ person }) => ({
    data: listOf(person),
  }))
  exchange.post(
    '/uc/withdraw/whitelist/add',
    { session: 'needed', form: ['coin', 'address', 'code', 'networkId?', 'label?', 'totpCode?'] },
    ({ person, form: { coin = '', address, code, networkId, label, totpCode } }) => {
      if (networkId !== undefined && !chains.some(({ id, out }) => `${id}` === networkId && out[coin]))
        throw refuse(400, `${coin} has no network "${networkId}"`)
      readAddress(address)
      if (listOf(person).some((one) => one.address === address))
        throw refuse(500, 'This address is on your allowlist already')
      needAuthenticator(exchange, person, totpCode)
      needMailedCode(exchange, person, code)
      listOf(person).push({
        id: ++lastId,
        coin,
        status: 1,
        address: address!,
        ...(networkId && { networkId: Number(networkId) }),
        ...(label && { label }),
      })
    },
  )
  exchange.post('/uc/withdraw/whitelist/remove', { session: 'needed', form: ['id'] }, ({ person, form }) => {
    const at = listOf(person).findIndex(({ id }) => String(id) === form.id)
    if (at < 0) throw refuse(500, 'This address is no longer on your allowlist')
    listOf(person).splice(at, 1)
  })
}
