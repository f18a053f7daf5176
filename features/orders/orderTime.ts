import { readText } from '#/core/answers/readAnswer'
import { numericMoment, writeMoment } from '#/core/format/time'

/** 03/07, 09:05 on this phone's clock and in its way of writing. A text that is no time is shown as it came. */
export function fmtOrderTime(value: unknown): string {
  if (value === undefined || value === null || value === '' || value === 0) return '--'
  return writeMoment(typeof value === 'number' ? value : readText(value), numericMoment)
}

/** Like `fmtOrderTime`, for services that may also write milliseconds as text: "1772874300000". */
export function fmtTime(value: unknown): string {
  return fmtOrderTime(typeof value === 'string' && /^\d+$/.test(value) ? Number(value) : value)
}
