/*
 * Drives the Earn screens as a user would, against a simulated exchange. Each test opens a screen,
 * presses and fills its controls by their visible names, and uses `exchange.tell` to plant faults
 * or change balances, which has to happen before the request that should meet them. Results are
 * read from the rendered text and, where money or repeats matter, from the recorded requests and
 * the demo balances.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native'
import { router } from 'expo-router'
import { Share } from 'react-native'
import { queryClient } from '#/core/api/queryClient'
import { exchange, fill, openScreen, press } from '#/core/testing/openScreen'
import { dualProductsQuery } from './dual/dualQueries'
import { DualScreen } from './dual/DualScreen'
import { earnProductsQuery } from './earnQueries'
import { EarnHistoryScreen } from './history/EarnHistoryScreen'
import { EarnInvestmentsScreen } from './investments/EarnInvestmentsScreen'
import { EarnMiningScreen } from './products/EarnMiningScreen'
import { EarnStakingScreen } from './products/EarnStakingScreen'

/**
 * Matches any part of the URL, but counts POSTs only, so that reading a list under a similar path
 * doesn't add to the number.
 */
const sent = (path: string) =>
  exchange.requests.filter(({ url, method }) => method === 'POST' && url.includes(path))
/**
 * A coin that the wallet lacks throws here instead of being compared as undefined.
 */
const held = (coin: string, wallet: 'earn' | 'spot' = 'earn') =>
  exchange.demo.balances[wallet].get(coin)!.available.toFixed()

test('a stake below the minimum is refused, and one without an answer is not sent again', async () => {
  await openScreen({ 'earn/index': EarnStakingScreen })
  await press('Stake: USDT 30-Day Fixed')
  await fill('Amount (USDT)', '99')
  await press('Confirm')
  await screen.findByText('Minimum is 100 USDT')

  await fill('Amount (USDT)', '1,000.5')
  // The exchange carries out the stake and only its reply is lost: the balance below is 5000 -
  // 1000.5 = 3999.5.
  exchange.tell('fault', { path: '/uc/v2024/lock-mining-order/submit-order', lose: 'answer' })
  await press('Confirm')
  await screen.findByText('Stake 1000.5 USDT at 8.5% APY for 30 days?')
  await press('Stake')
  await screen.findByText('No answer from the server. Check My Earn before you try again.')
  await screen.findAllByText('3,999.5 USDT')
  // One request in all, with the typed comma gone from the amount. A stake that is sent again
  // could lock the money twice, so the user is told to look first.
  expect(sent('submit-order').map(({ url }) => url.split('?')[1])).toEqual(['money=1000.5&productId=102'])
  expect(held('USDT')).toBe('3999.5')
})

test('new terms take away the question about the old ones, and leave the agreement ticked', async () => {
  await openScreen({ 'earn/index': EarnStakingScreen, dual: DualScreen })
  await press('Stake: USDT 30-Day Fixed')
  await fill('Amount (USDT)', '100')
  await press('Confirm')
  await screen.findByText('Stake 100 USDT at 8.5% APY for 30 days?')
  // An updater for the query cache: it cuts each rate to a tenth (8.5 becomes 0.85) and leaves an
  // empty cache empty.
  const fallen = <Product extends { apy: number }>(products?: Product[]) =>
    products?.map((product) => ({ ...product, apy: product.apy / 10 }))
  await act(async () => queryClient.setQueryData(earnProductsQuery.queryKey, fallen))
  // The pattern leaves out the rate on purpose: a question that stayed open with the new rate in
  // it would fail here, too.
  await waitFor(() => expect(screen.queryByText(/^Stake 100 USDT at/)).toBeNull())

  await act(async () => router.push('/dual'))
  await press('Subscribe: BTC Buy Low 7D')
  await fill('Amount', '200')
  await press(/^I have read/, 'checkbox')
  await act(async () => queryClient.setQueryData(dualProductsQuery.queryKey, fallen))
  // Waiting for the new rate makes sure that the button is looked at after the new terms are
  // drawn, not before.
  await screen.findByText('2.24% APY · 7 days')
  expect(screen.getByRole('button', { name: 'Confirm subscription' })).toBeEnabled()
})

test('a contract that cannot be bought says why', async () => {
  await openScreen({ 'earn/mining': EarnMiningScreen })
  // Leaves 100 of the 5000 USDT in the earn wallet, less than the 149 that the contract costs.
  exchange.tell('credit', { coin: 'USDT', amount: '-4900', wallet: 'earn' })
  await press('Buy Contract: BTC Miner 40 TH/s')
  await press('Pay 149 USDT')
  await screen.findByText('Insufficient balance')
})

test('products that cannot be loaded are no empty list', async () => {
  // Planted before the screen opens, because its first request goes out then. The fault is used up
  // by the time of Retry, which gets the list.
  exchange.tell('fault', { path: '/uc/v2024/lock-mining/page-query', code: 500, message: 'Busy' })
  await openScreen({ 'earn/index': EarnStakingScreen })
  await screen.findByText('Could not load. Please try again.')
  await press('Retry')
  await screen.findByText('USDT Flexible')
})

test('two stakes are redeemed side by side, each once', async () => {
  await openScreen({ 'earn/investments': EarnInvestmentsScreen })
  // The pattern also matches "Redeeming…", so a button still counts while its request is under
  // way, and index 3 means the same stake in the second round.
  const redeem = async (index: number) =>
    fireEvent.press((await screen.findAllByRole('button', { name: /^Redeem/ })).at(index)!)
  await screen.findByText('Ends in 40d')
  // Holds both requests back until `let-go`, so that the two are certain to overlap.
  exchange.tell('fault', { path: '/uc/v2024/lock-mining-order/redeem', held: true, times: 2 })
  for (const [index, question] of [
    [1, /^Redeeming a locked stake early/],
    [3, 'Redeem 1,500 USDT?'],
  ] as const) {
    await redeem(index)
    await screen.findByText(question)
    // The last "Redeem" button is the question's own.
    await redeem(-1)
    await waitFor(() => expect(screen.queryByText(question)).toBeNull())
  }
  // Both buttons are busy at the same time: the first redemption neither blocks the second nor
  // loses its own state to it.
  await waitFor(() => expect(screen.getAllByRole('button', { name: /^Redeeming…/ })).toHaveLength(2))
  await act(() => exchange.tell('let-go') as void)
  await screen.findAllByText('Your stake has been redeemed.')
  await waitFor(() => expect(screen.queryByText('Ends in 40d')).toBeNull())
  expect(sent('redeem')).toHaveLength(2)
})

test('the history reads on until a filter finds something, and is shared as a text', async () => {
  // Stands in for the system's share sheet and keeps the text that it was given.
  const share = jest
    .spyOn(Share, 'share')
    .mockResolvedValue({ action: 'sharedAction', activityType: undefined })
  await openScreen({ 'earn/history': EarnHistoryScreen })
  await fireEvent.press((await screen.findAllByRole('tab', { name: 'Mining' }))[0]!)
  await press('Cancelled', 'radio')
  await press('30D', 'radio')
  // The last 30 days hold no cancelled order, so this text has to appear before the wider period
  // brings one up.
  await screen.findByText('No past mining orders yet')
  await press('All time', 'radio')
  await screen.findAllByText('ETH')
  await press('Export')
  // The count in brackets is a single digit, and two spaces part the fields of a line, as in "ETH
  // 0.25  Cancelled  0d  +".
  expect(share.mock.calls[0]![0]).toMatchObject({
    message: expect.stringMatching(/^Norvanta Earn history \(\d\)\n\n.*ETH 0\.25 {2}Cancelled {2}0d {2}\+/),
  })
})

test('a dual subscription without an answer is pressed again, and counts once', async () => {
  await openScreen({ dual: DualScreen })
  await press('Subscribe: BTC Buy Low 7D')
  // More than the spot wallet holds, which is 12230.55 by the figures at the end of this test.
  await fill('Amount', '20000')
  await press(/^I have read/, 'checkbox')
  await press('Confirm subscription')
  await screen.findByText('Enter a valid amount')

  // More than half the balance: what is left wouldn't be enough for a second one.
  await fill('Amount', '7000')
  exchange.tell('fault', { path: '/uc/dual/subscribe', lose: 'answer' })
  // With the list of orders failing as well, it can't tell whether the subscription exists, and
  // the outcome stays open.
  exchange.tell('fault', { path: '/uc/dual/my-orders', code: 500, message: 'Busy' })
  await press('Confirm subscription')
  await screen.findByText(/may have gone through/)
  await press('Confirm subscription')
  await screen.findByText('Subscribed successfully')
  // Two requests went out with one `reqId` between them. That shared id is what lets the exchange
  // see the second as a repeat; a new id for each press would make it another subscription.
  const ids = sent('/uc/dual/subscribe').map(({ body }) => new URLSearchParams(body).get('reqId'))
  expect([ids.length, new Set(ids).size]).toEqual([2, 1])
  // 12230.55 - 7000 = 5230.55: the amount was taken once.
  expect(held('USDT', 'spot')).toBe('5230.55')
})

test('a price that could not be refreshed for a while shows as unavailable', async () => {
  await openScreen({ dual: DualScreen })
  await screen.findByRole('button', { name: 'Subscribe: BTC Buy Low 7D' })
  // Some products may have no price from the start, so the test looks for an increase and not for
  // the mere presence of the word.
  const missing = screen.queryAllByText('Unavailable').length
  exchange.tell('fault', { path: '/uc/dual/list', code: 500, times: 99 })
  // The real function is kept first: calling `Date.now` inside its own mock would never end. Time
  // still runs, only a minute ahead.
  const clock = Date.now
  jest.spyOn(Date, 'now').mockImplementation(() => clock() + 60_000)
  await waitFor(() => expect(screen.getAllByText('Unavailable').length).toBeGreaterThan(missing))
})
