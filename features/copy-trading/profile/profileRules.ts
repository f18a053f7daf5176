import Big from 'big.js'
import { plain, readAmount } from '#/core/format/amount'
import type { OwnTraderProfile } from '#/features/copy-trading/leadQueries'

/** What copiers see, as it stands in the form. */
export const draftOf = ({ avatar, nickname, introduction, coins, profitSharePct }: OwnTraderProfile) => ({
  avatar,
  nickname,
  introduction,
  coins,
  profitSharePct,
})
export type ProfileDraft = ReturnType<typeof draftOf>

export const isSame = (one: ProfileDraft, other: ProfileDraft): boolean =>
  (Object.keys(one) as (keyof ProfileDraft)[]).every((field) => one[field] === other[field])

/** The profit share to send, never above `cap`; '' for an empty field, undefined for what is no number. */
export function shareToSend(typed: string, cap: number): string | undefined {
  if (typed.trim() === '') return ''
  const share = readAmount(typed)
  return share && plain(share.gt(cap) ? new Big(cap) : share)
}
