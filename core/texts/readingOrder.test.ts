import i18n from './i18n'
import { inReadingOrder } from './readingOrder'

/** With visible marks: > from the right, [ and ] around what keeps its order. */
const order = (text: string) =>
  inReadingOrder(text).replace(/[\u200F\u2066\u2069]/g, (mark) =>
    mark === '\u200F' ? '>' : mark === '\u2066' ? '[' : ']',
  )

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
  ['· 0.002', '· [0.002]'],
  ['--', '--'],
  ['constructor', '[constructor]'],
])('keeps what is read from the left together in "%s"', (text, ordered) => {
  expect(order(text)).toBe(ordered)
})

it('takes no longer for what somebody sends to freeze the app', () => {
  const start = performance.now()
  for (const text of ['.', ' ', '-', '→', '. سامي '].map((part) => part.repeat(50_000))) {
    inReadingOrder(text)
    inReadingOrder(`${text}1`)
    i18n.t('no.such', 'Block {name}?', { name: text })
  }
  // Searched anew from every place, these take a minute.
  expect(performance.now() - start).toBeLessThan(10_000)
})
