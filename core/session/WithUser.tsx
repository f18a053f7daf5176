import { useEffect, useState, type ReactNode } from 'react'
import { useTask } from '#/core/actions/useTask'
import { Loading, LoadFailed } from '#/core/ui/states'
import { useSession } from './session'

interface WithUserProps {
  children: ReactNode
  /** Room around the spinner. */
  pad?: number
  /** On a screen that has nothing else. */
  alone?: boolean
}

/**
 * Waits for the user record, and asks for it when the start of the app could not read it: without it everything would look
 * as if it were not set, and the wrong codes would be asked for.
 */
export function WithUser({ children, pad, alone = false }: WithUserProps) {
  const known = useSession((session) => session.user !== null)
  const refreshUser = useSession((session) => session.refreshUser)
  const { busy, run } = useTask()
  const [failed, setFailed] = useState(false)
  const read = () => void run(refreshUser).then(() => setFailed(true))
  useEffect(() => {
    if (!known) read()
    // Once for each time that it is missing.
    // eslint-disable-next-line react/exhaustive-deps
  }, [known])
  if (known) return children
  return failed ? <LoadFailed alone={alone} retrying={busy} onRetry={read} /> : <Loading pad={pad} />
}
