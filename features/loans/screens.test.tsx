/*
 * Drives the loan screens as a user would, against a simulated exchange whose prices, faults and
 * answers each test sets. A fault has to be told before the press or read that it should hit; a
 * held answer waits until 'let-go'. Results are checked on the screen and, where it matters that
 * something was sent once, through `sentTo`.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native'
import { queryClient } from '#/core/api/queryClient'
import { exchange, fill, findToast, openScreen, press, sentTo, takeTime } from '#/core/testing/openScreen'
import { LoansBorrowScreen } from './borrow/LoansBorrowScreen'
import { LoanHistoryScreen } from './history/LoanHistoryScreen'
import { loanOrdersQuery } from './loanQueries'
import { MyLoansScreen } from './my-loans/MyLoansScreen'

test('a late quote for another coin never enters the form', async () => {
  await openScreen({ 'loans/index': LoansBorrowScreen })
  // Holds back the BTC quote so that it arrives when the form is already about DOGE.
  exchange.tell('fault', { path: '/uc/loan/collateral/calculate', held: true })
  await press('Borrow against BTC')
  await fill('Collateral (BTC)', '1')
  await waitFor(() => expect(sentTo('/uc/loan/collateral/calculate')).toHaveLength(1))
  await press('Borrow against DOGE')
  await fill('Collateral (DOGE)', '1')
  await screen.findByText('$0.04')
  exchange.tell('let-go')
  // Gives the late BTC answer time to come in and be drawn. Checked at once, the DOGE figure would
  // still stand even if the late quote were about to replace it.
  await act(() => new Promise((wake) => setTimeout(wake, 600)))
  expect(screen.getByText('$0.04')).toBeVisible()
  // 0.06 is above DOGE's 0.04 but far below what 1 BTC would allow, so the refusal shows that the
  // check uses the DOGE quote too, not just the text.
  await fill('Borrow (USDT)', '0.06')
  await press('Borrow')
  await screen.findByText('Maximum borrowable is 0.04 USDT')
})

test('collateral that is too small for a loan shows no price, also while that is read again', async () => {
  await openScreen({ 'loans/index': LoansBorrowScreen })
  await press('Borrow against DOGE')
  await fill('Collateral (DOGE)', '0.001')
  await screen.findByText('Max borrowable')
  await waitFor(() => expect(screen.queryByText('Max borrowable')).toBeNull())
  exchange.tell('fault', { path: '/uc/loan/collateral/calculate', held: true })
  // `void` keeps act from waiting for the refetch, which cannot end while its answer is held. The
  // next line needs exactly this state: a read under way.
  await act(async () => void queryClient.refetchQueries({ queryKey: ['loans', 'quote'] }))
  expect(screen.queryByText('Max borrowable')).toBeNull()
  exchange.tell('let-go')
})

test('a loan whose answer is lost is not made twice, and shows', async () => {
  await openScreen({ 'loans/index': LoansBorrowScreen, 'loans/my-loans': MyLoansScreen })
  await press('Borrow against ETH')
  await fill('Collateral (ETH)', '1')
  await fill('Borrow (USDT)', '500')
  // The loan is made but the app gets no answer, so it can't tell success from failure.
  exchange.tell('fault', { path: '/uc/loan/collateral/create', lose: 'answer' })
  await press('Borrow')
  await screen.findByText(/^Borrow 500 USDT against 1 ETH for 30 days\?/)
  await press('Borrow')
  await screen.findByText(/may have gone through/)
  await screen.findByText('3')
  expect(sentTo('/uc/loan/collateral/create')).toHaveLength(1)

  // By now less could be borrowed, but this loan may have been made.
  exchange.prices.set('ETH', 500)
  // At a price of 500 the limit for 1 ETH falls to 325, below the 500 typed. The next press must
  // still lead to the question and not to a refusal over the limit, because it repeats a loan that
  // may exist.
  await act(() => queryClient.invalidateQueries())
  await screen.findByText('$325.00')
  await press('Borrow')
  await screen.findByText(/^Borrow 500 USDT against 1 ETH for 30 days\?/)
})

test('after a loan was refused, "Max" fills in what can be borrowed by now', async () => {
  exchange.prices.set('ETH', 2000)
  await openScreen({ 'loans/index': LoansBorrowScreen })
  await press('Borrow against ETH')
  await fill('Collateral (ETH)', '1')
  // The limit is 65% of the price: 1300 at 2000 and 650 at 1000. In the first round the price
  // halves after Max has filled in 1300, so the exchange refuses; in the second it is 1000 from
  // the start, and the same presses succeed.
  for (const [most, outcome] of [
    ['$1300.00', 'The loan is too large for this collateral'],
    ['$650.00', 'Loan created'],
  ] as const) {
    await screen.findByText(most)
    await takeTime()
    // More than one button is called Max; the second belongs to the amount to borrow.
    await fireEvent.press(screen.getAllByRole('button', { name: 'Max' })[1]!)
    exchange.prices.set('ETH', 1000)
    await press('Borrow')
    await screen.findByText(/^Borrow .* against 1 ETH for 30 days\?/)
    await press('Borrow')
    await screen.findByText(outcome)
  }
})

test('a failed read of the loans says so, and stops nobody who is paying one back', async () => {
  // Without `times` the fault hits one read, so the press on Retry succeeds.
  exchange.tell('fault', { path: '/uc/loan/collateral/orders', code: 500, message: 'Busy' })
  await openScreen({ 'loans/my-loans': MyLoansScreen })
  await screen.findByText(/^Could not load your loans/)
  await press('Retry')
  await screen.findByText('Loan #CL70332')

  await press('Repay #CL70332')
  // Rounded as usual, it would say that 2,604.86 are enough.
  await screen.findByText('Outstanding debt: 2,604.87 USDT')
  // Zero is no positive amount: `confirmSheet` shows an alert and never gets to the question.
  await fill('Amount', '0')
  await press('Repay')
  await screen.findByText('Enter a valid amount')
  await press('OK')

  // On a dead line the debt gets too old to be shown. A user who has begun to pay it back can go on.
  exchange.tell('fault', { path: '/uc/loan/collateral/orders', code: 500, message: 'Busy', times: 99 })
  // Resetting drops the data that was read, and the new read fails. The list is then undefined and
  // the sheet lives on with the loan it was opened with.
  await act(() => queryClient.resetQueries({ queryKey: loanOrdersQuery.queryKey }))
  await fill('Amount', '5')
  await press('Repay')
  await screen.findByText(/^Repay 5 USDT/)
  await press('Cancel')
  exchange.faults.clear()

  // The loan's collateral is sold while somebody types: there is nothing left to pay back.
  exchange.prices.set('BTC', exchange.prices.of('BTC') * 0.9)
  exchange.tick()
  await act(() => queryClient.invalidateQueries())
  // This time the read succeeds without the loan in it, so the sheet finds nothing to show and
  // hides.
  await waitFor(() => expect(screen.queryByText('Repay loan #CL70332')).toBeNull())
  expect(screen.queryByText('Loan #CL70332')).toBeNull()
})

test('a change whose answer was lost is named with its coin', async () => {
  await openScreen({ 'loans/my-loans': MyLoansScreen })
  // A repayment is in USDT and an addition in the loan's collateral coin, here BTC; the title of
  // the failure has to follow the mode.
  for (const [opener, send, path, title] of [
    ['Repay #CL70332', 'Repay', 'repay', /^Repay.* 7 USDT \(#CL70332\)$/],
    ['Add collateral #CL70332', 'Add collateral', 'add-collateral', /^Add collateral.* 7 BTC \(#CL70332\)$/],
  ] as const) {
    await press(opener)
    await fill('Amount', '7')
    exchange.tell('fault', { path: `/uc/loan/collateral/${path}`, lose: 'request' })
    await press(send)
    await press('Confirm')
    await screen.findByText(title)
    await press('OK')
    // The sheet is still open below the alert, and has to go before the next card button is
    // pressed.
    await press('Close')
  }
})

test('while a loan is being paid back, the next change can be typed', async () => {
  await openScreen({ 'loans/my-loans': MyLoansScreen })
  exchange.tell('fault', { path: '/uc/loan/collateral/repay', held: true })
  await press('Repay #CL70332')
  await fill('Amount', '1000')
  await press('Repay')
  await press('Confirm')
  await waitFor(() => expect(sentTo('/uc/loan/collateral/repay')).toHaveLength(1))
  // The repayment is still on its way. Its success clears the form it came from, and must leave
  // alone what is typed for the other change by then.
  await press('Close')
  await press('Add collateral #CL70332')
  await fill('Amount', '0.05')
  exchange.tell('let-go')
  await findToast('1000 USDT repaid on loan #CL70332.')
  expect(screen.getByLabelText('Amount')).toHaveProp('value', '0.05')
})

test('a list that comes without an envelope is a list all the same', async () => {
  // A bare array, without an object around it that holds a code and the data.
  const body = JSON.stringify([{ id: 9, coinName: 'PEP' }])
  exchange.tell('fault', { path: '/uc/loan/collateral/configs', status: 200, body })
  await openScreen({ 'loans/index': LoansBorrowScreen })
  await screen.findByText('Borrow against PEP')
})

test('the history shows past loans, and how a payment was split', async () => {
  await openScreen({ 'loans/history': LoanHistoryScreen })
  await press(/^ETH Loan #70330/)
  await screen.findByText('Principal paid')
  await screen.findByText('Fully repaid')
})
