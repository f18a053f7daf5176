/*
 * Checks what a draft becomes when it is saved, above all how its coin is written, and how a coin
 * is shown.
 */
import { shownCoin } from '#/features/account/addressEntry'
import { addressToSave, editOf, newAddress } from './addressRules'

/**
 * A draft as the form opens it. The address has blanks around it and an invisible left-to-right
 * mark, U+200E, inside; both must be gone once saved.
 */
const saved = (coin: string) => editOf({ id: 7, coin, address: ' TYs4\u200EqPx9Ld2V ', notes: '' })

test('an address is saved with its network only where that belongs to the coin', () => {
  const add = (coin: string, network: string) =>
    addressToSave({ ...newAddress, coin, network, chosen: true }).coin
  expect([add('USDT', 'TRC20'), add('USDC', 'Polygon'), add('BTC', 'ERC20')]).toEqual([
    'USDT(TRC20)',
    'USDC(Polygon)',
    'BTC',
  ])
  // A label of blanks counts as none.
  expect(addressToSave({ ...newAddress, notes: ' ' })).toMatchObject({ notes: undefined, id: undefined })
})

test.each(['USDT', 'API3', 'USDT(Plasma)', 'usdt', ''])(
  'a corrected label leaves the coin "%s" as it was, a chosen network does not',
  (coin) => {
    // `chosen` is still false here, so a plain "USDT" must not turn into "USDT(ERC20)" through the
    // form's default network.
    const edit = { ...saved(coin), notes: 'Savings ' }
    expect(addressToSave(edit)).toEqual({ id: 7, coin, address: 'TYs4qPx9Ld2V', notes: 'Savings' })
    const chosen = { ...edit, coin: 'USDT', network: 'TRC20', chosen: true }
    expect(addressToSave(chosen).coin).toBe('USDT(TRC20)')
  },
)

test('coins are shown without their network', () => {
  expect(['USDT(TRC20)', 'API3', '1INCH', 'usdt', ''].map(shownCoin)).toEqual([
    'USDT',
    'API3',
    '1INCH',
    'usdt',
    '?',
  ])
})
