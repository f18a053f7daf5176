import { pnlTone } from '#/core/format/numbers'
import { Num } from '#/core/ui/text'
import { formatReportAmount } from './reportReader'

interface ResultProps {
  value: number
  coin: string
  size?: number
}

/** A gain or a loss, with its sign and in its colour. */
export function Result({ value, coin, size = 14 }: ResultProps) {
  return (
    <Num tone={pnlTone(value) ?? 'plain'} size={size}>
      {formatReportAmount(value, coin, true)}
    </Num>
  )
}

/**
 * The parts of a label such as "Best {best} · Worst {worst}" without the figures, which stand on a line of their own
 * here. Look the label up with empty values.
 */
export const labelParts = (label: string): string[] =>
  label.split('·').map((part) => part.trim().replace(/\s*[:：]$/, ''))
