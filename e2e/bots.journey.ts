/*
 * Drives the trading bot screens on a phone page and checks them against the exchange behind it.
 * The tests tap through the screens, while `exchange.tell` plays the other side: it changes prices
 * or a bot's state, makes a request fail, or reads out which bots exist. Steps within a test build
 * on one another, since a bot must exist before it can be started, stopped, restarted or archived.
 * Where money is involved, the exchange's ledger is compared before and after, so that a friendly
 * message on the screen is not enough to pass.
 */
import assert from 'node:assert/strict'
import { createHmac } from 'node:crypto'
import { test } from 'node:test'
import type { Page } from 'playwright-core'
import type { Exchange } from '../exchange/exchange.ts'
import { checkAccess } from './access.ts'
import { answer, button, press, shows } from './controls.ts'
import { closeAfterwards, openPhone, type PhoneOptions } from './phone.ts'
import { until } from './waiting.ts'

closeAfterwards()

/**
 * `options` is spread last, so a caller's `signedIn` or `path` replaces the value set here. The
 * first test relies on that: with `path: '/'` it begins at the root instead of under `/bots`.
 */
const openBots = (path = '', options: PhoneOptions = {}) =>
  openPhone({ signedIn: true, path: `/bots${path}`, ...options })

const choose = (page: Page, name: string) => page.getByRole('radio', { name, exact: true }).tap()

/**
 * Counts ledger entries, so it is only useful as a difference: take it once before the step and
 * compare afterwards. Entries of the same kind in USDT are left out.
 */
const purchases = ({ demo }: Exchange) =>
  demo.ledger.filter(({ kind, coin }) => kind === 'SPOT_BUY' && coin !== 'USDT').length

/**
 * Works whether or not a pair is already chosen, because the button's name changes from the prompt
 * to the current pair. The space after the pair in the pattern ends the match there: `SOL/USDT `
 * has to be followed by the rest of the radio's name.
 */
async function choosePair(page: Page, search: string, pair: string) {
  await press(page, /^(Select a trading pair|Trading pair: .*)$/)
  await page.getByPlaceholder('Search pairs').fill(search)
  await page.getByRole('radio', { name: new RegExp(`^${pair} `) }).tap()
}

test('somebody logs in to their bots, starts a draft, and it goes on, stops and is put away', async () => {
  const { page, exchange } = await openBots('', { signedIn: false, path: '/' })
  const bots = page.getByRole('link', { name: /Trading Bots/ })
  await press(page, /^More services/)
  await bots.tap()
  await page.getByText('Log in to use trading bots').waitFor()
  await checkAccess(page)
  await press(page, 'Authenticate')
  await page.getByLabel('Email').first().fill('demo@norvanta.example')
  await page.getByLabel('Password', { exact: true }).fill('Demo1234')
  await press(page, 'Log In')
  await bots.tap()

  const before = purchases(exchange)
  const card = page.getByRole('link', { name: /Bot #4202/ })
  // The name is not matched exactly, so the link may go on after the state. This only waits and
  // returns nothing to compare; without `await` a wrong state would go unnoticed at that step.
  const hasState = (state: string) => page.getByRole('link', { name: `Bot #4202 ${state}` }).waitFor()
  await card.waitFor()
  await checkAccess(page)
  await press(page, 'EXECUTE #4202')
  await page.getByLabel('Spending limit').waitFor()
  await checkAccess(page)
  // Started with the limit still empty: the sheet has to refuse and stay open, since the next
  // lines type into the same field and answer it again.
  await answer(page, 'Start')
  await page.getByText('! Enter a spending limit (coin and amount) to start this bot.').waitFor()
  await page.getByLabel('Spending limit').pressSequentially('100')
  await answer(page, 'Start')
  await hasState('Running')
  // The state on the card says nothing about orders, so this polls the ledger until a purchase is
  // added to those counted before the start.
  await until(() => purchases(exchange) > before)

  // The exchange pauses it: nobody presses anything here.
  exchange.tell('bot-state', { id: 4202 })
  await hasState('Paused')
  await press(page, 'EXECUTE #4202')
  await hasState('Running')
  // Going on after a pause must not ask for the limit again. `count()` does not wait, so it has to
  // come after the bot is seen running.
  assert.equal(await page.getByLabel('Spending limit').count(), 0)

  await press(page, 'HALT #4202')
  await answer(page, 'Stop')
  await hasState('Stopped')
  await press(page, 'Archive #4202')
  await answer(page, 'Archive')
  // Archiving takes the card out of the list. Only the switch below brings it back, now marked as
  // archived.
  await card.waitFor({ state: 'detached' })
  await page.getByRole('switch', { name: 'Show archived' }).tap()
  await hasState('Archived')
})

test('a grid is made around the price, started once, and its page keeps moving', async () => {
  const phone = await openBots('/create')
  const { page, exchange } = phone
  // Asks the exchange anew at each call, so the count at the end can be compared with `before`.
  const bots = () => exchange.tell('bots') as { id: number; state: string }[]
  const before = bots().length
  await choosePair(page, 'sol', 'SOL/USDT')
  const lower = page.getByLabel('Lower price')
  // Choosing the pair fills in the band by itself. The pattern accepts 130 up to 139.99, with or
  // without decimals.
  assert.match(await lower.inputValue(), /^13\d(\.\d+)?$/)
  await page.getByText(/Your 0\.\d\d% step clears/).waitFor()
  await checkAccess(page)

  // Far too many levels for so narrow a band.
  await page.getByLabel('Grid count').fill('199')
  await page.getByText(/step is below the round-trip fee/).waitFor()
  // Both ways of going on have to refuse the grid, not just the one that starts it at once.
  for (const name of ['Stage', 'Deploy & Arm']) {
    await press(page, name)
    await page
      .getByText('! The grid step does not clear the round-trip fee. Widen the band before continuing.')
      .waitFor()
  }
  // Replaces the band that was too narrow. If the suggested one did not clear the fee either, the
  // start below would be refused before it reached the exchange.
  await press(page, 'Suggest from recent volatility')
  await page.getByText(/Derived from the last \d+ closes/).waitFor()
  await page.getByRole('checkbox').tap()
  await page.getByLabel('Spending limit').pressSequentially('2000')

  // The fault is meant for one request: the first press shows its message, the second goes
  // through. The count further down must then be one higher, not two, so the failed start may not
  // leave a second bot behind.
  exchange.tell('fault', { path: '/tx/bot/start', code: 500, message: 'Try again in a minute' })
  await press(page, 'Deploy & Arm')
  await page.getByText('! Try again in a minute').waitFor()
  await checkAccess(page)
  await press(page, 'Deploy & Arm')
  await page.getByText('Bot created and started').waitFor()
  await answer(page, 'OK')
  assert.equal(bots().length, before + 1)

  await page.getByRole('link', { name: /Spot Grid SOL\/USDT .* Running/ }).tap()
  await page.getByText('All levels can trade').waitFor()
  await page.getByText(/^Orders \(\d+\)$/).waitFor()
  await checkAccess(page)
  // The fall has to reach the open page without a reload. The pattern below insists on a minus
  // sign, as in `-1.25%`, so a result that stays at zero does not pass.
  exchange.tell('move-price', { coin: 'SOL', percent: -3 })
  await page.getByText('Running for').waitFor()
  await page
    .getByText(/^-\d+\.\d\d%$/)
    .filter({ visible: true })
    .first()
    .waitFor()
  await checkAccess(page)

  exchange.tell('bots-off')
  await page.getByText('SYSTEM OFFLINE').waitFor()
  // Nobody reloads here either: the page has to find its own way back once the bots are on again.
  exchange.tell('bots-off', { off: false })
  await page.getByText('Running for').waitFor()

  await press(page, 'Stop bot')
  await answer(page, 'Stop bot')
  await press(page, 'Restart bot')
  // The restart sheet comes filled in with the limit the bot was created with.
  assert.equal(await page.getByLabel('Spending limit').inputValue(), '2000')
  const address = page.url()
  await answer(page, 'Restart')
  // The page of the stopped bot already ends in `/bots/` and a number, so the pattern alone would
  // be met at once. Comparing with the old address makes this wait for the new bot.
  await page.waitForURL((url) => url.href !== address && /\/bots\/\d+$/.test(url.href))
  // Going back leads to the list, not to the page of the bot that was replaced.
  await page.goBack()
  await page.getByText('My bots').waitFor()
})

test('a signal bot gets its secret, and trades when a signed signal comes', async () => {
  const phone = await openBots('/create')
  const { page, exchange } = phone
  await choose(page, 'Signal')
  await choosePair(page, 'BTC', 'BTC/USDT')
  await page.getByRole('checkbox').tap()
  await press(page, 'Stage')
  await page.getByText('Signal bot created').waitFor()
  await answer(page, 'OK')
  await checkAccess(page)
  await press(page, 'Generate key')
  await press(page, 'Copy key')
  await answer(page, 'OK')
  const copied = () => page.evaluate(() => navigator.clipboard.readText())
  const first = await copied()
  await checkAccess(page)
  await press(page, 'Rotate')
  // The old key must be gone from the screen before copying again, or `secret` could still be the
  // first one.
  await page.getByText(first).waitFor({ state: 'detached' })
  await press(page, 'Copy key')
  await answer(page, 'OK')
  const secret = await copied()
  assert.notEqual(secret, first)
  await press(page, 'Copy URL')
  await answer(page, 'OK')
  const address = new URL(await copied())
  // This hint stands there as long as the bot has not been started. Its absence is checked later,
  // for the bot that is running after the restart.
  await page.getByText(/^Start the bot from the hub/).waitFor()

  await press(page, 'Done — back to deck')
  await press(page, /^EXECUTE #4203$/)
  await answer(page, 'Start')
  await page.getByRole('link', { name: /Signal BTC\/USDT .* Running/ }).waitFor()
  const before = purchases(exchange)
  const body = '{"side":"buy"}'
  // Only the path of the copied address is used, and sent to the server of this test. The
  // signature covers the very string that is sent as the body; signing any other spelling of the
  // same JSON would give another digest.
  const send = (key: string, { pathname } = address) =>
    fetch(phone.address + pathname, {
      method: 'POST',
      body,
      headers: { 'X-Bot-Signature': createHmac('sha256', key).update(body).digest('hex') },
    })
  // Rotating ends the first key at once: it gets 401, and only its successor is accepted. The
  // ledger below grows by exactly one, so the refused signal bought nothing.
  assert.equal((await send(first)).status, 401)
  assert.equal((await send(secret)).status, 200)
  await page.getByRole('link', { name: /Signal BTC\/USDT/ }).tap()
  await page.getByText('Orders (1)').waitFor()
  assert.equal(purchases(exchange), before + 1)

  // The bot that takes its place has another address, and needs a key of its own.
  await press(page, 'Stop bot')
  await answer(page, 'Stop bot')
  await press(page, 'Restart bot')
  await answer(page, 'Restart')
  await press(page, 'Generate key')
  await press(page, 'Copy key')
  await answer(page, 'OK')
  const nextSecret = await copied()
  await press(page, 'Copy URL')
  await answer(page, 'OK')
  assert.equal((await send(nextSecret, new URL(await copied()))).status, 200)
  assert.equal(await page.getByText(/^Start the bot from the hub/).count(), 0)
  // Back from the signal settings to the new bot's own page, where the signal just sent is its
  // first order.
  await page.goBack()
  await page.getByText('Bot #4204').waitFor()
  await page.getByText('Orders (1)').waitFor()
})

test('a stopped bot is copied, published and found among the templates, and one is cloned', async () => {
  const { page } = await openBots('/4201')
  await press(page, 'Publish to marketplace')
  await page.getByLabel('Name').waitFor()
  await checkAccess(page)
  await answer(page, 'Publish')
  await page.getByText('Your strategy is now in the marketplace.').waitFor()
  await answer(page, 'OK')
  await press(page, 'Clone')
  // The clone brings the settings of the bot it was made from, here 12 levels, instead of the
  // form's own suggestion.
  assert.equal(await page.getByLabel('Grid count').inputValue(), '12')
  // Waits for the price first. Only then does the missing `Seeded around` prove that a known price
  // left the copied band alone.
  await shows(page, 'LAST')
  assert.equal(await page.getByText(/^Seeded around/).count(), 0)

  await page.getByRole('tab', { name: 'Marketplace' }).tap()
  await page.getByRole('link', { name: 'Spot Grid SOL/USDT' }).waitFor()
  await checkAccess(page)
  await choose(page, '⊿ DCA')
  // The filter must remove the grid published above, while the DCA template tapped next remains.
  await page.getByRole('link', { name: 'Spot Grid SOL/USDT' }).waitFor({ state: 'detached' })
  await page.getByRole('link', { name: 'Catch the dips' }).tap()
  await page.getByText('takeProfitPct').waitFor()
  await checkAccess(page)
  await press(page, 'Clone to a draft bot')
  await answer(page, 'Clone')
  await answer(page, 'Open draft')
  await page.getByText('No orders yet.').waitFor()
  // A cloned template ends as a draft: it has no orders, and still offers to be started.
  await button(page, 'Start').waitFor()
})

test('a strategy is replayed over a sample, then over recent prices', async () => {
  const { page } = await openBots('/backtest')
  await press(page, 'Run backtest')
  await page.getByText('! Select a trading pair to continue.').waitFor()
  await page.getByLabel('Trading pair').pressSequentially('btc/usdt')
  await page.getByLabel('Lower price').pressSequentially('90')
  await page.getByLabel('Upper price').pressSequentially('110')
  await press(page, 'Run backtest')
  // The number of points tells the two runs apart: 100 for the sample, 25 for the loaded prices. A
  // result left over from the first run could not pass for the second.
  await page.getByText('100 PTS').waitFor()
  await checkAccess(page)
  await press(page, 'Load recent real prices')
  await page.getByText('Using your pasted series.').waitFor()
  await choose(page, 'Recurring Buy')
  await press(page, 'Run backtest')
  await page.getByText('25 PTS').waitFor()
})
