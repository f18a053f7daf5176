import { queryOptions } from '@tanstack/react-query'
import { asRecord, readText } from '#/core/answers/readAnswer'
import { apiPost } from '#/core/api/client'

/** Who asks to be let in. What the exchange does not know is an empty text. */
export interface WebLoginRequest {
  browser: string
  os: string
  ip: string
  country: string
}

/** Tells the exchange that its code was scanned, and learns where it is shown. */
export const webLoginQuery = (sessionId: string) =>
  queryOptions({
    queryKey: ['account', 'qr-login', sessionId],
    queryFn: async (): Promise<WebLoginRequest> => {
      const { browser, os, ip, country } = asRecord(await apiPost('/uc/qr-login/scan', { sessionId }))
      return { browser: readText(browser), os: readText(os), ip: readText(ip), country: readText(country) }
    },
    staleTime: Infinity,
    gcTime: 0,
  })
