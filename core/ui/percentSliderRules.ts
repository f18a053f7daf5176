const SNAP = 6

/** The percentage under a touch `x` units from the start of a track: the quarter marks draw it to themselves. */
export function percentAt(x: number, width: number): number {
  const percent = Math.min(100, Math.max(0, (x * 100) / (width || 1)))
  const nearest = Math.round(percent / 25) * 25
  return Math.abs(nearest - percent) <= SNAP ? nearest : Math.round(percent)
}
