import { useEffect, useState } from 'react'

/** Seconds that are left; one a second goes. */
export function useCountdown(): { seconds: number; start: (seconds: number) => void } {
  const [seconds, start] = useState(0)
  useEffect(() => {
    if (seconds === 0) return
    const timer = setTimeout(() => start(seconds - 1), 1000)
    return () => clearTimeout(timer)
  }, [seconds])
  return { seconds, start }
}

/** Seconds before another code may be asked for. */
export const RESEND_WAIT = 60
