/** Calls a listener. One bad listener must not keep the others from their data. */
export function quietly(call: () => void): void {
  try {
    call()
  } catch {
    // Nobody here could mend it.
  }
}
