/*
 * Opens a question from a small button, renders the page again with one thing changed, and expects
 * the question to go without its action having run.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native'
import { Pressable } from 'react-native'
import { OverlayHost, ScreenInFront } from '#/core/overlays/Overlay'
import { Text } from '#/core/ui/text'
import { useQuestion } from './useQuestion'

const sell = jest.fn()

function Sell({ position }: { position: string }) {
  const ask = useQuestion({ about: position })
  return (
    <Pressable role="button" onPress={() => ask({ title: 'Sell?', message: position, onConfirm: sell })}>
      <Text>Sell</Text>
    </Pressable>
  )
}
/**
 * The tree keeps its shape between renders, so `Sell` stays mounted and sees a new subject or
 * context. Without a position it is unmounted, which runs the hook's cleanup as well.
 */
const page = (position?: string, inFront = true) => (
  <OverlayHost>
    <ScreenInFront value={inFront}>{position && <Sell position={position} />}</ScreenInFront>
  </OverlayHost>
)
const tap = (name: string) => fireEvent.press(screen.getByText(name))

test.each([
  ['its subject is another one', page('ETH')],
  ['its subject is gone', page()],
  ['another screen covers its own', page('BTC', false)],
])('a question goes when %s', async (_when, next) => {
  const view = await render(page('BTC'))
  await tap('Sell')
  await act(() => view.rerender(next))
  await waitFor(() => expect(screen.queryByText('Sell?')).toBeNull())
  expect(sell).not.toHaveBeenCalled()
})
