export type SetTimer = (run: () => void, milliseconds: number) => unknown
export type ClearTimer = (timer: unknown) => void

/** Tests pass in timers of their own, to control time. */
export interface Timers {
  setTimer: SetTimer
  clearTimer: ClearTimer
  setIntervalTimer: SetTimer
  clearIntervalTimer: ClearTimer
}

/** Wrapped, because a browser's own functions refuse to be called as another object's methods. */
export const platformTimers: Timers = {
  setTimer: (run, milliseconds) => setTimeout(run, milliseconds),
  clearTimer: (timer) => clearTimeout(timer as number),
  setIntervalTimer: (run, milliseconds) => setInterval(run, milliseconds),
  clearIntervalTimer: (timer) => clearInterval(timer as number),
}

/** Holds at most one running timer: a new one replaces it. */
export class Timer {
  private running: { handle: unknown } | undefined
  private readonly begin: SetTimer
  private readonly end: ClearTimer

  constructor(begin: SetTimer, end: ClearTimer) {
    this.begin = begin
    this.end = end
  }

  get isRunning(): boolean {
    return this.running !== undefined
  }

  once(run: () => void, milliseconds: number): void {
    this.repeat(() => {
      this.running = undefined
      run()
    }, milliseconds)
  }

  /** For timers that go on until they are cleared. */
  repeat(run: () => void, milliseconds: number): void {
    this.clear()
    this.running = { handle: this.begin(run, milliseconds) }
  }

  clear(): void {
    if (this.running) this.end(this.running.handle)
    this.running = undefined
  }
}
