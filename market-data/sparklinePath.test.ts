import { sparklinePath } from './sparklinePath'

const points = (data: number[]) => sparklinePath(data, 64, 28)!.line.split('L').length
const series = (length: number) => Array.from({ length }, (_, at) => at)

test('draws a series into its box, thinned when it is long', () => {
  expect(sparklinePath([5, 7, 6], 64, 28)).toEqual({
    line: 'M2.0 26.0 L32.0 2.0 L62.0 14.0',
    fill: 'M2.0 26.0 L32.0 2.0 L62.0 14.0 L62.0 26.0 L2.0 26.0 Z',
    rising: true,
  })
  expect(sparklinePath([5, 5, 5], 64, 28)).toMatchObject({
    line: 'M2.0 26.0 L32.0 26.0 L62.0 26.0',
    rising: true,
  })
  expect([48, 49, 100].map((length) => points(series(length)))).toEqual([48, 25, 34])
})

test('the given direction wins, and draws a curve where there is no series', () => {
  expect(sparklinePath([3, 2], 64, 28, true)?.rising).toBe(true)
  expect(sparklinePath([3, 2], 64, 28)?.rising).toBe(false)
  expect(sparklinePath([], 64, 28, false)).toMatchObject({
    line: expect.stringMatching(/^M2\.0 2\.0 /),
    rising: false,
  })
  expect(sparklinePath([1], 64, 28)).toBeUndefined()
})
