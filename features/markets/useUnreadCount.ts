import { useQuery, useQueryClient } from '@tanstack/react-query'
import { useEffect, useRef } from 'react'
import { invalidateMobileTradingCaches } from '#/core/balances/tradingRefresh'
import { useSession } from '#/core/session/session'
import { unreadCountQuery } from './homeQueries'

/** The number on the bell. When it rises an order may have been filled, so what trading changes is read again. */
export function useUnreadCount(): number {
  const cache = useQueryClient()
  const token = useSession((session) => session.token)
  const { data } = useQuery({ ...unreadCountQuery, enabled: token !== null })
  const last = useRef<number>(undefined)
  useEffect(() => {
    if (token === null || data === undefined) return
    if (last.current !== undefined && data > last.current) invalidateMobileTradingCaches(cache)
    last.current = data
  }, [cache, token, data])
  return token === null ? 0 : (data ?? 0)
}
