/*
 * Checks the shared cache where timing matters: a session that ends during a load, reads that
 * fail, and a caller who needs a newer answer than the cached one. The first test renders
 * components against a simulated exchange; the others drive `queryClient` directly with mocked
 * query functions.
 */
import { QueryObserver, useQuery } from '@tanstack/react-query'
import { act, screen } from '@testing-library/react-native'
import { readList } from '#/core/answers/readAnswer'
import { useSession, useSignedIn } from '#/core/session/session'
import { exchange, openScreen } from '#/core/testing/openScreen'
import { Text } from '#/core/ui/text'
import { apiGet, ApiError, NeverSent } from './client'
import { queryClient, readNow } from './queryClient'

const coins = '/uc/deposit/coins'
const wallets = '/uc/asset/spot-wallets'

function Coins() {
  const { data } = useQuery({ queryKey: ['coins'], queryFn: () => apiGet(coins) })
  return <Text>{data ? `${readList(data).length} coins` : 'loading'}</Text>
}
function Own() {
  const enabled = useSignedIn()
  const { data } = useQuery({ queryKey: ['own'], queryFn: () => apiGet(wallets), enabled })
  return <Text>{data ? 'own coins' : 'nothing of yours'}</Text>
}

test('a list for everybody arrives also when the session ends while it loads', async () => {
  // Both answers are held back, so that the session ends while the two reads are still open.
  exchange.tell('fault', { path: coins, held: true })
  exchange.tell('fault', { path: wallets, held: true })
  await openScreen(
    <>
      <Coins />
      <Own />
    </>,
  )
  await act(async () => useSession.getState().expire())
  exchange.tell('let-go')
  await screen.findByText(/^[1-9]\d* coins$/)
  expect(screen.getByText('nothing of yours')).toBeOnTheScreen()
  expect(exchange.requests.filter(({ url }) => url === wallets)).toHaveLength(1)
})

test('what fails for a while is read again as long as a screen shows it, a refusal is not', async () => {
  jest.useFakeTimers()
  for (const [failure, reads] of [
    [new ApiError('Network request failed', -1), 3],
    [new NeverSent('No signal'), 3],
    [new ApiError('Back at 14:00 UTC', 503), 3],
    [new ApiError('Non-JSON response (429)', 429), 3],
    [new ApiError('Not for you', 403), 1],
  ] as const) {
    const queryFn = jest.fn().mockRejectedValue(failure)
    const leave = new QueryObserver(queryClient, { queryKey: [failure.message], queryFn }).subscribe(() => {})
    // At a pace of 30 seconds, 70 seconds cover reads at 0, 30 and 60: three. A 403 is not
    // temporary, so it sets no interval.
    await jest.advanceTimersByTimeAsync(70_000)
    expect(queryFn).toHaveBeenCalledTimes(reads)
    leave()
  }
})

test('readNow gets a new answer, also while an older read is on its way that no screen shows', async () => {
  let arrive = (_answer: string) => {}
  const queryFn = jest.fn(async () => 'new').mockReturnValueOnce(new Promise((done) => (arrive = done)))
  const query = { queryKey: ['look'], queryFn }
  const read = queryClient.fetchQuery(query)
  const look = readNow(query)
  arrive('old')
  // The late 'old' is dropped. The earlier caller gets 'new' too, because a silent cancel hands it
  // the read that follows.
  expect(await Promise.all([look, read])).toEqual(['new', 'new'])
  queryFn.mockResolvedValue('newer')
  // 'new' is less than 5 seconds old: without the invalidation in `readNow`, the cache would serve
  // it again.
  expect(await readNow(query)).toBe('newer')
})
