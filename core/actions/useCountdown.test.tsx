/*
 * Moves the clock on without firing timers, and expects the seconds left to follow the clock
 * instead of the ticks.
 */
import { act, renderHook } from '@testing-library/react-native'
import { useCountdown } from './useCountdown'

test('a countdown goes on while the phone has stopped the timers of an app that is away', async () => {
  jest.useFakeTimers()
  const { result } = await renderHook(useCountdown)
  const second = () => act(async () => jest.advanceTimersByTime(1000))
  await act(async () => result.current.start(60))
  await second()
  expect(result.current.seconds).toBe(59)

  // 60 - 1 - 50 - 1 leaves 8, where counting ticks alone would show 58.
  jest.setSystemTime(Date.now() + 50_000)
  await second()
  expect(result.current.seconds).toBe(8)

  jest.setSystemTime(Date.now() + 50_000)
  await second()
  expect(result.current.seconds).toBe(0)
})
