/*
 * Goes with a new user from the first start through registration, deposit and transfer to a first
 * stake, and then visits screens where an account has no history. The first journey is one chain:
 * 100 USDT are deposited, 60 of them moved to another wallet and 20 staked, so each step needs the
 * one before. The exchange is told to supply what comes from outside, such as the mailed code and
 * the deposit. The second journey checks that an empty account is not shown as a failure.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'
import { button, link, press, tab } from './controls.ts'
import { closeAfterwards, openPhone } from './phone.ts'
import { until } from './waiting.ts'

closeAfterwards()

test('from the first start to the first stake: nothing is there, and each next step is in sight', async () => {
  const phone = await openPhone({ fresh: true, size: { width: 360, height: 740 } })
  const { page, exchange } = phone
  // Screens below the one shown keep their controls.
  const shown = page.locator(':not([inert] *)')
  // A screen left behind may have a field with the same label. Two matches would make fill throw,
  // so the label is narrowed to the field in use.
  const type = (label: string, text: string) =>
    page.getByLabel(label, { exact: true }).and(shown).filter({ visible: true }).fill(text)
  const email = 'greta@norvanta.example'

  await press(page, 'Skip')
  // Scrolls down until the button stands at the upper edge.
  await button(page, 'Create free account').evaluate((button) => button.scrollIntoView())
  await press(page, 'Create free account')
  await type('Email', email)
  await press(page, 'Send Code')
  await page.getByText(`Code sent to ${email}`).waitFor()
  await type('Verification Code', String(exchange.tell('mailed-code', { email })))
  await type('Password', 'Lindgren1907')
  await type('Confirm Password', 'Lindgren1907')
  await page.getByRole('checkbox').tap()
  // Holds back the answer about the wallets until let-go, so Home first appears without it. This
  // has to be set before the account is created.
  exchange.tell('fault', { path: '/uc/asset/spot-wallets', held: true })
  await press(page, 'Create Account')
  const setUp = button(page, /^Set up your account/)
  await setUp.waitFor()
  await phone.pass(2)
  exchange.tell('let-go')
  await page.getByText('Buy your first crypto').waitFor()
  // Home is at its top again.
  await until(async () => (await setUp.boundingBox())!.y > 0)
  // From then on it keeps its place, also while another tab is open.
  await page.getByRole('radio', { name: 'Losers' }).evaluate((chip) => chip.scrollIntoView())
  await tab(page, 'Markets').tap()
  await tab(page, 'Home').tap()
  // A negative y means that the card lies above the visible part, so Home is still scrolled down
  // after the visit to Markets.
  await until(async () => (await setUp.boundingBox())!.y < 0)

  await setUp.tap()
  await link(page, /Add funds$/).tap()
  await page.getByText('No recent deposits').waitFor()
  exchange.tell('deposit', { email, coin: 'USDT', amount: '100', required: 0 })
  // The deposit was made while this screen was already open, and the refresh brings it in.
  await press(page, 'Refresh')
  await page.getByText('+100 USDT').waitFor()

  // Deposits lie in the spot wallet, stakes come out of another one.
  await page.goto(`${phone.address}/earn`)
  await type('Search coin or product', 'USDT Flexible')
  await press(page, 'Stake: USDT Flexible')
  // The deposited 100 USDT do not count here yet, so the form has nothing to stake.
  await page.getByText('0 USDT', { exact: true }).last().waitFor()
  await link(page, 'Transfer').tap()
  await type('Amount', '60')
  await press(page, 'Transfer')
  await page.getByText('Successfully transferred 60 USDT').first().waitFor()
  await page.goBack()
  // Back on the form, the 60 USDT must appear without a reload.
  await page.getByText('60 USDT', { exact: true }).and(shown).first().waitFor()
  await type('Amount (USDT)', '20')
  await press(page, 'Confirm')
  await press(page, 'Stake')
  await page.getByText('Staked', { exact: true }).and(shown).waitFor()
})

test('where somebody has never been, nothing is there yet: no failure, and nothing to retry', async () => {
  const { page, address } = await openPhone({ signedIn: 'fresh@norvanta.example', path: '/help' })
  for (const [path, words] of Object.entries({
    '/rewards': 'Total reward points',
    '/reward-shop': 'Not enough points',
    '/copy-trading/portfolio': 'No active copies',
    '/loans/my-loans': 'No active loans',
    '/p2p/post-ad': 'Merchant Account Required',
    '/futures': '0 USDT',
    '/referral': 'Invitees (0)',
  })) {
    await page.goto(address + path)
    await page.getByText(words).first().waitFor()
    // The expected words come first, because counting does not wait and would find no button on an
    // unfinished screen. The path is given as the message, so that a failure names its screen.
    assert.equal(await page.getByRole('button', { name: 'Retry' }).count(), 0, path)
  }
})
