/*
 * Checks that `everyRow` gathers all rows once when pages shift or repeat.
 */
import { everyRow, FULL_PAGE } from './everyRow'

test('rows beyond the first page count, and one that slips to the next page meanwhile counts once', async () => {
  const orders = Array.from({ length: 120 }, (_, id) => ({ id }))
  const found = await everyRow((pageNo) => {
    const records = orders.slice((pageNo - 1) * FULL_PAGE, pageNo * FULL_PAGE)
    // Pushes the rows down by one after page 1 was cut: page 2 begins with id 49 again, and page 3
    // holds the last 21.
    if (pageNo === 1) orders.unshift({ id: 120 })
    return Promise.resolve({ records })
  })
  expect(found.map(({ id }) => id)).toEqual(Array.from({ length: 120 }, (_, id) => id))
})

test('an exchange that repeats its last page is not asked on', async () => {
  const records = Array.from({ length: 120 }, (_, id) => ({ id }))
  const ask = jest.fn(async () => ({ records }))
  expect(await everyRow(ask)).toHaveLength(120)
  // The second answer adds no new id, which ends the loop.
  expect(ask).toHaveBeenCalledTimes(2)
})
