import { useEffect, useState, type ReactNode } from 'react'
import { Loading } from './states'

interface GatheredProps {
  queries: readonly { isLoading: boolean }[]
  /** Shown while the queries load; a spinner when left out. */
  loading?: ReactNode
  /** How long to wait for the queries at most. */
  longestMs?: number
  children: ReactNode
}

/**
 * Shows a part of a page when all `queries` have their first answer, or after `longestMs`. What came one by one would
 * push the rest down, under the finger.
 */
export function Gathered({ queries, loading, longestMs = 1000, children }: GatheredProps) {
  const [isShown, setIsShown] = useState(false)
  const isComplete = !queries.some(({ isLoading }) => isLoading)
  if (isComplete && !isShown) setIsShown(true)
  useEffect(() => {
    const timer = setTimeout(() => setIsShown(true), longestMs)
    return () => clearTimeout(timer)
  }, [longestMs])
  return isShown ? children : (loading ?? <Loading />)
}
