import type { ReactNode } from 'react'
import { Platform, Pressable, StyleSheet, View } from 'react-native'
import { colors, radius, spacing } from '#/core/theme/theme'
import { Outcome } from './states'

interface FloatingOutcomeProps {
  problem: string
  success: string
  onClose: () => void
  /** What stands right above, and goes while there is a message: parts of it would stick out from under that. */
  over?: ReactNode
  /** What the message must not cover, such as the button that was pressed. */
  children: ReactNode
}

/**
 * Tells what came of a press right above `children`, and over what stands there: in a tight form the button would move
 * from under the finger otherwise, or out of sight. A tap takes it away.
 */
export function FloatingOutcome({ problem, success, onClose, over, children }: FloatingOutcomeProps) {
  const isShown = problem !== '' || success !== ''
  return (
    <>
      {over && (
        // Without `collapsable`, Android would make it anew with each outcome, under a finger that drags a slider.
        <View collapsable={false} style={isShown && styles.covered}>
          {over}
        </View>
      )}
      <View pointerEvents="box-none" style={styles.reach}>
        <View pointerEvents="box-none" style={styles.above}>
          {isShown && (
            // Only for fingers: a screen reader reads the message, and can press what it covers.
            <Pressable accessible={false} tabIndex={-1} onPress={onClose} style={styles.bubble}>
              <Outcome of={{ problem, success }} />
            </Pressable>
          )}
        </View>
        {children}
      </View>
    </>
  )
}

/** Room for the message above the button. Touches beside the message pass through. */
const REACH = 240

const styles = StyleSheet.create({
  // At 0, Android's screen reader would skip the slider, with which its user mends a refused order. Browsers' don't.
  covered: { opacity: Platform.OS === 'web' ? 0 : 0.001 },
  reach: { marginTop: -REACH },
  above: { height: REACH, justifyContent: 'flex-end', paddingBottom: spacing.sm },
  bubble: {
    borderRadius: radius.md,
    backgroundColor: colors.card,
    boxShadow: '0 4px 14px rgba(0, 0, 0, 0.35)',
    // In a browser, what can be pressed can't be selected otherwise, and people may want to copy an error.
    userSelect: 'text',
  },
})
