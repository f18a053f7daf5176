/*
 * Checks that the result of closing all positions reaches the user even after another screen has
 * covered the one that asked. The request is held back until that screen is open, and only then
 * let go to fail.
 */
import { act, waitFor } from '@testing-library/react-native'
import { router } from 'expo-router'
import { View } from 'react-native'
import { exchange, findToast, openScreen, press } from '#/core/testing/openScreen'
import { Button } from '#/core/ui/Button'
import { CloseAll } from './CloseAll'
import type { ForexPosition } from './forexRecords'

const path = '/uc/forex/position/close'
const Positions = () => (
  <CloseAll positions={[{ id: '7' } as ForexPosition]}>
    {(button) => <Button {...button} title="Ask" />}
  </CloseAll>
)

// Each row's fault is spread over the held one, so both kinds of failure follow the same steps.
test.each([
  ['a refusal', { code: 500, message: 'Busy' }, /Busy. Closed 0 positions. 1 failed.$/],
  ['a lost request', { lose: 'request' }, /may have gone through/i],
])('with another screen on top, a toast tells of %s', async (_what, fault, told) => {
  await openScreen({ index: Positions, other: View })
  exchange.tell('fault', { path, held: true, ...fault })
  await press('Ask')
  await press('Close All')
  // Leaving before the request is out would test something else.
  await waitFor(() => expect(exchange.requests.some(({ url }) => url.startsWith(path))).toBe(true))
  await act(() => router.push('/other' as never))
  exchange.tell('let-go')
  await findToast(told)
})
