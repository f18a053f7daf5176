import { useEffect, useRef, useState } from 'react'
import { Keyboard, View, type HostInstance } from 'react-native'

/**
 * Stands below a scrolling form and takes the place of the keyboard, so that the form scrolls above it. The app
 * draws behind the system's bars, and there Android no longer makes the window smaller by itself.
 */
export function KeyboardRoom() {
  const view = useRef<HostInstance>(null)
  const [height, setHeight] = useState(0)

  useEffect(() => {
    const shown = Keyboard.addListener('keyboardDidShow', ({ endCoordinates }) => {
      view.current?.measureInWindow((_x, top, _width, taken) =>
        setHeight(Math.max(0, top + taken - endCoordinates.screenY)),
      )
    })
    const hidden = Keyboard.addListener('keyboardDidHide', () => setHeight(0))
    return () => {
      shown.remove()
      hidden.remove()
    }
  }, [])

  return <View ref={view} collapsable={false} style={{ height }} />
}
