import Constants from 'expo-constants'
import { buildSettings } from '#/core/platform/buildSettings'

export const BRAND = 'Norvanta'
export const APP_VERSION = Constants.expoConfig?.version ?? '1.0.0'
export const APP_USER_AGENT = `NorvantaApp/${APP_VERSION}`

/** Origin of the API and the web site: scheme and host, no slash behind. */
export const API_BASE = buildSettings.apiBase
/** The URL of what the exchange names by its path, or in full. */
export const urlOf = (path: string): string => (path.startsWith('http') ? path : API_BASE + path)
/** The page where an invited friend registers. The code tells the exchange who invited them. */
export const registrationPage = (referralCode: string): string =>
  `${API_BASE}/register${referralCode ? `?ref=${encodeURIComponent(referralCode)}` : ''}`
export const WS_URL = buildSettings.wsUrl
/** Names this client to the server. It ships inside the app, so it is no secret. */
export const APP_KEY = process.env.EXPO_PUBLIC_APP_KEY ?? ''

const extra = Constants.expoConfig?.extra as { build?: number } | undefined
export const APP_BUILD_VERSION = String(extra?.build ?? 0)

/** The public candle service, asked last and without any of our headers. */
export const KLINES_API_BASE = buildSettings.klinesApiBase
/** The services that check identities. The app opens no other page for that. */
export const KYC_REDIRECT_DOMAINS = buildSettings.kycDomains.split(',')
/** Where referral links are shared. Telegram's also leads to the exchange's bot, whose name comes behind it. */
export const TELEGRAM_ORIGIN = 'https://t.me'
export const X_ORIGIN = 'https://x.com'
export const WHATSAPP_ORIGIN = 'https://wa.me'
/** The hosted chart service: hosts that may be opened in the chart's page, the page's own origin, and its script. */
export const TRADINGVIEW_DOMAINS = ['tradingview.com', 'tradingview-widget.com']
export const TRADINGVIEW_ORIGIN = 'https://www.tradingview.com'
export const TRADINGVIEW_WIDGET_SCRIPT = 'https://s3.tradingview.com/tv.js'

export const SUPPORT_EMAIL = process.env.EXPO_PUBLIC_SUPPORT_EMAIL ?? ''
