/** Calls a listener. One bad listener must not keep the others from their data. */
export function quietly(call: () => void): void {
  try {
    call()
  } catch {
    // Nothing here could mend the listener's error.
  }
}
