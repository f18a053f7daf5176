import type { ReactNode } from 'react'
import { Keyboard, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native'
import { noteTouch } from './lastTouch'
import { isPressWaiting } from './useAfterRender'

interface BehindProps {
  covered: boolean
  /** Fills its parent when left out. */
  style?: StyleProp<ViewStyle>
  children: ReactNode
}

/** While `covered`, nothing in here takes touches or keys or is read out, though it is still drawn. */
export function Behind({ covered, style = styles.fill, children }: BehindProps) {
  // `inert` says all of it to a browser; React Native's types don't know it.
  const inert = { inert: covered }
  // A hardware keyboard still gets here: its Enter must press nothing, and no field may take its letters.
  const deaf = covered && { onClickCapture: stopHere, onFocus: Keyboard.dismiss }
  return (
    <View
      // Android leaves out views that only arrange others. This one would come and go with `covered`, and each time all
      // that it holds would be taken off the window and put back.
      collapsable={false}
      style={style}
      pointerEvents={covered ? 'none' : 'auto'}
      onStartShouldSetResponderCapture={(touch) => {
        noteTouch(touch)
        // A tap on "Sell" that comes together with one on "Buy" must not turn that order round.
        return isPressWaiting()
      }}
      importantForAccessibility={covered ? 'no-hide-descendants' : 'auto'}
      {...inert}
      {...deaf}
    >
      {children}
    </View>
  )
}

const stopHere = (event: { stopPropagation(): void }) => event.stopPropagation()

const styles = StyleSheet.create({ fill: { flex: 1 } })
