import { QueryClientProvider } from '@tanstack/react-query'
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native'
import { ExpoRoot, usePathname } from 'expo-router'
import { getMockContext } from 'expo-router/testing-library'
import { useEffect, useState, type ComponentType, type ReactElement } from 'react'
import { queryClient } from '#/core/api/queryClient'
import { OverlayHost } from '#/core/overlays/Overlay'
import { useSession } from '#/core/session/session'
import { RootStack } from '#/core/shell/RootStack'
import { useToast } from '#/core/ui/toast'
import { startExchange } from '#/exchange/testing'

/** The exchange of the running test. It is there before any screen opens, so that it can be told what to do then. */
export let exchange: Awaited<ReturnType<typeof startExchange>>

beforeEach(async () => {
  exchange = await startExchange()
})
afterEach(async () => {
  await act(() => useSession.getState().expire())
  queryClient.clear()
  useToast.setState(useToast.getInitialState())
})

interface Options {
  /** Where the app opens, with parameters: '/wallet/deposit?coin=ETH'. Else at the first screen named. */
  at?: string
  /** The demo account, unless this is another one's e-mail, or false for a guest. */
  signedIn?: boolean | string
}

/**
 * Opens screens as the app does, with their dialogs, over a simulated exchange, and signed in.
 *
 *   exchange.tell('fault', { path: '/uc/deposit/history', code: 500, message: 'Busy' })
 *   await openScreen({ 'wallet/deposit': DepositScreen }, { at: '/wallet/deposit?coin=ETH' })
 *   await press('Retry')
 *
 * Screens go by the names of their files in routes/. A part of a screen is handed over as it is: `openScreen(<Part />)`.
 * `show` then puts the same part with other properties in its place, or another one.
 */
export async function openScreen(
  what: Record<string, ComponentType> | ReactElement,
  { at, signedIn = true }: Options = {},
) {
  if (signedIn) {
    const person = typeof signedIn === 'string' ? { email: signedIn } : {}
    const token = String(exchange.tell('sign-in', person))
    await act(() => useSession.getState().establish(token))
  }
  let show = (_part: ReactElement): void => {
    throw new Error('Only a part that was handed over can be changed')
  }
  const part = (first: ReactElement) =>
    function Part() {
      const [shown, setShown] = useState(first)
      show = setShown
      return shown
    }
  const screens = isElement(what) ? { index: part(what) } : what
  const initialUrl = at ?? `/${Object.keys(screens)[0]!.replace(/\(\w+\)\/|\/?index$/g, '')}`
  // Not `renderRouter`, which stops the clock: the exchange answers in real time.
  const context = getMockContext({ _layout: Frame, ...screens })
  const view = await render(<ExpoRoot context={context} location={initialUrl} />)
  // For `expect(screen).toHavePathname('/wallet')`.
  Object.assign(view, { getPathname: () => pathname })
  return { unmount: view.unmount, show: (next: ReactElement) => act(async () => show(next)) }
}

const isElement = (what: object): what is ReactElement => '$$typeof' in what

let pathname = ''

function Frame() {
  const current = usePathname()
  useEffect(() => {
    pathname = current
  }, [current])
  return (
    <QueryClientProvider client={queryClient}>
      <OverlayHost>
        <RootStack />
      </OverlayHost>
    </QueryClientProvider>
  )
}

type Pressed = 'button' | 'link' | 'tab' | 'radio' | 'checkbox' | 'switch' | 'menuitem'

let between = 0
const clock = performance.now.bind(performance)
performance.now = () => clock() + between

/** Runs also where a test has stopped the clock. */
const wait = setTimeout

/** Two frames, in which people see what came of their last press. */
const look = () => new Promise((seen) => wait(() => wait(seen)))

/** After a look, a second passes: what is pressed sooner, the app takes for the second tap of a double tap. */
export async function takeTime(): Promise<void> {
  await look()
  between += 1000
}

/** Waits until the button of this name, or what else can be pressed, is enabled, and presses it. */
export async function press(name: string | RegExp, role: Pressed = 'button'): Promise<void> {
  const found = await screen.findByRole(role, { name, disabled: false })
  await takeTime()
  await fireEvent.press(found)
}

/** Presses the button of this name at once, as hasty people do, also while it is disabled. */
export async function pressHastily(name: string): Promise<void> {
  await takeTime()
  await fireEvent.press(screen.getByRole('button', { name }))
}

/** Waits for the field of this name, and types. */
export async function fill(label: string | RegExp, text: string): Promise<void> {
  const field = await screen.findByLabelText(label)
  await look()
  await fireEvent.changeText(field, text)
}

/** The forms that went to this path so far, the first one first. */
export const sentTo = (path: string): Record<string, string>[] =>
  exchange.requests
    .filter(({ url, method }) => url === path && method !== 'GET')
    .map(({ body }) => Object.fromEntries(new URLSearchParams(body)))

/** Waits for this short notice at the top, which the app draws above all screens, and marks those before it as read. */
export const findToast = (message: string | RegExp) =>
  waitFor(() => {
    const { current, markRead } = useToast.getState()
    if (current?.message !== undefined && !isAs(current.message, message)) markRead()
    expect(useToast.getState().current?.message).toEqual(
      typeof message === 'string' ? message : expect.stringMatching(message),
    )
  })
const isAs = (text: string, wanted: string | RegExp) =>
  typeof wanted === 'string' ? text === wanted : wanted.test(text)
