/*
 * Reads the exchange's public pages as a guest, then checks a user's balances against the proof of
 * reserves. Articles stand in a frame, so their text is looked up through it and the app's own
 * controls through the page.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'
import { checkAccess } from './access.ts'
import { closeAfterwards, openPhone, type PhoneOptions } from './phone.ts'

closeAfterwards()

const open = (path: string, options: PhoneOptions = {}) => openPhone({ path, ...options })

test('a guest finds news by its kind, and reads a whole page of it, in which nothing runs', async () => {
  const { page } = await open('/announcements')
  await page.getByRole('heading', { name: 'Pinned Announcements' }).waitFor()
  const news = page.getByRole('button', { name: /Fees from May on/ })
  // The same news stands there twice. Once the other kinds are filtered out a single one has to be
  // left, as a tap fails on two matches.
  assert.equal(await news.count(), 2)
  await checkAccess(page)
  await page.getByRole('radio', { name: 'Fees', exact: true }).tap()
  await page.getByText('Deposits of SOL').waitFor({ state: 'detached' })
  await news.tap()
  await page.getByRole('link', { name: 'Open full announcement: Fees from May on' }).tap()
  // Looked up anew at each use, so it also serves the frame of the terms below.
  const text = page.frameLocator('iframe')
  await text.getByText('Bonus = 10 USDT for the first trade.').waitFor()
  await text.getByRole('link', { name: 'Details' }).waitFor()
  // This title would tell that something in the article had run.
  assert.notEqual(await page.title(), 'ran')
  await checkAccess(page)

  await page.goto(new URL('/more', page.url()).href)
  await page.getByRole('button', { name: 'Terms of Service' }).tap()
  await text.getByRole('link', { name: 'What it costs' }).click()
  await text.getByText('Conversion = 1.02 of the market price.').waitFor()
  assert.equal(
    await text.getByRole('link', { name: 'all fees' }).getAttribute('href'),
    'https://norvanta.example/fees?contract=BTC',
  )

  // Anybody can write a sentence into a link, and the page must not show it as its own words.
  await page.goto(new URL('/cms/Your account is frozen', page.url()).href)
  await page.getByText('No content has been published for this page yet.').waitFor()
  assert.equal(await page.getByText('Your account is frozen').count(), 0)
})

test('somebody finds themselves in the proof of reserves, unless their balances are other ones', async () => {
  const { page, exchange } = await open('/proof-of-reserves', { signedIn: true, dark: false })
  for (const coverage of ['102.4%', '98.5%', '96.2%']) await page.getByText(coverage).waitFor()
  await checkAccess(page)
  await page.getByRole('button', { name: 'Verify my balances' }).tap()
  await page.getByText('Verified — your balances are in the tree').waitFor()
  await checkAccess(page)
  // Changes the proof on the exchange's side. The reload makes the app fetch it again, and the
  // same balances must no longer pass.
  exchange.tell('tamper-leaf')
  await page.reload()
  await page.getByText('Not verified').waitFor()
  assert.equal(await page.getByText('✗').count(), 2)
})
