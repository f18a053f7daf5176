import { useRef, useState } from 'react'

/**
 * Runs one piece of work at a time: a second press while it runs starts nothing. For signing in and out, files,
 * sharing, marking messages as read and the like. What changes anything else on the exchange goes through `useAction`,
 * whose outcomes belong to the session they began in.
 */
export function useTask(): { busy: boolean; run: (work: () => Promise<void>) => Promise<void> } {
  const running = useRef(false)
  const [busy, setBusy] = useState(false)

  async function run(work: () => Promise<void>): Promise<void> {
    if (running.current) return
    running.current = true
    setBusy(true)
    await work().finally(() => {
      running.current = false
      setBusy(false)
    })
  }
  return { busy, run }
}
