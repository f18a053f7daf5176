/*
 * Runs the copy-trading screens against a simulated exchange and checks what they show as well as
 * which requests they sent. Tests steer the exchange with exchange.tell, and a fault has to be
 * told before the press or read that is meant to meet it. Screens, queryClient and exchange share
 * state within a test, so a copy or application made on one screen is there when the next one
 * opens. Several tests unmount a screen before they open another, so that lookups by text find
 * only the new one.
 */
import { act, screen, waitFor } from '@testing-library/react-native'
import { router } from 'expo-router'
import { View } from 'react-native'
import { queryClient } from '#/core/api/queryClient'
import { exchange, fill, findToast, openScreen, press, sentTo } from '#/core/testing/openScreen'
import { ApplyTraderScreen } from './apply/ApplyTraderScreen'
import { CopyTradingDeskScreen } from './desk/CopyTradingDeskScreen'
import { CopyDiscoverScreen } from './discover/CopyDiscoverScreen'
import { CopyOrdersScreen } from './orders/CopyOrdersScreen'
import { CopyPortfolioScreen } from './portfolio/CopyPortfolioScreen'
import { MyTraderProfileScreen } from './profile/MyTraderProfileScreen'
import { TraderProfileScreen } from './trader/TraderProfileScreen'

const trader = { 'copy-trading/trader/[id]': TraderProfileScreen, '(auth)/login': View }
const openTrader = (id = 501, signedIn = true) =>
  openScreen(trader, { at: `/copy-trading/trader/${id}`, signedIn })
/**
 * With no filter this marks every cached query stale and refetches those in use. A refetch that
 * fails does not reject here, so tests can tell a fault first and then look at what the screen
 * kept.
 */
const readAgain = () => act(() => queryClient.invalidateQueries())

/**
 * The two button names differ only in one capital: 'Copy Now' is on the trader's page, 'Copy now'
 * in the sheet it opens. The helper stops at the confirmation, so the caller awaits the outcome.
 */
async function copy(budget: string) {
  await press('Copy Now')
  await fill('Total budget (USDT)', budget)
  await press('Copy now')
  await press('Confirm')
}

test('a refusal to copy is shown, and a lost answer sets no money aside twice', async () => {
  await openTrader()
  exchange.tell('fault', { path: '/uc/copy-trader/join', code: 500, message: 'Copying is halted' })
  await copy('333')
  await screen.findByText('Copying is halted')

  // After the refusal the sheet is still open with its 333, so only the last two presses are
  // repeated. This request is held, which keeps it running while the test tries to close the
  // sheet.
  exchange.tell('fault', { path: '/uc/copy-trader/join', lose: 'answer', held: true })
  await press('Copy now')
  await press('Confirm')
  await press('Close')
  // The sheet can't be closed while the request runs.
  screen.getByRole('button', { name: 'Copy now' })
  // Let go only after the attempt to close, else the request might be over before 'Close' is
  // pressed. Its answer is lost, yet the screen has to find out that copying started.
  exchange.tell('let-go')
  await screen.findByText('Copying started')
  await waitFor(() => expect(screen.queryByLabelText('Total budget (USDT)')).toBeNull())
  expect(screen.queryByText(/This may have gone through/)).toBeNull()
  // The first request is the refused one. In the second, amountPerOrder is a fifth of the budget:
  // 333 / 5 = 66.6. Amounts and ids travel as text.
  const [, second] = sentTo('/uc/copy-trader/join')
  expect(second).toEqual({
    traderId: '501',
    followerCategory: '0',
    allInvestAmount: '333',
    amountPerOrder: '66.6',
    sl: '0',
    tp: '0',
  })
  // One refused request and one with a lost answer make two. A third would mean the lost one was
  // sent again, which could set 333 aside twice.
  expect(sentTo('/uc/copy-trader/join')).toHaveLength(2)
})

test('nobody is copied again while it is not known whom the user copies', async () => {
  await openTrader()
  exchange.tell('fault', { path: '/uc/copy-trader/join', lose: 'answer' })
  await press('Copy Now')
  await fill('Total budget (USDT)', '333')
  // Awaited the first time, because the button is enabled only after some reading. After the
  // failed poll it is called directly, so the button must be enabled at that very moment.
  const ready = () => expect(screen.getByRole('button', { name: 'Copy now' })).toBeEnabled()
  await waitFor(ready)
  // A failed poll disables nothing: what was read before still holds.
  exchange.tell('fault', { path: '/uc/my-trader-list', code: 500, message: 'Busy' })
  await readAgain()
  ready()
  // Two failures are lined up for the list of copied traders, so after the lost answer the screen
  // cannot look up whether the copy exists. Only the read behind 'Retry' succeeds, and it shows
  // that the copy had gone through.
  exchange.tell('fault', { path: '/uc/my-trader-list', code: 500, message: 'Busy', times: 2 })
  await press('Copy now')
  await press('Confirm')
  await screen.findByText(/This may have gone through/)
  await screen.findByRole('button', { name: 'Retry' })
  expect(screen.getByRole('button', { name: 'Copy now' })).toBeDisabled()
  await press('Retry')
  await screen.findByRole('button', { name: 'Following ✓' })
})

test('a trader stays on the page when it cannot be read again', async () => {
  await openTrader()
  // The page must have been read once before the fault is told, since only then is there a profile
  // to keep. A failed refetch leaves the earlier data in the query.
  await screen.findByText('Cumulative PNL')
  exchange.tell('fault', { path: '/uc/copy-trader/detail', code: 500, message: 'Busy' })
  await readAgain()
  expect(screen.queryByText('Trader not found')).toBeNull()
  await screen.findByRole('button', { name: 'Copy Now' })
})

test('a trader who pauses cannot be copied, and one who is not there has no page', async () => {
  // 504 exists but is paused, so the page shows with a closed button. 1 is not there at all, so no
  // page and no button may show.
  const { unmount } = await openTrader(504)
  await screen.findByText('Trader is currently not available')
  expect(screen.getByRole('button', { name: 'Unavailable' })).toBeDisabled()
  await unmount()
  await openTrader(1)
  await screen.findByText('Trader not found')
  expect(screen.queryByRole('button', { name: 'Copy Now' })).toBeNull()
})

test('copies that cannot be read are not shown as none', async () => {
  // Told once for all three screens below: ten failures for each path are enough to cover their
  // repeated reads.
  for (const path of ['/uc/my-trader-list', '/uc/copy-trader/my-orders', '/uc/copy-trader/account-overview'])
    exchange.tell('fault', { path, code: 500, message: 'Busy', times: 10 })
  const desk = await openScreen({ 'copy-trading/index': CopyTradingDeskScreen })
  // The desk reports the failure in exactly two places, the portfolio in one or more, while the
  // orders screen must have a single message, as findByText fails on several.
  expect(await screen.findAllByText('Could not load. Please try again.')).toHaveLength(2)
  expect(screen.queryByText('No active copies yet')).toBeNull()
  expect(screen.queryByText('Got it')).toBeNull()
  await desk.unmount()
  const portfolio = await openScreen({ 'copy-trading/portfolio': CopyPortfolioScreen })
  await screen.findAllByText('Could not load. Please try again.')
  expect(screen.queryByText('No active copies')).toBeNull()
  await portfolio.unmount()
  await openScreen({ 'copy-trading/orders': CopyOrdersScreen })
  await screen.findByText('Could not load. Please try again.')
  expect(screen.queryByText('No copy trades yet')).toBeNull()
})

const apply = () =>
  openScreen({ 'copy-trading/apply': ApplyTraderScreen, 'copy-trading/index': View }, { signedIn: true })

test('somebody who was rejected applies again, others wait', async () => {
  exchange.tell('fault', { path: '/uc/apply-trader/requirements', code: 500, message: 'Busy' })
  const first = await apply()
  // Submitting the untouched form asks for a name first. The name is then typed with spaces around
  // it and must be sent as 'Dana'.
  await press('Submit application')
  await screen.findByText('Enter a trader name.')
  await fill('Trader name', ' Dana ')
  // The form stays while its requirements are tried again.
  await readAgain()
  // This press clears the box: BTC/USDT is ticked from the start, which is why the next submit
  // complains that no pair is selected.
  await press('BTC/USDT', 'checkbox')
  await press('Submit application')
  await screen.findByText('Select at least one trading pair.')
  // Both presses share one act, so the second can come before the screen has rendered the first. A
  // toggle that started from the rendered list would then lose SOL/USDT.
  await act(async () => {
    await press('SOL/USDT', 'checkbox')
    await press('ETH/USDT', 'checkbox')
  })
  await press('Submit application')
  await screen.findByText('Application submitted')
  expect(sentTo('/uc/apply-trader')[0]).toEqual({
    nickname: 'Dana',
    coins: 'SOL/USDT,ETH/USDT',
    avatar: '',
    introduction: '',
  })
  await first.unmount()
  exchange.tell('review-trader', { approve: false, remarks: 'Say more' })
  // The form is unmounted by now, so its queries are only marked stale. The next form to open then
  // reads the rejection instead of the cached pending state.
  await readAgain()
  const second = await apply()
  expect(await screen.findByLabelText('Trader name')).toHaveProp('value', 'Dana')
  await press('Submit application')
  await screen.findByText('Application submitted')
  await second.unmount()
  // The second application is waiting for its review, so opening the page again shows that state
  // and no form.
  await apply()
  await screen.findByText('Application submitted')
  expect(screen.queryByLabelText('Trader name')).toBeNull()
})

test('what somebody types into their profile survives its being read again, until it is saved', async () => {
  const application = await apply()
  await fill('Trader name', 'Dana')
  await press('Submit application')
  await screen.findByText('Application submitted')
  await application.unmount()
  exchange.tell('review-trader')
  await openScreen({ 'copy-trading/my-profile': MyTraderProfileScreen })
  await fill('Introduction', 'Slow and steady')
  await fill('Profit share %', '75')
  // A second review changes the record on the exchange, so the next read brings different data
  // while both fields hold unsaved text.
  exchange.tell('review-trader', { remarks: 'Welcome' })
  await readAgain()
  expect(screen.getByLabelText('Introduction')).toHaveProp('value', 'Slow and steady')
  await press('Save')
  await findToast('Profile updated')
  // 75 was typed but '30' is sent, so the share is capped before the request and not just in the
  // field.
  expect(sentTo('/uc/copy-trader/my-profile')).toContainEqual(
    expect.objectContaining({ profitSharePct: '30' }),
  )
  // Nothing is unsaved any more: the exchange's own record shows.
  await waitFor(() => expect(screen.getByLabelText('Profit share %')).toHaveProp('value', '30'))
  // The record also shows after a save that has changed nothing in it.
  await fill('Profit share %', '75')
  // 75 becomes 30 again, which equals the stored record. A field that reset only on changed data
  // would go on showing 75.
  await press('Save')
  await waitFor(() => expect(screen.getByLabelText('Profit share %')).toHaveProp('value', '30'))
})

test('going round the section lays none of its screens over itself', async () => {
  await openScreen(
    {
      index: View,
      'copy-trading/index': CopyTradingDeskScreen,
      'copy-trading/leaderboard': CopyDiscoverScreen,
    },
    { at: '/' },
  )
  await act(async () => router.push('/copy-trading'))
  await press('Got it')
  // Three rounds make piled-up screens visible: if 'See all' or 'Desk' left an entry on the stack
  // each time, the single step back below would not reach the start.
  for (let round = 0; round < 3; round++) {
    await press('See all', 'link')
    await press('Desk', 'tab')
    await waitFor(() => expect(screen).toHavePathname('/copy-trading'))
  }
  await act(async () => router.back())
  // The only entry above '/' was the desk pushed at the beginning, so after one step back nothing
  // may be left.
  expect(router.canGoBack()).toBe(false)
})
