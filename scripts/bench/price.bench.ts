import { fmtPrice, priceDp } from '../../core/format/numbers.ts'
import { compare } from './frame.ts'

const prices = Array.from({ length: 10_000 }, (_, i) => ((i * 7919) % 10_007) * 10 ** ((i % 9) - 4) + i / 997)

function toFixedGrouped(value: number): string {
  const [whole = '', fraction = ''] = Math.abs(value).toFixed(priceDp(value)).split('.')
  let grouped = whole.slice(-3)
  for (let at = whole.length - 3; at > 0; at -= 3)
    grouped = `${whole.slice(Math.max(0, at - 3), at)},${grouped}`
  return `${value < 0 ? '-' : ''}${grouped}.${fraction}`
}

const all = (format: (value: number) => string) => () => {
  for (const price of prices) format(price)
}

export default () =>
  compare({
    name: '10,000 prices as text',
    target: 2,
    rounds: 25,
    baseline: all(toFixedGrouped),
    ours: all((price) => fmtPrice(price)),
  })
