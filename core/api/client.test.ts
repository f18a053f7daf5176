/*
 * Checks requests against a test exchange that can be told to fail, and against a replaced `fetch`
 * where the failure has to be exact. The first tests follow a request: repeats, timeouts, the form
 * of its body and headers, and how an answer becomes a value or an error. The later ones turn to
 * the token, to when a refusal ends the session, and to suspended accounts. The token outlives a
 * test, so it is emptied before each one. Under fake timers, requests are awaited through
 * `inFastTime`, which moves their waits and timeouts on.
 */
import { passTime, startExchange } from '#/exchange/testing'
import { createAuthExpiryCoordinator, handleAuthExpiry } from './authExpiry'
import { apiFetch, apiGet, apiPost, apiPostJson } from './client'
import { mayHaveBeenDone, noAnswerCame } from './failure'
import { isSuspendedRefusal, readSuspension } from './suspension'
import { onTokenChange, setToken } from './token'

const html = { body: '<html>', type: 'text/html' }

beforeEach(() => {
  setToken(null)
  jest.spyOn(console, 'warn').mockImplementation(() => undefined)
})

/** Lets the app's timers run as fast as the exchange can answer. */
async function inFastTime<Result>(work: Promise<Result>): Promise<Result> {
  let done = false
  const settled = work.finally(() => (done = true))
  // The work may fail while the loop below is still passing time. Without a handler by then, the
  // rejection would count as unhandled; the caller still gets it from the return.
  settled.catch(() => undefined)
  while (!done) await passTime(250)
  return settled
}
/**
 * These three stay real so that promises and the exchange's own traffic can go on while the clock
 * and the timeouts stand still.
 */
const fakeTimers = () => jest.useFakeTimers({ doNotFake: ['setImmediate', 'nextTick', 'queueMicrotask'] })

test('reads are tried three times, 1 and 3 seconds apart; changes reach the server once, whatever happens', async () => {
  const exchange = await startExchange()
  setToken(String(exchange.tell('sign-in')))
  fakeTimers()
  const arrived = (path: string) => exchange.requests.filter(({ url }) => url === path).length

  exchange.tell('fault', { path: '/uc/user-info', status: 503, times: 2 })
  const begun = Date.now()
  expect(await inFastTime(apiGet('/uc/user-info'))).toMatchObject({ email: 'demo@norvanta.example' })
  expect(arrived('/uc/user-info')).toBe(3)
  // Two failures mean two waits, 1000 + 3000 = 4000 ms. The upper bound leaves room for the steps
  // of 250 ms.
  expect(Date.now() - begun).toBeGreaterThanOrEqual(4000)
  expect(Date.now() - begun).toBeLessThan(5000)

  // Three faults use up the three attempts, so the last refusal comes through with its own
  // message, and the count goes from 3 to 6.
  const busy = { path: '/uc/user-info', status: 503, body: '{"code":503,"message":"Busy"}' }
  exchange.tell('fault', { ...busy, times: 3 })
  await expect(inFastTime(apiGet('/uc/user-info'))).rejects.toMatchObject({ message: 'Busy', code: 503 })
  expect(arrived('/uc/user-info')).toBe(6)

  const gateway = { status: 504, body: '{"code":504,"message":"Gateway timeout"}' }
  // Here the outcome of a change is unknown, so it must not be repeated even though `retries: 2`
  // is asked for. The gateway's own code 504 gives way to -1, too.
  for (const fault of [{ lose: 'answer' }, { lose: 'request' }, { status: 500, ...html }, gateway]) {
    exchange.requests.length = 0
    exchange.tell('fault', { path: '/uc/push/unregister', ...fault })
    const sent = inFastTime(apiPost('/uc/push/unregister', { token: 'a' }, { retries: 2 }))
    await expect(sent).rejects.toMatchObject({ code: -1, isRetryable: true })
    expect(arrived('/uc/push/unregister')).toBe(1)
  }

  // Settles only when its signal is aborted, so the test ends only if the client gives up by
  // itself. The error must then be the timeout, not the 'Aborted' from here.
  const silent = jest.fn(
    (_address, { signal }: RequestInit) =>
      new Promise((_resolve, reject) =>
        signal?.addEventListener('abort', () => reject(new Error('Aborted'))),
      ),
  )
  globalThis.fetch = silent as unknown as typeof fetch
  await expect(inFastTime(apiPost('/uc/withdraw'))).rejects.toThrow('Request timeout (15000ms)')
  expect(silent).toHaveBeenCalledTimes(1)
})

// The flag says whether the order may have been made. Without a connection nothing was sent; a
// timeout or a reset later on may follow an order that arrived. Two rows share
// SocketTimeoutException, so the name of the exception alone can't decide.
test.each([
  ['java.net.UnknownHostException: Unable to resolve host "norvanta.example"', false],
  ['java.net.ConnectException: Failed to connect to norvanta.example/1.2.3.4:443', false],
  ['java.net.SocketTimeoutException: failed to connect to norvanta.example after 4000ms', false],
  ['java.net.SocketTimeoutException: timeout', true],
  ['java.net.SocketException: Connection reset', true],
])('without an answer an order may have been made, unless it never left: %s', async (reason, mayBeMade) => {
  globalThis.fetch = () => Promise.reject(new Error(`fetch failed: ${reason}`))
  const failure = { code: -1, message: 'Network request failed' }
  const order = apiPost('/tx/spot/add').catch((error: unknown) => error)
  expect(await order).toMatchObject(failure)
  expect(mayHaveBeenDone(await order)).toBe(mayBeMade)
  // A read without an answer is tried again later, whatever the reason. Many lists are read by POST.
  const read = apiGet('/uc/user-info', { retries: 0 }).catch((error: unknown) => error)
  expect([await order, await read].map(noAnswerCame)).toEqual([true, true])
})

// The status comes at once and only the body hangs, so the time limit has to cover reading the
// body as well.
test('an answer that begins and never ends is given up, too', async () => {
  const connections: RequestInit['signal'][] = []
  globalThis.fetch = (_address, request) => {
    connections.push(request?.signal)
    return Promise.resolve({ status: 200, json: () => new Promise(() => undefined) } as Response)
  }
  fakeTimers()
  const order = inFastTime(apiPost('/tx/spot/add'))
  await expect(order).rejects.toMatchObject({ code: -1, message: 'Request timeout (15000ms)' })

  setToken('a')
  // The session check hangs in the same way. Given up, it confirms nothing, so the answer is
  // false, and its connection is the second one below.
  expect(await inFastTime(handleAuthExpiry('/tx/spot/add', 200, 4000))).toBe(false)
  expect(connections.map((signal) => signal?.aborted)).toEqual([true, true])
})

test('forms leave out what is not set, and only the numbers 0 and 200 are success', async () => {
  const exchange = await startExchange()
  setToken('abc')
  exchange.tell('fault', { path: '/uc/push/unregister', code: 200, times: 2 })
  await apiPost('/uc/push/unregister', {
    b: 1e21,
    a: false,
    none: undefined,
    nil: null,
    list: ['x', 2],
    text: 'ü &+',
  })
  await apiPostJson('/uc/push/unregister', { a: [1] }, { skipAuth: true })
  const [form, json] = exchange.requests
  // Undefined is left out but null is sent as a word. 1e21 is written "1e+21", and its plus has to
  // be encoded, since a bare plus stands for a space in a form.
  expect(form!.body).toBe('b=1e%2B21&a=false&nil=null&list=x%2C2&text=%C3%BC+%26%2B')
  expect(form!.headers).toMatchObject({
    authorization: 'abc',
    'x-app-version': '0',
    'content-type': 'application/x-www-form-urlencoded',
  })
  expect(json!.body).toBe('{"a":[1]}')
  expect(json!.headers['content-type']).toBe('application/json')
  expect(json!.headers).not.toHaveProperty('authorization')

  // No address that leads elsewhere gets a token, even if it begins with our own.
  const outside = jest.spyOn(globalThis, 'fetch').mockRejectedValue(new Error('offline'))
  // Put right behind a host name, the second would lengthen it into another host, and the third
  // would turn it into the user name of one.
  for (const path of ['https://elsewhere.test/uc/x', '.elsewhere.test/uc/x', '@elsewhere.test/uc/x'])
    await apiPost(path).catch(() => undefined)
  expect(outside).toHaveBeenCalledTimes(3)
  expect(JSON.stringify(outside.mock.calls)).not.toContain('Authorization')
  outside.mockRestore()

  const answering = (body: object | string, status = 200) => {
    exchange.tell('fault', {
      path: '/uc/push/unregister',
      status,
      ...(typeof body === 'string' ? { ...html, body } : { body: JSON.stringify(body) }),
    })
    return apiPost('/uc/push/unregister', { token: 'a' }, { skipAuth: true })
  }
  await expect(answering({ code: 200, data: [1] })).resolves.toEqual([1])
  // A text '0' is no success, and a text '4000' below is an ordinary refusal that keeps its own
  // message.
  await expect(answering({ code: '0', data: 1 })).rejects.toThrow('Request failed')
  await expect(answering({ code: '4000', message: 'Odd' })).rejects.toMatchObject({ message: 'Odd' })
  await expect(answering({ code: 7, message: 'No', data: 3 })).rejects.toMatchObject({ code: 7, data: 3 })
  const odd = { code: 7, message: { en: 'No' } }
  await expect(answering(odd)).rejects.toMatchObject({ code: 7, message: 'Request failed' })
  // Without JSON the status decides: 502 leaves the outcome unknown and gives -1, 429 becomes the
  // code itself, and 401 counts as 4000, the code for a session that is over.
  await expect(answering('<html>', 502)).rejects.toMatchObject({ code: -1, message: 'Request failed (502)' })
  await expect(answering('<html>', 429)).rejects.toMatchObject({
    message: 'Non-JSON response (429)',
    code: 429,
  })
  await expect(answering('<html>', 401)).rejects.toMatchObject({
    message: 'Could not complete the request. Please try again.',
    code: 4000,
    status: 401,
  })
  await expect(answering({ code: '4031', message: 'Suspended' })).rejects.toThrow('Suspended')
})

test('a listener that fails keeps no other from the new token', () => {
  const heard: (string | null)[] = []
  const ends = [
    onTokenChange(() => {
      throw new Error('trouble')
    }),
    onTokenChange((token) => heard.push(token)),
  ]
  setToken('a')
  // The same token set again is announced again. 'b' is not heard, because both listeners have
  // ended by then.
  setToken('a')
  ends.forEach((end) => end())
  setToken('b')
  expect(heard).toEqual(['a', 'a'])
})

test('one endpoint that refuses does not end the session', async () => {
  const exchange = await startExchange()
  setToken(String(exchange.tell('sign-in')))
  // Only the logout is refused. The check that follows asks another endpoint, which accepts the
  // token, so the session stands and the next read succeeds.
  exchange.tell('fault', { path: '/uc/logout', code: 4000 })
  await expect(apiFetch('/uc/logout?email=me@x.example', { method: 'POST' })).rejects.toThrow(
    'Could not complete the request. Please try again.',
  )
  expect(console.warn).toHaveBeenCalledWith('[api] auth refusal', '/uc/logout', expect.anything())
  await expect(apiGet('/uc/user-info')).resolves.toBeTruthy()
})

describe('who decides that a session is over', () => {
  function desk(answer: () => Promise<{ code: number; status: number }>) {
    const state = { token: 'old' as string | null, ended: 0, checks: 0 }
    const coordinator = createAuthExpiryCoordinator({
      getToken: () => state.token,
      setToken: (token) => (state.token = token),
      onAuthExpired: () => state.ended++,
      probeSession: () => {
        state.checks++
        return answer()
      },
      // Throws in each test that uses `desk`, so their results also show that a failing log
      // changes no decision.
      logRefusal: () => {
        throw new Error('no console')
      },
    })
    return { state, ...coordinator }
  }
  const gone = async () => ({ code: 4000, status: 200 })

  test('a refused old token says nothing about the session of now', async () => {
    const { state, handleRefusal } = desk(gone)
    expect(await handleRefusal('/uc/user-info', 200, 4000, 'older')).toBe(false)
    expect(await handleRefusal('/uc/orders', 200, 4000, 'older')).toBe(false)
    expect(state).toEqual({ token: 'old', ended: 0, checks: 0 })
    // A refusal by the session check itself is proof enough: the session ends with no further
    // check, and the query in the address doesn't hide the endpoint.
    expect(await handleRefusal('https://x/uc/user-info?a=1', 200, 4000, 'old')).toBe(true)
    expect(state).toEqual({ token: null, ended: 1, checks: 0 })
    expect(await handleRefusal('/uc/orders', 200, 4000, 'old')).toBe(true)
    expect(state.ended).toBe(1)
  })

  test('a check that confirms after a new sign-in leaves the new session alone, which gets checks of its own', async () => {
    const answers: ((value: { code: number; status: number }) => void)[] = []
    const { state, handleRefusal, reset } = desk(() => new Promise((resolve) => answers.push(resolve)))
    const first = handleRefusal('/uc/orders', 401)
    reset()
    state.token = 'new'
    const second = handleRefusal('/uc/orders', 401)
    // Confirms that 'old' is over. `first` is told so, but 'new' is held by now, and `expireNow`
    // leaves it alone.
    answers[0]!({ code: 4000, status: 401 })
    expect(await first).toBe(true)
    expect(state).toEqual({ token: 'new', ended: 0, checks: 2 })
    // Joins the check that `second` began: the end of the first check clears only its own entry.
    // So the number of checks stays at 2.
    const third = handleRefusal('/uc/orders', 401)
    answers[1]!({ code: 0, status: 200 })
    expect(await Promise.all([second, third])).toEqual([false, false])
    expect(state.checks).toBe(2)
  })

  test('a check that fails proves nothing', async () => {
    const { state, handleRefusal } = desk(() => Promise.reject(new Error('offline')))
    expect(await handleRefusal('/uc/orders', 401)).toBe(false)
    expect(state.token).toBe('old')
  })
})

test('only a plain true suspends an account, and only known groups stay allowed', () => {
  expect(readSuspension({ suspended: 'true', suspendedAllows: ['REPAY'] })).toEqual({
    suspended: false,
    allows: [],
  })
  // The result follows the app's own order, not the server's; the repeated 'REPAY' comes once and
  // the unknown 'BOTS' is dropped.
  expect(
    readSuspension({ suspended: true, suspendedAllows: ['P2P_FINISH', 'REPAY', 'BOTS', 'REPAY'] }),
  ).toEqual({ suspended: true, allows: ['REPAY', 'P2P_FINISH'] })
  expect(readSuspension(null).suspended).toBe(false)
  expect([{ code: '4031' }, { code: 4031 }, { code: 4000 }, null].map(isSuspendedRefusal)).toEqual([
    true,
    true,
    false,
    false,
  ])
})
