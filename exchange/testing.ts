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
  globalThis.fetch = exchange.fetch
  globalThis.WebSocket = exchange.WebSocket
  globalThis.FormData = PhoneForm as unknown as typeof FormData
  return exchange
}

/** The phone's `FormData`, where a part may be a file that is read only when the form is sent. */
class PhoneForm {
  parts: [string, FormPart][] = []
  append(name: string, part: FormPart): void {
    this.parts.push([name, part])
  }
}
