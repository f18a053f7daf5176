import Fastify, { type FastifyInstance, type FastifyReply, type FastifyRequest } from 'fastify'
import { readdirSync } from 'node:fs'
import type { IncomingMessage } from 'node:http'
import { WebSocketServer } from 'ws'
import { openFuturesEngine, type FuturesEngine } from './areas/futures/futuresEngine.ts'
import { openMarginEngine, type MarginEngine } from './areas/margin/marginEngine.ts'
import { openSpotEngine, type SpotEngine } from './areas/spot/spotEngine.ts'
import { addDemo } from './demo.ts'
import { openFaults, type Faults } from './faults.ts'
import { openHub, type Hub, type Peer, type SocketDesk } from './hub.ts'
import { openPeople, type People, type Person } from './people.ts'
import { openPrices, type Prices } from './prices.ts'
import { Refusal, refuse } from './refusal.ts'
import { isSuspendedFrom } from './suspension.ts'

/**
 * The exchange that the app talks to on a developer's machine and in tests. State lives in memory.
 * Each file in a folder of areas/ adds its paths; a new one there is picked up by itself.
 */
export interface Exchange {
  http: FastifyInstance
  people: People
  /** The account that developers and tests sign in with. */
  demo: Person
  prices: Prices
  /** Spot orders, for whoever trades on a person's behalf: the app and bots. */
  spot: SpotEngine
  /** Futures positions and orders. */
  futures: FuturesEngine
  /** Margin accounts, their loans and orders. */
  margin: MarginEngine
  /** Subscribers of the general socket. */
  hub: Hub
  faults: Faults
  /** Milliseconds since 1970; tests may move it. */
  now(): number
  /** The same numbers in every run of the same seed. */
  random(): number
  get: Route
  post: Route
  put: Route
  delete: Route
  /** POST /_control/{name} with a JSON body; `exchange.tell(name, body)` does the same inside a test. */
  control(name: string, act: (body: Record<string, unknown>) => unknown): void
  tell(name: string, body?: Record<string, unknown>): unknown
  /** Something a developer wants to read on the console: a mailed code, say. */
  say(line: string): void
  /** Serves web sockets at this path. */
  socket(path: string, desk: SocketDesk): void
  openSocket(path: string, peer: Peer): { receive(text: string): void; closed(): void } | undefined
  /** Runs again and again until the exchange closes; with `inProcess` only when `exchange.tick()` is called. */
  every(milliseconds: number, work: () => void): void
  tick(): void
  /** Stops the timers, so that only `tick()` moves things on: a stage that would pass in seconds can be looked at. */
  standStill(): void
  close(): Promise<void>
}

export type Area = (exchange: Exchange) => void

interface Call {
  /** Only there when the token is valid; always there on routes that need a session. */
  person?: Person
  form: Record<string, string>
  query: Record<string, string>
  params: Record<string, string>
  json: Record<string, unknown>
  request: FastifyRequest
  reply: FastifyReply
}
interface RouteRules {
  /** needed: 4000 without a valid token. none: a token that comes all the same is ignored. */
  session?: 'needed' | 'optional' | 'none'
  /** Names of the fields taken, with "?" behind those that may be missing. Anything else is refused. */
  form?: string[]
  query?: string[]
  /** Takes a JSON body and hands it over as `json`. */
  json?: boolean
  /** Answers what the handler returns as it is, without the envelope. */
  bare?: boolean
  /** Called without the app's own headers: links opened in a browser, public files. */
  open?: boolean
}
type SignedIn = Call & { person: Person }
interface Route {
  (path: string, rules: RouteRules & { session: 'needed' }, answer: (call: SignedIn) => unknown): void
  (path: string, rules: RouteRules, answer: (call: Call) => unknown): void
}

export { refuse }
const envelope = (code: number, message: string, data: unknown) => ({ code, message, data })

export interface ExchangeOptions {
  quiet?: boolean
  seed?: number
  /** The exchange's clock; the machine's when left out. */
  now?: () => number
  /** No timers: work runs only through `tick()`. A lost answer gets the header `x-lost` instead of a cut connection. */
  inProcess?: boolean
}

export async function openExchange({
  quiet,
  seed = 7,
  now = () => Date.now(),
  inProcess,
}: ExchangeOptions = {}): Promise<Exchange> {
  const http = Fastify({ logger: false, bodyLimit: 20 * 1024 * 1024, forceCloseConnections: true })
  const random = seeded(seed)
  const works: (() => void)[] = []
  const timers: ReturnType<typeof setInterval>[] = []
  const controls = new Map<string, (body: Record<string, unknown>) => unknown>()
  const desks = new Map<string, SocketDesk>()
  const people = openPeople(() => exchange.now())
  const faults = openFaults()
  const hub = openHub(people)

  http.addContentTypeParser(
    'application/x-www-form-urlencoded',
    { parseAs: 'string' },
    (_request, body, done) => done(null, fields(new URLSearchParams(String(body)))),
  )

  const route =
    (method: 'GET' | 'POST' | 'PUT' | 'DELETE') =>
    (path: string, rules: RouteRules, answer: (call: SignedIn) => unknown): void => {
      http.route({
        method,
        url: path,
        handler: async (request, reply) => {
          const fault = faults.take(request.method, request.url)
          if (fault?.held) await faults.hold()
          if (fault?.delay) await new Promise((wake) => setTimeout(wake, fault.delay))
          const spoil = () =>
            fault?.status
              ? reply
                  .code(fault.status)
                  .type(fault.type ?? 'application/json')
                  .send(fault.body ?? '{}')
              : lose(reply, inProcess)
          if (fault?.lose === 'request' || (fault?.status && !fault.lose)) return spoil()
          if (fault?.code !== undefined) return envelope(fault.code, fault.message ?? '', fault.data ?? null)
          try {
            const call = readCall(request, reply, rules, people)
            const data = await answer(call as SignedIn)
            if (fault?.lose === 'answer') return spoil()
            if (reply.sent) return reply
            if (rules.bare) return data
            return envelope(0, 'success', call.person?.newcomer && tellsNothing(data) ? null : (data ?? null))
          } catch (error) {
            if (!(error instanceof Refusal)) throw error
            return reply.code(error.status).send(envelope(error.code, error.message, error.data))
          }
        },
      })
    }

  http.addHook('onRequest', async (request) => {
    if (request.is404 && request.headers['x-app-key'])
      complain(`nothing answers ${request.method} ${request.url}`)
  })

  const exchange: Exchange = {
    http,
    people,
    demo: addDemo(people),
    prices: openPrices(random, now() / 1000),
    spot: undefined as never,
    futures: undefined as never,
    margin: undefined as never,
    hub,
    faults,
    now,
    random,
    get: route('GET'),
    post: route('POST'),
    put: route('PUT'),
    delete: route('DELETE'),
    control: (name, act) => void controls.set(name, act),
    tell(name, body = {}) {
      const act = controls.get(name)
      if (!act)
        throw new Error(`the exchange knows no control "${name}", only ${[...controls.keys()].join(', ')}`)
      return act(body)
    },
    say: (line) => {
      if (!quiet) console.log(`  exchange  ${line}`)
    },
    socket: (path, desk) => void desks.set(path, desk),
    openSocket: (path, peer) => desks.get(path)?.(peer),
    every(milliseconds, work) {
      works.push(work)
      if (!inProcess) timers.push(setInterval(work, milliseconds))
    },
    tick: () => works.forEach((work) => work()),
    standStill: () => timers.forEach((timer) => clearInterval(timer)),
    async close() {
      exchange.standStill()
      hub.cut()
      sockets.clients.forEach((client) => client.terminate())
      await http.close()
    },
  }

  exchange.spot = openSpotEngine(exchange)
  exchange.every(500, () => exchange.spot.step())
  exchange.futures = openFuturesEngine(exchange)
  exchange.every(500, () => exchange.futures.step())
  exchange.margin = openMarginEngine(exchange)
  exchange.every(500, () => exchange.margin.step())
  exchange.socket('/', hub.desk)
  http.post('/_control/:name', async (request) => {
    const { name } = request.params as { name: string }
    return { data: (await exchange.tell(name, (request.body ?? {}) as Record<string, unknown>)) ?? null }
  })
  exchange.control('fault', (body) => faults.add(body as never))
  exchange.control('let-go', () => faults.letGo())
  exchange.control('cut-sockets', () => hub.cut())

  const sockets = new WebSocketServer({ noServer: true })
  http.server.on('upgrade', (request: IncomingMessage, socket, head) => {
    const path = new URL(request.url ?? '/', 'http://exchange').pathname
    if (!desks.has(path)) return
    sockets.handleUpgrade(request, socket, head, (client) => {
      const line = exchange.openSocket(path, {
        send: (text) => client.send(text),
        close: () => client.close(),
      })
      client.on('message', (data: Buffer) => line?.receive(data.toString()))
      client.on('close', () => line?.closed())
      client.on('error', () => client.terminate())
    })
  })

  const folder = new URL('./areas/', import.meta.url)
  for (const file of readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter((name) => name.endsWith('.ts') && !name.endsWith('.test.ts'))
    .sort()) {
    const area = (await import(new URL(file, folder).href)) as { default?: Area }
    // Engines, records and the like have no default export: the areas beside them import them.
    area.default?.(exchange)
  }
  return exchange
}

function readCall(request: FastifyRequest, reply: FastifyReply, rules: RouteRules, people: People): Call {
  if (!rules.open && (!request.headers['x-app-key'] || request.headers['x-app-version'] === undefined))
    throw refuse(400, `${request.url}: the headers X-App-Key and X-App-Version are missing`)
  const type = request.headers['content-type'] ?? ''
  const wanted = rules.json ? 'application/json' : 'application/x-www-form-urlencoded'
  const multipart = type.startsWith('multipart/')
  if (request.method === 'POST' && !multipart && !rules.open && !type.startsWith(wanted))
    throw refuse(400, `${request.url} takes ${wanted}, not "${type}"`)
  const token = request.headers.authorization ?? ''
  const person = rules.session === 'none' ? undefined : people.bySession(token)
  if (rules.session === 'needed' && !person) throw refuse(4000, 'Please log in first')
  const body = (request.body ?? {}) as Record<string, unknown>
  if (person && request.method !== 'GET' && isSuspendedFrom(person, request.routeOptions.url!, body))
    throw refuse(4031, 'Your account is suspended. Please contact support.')
  const form = rules.json || multipart ? {} : (body as Record<string, string>)
  const query = { ...(request.query as Record<string, string>) }
  if (!rules.json && !multipart) checkFields(`${request.url}: form`, form, rules.form ?? [])
  if (!rules.open || rules.query) checkFields(`${request.url}: query`, query, rules.query ?? [])
  const params = request.params as Record<string, string>
  return { ...(person && { person }), form, query, params, json: rules.json ? body : {}, request, reply }
}

function checkFields(where: string, given: Record<string, string>, known: string[]): void {
  const names = known.map((name) => name.replace('?', ''))
  const strange = Object.keys(given).find((name) => !names.includes(name))
  if (strange !== undefined) throw refuse(400, complain(`${where} field "${strange}" is not known`))
  const missing = known.find((name) => !name.endsWith('?') && given[name] === undefined)
  if (missing !== undefined) throw refuse(400, complain(`${where} field "${missing}" is missing`))
}

/** Prints what is wrong with a request, in tests, too: the app's own message says far less. */
function complain(text: string): string {
  console.error(`  exchange  ${text}`)
  return text
}

/**
 * Services that somebody has never used may have no record of them, and then answer nothing at all in place of an empty
 * list or a record full of zeros.
 */
const tellsNothing = (data: unknown): boolean =>
  typeof data === 'object' && data !== null
    ? Object.values(data).every(tellsNothing)
    : !data || (typeof data === 'string' && Number(data) === 0)

function lose(reply: FastifyReply, inProcess?: boolean): FastifyReply {
  if (inProcess) return reply.header('x-lost', '1').send('')
  reply.hijack()
  // Cut after the first byte: where none has come, a browser sends the request again by itself, orders included.
  reply.raw.writeHead(200, { 'content-length': 2 }).write('{', () => reply.raw.destroy())
  return reply
}

const fields = (pairs: URLSearchParams) => Object.fromEntries(pairs)

/** A small seeded generator (mulberry32), so that a run can be repeated. */
function seeded(seed: number): () => number {
  let state = seed
  return () => {
    state = (state + 0x6d2b79f5) | 0
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state)
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 4294967296
  }
}
