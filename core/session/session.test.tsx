import { focusManager, onlineManager, QueryClientProvider, useQuery } from '@tanstack/react-query'
import { act, render, screen, waitFor } from '@testing-library/react-native'
import { addNetworkStateListener, getNetworkStateAsync } from 'expo-network'
import * as Notifications from 'expo-notifications'
import * as SecureStore from 'expo-secure-store'
import { keyTrouble } from '#/__mocks__/expo-secure-store'
import { asRecord, needList, readText } from '#/core/answers/readAnswer'
import { apiGet, apiPost } from '#/core/api/client'
import { queryClient } from '#/core/api/queryClient'
import { getToken } from '#/core/api/token'
import { onNetworkChange } from '#/core/platform/network'
import { phone } from '#/core/platform/phone'
import { secureStore } from '#/core/platform/secureStore'
import { Text } from '#/core/ui/text'
import { notifyError, useToast } from '#/core/ui/toast'
import { allAnswered, startExchange } from '#/exchange/testing'
import { requestOrOpenNotificationSettings } from './push'
import { useSession } from './session'

jest.mock('expo-device', () => ({ isDevice: true }))
jest.mock('#/core/platform/phone', () => ({ phone: { forgetCookies: jest.fn(async () => {}) } }))
const permission = (granted: boolean, canAskAgain = true) => ({ granted, canAskAgain }) as never
const readPermission = jest.spyOn(Notifications, 'getPermissionsAsync')
const askPermission = jest.spyOn(Notifications, 'requestPermissionsAsync')

type Exchange = Awaited<ReturnType<typeof startExchange>>
let exchange: Exchange
const session = () => useSession.getState()
const signIn = (email?: string) => String(exchange.tell('sign-in', email ? { email } : {}))
const arrived = (path: string) => exchange.requests.filter(({ url }) => url === path).length
const phones = () => exchange.tell('push-phones')

beforeEach(async () => {
  exchange = await startExchange()
  exchange.people.add('second@norvanta.example', 'Demo1234')
  session().expire()
  askPermission.mockClear()
  readPermission.mockResolvedValue(permission(true))
  jest.spyOn(console, 'warn').mockImplementation(() => undefined)
})
afterEach(() => queryClient.clear())

test('ten requests refused together: one check, one sign-out, and every caller gets its answer', async () => {
  await session().establish(signIn())
  await waitFor(() => expect(phones()).toEqual({ 'phone-1': 'demo@norvanta.example' }))
  await queryClient.fetchQuery({ queryKey: ['private'], queryFn: () => apiGet('/uc/asset/spot-wallets') })
  let ends = 0
  const stop = useSession.subscribe((now, before) => {
    if (before.token && !now.token) ends++
  })
  exchange.tell('end-sessions')
  exchange.requests.length = 0

  const callers = Array.from({ length: 10 }, (_, index) =>
    index % 2 ? apiGet('/uc/asset/spot-wallets') : apiPost('/uc/forex/account'),
  )
  for (const answer of await Promise.allSettled(callers))
    expect(answer).toMatchObject({
      reason: { code: 4000, message: 'Session expired. Please log in again.' },
    })
  stop()
  expect([arrived('/uc/user-info'), ends]).toEqual([1, 1])
  expect(session()).toMatchObject({ token: null, user: null })
  expect(queryClient.getQueryCache().getAll()).toEqual([])
  await waitFor(async () => expect(await secureStore.read('norvanta.jwt')).toBeNull())

  // The next person on this phone gets the notifications from here on.
  await session().establish(signIn('second@norvanta.example'))
  await waitFor(() => expect(phones()).toEqual({ 'phone-1': 'second@norvanta.example' }))
  await allAnswered()
  await new Promise(setImmediate)
  await session().establish(signIn('second@norvanta.example'))
  await new Promise(setImmediate)
  expect(arrived('/uc/push/register')).toBe(1)
})

test('the stored session is taken up again, unless the server knows it no longer', async () => {
  await secureStore.write('norvanta.jwt', signIn())
  keyTrouble.set('first', 'missing')
  await session().bootstrap()
  keyTrouble.clear()
  expect(session()).toMatchObject({ ready: true, user: { email: 'demo@norvanta.example' } })

  exchange.tell('end-sessions')
  await session().bootstrap()
  expect(session()).toMatchObject({ ready: true, token: null, user: null })
  expect(await secureStore.read('norvanta.jwt')).toBeNull()

  const token = signIn()
  await secureStore.write('norvanta.jwt', token)
  await allAnswered()
  exchange.tell('fault', { path: '/uc/user-info', code: 500 })
  await session().bootstrap()
  expect(session()).toMatchObject({ ready: true, token, user: null })

  useSession.setState({ ready: false })
  jest.spyOn(secureStore, 'read').mockRejectedValueOnce(new Error('locked'))
  await session().bootstrap()
  expect(session().ready).toBe(true)
})

test('a user record that could not be read at the start is read on return and on reconnecting, then the phone is registered', async () => {
  await secureStore.write('norvanta.jwt', signIn())
  const reconnect = () =>
    jest.mocked(addNetworkStateListener).mock.lastCall![0]({ isInternetReachable: true })
  for (const comeBack of [() => focusManager.setFocused(true), reconnect]) {
    exchange.tell('fault', { path: '/uc/user-info', code: 500 })
    focusManager.setFocused(false)
    onlineManager.setOnline(true)
    jest.mocked(getNetworkStateAsync).mockResolvedValueOnce({ isInternetReachable: false })
    onlineManager.setEventListener(onNetworkChange)
    await session().bootstrap()
    expect(session().user).toBeNull()
    expect(phones()).toEqual({})
    comeBack()
    await waitFor(() => expect(phones()).toEqual({ 'phone-1': 'demo@norvanta.example' }))
    expect(session().user?.email).toBe('demo@norvanta.example')
    await session().logout()
    await secureStore.write('norvanta.jwt', signIn())
  }
  focusManager.setFocused(undefined)
})

test('on return the app shows what staff decided, and takes notifications allowed in the settings', async () => {
  readPermission.mockResolvedValue(permission(false, false))
  await session().establish(signIn())
  focusManager.setFocused(false)
  exchange.tell('user', { realNameStatus: 3 })
  readPermission.mockResolvedValue(permission(true))
  focusManager.setFocused(true)
  await waitFor(() => expect(session().user?.realNameStatus).toBe(3))
  await waitFor(() => expect(phones()).toEqual({ 'phone-1': 'demo@norvanta.example' }))
  focusManager.setFocused(undefined)
})

test('what a guest was told is asked anew for whoever logs in', async () => {
  queryClient.setQueryData(['margin mode'], 'isolated')
  await session().establish(signIn())
  expect(queryClient.getQueryState(['margin mode'])).toMatchObject({ data: 'isolated', isInvalidated: true })
})

test('the token is stored for this phone only, and not after the end of its session', async () => {
  const write = SecureStore.setItemAsync
  const stored = jest.spyOn(SecureStore, 'setItemAsync').mockImplementationOnce(async (...entry) => {
    await new Promise(setImmediate)
    await write(...entry)
  })
  const token = signIn()
  const begun = session().establish(token)
  session().expire()
  await begun
  expect(stored).toHaveBeenCalledWith('norvanta.jwt', token, {
    keychainAccessible: SecureStore.WHEN_UNLOCKED_THIS_DEVICE_ONLY,
  })
  await waitFor(async () => expect(await secureStore.read('norvanta.jwt')).toBeNull())

  // The app may be closed before the exchange has answered.
  await session().establish(signIn())
  exchange.tell('fault', { path: '/uc/logout', held: true })
  const leaving = session().logout()
  await waitFor(async () => expect(await secureStore.read('norvanta.jwt')).toBeNull())
  exchange.tell('let-go')
  await leaving
})

test('an answer for the account just left changes nothing', async () => {
  await session().establish(signIn())
  exchange.tell('fault', { path: '/uc/user-info', delay: 30 })
  const late = session().refreshUser()
  const change = session().establish(signIn('second@norvanta.example'))
  expect(session().user).toBeNull()
  await Promise.all([change, late])
  expect(session().user?.email).toBe('second@norvanta.example')

  // The old token's refusal, coming late, does not end the new session either.
  exchange.tell('fault', { path: '/uc/user-info', delay: 30, code: 4000 })
  const refused = session().refreshUser()
  const token = signIn()
  await session().establish(token)
  await refused
  expect(getToken()).toBe(token)

  // Nor does the end of the old one, when the server takes its time with it.
  exchange.tell('fault', { path: '/uc/logout', delay: 30 })
  const leaving = session().logout()
  const next = signIn('second@norvanta.example')
  await session().establish(next)
  await leaving
  expect(session()).toMatchObject({ token: next, user: { email: 'second@norvanta.example' } })

  exchange.tell('fault', { path: '/uc/user-info', delay: 30 })
  const afterEnd = session().refreshUser()
  exchange.tell('fault', { path: '/uc/logout', lose: 'request' })
  await session().logout()
  await afterEnd
  expect(session()).toMatchObject({ token: null, user: null })
})

test('on a line that hangs the app opens without the record, and takes it later, never into another session', async () => {
  const seen = new Set<unknown>()
  const stop = useSession.subscribe(({ user }) => user && seen.add(user.email))
  const begins = async (beginning: Promise<void>) => {
    await jest.advanceTimersByTimeAsync(3000)
    await beginning
    expect(session().user).toBeNull()
  }
  exchange.tell('fault', { path: '/uc/user-info', held: true, times: 3 })
  await secureStore.write('norvanta.jwt', signIn())
  jest.useFakeTimers()
  await begins(session().bootstrap())
  expect(session().ready).toBe(true)
  await begins(session().establish(signIn()))
  session().expire()
  await begins(session().establish(signIn('second@norvanta.example')))
  jest.useRealTimers()
  exchange.tell('let-go')
  await waitFor(() => expect(phones()).toEqual({ 'phone-1': 'second@norvanta.example' }))
  stop()
  expect([...seen]).toEqual(['second@norvanta.example'])
})

test('what is told of the payments of one account is gone when the next one signs in', async () => {
  notifyError('Pay 5 USDT: Too much')
  notifyError('Pay 6 USDT: Too much')
  await session().establish(signIn())
  expect(useToast.getState()).toMatchObject({ current: undefined, waiting: [] })
})

test('screens and cookies hold nothing of one account in another, nor after signing out', async () => {
  const cookiesGone = jest.mocked(phone!.forgetCookies).mockClear()
  let gate = Promise.resolve()
  function Owner() {
    const signedIn = useSession(({ token }) => token !== null)
    const { data } = useQuery({
      queryKey: ['owner'],
      queryFn: () => gate.then(() => apiGet('/uc/user-info')),
      enabled: signedIn,
      staleTime: Infinity,
    })
    return <Text>{readText(asRecord(data).email) || 'nobody'}</Text>
  }
  await act(() => session().establish(signIn()))
  await render(
    <QueryClientProvider client={queryClient}>
      <Owner />
    </QueryClientProvider>,
  )
  await screen.findByText('demo@norvanta.example')
  let open = () => {}
  gate = new Promise((resolve) => (open = resolve))
  expect(cookiesGone).not.toHaveBeenCalled()
  await act(() => session().establish(signIn('second@norvanta.example')))
  expect(cookiesGone).toHaveBeenCalledTimes(1)
  await screen.findByText('nobody')
  open()
  await screen.findByText('second@norvanta.example')
  await act(() => session().expire())
  expect(cookiesGone).toHaveBeenCalledTimes(2)
  await screen.findByText('nobody')
})

test('an answer to a request of the account before never enters the cache', async () => {
  const own = { queryKey: ['coins'], queryFn: () => apiGet('/uc/asset/spot-wallets').then(needList) }
  const unseen = { ...own, queryKey: ['unseen'] }
  const Coins = () => <Text>{useQuery(own).data?.length ?? 'loading'}</Text>
  await act(() => session().establish(signIn()))
  exchange.tell('fault', { path: '/uc/asset/spot-wallets', held: true, times: 2 })
  await render(
    <QueryClientProvider client={queryClient}>
      <Coins />
    </QueryClientProvider>,
  )
  const late = queryClient.fetchQuery(unseen).catch(() => 'dropped')
  await waitFor(() => expect(arrived('/uc/asset/spot-wallets')).toBe(2))

  await act(() => session().establish(signIn('second@norvanta.example')))
  await screen.findByText('0')
  exchange.tell('let-go')
  expect(await late).toBe('dropped')
  await act(() => new Promise((wake) => setTimeout(wake, 30)))
  expect(screen.getByText('0')).toBeOnTheScreen()
  expect(queryClient.getQueryData(unseen.queryKey)).toBeUndefined()
  // Notifications go to the new account, too.
  await waitFor(() => expect(phones()).toEqual({ 'phone-1': 'second@norvanta.example' }))
})

test('a phone still being registered when its account is left is registered for the next one', async () => {
  exchange.tell('fault', { path: '/uc/push/register', delay: 30 })
  await session().establish(signIn())
  await waitFor(() => expect(arrived('/uc/push/register')).toBe(1))
  session().expire()
  await waitFor(() => expect(phones()).toEqual({ 'phone-1': 'demo@norvanta.example' }))
  await new Promise(setImmediate)
  await session().establish(signIn('second@norvanta.example'))
  await waitFor(() => expect(phones()).toEqual({ 'phone-1': 'second@norvanta.example' }))
})

test('log-out takes the phone off the notification list, also when its registration went unanswered', async () => {
  exchange.tell('fault', { path: '/uc/push/register', lose: 'answer' })
  await session().establish(signIn())
  await waitFor(() => expect(phones()).toEqual({ 'phone-1': 'demo@norvanta.example' }))
  exchange.tell('fault', { path: '/uc/logout', held: true })
  const leaving = session().logout()
  // As when the app comes back to the front meanwhile.
  await session().refreshUser()
  await new Promise((wake) => setTimeout(wake, 30))
  exchange.tell('let-go')
  await leaving
  await waitFor(() => expect(phones()).toEqual({}))
})

test('notifications of an account that was signed out elsewhere end on this phone, and the next one registers after that', async () => {
  await session().establish(signIn())
  await waitFor(() => expect(arrived('/uc/push/register')).toBe(1))
  let forgotten = () => {}
  const forget = jest
    .spyOn(Notifications, 'unregisterForNotificationsAsync')
    .mockReturnValueOnce(new Promise((done) => (forgotten = done)))
  const dismiss = jest.spyOn(Notifications, 'dismissAllNotificationsAsync')
  exchange.tell('end-sessions')
  await session().refreshUser()
  expect([session().token, forget.mock.calls.length, dismiss.mock.calls.length]).toEqual([null, 1, 1])

  await session().establish(signIn('second@norvanta.example'))
  await new Promise(setImmediate)
  expect(arrived('/uc/push/register')).toBe(1)
  forgotten()
  await waitFor(() => expect(phones()).toEqual({ 'phone-1': 'second@norvanta.example' }))
})

test('when the app was closed while it was logging out, the next start ends the notifications', async () => {
  const forget = jest.spyOn(Notifications, 'unregisterForNotificationsAsync').mockClear()
  await secureStore.remove('norvanta.jwt')
  await session().bootstrap()
  expect(forget).toHaveBeenCalledTimes(1)
  // Offline the unregistering fails, so it is repeated when the line is back.
  for (const reachable of [false, true]) onlineManager.setOnline(reachable)
  expect(forget).toHaveBeenCalledTimes(2)
})

test('refusals for a suspension read the record again, at most every 10 seconds', async () => {
  await session().establish(signIn())
  exchange.tell('fault', { path: '/uc/user-info', code: 500 })
  await session().refreshUser()
  expect(session().user?.email).toBe('demo@norvanta.example')
  exchange.tell('user', { suspended: true })
  exchange.tell('fault', { path: '/uc/forex/account', code: 4031, times: 4 })
  exchange.requests.length = 0
  const clock = jest.spyOn(Date, 'now')
  const refuseAt = async (time: number) => {
    clock.mockReturnValue(time)
    await apiPost('/uc/forex/account').catch(() => undefined)
  }
  await refuseAt(1e12)
  await refuseAt(1e12 + 9999)
  await waitFor(() => expect(session().user?.suspended).toBe(true))
  expect(arrived('/uc/user-info')).toBe(1)
  await refuseAt(1e12 + 10_000)
  clock.mockRestore()
  await waitFor(() => expect(arrived('/uc/user-info')).toBe(2))
})

test("notifications are allowed by the system's question, or else in its settings", async () => {
  const { Linking } = jest.requireActual<typeof import('react-native')>('react-native')
  const settings = jest.spyOn(Linking, 'openSettings').mockResolvedValue()
  const readChannel = jest.spyOn(Notifications, 'getNotificationChannelAsync')
  // What the system knows before its question, and after it.
  const turnOn = async (before: [boolean, boolean?], after = before) => {
    readPermission.mockResolvedValue(permission(...before))
    askPermission.mockImplementation(async () => {
      readPermission.mockResolvedValue(permission(...after))
      return permission(...after)
    })
    settings.mockClear()
    await requestOrOpenNotificationSettings()
    return settings.mock.calls.length
  }
  expect(await turnOn([false], [false])).toBe(0)
  expect(await turnOn([false], [false, false])).toBe(1)
  expect(await turnOn([false, false])).toBe(1)
  // The permission stays as it is when the user switches the app's channel off.
  readChannel.mockResolvedValue({ importance: Notifications.AndroidImportance.NONE } as never)
  expect(await turnOn([true])).toBe(1)
  readChannel.mockRestore()
  // The system takes Back for a refusal for good, and asks all the same.
  expect(await turnOn([false, false], [true])).toBe(0)
})
