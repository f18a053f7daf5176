import { ApiError } from '#/core/api/client'
import { placeOnce } from './placeOnce'

afterEach(() => jest.restoreAllMocks())

/** An exchange whose answers get lost, and whose list can't be read just then. */
function openShop(name: string) {
  const orders: string[] = []
  const shop = {
    orders,
    isDown: false,
    press: () =>
      placeOnce({
        name,
        read: async () => {
          if (shop.isDown) throw new ApiError('Network error', -1)
          return [...orders]
        },
        known: () => (shop.isDown ? [] : [...orders]),
        nameOf: (order) => order,
        isSame: () => true,
        place: async () => {
          orders.push(`order ${orders.length + 1}`)
          if (shop.isDown) throw new ApiError('Network error', -1)
          return orders.at(-1)!
        },
      }),
  }
  return shop
}

test('pressed again after a lost answer, the order is looked for; once it was on screen for a while, another is meant', async () => {
  const start = Date.now()
  const passed = (seconds: number) => jest.spyOn(Date, 'now').mockReturnValue(start + seconds * 1000)

  const shop = openShop('soon')
  shop.isDown = true
  await expect(shop.press()).rejects.toThrow('Network error')
  passed(60)
  // Still nothing to be seen: the next press is no other wish.
  await expect(shop.press()).rejects.toThrow('Network error')
  shop.isDown = false
  passed(63)
  expect(await shop.press()).toBe('order 1')
  expect(shop.orders).toHaveLength(1)

  const other = openShop('later')
  other.isDown = true
  await expect(other.press()).rejects.toThrow('Network error')
  other.isDown = false
  passed(120)
  expect(await other.press()).toBe('order 2')
})
