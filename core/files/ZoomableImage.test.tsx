/*
 * Replays a pinch, a drag with one finger and an interruption by the system on ZoomableImage, and
 * reads the transform of the view around the picture.
 */
import { fireEvent, render, screen } from '@testing-library/react-native'
import { ZoomableImage } from './ZoomableImage'

test('after a swipe home in the middle of a drag the picture stays where it was left', async () => {
  await render(<ZoomableImage uri="a.png" label="Receipt" />)
  const frame = screen.root!
  const touch = (event: string, ...touches: [pageX: number, pageY: number][]) =>
    fireEvent(frame, event, {
      nativeEvent: { touches: touches.map(([pageX, pageY]) => ({ pageX, pageY })), timestamp: 0 },
    })
  const picture = () => screen.getByLabelText('Receipt').parent?.props.style
  await fireEvent.layout(frame, { width: 400, height: 800 })
  // In a frame of 400 by 800 the middle is at (200, 400). The fingers start 100 apart around it
  // and end 200 apart, which gives scale 2. One finger then goes from 100 to 130, which gives
  // translateX 30.
  await touch('responderGrant', [150, 400], [250, 400])
  await touch('responderMove', [100, 400], [300, 400])
  await touch('responderMove', [100, 400])
  await touch('responderMove', [130, 400])
  const left = picture()
  expect(left).toMatchObject({ transform: [{ translateX: 30 }, { translateY: 0 }, { scale: 2 }] })
  await touch('responderTerminate')
  // One finger again, as before the interruption. Had the old hold survived, this would count as a
  // drag from (100, 400) to (300, 200) and the picture would jump.
  await touch('responderGrant', [300, 200])
  expect(picture()).toEqual(left)
})
