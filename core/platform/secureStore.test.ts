/*
 * Checks that stored entries outlast keys that fail for a while or for good, and that replaced or
 * removed ones don't come back. The `keyTrouble` map of the mocked `expo-secure-store` makes the
 * named keys act missing or broken, while `secureStore` itself runs unchanged. Fake timers stand
 * in for its pauses between attempts, so the tests move the clock by hand.
 */
import * as phone from '#/__mocks__/expo-secure-store'
import { secureStore } from './secureStore'

const { keyTrouble } = phone

beforeEach(async () => {
  keyTrouble.clear()
  // Comes after `clear()`: with all keys working, the copies lie under the first two keys and none
  // under the third.
  await secureStore.write('token', 'old')
  jest.useFakeTimers()
})

test.each([
  ['all', 'missing'],
  ['all', 'broken'],
  ['first', 'missing'],
  ['first', 'broken'],
  ['second', 'missing'],
] as const)('an entry stays, whichever keys are away for a moment: %s %s', async (key, trouble) => {
  keyTrouble.set(key, trouble)
  // Where the first look finds nothing, both reads wait for the same `proof`.
  const reads = [secureStore.read('token'), secureStore.read('token')]
  // Attempts come at 0, 30, 130 and 430 ms. When no key works, three have failed by now, and the
  // one 30 ms later must succeed.
  await jest.advanceTimersByTimeAsync(400)
  keyTrouble.clear()
  await jest.advanceTimersByTimeAsync(30)
  expect(await Promise.all(reads)).toEqual(['old', 'old'])
})

test('while no key works, nothing is said to be absent, and what was stored stays', async () => {
  keyTrouble.set('all', 'missing')
  // Catching at once turns the failures into texts, so neither is an unhandled rejection while the
  // clock moves.
  const attempts = [secureStore.read('token').catch(String), secureStore.write('token', 'new').catch(String)]
  // 30 + 100 + 300 ms: the fourth and last attempt, after which both calls give up.
  await jest.advanceTimersByTimeAsync(430)
  expect(await Promise.all(attempts)).toEqual([
    expect.stringContaining('Keystore'),
    expect.stringContaining('could not be stored'),
  ])
  keyTrouble.clear()
  expect(await secureStore.read('token')).toBe('old')
})

test('what is not there is known at once', async () => {
  expect(await secureStore.read('nothing')).toBeNull()
  // No timer means that no attempt failed and no pause began.
  expect(jest.getTimerCount()).toBe(0)
})

test('after an update that has broken keys, what is stored from then on counts, also when they come back', async () => {
  for (const broken of [['first'], ['second'], ['first', 'second']]) {
    broken.forEach((key) => keyTrouble.set(key, 'broken'))
    // With one of the two broken, the other copy still answers. With both broken, only the third
    // key is left, and it has no copy yet.
    expect(await secureStore.read('token')).toBe(broken.length === 2 ? null : 'old')
    await secureStore.write('token', 'new')
    secureStore.writeNow('theme', 'new')
    expect([await secureStore.read('token'), secureStore.readNow('theme')]).toEqual(['new', 'new'])
    keyTrouble.clear()
    // The keys work again, so an 'old' left under one of them would show up here.
    expect([await secureStore.read('token'), secureStore.readNow('token')]).toEqual(['new', 'new'])
    // Also clears the third key, which the round with two broken keys expects to be empty.
    await secureStore.write('token', 'old')
  }
})

test('a removed entry is gone under every key, also when a removal fails at first', async () => {
  // Kept before the spy takes its place, so that later calls can go through to it.
  const remove = phone.deleteItemAsync
  jest
    .spyOn(phone, 'deleteItemAsync')
    .mockRejectedValueOnce(new Error('The disk is full'))
    .mockImplementation(remove)
  const removed = secureStore.remove('token')
  await jest.advanceTimersByTimeAsync(30)
  await removed
  // The troubles add up, as nothing clears them between rounds: reads have to look past the first
  // key, then past the first two.
  for (const missing of ['first', 'second', 'third']) {
    keyTrouble.set(missing, 'missing')
    expect(await secureStore.read('token')).toBeNull()
  }
})
