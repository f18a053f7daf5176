/*
 * Puts a titled card with a close button over a shade and lets its content scroll. The opener owns
 * `visible`; the cross, a tap on the shade and the system's back all lead to the same `onClose`,
 * which has to set it to false.
 */
import type { ReactNode } from 'react'
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native'
import { colors, radius, spacing } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { Title } from '#/core/ui/text'
import { useInsets } from '#/core/ui/useInsets'
import { CloseButton } from './CloseButton'
import { Overlay } from './Overlay'
import { Shade } from './Shade'

interface DialogCardProps {
  visible: boolean
  onClose: () => void
  /**
   * Also the label of the overlay as a whole.
   */
  title: string
  /** Beside the title. */
  mark?: ReactNode
  children?: ReactNode
}

/** A card in the middle of the screen, for a short form or the details of one thing. */
export function DialogCard({ visible, onClose, title, mark, children }: DialogCardProps) {
  // The card takes at most 85% of the window, so 680 points of 800. Shorter content makes a
  // shorter card.
  const { height } = useWindowDimensions()
  const { top, bottom } = useInsets()
  // `box-none` passes taps beside the card on to the shade below. `handled` lets a button in the
  // content react to the first tap while the keyboard is open, instead of that tap only closing
  // the keyboard.
  return (
    <Overlay visible={visible} onRequestClose={onClose} label={title}>
      <Shade onPress={onClose} />
      <View
        pointerEvents="box-none"
        style={[styles.centre, { paddingTop: top + spacing.lg, paddingBottom: bottom + spacing.lg }]}
      >
        <View style={[styles.card, { maxHeight: height * 0.85 }]}>
          <Row style={styles.head}>
            <Row style={styles.title}>
              <Title>{title}</Title>
              {mark}
            </Row>
            <CloseButton onPress={onClose} />
          </Row>
          <ScrollView
            keyboardShouldPersistTaps="handled"
            style={styles.scroll}
            contentContainerStyle={styles.content}
          >
            {children}
          </ScrollView>
        </View>
      </View>
    </Overlay>
  )
}

/**
 * Card and scroll area may both shrink, so in a tight space the content scrolls and the head with
 * its cross stays in view.
 */
const styles = StyleSheet.create({
  centre: { flex: 1, alignItems: 'center', justifyContent: 'center', paddingHorizontal: spacing.lg },
  card: {
    flexShrink: 1,
    width: '100%',
    maxWidth: 440,
    backgroundColor: colors.card,
    borderRadius: radius.xl,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: colors.border,
  },
  head: {
    paddingTop: spacing.md,
    paddingLeft: spacing.lg,
    paddingRight: spacing.sm,
  },
  title: { flex: 1, flexWrap: 'wrap', gap: spacing.sm },
  scroll: { flexGrow: 0, flexShrink: 1 },
  content: { gap: spacing.md, padding: spacing.lg, paddingTop: spacing.md },
})
