import { useEffect, useLayoutEffect, useRef } from 'react'
import { AppState } from 'react-native'

/**
 * Takes a notice away once people had time to read it. One that comes while they are in another app waits
 * for them. `useAction` does so with the news of a success.
 */
export function useFadeOut(notice: unknown, milliseconds: number, fade: () => void): void {
  const latest = useRef(fade)
  useLayoutEffect(() => {
    latest.current = fade
  })
  useEffect(() => {
    if (!notice || milliseconds === Infinity) return undefined
    let timer: ReturnType<typeof setTimeout> | undefined
    const wait = (state: string | null | undefined) => {
      clearTimeout(timer)
      if (state !== 'background') timer = setTimeout(() => latest.current(), milliseconds)
    }
    wait(AppState.currentState)
    const listening = AppState.addEventListener('change', wait)
    return () => {
      clearTimeout(timer)
      listening.remove()
    }
  }, [notice, milliseconds])
}
