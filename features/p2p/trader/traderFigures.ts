/** Servers tell shares both ways: 0.985 and 98.5. */
export const wholePercent = (rate: number): number => Math.round(rate > 0 && rate <= 1 ? rate * 100 : rate)

/** Of so many the part that was content, in whole per cent; undefined when nobody has said anything. */
export const shareOf = (positive: number, negative: number): number | undefined =>
  positive + negative > 0 ? Math.round((positive * 100) / (positive + negative)) : undefined

/** Whole minutes, at least one; undefined when nothing is known. */
export const minutesOf = (seconds: number): number | undefined =>
  seconds === 0 ? undefined : Math.max(1, Math.round(seconds / 60))
