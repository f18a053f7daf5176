import { act, fireEvent, screen } from '@testing-library/react-native'
import { router } from 'expo-router'
import { renderRouter } from 'expo-router/testing-library'
import { DeviceEventEmitter } from 'react-native'
import { secureStore } from '#/core/platform/secureStore'
import { useAppLock } from '#/core/session/appLock'
import { startExchange } from '#/exchange/testing'

test('the phone starts with the welcome pages, and who skips them stands on the home tab', async () => {
  await startExchange()
  await renderRouter('./routes', { initialUrl: '/' })
  await screen.findByText(/world’s markets/, {}, { timeout: 20_000 })
  await fireEvent.press(screen.getByRole('button', { name: 'Skip' }))
  await screen.findByText(/The trusted home/)
  expect(screen.getByRole('tab', { name: /Home/ })).toBeSelected()
  expect(await secureStore.read('norvanta.onboarded')).toBe('1')
})

test('the system back does nothing under the lock', async () => {
  await startExchange()
  await useAppLock.getState().enable('4682')
  await renderRouter('./routes', { initialUrl: '/' })
  const back = () => act(async () => DeviceEventEmitter.emit('hardwareBackPress'))
  await screen.findByText('Enter your PIN to continue')
  await act(async () => useAppLock.getState().unlock())
  await act(async () => router.push('/more'))
  await act(async () => useAppLock.getState().lock())
  await back()
  expect(screen).toHavePathname('/more')
  await act(async () => useAppLock.getState().unlock())
  await back()
  expect(screen).toHavePathname('/')
})
