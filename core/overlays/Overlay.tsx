import {
  createContext,
  useContext,
  useEffect,
  useId,
  useInsertionEffect,
  useLayoutEffect,
  useRef,
  useState,
  type ComponentRef,
  type Dispatch,
  type ReactNode,
  type SetStateAction,
} from 'react'
import { Animated, KeyboardAvoidingView, StyleSheet, View } from 'react-native'
import { onTokenChange } from '#/core/api/token'
import { onBack } from '#/core/platform/back'
import { takeFocus } from '#/core/platform/focus'
import { useTranslation } from '#/core/texts/i18n'
import { Behind } from '#/core/ui/Behind'
import { ErrorBoundary } from '#/core/ui/ErrorBoundary'
import { easeOut, useMotion, useNativeDriver } from '#/core/ui/motion'
import { TouchRest } from './TouchRest'

interface OverlayProps {
  visible: boolean
  /** The system's back, or Escape. Without it the overlay stays until its opener hides it. */
  onRequestClose?: () => void
  /** What opened, for screen readers. */
  label?: string
  children?: ReactNode
}
interface Layer extends OverlayProps {
  id: string
  /** Hidden while another screen covers the one that opened it. It keeps its state. */
  away?: boolean
  /** Highest for the latest opening. Each starts with fresh state, even while the one before still fades out. */
  showing?: number
}

/** Whether the screen that something stands in is the one that people see. */
export const ScreenInFront = createContext(true)

const HostContext = createContext<Dispatch<SetStateAction<Layer[]>>>(() => {
  throw new Error('Not inside an OverlayHost')
})

interface OverlayState {
  /** 0 hidden, 1 shown. */
  progress: Animated.Value
  visible: boolean
}
const StateContext = createContext<OverlayState | undefined>(undefined)

/** For what moves together with the overlay it stands in. */
export function useOverlayState(): OverlayState {
  const state = useContext(StateContext)
  if (!state) throw new Error('Not inside an Overlay')
  return state
}

/** Whether the overlay around the caller is open. While it fades out it is still rendered, but no longer open. */
export const useIsOpen = (): boolean => useContext(StateContext)?.visible ?? true

/**
 * Shows its children over all screens and below the lock screen, whatever screen it is written in. They follow their
 * opener's state, but read the contexts of the app's root; while they fade out they stay as they last were.
 */
export function Overlay({ visible, onRequestClose, label, children }: OverlayProps) {
  const id = useId()
  const setLayers = useContext(HostContext)
  const away = !useContext(ScreenInFront)
  const wasVisible = useRef(false)

  // Layout effects: opener and overlay change in the same frame.
  useLayoutEffect(() => {
    // Otherwise React would keep an update for each render of a hidden overlay until the host renders, too.
    if (!visible && !wasVisible.current) return
    wasVisible.current = visible
    setLayers((layers) => withLayer(layers, { id, visible, away, onRequestClose, label, children }))
  }, [setLayers, id, visible, away, onRequestClose, label, children])
  // Layout effects end while a tab rests, too: its overlays are put away. Insertion effects end only when their
  // component has gone, and may set no state themselves.
  useLayoutEffect(() => () => setLayers((layers) => putAway(layers, id)), [setLayers, id])
  useInsertionEffect(
    () => () => queueMicrotask(() => setLayers((layers) => without(layers, id))),
    [setLayers, id],
  )

  return null
}

const putAway = (layers: Layer[], id: string) =>
  layers.map((layer) => (layer.id === id ? { ...layer, away: true } : layer))
const without = (layers: Layer[], id: string) => layers.filter((layer) => layer.id !== id)

function withLayer(layers: Layer[], next: Layer): Layer[] {
  const shown = layers.find((layer) => layer.id === next.id)
  if (next.visible)
    return shown?.visible
      ? layers.map((layer) => (layer === shown ? { ...next, showing: shown.showing } : layer))
      : [
          ...without(layers, next.id),
          { ...next, showing: Math.max(0, ...layers.map(({ showing = 0 }) => showing)) + 1 },
        ]
  if (!shown?.visible) return layers
  return layers.map((layer) => (layer === shown ? { ...shown, visible: false } : layer))
}

const isOpened = ({ id }: Layer) => id.startsWith(OPENED)
/** Questions about one account must not stay open for the next. Overlays of screens close with their screens. */
const withoutOpened = (layers: Layer[]) =>
  layers.some(isOpened) ? layers.filter((layer) => !isOpened(layer)) : layers

const OPENED = 'opened '
/** The first host shows what `openOverlay` opens. A new window's hosts may come before those of the old one go. */
const hosts = new Set<Dispatch<SetStateAction<Layer[]>>>()
const changeOpened: Dispatch<(layers: Layer[]) => Layer[]> = (change) => [...hosts][0]?.(change)
let opened = 0

/** For code that is no component and so has no place to write an `Overlay` in. Returns a function that closes it. */
export function openOverlay({ name = ++opened, label, onBack, children }: OpenedOverlay): () => void {
  const id = `${OPENED}${name}`
  const close = () => changeOpened((layers) => withLayer(layers, { id, visible: false }))
  changeOpened((layers) =>
    withLayer(layers, {
      id,
      visible: true,
      label,
      onRequestClose: () => onBack(close),
      children: children(close),
    }),
  )
  return close
}
interface OpenedOverlay {
  /** Takes the place of an open overlay of the same name instead of lying over it. */
  name?: string | number
  label: string
  onBack: (close: () => void) => void
  children: (close: () => void) => ReactNode
}

/** Stands in the app's frame around the screens; what opens over them is drawn here, the latest on top. */
export function OverlayHost({ children }: { children?: ReactNode }) {
  const [layers, setLayers] = useState<Layer[]>([])
  useLayoutEffect(() => {
    hosts.add(setLayers)
    const stop = onTokenChange(() => setLayers(withoutOpened))
    return () => {
      hosts.delete(setLayers)
      stop()
    }
  }, [])

  const open = layers.filter((layer) => layer.visible && !layer.away)
  const top = open.at(-1)
  return (
    <HostContext value={setLayers}>
      {children !== undefined && <Behind covered={top !== undefined}>{children}</Behind>}
      {layers.map((layer) => (
        <LayerView
          key={`${layer.id} ${layer.showing}`}
          layer={layer}
          covered={layer !== top}
          onBroken={() => setLayers((now) => without(now, layer.id))}
          onGone={() => setLayers((now) => now.filter((other) => other.id !== layer.id || other.visible))}
        />
      ))}
      <TouchRest top={top && `${top.id} ${top.showing}`} arrivals={top?.showing} />
    </HostContext>
  )
}

interface LayerViewProps {
  layer: Layer
  covered: boolean
  /** Removes the layer when the user leaves the error message that stands in place of its content. */
  onBroken: () => void
  onGone: () => void
}

function LayerView({ layer, covered, onBroken, onGone }: LayerViewProps) {
  const { visible, away = false, onRequestClose, label, children } = layer
  const shown = visible && !away
  const { t } = useTranslation()
  const progress = useMotion(0)
  const view = useRef<ComponentRef<typeof View>>(null)

  const latest = useRef({ onRequestClose, onGone })
  useLayoutEffect(() => {
    latest.current = { onRequestClose, onGone }
  })

  useEffect(() => {
    const motion = Animated.timing(progress, {
      toValue: shown ? 1 : 0,
      duration: shown ? 200 : 150,
      easing: easeOut,
      useNativeDriver,
    })
    motion.start(({ finished }) => {
      if (finished && !visible) latest.current.onGone()
    })
    return () => motion.stop()
  }, [shown, visible, progress])

  const leave = () => {
    onRequestClose?.()
    onBroken()
  }

  useLayoutEffect(() => {
    if (!shown) return
    // Listens once, so that the overlay opened last is asked first.
    const stopListening = onBack(() => {
      latest.current.onRequestClose?.()
      return true
    })
    const giveBackFocus = takeFocus(view.current)
    return () => {
      stopListening()
      giveBackFocus()
    }
  }, [shown])

  return (
    <Animated.View
      style={[StyleSheet.absoluteFill, { opacity: progress }]}
      pointerEvents={covered ? 'none' : 'auto'}
    >
      <Behind covered={covered}>
        <View ref={view} role="dialog" aria-modal aria-label={label} tabIndex={-1} style={styles.layer}>
          <KeyboardAvoidingView behavior="padding" style={styles.layer}>
            <ScreenInFront value={!away}>
              <StateContext value={{ progress, visible: shown }}>
                <ErrorBoundary leaveLabel={t('common.close')} onLeave={leave}>
                  {children}
                </ErrorBoundary>
              </StateContext>
            </ScreenInFront>
          </KeyboardAvoidingView>
        </View>
      </Behind>
    </Animated.View>
  )
}

const styles = StyleSheet.create({ layer: { flex: 1, outlineWidth: 0, outlineStyle: 'solid' } })
