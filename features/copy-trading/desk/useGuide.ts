import { useEffect, useState } from 'react'
import { secureStore } from '#/core/platform/secureStore'
import { useSignedIn } from '#/core/session/session'

const SEEN = 'copytrading.guide.seen'

/** The guide opens by itself once, for somebody who copies nobody yet. */
export function useGuide(copiesNobody: boolean) {
  const [open, setOpen] = useState(false)
  const isNew = useSignedIn() && copiesNobody
  useEffect(() => {
    if (!isNew) return undefined
    let current = true
    async function showOnce() {
      const seen = await secureStore.read(SEEN)
      if (seen || !current) return
      setOpen(true)
      await secureStore.write(SEEN, '1')
    }
    // When the storage fails, the guide stays closed, or opens once more the next time.
    showOnce().catch(() => {})
    return () => void (current = false)
  }, [isNew])
  return { open, show: () => setOpen(true), close: () => setOpen(false) }
}
