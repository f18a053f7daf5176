/*
 * Runs an exchange inside the calling process and puts a `fetch` and a `WebSocket` in front of it.
 * Requests go through Fastify's `inject` and sockets straight to `openSocket`; both use the
 * address without its host. Repeated work waits for `tick()`.
 */
import { openExchange, type Exchange } from './exchange.ts'

/** An exchange without ports or timers, with a fetch and a WebSocket of its own. Tests get it from testing.ts. */
export interface InProcessExchange extends Exchange {
  fetch: typeof fetch
  WebSocket: typeof WebSocket
  /** Every request that arrived, oldest first. */
  requests: { method: string; url: string; headers: Record<string, string>; body: string }[]
}

export type FormPart = string | { name: string; type: string; bytes(): Promise<Uint8Array<ArrayBuffer>> }

/**
 * A body with `parts`, a list of name and value pairs, is rebuilt as a standard FormData that
 * `Request` can encode; anything else passes unchanged.
 */
async function readBody(body: unknown): Promise<BodyInit | null> {
  if (typeof body !== 'object' || body === null || !('parts' in body)) return body as BodyInit | null
  const form = new FormData()
  for (const [name, part] of body.parts as [string, FormPart][])
    if (typeof part === 'string') form.append(name, part)
    else form.append(name, new File([await part.bytes()], part.name, { type: part.type }))
  return form
}

export async function openInProcess(now: () => number): Promise<InProcessExchange> {
  const exchange = await openExchange({ quiet: true, inProcess: true, now })
  const requests: InProcessExchange['requests'] = []

  async function send(input: RequestInfo | URL, init: RequestInit = {}): Promise<Response> {
    const { pathname, search } = new URL(
      typeof input === 'object' && 'url' in input ? input.url : String(input),
    )
    const sent = new Request('http://exchange' + pathname + search, {
      method: init.method ?? 'GET',
      // Inside Jest, `init.headers` comes from another realm: copied entry by entry.
      headers: Object.fromEntries(new Headers(init.headers as Record<string, string>).entries()),
      ...(init.body != null && { body: await readBody(init.body) }),
    })
    // Read from `sent` and not from `init`, because `Request` adds the content type a body
    // implies, with the boundary for a form.
    const headers = Object.fromEntries(sent.headers)
    const payload = Buffer.from(await sent.arrayBuffer())
    // Recorded before the exchange answers, so lost and aborted requests are listed too.
    requests.push({ method: sent.method, url: pathname + search, headers, body: payload.toString() })
    // An abort ends only the waiting: the injected request goes on, and the exchange may still act
    // on it.
    const aborted = new Promise<never>((_resolve, reject) => {
      const stop = () => reject(Object.assign(new Error('Aborted'), { name: 'AbortError' }))
      if (init.signal?.aborted) stop()
      init.signal?.addEventListener('abort', stop)
    })
    const answer = await Promise.race([
      exchange.http.inject({
        method: sent.method as 'GET',
        url: pathname + search,
        headers,
        ...(payload.length > 0 && { payload }),
      }),
      aborted,
    ])
    // The message that Android's own network code gives, which the app must not show to the user.
    if (answer.headers['x-lost'])
      throw new Error('fetch failed: java.io.IOException: unexpected end of stream')
    // `Response` throws when one of these statuses comes with a body, even an empty one.
    const empty = answer.statusCode === 204 || answer.statusCode === 304
    return new Response(empty ? null : new Uint8Array(answer.rawPayload), {
      status: answer.statusCode,
      headers: answer.headers as Record<string, string>,
    })
  }

  // `readyState` goes from 0 to 1 to 3, or straight from 0 to 3 when closed early or when no desk
  // serves the path.
  class Socket extends EventTarget {
    static readonly CONNECTING = 0
    static readonly OPEN = 1
    static readonly CLOSING = 2
    static readonly CLOSED = 3
    readyState = 0
    onopen: ((event: unknown) => void) | null = null
    onmessage: ((event: { data: string }) => void) | null = null
    onerror: ((event: unknown) => void) | null = null
    onclose: ((event: { code: number; reason: string }) => void) | null = null
    #line: ReturnType<Exchange['openSocket']>
    constructor(address: string) {
      super()
      // Opening waits for a microtask, so the caller can set `onopen` and the other handlers after
      // the constructor returns.
      queueMicrotask(() => {
        if (this.readyState !== 0) return
        this.#line = exchange.openSocket(new URL(address).pathname, {
          // Queued, so a message sent while the desk is still taking the connection arrives after
          // `onopen`. What is still queued at closing is dropped.
          send: (text) => queueMicrotask(() => this.readyState === 1 && this.onmessage?.({ data: text })),
          close: () => this.close(),
        })
        if (!this.#line) return this.close()
        this.readyState = 1
        this.onopen?.({})
      })
    }
    send(text: string) {
      this.#line?.receive(text)
    }
    close() {
      if (this.readyState === 3) return
      // Set before the desk is told, so a repeated call returns early and `onclose` comes once.
      this.readyState = 3
      this.#line?.closed()
      queueMicrotask(() => this.onclose?.({ code: 1000, reason: '' }))
    }
  }

  // Extends the same object instead of a copy, so the exchange that the areas hold is the one
  // returned.
  return Object.assign(exchange, { fetch: send, WebSocket: Socket as unknown as typeof WebSocket, requests })
}
