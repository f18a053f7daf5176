import type { FormPart, InProcessExchange } from './inProcess.ts'

declare global {
  /** Put there by jest.environment.js: the exchange runs in plain Node, outside the test's sandbox. */
  // eslint-disable-next-line no-var
  var openInProcessExchange: () => Promise<InProcessExchange>
}

/**
 * Starts an exchange of this test's own; from here on `fetch` and `WebSocket` reach it.
 *
 *   const exchange = await startExchange()
 *   exchange.tell('fault', { path: '/uc/logout', lose: 'answer' })
 */
export async function startExchange(): Promise<InProcessExchange> {
  const exchange = await globalThis.openInProcessExchange()
  answers = []
  globalThis.fetch = (...request) => {
    const answer = exchange.fetch(...request)
    answers.push(answer)
    return answer
  }
  globalThis.WebSocket = exchange.WebSocket
  globalThis.FormData = PhoneForm as unknown as typeof FormData
  return exchange
}

/** The answers to all requests so far, also to those that are still on their way. */
let answers: Promise<Response>[] = []

/** Waits until every request has its answer, or has lost it. Never ends while the exchange holds one. */
export const allAnswered = () => Promise.allSettled(answers)

/**
 * Moves on the clock that a test has stopped. The exchange answers in real time: without a wait for its answers, the app
 * would give them up.
 */
export async function passTime(milliseconds: number): Promise<void> {
  for (let passed = 0; passed < milliseconds; passed += 250) {
    await jest.advanceTimersByTimeAsync(250)
    await allAnswered()
  }
}

/** The phone's `FormData`, where a part may be a file that is read only when the form is sent. */
class PhoneForm {
  parts: [string, FormPart][] = []
  append(name: string, part: FormPart): void {
    this.parts.push([name, part])
  }
}
