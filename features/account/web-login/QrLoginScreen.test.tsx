/*
 * Drives the QR log-in screen through a mocked camera against a simulated exchange, and checks
 * when a log-in can be approved and what happens to it. `open` renders the app and scans once;
 * `scan` alone serves for a further code in the same app. `exchange.tell('web-login')` makes a
 * log-in and returns its id, while the same call with a `sid` returns its state. A fault has to be
 * told before the step that sends the request it is meant for.
 */
import { act, screen, waitFor } from '@testing-library/react-native'
import { CameraView } from 'expo-camera'
import { router } from 'expo-router'
import { exchange, openScreen, press } from '#/core/testing/openScreen'
import { QrLoginScreen } from './QrLoginScreen'

// Permission is granted at once, and `CameraView` is a mock function so that `scan` can read the
// props it was rendered with.
jest.mock('expo-camera', () => ({
  Camera: { getCameraPermissionsAsync: async () => ({ granted: true }) },
  CameraView: jest.fn(() => null),
}))

describe('a log-in on the web site', () => {
  /** Holds the code of this log-in before the camera. */
  const scan = async (sid: unknown) => {
    // The screen is pushed on top of the index page, so leaving it leads back to "/", which the
    // tests check.
    await act(async () => router.push('/qr-login'))
    await screen.findByText('Scan the QR on the web login page')
    // The last call holds the newest props; an older one could hold the callback of an earlier
    // render.
    const camera = jest.mocked(CameraView as never as jest.Mock).mock.lastCall![0]
    await act(async () =>
      camera.onBarcodeScanned({ data: `https://norvanta.example/login?sid=${String(sid)}` }),
    )
    await screen.findByText('Approve web login?')
  }
  const open = async (sid: unknown) => {
    await openScreen({ index: () => null, 'qr-login': QrLoginScreen })
    await scan(sid)
  }
  const state = (sid: unknown) => exchange.tell('web-login', { sid })

  test('can only be approved by somebody who has seen where it comes from', async () => {
    const sid = exchange.tell('web-login')
    // The answer to the scan is held back until "let-go", which gives the test time to look at the
    // button before the origin is known.
    exchange.tell('fault', { path: '/uc/qr-login/scan', held: true })
    await open(sid)
    expect(screen.getByRole('button', { name: 'Approve login' })).toBeDisabled()
    exchange.tell('let-go')
    await screen.findByText('Firefox 140 · Windows 11')
    expect(screen.getByText('198.51.100.23 · Portugal')).toBeOnTheScreen()
    await press('Approve login')
    await press('Done')
    expect(state(sid)).toBe('approved')
    expect(screen).toHavePathname('/')
  })

  // The link carries the id of a real log-in, so the instruction still showing proves that the
  // route parameter is not read.
  test('is never opened by a link', async () => {
    await openScreen(
      { 'qr-login': QrLoginScreen },
      { at: `/qr-login?sid=${String(exchange.tell('web-login'))}` },
    )
    await screen.findByText('Scan the QR on the web login page')
    expect(screen.queryByText('Approve web login?')).toBeNull()
  })

  test('is rejected, and the screen is left at once', async () => {
    const sid = exchange.tell('web-login')
    await open(sid)
    await press('Not me / Cancel')
    // The screen does not wait for the rejection to be answered, so the state has to be polled.
    await waitFor(() => expect(state(sid)).toBe('rejected'))
    expect(screen).toHavePathname('/')
  })

  test('that may have been approved says nothing about the next one', async () => {
    await open(exchange.tell('web-login'))
    await screen.findByText('Firefox 140 · Windows 11')
    // Without an answer the app cannot know whether the approval went through. The second log-in
    // must still get a request of its own and reach "approved".
    exchange.tell('fault', { path: '/uc/qr-login/confirm', lose: 'answer' })
    await press('Approve login')
    await press('OK')
    const next = exchange.tell('web-login')
    await scan(next)
    await screen.findByText('Firefox 140 · Windows 11')
    await press('Approve login')
    await press('Done')
    expect(state(next)).toBe('approved')
  })

  test('cannot be approved unseen: not when the answer was lost, and not when it has expired', async () => {
    const sid = exchange.tell('web-login')
    // A lost answer gives the general text with a retry, because `Approval` passes on a message
    // just when an answer came.
    exchange.tell('fault', { path: '/uc/qr-login/scan', lose: 'answer' })
    await open(sid)
    await screen.findByText('Could not load. Please try again.')
    expect(screen.getByRole('button', { name: 'Approve login' })).toBeDisabled()
    await press('Retry')
    await screen.findByText('Firefox 140 · Windows 11')
    // Here the exchange does answer, so its own message reaches the alert, and OK leaves the
    // screen.
    exchange.tell('fault', { path: '/uc/qr-login/confirm', code: 500, message: 'Too late' })
    await press('Approve login')
    await screen.findByText('Too late')
    await press('OK')
    expect(screen).toHavePathname('/')

    // The id is well formed for a link, so it passes `parseSid` and it is the exchange that
    // refuses it.
    await scan('gone')
    await screen.findByText(/This code has expired/)
    expect(screen.getByRole('button', { name: 'Approve login' })).toBeDisabled()
  })
})
