import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native'
import { Pressable } from 'react-native'
import { OverlayHost, ScreenInFront } from '#/core/overlays/Overlay'
import { Text } from '#/core/ui/text'
import { agreedDeal, useQuestion } from './useQuestion'

const sell = jest.fn()
let price: number | undefined
let isAskedTwice = false

function Sell({ position, worse }: { position: string; worse: 'lower' | 'higher' }) {
  const ask = useQuestion({ about: position, price: () => price, again: () => press() })
  const askTwice = () =>
    ask({ title: 'Sell once more?', message: position, deal: agreedDeal(), onConfirm: sell })
  const onConfirm = () => (isAskedTwice ? askTwice() : sell())
  const press = () => ask({ title: `Sell at ${price || '--'}?`, message: position, worse, onConfirm })
  return (
    <Pressable role="button" onPress={press}>
      <Text>Sell</Text>
    </Pressable>
  )
}
const page = (position?: string, inFront = true, worse: 'lower' | 'higher' = 'lower') => (
  <OverlayHost>
    <ScreenInFront value={inFront}>{position && <Sell position={position} worse={worse} />}</ScreenInFront>
  </OverlayHost>
)
const tap = (name: string) => fireEvent.press(screen.getByText(name))
const isGone = (title: string) => waitFor(() => expect(screen.queryByText(title)).toBeNull())

beforeEach(() => {
  price = 100
  isAskedTwice = false
  sell.mockReset()
})

test('what is confirmed is what was asked, at a price like the one that was shown', async () => {
  await render(page('BTC'))
  await tap('Sell')
  price = 99.5
  await tap('Confirm')
  expect(sell).toHaveBeenCalledTimes(1)

  await tap('Sell')
  price = 60
  await tap('Confirm')
  await screen.findByText('Sell at 60?')
  expect(screen.getByText(/^The price has changed since you were asked\./)).toBeTruthy()
  price = 0
  await tap('Confirm')
  await screen.findByText('Sell at --?')
  expect(screen.queryByText(/^The price has changed/)).toBeNull()
  expect(sell).toHaveBeenCalledTimes(1)
  // No price was shown this time, so none can have got worse.
  price = 50
  await tap('Confirm')
  expect(sell).toHaveBeenCalledTimes(2)
})

test('while the price falls fast, the third question sells; the next press is asked about as strictly as the first', async () => {
  await render(page('BTC'))
  await tap('Sell')
  for (const next of [97, 94]) {
    price = next
    await tap('Confirm')
    await screen.findByText(`Sell at ${next}?`)
  }
  price = 91
  await tap('Confirm')
  expect(sell).toHaveBeenCalledTimes(1)
  await tap('Sell')
  price = 90
  await tap('Confirm')
  await screen.findByText('Sell at 90?')
  expect(sell).toHaveBeenCalledTimes(1)
})

test('where a press leads to two questions, such as after a lost answer, the second tolerates twice as much', async () => {
  isAskedTwice = true
  await render(page('BTC'))
  await tap('Sell')
  price = 99.5
  await tap('Confirm')
  await screen.findByText('Sell once more?')
  price = 97
  await tap('Confirm')
  await screen.findByText('Sell at 97?')
  await tap('Confirm')
  await screen.findByText('Sell once more?')
  price = 90
  await tap('Confirm')
  expect(sell).toHaveBeenCalledTimes(1)
})

test('a purchase is asked about again when its price has risen, not when it has fallen', async () => {
  await render(page('BTC', true, 'higher'))
  await tap('Sell')
  price = 60
  await tap('Confirm')
  expect(sell).toHaveBeenCalledTimes(1)
  await tap('Sell')
  price = 100
  await tap('Confirm')
  await screen.findByText('Sell at 100?')
  expect(sell).toHaveBeenCalledTimes(1)
})

test.each([
  ['its subject is another one', page('ETH')],
  ['its subject is gone', page()],
  ['another screen covers its own', page('BTC', false)],
])('a question goes when %s', async (_when, next) => {
  const view = await render(page('BTC'))
  await tap('Sell')
  await act(() => view.rerender(next))
  await isGone('Sell at 100?')
  expect(sell).not.toHaveBeenCalled()
})
