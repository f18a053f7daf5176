import { writesDecimalComma } from '#/core/platform/decimalSign'
import i18n from '#/core/texts/i18n'
import { amountReason } from './amountReason'
import { followTyping, percentAt, stepped } from './numberRules'

test.each([
  [22, 25],
  [19, 25],
  [31, 25],
  [56, 50],
  [32, 32],
  [37.5, 38],
  [4, 0],
  [-20, 0],
  [140, 100],
])('a touch at %d %% of the slider picks %d', (touched, picked) => {
  expect(percentAt(touched * 2, 200)).toBe(picked)
})

jest.mock('#/core/platform/decimalSign', () => ({ writesDecimalComma: jest.fn(() => false) }))

/**
 * Keys go into Android's own text, where its caret stands, and ⌫ deletes. What the app makes of them comes with the
 * next render, which keeps the caret at the same share of the text.
 */
function openField(shown = '', caret = shown.length) {
  const read = followTyping()
  let [text, value] = [shown, shown]
  const draw = (next = value) => {
    caret = caret === text.length ? next.length : Math.floor((caret * next.length) / text.length)
    text = value = next
  }
  const press = (keys: string, keysPerDrawing = 1) => {
    Array.from(keys).forEach((key, index) => {
      const [start, added] = key === '⌫' ? [caret - 1, ''] : [caret, key]
      text = text.slice(0, start) + added + text.slice(caret)
      caret = start + added.length
      value = read(value, text)
      if ((index + 1) % keysPerDrawing === 0) draw()
    })
    return value
  }
  return { draw, press }
}

test.each([
  ['60,000', '60,000', '60.000'],
  // Where a comma is the decimal sign, this is refused with a reason, and never read as something else.
  ['1,234,567.5', '1,234,567.5', '1.234.567.5'],
  ['1,2345', '12345', '1.2345'],
  ['60,000⌫⌫', '600', '60.0'],
  ['1.234,5', '1.234,5', '1.234.5'],
  ['1.234.567', '1.234.567', '1.234.567'],
  ['0,5', '0.5', '0.5'],
  [',5', '.5', '.5'],
  ['1,50,000', '1,50,000', '1.50.000'],
  ['1..5', '1.5', '1.5'],
  ['0..⌫5', '0.5', '0.5'],
  ['60.000', '60.000', '\u206060.000'],
  ['60.0000', '60.0000', '60.0000'],
  ['12,345', '12,345', '12.345'],
  ['٢٫٥', '2.5', '2.5'],
  ['١٬٥٠٠', '1500', '1500'],
])('typed key by key, %s stands as %s, and as %s where a comma is the decimal sign', (keys, here, there) => {
  // A busy phone renders only after several keys.
  const typed = () => [1, 2, 3, 99].map((keysPerDrawing) => openField().press(keys, keysPerDrawing))
  expect(new Set(typed())).toEqual(new Set([here]))
  jest.mocked(writesDecimalComma).mockReturnValue(true)
  expect(new Set(typed())).toEqual(new Set([there]))
  jest.mocked(writesDecimalComma).mockReturnValue(false)
})

test.each([
  ['12,500', 2, '⌫3', '13,500'],
  ['1,234,567', 8, '⌫⌫98', '1,234,987'],
  ['123,500', 1, '4⌫5⌫', '123,500'],
  ['1,500', 1, '⌫2', '2,500'],
  ['60.5', 1, '⌫7', '70.5'],
])('%s, mended behind character %d with %s, becomes %s', (shown, caret, keys, mended) => {
  for (const keysPerDrawing of [1, 2, 3, 99])
    expect(openField(shown, caret).press(keys, keysPerDrawing)).toBe(mended)
})

test('after the app has written another amount, a key knows nothing of the last one', () => {
  jest.mocked(writesDecimalComma).mockReturnValue(true)
  const { draw, press } = openField()
  press('0,5', 99)
  draw('')
  expect(press(',7')).toBe('.7')
  // Only the comma just typed is the decimal sign.
  draw('1,234')
  expect(press(',5', 99)).toBe('1,234.5')
  draw('12.345')
  expect(press('⌫')).toBe('12.34')
  expect(press('5')).toBe('12.345')
  // Never a thousands separator, wherever it is typed.
  expect(openField('64157.78', 2).press(',')).toBe('64.157.78')
  jest.mocked(writesDecimalComma).mockReturnValue(false)
})

test.each([
  ['', '1,2a.3.4', '1,2a.3.4'],
  ['', '0.5 BTC = 32,000', '0.5 BTC = 32,000'],
  ['', '$1,234', '1234'],
  ['', '1,234.5', '1234.5'],
  ['', ' 12 USDT', '12'],
  ['', '0,5 ', '0.5'],
  ['', '1,234', '1234'],
  ['', '₹ 12,50,000', '1250000'],
  ['', '1.234,5', '1.234,5'],
  ['', '1,000,00', '1,000,00'],
  ['', '1,5.5', '1,5.5'],
  ['', '-5', '-5'],
  ['', '1e3', '1e3'],
  ['1,234', '1,23', '123'],
  // What is pasted over another number need not be longer.
  ['1,234.50', '1.234,50', '1.234,50'],
  ['64157.78', '0,5', '0.5'],
  ['', '60k', '60k'],
  ['', '5 10 USDT', '5 10 USDT'],
  ['', '1 234,50 €', '1234.50'],
  ['', '5 ', '5'],
  // Typed, not pasted: a deleted letter joins no numbers, and several digits may arrive at once.
  ['5 10 USDT', '5 10 USD', '5 10 USD'],
  ['1,500', '1,50000', '150000'],
])('over "%s", pasting "%s" leaves "%s"', (before, typed, left) => {
  expect(followTyping()(before, typed)).toBe(left)
})

test('who wrote a comma for a point learns how to write it', () => {
  const reason = (typed: string) => amountReason(typed, 'Enter an amount', i18n.t)
  expect(['0,5', '60,00', '', 'abc', '1.2.3'].map(reason)).toEqual([
    'Use a point for decimals',
    'Write 6000 or 60, whichever you mean',
    'Enter an amount',
    'Enter an amount',
    'Enter a valid amount',
  ])
  expect(reason('\u206060.000')).toBe('Write 60000 or 60, whichever you mean')
  expect(reason('\u206012.345')).toBe('Write 12345 or 12.3450, whichever you mean')
})

test('only a point that somebody typed is in doubt, not one that the app wrote', () => {
  jest.mocked(writesDecimalComma).mockReturnValue(true)
  const read = followTyping()
  expect(read('60', '60.')).toBe('60.')
  expect(read('12.3456', '12.345')).toBe('12.345')
  expect(read('', '60.000')).toBe('\u206060.000')
  expect(read('\u206060.000', '\u206060.00')).toBe('60.00')
  expect(read('60.00', '60.000')).toBe('\u206060.000')
  expect(read('\u206060.000', '60')).toBe('60')
  expect(read(read('', '1,234.50'), '1,234,567')).toBe('1234567')
  // Pasted, a comma is in doubt, too.
  expect(read('64250', '60,000 USDT')).toBe('\u206060.000')
  expect(['60,', '60.0', '60.00', '60.000'].reduce((before, typed) => read(before, typed), '60')).toBe(
    '60.000',
  )
  // A busy phone may send two keys as one change, here over a selected 5.
  expect(['7,', '7,1', '7,12', '7,125'].reduce((before, typed) => read(before, typed), '5')).toBe('7.125')
  jest.mocked(writesDecimalComma).mockReturnValue(false)
})

test.each([
  ['0.0005', 0.001, -1, '0.000'],
  ['', 0.001, 1, '0.001'],
  ['1,234.5', 1, 1, '1236'],
  ['0.00000012', 0.00000001, 1, '0.00000013'],
  ['0.1', 0.2, 1, '0.3'],
  ['1e-7', 0.0000001, 1, '0.0000002'],
  ['12.', 0.5, 1, '12.5'],
  ['.', 1, 1, '1'],
  ['0.4512', 0.00009999999999999999, 1, '0.4513'],
] as const)('"%s" stepped by %d times %d is "%s"', (value, step, direction, next) => {
  expect(stepped(value, step, direction)).toBe(next)
})
