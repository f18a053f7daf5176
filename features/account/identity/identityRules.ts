import { entryOf, readText, type ServerRecord } from '#/core/answers/readAnswer'
import { KYC_REDIRECT_DOMAINS } from '#/core/api/config'
import { outsidePage } from '#/core/api/outsidePages'
import type { UserInfo } from '#/core/session/session'
import type { TextKey } from '#/core/texts/i18n'
import { IN_REVIEW, OPEN, REJECTED, VERIFIED } from '#/features/account/kycState'
import type { KycDetail, KycLevelInfo } from './identityQueries'

/** The state of level 2: from the application or, while that is unknown, from the user record. */
export function auditStatusOf(detail: KycDetail | undefined, user: UserInfo | null): unknown {
  const known = detail?.auditStatus
  if (known !== undefined && known !== null) return known
  const status = user?.realNameStatus
  return status === VERIFIED || status === IN_REVIEW ? status : OPEN
}

/** Whether an outside provider takes the photos, on a page of its own. */
export const isRedirect = (config: ServerRecord | undefined): boolean =>
  config?.enabled === true && config.mode === 'redirect'

export const KYC_PROVIDER_LABELS: Record<string, string | undefined> = {
  didit: 'Didit',
  veriff: 'Veriff',
  sumsub: 'Sumsub',
  onfido: 'Onfido',
  jumio: 'Jumio',
}
/** Empty when the exchange names no provider. */
export function providerLabel(config: ServerRecord | undefined): string {
  const provider = readText(config?.provider)
  return entryOf(KYC_PROVIDER_LABELS, provider) ?? provider
}

/** The provider's page; undefined for any other address, since the user is about to show a passport there. */
export const verificationPage = (address: string): string | undefined =>
  outsidePage(address, KYC_REDIRECT_DOMAINS)
export const isAllowedVerificationUrl = (address: string): boolean => verificationPage(address) !== undefined

export const BUILT_IN_LEVELS: readonly KycLevelInfo[] = [1, 2, 3].map((level) => ({ level, title: '' }))
export const levelTitles: Record<number, TextKey | undefined> = {
  1: 'auth.kyc.levelBasic',
  2: 'auth.kyc.levelIntermediate',
  3: 'auth.kyc.levelEnhanced',
}

export type LevelStatus = 'completed' | 'reviewing' | 'rejected' | 'pending'
const statuses: Record<number, LevelStatus | undefined> = {
  [VERIFIED]: 'completed',
  [IN_REVIEW]: 'reviewing',
  [REJECTED]: 'rejected',
}
/** Whoever has an account has the first level. */
export function levelStatus(level: number, auditStatus: unknown, l3AuditStatus: unknown): LevelStatus {
  if (level === 1) return 'completed'
  const status = level === 2 ? auditStatus : l3AuditStatus
  return (typeof status === 'number' && statuses[status]) || 'pending'
}

/** $500, $50K, $2M */
export function shortDollars(amount: number): string {
  if (amount >= 1_000_000) return `$${Math.round(amount / 1_000_000)}M`
  return amount >= 1000 ? `$${Math.round(amount / 1000)}K` : `$${amount}`
}
