import type { NumTone } from '#/core/ui/text'

/** 0 stands for no position, not for an account that is lost. */
export function levelText(level: number | undefined): string {
  if (level === undefined) return '--'
  return level === 0 ? '—' : `${level.toFixed(1)}%`
}

export function levelTone(level = 0): NumTone {
  if (level === 0) return 'muted'
  return level > 150 ? 'up' : level > 100 ? 'muted' : 'down'
}
