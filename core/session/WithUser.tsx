import { useQuery } from '@tanstack/react-query'
import type { ReactNode } from 'react'
import { ApiError } from '#/core/api/client'
import { QueryView } from '#/core/ui/QueryView'
import { Loading } from '#/core/ui/states'
import { useSession } from './session'

interface WithUserProps {
  children: ReactNode
  /** Room around the spinner. */
  pad?: number
  /** On a screen that has nothing else. */
  alone?: boolean
}

/**
 * Waits for the user record, and asks for it when the start of the app could not read it: without it everything would
 * look as if it were not set, and the wrong codes would be asked for.
 */
export function WithUser({ children, pad, alone = false }: WithUserProps) {
  const known = useSession((session) => session.user !== null)
  const record = useMissingUser()
  return known ? children : <QueryView query={record} alone={alone} loading={<Loading pad={pad} />} />
}

/** Reads the user record when the start of the app could not: it also tells of a suspension. */
export function useMissingUser() {
  const missing = useSession(({ token, user }) => token !== null && user === null)
  return useQuery({ queryKey: ['user-record'], queryFn: readMissingUser, enabled: missing, staleTime: 0 })
}

async function readMissingUser(): Promise<null> {
  await useSession.getState().loadUser()
  // An empty answer counts as a lost one, so that the query tries again by itself.
  if (!useSession.getState().user) throw new ApiError('', -1)
  return null
}
