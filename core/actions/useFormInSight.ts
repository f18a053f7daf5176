import { NavigationContext } from 'expo-router/react-navigation'
import { useContext, useInsertionEffect, useRef } from 'react'
import { ScreenInFront, useIsOpen } from '#/core/overlays/Overlay'

export type FormAtPress = ReturnType<ReturnType<typeof useFormInSight>>

/**
 * Tells, when an answer comes, what has become of the form that sent the request: call the result at the press, and ask
 * later. `about` is its subject, `typed` what stands in its fields.
 */
export function useFormInSight(about: string | undefined, typed: string | undefined) {
  const screen = useContext(NavigationContext)
  const open = useIsOpen()
  const inFront = useContext(ScreenInFront)
  /** Undefined when the form was closed or left. It may stand below another screen. */
  const form = useRef<{ about: string | undefined; inFront: boolean }>(undefined)
  // Insertion effects, since React ends all others while a tab is hidden.
  useInsertionEffect(() => {
    if (!open && inFront) return undefined
    form.current = { about, inFront }
    return () => void (form.current = undefined)
  }, [about, open, inFront])

  /** Grows with every letter, and when the form is opened for something else. */
  const edits = useRef(0)
  useInsertionEffect(() => {
    edits.current++
  }, [about, typed])

  return function hold() {
    let sent = edits.current
    // The press itself may have cut the amount to what there is.
    queueMicrotask(() => (sent = edits.current))
    const isOnScreen = () => screen?.isFocused() ?? true
    /** The form is there, and about the same. */
    const stands = () => form.current !== undefined && form.current.about === about
    /** The form is there, about the same, and people see it. */
    const isInFront = () => stands() && form.current?.inFront === true && isOnScreen()
    return {
      stands,
      isInFront,
      /** What was sent still stands in its fields, if only below another screen. */
      holdsSame: () => stands() && edits.current === sent,
      /** People see the form, and what was sent still stands in its fields. */
      isHere: () => isInFront() && edits.current === sent,
      /** The screen is there, the form is not: an action has removed its own row. */
      isGoneFromScreen: () => form.current === undefined && isOnScreen(),
    }
  }
}
