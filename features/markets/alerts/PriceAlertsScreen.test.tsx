/*
 * Drives the alerts screen against a simulated exchange, from the first read to a create whose
 * answer is lost. The test is one long story: later stages rely on the alerts and form contents
 * left by earlier ones, so the steps can't be reordered. A refusal is set just before the request
 * it should hit and is used up by it, which is why a repeated press succeeds.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native'
import * as Notifications from 'expo-notifications'
import { queryClient } from '#/core/api/queryClient'
import { exchange, findToast, openScreen, press } from '#/core/testing/openScreen'
import { PriceAlertsScreen } from './PriceAlertsScreen'

jest.mock('expo-device', () => ({ isDevice: true }))

test('an alert is not lost to a refusal, neither while it is made nor on the list', async () => {
  const askPermission = jest.spyOn(Notifications, 'requestPermissionsAsync')
  const refuse = (path: string) => exchange.tell('fault', { path, code: 500, message: 'Too many alerts' })

  refuse('/uc/price-alert/enabled')
  await openScreen({ 'price-alerts': PriceAlertsScreen })
  // A failed read offers "Retry": only the exchange's answer may say "coming soon".
  await press('Retry')

  await press('Symbol: Select trading pair')
  await fireEvent.changeText(await screen.findByLabelText('Search pairs'), 'eth/usdt')
  await fireEvent.press(await screen.findByText('ETH/USDT'))
  await fireEvent.changeText(screen.getByLabelText('Target price'), '99999')
  refuse('/uc/price-alert/create')
  await press('Create alert')
  await findToast('Too many alerts')
  await press('Create alert')
  await findToast('Alert set.')
  // Refused at sign-in, notifications are offered once more.
  await waitFor(() => expect(askPermission).toHaveBeenCalledTimes(2))
  expect(exchange.requests.findLast(({ method }) => method === 'POST')!.body).toBe(
    'symbol=ETHUSDT&market=SPOT&source=MOBILE&conditionType=ABOVE&targetPrice=99999',
  )
  expect(screen.getByLabelText('Target price')).toHaveProp('value', '')

  await fireEvent.press(await screen.findByRole('tab', { name: 'Your alerts (1)' }))
  await screen.findByText('Armed (1)')
  // A failed refetch must leave the rows of the last good read on the screen.
  refuse('/uc/price-alert/list')
  await act(() => queryClient.refetchQueries({ queryKey: ['markets', 'price-alert-list'] }))
  expect(screen.getByText('Armed (1)')).toBeTruthy()
  // The first press meets the refusal and the row has to survive it, or the second would find
  // nothing to press.
  refuse('/uc/price-alert/delete')
  await press('Delete: ETHUSDT')
  await press('Delete: ETHUSDT')
  await waitFor(() => expect(screen.getByText('No alerts yet')).toBeTruthy())

  // An id with a slash and a question mark would change the path and start a query if it were sent
  // unescaped.
  const strange = [{ id: '7/8?all', symbol: 'XRPUSDT' }]
  exchange.tell('fault', { path: '/uc/price-alert/list', code: 0, data: strange })
  await act(() => queryClient.refetchQueries({ queryKey: ['markets', 'price-alert-list'] }))
  await press('Delete: XRPUSDT')
  expect(exchange.requests.findLast(({ method }) => method === 'DELETE')!.url).toBe(
    '/uc/price-alert/delete/7%2F8%3Fall',
  )

  // The next price is typed while the exchange is still creating this alert.
  await fireEvent.press(screen.getByRole('tab', { name: 'New alert' }))
  await press('Symbol: Select trading pair')
  await fireEvent.press(await screen.findByText('ETH/USDT'))
  await fireEvent.changeText(screen.getByLabelText('Target price'), '88888')
  // The promise hands out its resolve function at once, so answer() decides when the held requests
  // go on to the exchange.
  let answer = () => {}
  const held = new Promise<void>((resolve) => (answer = resolve))
  globalThis.fetch = async (...request) => {
    await held
    return exchange.fetch(...request)
  }
  await press('Create alert')
  await fireEvent.changeText(screen.getByLabelText('Target price'), '77777')
  answer()
  await waitFor(() => expect(screen.getByRole('button', { name: 'Create alert' })).toBeEnabled())
  // Success must not clear a price typed after the request was sent, so 77777 stays.
  expect(screen.getByLabelText('Target price')).toHaveProp('value', '77777')

  // The exchange has made the alert, but its answer is lost.
  globalThis.fetch = exchange.fetch
  // The 77777 alert is made all the same, so together with 88888 the list counts 2 although the
  // form saw no success.
  exchange.tell('fault', { path: '/uc/price-alert/create', lose: 'answer' })
  await press('Create alert')
  await findToast(/This may have gone through/)
  await screen.findByRole('tab', { name: 'Your alerts (2)' })
})
