/*
 * Checks how announcements are read from the server's records and how their pages are built. The
 * cases pin down exact results, down to the spaces that a removed attribute leaves behind, so a
 * change in `sanitizeHtml` that merely tidies its output fails here too.
 */
import { fmtDate, mapAnnouncement } from './announcementRules'
import { buildDocument, pageDate, sanitizeHtml } from './serverPage'

test('what could run is removed from a page, and its text stays as it is', () => {
  // The first pair looks like attributes but stands outside a tag, so it has to stay. The one with
  // `title="a > b"` shows that a ">" inside quotes does not end the tag.
  const cleaned: [html: string, expected: string][] = [
    [
      'Bonus = 10 USDT, online="yes", javascript: a language',
      'Bonus = 10 USDT, online="yes", javascript: a language',
    ],
    ['a<SCRIPT src="x">alert(1)</script >b</script>c', 'ac'],
    ['<img src="x" onerror="alert(1)">', '<img src="x" >'],
    ['<a onclick=run() href="y">', '<a  href="y">'],
    [`<p onclick="say('hello')" class=x>`, '<p  class=x>'],
    ['<a href="/fees?contract=BTC">', '<a href="/fees?contract=BTC">'],
    ['<a title="a > b" onclick="x" content="on = 1">', '<a title="a > b"  content="on = 1">'],
    ['<a href="JavaScript :run()">', '<a href="run()">'],
    ['<img src="data:image/png;base64,AAA">', '<img src=",AAA">'],
  ]
  for (const [html, expected] of cleaned) expect(sanitizeHtml(html)).toBe(expected)
  // A record without content gives an empty text, not the word "undefined".
  expect(sanitizeHtml(undefined)).toBe('')
})

test('a page escapes its title, and shows no date that cannot be read', () => {
  const page = buildDocument('Fees < 1% & "more"', '', '<p>x</p>')
  // The quotes stay as they are, since the title stands between tags here and not in an attribute.
  expect(page).toContain('<h1 class="title">Fees &lt; 1% &amp; "more"</h1><p>x</p>')
  // For "soon", `pageDate` gives an empty text, whereas `fmtDate` in the last test hands the same
  // word back.
  expect([pageDate('soon', 'en'), pageDate('2024-05-01 10:00:00', 'en')]).toEqual(['', 'May 1, 2024'])
})

test('the category, pin and date of an announcement are read however the server writes them', () => {
  // The first four map to categories of their own, with "13" as a text working like a number. The
  // other five are unknown, negative, fractional, empty or missing, and fall back to "general".
  const kinds = ['13', 5, 6, 10, 14, -1, 2.5, '', undefined]
  expect(kinds.map((kind) => mapAnnouncement({ announcementClassification: kind }, 'en').category)).toEqual(
    ['legal', 'wallet', 'trading', 'fees'].concat(Array(5).fill('general')),
  )
  // The number 1, the text "1" and the boolean `true` count as pinned; the text "true" does not.
  const pins = [1, '1', true, 'true', 0, undefined]
  expect(pins.filter((isTop) => mapAnnouncement({ isTop }, 'en').isPinned)).toEqual([1, '1', true])
  // Months count from zero, so 4 is May. The time is tried as a number and as a text of digits,
  // next to a written date, a text that is no date, and null.
  const noon = new Date(2024, 4, 1, 12).getTime()
  expect(
    [noon, String(noon), '2024-05-01 10:00:00', 'soon', null].map((time) => fmtDate(time, 'en')),
  ).toEqual(['May 1, 2024', 'May 1, 2024', 'May 1, 2024', 'soon', ''])
})
