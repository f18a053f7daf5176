import { phoneDate } from '#/core/format/time'

/** A date in the phone's own format. What is no date is shown as it came. */
export const writeDate = (text: string): string => phoneDate(text) || '—'

/** A share of a fee: 0.2 is 20%. */
export const writeShare = (share: number): string => `${Math.round(share * 100)}%`
