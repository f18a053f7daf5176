/*
 * Checks how text read from the right gets its direction marks. `order` runs `inReadingOrder` and
 * swaps the invisible marks for visible ones, so the table can state whole results as plain
 * strings. The later tests cover pairs of figures in a right-to-left layout, and the time that
 * long, repetitive input takes.
 */
import { I18nManager } from 'react-native'
import { inOwnDirection } from '#/core/format/text'
import i18n from './i18n'
import { bothInReadingOrder, inReadingOrder } from './readingOrder'

/**
 * U+061C and U+200F are left out here, so `order` shows both as ">".
 */
const visible: Record<string, string> = { '\u2066': '[', '\u2067': '{', '\u2069': ']' }
/** With visible marks: > from the right, [ and ] around what keeps its order, { before what is read from the right. */
const order = (text: string) =>
  inReadingOrder(text).replace(/[\u061C\u200F\u2066\u2067\u2069]/g, (mark) => visible[mark] ?? '>')

// In "الربح -0.1 BTC." the run starts with a blank, so `figure` steps back from "0" over the minus
// and ends after "C": the full stop stays outside. In "ב-5" the run itself starts with the hyphen,
// which is therefore left out.
it.each([
  ['+5 %', '[+5 %]'],
  ['الربح -0.1 BTC.', 'الربح [-0.1 BTC].'],
  ['המינימום ב-5 USDT', 'המינימום ב-[5 USDT]'],
  ['اشترِ بـ10 USDT', 'اشترِ بـ[10 USDT]'],
  ['BTC غير متاح', '>[BTC] غير متاح'],
  ['الشبكة: USDT (TRC20)، الرسوم ≈ 1', 'الشبكة: [USDT (TRC20)]، الرسوم ≈ [1]'],
  ['(BTC) כמות', '>([BTC]) כמות'],
  ['64,000 → 65,000', '[64,000 → 65,000]'],
  ['عرض الكل (3) →', 'عرض الكل ([3]) ←'],
  ['آمن 2.00×+', 'آمن [2.00×+]'],
  ['حذف مفتاح API "My bot"؟', 'حذف مفتاح [API "My bot"]؟'],
  // Without the marks a phone would mirror the arrow once more.
  ['›', '[‹]'],
  ['سامي · ••••0395', 'سامي · [••••0395]'],
  ['They hold from May on.\n\nسامي: OK.', '[They hold from May on.]\n\nسامي: [OK].'],
  ['✓ Ada S. →', '✓ [Ada S.] ←'],
  ['10.00 USDT · 30 שניות', '>[10.00 USDT] · [30] שניות'],
  [`${inOwnDirection('17 ביוני 2026, 19:34')} UTC`, '>{17 ביוני 2026, 19:34] [UTC]'],
  ['· 0.002', '· [0.002]'],
  ['--', '--'],
  ['constructor', '[constructor]'],
])('keeps what is read from the left together in "%s"', (text, ordered) => {
  expect(order(text)).toBe(ordered)
})

it('shows of two figures the one first that stands first among their names', () => {
  expect(bothInReadingOrder('0', '0.05')).toBe('0 / 0.05')
  jest.replaceProperty(I18nManager, 'isRTL', true)
  expect(order(bothInReadingOrder('0', '0.05'))).toBe('[0] >/ [0.05]')
  // "BTC" stands before the first right-to-left sign, so the line needs a leading mark. "0" above
  // is no letter and gets none.
  expect(order(bothInReadingOrder('-0.1 BTC', '5 عقد', '·'))).toBe('>[-0.1 BTC] >· [5] عقد')
  expect(order(bothInReadingOrder('1.08', '1.09', '→'))).toBe('[1.08] >← [1.09]')
})

it('takes no longer for what somebody sends to freeze the app', () => {
  const start = performance.now()
  for (const text of ['.', ' ', '-', '→', '. سامي ', '\u2067'].map((part) => part.repeat(50_000))) {
    inReadingOrder(text)
    // The digit gets a run of bare signs past the early return in `keepTogether`, so that the
    // searches for its ends have to go through it.
    inReadingOrder(`${text}1`)
    i18n.t('no.such', 'Block {name}?', { name: text })
  }
  // Searched anew from every place, these take a minute.
  expect(performance.now() - start).toBeLessThan(10_000)
})
