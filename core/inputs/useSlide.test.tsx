import { fireEvent, render, screen } from '@testing-library/react-native'
import { Keyboard } from 'react-native'
import { PercentSlider } from './PercentSlider'

// A finger comes down at 40 % of a slider 200 wide. It lifts in the end, or the page scrolls and takes it away.
test.each([
  ['a tap', '4,-7', 'lifts', [42]],
  ['a tap while typing', '4,-7', 'lifts', []],
  ['a drag while typing', '12,-7 30,-8 56,-9', 'lifts', [68, 68]],
  ['a swipe up', '5,-90', 'lifts', []],
  ['a swipe up', '5,-20', 'scrolls', []],
  ['a drag aslant', '12,-7 30,-20', 'scrolls', []],
  ['a drag that strays', '12,-7 24,-9 44,-60 56,-90', 'lifts', [62, 68, 68]],
  ['a drag on a busy phone', '56,-40', 'lifts', [68]],
  ['a drag beside another finger', '12,-7 24,-9 44,-60 -60,0,1', 'lifts', [62]],
])('%s (%s) that %s picks %j', async (name, path, end, picked) => {
  jest.spyOn(Keyboard, 'isVisible').mockReturnValue(name.endsWith('while typing'))
  const onChange = jest.fn()
  await render(<PercentSlider value={0} onChange={onChange} />)
  const track = screen.getByRole('slider')
  await fireEvent.layout(track, { width: 200 })
  const at = (x = 0, y = 0, identifier = 0) => ({
    nativeEvent: { identifier, locationX: 80 + x, pageX: 100 + x, pageY: 500 + y },
  })
  const moves = path.split(' ').map((place) => at(...place.split(',').map(Number)))

  let [holder] = track.children as [typeof track]
  let holdsPage: unknown = false
  await fireEvent(holder, 'responderGrant', at())
  for (const move of moves) {
    if (holder !== track && (await fireEvent(track, 'moveShouldSetResponder', move))) {
      holder = track
      holdsPage = await fireEvent(holder, 'responderGrant', move)
    }
    if (holder === track) await fireEvent(holder, 'responderMove', move)
  }
  if (end === 'lifts') await fireEvent(holder, 'responderRelease', moves.at(-1))
  expect(onChange.mock.calls.flat()).toEqual(picked)
  expect(holdsPage).toBe(holder === track)
})

test("a screen reader's double tap doesn't move the slider", async () => {
  const onChange = jest.fn()
  await render(<PercentSlider value={50} onChange={onChange} />)
  const slider = screen.getByRole('slider')
  for (const { name: actionName } of slider.props.accessibilityActions)
    await fireEvent(slider, 'accessibilityAction', { nativeEvent: { actionName } })
  expect(slider.props.accessibilityActions).toContainEqual({ name: 'activate' })
  expect(onChange.mock.calls).toEqual([[55], [45]])
})
