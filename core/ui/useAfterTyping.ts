import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react'

/** Fields that hold something which isn't drawn yet. */
const undrawn = new Set<object>()

/** `value` as it was one drawing ago: a sheet is drawn only after the screen that holds what is typed in it. */
function useLater<Value>(value: Value): Value {
  const [later, setLater] = useState(value)
  // eslint-disable-next-line react/set-state-in-effect
  useLayoutEffect(() => setLater(value), [value])
  return later
}

/**
 * For whatever people type or step. A busy phone hands over several keys and touches at once, and draws only after them:
 * `latest` knows each of them already.
 */
export function useTyped<Value>(value: Value, onChange: (value: Value) => void) {
  const [typed, setTyped] = useState<{ value: Value; over: Value }>()
  const isAnswered = useLater(typed) === typed
  const shown = typed && !isAnswered && value === typed.over ? typed.value : value
  const field = useRef(value)
  useLayoutEffect(() => {
    field.current = shown
    return () => void undrawn.delete(field)
  })
  return {
    /** What was typed stands until its form has answered: back to the old text and on again, the caret would lose its place. */
    shown,
    /** Whether people have typed it, and not the app. */
    isTyped: shown === typed?.value,
    latest: () => field.current,
    change(next: Value): void {
      field.current = next
      undrawn.add(field)
      setTyped({ value: next, over: value })
      onChange(next)
    },
  }
}

/**
 * What was drawn before the last key knows nothing of it. A press that comes together with that key waits until it is
 * drawn, and then does what the button does by now. Any other press runs at once.
 */
export function useAfterTyping(onPress: (() => void) | undefined): (() => void) | undefined {
  const presses = useRef({ made: 0, done: 0 })
  // React draws this number together with everything that was typed before it.
  const [pressed, setPressed] = useState(0)
  const drawn = useLater(pressed)
  const press = useEffectEvent(() => onPress?.())
  useEffect(() => {
    for (; presses.current.done < drawn; presses.current.done++) press()
  }, [drawn])
  // Whoever has left the tab meanwhile expects no order on return.
  useEffect(() => () => void (presses.current.done = presses.current.made), [])
  return onPress && (() => (undrawn.size > 0 ? setPressed(++presses.current.made) : onPress()))
}
