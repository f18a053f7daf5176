import { useEffect, useState } from 'react'

export function useCountdown(): { seconds: number; start: (seconds: number) => void } {
  const [{ seconds, end }, show] = useState({ seconds: 0, end: 0 })
  useEffect(() => {
    if (seconds === 0) return
    const timer = setTimeout(() => {
      // A phone stops all timers while people look for the code in another app.
      const left = Math.ceil((end - Date.now()) / 1000)
      show({ seconds: Math.max(0, Math.min(seconds - 1, left)), end })
    }, 1000)
    return () => clearTimeout(timer)
  }, [seconds, end])
  return {
    seconds,
    start: (whole) => show({ seconds: whole, end: Date.now() + whole * 1000 }),
  }
}

/** Seconds before another code may be asked for. */
export const RESEND_WAIT = 60
