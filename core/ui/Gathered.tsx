import { useEffect, useState, type ReactNode } from 'react'
import { Loading } from './states'

/** Many phones wait two to three seconds for each answer. */
const LONGEST_MS = 4000

interface GatheredProps {
  queries: readonly { isLoading: boolean }[]
  /** Shown while the queries load; a spinner when left out. */
  loading?: ReactNode
  children: ReactNode
}

/**
 * Shows a part of a page when all `queries` have their first answer, or after `LONGEST_MS`. What came one by one would
 * push the rest down, under the finger.
 */
export function Gathered({ queries, loading, children }: GatheredProps) {
  const [isShown, setIsShown] = useState(false)
  const isComplete = !queries.some(({ isLoading }) => isLoading)
  if (isComplete && !isShown) setIsShown(true)
  useEffect(() => {
    const timer = setTimeout(() => setIsShown(true), LONGEST_MS)
    return () => clearTimeout(timer)
  }, [])
  return isShown ? children : (loading ?? <Loading />)
}
