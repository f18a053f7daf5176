import { useQuery, useQueryClient } from '@tanstack/react-query'
import { useEffect, useRef } from 'react'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { useSignedIn } from '#/core/session/session'
import { unreadCountQuery } from './homeQueries'

/** The number on the bell. */
export function useUnreadCount(): number {
  const signedIn = useSignedIn()
  const { data } = useQuery({ ...unreadCountQuery, enabled: signedIn })
  return signedIn ? (data ?? 0) : 0
}

/**
 * When the number on the bell rises an order may have been filled, so what trading changes is read again. Runs for
 * as long as the tabs are there: the home tab itself rests while another one is open.
 */
export function useRefreshOnNews(): void {
  const cache = useQueryClient()
  const signedIn = useSignedIn()
  const { data } = useQuery({ ...unreadCountQuery, enabled: signedIn })
  const last = useRef<number>(undefined)
  useEffect(() => {
    if (!signedIn || data === undefined) return
    if (last.current !== undefined && data > last.current) void moneyMoved(cache)
    last.current = data
  }, [cache, signedIn, data])
}
