import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react'

/** Fields that hold something which isn't rendered yet. */
const undrawn = new Set<object>()

/** `value`, one render late: a sheet renders only after the screen that holds what is typed in it. */
function useLater<Value>(value: Value): Value {
  const [later, setLater] = useState(value)
  // eslint-disable-next-line react/set-state-in-effect
  useLayoutEffect(() => setLater(value), [value])
  return later
}

/**
 * For whatever people type, step or choose. A busy phone hands over several keys and touches at once, and renders only
 * after them: `latest` knows each of them already.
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
    /** What was typed, until the form has rendered it. With the old text in between, the caret would lose its place. */
    shown,
    /** Whether the user has typed what is shown, and not the app. */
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

/** Wraps the `onPress` of a button that changes what is typed or chosen, such as MAX. */
export function useChanging(onPress: () => void): () => void {
  const { change } = useTyped(undefined, onPress)
  return () => change(undefined)
}

/**
 * Wraps an `onPress`, which knows only what was typed before the last render. A press that comes together with a key
 * waits until the key is rendered, and then runs the newest `onPress`. Any other press runs at once.
 */
export function useAfterTyping(onPress: (() => void) | undefined): (() => void) | undefined {
  const presses = useRef({ made: 0, done: 0 })
  // React renders this number together with everything that was typed before it.
  const [pressed, setPressed] = useState(0)
  const drawn = useLater(pressed)
  const press = useEffectEvent(() => onPress?.())
  useEffect(() => {
    for (; presses.current.done < drawn; presses.current.done++) press()
  }, [drawn])
  // Drops the presses that still wait when the tab is left: nobody expects an order on return.
  useEffect(() => () => void (presses.current.done = presses.current.made), [])
  return onPress && (() => (undrawn.size > 0 ? setPressed(++presses.current.made) : onPress()))
}
