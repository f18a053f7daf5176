import { useEffectEvent, useLayoutEffect, useRef, useState } from 'react'

/**
 * `value`, one render late. What is typed in a sheet is held by its screen, which renders first and hands it to the sheet
 * with the next render.
 */
function useLater<Value>(value: Value): Value {
  const [later, setLater] = useState(value)
  // eslint-disable-next-line react/set-state-in-effect
  useLayoutEffect(() => setLater(value), [value])
  return later
}

let isPressed = false
/** True from a press until the render that it waits for: what is touched or typed in between must not change it. */
export const isPressWaiting = (): boolean => isPressed

/**
 * Wraps the `onPress` of a button that acts. A busy phone hands over several keys and touches at once, and renders only
 * after them. So a press waits for the next render, and then runs the newest `onPress`, which knows all that was typed
 * and chosen before. By then the button may be disabled, and a double tap is one press.
 *
 * No other touch counts until then. Where something else than a press waits, such as a field that was left, `isPress` is
 * false, and touches count.
 */
export function useAfterRender<Press extends (() => void) | undefined>(onPress: Press, isPress = true) {
  const waits = useRef(false)
  // React renders this number together with everything that was typed or chosen before.
  const [presses, setPresses] = useState(0)
  const rendered = useLater(presses)
  const press = useEffectEvent(() => onPress?.())
  // Runs also when a hidden tab is shown again: nobody expects an order then.
  useLayoutEffect(() => void (waits.current = false), [])
  // Layout effects, since `useFormInSight` looks at the form right after the press.
  useLayoutEffect(() => {
    if (waits.current) press()
    waits.current = false
  }, [rendered])
  return (
    onPress &&
    (() => {
      waits.current = true
      setPresses((made) => made + 1)
      if (!isPress) return
      isPressed = true
      // Microtasks run once everything has been handed over.
      queueMicrotask(() => (isPressed = false))
    })
  )
}

/** For fields that show what was typed before their form does, and count on from there. */
export function useTyped<Value>(value: Value, onChange: (value: Value) => void) {
  const [typed, setTyped] = useState<{ value: Value; over: Value }>()
  const isAnswered = useLater(typed) === typed
  const shown = typed && !isAnswered && value === typed.over ? typed.value : value
  const field = useRef(value)
  useLayoutEffect(() => {
    field.current = shown
  })
  return {
    /** What was typed, until the form has rendered it. With the old text in between, the caret would lose its place. */
    shown,
    /** What the user has typed last, also after the app has written something else. */
    typed: typed?.value,
    /** Knows every key already, also before the next render. */
    latest: () => field.current,
    change(next: Value): void {
      field.current = next
      setTyped({ value: next, over: value })
      onChange(next)
    },
  }
}
