/*
 * The two tests run `useAccountQuery` inside a small component under fake timers and move the
 * clock by hand, to see when a figure is asked for, kept and dropped. Both use the app's own query
 * client and session store, and swap the reply of the `ask` mock through `answer`. The first
 * leaves a token and a cached figure behind, so the second clears the cache and sets the token
 * itself.
 */
import { QueryClientProvider } from '@tanstack/react-query'
import { act, render, screen } from '@testing-library/react-native'
import { accountRecord } from '#/core/api/accountQuery'
import { queryClient } from '#/core/api/queryClient'
import { ScreenInFront } from '#/core/overlays/Overlay'
import { LoadFailed } from '#/core/ui/states'
import { Text } from '#/core/ui/text'
import { useSession } from './session'
import { useAccountQuery } from './useAccountQuery'

let answer: () => unknown
/**
 * Looks `answer` up at each call, so a new assignment changes what the next poll gets.
 */
const ask = jest.fn(async () => answer())
const riskQuery = accountRecord({
  queryKey: ['margin', 'risk'],
  ask,
  read: ({ level }) => String(level),
  refetchInterval: 15_000,
})

function Risk() {
  const query = useAccountQuery(riskQuery)
  // The way to retry needs both an error and no data: after a failed poll, a figure still young
  // enough stays.
  return query.isError && !query.data ? <LoadFailed onRetry={() => {}} /> : <Text>{query.data ?? '--'}</Text>
}
const wait = (seconds: number) => act(() => jest.advanceTimersByTimeAsync(seconds * 1000))

test('a figure that could not be read for over a minute is unknown; a wrong answer never renews it', async () => {
  jest.useFakeTimers()
  answer = () => ({ level: '1.74x' })
  await render(
    <QueryClientProvider client={queryClient}>
      <Risk />
    </QueryClientProvider>,
  )
  await wait(1)
  expect(ask).not.toHaveBeenCalled()
  await act(() => useSession.setState({ token: 'mine' }))
  await wait(1)
  expect(screen.getByText('1.74x')).toBeTruthy()

  // The limit and its five seconds of grace end between the two checks, at about 40 and 80 seconds
  // after the last good answer.
  answer = () => 'busy'
  await wait(40)
  expect(screen.getByText('1.74x')).toBeTruthy()
  await wait(40)
  expect(screen.queryByText('1.74x')).toBeNull()
  expect(screen.getByText('Retry')).toBeTruthy()

  answer = () => ({ level: '1.02x' })
  await wait(20)
  expect(screen.getByText('1.02x')).toBeTruthy()
})

test('below another screen nothing is asked and nothing dropped; back in front, an old figure soon goes', async () => {
  jest.useFakeTimers()
  queryClient.clear()
  useSession.setState({ token: 'mine' })
  answer = () => ({ level: '1.74x' })
  const risk = (inFront: boolean) => (
    <QueryClientProvider client={queryClient}>
      <ScreenInFront value={inFront}>
        <Risk />
      </ScreenInFront>
    </QueryClientProvider>
  )
  await render(risk(true))
  await wait(1)
  await screen.rerender(risk(false))
  ask.mockClear()
  // Six minutes outlast React Query's default of five for answers nobody uses. The covered
  // component stays subscribed, so its figure is still there on return.
  await wait(6 * 60)
  expect(ask).not.toHaveBeenCalled()

  // Never settles, so neither a new answer nor an error can be what removes the old figure: only
  // its age can.
  answer = () => new Promise(() => {})
  await screen.rerender(risk(true))
  expect(screen.getByText('1.74x')).toBeTruthy()
  expect(ask).toHaveBeenCalledTimes(1)
  // Longer than the grace of five seconds. With no error, the component then falls back to "--".
  await wait(7)
  expect(screen.getByText('--')).toBeTruthy()
})
