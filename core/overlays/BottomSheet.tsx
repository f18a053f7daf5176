import { useEffect, useRef, type ReactNode } from 'react'
import {
  Animated,
  Pressable,
  ScrollView,
  StyleSheet,
  View,
  useWindowDimensions,
  type GestureResponderEvent,
} from 'react-native'
import { IconArrowBack } from '#/core/icons/icons'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Row } from '#/core/ui/layout'
import { followsFinger, useMotion, useNativeDriver } from '#/core/ui/motion'
import { useReduceMotion } from '#/core/ui/systemSettings'
import { Title } from '#/core/ui/text'
import { useInsets } from '#/core/ui/useInsets'
import { CloseButton } from './CloseButton'
import { Overlay, useOverlayState } from './Overlay'
import { Shade } from './Shade'

interface BottomSheetProps {
  visible: boolean
  onClose: () => void
  title?: string
  /** A line above the title: what kind of thing it is. */
  kicker?: ReactNode
  /** For content that scrolls by itself, such as a long list: the sheet then only limits its height. */
  ownScroll?: boolean
  /**
   * No tap beside it and no pull closes the sheet: only its content and the system's back do. 'arrow' puts a back arrow
   * at its head, 'cross' the usual button.
   */
  firm?: boolean | 'arrow' | 'cross'
  children?: ReactNode
}

/** Closes by its button, a tap beside it, the system's back, or a pull on its head. */
export function BottomSheet({ visible, onClose, title, firm = false, ...sheet }: BottomSheetProps) {
  const { top } = useInsets()
  return (
    <Overlay visible={visible} onRequestClose={onClose} label={title}>
      <Shade onPress={firm ? undefined : onClose} />
      {/* Keeps a tall sheet below the status bar while the keyboard is open. */}
      <View pointerEvents="none" style={[styles.above, { minHeight: top }]} />
      <Sheet {...sheet} title={title} firm={firm} onClose={onClose} />
    </Overlay>
  )
}

function Sheet({ title, kicker, ownScroll, firm, onClose, children }: Omit<BottomSheetProps, 'visible'>) {
  const { progress } = useOverlayState()
  const { bottom } = useInsets()
  const { height } = useWindowDimensions()
  const reduceMotion = useReduceMotion()
  const { pulled, ...pull } = usePull(onClose)

  const rise = progress.interpolate({ inputRange: [0, 1], outputRange: [reduceMotion ? 0 : 240, 0] })
  const room = { paddingBottom: bottom + spacing.lg }
  return (
    <Animated.View
      style={[
        styles.sheet,
        { maxHeight: height * 0.9, transform: [{ translateY: Animated.add(rise, pulled) }] },
        ownScroll && room,
      ]}
    >
      <View style={[styles.head, firm ? styles.firmHead : followsFinger]} {...(!firm && pull)}>
        {!firm && <View style={styles.grip} />}
        <Row style={styles.titleRow}>
          {firm === 'arrow' && <BackArrow onPress={onClose} />}
          <View style={[styles.title, kicker !== undefined && styles.twoLines]}>
            {kicker}
            {title ? (
              <Title numberOfLines={2} style={firm === 'arrow' && styles.centred}>
                {title}
              </Title>
            ) : null}
          </View>
          {(!firm || firm === 'cross') && <CloseButton onPress={onClose} />}
          {firm === 'arrow' && <View style={styles.arrow} />}
        </Row>
      </View>
      {ownScroll ? (
        children
      ) : (
        <ScrollView
          keyboardShouldPersistTaps="handled"
          style={styles.scroll}
          contentContainerStyle={[styles.content, room]}
        >
          {children}
        </ScrollView>
      )}
    </Animated.View>
  )
}

function BackArrow({ onPress }: { onPress: () => void }) {
  const { t } = useTranslation()
  return (
    <Pressable
      role="button"
      aria-label={t('common.back')}
      hitSlop={6}
      onPress={onPress}
      style={fades(styles.arrow)}
    >
      <IconArrowBack color={colors.text} />
    </Pressable>
  )
}

const FAR = 90
const FAST = 0.7

/** Follows a drag downwards. Far or fast enough it closes the sheet, otherwise the sheet springs back. */
function usePull(onClose: () => void) {
  const pulled = useMotion(0)
  const { visible } = useOverlayState()
  const open = useRef(visible)
  useEffect(() => {
    open.current = visible
    if (visible) pulled.setValue(0)
  }, [visible, pulled])

  const start = useRef({ y: 0, at: 0 })
  const distance = (event: GestureResponderEvent) => Math.max(0, event.nativeEvent.pageY - start.current.y)
  const springBack = () => {
    if (open.current)
      Animated.spring(pulled, { toValue: 0, friction: 9, tension: 80, useNativeDriver }).start()
  }
  return {
    pulled,
    onStartShouldSetResponder: () => true,
    onResponderTerminationRequest: () => false,
    onResponderGrant: (event: GestureResponderEvent) => {
      start.current = { y: event.nativeEvent.pageY, at: event.nativeEvent.timestamp }
    },
    onResponderMove: (event: GestureResponderEvent) => pulled.setValue(distance(event)),
    onResponderRelease: (event: GestureResponderEvent) => {
      const speed = distance(event) / Math.max(1, event.nativeEvent.timestamp - start.current.at)
      if (distance(event) > FAR || (distance(event) > 20 && speed > FAST)) onClose()
      // The opener may keep the sheet, for instance while it is busy.
      requestAnimationFrame(springBack)
    },
    onResponderTerminate: springBack,
  }
}

const styles = StyleSheet.create({
  above: { flexGrow: 1 },
  sheet: {
    flexShrink: 1,
    width: '100%',
    maxWidth: 560,
    alignSelf: 'center',
    backgroundColor: colors.card,
    borderTopLeftRadius: radius.xl,
    borderTopRightRadius: radius.xl,
    borderWidth: 1,
    borderBottomWidth: 0,
    borderColor: colors.border,
  },
  head: { paddingTop: spacing.sm, paddingBottom: spacing.sm },
  firmHead: { paddingTop: spacing.lg, paddingBottom: spacing.md },
  grip: {
    width: 36,
    height: 4,
    borderRadius: radius.full,
    alignSelf: 'center',
    backgroundColor: colors.muted,
  },
  titleRow: { paddingLeft: spacing.lg, paddingRight: spacing.md },
  title: { flex: 1, gap: 4 },
  centred: { textAlign: 'center' },
  arrow: { width: 36, height: 36, alignItems: 'center', justifyContent: 'center' },
  // Room for the grip.
  twoLines: { paddingTop: spacing.sm },
  scroll: { flexGrow: 0, flexShrink: 1 },
  content: { paddingHorizontal: spacing.lg },
})
