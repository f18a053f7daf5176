/*
 * Puts lists of pages through `nextPage`: 2 means that another page follows the first, undefined
 * that the list ends.
 */
import { nextPage } from './nextPage'

test('an empty page ends a list, whatever the count says', () => {
  const page = (rows: number, total?: number) => ({ rows: Array(rows).fill(0), total })
  expect(
    [[page(20, 21)], [page(20, 0)], [page(20)], [page(20), page(0)], [page(20, 21), page(0, 21)]].map(
      (pages) => nextPage(pages, 20),
    ),
  ).toEqual([2, undefined, 2, undefined, undefined])
})
