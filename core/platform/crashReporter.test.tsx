import { startSpan } from '@sentry/react-native'
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native'
import { View } from 'react-native'
import type * as Reporter from './crashReporter'

test('reports tell neither what was touched nor whom a request was about, and requests carry no trace id', async () => {
  process.env.EXPO_PUBLIC_CRASH_REPORTS = 'https://key@reports.test/1'
  const sent = { 'exchange.test': '', 'reports.test': '' }
  const network = async (address: string, { body, headers }: RequestInit = {}) => {
    sent[new URL(address).host as keyof typeof sent] += JSON.stringify([body, headers])
    return new Response('')
  }
  // Marked as Expo's own: the reporter watches no other `fetch`.
  globalThis.fetch = Object.assign(network, { [Symbol.for('expo.builtin')]: true }) as typeof fetch
  // Every trace is measured, not one in ten.
  jest.spyOn(Math, 'random').mockReturnValue(0)
  const { startCrashReporter, reportCrash, watchCrashes } = require('./crashReporter') as typeof Reporter
  startCrashReporter()

  const Root = watchCrashes(() => <View aria-label="digit 4" />)
  await render(<Root />)
  const touched = { memoizedProps: { 'aria-label': 'digit 4' } }
  await fireEvent(screen.getByLabelText('digit 4'), 'touchStart', { _targetInst: touched })
  await startSpan({ name: 'Registration' }, () =>
    fetch('https://exchange.test/uc/reg/email/code?email=ann.private%40mail.example'),
  )
  reportCrash(new Error('Broken'))
  await waitFor(() => expect(sent['reports.test']).toMatch(/Broken.*Registration/))
  expect(sent['reports.test'].match(/\/uc\/reg\/email\/code/g)?.length).toBeGreaterThan(1)
  expect(sent['reports.test']).not.toMatch(/ann\.private|digit 4/)
  expect(sent['exchange.test']).not.toMatch(/trace/)
})
