/** Origins and domains, fixed when the app is built: see .env, and .env.development for developers. */
export const buildSettings = {
  apiBase: process.env.EXPO_PUBLIC_API_BASE ?? '',
  wsUrl: process.env.EXPO_PUBLIC_WS_URL ?? '',
  klinesApiBase: process.env.EXPO_PUBLIC_KLINES_API_BASE ?? '',
  kycDomains: process.env.EXPO_PUBLIC_KYC_REDIRECT_DOMAINS ?? '',
}
