import { useRef, useState } from 'react'

/** Runs one piece of work at a time: a second press while it runs starts nothing. */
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
