import { QueryClientProvider } from '@tanstack/react-query'
import { fireEvent, render, screen } from '@testing-library/react-native'
import { queryClient } from '#/core/api/queryClient'
import { initI18n } from '#/core/texts/i18n'
import { DepthLadder } from './OrderBookLadder'

initI18n()

test('a tap takes the price that stood there when the finger came down', async () => {
  jest.useFakeTimers()
  const taken = jest.fn()
  const book = (price: number) => ({
    asks: [{ price: price + 1, amount: 1 }],
    bids: [{ price: price - 1, amount: 1 }],
  })
  const ladder = (price: number) => (
    <QueryClientProvider client={queryClient}>
      <DepthLadder
        symbol="BTC/USDT"
        externalDepth={book(price)}
        externalTicker={{ close: price }}
        onPriceTap={taken}
      />
    </QueryClientProvider>
  )
  const { rerender } = await render(ladder(100))
  const move = async (price: number) => {
    jest.advanceTimersByTime(300)
    await rerender(ladder(price))
  }
  /** The phone tells of the touch `late` milliseconds after it. */
  const touch = async (price: RegExp, late = 0) => {
    const event = {
      // Only the native event knows when the finger came down.
      timeStamp: performance.now(),
      nativeEvent: { pageX: 0, pageY: 0, timestamp: performance.now() - late },
      currentTarget: { measure() {} },
      persist() {},
    }
    const row = screen.getByRole('button', { name: price })
    await fireEvent(row, 'responderGrant', event)
    return () => fireEvent(row, 'responderRelease', event)
  }

  await move(200)
  await (
    await touch(/^199/, 10)
  )()
  const lift = await touch(/^201/)
  await move(300)
  await lift()
  const liftFromMiddle = await touch(/^300/)
  await move(400)
  await liftFromMiddle()
  expect(taken.mock.calls).toEqual([[99], [201], [300]])

  // A scroll takes the touch away. A screen reader's press, which comes without one, takes the price of now.
  const row = screen.getByRole('button', { name: /^401/ })
  await touch(/^401/)
  await fireEvent(row, 'responderTerminate', { persist() {}, nativeEvent: {} })
  jest.advanceTimersByTime(3000)
  await move(500)
  await fireEvent(row, 'click', {})
  expect(taken).toHaveBeenLastCalledWith(501)
})
