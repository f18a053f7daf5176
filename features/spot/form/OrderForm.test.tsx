/*
 * Drives the order form, together with its real useOrderForm state, against a simulated exchange,
 * and checks both what the screen shows and what reaches '/tx/spot/add'. The exchange is steered
 * through exchange.tell: faults, held answers and price moves have to be set before the press or
 * refetch that should meet them. The expected money figures start from a free balance of 12,230.55
 * USDT and a fee of 0.1% on top of a purchase. Queries are refetched by hand where a test needs
 * new figures at a known moment.
 */
import { focusManager } from '@tanstack/react-query'
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native'
import Big from 'big.js'
import { queryClient } from '#/core/api/queryClient'
import { useSession } from '#/core/session/session'
import { exchange, findToast, openScreen, press, pressHastily, sentTo } from '#/core/testing/openScreen'
import { latestPrice } from '#/market-data/spotPrices'
import { OrderForm } from './OrderForm'
import { useOrderForm } from './useOrderForm'

/**
 * The form's state comes from a hook outside OrderForm, so a small parent has to call it with the
 * same symbol.
 */
function Form({ symbol }: { symbol: string }) {
  return <OrderForm symbol={symbol} form={useOrderForm(symbol)} />
}
/**
 * Puts 1 × 1000 USDT plus the 0.1% fee aside without touching the form: 12,230.55 - 1,001 =
 * 11,229.55 USDT stay free.
 */
const placeElsewhere = () =>
  exchange.spot.place({
    person: exchange.demo,
    pair: 'ETH/USDT',
    side: 'buy',
    type: 'limit',
    timeInForce: 'GTC',
    amount: new Big(1),
    price: new Big(1000),
  })
/**
 * Looks the field up anew at each call, so the props read are those of the latest render.
 */
const field = (name: string) => screen.getByLabelText(name)

test('every pair begins with its own price, and with none while that is unknown', async () => {
  const { show } = await openScreen(<Form symbol="BTC/USDT" />)
  await waitFor(() => expect(Number(field('Price').props.value)).toBeGreaterThan(10_000))
  await show(<Form symbol="NEW/USDT" />)
  expect(field('Price').props.value).toBe('')
  await show(<Form symbol="BTC/USDT" />)
  // No waiting here: the price of BTC/USDT is already known from the first visit, so the field has
  // to hold it as soon as the pair is shown again.
  expect(Number(field('Price').props.value)).toBeGreaterThan(10_000)
})

test('who comes back finds the price of now, unless an amount stands beside the old one', async () => {
  await openScreen(<Form symbol="BTC/USDT" />)
  await waitFor(() => expect(field('Price').props.value).not.toBe(''))
  // The real clock function is taken out first, since the replacement below calls it and would
  // otherwise call itself.
  const { now } = Date
  let asleep = 0
  Date.now = () => now() + asleep
  // The phone has slept: no timer has run, and new prices come only after the first look at the screen.
  const comeBackAt = async (price: number) => {
    await act(() => focusManager.setFocused(false))
    // The price moves while the app is out of focus, so the form still holds the old one when
    // focus returns.
    exchange.tell('move-price', { coin: 'BTC', price })
    asleep += 5 * 60_000
    await act(() => focusManager.setFocused(true))
    // With -4 digits toBeCloseTo allows a difference below 10,000 / 2 = 5,000, which is why the
    // bounds further down are 85,000 for a price of 90,000 and 55,000 for one of 50,000.
    await waitFor(() => expect(latestPrice('BTC/USDT')).toBeCloseTo(price, -4))
  }
  await comeBackAt(90_000)
  await waitFor(() => expect(Number(field('Price').props.value)).toBeGreaterThan(85_000))
  await fireEvent.changeText(field('Amount'), '0.1')
  await comeBackAt(50_000)
  // The market is near 50,000 by now, but the amount of 0.1 was typed beside the older price, so
  // that price has to stay.
  expect(Number(field('Price').props.value)).toBeGreaterThan(85_000)
  await fireEvent.changeText(field('Amount'), '')
  // With the amount empty again, going to Market and back to Limit has to bring the present price
  // into the field.
  for (const type of ['Market', 'Limit']) {
    await press(/^Order type/)
    await press(type, 'radio')
  }
  expect(Number(field('Price').props.value)).toBeLessThan(55_000)
})

test('what was typed is gone with its session', async () => {
  await openScreen(<Form symbol="BTC/USDT" />)
  await fireEvent.changeText(field('Amount'), '2')
  await act(async () => useSession.getState().expire())
  expect(field('Amount').props.value).toBe('')
})

test('an order that is answered late is told in a toast, and leaves what is typed for another pair', async () => {
  const { show } = await openScreen(<Form symbol="BTC/USDT" />)
  await waitFor(() => expect(field('Price').props.value).not.toBe(''))
  await fireEvent.changeText(field('Price'), '41000')
  await fireEvent.changeText(field('Amount'), '0.050')
  // Holds the answer back until 'let-go', which gives the test time to change the pair while the
  // order is still under way.
  exchange.tell('fault', { path: '/tx/spot/add', held: true })
  await press('Buy BTC')
  await show(<Form symbol="ETH/USDT" />)
  await fireEvent.changeText(field('Amount'), '2')
  exchange.tell('let-go')
  await findToast('Buy 0.05 BTC/USDT: Order placed')
  expect(field('Amount').props.value).toBe('2')
  // The typed text is sent as it stands, '0.050' with its last zero, while the toast names the
  // amount as 0.05.
  expect(sentTo('/tx/spot/add')).toEqual([
    { symbol: 'BTC/USDT', direction: '0', type: '1', timeInForce: 'GTC', amount: '0.050', price: '41000' },
  ])
})

test('the exchange says why it refuses, and everything typed stays', async () => {
  await openScreen(<Form symbol="BTC/USDT" />)
  await waitFor(() => expect(field('Price').props.value).not.toBe(''))
  await fireEvent.changeText(field('Amount'), '900')
  await press('Buy BTC')
  await screen.findByText('Insufficient balance')
  expect(field('Amount').props.value).toBe('900')
  // The refusal concerned a purchase, so changing the side has to take its message away.
  await press('Sell', 'radio')
  expect(screen.queryByText('Insufficient balance')).toBeNull()
})

test('what an order puts aside is gone from the balance at once, also when its answer was lost', async () => {
  await openScreen(<Form symbol="BTC/USDT" />)
  await screen.findByText('12,230.55 USDT')
  await fireEvent.changeText(field('Price'), '41000')
  await fireEvent.changeText(field('Amount'), '0.05')
  await press('Buy BTC')
  await screen.findByText('Order placed')
  // 0.05 × 41,000 = 2,050, and with the 0.1% fee 2,052.05 are put aside: 12,230.55 - 2,052.05 =
  // 10,178.50.
  await screen.findByText('10,178.5 USDT')
  // A second press by mistake buys nothing.
  expect(field('Amount').props.value).toBe('')

  await fireEvent.changeText(field('Amount'), '0.05')
  // The exchange takes this order and only its answer is lost. The balance therefore falls by
  // another 2,052.05, to 8,126.45, and the amount stays in the field because the outcome is
  // unknown.
  exchange.tell('fault', { path: '/tx/spot/add', lose: 'answer' })
  await press('Buy BTC')
  await screen.findByText(/may have gone through/)
  await screen.findByText('8,126.45 USDT')
  expect(field('Amount').props.value).toBe('0.05')

  // A second tap of the same gesture sends nothing.
  await pressHastily('Buy BTC')
  // Two requests are the first order and the one whose answer was lost; the hasty press has added
  // none.
  expect(sentTo('/tx/spot/add')).toHaveLength(2)
  await waitFor(() => expect(screen.getByRole('button', { name: 'Buy BTC' })).not.toBeBusy())

  // A gateway's own error page says nothing about the order either.
  exchange.tell('fault', { path: '/tx/spot/add', status: 504, body: '{"error":"Gateway Timeout"}' })
  await press('Buy BTC')
  // After an order of unknown outcome another press asks first, and the order is sent only once
  // that question is answered.
  await press('Continue')
  await screen.findByText(/^Request failed\. This may have gone through/)
})

test('a balance that cannot be read is not shown as none', async () => {
  exchange.tell('fault', { path: '/tx/spot/balance', code: 500, message: 'Busy', times: 2 })
  await openScreen(<Form symbol="BTC/USDT" />)
  // The request has to be seen before the wait for idle queries: isFetching is also 0 before the
  // first read has begun.
  await waitFor(() =>
    expect(exchange.requests.some(({ url }) => url.includes('/tx/spot/balance'))).toBe(true),
  )
  await waitFor(() => expect(queryClient.isFetching()).toBe(0))
  expect(screen.queryByText('0 USDT')).toBeNull()
  // The fault was set for two reads, so this one gets the true balance.
  await act(() => queryClient.refetchQueries())
  await screen.findByText('12,230.55 USDT')
})

test('all the money fits into one order together with its fee', async () => {
  await openScreen(<Form symbol="BTC/USDT" />)
  const money = await screen.findByText('12,230.55 USDT')
  // A busy phone renders nothing between the two events.
  await act(async () => {
    // Both events fall into one act, so the press has to size by the price just typed, although no
    // render has shown it yet.
    await fireEvent.changeText(field('Price'), '41000')
    await fireEvent.press(money)
  })
  // 12,230.55 / (41,000 × 1.001) = 0.29800809, cut to six decimals. One step more, 0.298009, would
  // cost 12,230.59 with its fee and be refused.
  expect(field('Amount').props.value).toBe('0.298008')
  await press('Buy BTC')
  await screen.findByText('Order placed')
})

test('after a change of the free balance the amount stays, and is no longer shown as all of it', async () => {
  const { id } = placeElsewhere()
  await openScreen(<Form symbol="BTC/USDT" />)
  await fireEvent.press(await screen.findByText('11,229.55 USDT'))
  const { value } = field('Amount').props
  // A function, because the slider's value is compared before and after the balance changes.
  const slider = () => screen.getByRole('slider').props['aria-valuenow']
  expect(slider()).toBe(100)
  exchange.spot.end(
    exchange.spot.orders.find((order) => order.id === id)!,
    'cancelled',
  )
  await act(() => queryClient.refetchQueries())
  await screen.findByText('12,230.55 USDT')
  // The amount was all of 11,229.55 but is a smaller share of 12,230.55, so it is kept and the
  // slider falls back to 0.
  expect([field('Amount').props.value, slider()]).toEqual([value, 0])
})

test('all the money still buys at market price when that has risen since', async () => {
  await openScreen(<Form symbol="BTC/USDT" />)
  await fireEvent.press(screen.getByText('Limit'))
  await fireEvent.press(screen.getByText('Market'))
  // Both the price and the balance are there.
  await waitFor(() => expect(screen.getAllByText(/^[\d,.]+ USDT$/)).toHaveLength(2))
  // Sizes the order at the price of this moment; the rise that follows would make that amount cost
  // more than the balance.
  await fireEvent.press(screen.getByText('12,230.55 USDT'))
  const risen = [{ symbol: 'BTC/USDT', close: 99_000 }]
  exchange.tell('fault', { path: '/market/data/quotations/home', code: 0, data: risen })
  await act(() => queryClient.refetchQueries({ queryKey: ['market', 'quotations-home'] }))
  await screen.findByText('99,000.00 USDT')
  await press('Buy BTC')
  // The money is kept and the coins shrink: 12,230.55 / 1.001 = 12,218.33 without the fee, which
  // buys 0.1234 BTC at 99,000.
  await screen.findByText(/^Place market Buy for ~\$12,218\.\d\d\? .*Buy 0\.1234\d* BTC\/USDT$/)
  await press('Confirm')
  await screen.findByText('Order filled')
})

test('a purchase that is paid in bitcoin names its value in dollars, and sends all of it in bitcoin', async () => {
  await openScreen(<Form symbol="ETH/BTC" />)
  await waitFor(() => expect(latestPrice('ETH/BTC')).toBeGreaterThan(0))
  await press(/^Order type/)
  await press('Market', 'radio')
  await fireEvent.changeText(field('Amount'), '0.1')
  await press('Buy ETH')
  const question = await screen.findByText(/^Place market Buy for/)
  const [, dollars = ''] = /~\$([\d.]+)\?/.exec(String(question.props.children)) ?? []
  await press('Confirm')
  await screen.findByText('Order filled')
  const [{ amount }] = sentTo('/tx/spot/add') as [{ amount: string }]
  // The amount sent is in bitcoin, so the bitcoin price turns it into dollars. With -1 digits the
  // two may differ by less than 5, which leaves room for rounding in the question.
  expect(Number(amount) * latestPrice('BTC/USDT')).toBeCloseTo(Number(dollars), -1)
})
