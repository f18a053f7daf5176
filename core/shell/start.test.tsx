/*
 * Starts the app from its routes against a played exchange, and moves through it by buttons, links
 * and the system's back. The stores for the session, the lock and the settings live outside the
 * window, so they outlast an unmount. That is what the test of the reopened app relies on, and why
 * some tests clear up after themselves. What a start should find, such as a token or a PIN, has to
 * be written before `start` is called.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native'
import { getLinkingURL } from 'expo-linking'
import { router } from 'expo-router'
import { renderRouter } from 'expo-router/testing-library'
import { AppState, BackHandler, DeviceEventEmitter, type AppStateStatus } from 'react-native'
import { secureStore } from '#/core/platform/secureStore'
import { useAppLock } from '#/core/session/appLock'
import { usePrefs } from '#/core/session/prefs'
import { useSession } from '#/core/session/session'
import { passTime, startExchange } from '#/exchange/testing'

jest.mock('expo-linking', () => ({
  ...jest.requireActual<object>('expo-linking'),
  getLinkingURL: jest.fn(),
}))
/** Starts the app by its icon, or by a link. */
const start = (link: string | null = null) => {
  // `clearInitialURL` stays the real function here and doesn't touch this mock, so the link is
  // there again at each reading until the next `start`.
  jest.mocked(getLinkingURL).mockReturnValue(link)
  return renderRouter('./routes')
}

// A PIN that stayed on would put the lock in front of the tests that follow.
afterEach(() => useAppLock.getState().disable())

const back = () => act(async () => DeviceEventEmitter.emit('hardwareBackPress'))
/** On the home tab, with nothing below the tabs: not a second set of them either. */
const expectHome = () =>
  waitFor(() => {
    expect(screen).toHavePathname('/')
    expect(router.canGoBack()).toBe(false)
  })

test('the first start shows the welcome pages, and who skips them stands on the home tab', async () => {
  await startExchange()
  await start()
  await screen.findByText(/world’s markets/)
  await fireEvent.press(screen.getByRole('button', { name: 'Skip' }))
  await screen.findByText(/The trusted home/)
  expect(screen.getByRole('tab', { name: /Home/ })).toBeSelected()
  expect(await secureStore.read('norvanta.onboarded')).toBe('1')
})

test('from the lock, the system back leaves the app, and nothing behind it moves', async () => {
  await startExchange()
  await useAppLock.getState().enable('4682')
  await start()
  await screen.findByText('Enter your PIN to continue')
  // Opens a second page behind the lock, so that a back that got through to the router would show
  // in the path.
  await act(async () => useAppLock.getState().unlock())
  await act(async () => router.push('/more'))
  await act(async () => useAppLock.getState().lock())
  const leave = jest.spyOn(BackHandler, 'exitApp')
  await back()
  expect(leave).toHaveBeenCalledTimes(1)
  expect(screen).toHavePathname('/more')
  // Without the lock the same press reaches the router again, and leads from "/more" to the tabs.
  await act(async () => useAppLock.getState().unlock())
  await back()
  expect(screen).toHavePathname('/')
})

test('closed with Back and opened again, the app goes on reading', async () => {
  const exchange = await startExchange()
  // With a token in the store before the start, the app comes up signed in.
  await secureStore.write('norvanta.jwt', String(exchange.tell('sign-in')))
  const { mock } = jest.mocked(AppState.addEventListener)
  const tell = (state: AppStateStatus) =>
    mock.calls.forEach(([, hear], index) => {
      // Calls and results of the mock share their index. A listener whose `remove` was called is
      // passed over, as the system would do; otherwise the closed window's listeners would hear
      // the change too.
      const { remove } = mock.results[index]!.value
      if (jest.mocked(remove).mock.calls.length === 0) hear(state)
    })
  const openWallet = async () => {
    const window = await start('norvanta://wallet')
    await screen.findByText('Spot')
    return window
  }
  const window = await openWallet()
  await act(async () => tell('background'))
  // The window goes, the code stays, and hears that it is in front before anything is drawn anew.
  await window.unmount()
  tell('active')
  await openWallet()
  // Forgets the requests made while the wallet opened, so that only those of the next minute
  // count.
  exchange.requests.length = 0
  await passTime(60_000)
  expect(exchange.requests.map(({ url }) => url)).toContain('/uc/asset/spot-wallets')
  // Ends the session, so that the next test doesn't start signed in.
  await act(async () => useSession.getState().expire())
})

test('back leads from the screen of a link to the tabs, and so does an address nobody knows', async () => {
  await startExchange()
  await start('norvanta://compliance')
  await screen.findByText('Report a concern')
  await back()
  await expectHome()
  await act(async () => router.push('/more'))
  // The cast is for the type check, which accepts known routes only.
  await act(async () => router.push('/no/such/page' as '/more'))
  await expectHome()
})

test('whoever signs out without having seen the welcome pages sees them then', async () => {
  const exchange = await startExchange()
  // The account is signed in although the welcome pages count as unseen, and the link opens its
  // page all the same. Only signing out brings them up.
  await secureStore.write('norvanta.onboarded', '0')
  await secureStore.write('norvanta.jwt', String(exchange.tell('sign-in')))
  await start('norvanta://more')
  await screen.findByText('Legal')
  await act(() => useSession.getState().logout())
  await fireEvent.press(await screen.findByRole('button', { name: 'Skip' }))
  await expectHome()
  expect(usePrefs.getState().onboarded).toBe(true)
})
