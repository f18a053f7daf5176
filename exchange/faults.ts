/** What goes wrong with the next matching requests. */
export interface Fault {
  /** The request's path begins with this. */
  path: string
  method?: string
  /** How many requests it hits; 1 when left out. */
  times?: number
  /** Milliseconds before anything else happens. */
  delay?: number
  /** The request waits until the control `let-go` is called. */
  held?: boolean
  /** request: never arrives. answer: the exchange acts, and its answer is lost. */
  lose?: 'request' | 'answer'
  /** An HTTP status with a raw body, in place of acting or, with `lose`, of the answer. */
  status?: number
  body?: string
  type?: string
  /** Answers an envelope with this code instead of acting. */
  code?: number
  message?: string
  data?: unknown
}

export interface Faults {
  add(fault: Fault): void
  take(method: string, url: string): Fault | undefined
  /** Returns once the held requests are let go. */
  hold(): Promise<void>
  letGo(): void
  clear(): void
}

export function openFaults(): Faults {
  let waiting: Fault[] = []
  let held: (() => void)[] = []
  return {
    add: (fault) => void waiting.push({ ...fault, times: fault.times ?? 1 }),
    take(method, url) {
      const hit = waiting.find(
        (fault) => url.startsWith(fault.path) && (!fault.method || fault.method === method),
      )
      if (hit && --hit.times! <= 0) waiting = waiting.filter((fault) => fault !== hit)
      return hit
    },
    hold: () => new Promise((go) => void held.push(go)),
    letGo() {
      // Requests that have not arrived yet are no longer held, either.
      for (const fault of waiting) fault.held = false
      held.forEach((go) => go())
      held = []
    },
    clear: () => void (waiting = []),
  }
}
