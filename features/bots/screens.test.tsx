/*
 * Drives whole bot screens against a simulated exchange and checks what the trader sees and which
 * requests went out when answers are late, lost or refused. A test opens a screen, tells the
 * exchange of a fault on one path, presses buttons by their visible text, and then reads the
 * screen, the exchange's bots or the sent requests. A fault has to be told before the request that
 * it is meant for. One with `held` keeps its request waiting until `let-go`, so that a test can
 * change something meanwhile.
 */
import { act, screen, waitFor } from '@testing-library/react-native'
import { router } from 'expo-router'
import { View } from 'react-native'
import { queryClient } from '#/core/api/queryClient'
import { copyText } from '#/core/platform/clipboard'
import { exchange, fill, findToast, openScreen, press, sentTo } from '#/core/testing/openScreen'
import { BotBacktestScreen } from './backtest/BotBacktestScreen'
import { BotCreateScreen } from './create/BotCreateScreen'
import { BotsHubScreen } from './hub/BotsHubScreen'
import { BotsMarketplaceScreen } from './marketplace/BotsMarketplaceScreen'
import { BotTemplateDetailScreen } from './marketplace/BotTemplateDetailScreen'
import { BotMonitorScreen } from './monitor/BotMonitorScreen'
import { SignalWebhookPanel } from './webhook/SignalWebhookPanel'

// The bare mock returns undefined, while the panel calls `.then` on the result. A test that
// presses a copy button therefore has to give the mock a promise first.
jest.mock('#/core/platform/clipboard', () => ({ copyText: jest.fn() }))

/**
 * Asks the exchange itself and not the screen, so a bot made twice is counted even if the list on
 * the screen hides it.
 */
const bots = () => exchange.tell('bots') as { id: number; state: string }[]
/**
 * The hub is there too because deploying and staging both end on the list of bots. The pair is
 * encoded for its slash: BTC/USDT travels as BTC%2FUSDT.
 */
const openForm = (pair = 'BTC/USDT', type = 'RECURRING_BUY') =>
  openScreen(
    { 'bots/create': BotCreateScreen, 'bots/index': BotsHubScreen },
    { at: `/bots/create?type=${type}&symbol=${encodeURIComponent(pair)}` },
  )
const acknowledge = () => press(/^I understand/, 'checkbox')

// Two answers are lost in one press: the bot is made but has to be found in the list, then its
// start stays unconfirmed. The second press must recognise both from the list, which leaves one
// creation and one start in all.
test('a bot whose making and start got no answer is neither made nor started again', async () => {
  await openForm()
  await acknowledge()
  await fill('Spending limit', '100')
  const before = bots().length
  exchange.tell('fault', { path: '/tx/bot/create', lose: 'answer' })
  exchange.tell('fault', { path: '/tx/bot/start', lose: 'answer', held: true })
  await press('Deploy & Arm')
  await waitFor(() => expect(sentTo('/tx/bot/start')).toHaveLength(1))
  // Told only once the start is under way: the lost creation needs a readable list to find its
  // bot, and an earlier fault would have hit that read instead of the one after the start.
  exchange.tell('fault', { path: '/tx/bot/list', code: 500 })
  exchange.tell('let-go')
  await screen.findByText(/This may have gone through/)
  await press('Deploy & Arm')
  await screen.findByText('Bot created and started')
  await press('OK')
  await screen.findByRole('link', { name: /Bot #4203/ })
  expect(bots()).toHaveLength(before + 1)
  expect(sentTo('/tx/bot/create')).toHaveLength(1)
  expect(sentTo('/tx/bot/start').map(({ botId }) => botId)).toEqual(['4203'])
})

// The fault covers two starts, one for each press of the deploy button. Another per-buy quote
// changes the parameters, so the first draft is no longer the same bot and a second one is made.
// Staging the unchanged form then finds that second draft: the count stays at two more than
// before.
test('after a refused start, the draft stays as it is, and a changed form makes another bot', async () => {
  await openForm()
  await acknowledge()
  await fill('Spending limit', '100')
  const before = bots().length
  exchange.tell('fault', { path: '/tx/bot/start', code: 500, message: 'Not now', times: 2 })
  await press('Deploy & Arm')
  await screen.findByText('! Not now')
  await fill('Per-buy quote', '30')
  await press('Deploy & Arm')
  await waitFor(() => expect(bots()).toHaveLength(before + 2))
  await screen.findByText('! Not now')
  await press('Stage')
  await screen.findByText('My bots')
  expect(bots()).toHaveLength(before + 2)
})

// The suggestion for BTC is held while the pair changes to DOGE. 0.1119 belongs to the new pair,
// and the late answer must not overwrite it.
test('a band for one pair never lands in the form of another', async () => {
  await openForm('BTC/USDT', 'SPOT_GRID')
  exchange.tell('fault', { path: '/market/data/quotations/sparklines', held: true })
  await press('Suggest from recent volatility')
  await press(/^Trading pair: BTC/)
  await fill('Search pairs', 'doge')
  await press(/^DOGE\/USDT/, 'radio')
  await waitFor(() => expect(screen.getByLabelText('Lower price')).toHaveProp('value', '0.1119'))
  exchange.tell('let-go')
  // The button is enabled again only when the late answer has been dealt with. Without this wait,
  // the checks below could pass before it arrives.
  await waitFor(() =>
    expect(screen.getByRole('button', { name: 'Suggest from recent volatility' })).toBeEnabled(),
  )
  expect(screen.getByLabelText('Lower price')).toHaveProp('value', '0.1119')
  expect(screen.queryByText(/Derived from/)).toBeNull()
})

// `coinsOf` gives BTC as the quote of ETH/BTC, which is not among the dollar coins, so
// `recentCloses` returns an empty list without asking for prices.
test('prices in dollars suggest no band for a pair that is priced in another coin', async () => {
  await openForm('ETH/BTC', 'SPOT_GRID')
  await press('Suggest from recent volatility')
  await screen.findByText('Not enough recent data for a suggestion.')
})

test('a backtest does not read "1,5" as 15', async () => {
  await openScreen({ 'bots/backtest': BotBacktestScreen })
  await fill(/pair/i, 'BTC/USDT')
  await fill('Lower price', '90')
  await fill('Upper price', '110')
  // Typed key by key: a pasted "1,5" becomes 1.5.
  for (const typed of ['1', '1,', '1,5']) await fill('Per-grid quote', typed)
  await press('Run backtest')
  await screen.findByText(/^! Write 15 or 1.50/)
  // The comma could group digits or mark decimals, so the form offers both ways of writing it and
  // sends nothing until the figure is clear.
  expect(sentTo('/tx/bot/backtest/run')).toEqual([])
})

// A refusal proves that the old key still works, so it stays on the screen. After a lost request
// the app can't know which key counts, so the old one has to go.
test('a key stays after a refused rotation, and goes after one without an answer', async () => {
  const path = '/tx/bot/signal/rotate-secret'
  // With code 0 this is no failure but a successful answer with chosen data, which gives the test
  // a key it can look for.
  exchange.tell('fault', { path, code: 0, data: { webhookSecret: 'first-key' } })
  await openScreen(<SignalWebhookPanel botId="42" onDone={() => {}} />)
  await press('Generate key')
  exchange.tell('fault', { path, code: 500, message: 'Not now' })
  await press('Rotate')
  await screen.findByText('! Not now')
  expect(screen.getByText('first-key')).toBeOnTheScreen()
  exchange.tell('fault', { path, lose: 'request' })
  await press('Rotate')
  await waitFor(() => expect(screen.queryByText('first-key')).toBeNull())
  expect(screen.queryByText(/This may have gone through/)).toBeNull()
})

test('the whole address of a webhook is copied', async () => {
  const copy = jest.mocked(copyText).mockResolvedValueOnce(undefined)
  await openScreen(<SignalWebhookPanel botId="42" onDone={() => {}} />)
  await press('Copy URL')
  await screen.findByText('Copied to clipboard')
  // Compares only the end, which doesn't depend on the server's base address. The `/tx` in it
  // shows that the full address was copied and not the bare path.
  expect(copy.mock.lastCall?.[0]).toMatch(/\/tx\/bot\/signal\/webhook\/42$/)
})

// A failed read and an empty list must look different, or a trader would believe that the bots are
// gone. The fault is used up by the first read, so Retry finds both bots.
test('when bots cannot be read, the list does not say that there are none', async () => {
  exchange.tell('fault', { path: '/tx/bot/list', lose: 'answer' })
  await openScreen({ 'bots/index': BotsHubScreen })
  await screen.findByText('Could not load. Please try again.')
  expect(screen.queryByText('No bots yet')).toBeNull()
  await press('Retry')
  await screen.findByText('(2)')
})

test('a service that is switched off says so', async () => {
  exchange.tell('bots-off')
  const hub = await openScreen({ 'bots/index': BotsHubScreen })
  await screen.findByText('SYSTEM OFFLINE')
  // Taken down first, so that the marketplace alone is on the screen for the next check.
  await hub.unmount()
  await openScreen({ 'bots/marketplace': BotsMarketplaceScreen })
  await screen.findByText('Trading bots are not yet enabled')
})

test('a restart without an answer is not sent again before the bots were read', async () => {
  await openScreen({ 'bots/index': BotsHubScreen })
  await press('Restart #4201')
  exchange.tell('fault', { path: '/tx/bot/restart', lose: 'answer', held: true })
  await press('Restart')
  await waitFor(() => expect(sentTo('/tx/bot/restart')).toHaveLength(1))
  // Keeps the list unreadable through both presses, so the second one can neither confirm nor rule
  // out the first restart and must not send another.
  exchange.tell('fault', { path: '/tx/bot/list', code: 500, times: 99 })
  exchange.tell('let-go')
  await screen.findByText(/This may have gone through/)
  await press('Restart')
  await screen.findByText(/This may have gone through/)
  expect(sentTo('/tx/bot/restart')).toEqual([{ botId: '4201', reserveCoin: 'USDT', reserveAmount: '600' }])
})

const botScreens = { 'bots/index': BotsHubScreen, 'bots/[id]': BotMonitorScreen, other: View }

// Each row has a page, the button that opens a form there, a field in it, and the path that the
// page polls. A failed poll and a service that is switched off are both tried, and neither may
// clear the field.
test.each([
  ['/bots', 'Restart #4201', 'Spending limit', '/tx/bot/list'],
  ['/bots/4201', 'Restart bot', 'Spending limit', '/tx/bot/detail'],
  ['/bots/4201', /^Publish/, /^Description/, '/tx/bot/detail'],
])('at %s a lost poll leaves what was typed after "%s"', async (at, opener, field, path) => {
  await openScreen(botScreens, { at })
  await press(opener)
  await fill(field, '77')
  const poll = () =>
    act(async () => {
      await queryClient.refetchQueries({ queryKey: ['bots'] })
      // The results reach the screens in the next tick.
      await new Promise((heard) => setTimeout(heard))
    })
  exchange.tell('fault', { path, lose: 'request' })
  await poll()
  expect(screen.queryByText('SYSTEM OFFLINE', { includeHiddenElements: true })).toBeNull()
  exchange.tell('bots-off')
  await poll()
  // The open form covers the page, so the notice beneath it counts as hidden and has to be looked
  // for as such.
  await screen.findByText('SYSTEM OFFLINE', { includeHiddenElements: true })
  expect(screen.getByLabelText(field)).toHaveProp('value', '77')
})

// Each row says what happens while the restart is held, and how the new bot must then show itself.
// The app moves on to its page, except when another screen lies above: then a toast names it. The
// last row's extra object is merged into the fault, to lose the answer as well.
test.each([
  [
    'its sheet was closed',
    () => press('Close'),
    () => waitFor(() => expect(screen).toHavePathname('/bots/4203')),
  ],
  [
    'another screen lies above',
    () => act(() => router.push('/other' as never)),
    () => findToast(/Bot #4203/),
  ],
  [
    'the answer is lost',
    async () => {},
    () => waitFor(() => expect(screen).toHavePathname('/bots/4203')),
    { lose: 'answer' },
  ],
])('a restart tells of the new bot also when %s', async (_when, meanwhile, shown, fault: object = {}) => {
  await openScreen(botScreens, { at: '/bots/4201' })
  await press('Restart bot')
  exchange.tell('fault', { path: '/tx/bot/restart', held: true, ...fault })
  await press('Restart')
  await waitFor(() => expect(sentTo('/tx/bot/restart')).toHaveLength(1))
  await meanwhile()
  exchange.tell('let-go')
  await shown()
})

// Bot 99 stands for one that the signed-in account doesn't have. A guest is asked to log in
// instead of being told that nothing was found.
test('only its owner finds the page of a bot, and has to log in for it', async () => {
  const monitor = { 'bots/[id]': BotMonitorScreen, '(auth)/login': View }
  const guest = await openScreen(monitor, { at: '/bots/4201', signedIn: false })
  await screen.findByText('Log in to use trading bots')
  await guest.unmount()
  await openScreen(monitor, { at: '/bots/99' })
  await screen.findByText('Bot not found')
})

// Template 601 exists and fails just once, so Retry has to be offered and must work. Template 99
// gets an answer without a template, where trying again would be no use.
test('only a template that is gone is not found: one that cannot be read can be tried again', async () => {
  const template = { 'bots/template/[id]': BotTemplateDetailScreen }
  exchange.tell('fault', { path: '/tx/bot/social/detail', lose: 'answer' })
  const first = await openScreen(template, { at: '/bots/template/601' })
  await press('Retry')
  await screen.findByText('Quiet BTC ladder')
  await first.unmount()
  await openScreen(template, { at: '/bots/template/99' })
  await screen.findByText('Template not found')
})
