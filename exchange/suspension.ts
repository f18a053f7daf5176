import type { Person } from './people.ts'

/** Reads that are sent with POST, what only speaks with the exchange, and what ends something: open to everybody. */
const reads =
  /[/-](list|detail|history|page|count|rates|network|items|balance|coins|resolve|lookup|audit|overview|eligible|messages|calculate|preview|state|browse|run|version)$|\/my(-\w+)?$|sub\/api-keys$|forex\/account$/
const talks =
  /^\/uc\/(support|chat|feedback|messages?|notifications|push|upload|logout|qr-login|telegram|social|price-alert)\b/
const ends = /cancel|close|unfollow|bot\/(stop|archive)$|pending\/:id$/
export const isOpenToAll = (path: string): boolean => [reads, talks, ends].some((one) => one.test(path))

/** What a suspended account may do only when its restriction names the group. */
const groups = {
  REPAY: /\/repay/,
  REDEEM:
    /lock-mining-order\/(redeem|claim-reward)$|launchpool\/(claim|unstake)$|giftcard\/refund$|p2p\/delete-adv/,
  SECURITY:
    /^\/uc\/(update-|google|api-keys\/(?!list)|account\/|webauthn|bind-|send-(action|phone)-code|reg\/email|withdraw\/whitelist\/(add|remove))/,
  P2P_FINISH:
    /p2p\/(mark-paying|pay$|cancel-order|\w+-cancel-request|confirm-receive-money|send-release-otp|upload-|\w+-appeal|chat|rate-order)/,
}

/** Whether a restriction of this account lets a request that isn't a GET pass. All that is named nowhere above is off. */
export function isSuspendedFrom({ record }: Person, path: string, form: Record<string, unknown>): boolean {
  if (record.suspended !== true) return false
  // Margin positions are closed with an order, too: one that borrows nothing.
  if (path.endsWith('/margin/trade/order') && form.autoBorrow === 'false') return false
  const isBackFromEarn = path.endsWith('/changev3') && form.from_field === 'earn' && form.to_field === 'spot'
  const group = isBackFromEarn ? 'REDEEM' : Object.entries(groups).find(([, paths]) => paths.test(path))?.[0]
  const allowed = (record.suspendedAllows ?? []) as string[]
  return group ? !allowed.includes(group) : !isOpenToAll(path)
}
