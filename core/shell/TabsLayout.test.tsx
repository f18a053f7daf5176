/*
 * Makes the reads of the user record fail in two ways and watches whether the layout asks again by
 * itself. The user is suspended and every tab draws the banner, so "Contact Support" on the screen
 * means that a record has arrived.
 */
import { act, screen } from '@testing-library/react-native'
import { SuspendedBanner } from '#/core/gates/suspended'
import { useSession } from '#/core/session/session'
import { exchange, openScreen } from '#/core/testing/openScreen'
import { passTime } from '#/exchange/testing'
import { TabsLayout } from './TabsLayout'

test('a user record that got no answer is read again by itself, a refusal is not', async () => {
  const path = '/uc/user-info'
  const reads = () => exchange.requests.filter(({ url }) => url === path).length
  // Empties the record but not the session, which is the state in which the layout has to read it.
  const forget = () => act(async () => useSession.setState({ user: null }))
  exchange.tell('user', { suspended: true })
  const tabs = ['index', 'markets', 'trade', 'futures', 'wallet'].map((name) => [
    `(tabs)/${name}`,
    SuspendedBanner,
  ])
  await openScreen({ '(tabs)/_layout': TabsLayout, ...Object.fromEntries(tabs) }, { at: '/' })
  jest.useFakeTimers()
  // Three requests are lost, so only a later one can bring the banner back within the minute.
  exchange.tell('fault', { path, lose: 'request', times: 3 })
  await forget()
  expect(screen.queryByText('Contact Support')).toBeNull()
  await passTime(60_000)
  screen.getByText('Contact Support')

  // Enough refusals for several reads: a single one in 70 seconds shows that the first refusal
  // ended the attempts.
  exchange.tell('fault', { path, code: 500, times: 9 })
  const before = reads()
  await forget()
  await passTime(70_000)
  expect(reads()).toBe(before + 1)
})
