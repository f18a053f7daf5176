/*
 * Drives the app through Italian, Chinese, Russian, Arabic and Thai, and checks that its screens
 * speak the chosen language. Expected wording comes from the JSON tables: table reads and flattens
 * a file, and says turns a language into a lookup by dotted key. Apart from the Arabic journey,
 * which looks at the direction of reading, the journeys finish with englishLeft and expect an
 * empty list from it. That check reads the screen once and does not wait, so a wait for a text or
 * control of the new screen has to come before it.
 */
import assert from 'node:assert/strict'
import { readFileSync } from 'node:fs'
import { test } from 'node:test'
import type { Page } from 'playwright-core'
import { field, press, tab } from './controls.ts'
import { closeAfterwards, openPhone } from './phone.ts'

closeAfterwards()

/** The texts are read from the tables, so that a better wording breaks no journey. */
const tables = new Map<string, Map<string, string>>()
/**
 * A language's file is parsed at the first call and then kept in the map above, so later lookups
 * cost nothing. A language without a file makes readFileSync throw.
 */
function table(language: string): Map<string, string> {
  const file = new URL(`../translations/${language}.json`, import.meta.url)
  if (!tables.has(language)) tables.set(language, new Map(flatten(JSON.parse(readFileSync(file, 'utf8')))))
  return tables.get(language)!
}
/**
 * Turns nested groups into pairs of dotted key and text: { nav: { footer: { markets: 'X' } } }
 * gives [['nav.footer.markets', 'X']]. Each level passes its path down with a trailing dot, so a
 * key is simply path plus name. Whatever is not a string is taken for a further group.
 */
const flatten = (group: object, path = ''): [string, string][] =>
  Object.entries(group).flatMap(([name, value]: [string, unknown]) =>
    typeof value === 'string' ? [[path + name, value]] : flatten(value as object, `${path}${name}.`),
  )
/**
 * A missing key fails the test with the language and the key, where a plain lookup would hand
 * undefined to a locator. An empty text counts as found, because ?? only steps in for null and
 * undefined.
 */
const says = (language: string) => (key: string) =>
  table(language).get(key) ?? assert.fail(`${language}: ${key}`)

/** Words that are the same in every language: a language's own name, the markets above order forms, an order's type. */
const names = new Set([
  'English',
  'Limit',
  'Spot',
  'Margin',
  'USDT-M',
  'Coin-M',
  'Forex',
  'Options',
  'Stocks',
  'P2P',
])

/** Texts of the English table that still stand on the screen, though this language has words of its own for them. */
async function englishLeft(page: Page, language: string): Promise<string[]> {
  const own = table(language)
  const others = new Set(own.values())
  // An English text counts as left over only if this language has the same key and none of its own
  // values equals that text. The second condition spares words that both languages share,
  // whichever key they stand under.
  const english = new Set(
    [...table('en')].filter(([key, text]) => own.has(key) && !others.has(text)).map(([, text]) => text),
  )
  // Reads elements marked dir=auto that are visible and take up room. Whole trimmed texts are
  // compared, so a table text is matched only where an element shows it unaltered, without a
  // filled-in placeholder.
  const shown = await page.evaluate(() =>
    [...document.querySelectorAll<HTMLElement>('[dir=auto]')]
      .filter((text) => text.checkVisibility() && text.getClientRects().length > 0)
      .map((text) => text.innerText.trim()),
  )
  return shown.filter((text) => english.has(text) && !names.has(text))
}

test('somebody chooses Italian: every text changes at once, and stays after a restart', async () => {
  const { page, address } = await openPhone({ signedIn: true })
  const italian = says('it')
  await tab(page, 'Markets').waitFor()
  await page.getByRole('link', { name: 'Profile', exact: true }).tap()
  await page.getByRole('button', { name: /^Language/ }).tap()
  await page.getByRole('radio', { name: 'Italiano' }).tap()
  // The confirmation itself is already in Italian, and no page load lies between the choice and
  // this wait.
  await page.getByText(italian('account.language.switched').replace('{name}', 'Italiano')).waitFor()
  assert.deepEqual(await englishLeft(page, 'it'), [])
  // One step leads from the languages to the profile, the second to the screen with the tabs,
  // which was open before the switch and must have changed too.
  await page.goBack()
  await page.goBack()
  await tab(page, italian('nav.footer.markets')).waitFor()
  assert.deepEqual(await englishLeft(page, 'it'), [])

  // A full page load starts the app anew, so the Italian seen now can only come from a choice that
  // was kept.
  await page.goto(`${address}/markets`)
  await tab(page, italian('nav.footer.markets')).waitFor()
  assert.deepEqual(await englishLeft(page, 'it'), [])
})

test('a spot order wholly in Chinese: form, refusal, outcome and list', async () => {
  const { page } = await openPhone({
    signedIn: true,
    path: '/trade',
    store: { 'norvanta.locale': 'zh' },
  })
  const chinese = says('zh')
  // The label holds the coin as a placeholder, which must be filled in before the button can be
  // found by name.
  const buy = chinese('trading.orderForm.buyBase').replace('{base}', 'BTC')
  await page.getByText('12,230.55 USDT').waitFor()
  // Nothing has been typed yet, so this press must bring a refusal and no order.
  await press(page, buy)
  await page.getByText(chinese('trading.orders.adjustMargin.amountTooSmall')).waitFor()
  assert.deepEqual(await englishLeft(page, 'zh'), [])

  await field(page, chinese('trading.orderForm.price')).fill('41000')
  await press(page, '50%')
  await press(page, buy)
  await page.getByText(chinese('trading.orderForm.placed')).waitFor()
  // The price typed as 41000 comes back with a separator and two decimals.
  await page.getByText('41,000.00').first().waitFor()
  assert.deepEqual(await englishLeft(page, 'zh'), [])
})

test('somebody registers in Russian, and reads where the code went', async () => {
  const { page } = await openPhone({ path: '/register', store: { 'norvanta.locale': 'ru' } })
  const russian = says('ru')
  await page.getByLabel(russian('auth.kyc.docEmail'), { exact: true }).fill('ada@norvanta.example')
  await press(page, russian('auth.register.sendCode'))
  // Exact matching finds the element whose whole text is the address, not the sentence around it.
  // The form field does not match, as its content is a value and not text.
  const email = page.getByText('ada@norvanta.example', { exact: true })
  await email.waitFor()
  // The table marks the place of the address with a bold tag. Cutting there leaves the words
  // before and after it, which together with the address give the sentence as a reader sees it.
  const [before, after] = russian('auth.register.codeSentTo').split('<b>{email}</b>')
  const sentence = page.getByText(`${before}ada@norvanta.example${after}`, { exact: true })
  // The computed weight is a string such as '700'. As a number it can be compared, for instance
  // 700 against 400.
  const weight = (text: typeof email) => text.evaluate((words) => Number(getComputedStyle(words).fontWeight))
  assert.ok((await weight(email)) > (await weight(sentence)))
  assert.deepEqual(await englishLeft(page, 'ru'), [])
})

test('the app starts anew to read Arabic from the right, and English from the left again', async () => {
  const { page, address } = await openPhone({ signedIn: true })
  /** The first tab lies on the side where people begin to read. */
  const beginsRight = async () => {
    const boxes = await Promise.all(
      (await page.getByRole('tablist').last().getByRole('tab').all()).map((one) => one.boundingBox()),
    )
    // Tabs at 0, 80 and 160 pixels give 0 > 160, which is false; mirrored, the first tab has the
    // largest x and the answer is true.
    return boxes[0]!.x > boxes.at(-1)!.x
  }
  const choose = async (name: string, direction: string, tabName: string) => {
    await page.goto(`${address}/profile/language`)
    await page.getByRole('radio', { name }).tap()
    // The page is loaded anew only after the root element has taken the new direction, so the
    // choice is not cut short. For English the wanted value is the empty string, which dir gives
    // when the attribute is absent.
    await page.waitForFunction((wanted) => document.documentElement.dir === wanted, direction)
    await page.goto(address)
    await tab(page, tabName).waitFor()
  }
  await tab(page, 'Home').waitFor()
  assert.equal(await beginsRight(), false)
  await choose('العربية', 'rtl', says('ar')('nav.bottomNav.home'))
  assert.equal(await beginsRight(), true)
  // The sign of a change stays in front of its digits.
  const chart = page.getByText(/^\S?[+-]\d+\.\d+%\S?$/).first()
  // One more character may stand on either side, but the sign must come directly before the
  // digits: +1.25% matches, 1.25+% does not.
  await chart.waitFor()
  await choose('English', '', 'Home')
  assert.equal(await beginsRight(), false)
})

test('the help answers in Thai, and finds Thai words', async () => {
  const { page } = await openPhone({
    signedIn: true,
    path: '/help',
    store: { 'norvanta.locale': 'th' },
  })
  const thai = says('th')
  const questions = (category: string) =>
    [...table('th')]
      .filter(([key]) => key.startsWith(`account.help.faqs.${category}.`) && key.endsWith('.q'))
      .map(([, question]) => question.replace('{brand}', 'Norvanta'))
  for (const [category, count] of Object.entries({
    account: 5,
    trading: 5,
    deposits: 5,
    security: 5,
    fees: 4,
  })) {
    await page.getByRole('radio', { name: thai(`account.help.categories.${category}`) }).tap()
    const shown = questions(category)
    // The fixed counts guard the loop below: if the keys changed and the list were empty, it would
    // pass without looking for a single question.
    assert.equal(shown.length, count)
    for (const question of shown) await page.getByRole('button', { name: question }).waitFor()
  }
  const wanted = questions('security')[0]!
  // Eight characters from inside the question are searched, so a match at its beginning is not
  // enough. The loop ended on the fees, yet a question about security must be found.
  await page.getByPlaceholder(thai('account.help.searchPlaceholder')).fill(wanted.slice(4, 12))
  await page.getByRole('button', { name: wanted }).waitFor()
  assert.deepEqual(await englishLeft(page, 'th'), [])
})
