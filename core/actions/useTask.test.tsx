/*
 * Drives `run` with promises that the test settles by hand, so that presses fall before, during
 * and after the work.
 */
import { act, renderHook } from '@testing-library/react-native'
import { useTask } from './useTask'

test('two presses in the same moment do the work once, and the next one after its end does it again', async () => {
  const ends: (() => void)[] = []
  const work = () => new Promise<void>((end) => ends.push(end))
  const { result } = await renderHook(useTask)
  const press = () => void result.current.run(work)
  // Both presses come before React has rendered `busy`, so only the ref that `run` sets at once
  // can turn the second away.
  await act(async () => {
    press()
    press()
  })
  await act(async () => press())
  expect([ends.length, result.current.busy]).toEqual([1, true])
  await act(async () => ends[0]!())
  expect(result.current.busy).toBe(false)
  await act(async () => press())
  expect([ends.length, result.current.busy]).toEqual([2, true])
})

test('work that fails leaves the next press free', async () => {
  const { result } = await renderHook(useTask)
  // The failure still reaches the caller; `finally` clears the ref and `busy` on its way.
  await act(() => expect(result.current.run(() => Promise.reject(new Error('Busy')))).rejects.toThrow('Busy'))
  expect(result.current.busy).toBe(false)
  const work = jest.fn(async () => {})
  await act(() => result.current.run(work))
  expect(work).toHaveBeenCalledTimes(1)
})
