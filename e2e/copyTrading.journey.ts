/*
 * Plays a copier and a lead trader on one exchange. The copier taps through the screens, while
 * `exchange.tell` makes the trader open and close positions, moves prices and decides on
 * applications. `openCopying` opens the section and `copy` does the common part, from the budget
 * to two copied positions, on which the later steps rely. The last test changes sides: somebody
 * applies to be followed, is turned down, applies again and edits their public page.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'
import { drawPicture } from '../exchange/files.ts'
import { checkAccess } from './access.ts'
import { answer, chooseFile, press, tab } from './controls.ts'
import { closeAfterwards, openPhone, type Phone, type PhoneOptions } from './phone.ts'
import { scrollTo } from './waiting.ts'

closeAfterwards()

const TRADER = 'Marta Lindqvist'

/**
 * The guide is marked as seen, since it would otherwise lie over the screen. Options come last and
 * replace whole values: `store: {}` drops that mark, and so brings the guide back for the first
 * test.
 */
async function openCopying(path: string, options: PhoneOptions = {}) {
  const phone = await openPhone({
    signedIn: true,
    path: `/copy-trading${path}`,
    store: { 'copytrading.guide.seen': '1' },
    ...options,
  })
  return phone
}

/** Sets money aside, and has the trader open two positions. */
async function copy(phone: Phone, budget = '300') {
  // Expects the copy sheet to be open and its budget field empty, since typing adds to what is
  // already there.
  const { page, exchange } = phone
  // From here on the trader does nothing without being told.
  exchange.tell('lead-trades', { trader: TRADER, percent: 100 })
  await page.getByLabel('Total budget (USDT)').pressSequentially(budget)
  await press(page, 'Copy now')
  await answer(page, 'Confirm')
  await page.getByText('Copying started').waitFor()
  await answer(page, 'OK')
  // The trader opens these only after copying has begun, one position in BTC and one in ETH. Tests
  // that follow count on exactly two copies.
  exchange.tell('lead-trades', { trader: TRADER, coin: 'BTC' })
  exchange.tell('lead-trades', { trader: TRADER, coin: 'ETH', direction: 1 })
}

test('the guide opens once, and the list goes on over three pages', async () => {
  const { page } = await openCopying('', { store: {} })
  await page.getByText('Pick a trader', { exact: true }).waitFor()
  await checkAccess(page)
  await press(page, 'Got it')
  await page.reload()
  await page.getByText('No active copies yet').waitFor()
  await checkAccess(page)
  // The mark that the guide was seen has to outlive the reload. `count()` does not wait, so the
  // list must be there first.
  assert.equal(await page.getByText('Pick a trader', { exact: true }).count(), 0)
  await press(page, 'How copy trading works')
  await answer(page, 'Close')

  await tab(page, 'Discover').tap()
  await page.getByText('#4', { exact: true }).waitFor()
  assert.equal(await page.getByRole('button', { name: 'Copy Kestrel' }).count(), 1)
  // The numbered list begins at #4: there is no #3 in it, and Kestrel has one copy button on the
  // screen, not a second one further down.
  assert.equal(await page.getByText('#3', { exact: true }).count(), 0)
  await checkAccess(page)
  // A rank this far down is not loaded at first; scrolling has to fetch the following pages.
  await scrollTo(page.getByText('#45', { exact: true }), 3000)
})

test('a trader is copied with a budget, and everywhere it shows', async () => {
  const phone = await openCopying('/leaderboard')
  const { page } = phone
  assert.ok(await page.getByRole('button', { name: 'Unavailable On holiday' }).isDisabled())
  await press(page, `Copy ${TRADER}`)
  const budget = page.getByLabel('Total budget (USDT)')
  await budget.pressSequentially('99999')
  // More than the wallet holds, so the button is locked before anything is sent.
  assert.ok(await page.getByRole('button', { name: 'Copy now', exact: true }).isDisabled())
  await checkAccess(page)
  // What is missing lies in another wallet. The sheet stays as it is meanwhile.
  await page.getByRole('link', { name: 'Transfer' }).tap()
  await page.getByRole('button', { name: 'To: Futures Wallet' }).waitFor()
  await page.goBack()
  assert.equal(await budget.inputValue(), '99999')
  // Emptied because `copy` types its 300 behind whatever the field holds: `99999300` would be
  // refused.
  await budget.fill('')
  await copy(phone)
  await page.getByRole('button', { name: `Following ✓ ${TRADER}` }).waitFor()

  await tab(page, 'Desk').tap()
  await page.getByText('Total copy P&L (USDT)').waitFor()
  await page.getByRole('button', { name: `Following ✓ ${TRADER}` }).waitFor()
  await page.getByText('ETH/USDT').last().waitFor()
  await checkAccess(page)
  await tab(page, 'Portfolio').tap()
  // 300 is the budget `copy` takes when given none, and the two open positions are the ones it had
  // the trader make.
  await page.getByText('Invested 300 USDT').waitFor()
  await page.getByText('2 open', { exact: true }).waitFor()
  await checkAccess(page)
})

test('copying ends, the positions stay, and are closed later but for one that fails', async () => {
  const phone = await openCopying('/trader/501')
  const { page, exchange } = phone
  await page.getByText('Recent trades').waitFor()
  await checkAccess(page)
  await press(page, 'Copy Now')
  await copy(phone)
  await press(page, 'Unfollow')
  await page.getByText(`Trader: ${TRADER}`).waitFor()
  await answer(page, 'Keep them open')
  // Ending the copying and closing the positions are separate decisions. Both copies must survive
  // the first, or there would be nothing left for the second half of the test.
  await page.getByText('Copying stopped. 2 copied positions stay open').waitFor()
  await answer(page, 'OK')
  // Whoever regrets it can begin again at once.
  await page.getByRole('button', { name: 'Copy Now' }).waitFor()

  await page.goto(`${phone.address}/copy-trading/portfolio`)
  await page.getByText('Unfollowed · 2 open').waitFor()
  // Makes one of the two closings fail. The screen has to say so and keep that position, which
  // brings the count from 2 to 1 and not to 0.
  exchange.tell('copies-fail')
  await press(page, `Close all copied positions: ${TRADER}`)
  await page.getByText(`Trader: ${TRADER}`).waitFor()
  await answer(page, 'Close all copied positions')
  await page.getByText('1 could not be closed right now.').waitFor()
  await answer(page, 'OK')
  await page.getByText('Unfollowed · 1 open').waitFor()
  // The same button has to work again for the one left over, and this time it succeeds.
  await press(page, `Close all copied positions: ${TRADER}`)
  await answer(page, 'Close all copied positions')
  await answer(page, 'OK')
  await page.getByText('No active copies').waitFor()
})

test('copied orders follow the market, and the closed ones add up', async () => {
  const phone = await openCopying('/trader/501')
  const { page, exchange } = phone
  await press(page, 'Copy Now')
  await copy(phone)
  await page.goto(`${phone.address}/copy-trading/orders`)
  // Waits until the copies are shown without any result yet, so that the gain below can only come
  // from the price moved afterwards.
  await page.getByText('0.00 USDT').first().waitFor()
  exchange.tell('move-price', { coin: 'BTC', percent: 5 })
  // 5 % of 60 USDT at ten times the money, after the next poll.
  await page
    .getByText(/^\+(29|30)\.\d\d USDT$/)
    .first()
    .waitFor()
  await checkAccess(page)
  // Told without a coin, the trader closes what is open. The copies have to follow, which leaves
  // the first list empty and puts two results in the other.
  exchange.tell('lead-trades', { trader: TRADER, percent: 100 })
  await page.reload()
  await tab(page, 'Open').tap()
  await page.getByText('No copy trades yet').waitFor()
  await tab(page, 'Closed').tap()
  const results = await page.getByText(/^[+-]?\d+\.\d\d USDT$/).allInnerTexts()
  // The first amount on the screen is the total, the others belong to single copies. `parseFloat`
  // stops at the unit, and rounding gives whole cents: `+29.70 USDT` becomes 2970.
  const [total = 0, ...profits] = results.map((text) => Math.round(parseFloat(text) * 100))
  assert.equal(profits.length, 2)
  // One cent may be lost to rounding. Results of 10.004 and 5.004 show as 10.00 and 5.00, but
  // their sum of 15.008 shows as 15.01.
  assert.ok(Math.abs(total - profits[0]! - profits[1]!) <= 1, results.join(' '))
})

test('somebody is rejected, applies again, and looks after their public page', async () => {
  const phone = await openCopying('')
  const { page, exchange } = phone
  await page.getByRole('link', { name: /^Become a lead trader/ }).tap()
  await page.getByLabel('Trader name').fill('Dana Marlow')
  await checkAccess(page)
  await press(page, 'Submit application')
  await page.getByText('Application submitted').waitFor()
  // The decision is made at the exchange, out of the app's sight. The page is opened again after
  // it, and has to show the remarks as the reason.
  exchange.tell('review-trader', { approve: false, remarks: 'Tell copiers how you limit losses.' })
  await page.goto(`${phone.address}/copy-trading`)
  await page.getByText('Reason: Tell copiers how you limit losses.').waitFor()
  await page.getByRole('link', { name: 'Re-apply' }).tap()
  await page.getByLabel('Introduction').fill('Never more than 2 % at risk.')
  await press(page, 'Submit application')
  await page.getByText('Application submitted').waitFor()
  // Without `approve: false` the same call accepts the application, which is what makes the
  // profile page available.
  exchange.tell('review-trader')

  await page.goto(`${phone.address}/copy-trading/apply`)
  await press(page, 'Manage my profile')
  await page.getByLabel('Introduction').fill('Slow and steady.')
  await page.getByLabel('Profit share %').fill('12.5')
  await chooseFile(page, 'Change avatar', 'me.png', drawPicture(96, 96))
  // Being in the document is enough: an `/upload/` address shows that the picture went to the
  // exchange and came back with a place of its own.
  await page.locator('img[src*="/upload/"]').waitFor({ state: 'attached' })
  await checkAccess(page)
  await press(page, 'Save')
  await page.getByText('Profile updated').waitFor()

  // The answer is needed for its `id`, from which the address of the public page is built.
  const own = exchange.tell('review-trader') as { id: number }
  await page.goto(`${phone.address}/copy-trading/trader/${own.id}`)
  await page.getByText('Slow and steady.').waitFor()
  await page.locator('img[src*="/upload/"]').waitFor({ state: 'attached' })
  // Somebody accepted a moment ago has no results to draw, so a sentence has to stand in place of
  // the chart.
  await page.getByText('Not enough history to chart yet').waitFor()
})
