/**
 * For what comes in faster than anybody can read: passes the first value on at once, and then the latest one of each
 * interval.
 */
export function atIntervals<Value>(milliseconds: number, show: (value: Value) => void) {
  let timer: ReturnType<typeof setTimeout> | undefined
  let waiting: { value: Value } | undefined

  function pass(value: Value): void {
    timer = setTimeout(() => {
      timer = undefined
      if (waiting) pass(waiting.value)
    }, milliseconds)
    waiting = undefined
    show(value)
  }
  return {
    next(value: Value): void {
      if (timer === undefined) pass(value)
      else waiting = { value }
    },
    cancel: () => clearTimeout(timer),
  }
}
