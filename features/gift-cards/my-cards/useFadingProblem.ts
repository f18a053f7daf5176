import { useEffect, useLayoutEffect, useRef } from 'react'

const TOLD_MS = 4000

/** Takes a refusal away as a success goes: above a list it would soon be taken for the next card's. */
export function useFadingProblem({ problem, clear }: { problem: string; clear: () => void }): void {
  const latest = useRef(clear)
  useLayoutEffect(() => {
    latest.current = clear
  })
  useEffect(() => {
    if (problem === '') return undefined
    const fade = setTimeout(() => latest.current(), TOLD_MS)
    return () => clearTimeout(fade)
  }, [problem])
}
