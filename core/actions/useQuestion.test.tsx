import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native'
import { Pressable } from 'react-native'
import { OverlayHost } from '#/core/overlays/Overlay'
import { Text } from '#/core/ui/text'
import { useQuestion } from './useQuestion'

const sell = jest.fn()
let price: number | undefined

function Sell({ position }: { position: string }) {
  const ask = useQuestion({ about: position, price: () => price, again: () => press() })
  const press = () => {
    if (price) ask({ title: `Sell at ${price}?`, message: position, worse: 'lower', onConfirm: sell })
  }
  return (
    <Pressable role="button" onPress={press}>
      <Text>Sell</Text>
    </Pressable>
  )
}
const page = (position?: string) => <OverlayHost>{position && <Sell position={position} />}</OverlayHost>
const tap = (name: string) => fireEvent.press(screen.getByText(name))
const isGone = (title: string) => waitFor(() => expect(screen.queryByText(title)).toBeNull())

beforeEach(() => {
  price = 100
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
  price = undefined
  await tap('Confirm')
  await isGone('Sell at 60?')
  expect(sell).toHaveBeenCalledTimes(1)
})

test.each(['another one', 'none'])('a question goes with its subject: now there is %s', async (next) => {
  const view = await render(page('BTC'))
  await tap('Sell')
  await act(() => view.rerender(page(next === 'none' ? undefined : 'ETH')))
  await isGone('Sell at 100?')
  expect(sell).not.toHaveBeenCalled()
})
