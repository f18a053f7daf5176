import type { MerchantInfo } from './merchantInfo'

/** Why somebody is no active merchant any more. */
export type Restriction = 'Closed' | 'Closing' | 'Suspended' | 'Limited' | 'Frozen' | 'Blocked'

export interface ApplicationGate {
  isInReview: boolean
  wasRejected: boolean
  restriction: Restriction | undefined
  /** No application can be sent now. */
  isFormClosed: boolean
}

/** Whether somebody may apply, as the application's page sees it. Merchants pass all of these gates. */
export function applicationGate(info: MerchantInfo): ApplicationGate {
  const { isMerchant, status } = info
  const restriction = isMerchant ? undefined : restrictionOf(info)
  const isInReview = !isMerchant && (status === 0 || status === 2)
  return {
    isInReview,
    wasRejected: !isMerchant && status === -1,
    restriction,
    isFormClosed: isInReview || (restriction !== undefined && restriction !== 'Closed'),
  }
}

function restrictionOf({ status, released, releasePending, bond }: MerchantInfo): Restriction | undefined {
  if (status === 4) return (released ?? bond === 0) ? 'Closed' : 'Limited'
  if (status === 6 || (status === 3 && releasePending)) return 'Closing'
  if (status === 3) return 'Suspended'
  if (status === 5) return 'Frozen'
  return status === 7 ? 'Blocked' : undefined
}

export type BondCard = 'suspended' | 'closing' | 'held'

export type DashboardView =
  | { kind: 'restricted'; restriction: 'Limited' | 'Frozen' | 'Blocked' }
  | { kind: 'locked'; isInReview: boolean }
  | { kind: 'open'; bondCard: BondCard | undefined }

/** Unlike `applicationGate`, this counts a suspended merchant with a dated release request as closing. */
export function dashboardView(info: MerchantInfo): DashboardView {
  const { isMerchant, status, bond = 0 } = info
  const releasePending = info.releasePending || info.isReleaseDated
  const restriction = restrictionOf({ ...info, bond, releasePending })
  if (restriction === 'Suspended') return { kind: 'open', bondCard: 'suspended' }
  if (restriction === 'Closing') return { kind: 'open', bondCard: 'closing' }
  if (isMerchant) return { kind: 'open', bondCard: bond > 0 && status === 1 ? 'held' : undefined }
  if (restriction && restriction !== 'Closed') return { kind: 'restricted', restriction }
  return { kind: 'locked', isInReview: status === 0 }
}

export interface MerchantDraft {
  name: string
  bio: string
  country: string
  logo: string
}

export const LONGEST_NAME = 40
export const LONGEST_BIO = 200

export const draftOf = ({ merchantName, bio, country, avatar }: MerchantInfo): MerchantDraft => ({
  name: merchantName,
  bio,
  country,
  logo: avatar,
})

/** A field that the user has emptied goes out as an empty text: left out, it would keep its old value. */
export function merchantRequest(
  draft: MerchantDraft,
  before: MerchantInfo,
): Record<string, string | undefined> {
  const stored = draftOf(before)
  const field = (name: 'bio' | 'country' | 'logo') => draft[name].trim() || (stored[name] ? '' : undefined)
  return {
    name: draft.name.trim(),
    bio: field('bio'),
    country: field('country'),
    logo: field('logo'),
    id: ['', '0'].includes(before.id) ? undefined : before.id,
  }
}
