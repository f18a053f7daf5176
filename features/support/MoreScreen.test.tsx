/*
 * Runs the More page against a simulated exchange, first as a guest and then signed in, and checks
 * which rows show and where a text page leads.
 */
import { act, fireEvent, screen } from '@testing-library/react-native'
import { useLocalSearchParams } from 'expo-router'
import { useSession } from '#/core/session/session'
import { exchange, openScreen } from '#/core/testing/openScreen'
import { Text } from '#/core/ui/text'
import { passTime } from '#/exchange/testing'
import { MoreScreen } from './MoreScreen'

/**
 * queryByText gives null for an absent text, so missing rows drop out of the result instead of
 * failing the test. The order is that of the arguments, not of the screen.
 */
const shown = (...texts: string[]) => texts.filter((text) => screen.queryByText(text))

test('shows the tools that the server has switched on, also once a dead line is back, and help only to guests', async () => {
  jest.useFakeTimers()
  exchange.tell('price-alerts', { on: false })
  exchange.tell('fault', { path: '/uc/por/enabled', lose: 'request', times: 3 })
  await openScreen(
    {
      index: MoreScreen,
      'cms/[key]': function Page() {
        const { key, title } = useLocalSearchParams()
        return <Text>{`${String(key)}: ${String(title)}`}</Text>
      },
    },
    { signedIn: false },
  )
  // The timers are fake, so this minute has to be passed by hand for the lost requests to be tried
  // again.
  await passTime(60_000)
  screen.getByText('Proof of Reserves')
  expect(shown('Tools', 'Price alerts', 'Help Center', 'Language', 'Norvanta 1.0.0')).toEqual([
    'Tools',
    'Help Center',
    'Language',
    'Norvanta 1.0.0',
  ])
  // Inside act, so that the page has rendered for the signed-in user before the guest rows are
  // expected to be gone.
  await act(() => useSession.getState().establish(String(exchange.tell('sign-in'))))
  expect(shown('Tools', 'Help Center', 'Language', 'Turn on notifications')).toEqual([
    'Tools',
    'Turn on notifications',
  ])
  await fireEvent.press(screen.getByText('Risk Disclosure'))
  await screen.findByText('risk-disclosure: Risk Disclosure')
})
