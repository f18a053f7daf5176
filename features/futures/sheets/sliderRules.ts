import { allowedLeverages, leverageTickIdx, snapLeverage } from '#/features/futures/rules/leverage'

/** Half of the thumb: the track begins and ends under its middle. */
export const TRACK_INSET = 9

/** Where the slider has a dot and a number. They stand at equal distances, whatever lies between them. */
export function leverageMarks(options: readonly number[], highest: number): number[] {
  const chosen = leverageTickIdx(options.length).map((index) => options[index]!)
  return allowedLeverages([1, ...chosen, highest]).filter((value) => value <= highest)
}

const clamp = (value: number, lowest: number, highest: number) => Math.min(highest, Math.max(lowest, value))

/** The place of a leverage on the track: from 0 at the start to 1 at the end. */
export function shareOf(value: number, marks: readonly number[]): number {
  if (marks.length < 2) return 0
  const shown = clamp(value, marks[0]!, marks.at(-1)!)
  const at = marks.findIndex((_mark, index) => shown <= marks[index + 1]!)
  const [from, to] = [marks[at]!, marks[at + 1]!]
  return (at + (shown - from) / (to - from)) / (marks.length - 1)
}

/** The leverage under a touch `x` units from the start of a slider this wide. */
export function leverageAt(
  x: number,
  width: number,
  marks: readonly number[],
  options: readonly number[],
): number {
  if (marks.length < 2) return 1
  const usable = Math.max(1, width - 2 * TRACK_INSET)
  const place = clamp((x - TRACK_INSET) / usable, 0, 1) * (marks.length - 1)
  const at = Math.min(Math.floor(place), marks.length - 2)
  const [from, to] = [marks[at]!, marks[at + 1]!]
  return snapLeverage(Math.round(from + (place - at) * (to - from)), options)
}
