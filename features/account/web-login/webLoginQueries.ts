import { queryOptions } from '@tanstack/react-query'
import { asRecord, readText } from '#/core/answers/readAnswer'
import { apiPost } from '#/core/api/client'

/** The browser that asks to be signed in. What the exchange does not know is an empty text. */
export interface WebLoginRequest {
  browser: string
  os: string
  ip: string
  country: string
}

/** Tells the exchange that the QR code was scanned, and reads which browser shows it. */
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
