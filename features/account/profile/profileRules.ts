/*
 * Turns the session's user record and the KYC state into plain values that a profile page can
 * draw: texts, text keys, tones and flags. `readProfile` accepts a missing user and fills in
 * fallbacks, so its result has the same shape signed in or not. Its `kyc` part is the kind of
 * value that `kycCard` takes to choose the wording of the verification card.
 */
import { readText } from '#/core/answers/readAnswer'
import { maskEmail } from '#/core/format/text'
import { hasTwoFactor, type UserInfo } from '#/core/session/session'
import type { TextIn, TextKey } from '#/core/texts/i18n'
import type { NumTone } from '#/core/ui/text'
import { accountAgeDays } from '#/features/account/accountTime'
import { IN_REVIEW, kycState, REJECTED, VERIFIED, type KycState } from '#/features/account/kycState'

interface Badge {
  label: TextKey
  tone: NumTone
}
const badges: Record<number, Badge> = {
  [IN_REVIEW]: { label: 'account.kyc.statusPending', tone: 'gold' },
  [VERIFIED]: { label: 'account.profile.verified', tone: 'up' },
  [REJECTED]: { label: 'auth.kyc.statusRejected', tone: 'down' },
}
/**
 * Used when the status is no number, or a number that `badges` has no entry for.
 */
const unverified: Badge = { label: 'account.kyc.statusUnverified', tone: 'plain' }

/** What the profile shows of the user record. Flags count only as the exchange writes them: `tradePassword: 'set'`. */
export function readProfile(user: UserInfo | null) {
  const email = readText(user?.email)
  return {
    initial: (email || readText(user?.username) || 'U').charAt(0).toUpperCase(),
    email: maskEmail(email),
    phone: readText(user?.mobilePhone),
    uid: readText(user?.id),
    vipLevel: readText(user?.memberLevel) || '0',
    ageDays: accountAgeDays(user),
    badge: (typeof user?.realNameStatus === 'number' && badges[user.realNameStatus]) || unverified,
    kyc: kycState(user),
    tradePin: user?.tradePassword === 'set',
    twoFactor: hasTwoFactor(user),
  }
}
export type Profile = ReturnType<typeof readProfile>

/** The headline of the verification card, the line below it and what its button says. */
export function kycCard({ level, pending, verified, full, pendingLevel }: KycState) {
  const text = (name: TextIn<'account.profile'>): TextKey => `account.profile.${name}`
  // Verified is tested before pending: with level 1 verified and level 2 under review, the
  // headline still names level 1, the line offers higher limits and the button is `kycUpgrade`.
  const title = verified
    ? { key: text('kycVerifiedLevel'), level }
    : pending
      ? { key: text('kycPendingLevel'), level: pendingLevel }
      : { key: text('kycNotStarted'), level }
  const line = full
    ? 'kycFullyVerified'
    : verified
      ? 'kycUpgradeLimits'
      : pending
        ? 'kycUnderReview'
        : 'kycStartUnlock'
  const button = !verified ? 'kycStart' : full ? 'kycComplete' : 'kycUpgrade'
  return { title, line: text(line), button: text(button), done: verified && full }
}
