/*
 * Starts the watchlist on a phone store with a prepared text, then compares the favourites in
 * memory with those written back. The list lives in a module, so each start loads that module
 * anew, or one case would begin with the favourites of another. The cases cover odd stored texts
 * and a store that cannot be read for a while.
 */
import type * as SecureStore from 'expo-secure-store'

/** A phone that has just started the app, with this text in its store. */
async function start(text: string) {
  jest.resetModules()
  // Required after the reset, as the watchlist is: both then get the same instance of the store,
  // and a spy on it reaches the watchlist's reads.
  const store = require('expo-secure-store') as typeof SecureStore
  await store.setItemAsync('norvanta.watchlist', text)
  const { useWatchlist } = require('./watchlist') as typeof import('./watchlist')
  const stored = async () => {
    // `toggle` doesn't hand out the promise of its save, so the pending steps get a turn before
    // the store is read.
    await new Promise(setImmediate)
    return JSON.parse((await store.getItemAsync('norvanta.watchlist')) ?? '') as unknown
  }
  return { store, stored, list: useWatchlist.getState, favorites: () => useWatchlist.getState().favorites }
}

test('reads what makes sense of the stored list, and keeps every change', async () => {
  const { list, stored, favorites } = await start('["BTC/USDT",4,"BTCUSD",null,"BTC/USDT"]')
  await list().bootstrap()
  expect(favorites()).toEqual(['BTC/USDT', 'BTCUSD', 'BTC/USDT'])
  expect([list().isFav('BTCUSD'), list().isFav('btcusd')]).toEqual([true, false])
  // Removing takes out both copies of the name, since the filter drops every equal entry.
  list().toggle('BTC/USDT')
  list().toggle('ETH/USDT')
  expect(await stored()).toEqual(['BTCUSD', 'ETH/USDT'])

  // The first is no JSON, the others are JSON but no list: each counts as empty.
  for (const text of ['{', '{}', '7']) {
    const other = await start(text)
    await other.list().bootstrap()
    other.list().toggle('BTC/USDT')
    expect(await other.stored()).toEqual(['BTC/USDT'])
  }
})

test('a tap after a failed read adds to the stored favourites instead of replacing them', async () => {
  const { store, list, stored, favorites } = await start('["BTC/USDT","ETH/USDT"]')
  const read = jest.spyOn(store, 'getItemAsync').mockRejectedValue(new Error('locked'))
  await list().bootstrap()
  expect(list()).toMatchObject({ ready: true, favorites: [] })
  list().toggle('SOL/USDT')
  await new Promise(setImmediate)
  expect(favorites()).toEqual(['SOL/USDT'])
  read.mockRestore()
  // The save had to read first, failed at that and wrote nothing. The next tap reads again and
  // joins both.
  expect(await stored()).toEqual(['BTC/USDT', 'ETH/USDT'])
  list().toggle('XRP/USDT')
  expect(await stored()).toEqual(['BTC/USDT', 'ETH/USDT', 'SOL/USDT', 'XRP/USDT'])
  expect(favorites()).toEqual(['BTC/USDT', 'ETH/USDT', 'SOL/USDT', 'XRP/USDT'])
})
