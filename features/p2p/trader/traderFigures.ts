/** Rates come as fractions and as percentages: 0.985 and 98.5. */
export const wholePercent = (rate: number): number => Math.round(rate > 0 && rate <= 1 ? rate * 100 : rate)

/** The positive ratings in whole per cent of all; undefined when there are none. */
export const shareOf = (positive: number, negative: number): number | undefined =>
  positive + negative > 0 ? Math.round((positive * 100) / (positive + negative)) : undefined

/** Whole minutes, at least one; undefined when nothing is known. */
export const minutesOf = (seconds: number): number | undefined =>
  seconds === 0 ? undefined : Math.max(1, Math.round(seconds / 60))
