/*
 * Holds the readers and writers of amounts, addresses, names, page text and times to examples,
 * with inputs beside what they must give. The tests share no state, but the one with the Egyptian
 * phone replaces Intl.DateTimeFormat and the zone offset for its own length and then puts them
 * back. Date.UTC builds the instants; the local Date constructor stands where the phone's own zone
 * is meant.
 */
import Big from 'big.js'
import { fmtSpendable, maxAmount, plain, readAmount } from './amount'
import {
  fold,
  addressFromScan,
  maskEmail,
  pairFilter,
  pairLabel,
  sanitizeNum,
  shortAddr,
  wordsOfPage,
} from './text'
import {
  formatTime,
  numericDay,
  phoneDay,
  parseUtcMs,
  readLocalTime,
  writeMoment,
  writeShortTime,
} from './time'

test('typed amounts are taken exactly or not at all', () => {
  const read = (typed: string) => readAmount(typed)?.toFixed()
  // Values are compared, not spelling, hence 0.10 gives 0.1. The last two are grouped the Indian
  // way: three digits at the end, pairs before them.
  expect(
    [' 0.5', '.5', '5.', '1 000.25', '1,234.5', '1,234,567', '0.10', '1,50,000', '12,34,567.5'].map(read),
  ).toEqual(['0.5', '0.5', '5', '1000.25', '1234.5', '1234567', '0.1', '150000', '1234567.5'])
  // A grouped number can't start with 0, so "0,500" isn't 500, and "5 10" fails because a blank
  // must be followed by three digits.
  for (const typed of [
    '',
    '.',
    '0,5',
    '0,500',
    '1,23',
    '12,34.5',
    '1,00,00',
    '0,50,000',
    '1e3',
    '-1',
    '+1',
    '5 USDT',
    '5 10',
    '0.5\t64250',
    '1.2.3',
    '0x10',
    'NaN',
  ]) {
    expect([typed, readAmount(typed)]).toEqual([typed, undefined])
  }
})

test('MAX never fills in more than there is', () => {
  expect(maxAmount('0.123456789')).toBe('0.12345678')
  expect(maxAmount(1e-7)).toBe('0.0000001')
  expect(maxAmount(new Big('99.999'), 2)).toBe('99.99')
  expect(maxAmount('12345678901.5', 0)).toBe('12345678901')
  // Big throws on '' and NaN, which maxAmount catches; -3 is a number, but not above 0.
  expect([maxAmount(''), maxAmount(NaN), maxAmount(-3)]).toEqual(['0', '0', '0'])
  expect(plain('1e21')).toBe('1000000000000000000000')
})

test.each([
  ['bitcoin:bc1q4c8m2x7k?amount=1&label=a:b', 'bc1q4c8m2x7k'],
  [' ethereum: 0x3C7a1E9b ', '0x3C7a1E9b'],
  ['0x3C7:a1E9b?value=1', '0x3C7:a1E9b'],
  ['kaspa:qr4c8m2x7k?amount=1', 'kaspa:qr4c8m2x7k'],
  ['ton://transfer/UQ4c-8m_2x7k?text=a/b', 'UQ4c-8m_2x7k'],
  ['twelvelongab:TYs4qPx9?x=1', 'twelvelongab:TYs4qPx9'],
  [':TYs4qPx9', ':TYs4qPx9'],
  ['ethereum:0x3C7a1E9b@1?value=5e17', '0x3C7a1E9b'],
  ['BITCOIN:BC1Q4C8M2X7K?AMOUNT=1', 'bc1q4c8m2x7k'],
  ['LTC1Q4C8M2X7K', 'ltc1q4c8m2x7k'],
  // Whether capitals matter depends on the coin, and both at once are a mistake in Bitcoin.
  ['BC1Q4c8M2x7k', 'BC1Q4c8M2x7k'],
  ['STELLAR:GBC1Q4C8M2X7K', 'GBC1Q4C8M2X7K'],
  // A token's link names the token first. Coins sent there are lost.
  ['ethereum:0xdAC17F95/transfer?address=0x3C7a1E9b&uint256=1', '0x3C7a1E9b'],
])('the address in the scanned text "%s"', (scanned, address) => {
  expect(addressFromScan(scanned)).toBe(address)
})

test('names and addresses', () => {
  // SOLTUSD must split before TUSD and not before USD. USDT alone has no coin in front, so it
  // stays whole.
  expect(
    ['btcusdt', 'eth-btc', 'SOLTUSD', 'BTCFDUSD', 'ETHBTC', 'USDT', ' a/b ', 'XYZ', undefined].map(pairLabel),
  ).toEqual(['BTC/USDT', 'ETH/BTC', 'SOL/TUSD', 'BTC/FDUSD', 'ETH/BTC', 'USDT', 'A/B', 'XYZ', ''])
  // "TUSD" must not match across the slash, though DOTUSDT would contain it. A search in Chinese
  // finds nothing, rather than everything.
  const found = ['BTCUSDT', 'btc-usdt ', '$BTC', 'TUSD', '比特'].map((search) =>
    ['BTC/USDT', 'DOT/USDT'].filter((symbol) => pairFilter(search)({ symbol })),
  )
  expect(found).toEqual([['BTC/USDT'], ['BTC/USDT'], ['BTC/USDT'], [], []])
  expect(['alice@x.io', 'a@x.io', 'a@b@c', 'alice', 'alice@'].map(maskEmail)).toEqual([
    'al***@x.io',
    'a***@x.io',
    'a***@b',
    'alice',
    'alice@',
  ])
  expect(shortAddr('abcdefghijklmnopqrstuvwxyz')).toBe('abcdefgh…uvwxyz')
  expect([shortAddr('12345678901234567'), shortAddr('123456789012345678'), shortAddr('')]).toEqual([
    '12345678901234567',
    '12345678…345678',
    '',
  ])
  expect(sanitizeNum(' 1, 234.5 ')).toBe('1234.5')
})

test('dates keep their order on an Egyptian phone, and follow it to another time zone', () => {
  // The mock calls the real constructor, so it is kept before the spy takes its place.
  const { DateTimeFormat } = Intl
  let timeZone = 'Africa/Cairo'
  let offset = -180
  jest
    .spyOn(Intl, 'DateTimeFormat')
    .mockImplementation((_language, style) => new DateTimeFormat('ar-EG', { ...style, timeZone }))
  // Like Hermes, which looks at the phone's zone only for days that it hasn't met.
  const known = new Map<number, number>()
  // Offsets are remembered for stretches of 20 days. Only a stretch not met before makes the mock
  // compare them with the current offset and forget them if they differ. After the move to Lima,
  // asking about a known day alone would still give -180.
  jest.spyOn(Date.prototype, 'getTimezoneOffset').mockImplementation(function (this: Date) {
    const days = Math.floor(this.getTime() / (20 * 86_400_000))
    if (!known.has(days) && !known.values().every((one) => one === offset)) known.clear()
    if (!known.has(days)) known.set(days, offset)
    return known.get(days)!
  })
  // Two o'clock UTC on New Year's Day is still 21:00 on 31 December in Lima.
  const newYear = () => formatTime(Date.UTC(2026, 0, 1, 2), numericDay)
  expect(newYear()).toBe('1/1/2026')
  timeZone = 'America/Lima'
  offset = 300
  expect(newYear()).toBe('31/12/2025')
  jest.restoreAllMocks()
})

// Thai dates count Buddhist years by default, 2569 for 2026, and Persian ones would say 1405 in
// figures of their own.
test.each(['th-TH', 'fa-IR', 'ar-SA'])('as written in %s it is 2026, too', (language) => {
  expect(formatTime(Date.UTC(2026, 5, 1), numericDay, language)).toContain('2026')
})

test('a date with Hebrew words is read from the right also among English ones, one of figures stays as it is', () => {
  const at = Date.UTC(2026, 5, 17, 12)
  expect([phoneDay, numericDay].map((style) => formatTime(at, style, 'he'))).toEqual([
    '\u206717 ביוני 2026\u2069',
    '17.6.2026',
  ])
})

// Both sides are folded, so they only need to meet in one form. Stripping accents isn't enough:
// the Vietnamese đ has none that Unicode can split off, and the Turkish ı has no dot to lose.
test.each([
  [' SEGURANCA', 'Boas práticas de segurança'],
  ['rut tien dong', 'Rút tiền đồng'],
  ['YATIRMA', 'Para yatırma'],
  ['LİNK', 'LINK'],
  ['ايداع ', 'كم يستغرق الإيداع؟'],
])('"%s" finds "%s"', (typed, words) => {
  expect(fold(words)).toContain(fold(typed))
})

test('server times', () => {
  const utc = Date.UTC(2024, 2, 1, 8, 30)
  expect(
    [
      '2024-03-01 08:30:00',
      '2024-03-01T08:30z',
      '2024-03-01T16:30:00+0800',
      '2024-03-01T03:30:00.000-05:00',
    ].map(parseUtcMs),
  ).toEqual([utc, utc, utc, utc])
  // Date could roll 31 April over to 1 May. The last text is the same instant in milliseconds,
  // which parseUtcMs refuses and readLocalTime takes below.
  for (const text of [0, '', null, 'soon', '2024-04-31 00:00', '2024-13-01 00:00', '1709281800000']) {
    expect(parseUtcMs(text)).toBeNaN()
  }
  const local = new Date(2024, 2, 1, 8, 30)
  expect(['2024-03-01 08:30:00', '2024-03-01T08:30:00.000000'].map(readLocalTime)).toEqual([local, local])
  for (const time of ['2024-03-01T08:30:00.000+0000', String(utc)])
    expect(readLocalTime(time)?.getTime()).toBe(utc)
  expect(['soon', '2026-04-31'].map(readLocalTime)).toEqual([undefined, undefined])
  // Beyond every calendar: it must not take the screen down.
  expect([formatTime(1e30, {}), writeShortTime(new Date(1e30)), writeMoment(1e30, {})]).toEqual([
    '--',
    '--',
    '--',
  ])
})

test('what can be spent is never rounded up, and a little is not nothing', () => {
  // 0.00004 has its first digit in the fifth decimal, so six decimals are allowed instead of four.
  // 0.00015699 gets five and is cut; rounding would give 0.00016.
  expect(
    [
      fmtSpendable('0.284150625', 6),
      fmtSpendable('12345678901234.567891239'),
      fmtSpendable('0.00004', 4),
      fmtSpendable('0.00015699', 4),
      fmtSpendable('1000', 2),
    ].concat(fmtSpendable(undefined)),
  ).toEqual(['0.28415', '12,345,678,901,234.56789123', '0.00004', '0.00015', '1,000', '--'])
})

test('the plain text of a page keeps its paragraphs, lines and cells apart', () => {
  // Entities are decoded once: a second pass would leave a bare bracket in the text.
  expect(wordsOfPage('<p>One &amp;lt; two</p><p class="x">three</p><script>run()</script>')).toBe(
    'One &lt; two\nthree',
  )
  expect(wordsOfPage('a<br><BR/><br /><br>b')).toBe('a\n\nb')
  // Without a blank between the cells this would read "VIP 10.08%".
  expect(wordsOfPage('<tr><td>VIP 1</td><td>0.08%</td></tr>')).toBe('VIP 1 0.08%')
})
