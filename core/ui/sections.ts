import { useFocusEffect } from 'expo-router'
import { useCallback, useEffect, useLayoutEffect, useState, type ReactNode } from 'react'
import { createStore, useStore, type StoreApi } from 'zustand'
import { forgetWithSession } from '#/core/api/token'
import { forgetTyping } from './typedPages'

/**
 * Most trading sections are screens above the tabs, and unmount when the user opens a tab. What these hooks keep is
 * still there after a look elsewhere through `TradeNav` or `SectionFooter`. Once Back has closed its last screen, a section
 * begins anew.
 */
const leftOpen = new Set<string>()
/** The section of each open screen: several screens may belong to one. */
const openScreens: string[] = []
const isOpen = (section: string): boolean => leftOpen.has(section) || openScreens.includes(section)
const kept = new Map<string, unknown>()
forgetWithSession(() => {
  leftOpen.clear()
  kept.clear()
})

/** The bars of a section call this before they lead on. Sections are named as in the URL. */
export function leaveOpen(section: string): void {
  leftOpen.add(section)
  forgetTyping()
}

/** Stands around every screen, and forgets what its section has kept when no other screen of it is open. */
export function SectionScreen({ name, children }: { name: string; children: ReactNode }) {
  const section = name.split('/')[0]!
  // Back in front, a section no longer counts as left. A look at one order, as from a notification, is no return to it.
  const isOneRecord = name.includes('[')
  useFocusEffect(
    useCallback(() => {
      if (!isOneRecord) leftOpen.delete(section)
    }, [section, isOneRecord]),
  )
  // No layout effect, since that would end before the hooks inside keep their state.
  useEffect(() => {
    openScreens.push(section)
    return () => {
      openScreens.splice(openScreens.indexOf(section), 1)
      if (isOpen(section)) return
      for (const key of kept.keys()) if (key.startsWith(`${section} `)) kept.delete(key)
    }
  }, [section])
  return children
}

/** For a section that keeps its state outside React: `forget` runs when it is closed. */
export function useForgetWhenClosed(section: string, forget: () => void): void {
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
  useLayoutEffect(() => {
    kept.delete(key)
    return () => {
      if (isOpen(section)) kept.set(key, store)
    }
  }, [section, key, store])
  return [useStore(store), store.setState] as const
}
