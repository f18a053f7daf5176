import { useFocusEffect } from 'expo-router'
import { useCallback, useLayoutEffect, useState } from 'react'
import { createStore, useStore, type StoreApi } from 'zustand'
import { forgetWithSession } from '#/core/api/token'
import { forgetTyping } from './typedPages'

/**
 * Most trading sections are screens above the tabs, and unmount when the user opens a tab. What these hooks keep is
 * still there after a look at another section through `TradeNav`. Closed with Back, a section begins anew.
 */
const leftOpen = new Set<string>()
const kept = new Map<string, unknown>()
forgetWithSession(() => {
  leftOpen.clear()
  kept.clear()
})

/** `TradeNav` calls this before it leads on. */
export function leaveOpen(section: string): void {
  leftOpen.add(section)
  forgetTyping()
}

/** Back in front, a section no longer counts as left. */
const useBackInFront = (section: string): void =>
  useFocusEffect(useCallback(() => void leftOpen.delete(section), [section]))

/** For a section that keeps its state outside React: `forget` runs when it is closed. */
export function useForgetWhenClosed(section: string, forget: () => void): void {
  useBackInFront(section)
  useLayoutEffect(
    () => () => {
      if (!leftOpen.has(section)) forget()
    },
    [section, forget],
  )
}

/**
 * Like `useState`, for what should still be there when a section is found again. `name` is unique in the section. The
 * store itself is kept, not a copy: an `onSuccess` that runs after the section was left still empties its form.
 */
export function useSectionState<State>(section: string, name: string, initial: State) {
  const key = `${section} ${name}`
  const [store] = useState(() => (kept.get(key) as StoreApi<State> | undefined) ?? createStore(() => initial))
  useBackInFront(section)
  useLayoutEffect(() => {
    kept.delete(key)
    return () => {
      if (leftOpen.has(section)) kept.set(key, store)
    }
  }, [section, key, store])
  return [useStore(store), store.setState] as const
}
