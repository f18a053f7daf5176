/*
 * Drives the margin screen against a simulated exchange, whose accounts, orders and loans the
 * tests change directly to stand for events outside the app. Most of the cases are about money
 * sent twice or to the wrong place: answers that get lost, positions that change elsewhere, forms
 * that are cleared too early. Set-up on the exchange comes before `open`, so that the first read
 * has it; a later change reaches the app with its next read. The `sentTo` checks count what really
 * left the app.
 */
import { act, screen, waitFor, within } from '@testing-library/react-native'
import Big from 'big.js'
import { router } from 'expo-router'
import { queryClient } from '#/core/api/queryClient'
import { exchange, fill, findToast, openScreen, press, pressHastily, sentTo } from '#/core/testing/openScreen'
import { MarginScreen } from './MarginScreen'

/**
 * Waits for the order form's "Notional" row, so that a test doesn't press or type before the form
 * is there.
 */
const open = async () => {
  await openScreen({ margin: MarginScreen })
  await screen.findByText('Notional')
}

/** Two isolated accounts, each with a loan of USDT; the one for BTC/USDT is older. */
function lendIsolated() {
  const { margin, demo } = exchange
  // The order of the pairs makes the BTC/USDT loan the older one, and the different sums, 400 and
  // 100, show later which of the two was repaid.
  for (const symbol of ['BTC/USDT', 'ETH/USDT']) {
    const pair = margin.pairs.find((one) => one.symbol === symbol)!
    const account = margin.accountOf(demo, pair)
    margin.pay(account, 'USDT', new Big(500), 'MARGIN_TRANSFER', 1)
    margin.borrow(account, 'USDT', new Big(symbol === 'BTC/USDT' ? 400 : 100))
  }
}

test('an account that cannot be read is not called healthy, and its lists are not empty', async () => {
  const account = '/uc/margin/trade/account-info'
  // Enough failures to outlast repeated reads, so the account stays unknown for the whole test.
  exchange.tell('fault', { path: account, code: 500, message: 'Busy', times: 100 })
  await open()
  await screen.findAllByText('Check your connection and try again.')
  // What is unknown must not look like a good reading: no "Healthy", no zero amounts, no marker on
  // the risk scale.
  expect(screen.queryByText('Healthy')).toBeNull()
  expect(screen.queryByText('$0.00')).toBeNull()
  expect(screen.queryByTestId('risk-marker')).toBeNull()
  await press(/^Positions/, 'tab')
  // The list of positions adds a message of its own to the one already shown.
  await waitFor(() => expect(screen.getAllByText('Check your connection and try again.')).toHaveLength(2))
  expect(screen.queryByText('No open margin positions')).toBeNull()
})

test('who has a position can close it while no pair can be traded', async () => {
  exchange.tell('fault', { path: '/uc/margin/pairs', code: 500, message: 'Busy', times: 100 })
  await openScreen({ margin: MarginScreen })
  await screen.findByText('Failed to load margin pairs')
  await press(/^Positions/, 'tab')
  await press(/^Close \/ TP · SL BTC/)
  await press('100%')
  await press('Close')
  await findToast('Close order submitted.')
})

test('of a position that waits in an order, the rest can be closed, and the question says how much that is', async () => {
  const { margin, demo } = exchange
  const account = margin.accountOf(demo)
  // The account has 0.01 BTC, and this order ties up 0.006 of it. That leaves 0.004 to close,
  // which is the 40% in the question, and the 0.006 that remain at the end.
  const sale = { side: 'sell', type: 'limit', price: new Big(90_000), amount: new Big('0.006') } as const
  const terms = { leverage: 1, autoBorrow: false, autoRepay: false }
  margin.place({ account, pair: margin.pairs[0]!, ...sale, ...terms })
  await open()
  await press(/^Positions/, 'tab')
  await press(/^Close \/ TP · SL BTC/)
  await press('100%')
  await screen.findByText('Close 40% of your BTC/USDT position at market?')
  await press('Close')
  await findToast('Close order submitted.')
  expect(margin.netOf(account, 'BTC').toFixed()).toBe('0.006')
})

test('an order of 100% is all there is, even after its type, the price, the balance or the mode has changed', async () => {
  await open()
  const amount = () => screen.getByLabelText('Amount').props.value as string
  // A price of 1000 is far below the market, so the same money buys many more coins here than in a
  // market order.
  await fill('Price', '1000')
  await press('100%')
  // The share while open orders still tie up part of the balance; cancelling them has to raise it.
  const beside = Number(amount())
  const { margin } = exchange
  margin.orders.filter(({ status }) => status === 'open').forEach((order) => margin.end(order, 'cancelled'))
  await act(() => queryClient.refetchQueries({ queryKey: ['margin', 'account'] }))
  // The question is opened and cancelled so that the amount is read as it would have been sent,
  // with the new balance in it.
  await press('Buy BTC')
  await press('Cancel')
  const atLimit = Number(amount())
  expect(atLimit).toBeGreaterThan(beside)
  await press('Market', 'tab')
  expect(Number(amount())).toBeGreaterThan(0)
  const atMarket = Number(amount())
  // A factor of ten leaves room for the exact market price while still ruling out an amount kept
  // from the limit price of 1000.
  expect(atMarket).toBeLessThan(atLimit / 10)
  exchange.tell('move-price', { coin: 'BTC', price: 90_000 })
  await act(() => queryClient.refetchQueries({ queryKey: ['market', 'quotations-home'] }))
  await press('Buy BTC')
  await press('Cancel')
  // The price rose and the money did not, so 100% is now fewer coins.
  expect(Number(amount())).toBeLessThan(atMarket)
  await press('Isolated', 'tab')
  // 100% of the cross account says nothing about the isolated one, so the field is emptied.
  expect(amount()).toBe('')
  await fill('Amount', '0.5')
  await press('Limit', 'tab')
  // A number typed by hand is no share of anything, and stays as it is when the order type
  // changes.
  expect(amount()).toBe('0.5')
})

test('below another screen nothing of the account is polled, and what was typed stays', async () => {
  await openScreen({ margin: MarginScreen, orders: () => null })
  await screen.findByText('Notional')
  await fill('Amount', '0.001')
  // Looks at the query cache itself, because polling leaves no trace on the screen. A query is
  // active while a mounted component observes it with reading enabled.
  const account = () => queryClient.getQueryCache().find({ queryKey: ['margin', 'account', 'cross', ''] })
  expect(account()?.isActive()).toBe(true)
  await act(() => router.push('/orders'))
  await waitFor(() => expect(account()?.isActive()).toBe(false))
  await act(() => router.back())
  await waitFor(() => expect(account()?.isActive()).toBe(true))
  expect(screen.getByLabelText('Amount').props.value).toBe('0.001')
})

test('an order empties its own amount, but not the same one typed again for the next order', async () => {
  await open()
  const amount = () => screen.getByLabelText('Amount').props.value as string
  const buy = async () => {
    // The first press opens the question and the second confirms it.
    await press('Buy BTC')
    await press('Buy')
  }
  await fill('Amount', '0.001')
  exchange.tell('fault', { path: '/uc/margin/trade/order', held: true })
  await buy()
  // Emptied and typed again, the text equals the one being sent, yet it is meant for the next
  // order. Comparing the texts alone would clear it.
  await fill('Amount', '')
  await fill('Amount', '0.001')
  exchange.tell('let-go')
  await findToast(/Limit order placed/)
  expect(amount()).toBe('0.001')
  await buy()
  // Nothing was typed after this order went out, so now the field is emptied.
  await waitFor(() => expect(amount()).toBe(''))
})

test('an order in doubt on the cross account stays so when the same is placed on the isolated one', async () => {
  lendIsolated()
  await open()
  const buy = async () => {
    await fill('Amount', '0.001')
    await press('Buy BTC')
    await press('Buy')
  }
  // The order is placed, but the app never hears of it and has to treat it as possibly done.
  exchange.tell('fault', { path: '/uc/margin/trade/order', lose: 'answer' })
  await buy()
  await findToast('This may have gone through: check your records')
  await press('Isolated', 'tab')
  await buy()
  await findToast(/Limit order placed/)
  await press('Cross', 'tab')
  // The same order as the first. The success on the isolated account in between must not have
  // settled the doubt here, so a warning comes up and the count stays at two: one cross, one
  // isolated.
  await buy()
  await screen.findByText(/^This may have gone through/)
  expect(sentTo('/uc/margin/trade/order')).toHaveLength(2)
})

test('a loan empties its own amount, but not the same one typed again for the next loan', async () => {
  await open()
  await press('Borrow / Repay', 'tab')
  const amount = () => screen.getByLabelText('Amount (USDT)').props.value as string
  const borrow = async () => {
    // The form's button and the one that confirms have the same name, hence two equal presses.
    await press('Borrow')
    await press('Borrow')
  }
  await fill('Amount (USDT)', '100')
  exchange.tell('fault', { path: '/uc/margin/borrow', held: true })
  await borrow()
  // The next key begins the next amount.
  expect(screen.getByLabelText('Amount (USDT)')).toHaveProp('selectTextOnFocus', true)
  await fill('Amount (USDT)', '10')
  await fill('Amount (USDT)', '100')
  exchange.tell('let-go')
  await findToast(/^100 USDT borrowed/)
  // The 100 was typed anew while the first loan was on its way, so the first loan's success must
  // leave it.
  expect(amount()).toBe('100')
  await borrow()
  await press('OK')
  expect(amount()).toBe('')
})

test('in isolated mode a repayment goes to the pair that is looked at', async () => {
  lendIsolated()
  await open()
  await press('Isolated', 'tab')
  // Two pairs have a loan now. Going by the older loan, a repayment would hit BTC/USDT, so the
  // test picks ETH/USDT.
  await press('Select Pair: BTC/USDT')
  await press(/^ETH\/USDT/)
  await press('Borrow / Repay', 'tab')
  await press('Repay', 'tab')
  // The 100 borrowed and 0.001 owed on top; MAX has to cover both, or the loan would stay open.
  await screen.findByText('100.001 USDT')
  await press('MAX')
  await press('Repay')
  await screen.findByText(/^Repay 100.001 USDT towards loan #/)
  await press('Repay')
  await screen.findByText('100.001 USDT repaid.')
  const left = exchange.margin.loans.filter(({ status }) => status === 'active')
  // The loan left over is the 400 of BTC/USDT, which shows that the payment went to the ETH/USDT
  // account.
  expect(left.map(({ borrowed }) => borrowed.toFixed())).toEqual(['400'])
})

test('isolated positions are in sight from cross mode, each with the liquidation price of its own account', async () => {
  lendIsolated()
  const { margin, demo } = exchange
  for (const [symbol, amount] of [
    ['BTC/USDT', '0.02'],
    ['ETH/USDT', '0.4'],
  ] as const) {
    const pair = margin.pairs.find((one) => one.symbol === symbol)!
    const account = margin.accountOf(demo, pair)
    // With `autoBorrow` the purchase may take a loan for what the account's own money doesn't
    // cover, which gives the position a liquidation price.
    const terms = { leverage: 3, autoBorrow: true, autoRepay: false }
    margin.place({ account, pair, side: 'buy', type: 'market', amount: new Big(amount), ...terms })
  }
  await open()
  await press(/^Positions/, 'tab')
  await press('Isolated (2) →')
  await waitFor(() => expect(screen.getAllByText('Liq.')).toHaveLength(2))
  // A dash stands where a price is not known yet. Waiting until none is left shows that both
  // accounts were read, not just the one of the selected pair.
  await waitFor(() => expect(screen.queryByText('—')).toBeNull())
})

test('all loans of a coin are repaid at once; of one that cannot be read, its sheet says so', async () => {
  const { margin, demo } = exchange
  margin.borrow(margin.accountOf(demo), 'USDT', new Big(100))
  // With `?loanId` in its path, the second fault hits the read for a single loan and leaves the
  // general list of repayments readable, so there is still a row to press.
  for (const path of ['/uc/margin/loan-history', '/uc/margin/repay-history?loanId'])
    exchange.tell('fault', { path, code: 500, message: 'Busy', times: 100 })
  await open()
  await press('Loans', 'tab')
  await press('Repay All')
  await press('Repay All')
  await screen.findByText('All USDT debt repaid.')
  // One request for the coin, without an amount or a loan's number.
  expect(sentTo('/uc/margin/repay-all')).toEqual([
    { coin: 'USDT', walletType: 'cross', pairSymbol: 'BTCUSDT' },
  ])
  await press('OK')
  await press('Repayments', 'tab')
  await press(`Loan #${margin.loans.at(-1)!.id}`)
  await screen.findByText(/^Could not load this loan/)
})

test('a repayment whose answer was lost stays in doubt when another loan gets the same sum', async () => {
  const { margin, demo } = exchange
  // Equal sums on purpose: the two repayments of 5 then differ in nothing but the loan's number.
  const [first, second] = [100, 100].map((sum) => margin.borrow(margin.accountOf(demo), 'USDT', new Big(sum)))
  await open()
  await press('Loans', 'tab')
  await press(/^Loans USDT/)
  const repay = async ({ id }: { id: number }) => {
    await press(`Repay #${id}`)
    await fill('Amount (USDT)', '5')
    await press('Repay')
  }
  // Limited to POST because the path of the repayment history begins in the same way, and a read
  // could otherwise use up the fault.
  exchange.tell('fault', { path: '/uc/margin/repay', method: 'POST', lose: 'answer' })
  await repay(first!)
  await press('OK')
  await repay(second!)
  await screen.findByText('5 USDT repaid.')
  await press('OK')
  // The first loan again. Its doubt has outlived the success of the second, so this attempt is met
  // with a message naming the loan, and no third request goes out.
  await repay(first!)
  await screen.findByText(`Repay 5 USDT (#${first!.id})`)
  expect(sentTo('/uc/margin/repay')).toHaveLength(2)
})

test('an order whose answer was lost is told as that, and sent once; a sale tried again sells no borrowed coins', async () => {
  await open()
  await press('Sell', 'radio')
  await press('Market', 'tab')
  await fill('Amount', '0.01')
  exchange.tell('fault', { path: '/uc/margin/trade/order', lose: 'answer' })
  await press('Sell BTC')
  await screen.findByText('Sell 0.01 BTC Market @ market (3x cross)')
  await press('Sell')
  await findToast(/^This may have gone through/)
  // A press that follows at once, as from a user who taps again out of impatience, must not even
  // open the question.
  await pressHastily('Sell BTC')
  expect(screen.queryByText('Confirm order')).toBeNull()
  expect(sentTo('/uc/margin/trade/order')).toHaveLength(1)

  await press('Sell BTC')
  await press('Sell')
  // A second attempt at something that may have happened needs this extra consent.
  await press('Continue')
  // The first sale did go through and took the 0.01 BTC there was. The second is refused for lack
  // of coins; with borrowing allowed it would have opened a short.
  await findToast(/^Insufficient BTC/)
})

test('coins from a purchase whose answer was lost are sold, not borrowed ones', async () => {
  await open()
  await press('Market', 'tab')
  await fill('Amount', '0.02')
  exchange.tell('fault', { path: '/uc/margin/trade/order', lose: 'answer' })
  await press('Buy BTC')
  await press('Buy')
  await findToast(/^This may have gone through/)
  await press('Sell', 'radio')
  await press('Sell BTC')
  await press('Sell')
  // The account had 0.01 BTC before the purchase and has 0.03 after it. Going by the old balance,
  // a sale of 0.02 would seem to need a loan; `autoBorrow: 'false'` shows that the app counts the
  // coins whose purchase it got no answer for.
  await waitFor(() =>
    expect(sentTo('/uc/margin/trade/order')).toMatchObject([{ autoBorrow: 'true' }, { autoBorrow: 'false' }]),
  )
})

/** Opens the sheet of a short of 0.1 ETH. */
async function openShort() {
  const { margin, demo } = exchange
  const account = margin.accountOf(demo)
  const pair = margin.pairs.find(({ symbol }) => symbol === 'ETH/USDT')!
  // The coins are borrowed first and then sold, which leaves a debt of 0.1 ETH without the coins:
  // the short.
  margin.borrow(account, 'ETH', new Big('0.1'))
  const terms = { leverage: 1, autoBorrow: false, autoRepay: false }
  margin.place({ account, pair, side: 'sell', type: 'market', amount: new Big('0.1'), ...terms })
  await open()
  await press(/^Positions/, 'tab')
  await press(/^Close \/ TP · SL ETH/)
  // `autoRepay` has to come after the spread, which would set it back to false. The coins bought
  // then pay off the borrowed ones.
  const buy = { side: 'buy', type: 'market', ...terms, autoRepay: true } as const
  return {
    buyElsewhere: (amount: string) => margin.place({ account, pair, ...buy, amount: new Big(amount) }),
  }
}

test.each([
  ['closed', '0.1'],
  ['turned into a long', '0.15'],
])('a short that was %s elsewhere is not closed again: that would buy coins', async (_how, amount) => {
  const { buyElsewhere } = await openShort()
  // Happens on the exchange while the sheet still shows the short. Buying 0.1 brings it to zero,
  // and 0.15 leaves a long of 0.05; in both cases another purchase would add coins instead of
  // closing anything.
  buyElsewhere(amount)
  await press('100%')
  await press('Close')
  await findToast('Nothing to close')
  // The app has to find out before it sends, so not a single order may show up here.
  expect(sentTo('/uc/margin/trade/order')).toEqual([])
})

test('a short that was closed by an order whose answer got lost is not closed again', async () => {
  await openShort()
  // The closing order is carried out and its answer dropped, so the app learns of the closed
  // position from its next read of the account.
  exchange.tell('fault', { path: '/uc/margin/trade/order', lose: 'answer' })
  await press('100%')
  await press('Close')
  await findToast(/^This may have gone through/)
  // The sheet closes together with the position.
  await waitFor(() => expect(screen.queryByLabelText('Take-profit price')).toBeNull())
  expect(sentTo('/uc/margin/trade/order')).toHaveLength(1)
})

test('a level that is emptied comes back, because it still stands', async () => {
  const { margin, demo } = exchange
  // Set on the exchange directly, as a level that stood before the screen was opened.
  margin.holding(margin.accountOf(demo), 'BTC').stopLoss = new Big(50_000)
  await open()
  await press(/^Positions/, 'tab')
  await press(/^Close \/ TP · SL BTC/)
  await fill('Take-profit price', '90,000')
  await fill('Stop-loss price', '')
  // The first press sends nothing, although a take-profit was typed: emptying the stop-loss
  // doesn't remove it, so the user is shown the standing 50000 before anything goes out.
  await press('Set TP / SL')
  await findToast('Enter a take-profit or stop-loss price')
  expect(screen.getByLabelText('Stop-loss price').props.value).toBe('50000')
  expect(sentTo('/uc/margin/trade/sl-tp')).toEqual([])
  await press('Set TP / SL')
  await findToast('Take-profit / stop-loss updated.')
  // The restored stop-loss equals the standing one and is left out. The price goes out without the
  // comma it was typed with.
  expect(sentTo('/uc/margin/trade/sl-tp')).toEqual([
    { coin: 'BTC', walletType: 'cross', takeProfit: '90000' },
  ])
})

test('a list that was read once stays when it cannot be read again', async () => {
  await open()
  await screen.findByText('ETHUSDT')
  exchange.tell('fault', { path: '/uc/margin', code: 500, message: 'Busy', times: 100 })
  await act(() => queryClient.refetchQueries({ queryKey: ['margin', 'open-orders'] }))
  // Waits until the failed read and its retries are over. Before that the list might still be
  // there just because the outcome was open.
  await waitFor(() => expect(queryClient.isFetching()).toBe(0))
  expect(within(screen.root!).getByText('ETHUSDT')).toBeTruthy()
})
