/*
 * Runs the whole options screen against a pretend exchange and checks what becomes of an order and
 * its typed stake when something goes wrong on the way. Each test opens the screen, arranges a
 * fault, presses a direction and confirms. Faults for the submit path are set just before the
 * press, so that opening the screen isn't touched by them.
 */
import { screen, waitFor } from '@testing-library/react-native'
import { exchange, fill, findToast, openScreen, press, sentTo, takeTime } from '#/core/testing/openScreen'
import { OptionsScreen } from './OptionsScreen'

const SUBMIT = '/tx/v2/options/submit'

/** Nothing can be staked before the durations are there. */
async function openOptions() {
  await openScreen({ options: OptionsScreen })
  await screen.findByRole('radio', { name: /^30s/ })
}

test('an order whose answer got lost is found among those that run', async () => {
  await openOptions()
  await screen.findByText('Orders (8)')
  await fill('Trade amount', '25')
  // The exchange takes the order and only its reply is dropped, so the order can be recognised
  // solely in the list of running ones.
  exchange.tell('fault', { path: SUBMIT, lose: 'answer' })
  await press('Up')
  await press('Confirm')
  await screen.findByText('Up order placed')
  expect(screen.getByLabelText('Trade amount')).toHaveProp('value', '')
  const stake = { coinUnit: 'USDT', category: '0', type: '1', seconds: '30', amount: '25' }
  // The list has exactly one entry, which also proves that the lost answer did not lead to a
  // second submit.
  expect(sentTo(SUBMIT)).toEqual([{ ...stake, currencyName: 'BTC', code: 'BTC', lang: 'en' }])
})

test('an equal order that ran before is not taken for the lost one', async () => {
  await openOptions()
  await screen.findByText('Orders (8)')
  await fill('Trade amount', '25')
  await press('Down')
  await press('Confirm')
  // Waiting for 8 to become 9 makes sure the first order is already listed before an equal one is
  // sent.
  await screen.findByText('Orders (9)')
  await takeTime()
  await fill('Trade amount', '25')
  // This time the request never arrives. The only order that matches is the earlier one, and it
  // must not count as success.
  exchange.tell('fault', { path: SUBMIT, lose: 'request' })
  await press('Down')
  await press('Confirm')
  await screen.findByText(/may have gone through/)
  await waitFor(() => expect(screen.getByRole('button', { name: 'Down' })).toBeEnabled())
  expect(screen.getByText(/may have gone through/)).toBeOnTheScreen()
  expect(screen.getByLabelText('Trade amount')).toHaveProp('value', '25')
})

test('a stake typed while another is sent stays, also if both are the same', async () => {
  await openOptions()
  await fill('Trade amount', '10')
  exchange.tell('fault', { path: SUBMIT, held: true })
  await press('Up')
  await press('Confirm')
  await waitFor(() => expect(sentTo(SUBMIT)).toHaveLength(1))
  // Going by way of 1 leaves the field at 10 again, equal to the stake under way. Comparing the
  // two values alone would clear it by mistake.
  await fill('Trade amount', '1')
  await fill('Trade amount', '10')
  exchange.tell('let-go')
  await findToast(/Up order placed/)
  expect(screen.getByLabelText('Trade amount')).toHaveProp('value', '10')
})

test('a balance that can’t be read keeps nobody back: the exchange looks for itself', async () => {
  // This must come before the screen opens, since the balance is read then. The many repeats also
  // cover later reads.
  exchange.tell('fault', { path: '/tx/options/wallet', code: 500, message: 'Busy', times: 100 })
  await openOptions()
  await screen.findByText('-- USDT')
  await fill('Trade amount', '500')
  await press('Up')
  await press('Confirm')
  await screen.findByText('Insufficient balance')
})
