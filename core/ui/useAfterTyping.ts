import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react'

/** Fields that hold something which isn't drawn yet. */
const undrawn = new Set<object>()

/**
 * For whatever people type or step. A busy phone hands over several keys and touches at once, and draws only after them:
 * `latest` knows each of them already.
 */
export function useTyped<Value>(value: Value, onChange: (value: Value) => void) {
  const field = useRef(value)
  // It also draws where the form refuses what was typed, and would draw nothing.
  const [typed, setTyped] = useState<{ value?: Value }>({})
  useLayoutEffect(() => {
    field.current = value
    return () => void undrawn.delete(field)
  })
  return {
    /** The last that people have typed, whatever stands there now. */
    typed: typed.value,
    latest: () => field.current,
    change(next: Value): void {
      field.current = next
      undrawn.add(field)
      setTyped({ value: next })
      onChange(next)
    },
  }
}

/**
 * What was drawn before the last key knows nothing of it. A press that comes together with that key waits until it is
 * drawn, and then does what the button does by now. Any other press runs at once.
 */
export function useAfterTyping(onPress: (() => void) | undefined): (() => void) | undefined {
  // React draws this number together with everything that was typed before it.
  const [presses, setPresses] = useState(0)
  const done = useRef(0)
  const press = useEffectEvent(() => onPress?.())
  useEffect(() => {
    for (; done.current < presses; done.current++) press()
  }, [presses])
  return onPress && (() => (undrawn.size > 0 ? setPresses((before) => before + 1) : onPress()))
}
